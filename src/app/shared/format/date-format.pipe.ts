import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { formatDate, formatHours } from './formats';

/** `{{ row.Created | dateFormat: true : true : true }}` gives day, month, year and time. Code injects the same class. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'dateFormat' })
export class DateFormatPipe implements PipeTransform {
  private readonly texts = inject(TextsService);

  /** With `relative`, the words for today and yesterday stand in place of the date; with `hours`, the value is a number of hours. */
  transform(
    value: string | number | Date | null | undefined | false,
    showDate = false,
    showYear = false,
    showTime = false,
    showSeconds = false,
    relative: boolean | null = true,
    hours?: unknown,
  ): string {
    if (!value) return '';
    if (hours) return formatHours(value);
    const words = {
      today: this.texts.translateLabel('APP.TODAY'),
      yesterday: this.texts.translateLabel('APP.YESTERDAY'),
    };
    const parts = { date: showDate, year: showYear, time: showTime, seconds: showSeconds };
    return formatDate(value, parts, this.texts.language(), relative ? words : undefined);
  }
}
