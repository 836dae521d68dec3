/*
 * Checks the three finance reports against a fake backend, which holds each request until the test
 * answers it or lets it fail. That makes it possible to act between a request and its answer, as
 * when a customer is added or the form changes while something is loading. Other cases only
 * compare the text of a request or work out totals, and need no answer.
 */
import { signal } from '@angular/core';
import { describe, expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { local } from '@core/storage/storage';
import { List } from '@lists/list';
import { getFinancials, receivables, start } from './report-accounts/report-accounts';
import { Balance, dailyReimbursements } from './report-daily-reimbursement/report-daily-reimbursement';
import { getInvoice, getInvoiceDownload, Invoice, startFrom, totalsOf } from './report-invoice/report-invoice';

const backend = fakeBackend();
const page = { hits: 500, page: 3, sort: 'SalesRepID', order: 'desc' as const };

// Several choices are joined by commas within one condition, and the quote in "D'2" is doubled.
// Lists without a choice add no condition.
describe('receivables', () => {
  it.each([
    [{}, ''],
    [
      { statuses: ['O'], companies: ['K1'], invoiceStatuses: ['2'], customers: ['C1', "D'2"], units: ['U1', 'U2'] },
      " and BUSINESS_UNIT eq 'U1,U2' and CLIENT eq 'C1,D''2' and STATUSNF  eq '2' and company eq 'K1' and STATUSCR eq 'O'",
    ],
  ])('for %o', (chosen, conditions) =>
    expect(textOf(getFinancials({ ...start, ...chosen }, page))).toBe(
      `FinancialService?$filter=Top eq 500 and Skip eq 3${conditions} [1200 s]`,
    ),
  );

  it("asks for each customer's companies once, and drops them with him", async () => {
    const { form } = backend.create(() => new List(receivables));
    const answer = (CardCode: string) =>
      backend.answer('FilterClientChildren', { value: [{ CardCode, Name: CardCode }] });
    const asked = () => backend.waiting().filter((entity) => entity === 'FilterClientChildren').length;
    // The second customer is added before the first answer arrives. Two requests may wait then,
    // one per customer, and not a second one for C1.
    form.enter('customers', ['C1']);
    form.enter('customers', ['C1', 'C2']);
    expect(asked()).toBe(2);
    await answer('K1');
    await answer('K2');
    form.enter('companies', ['K1', 'K2']);
    // C2 is already known, so nothing is requested. K1 belongs to C1 and is dropped from the
    // choice with him.
    form.enter('customers', ['C2']);
    expect([form.values().companies, asked()]).toEqual([['K2'], 0]);
    // Only C3 is new, and K2 must stay on offer beside his K3.
    form.enter('customers', ['C2', 'C3']);
    expect(asked()).toBe(1);
    await answer('K3');
    form.enter('companies', ['K2', 'K3']);
    expect(form.values().companies).toEqual(['K2', 'K3']);
  });

  it('puts each page into the marked order, and takes its number from the answer', async () => {
    const list = backend.create(() => new List(receivables));
    const Financials = [
      { Customer: 'B', InvoiceValue: 900, PaymentValue: 800 },
      { Customer: 'A', InvoiceValue: 50 },
      { Customer: 'C', InvoiceValue: 500 },
    ];
    const shown = async (PAGE: number) => {
      await backend.answer('FinancialService', { value: [{ Financials, PAGE, Count: 2500, Pages: 3 }] });
      return [
        list.found()?.page.page,
        list
          .found()
          ?.rows.map(({ Customer }) => Customer)
          .join(''),
      ];
    };
    list.panel.search();
    expect(await shown(1)).toEqual([1, 'ABC']);
    // The sort goes by the amount still to be received: C 500, B 900 - 800 = 100, A 50. By the
    // plain invoice value B would come first.
    list.sort('InvoiceValue');
    expect(await shown(1)).toEqual([1, 'CBA']);
    // Page 4 is requested, but the answer says 3, and that is what the list has to show.
    list.turn({ hits: 1000, page: 4 });
    expect(await shown(3)).toEqual([3, 'CBA']);
  });
});

describe('invoices', () => {
  // Only `orderedTo` has a time, which the request must keep. The other dates are beginnings of
  // days.
  const form = { ...startFrom(2024), orderedTo: new Date(2024, 2, 10, 9, 5, 7), invoicedTo: new Date(2024, 4, 31) };
  const dates =
    'InvoiceDateFrom eq 2024-01-01T00:00:00Z and InvoiceDateTo eq 2024-05-31T00:00:00Z and OrderDateFrom eq 2008-01-01T00:00:00Z and OrderDateTo eq 2024-03-10T09:05:07Z';
  const chosen = {
    number: "1'2",
    invoiceUnit: '5',
    orderUnit: '6',
    customer: 'C1',
    statuses: ['0', '3'],
    companies: ['1', '2'],
  };

  // Unlike the receivables, statuses and companies give one condition for each value. Neither text
  // contains the size or number of the page.
  it.each([
    [getInvoice(form, page), `InvoiceService?$count=true&$filter=${dates}`],
    [
      getInvoiceDownload({ ...form, ...chosen }, page),
      `InvoiceDownloadService?$count=true&$filter=NFNo eq '1''2' and InvoiceBusinessUnitId eq 5 and OrderBusinessUnitId eq 6 and BPartnerCode eq 'C1' and Status eq 0 and Status eq 3 and ${dates} and Company eq 1 and Company eq 2 and FileType eq 'XLS'`,
    ],
  ])('request %#', (read, expected) =>
    expect(textOf(read)).toBe(`${expected} and OrderBy eq 'SalesRepID desc' [1200 s]`),
  );

  it('leaves totals rows out of the page sum, and shows none for a single row', () => {
    const rows = [
      { InvoicedValue: 10, TotalNF: 8 },
      { InvoicedValue: 5, TotalNF: null },
      { InvoicedValue: 15, TotalNF: 8, Invoice: 'Totals' },
    ] as Invoice[];
    const sums = (some: Invoice[]) =>
      totalsOf({ TotalInvoicedValue: 99, TotalNetValue: 77 }, some, some).map(({ values }) => Object.values(values));
    // The page sum is 10 + 5 = 15 and 8 + 0 = 8; with the totals row it would be 30 and 16. The
    // second line repeats the totals given for the whole search.
    expect(sums(rows)).toEqual([
      [15, 8],
      [99, 77],
    ]);
    expect(sums(rows.slice(0, 1))).toEqual([[99, 77]]);
  });
});

it("sums all reimbursements, and never keeps one month's figures under another's lines", async () => {
  local.set('user_id', 7);
  const balance = signal<Balance | null>(null);
  const list = backend.create(() => new List(dailyReimbursements(balance)));
  const search = async (period: string, lines: number) => {
    list.searchFor({ year: '1', period });
    // Changes the form after the search. The balance must still be requested for the period that
    // was searched, not for 99.
    list.form.set({ period: '99' });
    await backend.answer('DailyReimbursements', { value: Array(lines).fill({ Amt: 2, AmtApproved: 1 }) });
  };
  await search('11', 1500);
  // 1500 lines of 2 and 1 add up to 3000 and 1500. The sum is a row of its own at the end, which
  // the total of 1500 lines doesn't count.
  expect(list.found()?.rows.at(-1)).toMatchObject({ Amt: 3000, AmtApproved: 1500, isTotal: true });
  expect(list.found()?.total).toBe(1500);
  const { url } = await backend.answer('GetRefundReportFields', { value: [{ Balance: 5 }] });
  expect([decodeURI(url).split('?')[1], balance()]).toEqual(['$filter=userId eq 7 and periodId eq 11', { Balance: 5 }]);

  // The balance of this month is left unanswered, so that the next search has to replace its
  // request.
  await search('12', 1);
  await search('13', 0);
  // A month without lines gets no row of sums, and the balance of 5 from the first search must be
  // gone.
  expect([list.found()?.rows, balance()]).toEqual([[], null]);
  await backend.fail('GetRefundReportFields');
  expect([backend.waiting(), balance()]).toEqual([['C_Year'], null]);
});
