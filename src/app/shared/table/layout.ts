import { cellParts, cellText, CellValue, markupText } from './cell';
import { Drawing, DrawnColumn, Line } from './drawing';
import { TableSettings } from './table-settings';

/**
 * The column widths of a table. Every row is a CSS grid of its own, so that the browser can skip those out of view. The columns
 * only line up because all rows get the same tracks; that's why widths are computed from the texts instead of left to the
 * browser's layout.
 */
export interface TableLayout {
  /** CSS variables: the grid tracks, the expected height of a row, and the left edges of frozen columns. */
  style: Record<string, string>;
  /** The least width of a row, in pixels. */
  width: number;
}

/** The widths that a column would need, in pixels. */
export interface ColumnMeasure {
  /** Wide enough that no word is broken. */
  words: number;
  /** Wide enough that a usual text takes at most three lines; the next two likewise. */
  threeLines: number;
  twoLines: number;
  oneLine: number;
  /** The width that the screen asks for. */
  width?: number;
  figure: boolean;
  /** False where a template or buttons fill the cells, because then the texts don't tell how wide the column must be. */
  measured: boolean;
}

/** Font size of tables, relative to that of the page. */
const TABLE_TEXT = 0.9;
const PADDING = 18;
const LINE = 20;
const ROW_PADDING = 13;
const WIDEST = 260;
/** Longer words are addresses or codes, which may be broken. */
const LONGEST_WORD = 20;
/**
 * Where a table would scroll, its widest columns are limited to one of these widths. So long texts take a third line first, and
 * names keep their two lines as long as possible.
 */
const LIMITS = [240, 210, 180, 150, 120, 0];
/** A table that is wider than its box by up to this factor wraps its texts all the same, so that little of it is out of sight. */
const NEARLY_FITS = 1.25;
const TRUNCATED = 150;
const ICON = 24;
const PICTURE = 36;
const BAR = 100;
/** What the class "ps-4", which indents cells below others, adds to the padding. */
const INDENT = 16;
const TICK_BOX = 40;
const FIXED_SHARE = 125;

let pen: OffscreenCanvasRenderingContext2D | null = null;
let font = '';

/** The width of a text in the font that the device really uses; fonts differ by up to a quarter. */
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

/** The least width at which a text fits on two lines. */
function twoLinesWidth(text: string, weight: number): number {
  const blank = textWidth(' ', weight);
  const words = text.split(' ').map((word) => textWidth(word, weight) + blank);
  const whole = words.reduce((sum, width) => sum + width, 0);
  let first = 0;
  return Math.min(...words.map((width) => Math.max((first += width), whole - first))) - blank;
}

/**
 * Measures what each column needs. Dates and numbers go by the longest one on the page, totals included; other texts go by what
 * is usual in the sample.
 */
export function measureColumns({ columns, totals }: Drawing, page: readonly Line[], sample: readonly Line[]) {
  return columns.map((column): ColumnMeasure => {
    const { index, figure, source, caption } = column;
    const lines = figure ? [...sample, ...page] : sample;
    const bold = lines.some(({ classes, css }) => classes[index].includes('bold') || css.includes('bold'));
    const weight = bold || source.type === 'html' || (figure && totals.length) ? 600 : 400;
    const cells = [...lines, ...totals].map((line) => line.cells[index]);
    const texts = cells.map((cell) => visibleText(cell, column)).filter(Boolean);
    const indent = lines.some(({ classes }) => classes[index].includes('ps-4')) ? INDENT : 0;
    const marks = Math.max(0, ...cells.map(marksWidth)) + indent;
    const widest = (some: readonly string[]) => Math.max(0, ...some.map((text) => textWidth(text, weight)));

    // Numbers in tables are set in digits of equal width, that of the zero.
    const word = widest(figure ? longest(texts).map((text) => text.replace(/\d/g, '0')) : longestWords(texts));
    const cut = lines.some(({ classes }) => classes[index].includes('truncate'));
    const some = usualTexts(texts);
    const usual = figure ? word : Math.min(widest(some), cut ? TRUNCATED : Infinity);
    const half = Math.min(WIDEST, usual, Math.max(0, ...some.map((text) => twoLinesWidth(text, weight))));
    const heading = Math.max(0, ...caption.split(' ').map((each) => textWidth(each, 600)));
    const wholeHeading = textWidth(caption, 600);
    const words = Math.max(word + marks, heading);
    const twoLines = Math.max(words, half + marks, twoLinesWidth(caption, 600));
    const threeLines = Math.max(words, (half * 2) / 3 + marks);
    const oneLine = Math.max(twoLines, usual + marks, Math.min(wholeHeading, FIXED_SHARE));
    const padded = (width: number) => Math.ceil(width + PADDING);
    return {
      words: padded(words),
      threeLines: padded(threeLines),
      twoLines: padded(twoLines),
      oneLine: padded(oneLine),
      width: source.width,
      figure,
      measured: !column.template && !cells.some((cell) => cellParts(cell)?.some(({ action }) => action)),
    };
  });
}

