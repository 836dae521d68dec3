/*
 * Fixes the arithmetic and the edge cases of the dashboards' figures: verdicts at their limits,
 * shares of nothing, the counting of ratings, and the text of the two indicator requests.
 */
import { textOf } from '@core/backend/testing';
import { describe, expect, it } from 'vitest';
import { Limits, share, verdict } from './figures';
import { getReportDashboard, getTicketGroupRating } from './indicator-reads';
import { countRatings, goodShare } from './ratings';

// Limits count as reached when they are met exactly, in both directions. With [60, 55] less is
// better, so 55 is good and 60 is still fair. The case with `share(55, 100)` guards the order of
// its arithmetic: 55 / 100 * 100 gives slightly more than 55 in floating point and would only be
// fair.
it.each<[number | null, Limits, string]>([
  [59.99, [60, 100], 'bad'],
  [60, [60, 100], 'fair'],
  [99.99, [60, 100], 'fair'],
  [100, [60, 100], 'good'],
  [null, [60, 100], 'none'],
  [share(55, 100), [60, 55], 'good'],
  [55.01, [60, 55], 'fair'],
  [60, [60, 55], 'fair'],
  [60.01, [60, 55], 'bad'],
])('%s against the limits %o is %s', (value, limits, expected) => expect(verdict(value, limits)).toBe(expected));

// A missing part counts as 0, but a whole of 0 or null gives null rather than a division by zero.
it('nothing achieved is 0 % of a goal, and there is no share of nothing', () =>
  expect([share(null, 4), share(3, 0), share(3, null)]).toEqual([0, null, null]));

describe('ratings', () => {
  // Builds an answer with one record from pairs of stars and number of tickets.
  const counted = (...pairs: [number, number][]) =>
    countRatings([{ Support_Rating_Count: pairs.map(([Rating, Qty]) => ({ Rating, Qty })) }]);

  it('lists all six from five stars down; tickets without a rating have a share, but no say in the result', () => {
    // Ten tickets in all, so the two unrated ones have a share of 20. Eight are rated and six of
    // them have three stars or more: 6 of 8 is 75.
    const ratings = counted([0, 2], [2, 2], [5, 5], [3, 1]);
    expect(ratings.counts.map(({ stars, share }) => `${stars}: ${share}`).join()).toBe(
      '5: 50,4: 0,3: 10,2: 20,1: 0,0: 20',
    );
    expect(goodShare(ratings)).toBe(75);
  });

  it('has no result where nothing is rated, and no lines where nothing is counted', () => {
    expect(goodShare(counted([0, 3]))).toBeNull();
    expect([counted().counts, countRatings([]).counts, countRatings(null).counts]).toEqual([[], [], []]);
  });
});

// A `from` of 0 stays in the filter, whereas null drops its condition. The quote in the login is
// doubled, as OData requires within a string.
it("asks for a person's indicators and ratings alike", () => {
  const asked = { from: 0, to: '203', login: "S'01", type: 'DM' };
  expect(textOf(getReportDashboard(asked))).toBe(
    "ReportDashboardV2?$filter=Filter_MonthYear eq 0 and Filter_MonthYear_High eq 203 and Filter_S_User_ID eq 'S''01' and Filter_Type_S_User eq 'DM' [180 s]",
  );
  expect(textOf(getTicketGroupRating({ ...asked, from: null, type: null }))).toBe(
    "GroupTicket?$filter=Filter_MonthYear_High eq 203 and Filter_S_User_ID eq 'S''01' [180 s]",
  );
});
