/*
 * Checks the statement's logic without rendering a component: the text of the requests, the limits
 * of the period, the tree of accounts, and the cells and chart made from them. One small report is
 * turned into rows once and shared by the tests, which don't change it. Tests refer to these rows
 * by their index in the fully opened tree, so a change to the sample accounts shifts many
 * expectations.
 */
import { TestBed } from '@angular/core/testing';
import { textOf } from '@core/backend/testing';
import { sheetCell, SheetFormats } from '@shared/file-export/sheet-column';
import { formatMoney } from '@shared/format/formats';
import { CellTexts } from '@shared/table/cell-texts.service';
import { Column } from '@shared/table/table-column';
import { describe, expect, it } from 'vitest';
import { Money } from '../parts/figures';
import {
  detailFilter,
  DreTreeRow,
  monthsChart,
  OpenGroups,
  periodFault,
  toggled,
  unfolded,
  unitStatements,
} from './statement';
import { accountColumn, amountColumns, monthColumns, postingColumns, withTotal } from './statement-columns';
import {
  getIncomeStatement,
  getIncomeStatementDetails,
  getIncomeStatementMonths,
  StatementFilter,
} from './statement-reads';

/**
 * Stands in for the translation by keeping the last part of a key: "DASHBOARD.ACCOUNTING.TOTAL"
 * gives "TOTAL".
 */
const t = (key: string) => key.split('.').at(-1)!;
const money: Money = (amount, withSymbol = true) => formatMoney(amount, 'EUR', withSymbol, 'pt_BR') ?? '';

/**
 * Months count from 0 in this constructor, so the period runs from 1 January to 31 March 2026.
 */
const asked: StatementFilter = {
  from: new Date(2026, 0, 1),
  to: new Date(2026, 2, 31),
  template: '2',
  units: ['U1', 'U2'],
  companies: ['K1', 'K2'],
  version: '3',
  currency: 'USD',
  language: 'EN_US',
};

/**
 * The name "Net Margin" occurs twice on purpose: nested under Revenue it is an ordinary amount,
 * and at the top level it is a percentage. The units U9 and U8 differ from the report's U1 to show
 * where a row gets its unit from.
 */
const accounts = [
  {
    acctName: 'Revenue',
    total: true,
    businessUnit: 'U9',
    totalBudget: 1000,
    totalBalance: 1234.5,
    variation: 234.5,
    percentVariation: 23.45,
    accountDaugthers: [
      { acctName: 'Services', businessUnit: 'U8', accountDaugthers: [{ acctName: 'Support', account: '311' }] },
      { acctName: 'Net Margin', totalBalance: 1 },
    ],
  },
  { acctName: 'Net Margin', totalBudget: 10, totalBalance: 12.5, variation: 2.5 },
];
const report = (Accounts: string) => ({ businessUnits: [{ Value: 'U1', Name: 'One', Accounts }] });
/**
 * Goes through JSON because `unitStatements` expects the accounts as text.
 */
const [{ rows }] = unitStatements(report(JSON.stringify(accounts)), 'Net Margin');
/**
 * The order is Revenue, Services, Support, the nested Net Margin and the top Net Margin, with
 * indexes 0 to 4.
 */
const all = unfolded(rows, () => true);

describe('requests', () => {
  const period = 'InitialDate eq 2026-01-01T00:00:00Z and FinalDate eq 2026-03-31T00:00:00Z';
  const nothing = { ...asked, units: [], companies: [] };
  // The first row has an account number and a category, and the number wins. The second has an
  // empty number, so its months are asked for by category.
  const [line, sumLine] = [
    { acctName: '', account: '311', catId: 9 },
    { acctName: '', account: '', catId: 9 },
  ];

  // Without chosen units the statement falls back to a default unit, whereas postings and months
  // omit the condition. Postings without a company fall back to the built-in one, even if the
  // setting is an empty text.
  it.each([
    [
      getIncomeStatement(asked),
      `IncomeStatementService?$filter=${period} and BusinessUnit eq 'U1,U2' and Template eq 2 and Company eq 'K1,K2' and Version eq 3 and Currency eq 'USD' and Language eq 'EN_US' [900 s]`,
    ],
    [
      getIncomeStatement(nothing),
      `IncomeStatementService?$filter=${period} and BusinessUnit eq 'UN00.001' and Template eq 2 and Version eq 3 and Currency eq 'USD' and Language eq 'EN_US' [900 s]`,
    ],
    [
      getIncomeStatementDetails(asked, line),
      `IncomeStatementDetailService?$filter=${period} and BusinessUnit eq 'U1,U2' and Account eq '311' and Company eq 'K1,K2' and Currency eq 'USD'`,
    ],
    [
      getIncomeStatementDetails(nothing, line, ''),
      `IncomeStatementDetailService?$filter=${period} and Account eq '311' and Company eq 'ZOZ_UVO_ZE00' and Currency eq 'USD'`,
    ],
    [
      getIncomeStatementMonths(asked, line),
      `IncomeStatementMonthService?$filter=Account eq '311' and ${period} and BusinessUnit eq 'U1,U2' and Company eq 'K1,K2' and Template eq 2 and Currency eq 'USD' and Version eq 3 [900 s]`,
    ],
    [
      getIncomeStatementMonths(nothing, sumLine),
      `IncomeStatementMonthService?$filter=CatId eq 9 and ${period} and Template eq 2 and Currency eq 'USD' and Version eq 3 [900 s]`,
    ],
  ])('%#', (read, text) => expect(textOf(read)).toBe(text));

  it("asks for a row's details in its parent's unit, and for a total in all chosen units", () => {
    // Revenue is a total and two units are chosen, so it keeps both. Services and the nested Net
    // Margin take U9 from Revenue, Support takes U8 from Services, and the top Net Margin takes U1
    // from the report.
    expect(all.map((row) => detailFilter(asked, row).units.join())).toEqual(['U1,U2', 'U9', 'U8', 'U9', 'U1']);
    // With no unit chosen, even a total is read for the unit of its statement.
    expect(detailFilter({ ...asked, units: [] }, rows[0]).units).toEqual(['U1']);
  });
});

