import type { TextKey } from '@core/texts/dictionaries';
import { Translate } from '@core/texts/texts.service';
import { addDays } from '@core/values/dates';
import { FIRST_YEAR } from '@lookups/calendars';
import { MonthChart, monthName } from '../parts/figures';
import {
  IncomeStatementAccount,
  IncomeStatementMonthRow,
  IncomeStatementReport,
  IncomeStatementUnit,
  StatementFilter,
} from './statement-reads';

export const ACCOUNTING = 'DASHBOARD.ACCOUNTING';

/** A line of a unit's statement. */
export interface DreTreeRow {
  account: IncomeStatementAccount;
  /** Depth in the tree; rows of the top level have 1. */
  level: number;
  /** The business unit whose postings belong to the row. */
  businessUnit: string | null | undefined;
  /** True for the net margin, whose figures are percentages and which has no postings. */
  isNetMargin: boolean;
}

export interface UnitStatement {
  unit: IncomeStatementUnit;
  /** Rows of the top level. The rows below them are created when somebody opens their group. */
  rows: DreTreeRow[];
}

/** Throws if a unit's accounts aren't a JSON array. `netMargin` is the name of that row in the language of the report. */
export function unitStatements(report: IncomeStatementReport | undefined, netMargin: string): UnitStatement[] {
  return (report?.businessUnits ?? []).map((unit) => ({
    unit,
    rows: (JSON.parse(unit.Accounts || '[]') as IncomeStatementAccount[]).map((account) => ({
      account: { ...account, totalAnterior: account.totalAnterior ?? 0 },
      level: 1,
      businessUnit: unit.Value,
      isNetMargin: account.acctName === netMargin,
    })),
  }));
}

export const isGroup = ({ account }: DreTreeRow): boolean => !!account.accountDaugthers?.length;

const childrenOf = ({ account: parent, level }: DreTreeRow): DreTreeRow[] =>
  (parent.accountDaugthers ?? []).map((account) => ({
    account,
    level: level + 1,
    businessUnit: parent.businessUnit,
    isNetMargin: false,
  }));

/** The visible rows from top to bottom: each row, and after an open group its rows. */
export const unfolded = (rows: readonly DreTreeRow[], isOpen: (row: DreTreeRow) => boolean): DreTreeRow[] =>
  rows.flatMap((row) => (isOpen(row) ? [row, ...unfolded(childrenOf(row), isOpen)] : [row]));

export type OpenGroups = ReadonlySet<IncomeStatementAccount>;

/** Opens a closed group, or closes an open one together with the groups inside it. */
export function toggled(open: OpenGroups, row: DreTreeRow): OpenGroups {
  if (!open.has(row.account)) return new Set([...open, row.account]);
  const closed = new Set(unfolded([row], ({ account }) => open.has(account)).map(({ account }) => account));
  return new Set([...open].filter((account) => !closed.has(account)));
}

/**
 * The filter for reading a row's details: the statement's own filter, narrowed to the row's unit unless the row adds up all
 * units.
 */
export function detailFilter(asked: StatementFilter, { account, businessUnit }: DreTreeRow): StatementFilter {
  if (account.total && asked.units.length > 1) return asked;
  return { ...asked, units: businessUnit ? [businessUnit] : [] };
}

export function monthsChart(months: readonly IncomeStatementMonthRow[], t: Translate): MonthChart {
  const labels = (yearsBack: number) => months.map(({ Month, Year }) => `${monthName(Month, t)} ${Year - yearsBack}`);
  return {
    labels: labels(0),
    series: [
      { label: t(`${ACCOUNTING}.FULFILLED`), data: months.map((month) => month.CurrentBalance) },
      { label: t(`${ACCOUNTING}.BUDGETED`), data: months.map((month) => month.CurrentBudget) },
      {
        label: t(`${ACCOUNTING}.LAST_BALANCE`),
        data: months.map((month) => month.LastBalance),
        hidden: true,
        labels: labels(1),
      },
    ],
  };
}

/** From New Year to the end of this month. */
export const yearSoFar = (today = new Date()) => ({
  from: new Date(today.getFullYear(), 0, 1),
  to: new Date(today.getFullYear(), today.getMonth() + 1, 0),
});

/** The same day in another year; 29 February becomes the 28th where there is none. */
function inYear(year: number, date: Date): Date {
  const lastOfMonth = new Date(year, date.getMonth() + 1, 0).getDate();
  return new Date(year, date.getMonth(), Math.min(date.getDate(), lastOfMonth));
}

/**
 * The message for a period that the statement doesn't accept, because it begins too early or spans more than a year. An end
 * before the start is accepted.
 */
export function periodFault({ from, to }: Pick<StatementFilter, 'from' | 'to'>): TextKey | null {
  if (!from || !to) return null;
  if (from.getFullYear() < FIRST_YEAR) return `${ACCOUNTING}.INVALID_MIN_DATE`;
  const secondDay = addDays(from, 1);
  const tooFar = secondDay < inYear(to.getFullYear() - 1, to) || secondDay > inYear(to.getFullYear() + 1, to);
  return tooFar ? `${ACCOUNTING}.INVALID_DATE` : null;
}
