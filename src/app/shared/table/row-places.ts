import { TableRow } from './table-column';

export interface RowPlaces {
  rows: readonly TableRow[];
  /** The place of each row, a number by which Angular tracks its element. Rows of the previous page are still in it. */
  places: ReadonlyMap<TableRow, number>;
  /** The next number that no row has had yet. */
  next: number;
}

/**
 * Tracks rows so that Angular reuses their elements. A row that stays keeps its element; a new row takes over that of one that
 * goes. This costs a fraction of building new elements, as a new page mostly differs in its texts.
 */
export function placeRows(rows: readonly TableRow[], before?: RowPlaces): RowPlaces {
  const staying = new Set(rows);
  const places = new Map((before?.rows ?? []).map((row) => [row, before!.places.get(row)!]));
  const free = [...places].filter(([row]) => !staying.has(row)).map(([, place]) => place);
  let next = before?.next ?? 0;
  for (const row of rows) if (!places.has(row)) places.set(row, free.shift() ?? next++);
  return { rows, places, next };
}
