/*
 * Checks the requests for aging tickets as text, the limit on the length of a date range, and the
 * sums of hours in a row.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { tooLong } from '@lists/date-range';
import { getListReportAging, getListReportAgingPeriod } from './aging-reads';
import { start, toRow } from './aging-report';

const dates = { from: new Date(2024, 0, 1), to: new Date(2024, 0, 31) };
const within = 'Filter_Created_At_From eq 2024-01-01T00:00:00Z and Filter_Created_At_To eq 2024-01-31T23:59:59Z';

// A contract of null adds no clause, whereas one of zeros only is sent as an empty string.
it.each([
  [getListReportAging(start), ' [180 s]'],
  [
    getListReportAging({ contract: '0010001010', ...dates }),
    `$filter=Filter_Contract_ID eq '10001010' and ${within} [180 s]`,
  ],
  [getListReportAging({ ...start, contract: '000' }), "$filter=Filter_Contract_ID eq '' [180 s]"],
  [
    getListReportAgingPeriod('0012', 7, false),
    "$filter=Filter_Contract_ID eq '12' and Filter_Period_ID eq 7 and createOrChange eq false [120 s]",
  ],
])('%o', (read, query) => expect(textOf(read)).toBe(`ReportAgingService?${query}`));

// From 1 January 2023 the range may reach 30 June; 1 July is one day too many.
it.each([
  [new Date(2023, 0, 1), new Date(2023, 5, 30), false],
  [new Date(2023, 0, 1), new Date(2023, 6, 1), true],
  // When the user has come back from a ticket, the range ends with the last second of its last day.
  [new Date(2023, 0, 1), new Date(2023, 5, 30, 23, 59, 59), false],
])('%s to %s is too long: %s', (from, to, expected) => expect(tooLong({ from, to })).toBe(expected));

it('adds up the hours with the provider and with the customer', () => {
  // The null of status 3 and the missing status 5 both count as 0, so only 1.5 + 2.25 = 3.75
  // remains.
  const hours = { zhrStatE0001: 1.5, zhrStatE0002: 2.25, zhrStatE0003: null };
  const ticket = { ...hours, icon: 6 } as never;
  expect(toRow(ticket)).toMatchObject({
    provider: '3.75',
    customer: '0.00',
    total: '3.75',
  });
});
