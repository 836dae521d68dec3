/*
 * Checks that the request uses the consultant if there is one and otherwise the manager, and that
 * a filter still gives the same request after being stored and read back.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { getListReportAging, stored } from './qat-report';

const manager = { Ad_User_ID: 7, S_User_ID: 'S7', Tipo_Lider: 'DM' };
const days = { from: new Date(2023, 0, 1), to: new Date(2023, 5, 30) };

it.each([
  [null, "'DM' and Filter_S_User_ID eq 'S7'"],
  [{ S_User_ID: 'S9', Tipo_Lider: 'CS' }, "'CS' and Filter_S_User_ID eq 'S9'"],
])('asks for the tickets of %o, or else of the manager, also after the way back', (consultant, who) => {
  const form = { ...days, manager, consultant };
  const expected = `ReportAgingService?$filter=Tipo_Processo eq 'ZN04' and Cat1 eq 'AMS' and Cat2 eq 'QAT' and Filter_Type_S_User eq ${who} and Filter_Created_At_From eq 2023-01-01T00:00:00Z and Filter_Created_At_To eq 2023-06-30T23:59:59Z [180 s]`;
  expect(textOf(getListReportAging(form))).toBe(expected);
  // JSON has no dates, so `read` must rebuild both days from what `write` left for the request to
  // stay the same.
  expect(textOf(getListReportAging(stored.read(JSON.parse(JSON.stringify(stored.write(form))))!))).toBe(expected);
});
