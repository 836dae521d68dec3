import { TemplateRef } from '@angular/core';
import { cellParts } from './cell';
import { TableCellContext } from './table-cell.directive';
import { rowExtras, Side, sortKey, SortKey, TableColumn, TableRow } from './table-column';

/** A column with what its cells have in common, worked out once and not for each of thousands. */
export interface DrawnColumn {
  source: TableColumn;
  property: string;
  key: SortKey;
  css: string;
  /** Some rows add classes of their own. */
  varied: boolean;
  /** More than text: such cells are drawn by `tes-cell`. */
  rich: boolean;
  template: TemplateRef<TableCellContext> | null;
}

export function drawnColumns(
  columns: readonly TableColumn[],
  rows: readonly TableRow[],
  templates: ReadonlyMap<string, TemplateRef<TableCellContext>>,
): DrawnColumn[] {
  return columns.map((source) => {
    const { Property: property, Type, Class } = source;
    const template = templates.get(property) ?? null;
    const has = (field: string) => rows.some((row) => row[field]);
    const rich =
      !!template ||
      Type === 'checkbox' ||
      Type === 'html' ||
      has(property + rowExtras.helpContent) ||
      rows.some((row) => cellParts(row[property]));
    const css = [Type === 'number' && 'numeric-cell', Type === 'checkbox' && 'checkbox-cell', Class];
    return {
      source,
      property,
      key: sortKey(source),
      css: css.filter(Boolean).join(' '),
      varied: has(property + rowExtras.class),
      rich,
      template,
    };
  });
}

/** Columns of plain text, and the one after them whose cells are more than that. */
interface ColumnRun {
  plain: DrawnColumn[];
  rich: DrawnColumn | null;
}

/** A choice between two kinds of cells costs the browser nearly as much as a cell, so it is made once for many of them. */
export function columnRuns(columns: readonly DrawnColumn[]): ColumnRun[] {
  const runs: ColumnRun[] = [{ plain: [], rich: null }];
  for (const column of columns) {
    if (column.rich) {
      runs.at(-1)!.rich = column;
      runs.push({ plain: [], rich: null });
    } else runs.at(-1)!.plain.push(column);
  }
  return runs;
}

/** The classes of one cell. */
export const cellClass = (row: TableRow, { css, varied, property }: DrawnColumn): string =>
  varied ? `${css} ${row[property + rowExtras.class] ?? ''}`.trim() : css;

export interface CellHelp {
  content: string;
  title: string | null;
  side: Side;
}

/** A cell has a help text when its row says both what and where. */
export function cellHelp(row: TableRow, property: string): CellHelp | null {
  const [content, side] = [row[property + rowExtras.helpContent], row[property + rowExtras.helpPlacement]];
  return content && side ? { content, side, title: row[property + rowExtras.helpTitle] ?? null } : null;
}
