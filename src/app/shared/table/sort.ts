import { toNumber } from '../format/numbers';
import { plainCell } from './cell';
import { Column, isDate, isNumber, SortOrder, TableRow, valueOf } from './table-column';

/** What a row is sorted by; null when it has nothing there. */
type Key = number | string | null;

/**
 * The rows in the order of a column. Dates and amounts are compared by value, and rows without one come last in both
 * directions; texts by their characters, so that capital letters precede small ones. Equal rows keep their order.
 * A natural order knows no case, and takes zero for a number like any other.
 */
export function sortRows<R>(rows: readonly R[], column: Column<R>, order: SortOrder, natural = false): R[] {
  const { sortBy, type } = column;
  const read = (row: R): unknown => {
    if (typeof sortBy === 'function') return sortBy(row);
    return typeof sortBy === 'string' ? row[sortBy] : valueOf(column, row);
  };
  const direction = order === 'desc' ? -1 : 1;
  const emptyLast = (one: Key, other: Key) =>
    Number(one === null) - Number(other === null) || direction * compare(one, other);

  if (isDate(type)) return arrange(rows, (row) => time(read(row)), emptyLast);
  if (isNumber(type)) return arrange(rows, (row) => (natural ? toNumber : amount)(read(row)), emptyLast);
  return arrange(
    rows,
    (row) => key((natural ? caseless : plainCell)(read(row))),
    (one, other) => direction * compare(one, other),
  );
}

/**
 * The rows by a field, or by a dotted path into nested records; texts without regard to case. Ascending, rows that hold
 * null there follow those with a value, and rows without the field follow these. Descending is the reverse.
 */
export function sortByPath<R extends TableRow>(rows: readonly R[], path: string | null, order: SortOrder): R[] {
  if (!path) return [...rows];
  const names = path.split('.');
  const direction = order === 'desc' ? -1 : 1;
  const absence = (value: unknown) => (value === undefined ? 2 : value === null ? 1 : 0);
  const read = (row: R) => {
    const value = names.reduce<any>((record, name) => record?.[name], row);
    return { absent: absence(value), key: key(typeof value === 'string' ? value.toLowerCase() : value) };
  };
  return arrange(rows, read, (one, other) => direction * (one.absent - other.absent || compare(one.key, other.key)));
}

/** Reads each row's key once, however often it is compared. */
function arrange<R, K>(rows: readonly R[], read: (row: R) => K, order: (one: K, other: K) => number): R[] {
  return rows
    .map((row) => ({ row, key: read(row) }))
    .sort((one, other) => order(one.key, other.key))
    .map(({ row }) => row);
}

/** Nothing before numbers, numbers before texts: every list has one order, also where a column mixes them. */
function compare(one: Key, other: Key): number {
  const kind = (value: Key) => (value === null ? 0 : typeof value === 'number' ? 1 : 2);
  const kinds = kind(one) - kind(other);
  if (kinds || one === null || other === null) return kinds;
  return one < other ? -1 : one > other ? 1 : 0;
}

function caseless(cell: unknown): unknown {
  const value = plainCell(cell);
  return typeof value === 'string' ? value.toLowerCase() : value;
}

function key(value: unknown): Key {
  if (value === null || value === undefined || value === '') return null;
  if (typeof value === 'number' || typeof value === 'boolean') return Number(value);
  return value instanceof Date ? value.getTime() : String(value);
}

/** Zero counts as no amount: such rows stand with the empty ones, below what there is to see. */
function amount(value: unknown): Key {
  return Number.parseFloat(String(value)) || null;
}

/** A date of the backend, a date, or milliseconds. */
function time(value: unknown): Key {
  if (typeof value === 'string') return /^\d{4}-\d\d-\d\d/.test(value) ? Date.parse(value) || null : null;
  return Number(value) || null;
}
