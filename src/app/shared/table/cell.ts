/** A piece of a cell that is more than text: a coloured icon, a link, a button, or text with a class. */
export interface CellPart {
  text?: string | number | null;
  /** CSS classes of the icon, such as 'fas fa-check'. */
  icon?: string | null;
  /** CSS classes of the whole piece, such as 'green-icon'. */
  class?: string | null;
  /** What the icon stands for, in words. Screen readers, the search and exports use it. */
  title?: string | null;
  /** Makes the piece a link. Only http and https addresses work; they open in a new window. */
  link?: string | null;
  /** Makes the piece a button. Clicking it doesn't open the row. */
  action?: () => void;
  /** Disables the button of `action`. */
  disabled?: boolean;
  /** A help text that opens on the piece, with `hintTitle` as its heading. */
  hint?: string | null;
  hintTitle?: string | null;
  /** Draws a square of this colour before the text, so that the table serves as the legend of a chart. Also colours `bar`. */
  color?: string | null;
  /** Draws a progress bar, filled to this percentage. */
  bar?: number | null;
  /** Draws a thin progress bar without its number, which `hint` can tell instead. Null draws an empty bar. */
  thinBar?: number | null;
  /** Address of a small round picture before the text. */
  picture?: string | null;
}

/** What a cell may hold. Plain values are shown as text, parts are drawn one by one. */
export type CellValue = string | number | boolean | Date | null | undefined | CellPart | readonly CellPart[];

const isPart = (value: unknown): value is CellPart =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Date);

export const isBlank = (value: CellValue): boolean => (value ?? '') === '' || (Array.isArray(value) && !value.length);

/** The pieces of a cell, or null when it holds a plain value. */
export function cellParts(value: unknown): readonly CellPart[] | null {
  if (Array.isArray(value)) return value.filter(isPart);
  return isPart(value) ? [value] : null;
}

/** The words of a cell, as search, facets, sorting and exports see them. */
export function cellText(value: unknown): string {
  if (value === null || value === undefined) return '';
  const parts = cellParts(value);
  if (!parts) return String(value);
  return parts
    .map(({ text, title }) => text ?? title)
    .filter((words) => words !== null && words !== undefined && words !== '')
    .join(' ');
}

/** A cell's value for a spreadsheet or a comparison: numbers, texts and dates stay as they are, parts become their words. */
export const plainCell = (value: unknown): unknown => (cellParts(value) ? cellText(value) : value);

/** The text that a reader sees when this markup is rendered. */
export function markupText(markup: unknown): string {
  const text = cellText(markup);
  return text.includes('<') ? (new DOMParser().parseFromString(text, 'text/html').body.textContent ?? '') : text;
}
