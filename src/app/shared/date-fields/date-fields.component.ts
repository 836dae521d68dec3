import { booleanAttribute, ChangeDetectionStrategy, Component, input, linkedSignal, output } from '@angular/core';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { elementId } from '../element-id';
import { LabelComponent } from '../label/label.component';
import { DateInputComponent } from './date-input.component';

/**
 * A range of dates, or one date with `singleDate`. The screen keeps what it is told, compares the two and says which
 * message shows:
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
  /** Whose order of day and month holds; the portal's language unless given. */
  readonly language = input<string | null>();
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly timepicker = input(false, { transform: booleanAttribute });
  readonly chooseDateLabel = input<string | null>();
  readonly chooseTimeLabel = input<string | null>();
  readonly fromDateValidationLabel = input<string | null>();
  readonly requiredLabel = input<string | null>();
  readonly showValidationError = input(false, { transform: booleanAttribute });
  readonly showRequiredError = input(false, { transform: booleanAttribute });

  /** A date, null, or an invalid date when what was typed is none. */
  readonly dateFromUpdated = output<Date | null>();
  readonly dateToUpdated = output<Date | null>();

  protected readonly from = linkedSignal(() => this.initialFromValue() ?? null);
  protected readonly to = linkedSignal(() => this.initialToValue() ?? null);
  protected readonly fromId = elementId('datepicker-');
  protected readonly toId = elementId('datepicker-');

  protected onChangeFrom(date: Date | null): void {
    this.from.set(date);
    this.dateFromUpdated.emit(date);
  }

  protected onChangeTo(date: Date | null): void {
    this.to.set(date);
    this.dateToUpdated.emit(date);
  }
}
