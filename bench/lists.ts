/*
 * Measures the tickets status report through compareAnswers, and exports its description for the
 * consumption benchmark to use as a yardstick.
 */
import { ADDRESS } from '../src/app/core/addresses';
import { compareAnswers, type Comparison, type Report, type Tools } from './tools';

export const name = 'A report with 10,000 rows, compared with one that has only the 1,000 rows that its table draws';

/**
 * The rows of the answer are repeated in turn with new IDs: of three rows, the copy at index 4
 * repeats row 1 as "4".
 */
export const ticketsStatus: Report<object[]> = {
  entity: 'ReportAgingService',
  address: ADDRESS.ticketsStatus,
  valueWith: (count, rows) =>
    Array.from({ length: count }, (_, i) => ({ ...rows[i % rows.length], objectID: String(i) })),
  async fill(page) {
    await page.getByLabel('Changed (from)').fill('1/1/2020');
    await page.getByLabel('Changed (to)').fill('12/31/2099');
  },
};

export const measure = (tools: Tools): Promise<Comparison[]> => compareAnswers(tools, ticketsStatus, 1.3);
