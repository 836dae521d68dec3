/*
 * Checks which records the dialogs show for a manager and in which order, how bills without a date
 * are sorted, and what the export writes for special cells.
 */
import { TestBed } from '@angular/core/testing';
import { sheetCell, SheetFormats } from '@shared/file-export/sheet-column';
import { CellTexts } from '@shared/table/cell-texts.service';
import { sortRows } from '@shared/table/sort';
import { SortOrder } from '@shared/table/table-column';
import { expect, it } from 'vitest';
import { BILLING_DETAILS, billingOf, costsOf } from './manager-details';
import { ALL_MANAGERS } from './manager-figures';
import { Billing } from './manager-reads';

/**
 * The second bill has a date that isn't one and a type without a name, the third has neither date
 * nor type. The last belongs to owner 0 and must not show up even among everybody's bills.
 */
const billing = [
  {
    ZVX_DeliveryManager_ID: 1,
    Reference: '120',
    ZVX_ProjectType: 'TK',
    DateInvoiced: '2019-03-15T00:00:00Z',
    ZVX_BilledAmount: 5,
  },
  { ZVX_DeliveryManager_ID: 1, Reference: '99', ZVX_ProjectType: 'XX', DateInvoiced: '0', IsWip: true },
  { ZVX_DeliveryManager_ID: 2, Reference: '100' },
  { ZVX_DeliveryManager_ID: 0, Reference: '1' },
];

// 99 stands before 120 because digits are compared as numbers; as plain text, "120" would come
// first.
it.each([
  [1, '99,120'],
  [ALL_MANAGERS, '99,100,120'],
  [3, ''],
])('the billing of %d is %j', (userId, references) =>
  expect(
    billingOf(userId, billing)
      .map(({ Reference }) => Reference)
      .join(),
  ).toBe(references),
);

it.each<[number | 'all', string]>([
  ['all', 'P2,P9,P10'],
  [ALL_MANAGERS, 'P2'],
  [1, 'P9,P10'],
])('the costs of %s are those of %s', (whose, periods) => {
  const costs = [
    { zvxDeliveryManagerID: 1, cPeriodID: 10, cPeriodName: 'P10' },
    { zvxDeliveryManagerID: 1, cPeriodID: 9, cPeriodName: 'P9' },
    { zvxDeliveryManagerID: ALL_MANAGERS, cPeriodID: 2, cPeriodName: 'P2' },
  ];
  expect(
    costsOf(whose, costs)
      .map(({ cPeriodName }) => cPeriodName)
      .join(),
  ).toBe(periods);
});

it.each<[SortOrder, string]>([
  ['asc', '120,130,99,100'],
  ['desc', '130,120,99,100'],
])('bills without a date come last, %s', (order, references) => {
  // The bills 99 and 100 have no usable date. They keep their order at the end in both directions,
  // while 120 (2019) and 130 (2020) swap places.
  const bills: Billing[] = [
    ...billing.slice(1, 3),
    billing[0],
    { ZVX_DeliveryManager_ID: 1, Reference: '130', DateInvoiced: '2020-01-02T00:00:00Z' },
  ];
  const byDate = BILLING_DETAILS.columns.find(({ field }) => field === 'DateInvoiced')!;
  expect(
    sortRows(bills, byDate, order)
      .map(({ Reference }) => Reference)
      .join(),
  ).toBe(references);
});

it('writes date, type, amount and work in progress as the table shows them', () => {
  const formats = {} as SheetFormats;
  // Skips the four plain text columns, so a column inserted before the date would shift the
  // expected values.
  const columns = TestBed.inject(CellTexts).sheetColumns(BILLING_DETAILS.columns).slice(4);
  expect(billing.slice(0, 2).map((row) => columns.map((column) => sheetCell(row, column, formats)))).toEqual([
    ['15/03/2019', 'Turn-Key', 'R$5.00', null],
    ['-', null, null, 'Y'],
  ]);
});
