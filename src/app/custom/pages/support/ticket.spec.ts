/*
 * Checks that `otherProcessors` fills exactly four places, with null where nobody is left, and
 * that `hours` writes numbers the Brazilian way.
 */
import { expect, it } from 'vitest';
import { hours, otherProcessors, Ticket } from './ticket';

const person = (AD_User_ID: number) => ({ User_Information: { AD_User_ID } });

// Only the first four people are looked at, so main processor 5 is cut off before the filter runs.
it.each([
  ['the main one left out', 1, [1, 2, 3], [2, 3, null, null]],
  ['no main one', null, [1, 2, 3, 4, 5], [1, 2, 3, 4]],
  ['the main one after the fourth place', 5, [1, 2, 3, 4, 5], [1, 2, 3, 4]],
  ['nobody', 1, [], [null, null, null, null]],
])('fills four places with the other processors: %s', (_, main, all, expected) => {
  const ticket = { Processor_Detail: main && { AD_User_ID: main }, Processadores: all.map(person) };
  expect(otherProcessors(ticket as Ticket)).toEqual(expected);
});

it.each([
  [2.5, '2,5'],
  [1234.567, '1.234,57'],
  [0, '0'],
  [null, ''],
])('writes %s hours as "%s"', (count, text) => expect(hours(count)).toBe(text));
