import { bare, Clause } from '@core/backend/query';
import { tidied } from '@core/backend/read';
import { formatOpenRange } from '@core/values/dates';
import { entityList } from '@forms/option-list';
import { formatDecimalComma } from '@shared/format/numbers';
import { Column, FieldOf } from '@shared/table/table-column';

// Shared by the reports on project balance and time tracking.

export const RESOURCE_PAGE_SIZES = [10, 25, 50, 100, 250, 500, 1000];

/** The project managers to choose from. A user who may see only his own projects gets only himself. */
export const projectManagers = entityList('ProjectManagerFilterService', 'managerLogin', 'name', tidied);

/** The month for which hours are being recorded: from a 26th to the next 25th. */
export function appointmentMonth(today = new Date()): { from: Date; to: Date } {
  const [year, last] = [today.getFullYear(), today.getMonth() + (today.getDate() > 25 ? 1 : 0)];
  return { from: new Date(year, last - 1, 26), to: new Date(year, last, 25) };
}

/** The conditions for a range of dates. If one end is open it is filled in; if both are, there are no conditions. */
export function dateRange(names: [from: string, to: string], from: Date | null, to: Date | null): Clause[] {
  const range = formatOpenRange(from, to);
  return [bare(names[0], range?.from), bare(names[1], range?.to)];
}

/** A column of hours or costs: "1234,50" in every language. */
export const twoDecimals = <R>(field: FieldOf<R>): Column<R> => ({
  field,
  type: 'number',
  text: (row) => formatDecimalComma(row[field]),
});
