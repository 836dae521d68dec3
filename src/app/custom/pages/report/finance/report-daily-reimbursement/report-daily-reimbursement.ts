/*
 * Defines the list of a user's expenses in one period and fetches the balance that goes with it. A
 * search sends the period, the answer gets a total row, and a second request then brings the
 * balance. That balance goes into a signal that the caller owns, which is how it reaches the
 * figures outside the table.
 */
import { inject, WritableSignal } from '@angular/core';
import { bare, filter, plain } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { currentUserId } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { Define } from '@lists/list';
import { yearAndPeriod } from '@lookups/calendars';
import { sum } from '@shared/format/numbers';

interface Expense {
  ExpenseType: string;
  DateDoc: string | null;
  DocStatus: string | null;
  Amt: number | null;
  AmtApproved: number | null;
  /**
   * Set only by `withTotal`; rows from the backend go without it.
   */
  isTotal?: boolean;
}

/** The daily allowances that the user was due in a period, and how much of them was refunded. */
export interface Balance {
  /** The sum of the daily allowances. */
  U_DiariasMensal: number | null;
  /** The amount refunded. */
  ZVX_AmtApproved: number | null;
  Balance: number | null;
}

/**
 * The casts are needed because `Filter` is derived from this object: a bare null would allow no
 * string later.
 */
const start = { year: null as string | null, period: null as string | null };
type Filter = typeof start;

/**
 * Only the period is sent. The year serves the form and the check in `ready`.
 */
const getExpenses = ({ period }: Filter): Read<Expense[]> => ({
  entity: 'DailyReimbursements',
  query: filter(bare('PeriodId', period)),
});

const getBalance = (user: number, { period }: Filter): Read<Balance[]> => ({
  entity: 'GetRefundReportFields',
  query: filter(`userId eq ${plain(user)}`, bare('periodId', period)),
});

/** Adds the total as a row like all others: it is sorted, paged and filtered with them. */
function withTotal(lines: readonly Expense[], caption: string): readonly Expense[] {
  // An empty answer stays empty; otherwise a lone total row would stand where there is nothing to
  // add up.
  if (!lines.length) return lines;
  // Amounts of 100 and 50 with 80 and 50 approved give a total row with 150 and 130.
  const sums = { Amt: sum(lines.map(({ Amt }) => Amt)), AmtApproved: sum(lines.map(({ AmtApproved }) => AmtApproved)) };
  return [...lines, { ExpenseType: caption, DateDoc: null, DocStatus: null, ...sums, isTotal: true }];
}

export const DAILY = 'REPORT.FINANCIAL.DAILY_REIMBURSEMENT';

/** `balance` always belongs to the rows that are shown, or is null. */
export const dailyReimbursements =
  (balance: WritableSignal<Balance | null>): Define<Filter, Expense> =>
  (list) => {
    // `inject` needs an injection context, so this definition must run while the component is
    // being constructed.
    const texts = inject(TextsService);
    const user = Number(currentUserId());
    const time = yearAndPeriod(list.screen);
    return {
      panel: 'open',
      start,
      // The year is passed on as it is and only the period is emptied.
      cleared: (form) => time.cleared({ ...form, period: null }),
      fields: time.fields,
      ready: ({ year, period }) => !!year && !!period,
      searchWhileLoading: true,
      runs: 'on search',
      request: getExpenses,
      rows: (lines) => withTotal(lines, texts.translateLabel(`${DAILY}.TOTAL`)),
      // Counts the lines of the answer, before the total row is added: three expenses count as 3
      // although four rows are shown.
      total: (lines) => lines.length,
      isTotal: ({ isTotal }) => !!isTotal,
      answered: ({ asked }) => {
        // Emptied before the second request starts, so the balance of an earlier period never
        // stands beside the new rows.
        balance.set(null);
        const options = { messages: false, quiet: false };
        // The period comes from `asked` and not from the form, which may have changed since the
        // search. An answer without a first element leaves the balance null.
        list.search.later(getBalance(user, asked), ({ value }) => balance.set(value?.[0] ?? null), options);
      },
      columns: [
        { caption: `${DAILY}.EXPENSE_TYPE`, field: 'ExpenseType' },
        { caption: `${DAILY}.DATE_DOC`, field: 'DateDoc', type: 'date' },
        { caption: `${DAILY}.STATUS`, field: 'DocStatus' },
        { caption: `${DAILY}.AMT`, field: 'Amt', type: 'money' },
        { caption: `${DAILY}.APPROVED`, field: 'AmtApproved', type: 'money' },
      ],
      rowClass: ({ isTotal }) => isTotal && 'bold-cell',
      facets: ['ExpenseType', 'DocStatus'],
    };
  };
