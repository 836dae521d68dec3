import { cellText } from './cell';
import { TableRow } from './table-column';

/**
 * Builds a test for whether words contain a term, ignoring case, the blanks that come with a pasted term, and repeated ones,
 * which a page shows as one. With `asPattern` the term may be a regular expression, but is also looked for literally: "R$1,234"
 * is an amount.
 */
export function matcher(term: string, asPattern = false): (words: string) => boolean {
  const pattern = asPattern && patternOf(term);
  const wanted = asRead(term.trim());
  return (words) => (pattern && pattern.test(words)) || asRead(words).includes(wanted);
}

const asRead = (text: string): string => text.toLowerCase().replace(/\s+/g, ' ');

function patternOf(term: string): RegExp | null {
  try {
    return new RegExp(term, 'i');
  } catch {
    return null;
  }
}

/** The words of all fields of a row, or of the named ones. */
export const rowWords = (row: TableRow, fields: readonly string[] = Object.keys(row)): string =>
  fields
    .map((field) => row[field])
    .filter((value) => value !== null && value !== undefined)
    .map(cellText)
    .join(' ');

/**
 * The rows that contain a text, in any field or in the named ones. The fields are joined, so a text can match across two
 * neighbouring ones.
 */
export function searchRows<R extends TableRow>(
  rows: readonly R[] | null | undefined,
  term: string | null | undefined,
  fields?: readonly (keyof R & string)[],
): readonly R[] {
  if (!rows || !term) return rows ?? [];
  const matches = matcher(term);
  return rows.filter((row) => matches(rowWords(row, fields)));
}
