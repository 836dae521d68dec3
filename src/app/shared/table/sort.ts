import { toNumber } from '../format/numbers';
import { plainCell } from './cell';
import { Column, isDate, isNumber, SortOrder, TableRow, valueOf } from './table-column';

/** The value by which a row is sorted; null when the row has none. */
type Key = number | string | null;

/**
 * Sorts rows by a column. Dates and amounts are compared by value, and rows without one come last in both directions. Texts are
 * compared by character code, so capital letters precede small ones. Equal rows keep their order. A `natural` order ignores
 * case and treats zero like any other number.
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
 * Sorts rows by a field or a dotted path into nested records, ignoring case. Ascending: values first, then rows where the field
 * is null, then rows that lack it. Descending is the exact reverse.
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

/** Sorts rows by a key, which is read once a row and not at each comparison. */
function arrange<R, K>(rows: readonly R[], read: (row: R) => K, order: (one: K, other: K) => number): R[] {
  return rows
    .map((row) => ({ row, key: read(row) }))
    .sort((one, other) => order(one.key, other.key))
    .map(({ row }) => row);
}

/** Compares two keys: null before numbers, numbers before texts. This gives a column that mixes them a definite order. */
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

/** Zero counts as no amount, so that such rows stand at the end with the empty ones, below those with something to see. */
function amount(value: unknown): Key {
  return Number.parseFloat(String(value)) || null;
}

/** Milliseconds of a date, which is a text from the backend, a `Date` or already a number. */
function time(value: unknown): Key {
  if (typeof value === 'string') return /^\d{4}-\d\d-\d\d/.test(value) ? Date.parse(value) || null : null;
  return Number(value) || null;
}
