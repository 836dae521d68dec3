import { cellParts, cellText, CellValue, markupText } from './cell';
import { Drawing, DrawnColumn, Line } from './drawing';
import { TableSettings } from './table-settings';

/**
 * Rows are grids of their own, so that the browser can leave out those that are not in view. Their columns line up
 * because every row gets the same tracks, which are therefore reckoned from the texts and not left to the layout.
 */
export interface TableLayout {
  /** The tracks, the height that a row will probably have, and where frozen columns stand. */
  style: Record<string, string>;
  /** The least width of a row in pixels. */
  width: number;
}

/** What a column needs, in pixels. */
export interface ColumnMeasure {
  /** No word is broken. */
  words: number;
  /** The usual text takes so many lines at most. */
  threeLines: number;
  twoLines: number;
  oneLine: number;
  /** What the screen asks for. */
  width?: number;
  figure: boolean;
  /** False where a template or buttons fill the cells: their texts don't tell what they need. */
  measured: boolean;
}

type Need = 'threeLines' | 'twoLines' | 'oneLine';

/** The text of tables compared with that of the page. */
const TABLE_TEXT = 0.9;
const PADDING = 18;
const LINE = 20;
const ROW_PADDING = 13;
const WIDEST = 260;
/** Longer ones are addresses or codes, which may break. */
const LONGEST_WORD = 20;
/** Lines are never filled to their ends. */
const TWO_LINES = 0.6;
const THREE_LINES = 0.4;
/** A table that is only a little too wide is still drawn tight, so that little of it is out of sight. */
const NEARLY_FITS = 1.15;
const TRUNCATED = 150;
const ICON = 24;
const PICTURE = 36;
const BAR = 100;
/** What the class "ps-4" adds to the padding of cells that stand below others. */
const INDENT = 16;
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

/** Dates and numbers go by the longest on the page, totals included; texts by what is usual in the sample. */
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

    // All digits are as wide as the zero there.
    const word = widest(figure ? longest(texts).map((text) => text.replace(/\d/g, '0')) : longestWords(texts));
    const cut = lines.some(({ classes }) => classes[index].includes('truncate'));
    const usual = figure ? word : Math.min(widest(usualTexts(texts)), cut ? TRUNCATED : Infinity);
    const heading = Math.max(0, ...caption.split(' ').map((each) => textWidth(each, 600)));
    const wholeHeading = textWidth(caption, 600);
    const words = Math.max(word + marks, heading);
    const twoLines = Math.max(words, Math.min(WIDEST, usual * TWO_LINES + marks), wholeHeading * TWO_LINES);
    const threeLines = Math.max(words, Math.min(WIDEST, usual * TWO_LINES) * (THREE_LINES / TWO_LINES) + marks);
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
  const tracksBy = (need: Need, givesWayTo?: Need) =>
    measures.map((measure, index) => {
      const { width, figure, words, oneLine, measured } = measure;
      const asked = width && Math.max(width, figure || !fixedLayout ? words : 0);
      // The columns beside a frozen one must know where it ends.
      if (index < frozen) return { least: asked ?? Math.min(WIDEST, oneLine), grows: 0 };
      if (fixedLayout) return { least: asked ?? Math.max(FIXED_SHARE, words), grows: width ? 0 : 1 };
      const wish = asked && givesWayTo && measured ? Math.min(asked, measure[givesWayTo]) : asked;
      // Spare room goes to the columns whose texts would break.
      const grows = Math.min(3 * WIDEST, Math.max(oneLine, wish ?? 0));
      return { least: wish ?? measure[need], grows };
    });
  const widthOf = (some: readonly { least: number }[]) => some.reduce((sum, { least }) => sum + least, first);

  // To save the table from scrolling, the widths that a screen asks for give way, and then texts take a third line. One that
  // scrolls anyway keeps its rows low instead.
  const tight = tracksBy('threeLines', 'threeLines');
  const tracks =
    [tracksBy('twoLines'), tracksBy('twoLines', 'twoLines')].find((each) => widthOf(each) <= room) ??
    (widthOf(tight) <= room * NEARLY_FITS ? tight : tracksBy('twoLines', 'oneLine'));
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

/** The words that stand for an icon take no room. */
function visibleText(cell: CellValue, { source }: DrawnColumn): string {
  if (source.type === 'html') return markupText(cell);
  const parts = cellParts(cell);
  return cellText(parts?.filter(({ text, link }) => (text ?? link ?? null) !== null) ?? cell);
}

/** What the icons, squares, pictures and bars of a cell take. */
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

/** The longest of nine texts in ten. */
function usualTexts(texts: readonly string[]): string[] {
  const byLength = [...texts].sort((one, other) => one.length - other.length);
  return longest(byLength.slice(0, Math.floor(texts.length * 0.9) + 1));
}
