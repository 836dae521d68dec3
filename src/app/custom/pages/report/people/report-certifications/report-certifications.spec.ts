/*
 * Checks which query the certifications report sends for different choices, from no filter at all
 * to every kind of selection.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { getCertifications, start } from './report-certifications';

/**
 * Months count from 0 in a Date, so this is 1 March 2021.
 */
const first = new Date(2021, 2, 1);

// Using one day as both ends shows that the range covers it whole, from 00:00:00 to 23:59:59.
it.each([
  [{}, ''],
  [
    { employees: ['E1', "O'Neil"], from: first },
    "$filter=EMP_ID eq 'E1' and EMP_ID eq 'O''Neil' and INITIAL_DATE eq 2021-03-01T00:00:00Z",
  ],
  [{ from: first, to: first }, '$filter=INITIAL_DATE eq 2021-03-01T00:00:00Z and FINAL_DATE eq 2021-03-01T23:59:59Z'],
  [
    { situations: ['A'], groups: ['G'], departments: ['D'], types: ['T'], codes: ['C1', 'C2'], results: ['P'] },
    "$filter=WORK_GROUP eq 'G' and DEPARTMENT eq 'D' and EXAM_CODE eq 'C1' and EXAM_CODE eq 'C2' and STATUS eq 'P' and SITUATION eq 'A' and EXAM_TYPE eq 'T'",
  ],
])('certifications for %o', (chosen, query) =>
  expect(textOf(getCertifications({ ...start, ...chosen }))).toBe(`Certifications?${query}`),
);
