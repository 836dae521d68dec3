/** A piece of a cell that is more than text: a coloured icon, a link, a button, or text with a class. */
export interface CellPart {
  text?: string | number | null;
  /** Classes of an icon: 'fas fa-check'. */
  icon?: string | null;
  /** Style classes of the piece: 'green-icon'. */
  class?: string | null;
  /** What an icon stands for, in words. It is read out, searched and exported. */
  title?: string | null;
  /** An http or https address that opens in a window of its own. */
  link?: string | null;
  /** Makes the piece a button. Its click does not count as one on the row. */
  action?: () => void;
  /** Of a button. */
  disabled?: boolean;
  /** A help text that opens on the piece, under `hintTitle` if there is one. */
  hint?: string | null;
  hintTitle?: string | null;
  /** A square of this colour stands before the text, so that a table is its chart's legend. Also the colour of `bar`. */
  color?: string | null;
  /** A bar that is filled to this percentage. */
  bar?: number | null;
  /** The same, thin and without its number, which `hint` may tell. Null is an empty one. */
  thinBar?: number | null;
  /** The address of a small round picture before the text. */
  picture?: string | null;
}

/** What a cell may hold: plain values are shown as text, parts piece by piece. */
export type CellValue = string | number | boolean | Date | null | undefined | CellPart | readonly CellPart[];

const isPart = (value: unknown): value is CellPart =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Date);

export const isBlank = (value: CellValue): boolean => (value ?? '') === '' || (Array.isArray(value) && !value.length);

/** The pieces of a cell, or null when it holds a plain value. */
export function cellParts(value: unknown): readonly CellPart[] | null {
  if (Array.isArray(value)) return value.filter(isPart);
  return isPart(value) ? [value] : null;
}

/** The words of a cell: what search, facets, order and export see of it. */
export function cellText(value: unknown): string {
  if (value === null || value === undefined) return '';
  const parts = cellParts(value);
  if (!parts) return String(value);
  return parts
    .map(({ text, title }) => text ?? title)
    .filter((words) => words !== null && words !== undefined && words !== '')
    .join(' ');
}

/** A cell as a sheet or a comparison takes it: numbers, texts and dates as they are, parts as their words. */
export const plainCell = (value: unknown): unknown => (cellParts(value) ? cellText(value) : value);

/** What a reader sees of markup. */
export function markupText(markup: unknown): string {
  const text = cellText(markup);
  return text.includes('<') ? (new DOMParser().parseFromString(text, 'text/html').body.textContent ?? '') : text;
}
