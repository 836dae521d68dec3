/*
 * Checks the request texts that the calendar helpers build, and which periods `untilNow` offers
 * for a chosen year on a given day.
 */
import { expect, it } from 'vitest';
import { textOf } from './testing';
import { getPeriods, getYears, MONTHS, untilNow } from './calendars';

const active = '$filter=IsActive eq true and';

it.each([
  [getYears(MONTHS), `C_Year?${active} C_Calendar_ID eq 1000000&$select=C_Year_ID,FiscalYear&$orderby=FiscalYear`],
  [getPeriods('7'), `C_Period?${active} C_Year_ID eq 7&$select=C_Period_ID,Name&$orderby=C_Period_ID`],
  [getPeriods(7, ['$orderby=PeriodNo asc']), `C_Period?${active} C_Year_ID eq 7&$orderby=PeriodNo asc`],
])('%o', (read, expected) => expect(textOf(read)).toBe(expected));

it.each([
  ['2024', new Date(2024, 0, 5), ['Jan 2024']],
  ['2024', new Date(2024, 1, 5), ['Jan 2024', 'Feb 2024']],
  ['2023', new Date(2024, 0, 5), ['Jan 2024', 'Feb 2024', 'Mar 2024']],
  [undefined, new Date(2024, 0, 5), ['Jan 2024', 'Feb 2024', 'Mar 2024']],
])('offers the periods of %s that have begun on %s', (year, today, expected) => {
  // The ids fall from 10 to 8 and each name holds three blanks, so the expected lists also prove
  // ascending order and single blanks: id 8 is the last row here but has to come out first.
  const periods = [10, 9, 8].map((C_Period_ID) => ({
    C_Period_ID,
    Name: `${'Jan Feb Mar'.split(' ')[C_Period_ID - 8]}   2024`,
  }));
  expect(untilNow(periods, year, today).map(({ Name }) => Name)).toEqual(expected);
});
