/*
 * Checks the queries of the adjustments report and how its form depends on the answer about
 * access. The first test compares queries as text. The others create the list on a fake backend
 * and answer the waiting requests by name, so the order of answers and expectations matters.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { List } from '@lists/list';
import {
  adjustments,
  getTimesheetAdjustments,
  getTimesheetAdjustmentsToDownload,
  start,
} from './timesheet-adjustment-report';

const backend = fakeBackend();
const ACCESS = 'TimesheetAdjustmentAccessService';

it('asks for a page, and for a file of all pages', () => {
  // `Date` counts months from 0, so both days lie in January.
  const form = {
    from: new Date(2024, 0, 2),
    to: new Date(2024, 0, 31),
    requesters: ['1', '2'],
    approver: '7',
    department: '9',
    statuses: ['CO', 'IP'],
  };
  // `Skip` carries the page number, here 3, and not a number of rows.
  expect(
    [getTimesheetAdjustments(start, { hits: 100, page: 3 }), getTimesheetAdjustmentsToDownload(form)].map(textOf),
  ).toEqual([
    'TimesheetAdjustmentReportService?$filter=Top eq 100 and Skip eq 3',
    "TimesheetAdjustmentDownloadReportService?$filter=InitialDate eq 2024-01-02T00:00:00Z and FinalDate eq 2024-01-31T00:00:00Z and UserId eq 1 and UserId eq 2 and ManagerId eq 7 and DepartmentId eq 9 and Status eq 'CO' and Status eq 'IP' and Top eq 1000000 and Skip eq 1 and FileType eq 'XLS'",
  ]);
});

it.each([
  [false, '7'],
  [true, null],
])('with access %s, Clear keeps the only requester and leaves the approver %s', async (HasAccess, approver) => {
  const { form, panel } = backend.create(() => new List(adjustments));
  expect([backend.waiting(), panel.ready()]).toEqual([[ACCESS], false]);
  await backend.answer(ACCESS, { value: [{ HasAccess }] });
  // Departments are asked for only with full access, but the panel is ready in both cases.
  expect([backend.waiting().includes('ZV_Department'), panel.ready()]).toEqual([HasAccess, true]);
  await backend.answer('TimesheetAdjustmentRequesterService', { value: [{ UserId: 1 }] });
  await backend.answer('TimesheetAjustmentApprovers', { value: [{ UserId: 7 }] });
  expect(form.values()).toMatchObject({ requesters: ['1'], approver: '7' });
  panel.clear();
  expect(form.values()).toMatchObject({ requesters: ['1'], approver });
});

it('can search when the access could not be read, and then asks for it again', async () => {
  const { panel } = backend.create(() => new List(adjustments));
  await backend.fail(ACCESS, 500);
  panel.search();
  // The failure counts as an answer, so the search may run; it sends the question about access
  // once more beside the report's own request.
  expect(backend.waiting()).toEqual([ACCESS, 'TimesheetAdjustmentReportService']);
  await backend.answer(ACCESS, { value: [{ HasAccess: false }] });
  expect(backend.waiting()).toContain('TimesheetAdjustmentRequesterService');
});
