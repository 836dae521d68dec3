import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TextsService } from '@core/texts/texts.service';
import { isValidDate } from '@core/values/dates';
import { selectZero } from '@core/values/page';
import {
  NgbDateParserFormatter,
  NgbDatepickerI18n,
  NgbDateStruct,
  NgbInputDatepicker,
} from '@ng-bootstrap/ng-bootstrap/datepicker';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { NgbTimepicker, NgbTimeStruct } from '@ng-bootstrap/ng-bootstrap/timepicker';
import { elementId } from '../element-id';
import { FieldComponent } from '../field/field.component';
import { DateLanguage, DateNames, DateTexts, toStruct } from './calendar';
import { parseTime, writeTime } from './date-text';

/**
 * A field for one date, which can be typed or chosen in a calendar, optionally with a time. Used in `tes-date-fields`, or by
 * itself inside `tes-field`.
 */
@Component({
  selector: 'tes-date-input',
  imports: [FormsModule, NgbDropdownModule, NgbInputDatepicker, NgbTimepicker],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [
    DateLanguage,
    { provide: NgbDateParserFormatter, useClass: DateTexts },
    { provide: NgbDatepickerI18n, useClass: DateNames },
  ],
  host: { '[class.invalid]': '!!message()' },
  templateUrl: './date-input.component.html',
  styleUrl: './date-input.component.scss',
})
export class DateInputComponent {
  private readonly dictionary = inject(TextsService);
  private readonly field = inject(FieldComponent, { optional: true });
  protected readonly texts = inject(DateLanguage);
  protected readonly selectZero = selectZero;

  readonly id = input(elementId('datepicker-'));
  readonly value = input<Date | null>();
  readonly language = input<string | null>();
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly timepicker = input(false, { transform: booleanAttribute });
  /** Set this for dates that lie in the past, such as birthdays: "65" then means 1965. */
  readonly past = input(false, { transform: booleanAttribute });
  readonly datePrompt = input<string | null>();
  readonly timePrompt = input<string | null>();
  /** Whether the form shows an error for this field, so that the field doesn't show one too. Not needed inside `tes-field`. */
  readonly hasMessage = input(false, { transform: booleanAttribute });
  /** Emits the date, null for an empty field, or an invalid `Date` if the text can't be read. */
  readonly changed = output<Date | null>();

  private readonly picker = viewChild.required(NgbInputDatepicker);
  protected readonly prompts = computed(() => ({
    date: this.dictionary.lookup(this.datePrompt() || 'APP.CHOOSE_DATE'),
    time: this.dictionary.lookup(this.timePrompt() || 'APP.CHOOSE_TIME'),
  }));
  protected readonly timeId = elementId('timepicker-');
  protected readonly time = signal('');
  protected readonly timeStruct = computed<NgbTimeStruct | null>(() => {
    const time = parseTime(this.time());
    return time && { hour: time[0], minute: time[1], second: 0 };
  });
  /** What is wrong with the typed text: it can't be read, or there is a time without a date. */
  protected readonly fault = signal<'unreadable' | 'no date' | null>(null);
  protected readonly message = computed(() => {
    if (!this.fault() || this.hasMessage() || this.field?.error()) return null;
    return this.fault() === 'no date' ? this.prompts().date : this.dictionary.translateLabel('APP.FIELD_INVALID');
  });

  constructor() {
    effect(() => this.texts.given.set(this.language()));
    effect(() => this.texts.past.set(this.past()));
    effect(() => {
      this.texts.dayFirst();
      const value = this.value();
      untracked(() => this.show(value ?? null));
    });
  }

  /** An invalid date doesn't change the fields, so that the user can correct what he typed. */
  private show(value: Date | null): void {
    const valid = isValidDate(value);
    if (value && !valid) return;
    this.picker().writeValue(valid ? toStruct(value) : null);
    this.time.set(valid ? writeTime(value) : '');
    this.fault.set(null);
  }

  protected typedDate(text: string): void {
    const [hasDate, hasTime] = [!!text.trim(), this.timepicker() && !!this.time()];
    // A time whose date was emptied stays, because the next date is often typed in its place.
    const typed = hasDate || hasTime ? this.texts.parse(text) : null;
    const date = typed && hasTime ? this.withTime(typed) : typed;
    this.fault.set(!date || isValidDate(date) ? null : hasDate ? 'unreadable' : 'no date');
    this.changed.emit(date);
  }

  protected picked({ year, month, day }: NgbDateStruct): void {
    this.changed.emit(this.withTime(new Date(year, month - 1, day)));
  }

  /** Returns where the focus goes when the calendar has closed. It stays in a field that was pressed to close it. */
  protected focusAfter(opener: HTMLElement): HTMLElement {
    // A press beside all fields gives the focus to the page or dialog around them, where Tab would begin at the top again.
    return document.querySelector<HTMLElement>(":focus:not([tabindex='-1'])") ?? opener;
  }

  /** Adds the time to a new date: that of the previous date, or one that was typed before the date. */
  private withTime(date: Date): Date {
    const before = this.value();
    if (isValidDate(before)) date.setHours(before.getHours(), before.getMinutes(), before.getSeconds());
    else if (this.timepicker() && this.time()) {
      const [hours, minutes] = parseTime(this.time()) ?? [NaN, NaN];
      date.setHours(hours, minutes);
    }
    return date;
  }

  protected typedTime(text: string, dateText: string): void {
    const [before, time] = [this.value(), parseTime(text)];
    const date = isValidDate(before) ? new Date(before) : this.texts.parse(dateText);
    if (time) date.setHours(...time, 0, 0);
    else date.setTime(Number.NaN);
    const [valid, empty] = [isValidDate(date), !text.trim() && !dateText.trim()];
    this.time.set(valid ? writeTime(date) : text);
    this.fault.set(valid || empty ? null : time && !dateText.trim() ? 'no date' : 'unreadable');
    this.changed.emit(empty ? null : date);
  }

  protected pickedTime(time: NgbTimeStruct | null): void {
    if (!time) return;
    const before = this.value();
    const date = isValidDate(before) ? new Date(before) : new Date();
    date.setHours(time.hour, time.minute, 0, 0);
    this.time.set(writeTime(date));
    this.changed.emit(date);
  }
}
