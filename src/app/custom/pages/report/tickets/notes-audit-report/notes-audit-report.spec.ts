/*
 * Checks that a chosen consultant takes the place of the manager in the query, so that just one of
 * the two conditions is sent with the periods.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { getListNotesAudit, start } from './notes-audit-report';

it.each([
  [null, "eSuserHigh eq 'S7'"],
  [{ S_User_ID: 'S9' }, "eSuser eq 'S9'"],
])("the consultant %o replaces the manager's condition", (consultant, who) => {
  const form = { ...start, periodFrom: '99', periodTo: '120', manager: { Ad_User_ID: 7, S_User_ID: 'S7' }, consultant };
  expect(textOf(getListNotesAudit(form))).toBe(
    `ReportNotesAudit?$filter=sMonthyear eq '99' and sMonthyearHigh eq '120' and ${who} [180 s]`,
  );
});
