import { SheetCell } from './sheet-column';
import { workbook } from './workbook';

export type WorkbookMessage =
  | { rows: readonly (readonly SheetCell[])[] }
  | { titles: readonly string[]; numberFormats: readonly (string | null)[] };

/**
 * A worker that creates spreadsheets, so that the page stays usable. It receives the rows in several messages; the titles come
 * last and start the work.
 */
const rows: (readonly SheetCell[])[] = [];

addEventListener('message', ({ data }: MessageEvent<WorkbookMessage>) => {
  if ('rows' in data) {
    rows.push(...data.rows);
    return;
  }
  const bytes = workbook(data.titles, rows, data.numberFormats);
  postMessage(bytes, { transfer: [bytes] });
});
