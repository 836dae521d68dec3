import { SheetColumn } from '../file-export/sheet-column';
import { markupText } from './cell';
import { TableColumn, TableRow } from './table-column';

/** The columns of a table as those of its file, hidden ones too. Tick boxes have no caption and stay out. */
export const sheetColumns = (columns: readonly TableColumn[]): SheetColumn<TableRow>[] =>
  columns.flatMap(({ Name, Property, Type }) => {
    if (!Name || !Property || Type === 'checkbox') return [];
    const property = Type === 'html' ? (row: TableRow) => markupText(row[Property]) : Property;
    return [{ title: Name, property }];
  });
