import { sortArray } from '@core/values/lists';
import { cellText, plainCell } from '../table/cell';
import { TableRow } from '../table/table-column';

export interface QuickFilterDefinition {
  /** The caption, already translated. */
  filterName: string;
  /** The field whose values are offered. */
  filterId: string;
  /** A field or function for the name of a value; by default the value itself. */
  filterDescription?: string | ((row: any) => unknown);
  /** Sorts by the values instead of their names, as needed for dates and amounts. */
  byValue?: boolean;
  filterCollapsed?: boolean;
  /** Kind of control; tick boxes by default. */
  filterType?: 'range' | 'radio';
}

export interface QuickFilterConfig {
  filters: readonly QuickFilterDefinition[];
  /** The rows from which the values are taken. Tables pass theirs separately. */
  dataInitial?: readonly TableRow[];
  /** Whether rows must match all facets ("and", default) or just one ("or"). */
  logicalType?: string | null;
}

export type LogicalType = 'and' | 'or';
export const logicalType = (config: QuickFilterConfig | null | undefined): LogicalType =>
  config?.logicalType === 'or' ? 'or' : 'and';

/** The selection in one facet: values, or a range. An end of the range that is null or 0 is open. */
export type QuickFilterSelection = { selector: string; logicalType: LogicalType } & (
  | { filters: readonly unknown[]; type?: undefined }
  | { type: 'range'; minValueSelected: number | null; maxValueSelected: number | null }
);

export interface FacetValue {
  id: unknown;
  name: string;
  count: number;
  selected: boolean;
}

/** A selected value. Its name is kept, so that it can still be shown when no row has the value any more. */
export interface FacetChoice {
  selector: string;
  id: unknown;
  name: string;
}

/** The values of a field with the number of rows for each, sorted by name. Rows without a value don't count. */
export function facetValues(
  { filterId, filterDescription = filterId, byValue }: QuickFilterDefinition,
  rows: readonly TableRow[],
  choices: readonly FacetChoice[],
): FacetValue[] {
  const values = new Map<unknown, { sortBy: unknown; value: FacetValue }>();
  for (const row of rows) {
    const id = plainCell(row[filterId]);
    if (id === null || id === undefined) continue;
    const known = values.get(id);
    if (known) known.value.count++;
    else {
      const named = typeof filterDescription === 'string' ? row[filterDescription] : filterDescription(row);
      values.set(id, {
        sortBy: byValue ? id : plainCell(named),
        value: { id, name: cellText(named), count: 1, selected: false },
      });
    }
  }
  for (const { selector, id, name } of choices) {
    if (selector !== filterId) continue;
    const known = values.get(id);
    if (known) known.value.selected = true;
    else values.set(id, { sortBy: byValue ? id : name, value: { id, name, count: 0, selected: true } });
  }
  return sortArray([...values.values()], 'sortBy').map(({ value }) => value);
}

/** The rows that match the selections, in their original order. */
export function narrowRows<R extends object>(
  rows: readonly R[],
  selections: readonly QuickFilterSelection[],
): readonly R[] {
  if (!selections.length) return rows;
  const tests = selections.map(testOf);
  return selections[0].logicalType === 'or'
    ? rows.filter((row) => tests.some((passes) => passes(row)))
    : rows.filter((row) => tests.every((passes) => passes(row)));
}

function testOf(selection: QuickFilterSelection): (row: TableRow) => boolean {
  const { selector } = selection;
  if (selection.type !== 'range') {
    const wanted = new Set(selection.filters);
    return (row) => wanted.has(plainCell(row[selector]));
  }
  const [least, most] = [selection.minValueSelected || -Infinity, selection.maxValueSelected || Infinity];
  return (row) => {
    const value = row[selector];
    const number = value === undefined ? NaN : Number(plainCell(value));
    return number >= least && number <= most;
  };
}
