/*
 * Sends one row through sheetCell, numberFormat and workbook, without the worker, and reads the
 * finished bytes back to check the cells. Titles land in row 1 and values in row 2, so a column's
 * place in the list decides its address: inserting one shifts the letters of all that follow.
 */
import { read } from '@e965/xlsx';
import { expect, it } from 'vitest';
import { numberFormat, sheetCell, SheetColumn, SheetFormats } from './sheet-column';
import { workbook } from './workbook';

/**
 * These formatters repeat what they are given, so the expected texts reveal which one sheetCell
 * chose and with which options.
 */
const formats: SheetFormats = {
  date: (value, { showTime }) => `date ${value}${showTime ? ' with time' : ''}`,
  money: (value, code) => `${code} ${value}`,
  yesNo: (value) => (value ? 'Yes' : 'No'),
};

it('writes each kind of value as its type says', () => {
  const row = {
    name: '=1+1',
    person: { city: 'Recife' },
    day: '2024-03-09T07:05:00Z',
    rate: 12.5,
    amount: '1234.5',
    none: 'n/a',
    state: [{ icon: 'fas fa-check', title: 'Solved' }],
    currency: 'USD',
    open: false,
  };
  const columns: SheetColumn<typeof row>[] = [
    { title: 'Name', property: 'name' },
    { title: 'City', property: ({ person }) => person.city },
    { title: 'Day', property: 'day', type: 'D', options: { showTime: true } },
    { title: 'Moment', property: 'day', type: 'RD' },
    { title: 'Rate', property: 'rate', type: 'P' },
    { title: 'Amount', property: 'amount', type: 'M' },
    { title: 'None', property: 'none', type: 'N' },
    { title: 'State', property: 'state' },
    { title: 'Price', property: 'amount', type: 'C', options: ({ currency }) => ({ currencyCode: currency }) },
    { title: 'Open', property: ({ open }) => open, type: 'B' },
    // Columns beyond the 26th letter are numbered like the others.
    ...Array.from({ length: 20 }, (_, i): SheetColumn => ({ title: `Rate ${i}`, property: 'rate', type: 'P' })),
  ];
  const bytes = workbook(
    columns.map(({ title }) => title),
    [columns.map((column) => sheetCell(row, column, formats))],
    columns.map(numberFormat),
  );
  // The format stays readable in `z` because of cellNF; UTC matches how workbook writes dates, so
  // hours don't depend on the machine's time zone.
  const sheet = read(bytes, { cellNF: true, cellDates: true, UTC: true }).Sheets['data'];
  const cell = (address: string) => sheet[address] && [sheet[address].t, sheet[address].v, sheet[address].f];
  expect(cell('A1')).toEqual(['s', 'Name', undefined]);
  // No formula in the third place proves that the text stayed text.
  expect(cell('A2')).toEqual(['s', '=1+1', undefined]);
  expect(cell('B2')?.[1]).toBe('Recife');
  expect(cell('C2')?.[1]).toBe('date 2024-03-09T07:05:00Z with time');
  expect((cell('D2')?.[1] as Date).toISOString()).toBe('2024-03-09T07:05:00.000Z');
  // The rate 12.5 is stored as 12.5 / 100 = 0.125, and the format shows it as a percentage again.
  expect([cell('E2')?.[1], sheet['E2'].w]).toEqual([0.125, '12.50%']);
  expect([cell('F2')?.[1], sheet['F2'].z]).toEqual([1234.5, '\\ "R$" #,##0.00']);
  // "n/a" isn't a finite number, so sheetCell gives null and no cell is written.
  expect(cell('G2')).toBeUndefined();
  expect([cell('H2')?.[1], cell('I2')?.[1], cell('J2')?.[1]]).toEqual(['Solved', 'USD 1234.5', 'No']);
  // Ten columns fill A to J and the twenty generated ones K to AD, so this is the last.
  expect(sheet['AD2'].w).toBe('12.50%');
});
