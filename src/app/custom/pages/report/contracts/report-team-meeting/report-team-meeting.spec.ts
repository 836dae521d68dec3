/*
 * Checks the date range rule and the choice of the date in a meeting's heading.
 */
import { expect, it } from 'vitest';
import { headingDate, rangeRule, start } from './report-team-meeting';

const TOO_LONG = { at: 'realizedFrom', message: 'REPORT.OUTSOURCING.TEAM_MEETING.DATE_DAYS' };

// Months count from zero, so 1 January to 30 June passes and 1 July is one day too many. The
// reversed half year must report its length, not its order.
it.each([
  [new Date(2023, 0, 1), new Date(2023, 5, 30), false],
  [new Date(2023, 0, 1), new Date(2023, 6, 1), TOO_LONG],
  [new Date(2023, 6, 1), new Date(2023, 0, 1), TOO_LONG],
  [new Date(2023, 0, 2), new Date(2023, 0, 1), { at: 'realizedFrom', message: 'SYSTEM.FROM_DATE_TO_DATE' }],
  [new Date(2023, 0, 1), new Date(2023, 0, 1), false],
  [new Date(2023, 0, 1), null, false],
])('%s to %s', (realizedFrom, realizedTo, fault) =>
  expect(rangeRule('realized')({ ...start, realizedFrom, realizedTo })).toEqual(fault),
);

it.each([
  ['Realizada', 'planned'],
  ['Cancelada', 'realized'],
])('heads a meeting "%s" with its %s date', (status, date) =>
  expect(headingDate({ status, datePlan: 'planned', dateReal: 'realized' })).toBe(date),
);
