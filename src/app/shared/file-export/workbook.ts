import { utils, write } from '@e965/xlsx';
import { SheetCell } from './sheet-column';

/** Greatest number of characters that a cell can hold in this file format. */
const LONGEST_TEXT = 32_767;

/** Creates an .xlsx file with one sheet named "data": a row of titles, followed by the rows. */
export function workbook(
  titles: readonly string[],
  rows: readonly (readonly SheetCell[])[],
  numberFormats: readonly (string | null)[],
): ArrayBuffer {
  const cells = rows.map((row) => row.map((cell) => (typeof cell === 'string' ? cell.slice(0, LONGEST_TEXT) : cell)));
  // The backend marks local times as UTC. Writing them as UTC keeps the hours as they are.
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
