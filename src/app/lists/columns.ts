import { inject } from '@angular/core';
import { FileExportService } from '@shared/file-export/file-export.service';
import { CellTexts } from '@shared/table/cell-texts.service';
import { Caption, Column, columnOf, FieldOf } from '@shared/table/table-column';

/** A spreadsheet that is built on the device. */
export interface Sheet<R> {
  /** Unless given, the name that every table's file has. */
  name?: string;
  /** A field stands for its column. Unless given, the table's columns, optional ones too. */
  columns?: readonly (FieldOf<R> | Column<R>)[];
  /**
   * "all" that were received, in their order: the usual with a name. "shown": those that the quick filter leaves, in the
   * table's order: the usual without one. A function makes them from all.
   */
  rows?: 'all' | 'shown' | ((all: readonly R[]) => readonly R[]);
}

/** Saves the sheet of a table. */
export function injectSheets() {
  const texts = inject(CellTexts);
  const files = inject(FileExportService);
  return <R>(sheet: Sheet<R>, table: readonly Column<R>[], all: readonly R[], shown = all): Promise<void> => {
    const { name, columns = table, rows = name ? 'all' : 'shown' } = sheet;
    const written = typeof rows === 'function' ? rows(all) : rows === 'all' ? all : shown;
    const chosen = columns.map((column) => (typeof column === 'string' ? columnOf(table, column) : column));
    return files.exportToExcel(name ?? texts.fileName(), written, texts.sheetColumns(chosen));
  };
}

/** A row's values, shown in place of the table. */
export interface Detail<R> {
  /** A field stands behind "Displaying"; a function gives the whole title. */
  title: FieldOf<R> | ((row: R) => string);
  groups: readonly DetailGroup<R>[];
  /** Groups stand two abreast from 768 px. */
  abreast?: boolean;
}

export interface DetailGroup<R> {
  caption?: Caption;
  /** A field stands for its column of the table. */
  fields?: readonly (FieldOf<R> | DetailField<R>)[];
  /** The `tesCell` template that stands here, below the fields if there are any. */
  template?: string;
  shown?: (row: R) => boolean;
}

export interface DetailField<R> extends Column<R> {
  /** Of a text that may be long. */
  lines?: number;
}
