// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest';
import {
  businessUnits,
  MONTHS,
  periodsSoFar,
  QUARTERS,
  representatives,
  roles,
  type Row,
  sumOf,
  yearId,
} from '../../../area';
import { xlsxFile } from '../../../files';
import { type StandIn, startStandIn } from '../../../server';
import { clientOf } from '../../../testing';

let standIn: StandIn;
// The void drops the assigned value, because Vitest takes a function returned from beforeAll as a
// teardown.
beforeAll(async () => void (standIn = await startStandIn()));
afterAll(() => standIn.close());
/**
 * The client gets a function instead of the value, as standIn is still undefined when this line
 * runs.
 */
const { actAs } = clientOf(() => standIn);

const year = new Date().getFullYear();
/**
 * The filters below are put together while the tests are collected, before the server starts, so
 * their ids must come from imported constants.
 */
const [unit, seller] = [businessUnits[0], representatives[0]];

// Each case gives an entity, a way to read the number of matches from its answer, and filters.
// Most answers are a single row that carries the count; the goals come as plain rows and are
// counted directly.
it.each<[string, (value: Row[]) => number, string[]]>([
  [
    'FinancialService',
    ([{ Count }]) => Count,
    [
      "BUSINESS_UNIT eq 'UN01.001,UN02.001'",
      "CLIENT eq 'C000108'",
      "STATUSNF  eq '3'",
      "company eq 'C000138'",
      "STATUSCR eq 'T'",
    ],
  ],
  [
    'InvoiceService',
    ([{ Count }]) => Count,
    [
      "NFNo eq '100001'",
      `InvoiceBusinessUnitId eq ${unit.id}`,
      `OrderBusinessUnitId eq ${unit.id}`,
      "BPartnerCode eq 'C000108'",
      'Status eq 0 and Status eq 3',
      `InvoiceDateFrom eq ${year}-01-01T00:00:00Z`,
      `OrderDateTo eq ${year - 1}-06-30T00:00:00Z`,
      "Company eq 2 and OrderBy eq 'SalesRepID desc'",
    ],
  ],
  [
    'BillsReport',
    ([{ COUNT }]) => COUNT,
    [
      "BUSINESS_UNIT eq 'UN01.001'",
      "CLIENT eq 'C000108'",
      "PRODUCTTYPE eq '1' and PRODUCTTYPE eq '2'",
      "STATUSORDERS eq '1'",
    ],
  ],
  [
    'QuotationReportService',
    ([{ Count }]) => Count,
    [
      `C_Period_ID eq '${yearId(MONTHS, year)}02'`,
      `C_Period_ID eq '${yearId(QUARTERS, year)}04'`,
      `SalesRep_ID eq '${seller.id}'`,
      "DocStatus eq 'WO'",
    ],
  ],
  [
    'GoalsSalesRep',
    (rows) => rows.length,
    [`C_Year_ID eq ${yearId(QUARTERS, year)}`, `C_Period_ID eq ${yearId(MONTHS, year)}05`, 'ZV_GoalType_ID eq 1000801'],
  ],
  ['CustomersReportService', ([{ Count }]) => Count, ["Inativo eq 'Y'", "Nome eq 'Zenith Energía'"]],
])('each filter of %s leaves some rows, and only leaders may ask', async (entity, count, filters) => {
  const helena = await actAs('helena', roles.manager.id);
  const all = count((await helena(`zv/v1/${entity}`)).value);
  for (const filter of filters) {
    // A filter that the server ignored would find as many as without it, and one that compared the
    // wrong field would probably find none. Both ends are therefore excluded, which requires
    // sample data with matching and other rows for each filter.
    const found = count((await helena(`zv/v1/${entity}?$filter=${filter}`)).value);
    // Comparing a pair shows which of the two conditions failed, and the message names the filter.
    expect([found > 0, found < all], filter).toEqual([true, true]);
  }
  const nuno = await actAs('nuno', roles.consultant.id);
  expect((await nuno(`zv/v1/${entity}`)).errors).toMatchObject([{ code: '403' }]);
});

it("sums a month's approved lines, for their owner only", async () => {
  const nuno = await actAs('nuno', roles.consultant.id);
  // The last two periods are the previous month and the current one, for which this user has fixed
  // numbers of lines.
  const [before, now] = periodsSoFar(MONTHS, new Date()).slice(-2);
  const lines = async (period: number) => (await nuno(`zv/v1/DailyReimbursements?$filter=PeriodId eq ${period}`)).value;
  const figures = (user: number) =>
    nuno(`zv/v1/GetRefundReportFields?$filter=userId eq ${user} and periodId eq ${now.id}`);
  expect([(await lines(before.id)).length, (await lines(now.id)).length]).toEqual([0, 150]);
  // This must be the id of the user who asks; the next id belongs to somebody else and is refused.
  expect((await figures(1000202)).value).toMatchObject([
    { ZVX_AmtApproved: sumOf(await lines(now.id), 'AmtApproved') },
  ]);
  expect((await figures(1000203)).errors).toMatchObject([{ code: '403' }]);
});

it('imports all lines of a spreadsheet or none', async () => {
  const renata = await actAs('renata', roles.director.id);
  const headings = ['Year', 'Representative', 'Business unit', 'Type', 'Quarter', 'Goal'];
  // The goal of 777 is a marker by which stored() recognizes the imported line among the sample
  // goals.
  const line = [year, seller.name, unit.code, 'Software', 2, 777];
  const send = (File_Content: string, as = renata) => as('zv/v1/ImportGoalSalesRepService', 'POST', { File_Content });
  const sheet = (...lines: unknown[][]) => xlsxFile('goals', lines)['File_Content'];
  const stored = async () => (await renata('zv/v1/GoalsSalesRep')).value.filter(({ GOAL }: Row) => GOAL === 777).length;

  // This is valid Base64, but its content is comma-separated text, so the check of the file format
  // has to catch it.
  expect((await send(btoa(headings.join()))).errors[0].message).toBe('The file is no spreadsheet.');
  expect((await send(sheet(['Year'], line))).errors[0].message).toMatch(/headings/);
  expect((await send(sheet(headings, line, [year, 'Nobody']))).errors[0].message).toMatch(/^Line 3: "Representative"/);
  expect((await send(sheet(headings, line), await actAs('helena', roles.manager.id))).errors).toMatchObject([
    { code: '403' },
  ]);
  expect(await stored()).toBe(0);
  expect((await send(sheet(headings, line))).messages[0].text).toBe('Lines imported: 1');
  expect(await stored()).toBe(1);

  // The sheet has no lines, yet the error is about the scenario, because that is looked up before
  // the sheet is read.
  const budget = await renata('zv/v1/ImportBudgetService', 'POST', { Param_Content: sheet(headings), Param_AbsId: 99 });
  expect(budget.errors[0].message).toBe('Unknown scenario.');
});
