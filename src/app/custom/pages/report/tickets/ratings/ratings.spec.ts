/*
 * Checks the requests for the ratings and for their file, the stored form of a search, the default
 * period and the figures of the summary. The search called all fills every condition, so a lost or
 * moved one shows up in the request's text.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { Category } from '@lookups/ticket-categories';
import { getReportRatingDownload, stored } from '../rating-report-brisvale/rating-report-brisvale';
import { DeskFilter, getListReportRating, lastMonth, noDeskFilter } from './desk-ratings';
import { summarize } from './rating-summary';

/**
 * Months count from 0, so 4 is May.
 */
const day = (date: number) => new Date(2024, 4, date);
const all: DeskFilter = {
  ...noDeskFilter,
  from: day(1),
  to: day(2),
  changedFrom: day(3),
  changedTo: day(4),
  number: "4'7",
  lowest: '0',
  highest: '4',
  rated: '1',
  type: 'ZI01',
  hits: '500',
  category1: { id: 'A' } as Category,
  category2: { id: 'B' } as Category,
  priority: '2',
  processor: { PARTNER: '0042' },
};
/**
 * The quote in 4'7 is doubled, as OData demands inside a quoted text.
 */
const seven =
  "$filter=Filter_Date_From eq 2024-05-01T00:00:00Z and Filter_Date_To eq 2024-05-02T00:00:00Z and Filter_Document_No eq '4''7' and Filter_Rating_Start eq 0 and Filter_Rating_End eq 4 and Filter_Rating_Or_Not eq 1 and Filter_Type eq ZI01";

it('asks with all conditions in their order, and for the file with the first seven', () => {
  expect(textOf(getListReportRating(all))).toBe(
    `SupportRatingReportBrisvale?${seven} and Filter_Cat01 eq A and Filter_Cat02 eq B and Filter_Changed_From eq 2024-05-03T00:00:00Z and Filter_Changed_To eq 2024-05-04T00:00:00Z and Filter_Priority eq 2 and Filter_Partner eq 0042&$top=500`,
  );
  expect(textOf(getReportRatingDownload(all))).toBe(`SupportRatingDownload?${seven}`);
});

it("keeps a search in twenty places, and doesn't take another report's for its own", () => {
  // Going through JSON turns the dates into strings, so reading has to make dates of them again.
  const kept = JSON.parse(JSON.stringify(stored.write(all)));
  expect(kept).toHaveLength(20);
  expect(stored.read(kept)).toEqual(all);
  // A list of ten places is refused as a whole, not read as far as it goes.
  expect(stored.read(kept.slice(0, 10))).toBeNull();
});

// A day that the month before lacks runs over into the next: 31 February 2023 becomes 3 March, and
// in the leap year 2024 it becomes 2 March.
it.each([
  [new Date(2024, 4, 15, 9), new Date(2024, 3, 15)],
  [new Date(2024, 0, 10), new Date(2023, 11, 10)],
  [new Date(2023, 2, 31), new Date(2023, 2, 3)],
  [new Date(2024, 2, 31), new Date(2024, 2, 2)],
])('a month before %s is %s', (now, from) => expect(lastMonth(now).from).toEqual(from));

it.each([
  [[4, 1, 0, 0, 0, 5], '4.8', 96, '80.0'],
  [[3, 0, 0, 0, 0, 0], '5.0', 100, '100.0'],
  [[1, 0, 0, 0, 2, 0], '2.33', 46.67, '33.33'],
  [[0, 0, 0, 0, 0, 7], '–', 0, '0.0'],
])('the counts %j average %s', (counts, average, fill, best) => {
  // Counts run from five stars down to none, the order in which the grades are expected too.
  const [Rating5, Rating4, Rating3, Rating2, Rating1, Rating0] = counts;
  const Total_Records = counts.reduce((sum, each) => sum + each);
  const summary = summarize({ Rating5, Rating4, Rating3, Rating2, Rating1, Rating0, Total_Records });
  expect([summary.average, summary.fill, summary.grades[0].percent]).toEqual([average, expect.closeTo(fill), best]);
  expect(summary.grades.map(({ count }) => count)).toEqual(counts);
});
