import { ADDRESS } from '../src/app/core/addresses';
import { compareAnswers, type Comparison, type Tools } from './tools';

export const name = '10,000 invoices, compared with 1,000; at most three times as long';

export const measure = (tools: Tools): Promise<Comparison[]> =>
  compareAnswers(tools, {
    entity: 'InvoiceService',
    address: ADDRESS.invoices,
    valueWith(count, [selection]: { Invoices: object[] }[]) {
      const invoices = selection.Invoices.slice(0, -1);
      const Invoices = Array.from({ length: count }, (_, i) => ({ ...invoices[i % invoices.length], NFNo: String(i) }));
      return [{ ...selection, Invoices }];
    },
  });
