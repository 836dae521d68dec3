/*
 * Checks how bank hours are formatted and added up and how dates are turned into months, including
 * input that can't be converted.
 */
import { expect, it } from 'vitest';
import { getTotalMovementHours, monthOf, threeDecimals } from './bank';

it.each([
  [7, '7.000'],
  ['1234,5', '1234.500'],
  [' 12.5 ', '12.500'],
  ['', '0.000'],
  ['12 h', '12 h'],
  [null, ''],
])('writes %o as "%s"', (figure, expected) => expect(threeDecimals(figure)).toBe(expected));

it('adds up what is a number', () => {
  const Hour_Bank_Movement = [1.5, '2', '0,25', 'open', null].map((Qty_Movement_Hour) => ({
    Period: null,
    Qty_Movement_Hour,
  }));
  // 1.5 + 2 + 0.25 makes 3.75; "open" and null add nothing.
  expect(getTotalMovementHours({ Hour_Bank_Movement })).toBe(3.75);
  expect(getTotalMovementHours({ Hour_Bank_Movement: null })).toBe(0);
});

// Months are taken in UTC: midnight on 1 January at +01:00 is still 23:00 on 31 December.
it.each([
  ['2021-03-01T00:00:00Z', '03/2021'],
  ['2021-01-01T00:00:00+01:00', '12/2020'],
  ['never', 'never'],
  [null, ''],
])('%s lies in "%s"', (date, expected) => expect(monthOf(date)).toBe(expected));
