import { utils, write } from '@e965/xlsx';
import { SheetCell } from './sheet-column';

/** What one cell can hold in the file format. */
const LONGEST_TEXT = 32_767;

/** The bytes of an .xlsx file with one sheet, "data": the titles in its first row, then the rows. */
export function workbook(
  titles: readonly string[],
  rows: readonly (readonly SheetCell[])[],
  numberFormats: readonly (string | null)[],
): ArrayBuffer {
  const cells = rows.map((row) => row.map((cell) => (typeof cell === 'string' ? cell.slice(0, LONGEST_TEXT) : cell)));
  // Backend times are written as they read, in UTC.
  const sheet = utils.aoa_to_sheet([[...titles], ...cells], { cellDates: true, UTC: true });
  numberFormats.forEach((format, column) => {
    if (!format) return;
    for (let row = 1; row <= rows.length; row++) {
      const cell = sheet[utils.encode_cell({ c: column, r: row })];
      if (cell) cell.z = format;
    }
  });
  const book = utils.book_new();
  utils.book_append_sheet(book, sheet, 'data');
  return write(book, { type: 'array', bookType: 'xlsx', compression: true });
}
