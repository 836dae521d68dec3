/*
 * Checks the parsing and writing of typed dates and times with tables of examples, where null
 * stands for a text that must be rejected.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { isValidDate } from '@core/values/dates';
import { parseDate, parseTime, writeDate } from './date-text';

// Today is 6 May 2024 at noon, which supplies the year for texts such as "25-12" and decides which
// birthdays lie ahead.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 6, 12) }));
afterEach(() => void vi.useRealTimers());

it.each([
  ['25/12/2023', true, '25/12/2023'],
  ['12/25/2023', false, '12/25/2023'],
  ['1.2.24', true, '01/02/2024'],
  ['25122023', true, '25/12/2023'],
  ['25-12', true, '25/12/2024'],
  ['29/02/2024', true, '29/02/2024'],
  ['29/02/2023', true, null],
  ['31/02', true, null],
  ['25/12/2023', false, null],
  ['0/5', true, null],
  [' 2512. ', true, '25/12/2024'],
  ['1 Mar 2026', false, null],
  ['25', true, null],
  ['1/5/202', false, null],
  ['1/2024', false, null],
  ['today', true, null],
  ['2023-12-25', true, null],
])('the typed date "%s", day first: %s, is %s', (text, dayFirst, shown) => {
  const date = parseDate(text, dayFirst);
  // Writes the date back in the same order, so swapped day and month would show. Days that `Date`
  // would roll over, such as 31/02, must be invalid.
  expect(isValidDate(date) ? writeDate(date, dayFirst) : null).toBe(shown);
  if (shown) expect([date.getHours(), date.getMinutes(), date.getMilliseconds()]).toEqual([0, 0, 0]);
});

// 7 May 2024 is one day ahead, so "24" becomes 1924, while a year of four digits stays as typed.
it.each([
  ['03/05/65', 1965],
  ['06/05/24', 2024],
  ['07/05/24', 1924],
  ['070524', 1924],
  ['03/05/2065', 2065],
])('the typed birthday "%s" is in %i', (text, year) =>
  expect(parseDate(text, true, { past: true }).getFullYear()).toBe(year),
);

it.each([
  ['14:30', [14, 30]],
  ['9', [9, 0]],
  ['9:', [9, 0]],
  ['1430', [14, 30]],
  [' 845', [8, 45]],
  ['2460', null],
  ['24:00', null],
  ['10:60', null],
  ['noon', null],
])('the typed time "%s" is %o', (text, time) => expect(parseTime(text)).toEqual(time));
