/*
 * Checks the wording of the resume requests and the rule for when a resume counts as out of date.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { isOutdated } from './report-resume';
import { getConsultants, getReport, start } from './resume-reads';

/**
 * Only the last day is set, so the report's range has to start on 1970-01-01.
 */
const form = { ...start, status: '1', module: 'M', unit: 'U', consultant: '55', to: new Date(2024, 0, 31) };

it.each([
  [
    getConsultants(form),
    "ConsultantBusinessOneService?$filter=Filter_Status eq 1 and Filter_Module eq 'M' and Filter_BusinessUnit eq 'U'",
  ],
  [
    getReport(form),
    "ResumeService?$filter=Status eq '1' and Module eq 'M' and BusinessUnit eq 'U' and CardCode eq '55' and DateFrom eq 1970-01-01T00:00:00Z and DateTo eq 2024-01-31T00:00:00Z",
  ],
  [getReport(start), 'ResumeService?'],
])('words request %#', (read, text) => expect(textOf(read)).toBe(text));

// Days are rounded first: 240.4 gives 240, which is not over the limit, and 240.6 gives 241. Only
// the distance counts, so a date 241 days ahead is out of date too.
it.each([
  [240.4, false],
  [240.6, true],
  [-241, true],
])('a resume of %d days is out of date: %s', (days, outdated) =>
  expect(isOutdated('2024-01-10T12:00:00Z', new Date(2024, 0, 10, 12).getTime() + days * 86_400_000)).toBe(outdated),
);

it('does not call a resume without a date old', () => expect(isOutdated(null)).toBe(false));
