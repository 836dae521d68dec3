/*
 * Checks the month shared by the resource reports, the requests that the balance and time tracking
 * reports send, and the way the time tracking filter loads its lists. `textOf` writes a request as
 * one line with entity, query and timeout in seconds, and the tests compare that line whole, so
 * the order of clauses and even their blanks count. Tests whose defaults depend on the day set the
 * clock first with `today`. The last test drives a complete list against the fake backend,
 * answering its requests one by one.
 */
import { textOf } from '@core/backend/testing';
import { fakeBackend } from '@core/backend/testing-backend';
import { isoDay } from '@core/values/dates';
import { List } from '@lists/list';
import { Page } from '@lists/page';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { BalanceLine, withColour } from './report-balance/balance-columns';
import * as balance from './report-balance/report-balance';
import { timeTrackingReport } from './report-time-tracking/report-time-tracking';
import * as tracking from './report-time-tracking/time-tracking-reads';
import { appointmentMonth } from './resource-reports';

const backend = fakeBackend();
const page: Page = { hits: 1000, page: 1, sort: 'docEntry', order: 'desc' };
/**
 * Only `Date` is faked. Timers keep running, so asynchronous code isn't held up by the fixed day.
 */
const today = (date: string) => vi.useFakeTimers({ now: new Date(date), toFake: ['Date'] });
// Runs after failed tests too, so a fixed day can't leak into the next one.
afterEach(() => void vi.useRealTimers());

// The days lie around the 25th and the turn of the year. For 27 December, `last` becomes 11 + 1 =
// 12, which `Date` carries over to January 2025; for 1 January, `last - 1` is -1, which it carries
// back to December 2024. The time without a zone makes the day local, as `getDate` reads it; a
// date alone would be taken as UTC and could fall on the neighbouring day.
it.each([
  ['2024-05-25', '2024-04-26', '2024-05-25'],
  ['2024-05-26', '2024-05-26', '2024-06-25'],
  ['2024-01-31', '2024-01-26', '2024-02-25'],
  ['2024-12-27', '2024-12-26', '2025-01-25'],
  ['2025-01-01', '2024-12-26', '2025-01-25'],
])('%s lies in the appointment month from %s to %s', (day, ...ends) =>
  expect(Object.values(appointmentMonth(new Date(`${day}T15:00`))).map(isoDay)).toEqual(ends),
);

describe('project balance', () => {
  it('asks by its defaults', () => {
    today('2024-12-26T10:00');
    expect(textOf(balance.getBalanceReport(balance.start(), page))).toBe(
      "BalanceReportService?$filter=Filter_Balance eq 1 and Filter_StartingDateTallyon eq 1970-01-01T00:00:00Z and Filter_EndingDateTallyon eq 2025-01-25T00:00:00Z and SortField eq 'docEntry' and SortDir eq 'desc' and top eq 1000 and skip eq 1 [600 s]",
    );
  });

  // With `appointedTo` set to null the Tallyon dates disappear from the query. The period has only
  // a beginning, so its end is filled in with the current moment, 10:00 included, while the chosen
  // date is sent as midnight. Months count from 0, so `new Date(2024, 2, 1)` is 1 March.
  it('asks for its file by every field', () => {
    today('2024-12-26T10:00');
    const choices = { project: '7', active: 'Nao', customer: 'C1', manager: 'ana', status: '2', consultant: '12' };
    const form = { ...balance.start(), ...choices, allocable: '0', balance: null, appointedTo: null };
    expect(textOf(balance.downloadBalanceReport({ ...form, projectFrom: new Date(2024, 2, 1) }))).toBe(
      "BalanceReportDownloadService?$filter=Filter_DocNum eq 7 and Filter_ActivatedTallyon eq 'Nao' and Filter_CustomerCardCode eq 'C1' and Filter_Manager eq 'ana' and Filter_ConsultantStatus eq 2 and Filter_EmpId eq 12 and Filter_Allocable eq '0' and Filter_StartingDatePeriod eq 2024-03-01T00:00:00Z and Filter_EndingDatePeriod eq 2024-12-26T10:00:00Z and FileType eq 'XLS' [600 s]",
    );
  });

  // 0.001 would be shown as zero but is still green, so the colour has to come from the unrounded
  // value. Zero, negative and null balances are red.
  it('marks a line by its balance before rounding', () =>
    expect([0.001, 0, -3.5, null].map((Balance) => withColour({ Balance } as BalanceLine).colour)).toEqual([
      'green',
      'red',
      'red',
      'red',
    ]));
});