// The pairs lie on both sides of the limit. From 1 January 2019 the second day is 2 January,
// exactly a year before 2 January 2020, which passes; an end one day later fails. The same limit
// holds backwards, and the February cases cover leap years.
it.each([
  ['2019-01-01', '2020-01-02', null],
  ['2019-01-01', '2020-01-03', 'INVALID_DATE'],
  ['2019-02-01', '2018-02-02', null],
  ['2019-02-01', '2018-02-01', 'INVALID_DATE'],
  ['2020-02-28', '2019-02-28', 'INVALID_DATE'],
  ['2019-02-27', '2020-02-29', null],
  ['2017-12-31', '2020-01-01', 'INVALID_MIN_DATE'],
  ['2018-01-01', '2018-01-01', null],
])('the period from %s to %s: %s', (from, to, fault) => {
  // A time without a zone is read as local time. The date alone would be read as UTC and could
  // fall on the day before.
  const key = periodFault({ from: new Date(`${from}T00:00`), to: new Date(`${to}T00:00`) });
  expect(key && t(key)).toBe(fault);
});

describe('the tree', () => {
  it('shows a subgroup closed when its group is opened again', () => {
    let open: OpenGroups = new Set();
    const click = (row: DreTreeRow) => {
      open = toggled(open, row);
      return unfolded(rows, ({ account }) => open.has(account)).length;
    };
    // The clicks build on one another, so their order matters. Opening Revenue shows 4 rows and
    // Services a fifth; closing Revenue leaves 2 and forgets Services, so opening it again gives
    // 4, not 5.
    expect([all[0], all[1], all[0], all[0]].map(click)).toEqual([4, 5, 2, 4]);
  });

  it('writes amounts as money, and the net margin among the top rows as percentages', () => {
    const texts = (row: DreTreeRow) => amountColumns(money, true).map(({ text }) => text(row, 'cell'));
    // The missing balance of the year before is 0 for top rows, hence "€0,00" and "0.00 %", but
    // stays empty for the nested row.
    expect([all[0], all[3], all[4]].map(texts)).toEqual([
      ['€1.000,00', '€0,00', '€1.234,50', '€234,50', '23.45%'],
      ['', '', '€1,00', '', ''],
      ['10.00 %', '0.00 %', '12.50 %', '€2,50', ''],
    ]);
  });

  it('has no rows of an empty text, and refuses a broken one', () => {
    // An empty text means a unit without accounts and is read as an empty array, while text cut
    // off in the middle makes the parser throw.
    expect(unitStatements(report(''), '')[0].rows).toEqual([]);
    expect(() => unitStatements(report('[{"acct'), '')).toThrow();
  });
});

describe('sheets and chart', () => {
  // Returns the titles as the first line and the rows after it, so row n of the input is at index
  // n + 1. It injects a service and is therefore called inside the tests.
  const cells = <Row>(columns: Column<Row>[], rows: readonly Row[]) => {
    const sheet = TestBed.inject(CellTexts).sheetColumns(columns);
    return [
      sheet.map(({ title }) => t(title)),
      ...rows.map((row) => sheet.map((column) => sheetCell(row, column, {} as SheetFormats))),
    ];
  };
  const euros = () => 'EUR';
  const months = [{ Month: 3, Year: 2019, CurrentBalance: 1, CurrentBudget: 2, LastBalance: 3 }];

  it('writes all lines of a statement, depth first', () => {
    const sheet = cells([accountColumn, ...amountColumns(money, false)], all);
    expect(sheet.map(([name]) => name)).toEqual([
      'ACCOUNT',
      'Revenue',
      'Services',
      'Support',
      'Net Margin',
      'Net Margin',
    ]);
    // Index 5 is the top Net Margin. It has no percentage of variation, so its last cell is null
    // rather than 0.
    expect([sheet[1], sheet[5]]).toEqual([
      ['Revenue', '€1.000,00', '€1.234,50', '€234,50', 0.2345],
      ['Net Margin', '10,00%', '12,50%', '€2,50', null],
    ]);
    expect(cells(amountColumns(money, true), all)[0][1]).toBe('LAST_BALANCE');
  });

  it('writes months, and postings with their total', () => {
    expect(cells(monthColumns(euros), months)[1]).toEqual(['03/2019', '€1.00', '€2.00', '€3.00']);
    const others = { Comments: 'a', Client: 'b', Project: 'c' };
    const posting = { AccountingEntryNumber: 7, Date: '2026-03-09T00:00:00Z', ...others, Balance: 2 };
    // Skips the titles and the first of two equal postings. What remains is the second posting and
    // the total, 2 + 2 = 4.
    expect(cells(postingColumns(euros), withTotal([posting, posting], t)).slice(2)).toEqual([
      [7, '03/09/2026', 'a', 'b', 'c', '€2.00'],
      ['TOTAL', null, null, null, null, '€4.00'],
    ]);
  });

  // The months of the year before carry labels of their own: March 2019 is compared with March
  // 2018.
  it('charts the year before under its own name, hidden at first', () =>
    expect(monthsChart(months, t)).toEqual({
      labels: ['MARCH 2019'],
      series: [
        { label: 'FULFILLED', data: [1] },
        { label: 'BUDGETED', data: [2] },
        { label: 'LAST_BALANCE', data: [3], hidden: true, labels: ['MARCH 2018'] },
      ],
    }));
});
