/*
 * Lists the employees' hours of a chosen period and pays the typed hours in a single request.
 * `define` sets up the list, and `lines` and `payable` are derived from its latest answer, so that
 * either the input column or the column of paid hours is shown. Typed hours are kept by row
 * position and are therefore emptied with each new answer. A payment goes from `confirmPay`
 * through the confirmation to `submit`, which checks all rows before it hands the request to
 * `payment`; on success, the list is read again.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { injectPhoneLayout } from '@core/platform/viewport.service';
import { StepOnce } from '@core/screen/step-once';
import { holdUnsent } from '@core/screen/unsent';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { focusField } from '@core/values/page';
import { EntryDirective } from '@forms/entry.directive';
import { Options } from '@forms/option-list';
import { ListDefinition } from '@lists/definition';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { hoursMask } from '@shared/mask/mask';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { takeHandedPeriod } from '@lookups/closure/hand-over';
import { closurePeriods, onlyPeriod, PeriodChoice, periodPanel, shownPeriod } from '@lookups/closure/period-choice';
import {
  ClosurePeriodLine,
  faultOf,
  getPeriodDetail,
  hoursToPayFile,
  insertPayment,
  PaymentRow,
  rowsOf,
  TypedHours,
} from './payment-closure';

const PAYMENT = 'DOCUMENT.HUMAN_RESOURCES.PAYMENT';

type PaymentList = List<PeriodChoice, PaymentRow, ClosurePeriodLine[]>;

/**
 * Pays the hours of a period, as the last step of its closure. The user types the hours for each employee; they can only be
 * paid once.
 */
@Component({
  selector: 'payment-hours-closure',
  imports: [LIST_PARTS, ConfirmationComponent, EntryDirective, LoadingComponent, TableCellDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './payment-hours-closure.component.html',
  styles: `
    input {
      display: inline-block;
      max-width: 7rem;
      text-align: end;
    }
  `,
})
export class PaymentHoursClosureComponent {
  private readonly http = inject(HttpClientService);
  private readonly texts = inject(TextsService);
  private readonly question = viewChild.required(ConfirmationComponent);

  protected readonly hoursMask = hoursMask;
  protected readonly typed = signal<TypedHours>({});
  /** The first row whose missing or wrong hours have stopped the payment. */
  private readonly marked = signal<{ position: number } | null>(null);
  /** Whether the backend has accepted the payment. The rows only show this after they have been reloaded. */
  private readonly paid = signal(false);

  /**
   * Assigned by `define` while `list` is being created, and read right after that by `period`. The
   * order of these three fields therefore matters.
   */
  private periods!: Options;
  protected readonly list: PaymentList = new List((list) => this.define(list));
  protected readonly screen = this.list.screen;
  protected readonly period = shownPeriod(this.list, this.periods);
  private readonly payment = new StepOnce(this.screen);
  private readonly lines = computed(() => this.list.found()?.answer.value ?? []);
  /**
   * Is false without lines. `paid` is needed because the old answer still calls the period unpaid
   * until the reload has ended.
   */
  protected readonly payable = computed(() => {
    const [line] = this.lines();
    return !!line?.CanPay && !line.AlreadyPaid && !this.paid();
  });

  constructor() {
    // Typed hours count as unsent only while they can still be paid and no payment is under way. A
    // field that was emptied again holds an empty text and doesn't count.
    holdUnsent(() => !this.screen.sending('pay') && this.payable() && Object.values(this.typed()).some(Boolean));
    afterRenderEffect(() => {
      // Also runs when the question has faded out, because that moves the focus back to the button "Pay".
      this.question().visible();
      const marked = this.marked();
      if (marked) focusField(`hours_${marked.position}`);
    });
  }

  protected type({ position }: PaymentRow, hours: unknown): void {
    // Writes a new object, because a signal ignores a write of the same reference.
    this.typed.update((typed) => ({ ...typed, [position]: String(hours) }));
  }

  protected messageOf({ position }: PaymentRow) {
    // Shows no faults until a payment has been stopped, and then the fault of each row, not just
    // of the marked one. With hours missing at positions 0 and 2, the focus goes to 0 but both
    // rows get a message.
    return this.marked() && faultOf(this.typed()[position]);
  }

  protected confirmPay(): void {
    this.marked.set(null);
    this.question().show();
  }

  protected submit(): void {
    this.question().hide();
    const lacking = rowsOf(this.lines()).find(({ position }) => faultOf(this.typed()[position]));
    // `rowsOf` builds new objects on each call, so marking the same row twice still changes the
    // signal and moves the focus again.
    if (lacking) return this.marked.set(lacking);
    const { asked } = this.list.found()!;
    // Doesn't reload the list, because that would discard the typed hours if the payment has failed.
    const look = send(this.http, getPeriodDetail(asked));
    // An empty or missing answer counts as not paid.
    const isTaken = (lines: ClosurePeriodLine[] | null) => !!lines?.[0]?.AlreadyPaid;
    const done = () => {
      this.paid.set(true);
      // The user may have hidden the rows by Clear in the meantime.
      if (this.list.found()) this.list.reload();
    };
    this.payment.take({
      name: 'pay',
      record: asked.period,
      send: insertPayment(this.http, this.lines(), this.typed()),
      look,
      isTaken,
      done,
      // A refusal may mean that the period has been paid already, so it is read again. If it is
      // paid, this ends like a success; otherwise the typed hours stay for another try.
      refused: () => this.screen.run('pay', look, ({ value }) => isTaken(value) && done()),
    });
  }

  private define({ screen }: PaymentList): ListDefinition<PeriodChoice, PaymentRow, ClosurePeriodLine[]> {
    const handed = takeHandedPeriod();
    const options = handed ? onlyPeriod(handed) : closurePeriods(screen, { messages: true });
    this.periods = options;
    const label = 'DOCUMENT.HUMAN_RESOURCES.HOURS_CLOSURE.PERIOD';
    const panel = periodPanel({ options, label, id: 'selected-period' }, handed);
    return {
      ...panel,
      // Blocks loading during a payment, because a new answer would empty the typed hours and
      // reset `paid`.
      ready: (form) => panel.ready(form) && !screen.sending('pay'),
      cleared: () => {
        screen.clear();
        return panel.cleared();
      },
      clearsResult: true,
      request: getPeriodDetail,
      rows: rowsOf,
      // Positions only have a meaning within one answer: hours typed at position 0 would otherwise
      // pass to whoever comes first in the next one. `paid` can be reset because the new answer
      // brings its own `AlreadyPaid`.
      answered: () => {
        this.typed.set({});
        this.marked.set(null);
        this.paid.set(false);
      },
      columns: [
        { caption: `${PAYMENT}.ID`, field: 'EmpId', width: 100 },
        { caption: `${PAYMENT}.NAME`, field: 'Name' },
        { caption: `${PAYMENT}.ADDITIONAL_HOURS`, field: 'Additional', class: 'numeric-cell', width: 150 },
        {
          caption: () => `${this.texts.translateLabel(`${PAYMENT}.HOURS_TO_PAY`)} *`,
          template: 'hours',
          class: 'numeric-cell',
          width: 200,
          shown: () => this.payable(),
        },
        {
          caption: `${PAYMENT}.HOURS_PAID`,
          field: 'Paid',
          class: 'numeric-cell',
          width: 200,
          // Exact opposite of the column above, so one of the two is always shown; without lines
          // it is this one.
          shown: () => !this.payable(),
        },
      ],
      asCards: injectPhoneLayout(),
      sort: false,
      pages: false,
      search: false,
      file: hoursToPayFile,
    };
  }
}
