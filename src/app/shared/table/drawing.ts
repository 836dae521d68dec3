import { TemplateRef } from '@angular/core';
import { cellParts, CellValue } from './cell';
import { CellTexts } from './cell-texts.service';
import { CellTemplates, TableCellContext } from './table-cell.directive';
import { CellHelp, Column, columnOf, isDate, isNumber, shownColumns } from './table-column';
import { FigureSettings, TotalRow } from './table-settings';

/** A column with what its cells have in common, worked out once and not for each of thousands. */
export interface DrawnColumn<R = any> {
  source: Column<R>;
  /** Of its cell in each line. */
  index: number;
  caption: string;
  /** Its texts are never broken: dates, numbers, and those of columns that say so by their class. */
  figure: boolean;
  css: string;
  template: TemplateRef<TableCellContext> | null;
}

/** A row as it is shown. Only rows of the page in view are formatted. */
export interface Line<R = any> {
  row: R;
  cells: CellValue[];
  /** The classes of each cell. */
  classes: readonly string[];
  css: string;
  opens: boolean;
}

export interface TotalLine {
  caption: string;
  /** The first columns, which hold no value and make room for the caption. */
  span: number;
  cells: CellValue[];
}

/** Everything that rows and cards are drawn from. */
export interface Drawing<R = any> {
  columns: readonly DrawnColumn<R>[];
  lines: readonly Line<R>[];
  totals: readonly TotalLine[];
}

/** The lines that the settings give a card, or else the table's columns. */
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
    // A text that is kept from breaking needs its whole width, as dates and numbers do.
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

/** Columns of plain text, and the one after them whose cells are more than that. */
interface ColumnRun {
  plain: DrawnColumn[];
  rich: DrawnColumn | null;
}

/** A choice between two kinds of cells costs the browser nearly as much as a cell, so it is made once for many of them. */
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

/** Rows take the focus where there is something to do with them: to open them, or to read a cell's help. */
export const takesFocus = ({ columns }: Drawing, clickable: boolean): boolean =>
  clickable || columns.some(({ source }) => source.help);
