import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { DateParts, formatDate, formatHours } from './formats';

/** The examples are in the order of Portuguese and Spanish; English has the month first. */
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

/** With "hours" the value is no moment but a number of hours: 1.5 is "01:30:00". */
export type DateFormat = keyof typeof FORMATS | 'hours';

/** `{{ row.Created | dateFormat: 'dateTime' }}`. Code injects the same class. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'dateFormat' })
export class DateFormatPipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  /** Today and yesterday are written as these words, unless `relative` is false. */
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
