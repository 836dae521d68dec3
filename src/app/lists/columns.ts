import { inject } from '@angular/core';
import { FileExportService } from '@shared/file-export/file-export.service';
import { CellTexts } from '@shared/table/cell-texts.service';
import { Caption, Column, columnOf, FieldOf } from '@shared/table/table-column';

/** A spreadsheet that the portal itself creates from a table. */
export interface Sheet<R> {
  /** File name; by default the one that all tables share. */
  name?: string;
  /**
   * The columns to export; a field stands for its column of the table. By default all of the table's, including optional ones.
   */
  columns?: readonly (FieldOf<R> | Column<R>)[];
  /**
   * The rows to export. "all" are those received, in their original order; the default with a `name`. "shown" are those that
   * the quick filter leaves, in the table's order; the default without a name. A function picks them from all.
   */
  rows?: 'all' | 'shown' | ((all: readonly R[]) => readonly R[]);
}

/** Returns a function that saves a table as a spreadsheet. */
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

/** Describes how the values of one row are shown instead of the table. */
export interface Detail<R> {
  /** The title. A field is shown after the word "Displaying"; a function returns the whole title. */
  title: FieldOf<R> | ((row: R) => string);
  groups: readonly DetailGroup<R>[];
  /** Arranges the groups in two columns in windows from 768 px. */
  abreast?: boolean;
}

export interface DetailGroup<R> {
  caption?: Caption;
  /** The values to show; a field stands for its column of the table. */
  fields?: readonly (FieldOf<R> | DetailField<R>)[];
  /** Name of a `tesCell` template to show in this group, below its fields. */
  template?: string;
  shown?: (row: R) => boolean;
}

export interface DetailField<R> extends Column<R> {
  /** Set this for a text that may be long; its line breaks are then kept. */
  lines?: number;
}
