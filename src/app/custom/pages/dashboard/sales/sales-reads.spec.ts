/*
 * Pins the exact query text of the dashboard request and the file request for the same form, along
 * with their time limits.
 */
import { textOf } from '@core/backend/testing';
import { expect, it } from 'vitest';
import { getSalesDashboard, getSalesDashboardDownload } from './sales-reads';

const year = { calendar: '5', year: '12', periods: [], units: [], representatives: [], projectTypes: [] };

// Empty lists add no clause. Otherwise ids are packed into one text, project types and units
// repeat their clause for each entry, and the quote in O'T is doubled.
it.each([
  [{}, ''],
  [
    { periods: ['31', '32'], units: ['UN01.001', 'UN09.999'], representatives: ['7'], projectTypes: ['TK', "O'T"] },
    " and periods eq '31,32,' and projecttype eq 'TK' and projecttype eq 'O''T' and businessunits eq 'UN01.001' and businessunits eq 'UN09.999' and salesrepresentatives eq '7,'",
  ],
])('sales and their file for %o', (chosen, clauses) => {
  const query = `$filter=calendarid eq 5 and yearid eq 12${clauses} and calculatebyfield eq 'V'`;
  expect(textOf(getSalesDashboard({ ...year, ...chosen }))).toBe(`SalesService?${query} [1200 s]`);
  expect(textOf(getSalesDashboardDownload({ ...year, ...chosen }))).toBe(
    `SalesDownload?${query} and fileType eq 'XLS' [120 s]`,
  );
});
