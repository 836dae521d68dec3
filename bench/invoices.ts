/*
 * Measures the invoice screen through compareAnswers, which is given a way to build an answer with
 * any number of invoices.
 */
import { ADDRESS } from '../src/app/core/addresses';
import { compareAnswers, type Comparison, type Report, type Tools } from './tools';

export const name = '10,000 invoices, compared with 1,000';

export const measure = (tools: Tools): Promise<Comparison[]> => compareAnswers(tools, invoices, 3);

const invoices: Report<{ Invoices: object[] }[]> = {
  entity: 'InvoiceService',
  address: ADDRESS.invoices,
  valueWith(count, [selection]) {
    // Leaves out the last invoice and repeats the others, so the answer needs at least two. With
    // four, the copy at index 5 has the content of invoice 2.
    const some = selection.Invoices.slice(0, -1);
    const Invoices = Array.from({ length: count }, (_, i) => ({ ...some[i % some.length], NFNo: String(i) }));
    return [{ ...selection, Invoices }];
  },
};
