import { SheetCell } from './sheet-column';
import { workbook } from './workbook';

export type WorkbookMessage =
  | { rows: readonly (readonly SheetCell[])[] }
  | { titles: readonly string[]; numberFormats: readonly (string | null)[] };

/** Writes workbooks beside the page, which stays usable meanwhile. The rows come in portions, the head ends them. */
const rows: (readonly SheetCell[])[] = [];

addEventListener('message', ({ data }: MessageEvent<WorkbookMessage>) => {
  if ('rows' in data) {
    rows.push(...data.rows);
    return;
  }
  const bytes = workbook(data.titles, rows, data.numberFormats);
  postMessage(bytes, { transfer: [bytes] });
});
