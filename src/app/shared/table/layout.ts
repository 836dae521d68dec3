import { cellText } from './cell';
import { TableColumn, TableRow } from './table-column';

/**
 * Rows are grids of their own, so that the browser can leave out those that are not in view. Their columns line up
 * because every row gets the same tracks, which are therefore reckoned from the texts and not left to the layout.
 */
export interface TableLayout {
  /** For `grid-template-columns`. */
  tracks: string;
  /** The least width of a row in pixels. */
  width: number;
  /** The height that a row will probably have, for rows that were never in view. */
  rowHeight: number;
}

/** The text of tables compared with that of the page. */
const TABLE_TEXT = 0.9;
const PADDING = 17;
const LINE = 20;
const ROW_PADDING = 13;
/** Rows that are looked at. More would tell little else. */
const SAMPLE = 100;
const WIDEST = 260;
const TICK_BOX = 40;
const FIXED_SHARE = 125;

/** What a digit takes in the font that the device really has; fonts differ by a quarter. */
let digit = 0;
function character(): number {
  if (!digit && typeof OffscreenCanvas !== 'undefined') {
    const pen = new OffscreenCanvas(1, 1).getContext('2d')!;
    const { fontFamily, fontSize } = getComputedStyle(document.body);
    pen.font = `${Number.parseFloat(fontSize) * TABLE_TEXT}px ${fontFamily}`;
    digit = pen.measureText('0').width;
  }
  return digit || 7;
}

interface Track {
  least: number;
  grows: number;
  /** Pixels that the usual text takes on one line. */
  text: number;
}

export function tableLayout(
  columns: readonly TableColumn[],
  rows: readonly TableRow[],
  fixed: boolean | null | undefined,
): TableLayout {
  const sample = rows.slice(0, SAMPLE);
  const tracks = columns.map((column) => trackOf(column, sample, !!fixed));
  const lines = Math.max(1, ...tracks.map(({ least, text }) => Math.ceil(text / Math.max(1, least - PADDING))));
  return {
    tracks: tracks.map(({ least, grows }) => (grows ? `minmax(${least}px, ${grows}fr)` : `${least}px`)).join(' '),
    width: tracks.reduce((sum, { least }) => sum + least, 0),
    rowHeight: lines * LINE + ROW_PADDING,
  };
}

function trackOf(column: TableColumn, sample: readonly TableRow[], fixed: boolean): Track {
  const { Type, Width, Property } = column;
  if (Type === 'checkbox') return { least: Width ?? TICK_BOX, grows: 0, text: 0 };
  const text = Type === 'html' ? 0 : usualLength(sample.map((row) => cellText(row[Property]))) * character();
  if (fixed) return { least: Width ?? FIXED_SHARE, grows: Width ? 0 : 1, text };
  if (Width) return { least: Width, grows: Width, text };
  const least = Math.min(WIDEST, Math.max(text, captionWidth(column.Name ?? '')) + PADDING);
  return { least, grows: least, text };
}

/** Long enough for nine texts in ten. */
function usualLength(texts: readonly string[]): number {
  const lengths = texts.map(({ length }) => length).sort((one, other) => one - other);
  return lengths[Math.floor(lengths.length * 0.9)] ?? 0;
}

/** With room for the arrow. A long caption may take two lines, but breaks no word. */
function captionWidth(caption: string): number {
  const longestWord = Math.max(...caption.split(' ').map(({ length }) => length));
  const line = caption.length > 12 ? Math.max(longestWord, caption.length * 0.6) : caption.length;
  return line * character() + 16;
}
