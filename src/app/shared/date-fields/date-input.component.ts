import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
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
import { keepHeightDuringClick } from '../field/keep-height';
import { DateLanguage, DateNames, DateTexts, toStruct } from './calendar';
import { parseDate, parseTime, writeTime } from './date-text';

/**
 * One date, typed or picked in a calendar, with a time beside it when asked: a part of `tes-date-fields`, and a field by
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
  templateUrl: './date-input.component.html',
  styleUrl: './date-input.component.scss',
})
export class DateInputComponent {
  private readonly dictionary = inject(TextsService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly field = inject(FieldComponent, { optional: true });
  protected readonly texts = inject(DateLanguage);

  readonly id = input(elementId('datepicker-'));
  readonly value = input<Date | null>();
  readonly language = input<string | null>();
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly timepicker = input(false, { transform: booleanAttribute });
  readonly datePrompt = input<string | null>();
  readonly timePrompt = input<string | null>();
  /** Its form shows a message for it. One around it in `tes-field` is noticed without this. */
  readonly hasMessage = input(false, { transform: booleanAttribute });
  /** A date, null when the field was emptied, or an invalid date. */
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
  /** Something stands in the fields that is no date or time, or a time still without its date. */
  protected readonly fault = signal<'unreadable' | 'no date' | null>(null);
  protected readonly message = computed(() => {
    if (!this.fault() || this.hasMessage() || this.field?.error()) return null;
    return this.fault() === 'no date' ? this.prompts().date : this.dictionary.translateLabel('APP.FIELD_INVALID');
  });

  constructor() {
    effect(() => this.texts.given.set(this.language()));
    effect(() => {
      this.texts.dayFirst();
      const value = this.value();
      untracked(() => this.show(value ?? null));
    });
  }

  /** A value that is no date leaves the text that gave it, so that it can be put right. */
  private show(value: Date | null): void {
    const valid = isValidDate(value);
    if (value && !valid) return;
    this.picker().writeValue(valid ? toStruct(value) : null);
    this.time.set(valid ? writeTime(value) : '');
    this.fault.set(null);
  }

  protected typedDate(text: string): void {
    keepHeightDuringClick(this.element);
    const typed = text.trim() ? parseDate(text, this.texts.dayFirst()) : null;
    const date = typed && this.timepicker() ? this.withTime(typed) : typed;
    this.fault.set(date && !isValidDate(date) ? 'unreadable' : null);
    this.changed.emit(date);
  }

  protected picked({ year, month, day }: NgbDateStruct): void {
    this.changed.emit(this.withTime(new Date(year, month - 1, day)));
  }

  /** A new date keeps the time of the old one, or takes the time that was typed before it. */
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
    keepHeightDuringClick(this.element);
    const [before, time] = [this.value(), parseTime(text)];
    const date = isValidDate(before) ? new Date(before) : parseDate(dateText, this.texts.dayFirst());
    if (time) date.setHours(...time);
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
    date.setHours(time.hour, time.minute);
    this.time.set(writeTime(date));
    this.changed.emit(date);
  }
}
