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
  /** The top rows have 1. */
  level: number;
  /** The unit whose postings belong to it. */
  businessUnit: string | null | undefined;
  /** Its figures are percentages, and it has no postings. */
  isNetMargin: boolean;
}

export interface UnitStatement {
  unit: IncomeStatementUnit;
  /** The top rows. Those below are made when somebody opens their group. */
  rows: DreTreeRow[];
}

/** Throws when a unit's accounts are no JSON list. `netMargin` is that line's name in the language of the report. */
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

/** From top to bottom: each row, and after an open one the rows of its group. */
export const unfolded = (rows: readonly DreTreeRow[], isOpen: (row: DreTreeRow) => boolean): DreTreeRow[] =>
  rows.flatMap((row) => (isOpen(row) ? [row, ...unfolded(childrenOf(row), isOpen)] : [row]));

export type OpenGroups = ReadonlySet<IncomeStatementAccount>;

/** Closing a group closes those below it. */
export function toggled(open: OpenGroups, row: DreTreeRow): OpenGroups {
  if (!open.has(row.account)) return new Set([...open, row.account]);
  const closed = new Set(unfolded([row], ({ account }) => open.has(account)).map(({ account }) => account));
  return new Set([...open].filter((account) => !closed.has(account)));
}

/** What the details of a row are asked by: the statement's own filter, narrowed to the row's unit unless it adds all up. */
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

/** The same day of another year; for 29 February the 28th. */
function inYear(year: number, date: Date): Date {
  const lastOfMonth = new Date(year, date.getMonth() + 1, 0).getDate();
  return new Date(year, date.getMonth(), Math.min(date.getDate(), lastOfMonth));
}

/** Why there is no statement for these dates. An end before the start is no reason. */
export function periodFault({ from, to }: Pick<StatementFilter, 'from' | 'to'>): TextKey | null {
  if (!from || !to) return null;
  if (from.getFullYear() < FIRST_YEAR) return `${ACCOUNTING}.INVALID_MIN_DATE`;
  const secondDay = addDays(from, 1);
  const tooFar = secondDay < inYear(to.getFullYear() - 1, to) || secondDay > inYear(to.getFullYear() + 1, to);
  return tooFar ? `${ACCOUNTING}.INVALID_DATE` : null;
}
