/*
 * Connects the bank of hours report to its page. The state of the views and all requests live in
 * the BankOfHours object, while this class adds the form for correcting one period. Control starts
 * in edit, which fills the form and then marks the period as the edited one. The read-only figures
 * of the form are taken from that same signal, so form and state must be changed together.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { EntryDirective } from '@forms/entry.directive';
import { Field } from '@forms/field';
import { Form } from '@forms/form';
import { OwnFieldDirective } from '@forms/own-field.directive';
import { BackHeaderComponent } from '@lists/back-header.component';
import { LIST_PARTS } from '@lists/list-parts';
import { RecordFormComponent } from '@lists/record-form.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { hoursMask } from '@shared/mask/mask';
import { TableComponent } from '@shared/table/table.component';
import { goesWrong, isBalance, isOvertime } from './balance-hours';
import { correctable, Correction, PeriodBalance } from './balance-reads';
import { BANK, BankOfHours, periodTable } from './bank-of-hours';

const BALANCE_FORMAT = `${BANK}.PREVIOUS_BALANCE_FORMAT_ERROR` as const;
const OVERTIME_FORMAT = `${BANK}.OVER_TIME_FORMAT_ERROR` as const;

@Component({
  selector: '[over-activity]',
  imports: [
    LIST_PARTS,
    BackHeaderComponent,
    EntryDirective,
    LoadingComponent,
    OwnFieldDirective,
    RecordFormComponent,
    TableComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './over-activity.component.html',
})
export class OverActivityComponent {
  private readonly texts = inject(TextsService);

  /**
   * BankOfHours calls inject() in its own field initializers. It must therefore be created here,
   * in an injection context, and not later in an event handler.
   */
  protected readonly bank = new BankOfHours();
  /**
   * Templates reach only class members, hence this copy of the imported settings and the one of
   * the mask.
   */
  protected readonly periodTable = periodTable;
  protected readonly hoursMask = hoursMask;

  /** The form with a period's figures, of which the previous balance and the overtime can be corrected. */
  protected readonly form: Form<Correction> = new Form<Correction>({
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
          // What the backend has sent is only checked by Save.
          atOnce: 'previousBalance' in this.form.changes() && goesWrong(previousBalance),
        },
      ({ overTime }) => !isOvertime(overTime) && { at: 'overTime', message: OVERTIME_FORMAT },
    ],
  });

  /**
   * One form serves every period, so it has to be refilled before each use, or it would keep the
   * entries of the period before. Filling comes first, so that whatever reacts to edited already
   * finds the new values.
   */
  protected edit(period: PeriodBalance): void {
    this.form.fill(correctable(period));
    this.bank.edited.set(period);
  }

  /**
   * Reads the edited period on each call. While none is being edited the text is empty, and a
   * figure of 0 still shows as "0".
   */
  private fact(label: TextKey, id: keyof PeriodBalance): Field<Correction> {
    return { kind: 'fact', id, label, text: () => String(this.bank.edited()?.[id] ?? '') };
  }

  /**
   * The field's name doubles as its id. The message is a function, so its two texts are looked up
   * when it is needed and not at construction.
   */
  private entry(label: TextKey, of: keyof Correction, format: TextKey) {
    const whenMissing = () => `${this.texts.translateLabel('APP.FIELD_REQUIRED')} ${this.texts.translateLabel(format)}`;
    return { of, id: of, label, required: true, whenMissing };
  }
}
