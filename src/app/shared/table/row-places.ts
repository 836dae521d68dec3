import { TableRow } from './table-column';

export interface RowPlaces {
  rows: readonly TableRow[];
  /** A number for each row, and for those that were shown before. */
  places: ReadonlyMap<TableRow, number>;
  /** The first number that no row has had. */
  next: number;
}

/**
 * Rows that stay keep their elements. Rows that come take over the elements of those that go, which costs a fraction of
 * building new ones: a new page differs in its texts only.
 */
export function placeRows(rows: readonly TableRow[], before?: RowPlaces): RowPlaces {
  const staying = new Set(rows);
  const places = new Map((before?.rows ?? []).map((row) => [row, before!.places.get(row)!]));
  const free = [...places].filter(([row]) => !staying.has(row)).map(([, place]) => place);
  let next = before?.next ?? 0;
  for (const row of rows) if (!places.has(row)) places.set(row, free.shift() ?? next++);
  return { rows, places, next };
}
