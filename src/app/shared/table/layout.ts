import { cellText, markupText } from './cell';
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

let pen: OffscreenCanvasRenderingContext2D | null = null;
let font = '';

/** What a text takes in the font that the device really has; fonts differ by a quarter. */
function textWidth(text: string, weight = 400): number {
  if (!pen && typeof OffscreenCanvas !== 'undefined') {
    pen = new OffscreenCanvas(1, 1).getContext('2d')!;
    const { fontFamily, fontSize } = getComputedStyle(document.body);
    font = `${Number.parseFloat(fontSize) * TABLE_TEXT}px ${fontFamily}`;
  }
  if (!pen) return text.length * 7;
  pen.font = `${weight} ${font}`;
  return pen.measureText(text).width;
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
  const words = Type === 'html' ? markupText : cellText;
  const text = usualLength(sample.map((row) => words(row[Property]))) * textWidth('0');
  if (fixed) return { least: Width ?? FIXED_SHARE, grows: Width ? 0 : 1, text };
  if (Width) return { least: Width, grows: Width, text };
  const wanted = Math.max(text, captionWidth(column.Name ?? '')) + PADDING;
  // Spare room goes to the columns whose texts would break.
  return { least: Math.min(WIDEST, wanted), grows: Math.min(3 * WIDEST, wanted), text };
}

/** Long enough for nine texts in ten. */
function usualLength(texts: readonly string[]): number {
  const lengths = texts.map(({ length }) => length).sort((one, other) => one - other);
  return lengths[Math.floor(lengths.length * 0.9)] ?? 0;
}

/** A long caption may take two lines, but breaks no word. */
function captionWidth(caption: string): number {
  const whole = textWidth(caption, 600);
  if (caption.length <= 12) return whole;
  return Math.max(whole * 0.6, ...caption.split(' ').map((word) => textWidth(word, 600)));
}
