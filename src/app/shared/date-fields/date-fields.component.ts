import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { elementId } from '../element-id';
import { LabelComponent } from '../label/label.component';
import { DateInputComponent } from './date-input.component';

/**
 * Two fields for a range of dates, or one with `singleDate`. The screen stores the values, compares them and decides which
 * message is shown:
 *
 *     <tes-date-fields dateFromLabel="APP.FROM" dateToLabel="APP.TO" [initialFromValue]="from()"
 *       (dateFromUpdated)="from.set($event)" (dateToUpdated)="to.set($event)" [showValidationError]="late()" />
 */
@Component({
  selector: 'tes-date-fields',
  imports: [DateInputComponent, LabelComponent, TranslateAnyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.invalid]': 'showValidationError() || showRequiredError()' },
  templateUrl: './date-fields.component.html',
  styles: ':host { display: block; }',
})
export class DateFieldsComponent {
  readonly dateFromLabel = input<string | null>('');
  readonly dateToLabel = input<string | null>('');
  readonly dateFromRequired = input(false, { transform: booleanAttribute });
  readonly dateToRequired = input(false, { transform: booleanAttribute });
  readonly singleDate = input(false, { transform: booleanAttribute });
  readonly initialFromValue = input<Date | null>();
  readonly initialToValue = input<Date | null>();
  /** The language that decides whether the day or the month comes first; by default the portal's. */
  readonly language = input<string | null>();
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly timepicker = input(false, { transform: booleanAttribute });
  readonly chooseDateLabel = input<string | null>();
  readonly chooseTimeLabel = input<string | null>();
  readonly fromDateValidationLabel = input<string | null>();
  readonly requiredLabel = input<string | null>();
  readonly showValidationError = input(false, { transform: booleanAttribute });
  readonly showRequiredError = input(false, { transform: booleanAttribute });

  /** Emits the date, null for an empty field, or an invalid `Date` if the text can't be read. */
  readonly dateFromUpdated = output<Date | null>();
  readonly dateToUpdated = output<Date | null>();

  private readonly from = linkedSignal(() => this.initialFromValue() ?? null);
  private readonly to = linkedSignal(() => this.initialToValue() ?? null);
  private readonly ids = [elementId('datepicker-'), elementId('datepicker-')];

  protected readonly fields = computed(() => {
    const from = {
      id: this.ids[0],
      label: this.dateFromLabel(),
      required: this.dateFromRequired(),
      value: this.from(),
      changed: (date: Date | null) => this.tell(date, this.from, this.dateFromUpdated),
    };
    const to = {
      id: this.ids[1],
      label: this.dateToLabel(),
      required: this.dateToRequired(),
      value: this.to(),
      changed: (date: Date | null) => this.tell(date, this.to, this.dateToUpdated),
    };
    return this.singleDate() ? [from] : [from, to];
  });

  private tell(date: Date | null, field: typeof this.from, updated: typeof this.dateFromUpdated): void {
    field.set(date);
    updated.emit(date);
  }
}
