/*
 * Checks the page arithmetic behind the pagers with fixed examples: which links appear, which rows
 * a page holds and how its range reads.
 */
import { expect, it } from 'vitest';
import { cutPage, keepWithin, pageCount, pageLinks, rangeText } from './pages';

// For 7 pages and page 5, the block starts at min(5 - 2, 7 - 4) = 3, and no ellipsis follows it
// because 5 > 7 - 3.
it.each<[number, number, 5 | 6, string]>([
  [1, 1, 6, '1'],
  [6, 5, 6, '1 2 3 4 5 6'],
  [7, 4, 6, '1 2 3 4 5 … 7'],
  [7, 5, 6, '1 … 3 4 5 6 7'],
  [20, 10, 6, '1 … 8 9 10 11 12 … 20'],
  [20, 18, 6, '1 … 16 17 18 19 20'],
  [6, 3, 5, '1 2 3 4 5 … 6'],
  [6, 4, 5, '1 2 3 4 5 6'],
  [6, 5, 5, '1 … 2 3 4 5 6'],
  [0, 1, 6, ''],
])('of %i pages, page %i shows the links %s %s', (pages, page, all, links) =>
  expect(
    pageLinks(pages, page, all)
      .map((link) => link ?? '…')
      .join(' '),
  ).toBe(links),
);

it('cuts the last page short', () => {
  const rows = Array.from({ length: 2345 }, (_, i) => i);
  // The slice runs from 2000 to 3000, but only 345 rows are left there.
  const page = cutPage(rows, { hits: 1000, page: 3 });
  expect([page.length, page[0], pageCount(rows.length, 1000)]).toEqual([345, 2000, 3]);
  const word = (key: string) => (key === 'SYSTEM.TO' ? ' to ' : ' of ');
  expect(rangeText({ hits: 1000, page: 3 }, rows.length, word)).toBe('2001 to 2345 of 2345');
  expect([keepWithin(5, 3), keepWithin(0, 0)]).toEqual([3, 1]);
});
