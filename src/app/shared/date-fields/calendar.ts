/*
 * Adapts the calendar component of ng-bootstrap to the language of a single date field.
 * `DateLanguage` holds the settings, which the date input writes into `given` and `past`; the two
 * adapter classes read them on each call. They need the same instance as the field, so they are
 * provided together with it.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { Language, languageOf } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { isValidDate } from '@core/values/dates';
import { NgbDateParserFormatter, NgbDatepickerI18n, NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { parseDate, writeDate } from './date-text';

/** How a date field reads dates: in the language that it was given, or by default in the portal's. */
@Injectable()
export class DateLanguage {
  private readonly texts = inject(TextsService);
  /**
   * Null, undefined or an empty text selects the portal's language.
   */
  readonly given = signal<string | null | undefined>(null);
  private readonly language = computed<Language>(() =>
    this.given() ? languageOf(this.given()) : this.texts.language(),
  );
  /**
   * `Intl` expects tags such as "en-US" and throws a RangeError for "en_US".
   */
  readonly locale = computed(() => this.language().replace('_', '-'));
  readonly dayFirst = computed(() => this.language() !== 'en_US');
  readonly past = signal(false);

  parse(text: string): Date {
    return parseDate(text, this.dayFirst(), { past: this.past() });
  }
}

/**
 * Months count from 1 here but from 0 in `Date`, so December changes from 11 to 12. The time of
 * day is dropped.
 */
export const toStruct = (date: Date): NgbDateStruct => ({
  year: date.getFullYear(),
  month: date.getMonth() + 1,
  day: date.getDate(),
});

/** Tells the calendar component how to read and write dates. */
@Injectable()
export class DateTexts extends NgbDateParserFormatter {
  private readonly language = inject(DateLanguage);

  override parse(text: string): NgbDateStruct | null {
    // Empty and unreadable texts both end as null here, so the date input parses the text itself
    // to tell them apart.
    const date = this.language.parse(text);
    return isValidDate(date) ? toStruct(date) : null;
  }

  override format(date: NgbDateStruct | null): string {
    return date ? writeDate(new Date(date.year, date.month - 1, date.day), this.language.dayFirst()) : '';
  }
}

/** Gives the calendar component the names of days and months. */
@Injectable()
export class DateNames extends NgbDatepickerI18n {
  private readonly language = inject(DateLanguage);

  override getWeekdayLabel(weekday: number): string {
    // 1 May 2000 was a Monday, the first weekday.
    return this.name(new Date(2000, 4, weekday), { weekday: 'narrow' });
  }

  override getMonthShortName(month: number): string {
    // Without a day, `Date` takes the 1st, which every month has. A 31st would turn February into
    // March.
    return this.name(new Date(2000, month - 1), { month: 'short' });
  }

  override getMonthFullName(month: number): string {
    return this.name(new Date(2000, month - 1), { month: 'long' });
  }

  override getDayAriaLabel({ year, month, day }: NgbDateStruct): string {
    return this.name(new Date(year, month - 1, day), { dateStyle: 'full' });
  }

  private name(date: Date, parts: Intl.DateTimeFormatOptions): string {
    return date.toLocaleDateString(this.language.locale(), parts);
  }
}
