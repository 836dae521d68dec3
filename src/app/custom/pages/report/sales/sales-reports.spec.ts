/*
 * Tests the sales reports at two levels. A table of reads compares the text of each request with
 * the expected one. The other tests build a `List` from a definition, answer its requests through
 * a fake backend and look at the state of form, panel and result. Those on quotations share
 * `openQuotations`, which stops just before the periods are answered, so that each test can decide
 * what comes next.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { Read } from '@core/backend/read';
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { List } from '@lists/list';
import * as billing from './report-billing/report-billing';
import { pointsOf } from './report-crp/report-crp';
import * as customer from './report-customer/report-customer';
import { getGoalSalesRep, goals } from './report-goal/report-goal';
import { getQuotations, getQuotationsDownload, quotations } from './report-quotation/report-quotation';

const backend = fakeBackend();
/**
 * Quotations, bills and customers are expected to send page 2 as 2, so they count from 1, unlike
 * the orders.
 */
const page = { hits: 100, page: 2, sort: 'Name', order: 'desc' as const };
/**
 * Serves quotations and goals alike. The goals ignore `statuses`, the year appears only in their
 * request, and the calendar in neither.
 */
const sales = {
  calendar: '1',
  year: '20',
  periods: ['101', '102'],
  units: ['7'],
  sellers: ['8'],
  types: ['3'],
  statuses: ['OP'],
};
const quoted =
  "C_Period_ID eq '101' and C_Period_ID eq '102' and ZV_BusinessUnit_ID eq '7' and SalesRep_ID eq '8' and ZV_SalesType_ID eq '3' and DocStatus eq 'OP'";
/**
 * Months count from 0, so this is 31 May 2024 at noon. The time of day must not show in the
 * requests: a range starts at 00:00:00 and ends at 23:59:59 of the day.
 */
const day = new Date(2024, 4, 31, 12);
const bills = {
  units: ['U1', 'U2'],
  customers: ['C1'],
  types: ['1'],
  statuses: ['2'],
  orderedFrom: day,
  orderedTo: day,
  billedFrom: day,
  billedTo: day,
};
const billed =
  "BUSINESS_UNIT eq 'U1' and BUSINESS_UNIT eq 'U2' and CLIENT eq 'C1' and PRODUCTTYPE eq '1' and STATUSORDERS eq '2' and ORDER_STARTDATE eq 2024-05-31T00:00:00Z and ORDER_ENDDATE eq 2024-05-31T23:59:59Z and BILL_STARTDATE eq 2024-05-31T00:00:00Z and BILL_ENDDATE eq 2024-05-31T23:59:59Z";

// An apostrophe inside a quoted value is doubled, so `D'Ávila` is expected as `'D''Ávila'`. The
// text ends with the timeout if the read sets one, such as `[120 s]` for 120,000 ms.
it.each<[Read, string]>([
  [
    getQuotations(sales, page),
    `QuotationReportService?$filter=${quoted} and SortField eq 'Name' and SortDir eq 'desc' and Top eq 100 and Skip eq 2`,
  ],
  [
    getQuotationsDownload(sales, page),
    `QuotationDownloadService?$filter=${quoted} and FileType eq 'XLS' and SortField eq 'Name' and SortDir eq 'desc' and Top eq 1000000 and Skip eq 1 [120 s]`,
  ],
  [billing.getBills(bills, page), `BillsReport?$top=100&$skip=2&$count=true&$filter=${billed}&$orderby=Name desc`],
  [
    billing.getBillsDownload(bills, page),
    `BillsDownloadService?$filter=${billed} and OrderBy eq 'Name desc' and FileType eq 'XLS'`,
  ],
  [
    getGoalSalesRep(sales),
    'GoalsSalesRep?$filter=C_Year_ID eq 20 and C_Period_ID eq 101 and C_Period_ID eq 102 and ZV_BusinessUnit_ID eq 7 and SalesRep_ID eq 8 and ZV_GoalType_ID eq 3',
  ],
  [
    customer.getReport({ inactive: 'Y', name: "D'Ávila" }, page),
    "CustomersReportService?$filter=Inativo eq 'Y' and Nome eq 'D''Ávila' and Top eq 100 and Skip eq 2",
  ],
  [
    customer.getDownloadReport(customer.start, 'Report'),
    "CustomersDownloadService?$filter=FileType eq 'XLS' and FileName eq 'Report'",
  ],
])('request %#', (read, expected) => expect(textOf(read)).toBe(expected));

