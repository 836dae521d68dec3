/*
 * Checks the requests for the table and the file, the rule on the order of grades, and the cells
 * for comments and stars. Empty fields leave no condition in the query, and the file gets the same
 * conditions as the table but no `$top`.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { commentHelp, gradesInOrder, stars } from '../ratings/grades';
import { getListReportRating, getReportRatingDownload, start } from './rating-report';

const day = new Date(2024, 0, 31);
const all = {
  contract: '0010001010',
  number: "4'711",
  from: day,
  to: day,
  lowest: '2',
  highest: '4',
  rated: '1',
  type: '6',
};
const conditions =
  "$filter=Filter_Contract_ID eq 0010001010 and Filter_Date_From eq 2024-01-31T00:00:00Z and Filter_Date_To eq 2024-01-31T00:00:00Z and Filter_Document_No eq '4''711' and Filter_Rating_Start eq 2 and Filter_Rating_End eq 4 and Filter_Rating_Or_Not eq 1 and Filter_Type eq 6";

it.each([
  [getListReportRating(start, { hits: 1000 }), 'SupportRatingReport?$top=1000'],
  [getListReportRating(all, { hits: 10 }), `SupportRatingReport?${conditions}&$top=10`],
  [getReportRatingDownload(all), `SupportRatingDownload?${conditions}`],
  [getReportRatingDownload({ ...start, rated: '0' }), 'SupportRatingDownload?$filter=Filter_Rating_Or_Not eq 0'],
])('%o', (request, expected) => expect(textOf(request)).toBe(expected));

// "0" is a real bound, so 4 to 0 is refused, while null leaves that end open. Equal bounds are
// allowed.
it.each([
  ['2', '4', false],
  ['4', '4', false],
  ['4', '0', true],
  ['4', null, false],
])('refuses the grades %s to %s: %s', (lowest, highest, refused) =>
  expect(!!gradesInOrder({ ...start, lowest, highest })).toBe(refused),
);

it('shows a comment above 30 characters in a popover, and stars for the grades there are', () => {
  // `never` fits any parameter type, so both functions accept a row that has just these two
  // fields.
  const row = (Rating: number | null, length: number) => ({ Rating, Comments: 'x'.repeat(length) }) as never;
  expect(commentHelp(row(0, 30))).toBeNull();
  expect(commentHelp(row(0, 31))).toHaveProperty('text', 'x'.repeat(31));
  expect([0, 5, null, 7].map((grade) => stars(row(grade, 0)))).toEqual([
    [{ text: 0 }, expect.objectContaining({ icon: 'far fa-star' })],
    [{ text: 5 }, expect.objectContaining({ icon: 'fas fa-star' })],
    null,
    null,
  ]);
});
