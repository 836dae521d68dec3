import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { ADDRESS } from '@core/addresses';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { injectPhoneLayout } from '@core/platform/viewport.service';
import { StepOnce } from '@core/screen/step-once';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { joined } from '@core/values/lists';
import { BackHeaderComponent } from '@lists/back-header.component';
import { List } from '@lists/list';
import { ListResultComponent } from '@lists/list-result.component';
import { RecordFormComponent } from '@lists/record-form.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { SwitchComponent } from '@shared/switch/switch.component';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { TableSettings } from '@shared/table/table-settings';
import { TableState } from '@shared/table/table-state';
import { TableComponent } from '@shared/table/table.component';
import { injectHandOver } from '@lookups/closure/hand-over';
import { closurePeriods, periodForm } from '@lookups/closure/period-choice';
import {
  CLOSURE,
  ClosurePeriod,
  ClosurePeriodApprover,
  getHoursClosure,
  injectClosureTexts,
  insertPeriod,
  periodColumns,
  updateStatus,
} from './hours-closure';

const blockOf = ({ ZVX_ClosurePeriod_ID }: ClosurePeriod) => `block ${ZVX_ClosurePeriod_ID}`;

/** The closure periods of the hours process. The user can open a new period, see who has approved it, and block it. */
@Component({
  selector: 'hours-closure',
  imports: [
    AlertPanelComponent,
    BackHeaderComponent,
    ConfirmationComponent,
    ListResultComponent,
    LoadingComponent,
    PageTitleComponent,
    RecordFormComponent,
    SwitchComponent,
    TableCellDirective,
    TableComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './hours-closure.component.html',
  styles: `
    .released {
      display: inline-flex;
      vertical-align: middle;
    }

    tes-loading {
      margin: 0;
    }
  `,
})
export class HoursClosureComponent {
  protected readonly joined = joined;
  private readonly http = inject(HttpClientService);
  private readonly texts = inject(TextsService);
  private readonly handOver = injectHandOver();
  private readonly question = viewChild.required(ConfirmationComponent);
  protected readonly asCards = injectPhoneLayout();
  protected readonly sentences = injectClosureTexts();

  protected readonly list = new List<object, ClosurePeriod>(() => ({
    panel: 'collapsed',
    start: {},
    runs: 'on open',
    request: getHoursClosure,
    none: 'SYSTEM.NO_DATA',
    columns: periodColumns,
    rowKey: 'ZVX_ClosurePeriod_ID',
    asCards: this.asCards,
    sort: false,
    pages: false,
    search: false,
    open: (period) => this.show(period),
  }));
  protected readonly screen = this.list.screen;
  private readonly steps = new StepOnce(this.screen);
  /** What is shown instead of the list: the approvers of a period, or the form for a new one. */
  protected readonly shown = signal<ClosurePeriod | 'new' | null>(null);

  // The approvers of a period

  protected readonly period = computed(() => {
    const shown = this.shown();
    return shown === 'new' ? null : shown;
  });
  /** Kept here, so that the search text stays when another period is opened. */
  protected readonly approverState = new TableState<ClosurePeriodApprover>();
  protected readonly approverTable: TableSettings<ClosurePeriodApprover> = {
    columns: [
      { caption: `${CLOSURE}.MANAGER`, field: 'Approver' },
      { caption: `${CLOSURE}.STATUS_2`, text: this.sentences.approval },
      {
        caption: `${CLOSURE}.TO_VIEW`,
        class: 'checkbox-cell',
        width: 100,
        text: (approver) => ({
          icon: 'fas fa-search',
          title: `${this.texts.translateLabel(`${CLOSURE}.TO_VIEW`)} ${approver.Approver}`,
          action: () => this.redirect(approver),
        }),
      },
    ],
    asCards: this.asCards,
    sort: false,
    pages: false,
    search: { fields: ['Approver', { text: this.sentences.approval }], pattern: true },
    toolsWithoutRows: true,
  };

  // A new period

  private readonly periods = closurePeriods(this.screen, { later: true, keepsRows: true, messages: true });
  protected readonly form = periodForm({
    // While the periods are loaded again, those of the previous opening can already be chosen.
    options: { ...this.periods, loading: computed(() => this.periods.loading() && !this.periods.rows().length) },
    label: `${CLOSURE}.PERIOD`,
    kind: 'native',
  });

  /** The period for which the user was last asked whether to block it. */
  private readonly asked = signal<ClosurePeriod | null>(null);
  protected readonly askedName = computed(
    () => this.asked()?.Description || String(this.asked()?.ZVX_ClosurePeriod_ID ?? ''),
  );

  protected show(what: ClosurePeriod | 'new' | null): void {
    this.screen.clear();
    this.shown.set(what);
  }

  protected create(): void {
    this.show('new');
    // If a new period is being sent, the form keeps its values.
    if (this.screen.sending('insert')) return;
    this.form.reset();
    this.periods.load();
  }

  protected insertNewPeriod(): void {
    this.screen.retryFailed();
    if (!this.form.check()) return;
    const period = Number(this.form.values().period);
    this.steps.take({
      name: 'insert',
      record: period,
      send: insertPeriod(this.http, period),
      look: send(this.http, getHoursClosure()),
      isTaken: (periods) => !!periods?.some((each) => each.ZVX_BusinessOnePeriod_ID === period),
      done: () => {
        // The user may have opened another period in the meantime.
        if (this.shown() === 'new') this.shown.set(null);
        this.loadPeriods();
      },
      refused: () => this.loadPeriods(),
    });
  }

  protected updating(period: ClosurePeriod): boolean {
    const isAsked = this.question().open() && this.asked()?.ZVX_ClosurePeriod_ID === period.ZVX_ClosurePeriod_ID;
    return isAsked || this.screen.sending(blockOf(period));
  }

  protected askToBlock(period: ClosurePeriod): void {
    this.asked.set(period);
    this.question().show();
  }

  protected block(): void {
    const period = this.asked()!;
    const { ZVX_ClosurePeriod_ID: id } = period;
    this.steps.take({
      // Each period has a request name of its own, so that several can be blocked at the same time.
      name: blockOf(period),
      record: blockOf(period),
      send: updateStatus(this.http, period),
      look: send(this.http, getHoursClosure()),
      isTaken: (periods) => !!periods?.find((each) => each.ZVX_ClosurePeriod_ID === id)?.Processed,
      done: () => this.loadPeriods(),
      refused: () => this.loadPeriods(),
    });
    this.question().hide();
  }

  /** Reloads the list. The old rows are hidden first: if loading failed, they would still show a blocked period as open. */
  private loadPeriods(): void {
    this.list.hide();
    this.list.reload();
  }

  private redirect({ ApproverId }: ClosurePeriodApprover): void {
    const { ZVX_BusinessOnePeriod_ID: id, Description: description } = this.period()!;
    void this.handOver(ADDRESS.appointmentDetails, { id, description, approver: ApproverId });
  }
}