/** Opens the quotations, up to the periods of this year. */
async function openQuotations() {
  const list = backend.create(() => new List(quotations));
  await backend.answer('C_Calendar', { value: [{ C_Calendar_ID: 1 }] });
  await backend.answer('AppDefaultValues', { value: [{ Value: '1' }] });
  // The current year is computed, so the tests do not depend on when they run. Year 19 comes
  // without a `FiscalYear` and is the one that the tests switch to.
  await backend.answer('C_Year', {
    value: [{ C_Year_ID: 20, FiscalYear: String(new Date().getFullYear()) }, { C_Year_ID: 19 }],
  });
  return list;
}

it('lists no quotations for a year without periods, and ticks those of the next year that has some', async () => {
  const list = await openQuotations();
  // The list counts as changing although no quotations have been asked for yet, because the first
  // search is still being prepared.
  expect(list.changing()).toBe(true);
  await backend.answer('C_Period', { value: [] });
  // Runs the pending effects, among them the one that opens the panel when the calendar waits for
  // the user.
  TestBed.tick();
  list.panel.search();
  // Neither the calendar nor the search just pressed has started a request, and the panel stands
  // open for a choice.
  expect([list.changing(), list.panel.collapsed()]).toEqual([false, false]);

  // Choosing a year with periods is enough: the quotations are requested without another press on
  // search.
  list.form.enter('year', '19');
  await backend.answer('C_Period', { value: [{ C_Period_ID: 191 }, { C_Period_ID: 192 }] });
  // The pattern covers only the end of the address: the last ticked period, the default sort
  // order, and page 1 with 1000 hits, the first of the desktop page sizes.
  const { url } = await backend.answer('QuotationReportService', { value: [] });
  expect(decodeURI(url)).toMatch(
    /'192' and SortField eq 'DatePromised' and SortDir eq 'desc' and Top eq 1000 and Skip eq 1$/,
  );
  // The test entered only the year; the list ticked both periods itself and holds their ids as
  // strings.
  expect(list.form.values().periods).toEqual(['191', '192']);
});

it('leaves the filter as it is when Download is pressed before the periods of another year have come', async () => {
  const list = await openQuotations();
  await backend.answer('C_Period', { value: [{ C_Period_ID: 201 }] });
  await backend.answer('QuotationReportService', { value: [{ Quotations: [{}], Count: 1 }] });

  // The periods of year 19 stay unanswered from here on, so the form is incomplete when the
  // download is pressed.
  list.form.enter('year', '19');
  const form = list.form.values();
  list.download();
  // `toBe` compares identity, so even an equal copy of the values would fail. The user gets one
  // alert instead.
  expect(list.form.values()).toBe(form);
  expect(list.screen.alerts()).toHaveLength(1);
});

it('counts a page of customers beyond the last as page 1', async () => {
  const list = backend.create(() => new List(customer.customers));
  list.panel.search();
  await backend.answer('CustomersReportService', { value: [{ Customers: [{}], Skip: 2, Count: 200 }] });
  expect(list.found()?.page).toMatchObject({ hits: 200, page: 1 });
});

it('counts goals without their totals', async () => {
  const list = backend.create(() => new List(goals));
  // Passes the filter in directly, so the requests of the calendar need no answer here.
  list.searchFor(sales);
  // Has one total in each spelling, so both must be recognised to get 2 out of 4 rows.
  await backend.answer('GoalsSalesRep', { value: ['Q1', 'Totals', 'Q2', 'Totais'].map((QUARTER) => ({ QUARTER })) });
  expect([list.found()?.total, list.found()?.rows.length]).toEqual([2, 4]);
});

// Without a representative there is a warning, a single one is searched for at once, and with two
// the panel opens for the user to choose.
it.each([
  [[], { warnings: 1, collapsed: true, searches: false }],
  [[7], { warnings: 0, collapsed: true, searches: true }],
  [[7, 8], { warnings: 0, collapsed: false, searches: false }],
])('points with the representatives %o', async (ids, expected) => {
  const list = backend.create(() => new List(pointsOf('representative')));
  await backend.answer('SalesRepresentative', { value: ids.map((ID) => ({ ID, Name: 'A  B' })) });
  expect({
    warnings: list.screen.alerts().length,
    collapsed: list.panel.collapsed(),
    searches: list.changing(),
  }).toEqual(expected);
  // Holds in all three cases: a form that nobody has touched must not show faults.
  expect(list.form.faults()).toEqual([]);
});
