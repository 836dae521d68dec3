import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { DateParts, formatDate, formatHours } from './formats';

/** The formats for dates. The examples are Portuguese and Spanish; in English the month comes first. */
const FORMATS = {
  /** 09/03 */
  day: { date: true },
  /** 09/03 07:05 */
  dayTime: { date: true, time: true },
  /** 09/03 07:05:00 */
  dayTimeSeconds: { date: true, time: true, seconds: true },
  /** 09/03/2024 */
  date: { date: true, year: true },
  /** 09/03/2024 07:05 */
  dateTime: { date: true, year: true, time: true },
  /** 09/03/2024 07:05:00 */
  dateTimeSeconds: { date: true, year: true, time: true, seconds: true },
  /** 07:05 */
  time: { time: true },
  /** 07:05:00 */
  timeSeconds: { time: true, seconds: true },
} satisfies Record<string, DateParts>;

/** "hours" is for durations, not for dates: 1.5 becomes "01:30:00". */
export type DateFormat = keyof typeof FORMATS | 'hours';

/** Formats a date: `{{ row.Created | dateFormat: 'dateTime' }}`. Can also be injected. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'dateFormat' })
export class DateFormatPipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  /** Writes "Today" and "Yesterday" instead of these dates, unless `relative` is false. */
  transform(
    value: string | number | Date | null | undefined | false,
    format: DateFormat,
    { relative = true } = {},
  ): string {
    if (!value) return '';
    if (format === 'hours') return formatHours(value);
    const words = {
      today: this.texts.translateLabel('APP.TODAY'),
      yesterday: this.texts.translateLabel('APP.YESTERDAY'),
    };
    return formatDate(value, FORMATS[format], this.texts.language(), relative ? words : undefined);
  }
}
