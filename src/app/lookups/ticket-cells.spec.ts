/*
 * Checks that `dayColumn` sorts oldest first although `ticketDay` shows the day first, and that
 * "0" and null both read "-" and come last.
 */
import { expect, it } from 'vitest';
import { sortRows } from '@shared/table/sort';
import { dayColumn, ticketDay } from './ticket-cells';

it('days of tickets read day first and sort by time, those without one last', () => {
  const rows = ['20240301', '0', '20231231', null, '20240229'].map((day) => ({ day }));
  const sorted = sortRows(rows, dayColumn('', 'day'), 'asc');
  expect(sorted.map(({ day }) => ticketDay(day))).toEqual(['31/12/2023', '29/02/2024', '01/03/2024', '-', '-']);
});
