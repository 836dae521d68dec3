import { TemplateRef } from '@angular/core';
import { cellParts, CellValue } from './cell';
import { CellTexts } from './cell-texts.service';
import { CellTemplates, TableCellContext } from './table-cell.directive';
import { CellHelp, Column, columnOf, isDate, isNumber, shownColumns } from './table-column';
import { FigureSettings, TotalRow } from './table-settings';

/**
 * A column prepared for drawing. What all its cells have in common is worked out here once, not for each of thousands of cells.
 */
export interface DrawnColumn<R = any> {
  source: Column<R>;
  /** Position of the column's cell in `Line.cells` and `Line.classes`. */
  index: number;
  caption: string;
  /** Whether the column's texts never wrap: dates, numbers, and columns that ask for it by their CSS class. */
  figure: boolean;
  css: string;
  template: TemplateRef<TableCellContext> | null;
}

/** A row prepared for drawing. Only the rows of the current page are formatted. */
export interface Line<R = any> {
  row: R;
  cells: CellValue[];
  /** CSS classes, one text for each cell. */
  classes: readonly string[];
  css: string;
  opens: boolean;
}

export interface TotalLine {
  caption: string;
  /** How many leading columns have no total. The caption takes their place. */
  span: number;
  cells: CellValue[];
}

/** Everything that the table's rows, or its cards on a phone, are drawn from. */
export interface Drawing<R = any> {
  columns: readonly DrawnColumn<R>[];
  lines: readonly Line<R>[];
  totals: readonly TotalLine[];
}

/** The columns that a card shows: those named in the settings' `cards`, or by default the table's own. */
export function cardColumns<R>({ cards, columns }: FigureSettings<R>, usual: readonly Column<R>[]) {
  return cards ? shownColumns(cards.map((line) => (typeof line === 'string' ? columnOf(columns, line) : line))) : usual;
}

export function drawColumns<R>(
  columns: readonly Column<R>[],
  templates: CellTemplates,
  texts: CellTexts,
  frozen = 0,
): DrawnColumn<R>[] {
  return columns.map((source, index) => {
    const own = typeof source.class === 'string' ? source.class : '';
    // A text that must not wrap needs its whole width, just as dates and numbers do.
    const figure = isNumber(source.type) || isDate(source.type) || /figure-cell|text-nowrap/.test(own);
    const css = [
      figure && 'figure-cell',
      isNumber(source.type) && 'numeric-cell',
      index < frozen && `frozen frozen-${index}`,
      index === frozen - 1 && 'last-frozen',
      own,
    ];
    return {
      source,
      index,
      figure,
      caption: texts.caption(source.caption),
      css: css.filter(Boolean).join(' '),
      template: templates.get(source.template ?? source.field ?? '') ?? null,
    };
  });
}

export function drawLines<R>(
  rows: readonly R[],
  columns: readonly DrawnColumn<R>[],
  { rowClass, opens }: FigureSettings<R>,
  place: 'cell' | 'card',
  texts: CellTexts,
): Line<R>[] {
  const usual = columns.map(({ css }) => css);
  const varied = columns.some(({ source }) => typeof source.class === 'function');
  const classesOf = (row: R) =>
    columns.map(({ source, css }) => (typeof source.class === 'function' ? `${css} ${source.class(row) || ''}` : css));
  return rows.map((row) => ({
    row,
    cells: columns.map(({ source }) => texts.content(source, row, place)),
    classes: varied ? classesOf(row) : usual,
    css: rowClass?.(row, place) || '',
    opens: opens?.(row) ?? true,
  }));
}

export function drawTotals<R>(
  totals: readonly TotalRow<R>[],
  columns: readonly DrawnColumn<R>[],
  place: 'cell' | 'card',
  texts: CellTexts,
): TotalLine[] {
  return totals.map(({ caption, values }) => {
    const summed = ({ source }: DrawnColumn<R>) => !!source.field && source.field in values;
    const first = columns.findIndex(summed);
    return {
      caption: texts.caption(caption),
      span: first < 0 ? columns.length : first,
      cells: columns.map((column) => (summed(column) ? texts.content(column.source, values as R, place) : null)),
    };
  });
}

/** Some neighbouring columns of plain text, and the column after them whose cells are more than text. */
interface ColumnRun {
  plain: DrawnColumn[];
  rich: DrawnColumn | null;
}

/**
 * Groups the columns into runs. Choosing between plain and rich cells in the template costs the browser nearly as much as a
 * cell itself, so the choice is made once for a run, not for every cell.
 */
export function columnRuns({ columns, lines }: Drawing): ColumnRun[] {
  const runs: ColumnRun[] = [{ plain: [], rich: null }];
  for (const column of columns) {
    const { source, template, index } = column;
    if (template || source.help || source.type === 'html' || lines.some(({ cells }) => cellParts(cells[index]))) {
      runs.at(-1)!.rich = column;
      runs.push({ plain: [], rich: null });
    } else runs.at(-1)!.plain.push(column);
  }
  return runs;
}

export function cellHelp<R>({ help }: Column<R>, row: R): CellHelp | null {
  const given = help?.(row);
  if (!given) return null;
  return typeof given === 'string' ? { text: given } : given;
}

/**
 * Whether rows take the keyboard focus. They do when there is something to do with them: open them, or read the help of a cell.
 */
export const takesFocus = ({ columns }: Drawing, clickable: boolean): boolean =>
  clickable || columns.some(({ source }) => source.help);