describe('time tracking', () => {
  // Every choice is filled, and the dates cover two cases of `dateRange`: the recording range
  // lacks only its beginning, which is sent as 1970-01-01, and the other range is open at both
  // ends, so it adds no clause.
  const chosen: tracking.TimeTrackingFilter = {
    projectUnit: 'U1',
    active: 'Nao',
    customer: 'C1',
    projectStatus: 'A',
    projectType: 'FIX',
    internal: 'Não',
    manager: 'ana',
    project: '7',
    collaborator: '12',
    allocable: 'Sim',
    collaboratorUnit: 'U2',
    collaboratorStatus: '2',
    recordedFrom: null,
    recordedTo: new Date(2024, 2, 1),
    from: null,
    to: null,
  };

  // 10 June lies in the month from 26 May to 25 June, which fills both ranges. The sort field of
  // `page` doesn't appear in this query, unlike in that of the balance report.
  it('asks by its defaults, and "All" asks nothing', () => {
    today('2024-06-10T10:00');
    expect(textOf(tracking.getReportAppointments({ ...tracking.start(), active: 'ALL', internal: 'ALL' }, page))).toBe(
      'TimeTrackingService?$filter=Filter_RecordInitialDate eq 2024-05-26T00:00:00Z and Filter_RecordFinalDate eq 2024-06-25T00:00:00Z and Filter_TimeTrackingInitialDate eq 2024-05-26T00:00:00Z and Filter_TimeTrackingFinalDate eq 2024-06-25T00:00:00Z and Top eq 1000 and Skip eq 1 [300 s]',
    );
  });

  // The two blanks before `FileType` and `FileName` are part of what is checked. The projects are
  // asked for by only five of the choices, although all are set.
  it('asks for its file and its projects by every field', () => {
    expect(textOf(tracking.getDownloadReport(chosen))).toBe(
      "TimeTrackingDownloadService?$filter=Filter_ProjectBusinessUnit eq 'U1' and Filter_ActiveTallyon eq 'Nao' and Filter_Customer eq 'C1' and Filter_ProjectStatus eq 'A' and Filter_ProjectType eq 'FIX' and Filter_Internal eq 'Não' and Filter_ProjectManager eq 'ana' and Filter_Project eq 7 and Filter_Consultant eq 12 and Filter_Allocable eq 'Sim' and Filter_ConsultantBusinessUnit eq 'U2' and Filter_ConsultantStatus eq 2 and Filter_RecordInitialDate eq 1970-01-01T00:00:00Z and Filter_RecordFinalDate eq 2024-03-01T00:00:00Z and  FileType eq 'XLS' and  FileName eq 'Relatório_Apontamentos' [300 s]",
    );
    expect(textOf(tracking.getProject(chosen))).toBe(
      "ProjectService?$filter=Filter_BusinessUnit eq 'U1' and Filter_CustomerCode eq 'C1' and Filter_ProjectType eq 'FIX' and Filter_Status eq 'A' and Filter_Manager eq 'ana' [120 s]",
    );
  });

  it('loads its lists in turn, also past one that fails, and its projects follow the choices', async () => {
    const list = backend.create(() => new List(timeTrackingReport));
    // Expects exactly one request to be waiting and the panel not to be ready, so lists loaded
    // side by side would fail here. It answers that request and returns its decoded query.
    const next = async (entity: string, value: object[] = []) => {
      expect([backend.waiting(), list.panel.ready()]).toEqual([[entity], false]);
      return decodeURIComponent((await backend.answer(entity, { value })).url.split('?')[1]);
    };
    // The only manager on offer becomes the choice without being entered, which is why the
    // projects are already asked for by "ana".
    const lastFour = async () => {
      await next('ProjectManagerFilterService', [{ managerLogin: 'ana', name: 'Ana' }]);
      await next('FilterProjectType');
      await next('FilterConsultantPointing');
      expect(await next('ProjectService')).toBe("$filter=Filter_Manager eq 'ana'");
    };
    await next('FilterProjectBusinessUnit');
    await backend.fail('StatusFilterService', 500);
    await next('CostumerFilterService');
    await next('FilterProjectBusinessUnit');
    await lastFour();
    expect([list.panel.ready(), list.screen.httpErrors().length]).toEqual([true, 1]);

    // Entering a project or a status sends nothing by itself. The new customer does, and its
    // request also carries the status entered before. Project 7 is missing from the empty answer,
    // so the choice becomes null.
    list.form.enter('project', '7');
    list.form.enter('projectStatus', 'F');
    expect(backend.waiting()).toEqual([]);
    list.form.enter('customer', 'C1');
    expect(await next('ProjectService')).toContain("Filter_CustomerCode eq 'C1' and Filter_Status eq 'F'");
    expect(list.form.values().project).toBeNull();

    // Who puts a choice back gets the project back too, unless its status has kept it out of the list since.
    for (const [offered, kept] of [
      [[{ ProjectNumber: 7, Project: 'North' }], '7'],
      [[{ ProjectNumber: 8, Project: 'South' }], null],
    ] as const) {
      // The change to C2 is answered with no projects, which drops project 7. Back at C1 it
      // returns if the new answer offers it, but stays null if only project 8 comes.
      list.form.enter('project', '7');
      list.form.enter('customer', 'C2');
      await next('ProjectService');
      list.form.enter('customer', 'C1');
      await next('ProjectService', [...offered]);
      expect(list.form.values().project).toBe(kept);
    }

    // Clearing asks again for the list that failed and then for the last four; the business units
    // and customers aren't requested again.
    list.panel.clear();
    await backend.answer('StatusFilterService', { value: [] });
    await lastFour();
  });
});
