import { computed, inject, signal } from '@angular/core';
import { ADDRESS } from '@core/addresses';
import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter, text } from '@core/backend/query';
import { Read, send } from '@core/backend/read';
import { StepOnce } from '@core/screen/step-once';
import { OptionList, Options } from '@forms/option-list';
import { List } from '@lists/list';
import { Page, pageClauses, PageRecord, pageRecord } from '@lists/page';
import { PeriodOption, timesheetPeriods } from '@lookups/timesheets';
import { Column } from '@shared/table/table-column';
import { HandedPeriod, injectHandOver, takeHandedPeriod } from '@lookups/closure/hand-over';
import { onlyPeriod, PeriodChoice, periodFile, periodPanel, shownPeriod } from '@lookups/closure/period-choice';
import { periodReport } from '../period-report/period-report';

interface AppointmentRow {
  CardCode: string;
  Consultant: string;
  CustomerCardCode: string;
  Customer: string;
  ProfitCenter: string;
  Project: string;
  BusinessUnit: string;
  ItemCode: string;
  ItemDescription: string;
  Hours: number | string;
}

type AppointmentPage = PageRecord<'Appointments', AppointmentRow, { CanApprove: boolean }>;

const DETAILS = 'REPORT.RESOURCE_MANAGEMENT.APPOINTMENT_DETAILS';

export const getReport = (
  { period }: PeriodChoice,
  manager: HandedPeriod['approver'],
  page: Page,
): Read<AppointmentPage> => ({
  entity: 'AppointmentDetailsService',
  query: filter(bare('IdPeriodo', period), text('Manager', manager), pageClauses(page)),
});

const getProcessed = ({ period }: PeriodChoice): Read<{ AlreadyProcessed: boolean }[]> => ({
  entity: 'ClosurePeriodLineProcessedService',
  query: filter(bare('PeriodId', period)),
});

/** The columns are narrow enough that the hours, which are what is approved, can be seen on a laptop. */
const columns: readonly Column<AppointmentRow>[] = [
  { caption: `${DETAILS}.COST_CENTER`, field: 'CardCode', width: 80 },
  { caption: `${DETAILS}.CONSULTANT`, field: 'Consultant', width: 180 },
  { caption: `${DETAILS}.PROFIT_CENTER`, field: 'CustomerCardCode', width: 80 },
  { caption: `${DETAILS}.CLIENT`, field: 'Customer', width: 190 },
  { caption: `${DETAILS}.PROFIT_CENTER2`, field: 'ProfitCenter', width: 80 },
  { caption: `${DETAILS}.PROJECT`, field: 'Project', width: 180 },
  { caption: `${DETAILS}.UN`, field: 'BusinessUnit', width: 80 },
  { caption: `${DETAILS}.ITEM_CODE`, field: 'ItemCode', width: 80 },
  { caption: `${DETAILS}.ITEM_DESCRIPTION`, field: 'ItemDescription', width: 160 },
  { caption: `${DETAILS}.HOURS`, field: 'Hours', type: 'number', width: 50 },
];

/**
 * The appointments of a period, and their approval. Only the period whose rows are shown can be approved, and only while the
 * filter panel doesn't name another one.
 */
export class AppointmentDetails {
  private readonly http = inject(HttpClientService);
  private readonly handOver = injectHandOver();
  private readonly handed = takeHandedPeriod();
  /** The list of periods. It isn't loaded if the screen was opened for a certain period. */
  private periods?: OptionList<PeriodOption>;
  private options!: Options;
  /** Whether the period shown is approved already; null until the backend has said so. */
  private readonly alreadyApproved = signal<boolean | null>(null);

  readonly list = new List<PeriodChoice, AppointmentRow, AppointmentPage>((list) => {
    const { handed } = this;
    if (!handed) this.periods = timesheetPeriods(list.screen, { messages: true });
    const options = (this.options = this.periods ?? onlyPeriod(handed!));
    return {
      ...periodPanel({ options, label: `${DETAILS}.PERIOD` }, handed),
      ...periodReport(),
      clearsResult: true,
      request: (asked, page) => getReport(asked, handed?.approver, page),
      ...pageRecord('Appointments'),
      answered: ({ asked }) => {
        this.alreadyApproved.set(null);
        this.checkApproved(asked);
      },
      columns,
      file: periodFile('AppointmentDetailsDownloadService', 'Apontamentos'),
    };
  });

  readonly period = shownPeriod(this.list, this.options);
  private readonly approval = new StepOnce(this.list.screen);
  readonly approving = () => this.list.screen.sending('approve');
  /** Whether the Approve button is shown. */
  readonly offered = computed(() => {
    const found = this.list.found();
    const allowed = !!found?.rows.length && !!found.answer.value?.[0]?.CanApprove && this.alreadyApproved() === false;
    return allowed && this.period.isChosen() && !this.list.changing() && !this.approving();
  });
  /** Whether the Approve button can be pressed. */
  readonly openedToManagers = computed(
    () => !!this.handed || !!this.periods?.find(this.list.found()?.asked.period)?.OpenedToManagers,
  );

  /** Approves the period, then opens the screen for its payment. */
  approve(): void {
    if (!this.offered() || !this.openedToManagers()) return;
    const { found } = this.list;
    const period = found()!.asked.period!;
    const description = this.period.name();
    // Another period may have been listed meanwhile.
    const isListed = () => found()?.asked.period === period;
    this.approval.take({
      name: 'approve',
      record: period,
      send: this.http.odataPost('ApproveClosurePeriodService', { PeriodId: Number(period) }, { system: 'zv' }),
      look: send(this.http, getProcessed({ period })),
      isTaken: (lines) => !!lines?.[0]?.AlreadyProcessed,
      done: () => {
        if (isListed()) this.alreadyApproved.set(true);
        void this.handOver(ADDRESS.paymentClosure, { id: period, description });
      },
      refused: () => isListed() && this.checkApproved({ period }),
    });
  }

  /** Asks whether a period is approved already. The next search drops the request. */
  private checkApproved(shown: PeriodChoice): void {
    this.list.search.later(getProcessed(shown), ({ value }) =>
      this.alreadyApproved.set(!!value?.[0]?.AlreadyProcessed),
    );
  }
}
