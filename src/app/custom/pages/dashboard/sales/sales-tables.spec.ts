/*
 * Checks which field of a row each money column shows, since the same backend field has different
 * captions in different tables.
 */
import { expect, it } from 'vitest';
import { salesTables, SalesView } from './sales-tables';

/**
 * The numbers are all different, so a column bound to the wrong field changes the expected text.
 */
const row = { pipeline: 1, total: 2, totalOrders: 3, totalBooked: 4, bookedSales: 5, backorder: 6, reach: 7 };

it.each([
  ['booked', 'BOOKED_SALES 5, SUBS_SALE 6, TOTAL_ORDERS 3'],
  ['services', 'BOOKED_SALES 2, TOTAL_ORDERS 3, BALANCE_INVOICE_BACKORDER 6'],
  // The backend's `total` holds the orders here.
  ['units', 'PIPELINE 1, TOTAL_ORDERS 2, BOOKED_SALES 3'],
  ['representatives', 'PIPELINE 1, TOTAL_ORDERS 2, BOOKED_SALES 4, TOTAL_BONUS 3'],
] as const)('the amounts of the table "%s" are %s', (table, amounts) => {
  // A currency is enough here, because building the tables calls no other member of the view.
  const { columns } = salesTables({ currency: () => 'BRL' } as unknown as SalesView)[table];
  const shown = columns.flatMap(({ caption, field, type }) =>
    type === 'money' ? [`${String(caption).split('.').at(-1)} ${row[field as keyof typeof row]}`] : [],
  );
  expect(shown.join(', ')).toBe(amounts);
});
