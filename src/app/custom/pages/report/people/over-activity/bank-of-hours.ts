import { inject, signal } from '@angular/core';
import { Answer, Failure } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { mapRead, send } from '@core/backend/read';
import { Changed, injectSaveChanges } from '@core/screen/save-changes';
import { TextKey } from '@core/texts/dictionaries';
import { onNewest } from '@core/values/on-newest';
import { entityList } from '@forms/option-list';
import { List } from '@lists/list';
import { Search } from '@lists/search';
import { timesheetPeriods } from '@lookups/timesheets';
import { Column, FieldOf } from '@shared/table/table-column';
import { TableSettings } from '@shared/table/table-settings';
import { TableState } from '@shared/table/table-state';
import { signedMinutes } from './balance-hours';
import {
  Balance,
  correctable,
  Correction,
  correctionBody,
  Filter,
  getBankHourReport,
  getDetailedBankHourReport,
  getDownload,
  PeriodBalance,
  start,
} from './balance-reads';

const HR = 'REPORT.HUMAN_RESOURCES';
export const BANK = `${HR}.BANK_OF_HOURS` as const;

/** A column of hours. The type "number" would sort 00:00 after the negative balances, so it sorts by minutes instead. */
const hours = <R>(caption: TextKey, field: FieldOf<R>): Column<R> => ({
  caption,
  field,
  class: 'numeric-cell',
  sortBy: (row) => signedMinutes(row[field]),
});

export const periodTable: TableSettings<PeriodBalance> = {
  columns: [
    { caption: `${BANK}.PERIOD`, field: 'descr', sortBy: 'periodId' },
    hours(`${BANK}.PREVIOUS_BALANCE`, 'previousBalance'),
    hours(`${BANK}.TIME_KEEPING`, 'timeKeeping'),
    hours(`${BANK}.POST_DEALLOCATION`, 'postDeallocation'),
    hours(`${BANK}.DAYOFF_POINTING`, 'dayOffPointing'),
    hours(`${BANK}.OVER_TIME`, 'overTime'),
    hours(`${BANK}.PAID_BALANCE`, 'paidBalance'),
    hours(`${BANK}.CURRENT_BALANCE`, 'currentBalance'),
  ],
  rowKey: 'periodId',
};

/** The balances of one person, for the view with all periods. */
interface Account {
  person: Balance;
  periods: readonly PeriodBalance[];
  hasAccess: boolean;
}

/**
 * The state of the report's three views, which replace one another: everybody's balance, the periods of one person, and the
 * form for one period.
 */
export class BankOfHours {
  private readonly http = inject(HttpClientService);
  private readonly saveChanges = injectSaveChanges();

  readonly account = signal<Account | null>(null);
  readonly periodsState = new TableState<PeriodBalance>();
  readonly edited = signal<PeriodBalance | null>(null);
  /** Corrections that may have been stored although their responses got lost. */
  private unconfirmed: readonly Correction[] = [];

  readonly list: List<Filter, Balance> = new List<Filter, Balance>(({ screen }) => {
    const periods = timesheetPeriods(screen);
    const people = entityList('BOHCollaboratorFilterService', 'empId', 'name')(screen);
    return {
      panel: 'open',
      start,
      fields: [
        {
          kind: 'native',
          of: 'period',
          id: 'period',
          label: `${BANK}.PERIOD`,
          options: periods,
          unsorted: true,
          required: true,
        },
        {
          kind: 'multiple',
          of: 'collaborators',
          id: 'select-collaborator',
          label: `${HR}.COLLABORATOR`,
          options: people,
        },
      ],
      cleared: () => {
        people.load();
        return start;
      },
      ready: ({ period }) => !!period,
      beforeSearch: (goOn) => {
        this.closeAccount();
        goOn();
      },
      runs: 'on search',
      request: getBankHourReport,
      columns: [
        { caption: `${HR}.ID`, field: 'empId', width: 50 },
        { caption: `${HR}.NAME`, field: 'name', class: 'overflow-cell' },
        { caption: `${HR}.CONTRACT`, field: 'contract', width: 100 },
        { ...hours<Balance>(`${BANK}.CURRENT_BALANCE`, 'currentBalanceHours'), width: 170 },
      ],
      height: 80,
      open: (person) => {
        this.screen.clear();
        this.periodsState.restart(periodTable);
        this.details.run(person);
      },
      file: { of: 'form', request: getDownload },
    };
  });
  readonly screen = this.list.screen;

  readonly details: Search<Balance, Account> = new Search(
    this.screen,
    async (person: Balance, ask): Promise<Account> => {
      const record = (await ask(getDetailedBankHourReport(person.empId))).value?.[0];
      return { person, periods: record?.detailList ?? [], hasAccess: !!record?.hasAccess };
    },
    {
      answered: ({ answer }) => {
        this.account.set(answer);
        const searched = this.list.found()?.asked.period;
        const period = answer.periods.find(({ periodId }) => String(periodId) === searched);
        if (period) this.tellBalance(answer.person, period.currentBalance);
      },
    },
  );

  /** Goes back to everybody's balance, even while a person's periods are still loading. */
  closeAccount(): void {
    this.details.clear();
    this.account.set(null);
  }

  /** Closes the form and goes back to the person's periods. */
  closeForm(): void {
    this.screen.clear();
    this.edited.set(null);
    if (this.unconfirmed.length) this.readAgain(this.account()!.person);
  }

  save(correction: Correction): void {
    const [account, period] = [this.account(), this.edited()];
    if (!account || !period) return;
    const sent = this.unconfirmed.map(correctable);
    const newest = mapRead(getDetailedBankHourReport(period.empId), ([record]) =>
      record?.detailList?.find(({ periodId }) => periodId === period.periodId),
    );
    // A correction of an earlier period changes this one's previous balance.
    const request = this.saveChanges(send(this.http, newest), (now) => {
      const merged = onNewest(correctable(period), correction, correctable(now), { sent });
      return this.http.odataPost('BankOfHoursEditValuesServices', correctionBody(period, merged), { system: 'zv' });
    });
    const saved = () => {
      this.edited.set(null);
      this.readAgain(account.person);
    };
    const failed = (reason: Answer | Failure) => {
      if (mayHaveHappened(reason)) this.unconfirmed = [...this.unconfirmed, correction];
      if ((reason as Changed).gone) saved();
    };
    this.screen.send('save', request, saved, { failed });
  }

  /**
   * Reads the person's periods again, because a correction changes the balances of all later ones. Until then no balance of
   * this person is shown, not even in the list of everybody.
   */
  private readAgain(person: Balance): void {
    this.unconfirmed = [];
    this.tellBalance(person, '');
    this.account.set(null);
    this.details.run(person);
  }

  private tellBalance({ empId }: Balance, currentBalanceHours: string): void {
    this.list.update((row) => (row.empId === empId ? { ...row, currentBalanceHours } : row));
  }
}
