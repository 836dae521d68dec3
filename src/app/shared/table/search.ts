import { markupText } from './cell';
import { rowExtras, TableRow } from './table-column';

/** Fields that serve the drawing of a row. What nobody sees must not let a row match. */
const unseen = [rowExtras.class, rowExtras.helpPlacement, rowExtras.time];
const isSeen = (field: string) => field !== 'checked' && !unseen.some((ending) => field.endsWith(ending));

const words = (row: TableRow, fields: readonly string[]): string =>
  fields
    .map((field) => row[field])
    .filter((value) => value !== null && value !== undefined)
    .map(markupText)
    .join(' ');

/**
 * The rows that hold a text, without regard to case: in any of their fields, or in those named. A text can match across
 * two neighbouring fields.
 */
export function searchRows<R extends TableRow>(
  rows: readonly R[] | null | undefined,
  term: string | null | undefined,
  fields?: readonly (keyof R & string)[],
): readonly R[] {
  if (!rows || !term) return rows ?? [];
  const wanted = term.toLowerCase();
  return rows.filter((row) =>
    words(row, fields ?? Object.keys(row).filter(isSeen))
      .toLowerCase()
      .includes(wanted),
  );
}

/** The same where the text may be a pattern, such as "12.3|open". One that is no valid pattern is looked for as it is. */
export function searchPattern<R extends TableRow>(
  rows: readonly R[] | null | undefined,
  term: string | null | undefined,
  fields: readonly (keyof R & string)[],
): readonly R[] {
  if (!rows || !term) return rows ?? [];
  const pattern = patternOf(term);
  return pattern ? rows.filter((row) => pattern.test(words(row, fields))) : searchRows(rows, term, fields);
}

function patternOf(term: string): RegExp | null {
  try {
    return new RegExp(term, 'i');
  } catch {
    return null;
  }
}