export function tableLayout(
  measures: readonly ColumnMeasure[],
  { ticks, frozen = 0, fixedLayout }: Pick<TableSettings<any>, 'ticks' | 'frozen' | 'fixedLayout'>,
  room: number,
): TableLayout {
  const first = ticks ? TICK_BOX : 0;
  const tracksBy = (most: (measure: ColumnMeasure) => number) =>
    measures.map((measure, index) => {
      const { width, figure, words, twoLines, oneLine, measured } = measure;
      const asked = width && Math.max(width, figure || !fixedLayout ? words : 0);
      // A frozen column can't grow: the frozen ones beside it must know where it ends.
      if (index < frozen) return { least: asked ?? Math.min(WIDEST, oneLine), grows: 0 };
      if (fixedLayout) return { least: asked ?? Math.max(FIXED_SHARE, words), grows: width ? 0 : 1 };
      const wish = asked ?? twoLines;
      const least = measured ? Math.max(words, Math.min(wish, most(measure))) : wish;
      // Spare room goes to the columns whose texts would otherwise wrap.
      return { least, grows: Math.min(3 * WIDEST, Math.max(oneLine, asked ? least : 0)) };
    });
  const widthOf = (some: readonly { least: number }[]) => some.reduce((sum, { least }) => sum + least, first);

  // To avoid horizontal scrolling, first the widths that the screen asks for give way, then the widest columns. A table that has
  // to scroll anyway keeps its rows low instead.
  const wrapped = [Infinity, ...LIMITS].map((limit) =>
    tracksBy(({ threeLines, twoLines }) => Math.max(threeLines, Math.min(twoLines, limit))),
  );
  const tracks =
    [tracksBy(() => Infinity), ...wrapped].find((each) => widthOf(each) <= room) ??
    (widthOf(wrapped[0]) <= room * NEARLY_FITS ? wrapped[0] : tracksBy(({ oneLine }) => oneLine));
  const width = widthOf(tracks);
  const stretch = Number.isFinite(room) ? Math.max(1, room / width) : 1;
  const lines = Math.max(1, ...measures.map(({ oneLine }, i) => Math.ceil(oneLine / (tracks[i].least * stretch))));
  const sizes = tracks.map(({ least, grows }) => (grows ? `minmax(${least}px, ${grows}fr)` : `${least}px`));
  const lefts = tracks.slice(0, frozen).map((_, i) => [`--left-${i}`, `${widthOf(tracks.slice(0, i))}px`]);
  return {
    width,
    style: {
      '--tracks': [...(ticks ? [`${TICK_BOX}px`] : []), ...sizes].join(' '),
      '--row-height': `${lines * LINE + ROW_PADDING}px`,
      ...Object.fromEntries(lefts),
    },
  };
}

/** The text of a cell that takes up room; words that only stand for an icon don't. */
function visibleText(cell: CellValue, { source }: DrawnColumn): string {
  if (source.type === 'html') return markupText(cell);
  const parts = cellParts(cell);
  return cellText(parts?.filter(({ text, link }) => (text ?? link ?? null) !== null) ?? cell);
}

/** The width of the icons, squares, pictures and bars in a cell. */
function marksWidth(cell: CellValue): number {
  const widths = cellParts(cell)?.map(({ icon, color, picture, bar }) => {
    if (typeof bar === 'number') return BAR;
    return (icon || color ? ICON : 0) + (picture ? PICTURE : 0);
  });
  return widths?.reduce((sum, width) => sum + width, 0) ?? 0;
}

/** Measuring is slow, so only the few texts with the most characters are measured. */
const longest = (texts: readonly string[]): string[] =>
  [...new Set(texts)].sort((one, other) => other.length - one.length).slice(0, 5);

const longestWords = (texts: readonly string[]): string[] =>
  longest([...new Set(texts)].flatMap((text) => text.split(/\s/)).filter(({ length }) => length <= LONGEST_WORD));

/** The longest texts, leaving out the longest tenth, which would make the column wider than usual texts need. */
function usualTexts(texts: readonly string[]): string[] {
  const byLength = [...texts].sort((one, other) => one.length - other.length);
  return longest(byLength.slice(0, Math.floor(texts.length * 0.9) + 1));
}
