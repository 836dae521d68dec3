/*
 * Checks the dates a vacation starts with and the faults found in a first day and a typed number
 * of days.
 */
import { expect, it, vi } from 'vitest';
import { documentTester, january } from '../testing';
import { vacation } from './vacation';

const { open } = documentTester();

// From day 10, fifteen days lead to Thursday 25, so the start moves to Monday 29. Day 12 leads to
// Saturday 27, which is allowed.
it.each([
  [8, 23],
  [10, 29],
  [11, 29],
  [12, 27],
  [31, 50],
])('opened on day %i it begins on day %i and lasts thirty', async (today, first) => {
  vi.setSystemTime(january(today, 23));
  expect((await open(vacation)).form.values()).toMatchObject({ first: january(first), last: january(first + 29) });
});

// Day 24 is one day short of the notice; 25 and 26 are a Thursday and a Friday.
it.each<[Date | null, string, string[], string?]>([
  [january(27), '05', []],
  [january(27), '8', []],
  ...['3', '31', '8.5', '300'].map((days): [Date, string, string[], string] => [
    january(27),
    days,
    ['days: INVALID_DAYS'],
    'days',
  ]),
  [january(24), '30', ['first: MINIMUM_TERM_REQUEST'], 'first'],
  [january(25), '30', ['first: INVALID_DAY'], 'first'],
  [january(26), '30', ['first: INVALID_DAY'], 'first'],
  [new Date(NaN), '30', ['first: FIELD_INVALID'], 'first'],
  [null, '3', ['first: FIELD_REQUIRED', 'days: INVALID_DAYS'], 'days'],
])('judges %o with %s days', async (first, days, faults, focus) =>
  expect((await open(vacation)).judge({ first, days })).toEqual({ faults, focus }),
);
