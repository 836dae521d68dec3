/*
 * Shows the figures of one period and lets the user correct two of them, the previous balance and
 * the overtime. The parent passes the period in and handles the emitted events, as nothing is sent
 * to the backend here. On init the two editable values are copied into the form, while the other
 * figures are read from the input whenever their text is needed. Save reaches the parent only
 * after form.check() has passed.
 */
import { ChangeDetectionStrategy, Component, inject, input, OnInit, output, signal } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { EntryDirective } from '@forms/entry.directive';
import { Field } from '@forms/field';
import { Form } from '@forms/form';
import { OwnFieldDirective } from '@forms/own-field.directive';
import { RecordFormComponent } from '@lists/record-form.component';
import { hoursMask } from '@shared/mask/mask';
import { goesWrong, isBalance, isOvertime } from './balance-hours';
import { correctable, Correction, PeriodBalance } from './balance-reads';
import { BANK } from './bank-of-hours';

const BALANCE_FORMAT = `${BANK}.PREVIOUS_BALANCE_FORMAT_ERROR` as const;
const OVERTIME_FORMAT = `${BANK}.OVER_TIME_FORMAT_ERROR` as const;

/** The form with a period's figures, of which the previous balance and the overtime can be corrected. */
@Component({
  selector: 'over-activity-form',
  imports: [EntryDirective, OwnFieldDirective, RecordFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <record-form
      [form]="form"
      [heading]="heading()"
      [busy]="busy()"
      (save)="form.check() && save.emit(form.values())"
      (back)="back.emit()"
    />
    <ng-template ownField="previousBalance" [form]="form">
      <input
        id="previousBalance"
        name="previousBalance"
        class="form-control numeric-cell"
        autocomplete="off"
        [mask]="hoursMask"
        [entry]="form.values().previousBalance"
        (entered)="typeBalance($event.toString())"
      />
    </ng-template>
  `,
})
export class OverActivityFormComponent implements OnInit {
  private readonly texts = inject(TextsService);

  /** Name of the person whose hours are shown. */
  readonly name = input.required<string>();
  readonly formdata = input.required<Partial<PeriodBalance>>();
  readonly busy = input(false);
  readonly save = output<Correction>();
  readonly back = output<void>();

  /**
   * A template sees only members of its class, so the imported constant is repeated here.
   */
  protected readonly hoursMask = hoursMask;
  /** True once the user has typed into the balance. What the backend has sent is only checked by Save. */
  private readonly balanceTyped = signal(false);

  /**
   * The required inputs are not set yet while this initializer runs, and reading one now would
   * throw. The facts therefore get functions that read formdata later. The balance rule asks for
   * its message at once only if the user has typed and goesWrong holds for the text.
   */
  protected readonly form = new Form<Correction>({
    start: { previousBalance: '', overTime: '' },
    fields: [
      this.fact(`${BANK}.PERIOD`, 'descr'),
      { kind: 'own', ...this.entry(`${BANK}.PREVIOUS_BALANCE`, 'previousBalance', BALANCE_FORMAT) },
      this.fact(`${BANK}.TIME_KEEPING`, 'timeKeeping'),
      this.fact(`${BANK}.POST_DEALLOCATION`, 'postDeallocation'),
      this.fact(`${BANK}.DAYOFF_POINTING`, 'dayOffPointing'),
      { kind: 'text', ...this.entry(`${BANK}.OVER_TIME`, 'overTime', OVERTIME_FORMAT), mask: hoursMask, figures: true },
      this.fact(`${BANK}.PAID_BALANCE`, 'paidBalance'),
      this.fact(`${BANK}.NOT_PAID_REST`, 'notPaidRest'),
      this.fact(`${BANK}.CURRENT_BALANCE`, 'currentBalance'),
    ],
    rules: [
      ({ previousBalance }) =>
        !isBalance(previousBalance) && {
          at: 'previousBalance',
          message: BALANCE_FORMAT,
          atOnce: this.balanceTyped() && goesWrong(previousBalance),
        },
      ({ overTime }) => !isOvertime(overTime) && { at: 'overTime', message: OVERTIME_FORMAT },
    ],
  });

  /**
   * The inputs can be read from here on. The entries are filled just once, so a later change of
   * formdata would alter the facts but not these two values.
   */
  ngOnInit(): void {
    this.form.fill(correctable(this.formdata()));
  }

  protected heading(): string {
    return `${this.texts.translateLabel(`${BANK}.EDIT`)} ${this.name()}`;
  }

  /**
   * The flag is set first, so the rule already counts the balance as typed when it sees the new
   * value.
   */
  protected typeBalance(balance: string): void {
    this.balanceTyped.set(true);
    this.form.enter('previousBalance', balance);
  }

  /**
   * With ?? a figure of 0 still shows as "0", and only null or undefined becomes an empty text.
   */
  private fact(label: TextKey, id: keyof PeriodBalance): Field<Correction> {
    return { kind: 'fact', id, label, text: () => String(this.formdata()[id] ?? '') };
  }

  /**
   * The parts shared by both editable fields. The message is put together on each call, so it uses
   * the texts of that moment.
   */
  private entry(label: TextKey, of: keyof Correction, format: TextKey) {
    const whenMissing = () => `${this.texts.translateLabel('APP.FIELD_REQUIRED')} ${this.texts.translateLabel(format)}`;
    return { of, id: of, label, required: true, whenMissing };
  }
}
