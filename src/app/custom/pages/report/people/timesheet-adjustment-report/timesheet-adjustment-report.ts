/*
 * Defines the report of timesheet adjustments, whose form and columns depend on the user's access.
 * `injectAccess` asks the backend first; its answer sets the signal `access` and then starts
 * loading the options. `adjustments` reads that signal through `hasAccess` and `isKnown` to show
 * fields and columns and to allow a search. The page and the Excel file are requested from
 * different entities but share `conditions`.
 */
import { inject, signal } from '@angular/core';
import { HttpClientService } from '@core/backend/http-client.service';
import { bare, each, filter, text } from '@core/backend/query';
import { Read, send } from '@core/backend/read';
import { getReferenceNames } from '@core/backend/references';
import { Screen } from '@core/screen/screen';
import { formatDateFilterDayBegin } from '@core/values/dates';
import { entityList, lookup } from '@forms/option-list';
import { Define } from '@lists/list';
import { Page, pageClauses, pageRecord, PageRecord } from '@lists/page';

interface TimesheetAdjustmentRow {
  Requester: string;
  Department: string | null;
  Date: string | null;
  Entry: string | null;
  Exit: string | null;
  Total: string | null;
  Approver: string | null;
  TimeToApprover: string | null;
  Status: string | null;
  /**
   * Makes the row bold, though only where it is shown as a card.
   */
  SubTotal: boolean;
}
type TimesheetAdjustmentPage = PageRecord<'TimesheetAdjustments', TimesheetAdjustmentRow, { Pages: number }>;

export const start = {
  from: null as Date | null,
  to: null as Date | null,
  requesters: [] as string[],
  approver: null as string | null,
  department: null as string | null,
  statuses: [] as string[],
};
type Filter = typeof start;

/**
 * A list gives one clause per entry: the requesters '1' and '2' become "UserId eq 1 and UserId eq
 * 2". Ids are written bare, while a status is quoted, as in "Status eq 'CO'".
 */
const conditions = (form: Filter) => [
  bare('InitialDate', formatDateFilterDayBegin(form.from)),
  bare('FinalDate', formatDateFilterDayBegin(form.to)),
  ...each(bare, 'UserId', form.requesters),
  bare('ManagerId', form.approver),
  bare('DepartmentId', form.department),
  ...each(text, 'Status', form.statuses),
];

export const getTimesheetAdjustments = (
  form: Filter,
  page: Pick<Page, 'hits' | 'page'>,
): Read<TimesheetAdjustmentPage> => ({
  entity: 'TimesheetAdjustmentReportService',
  query: filter(conditions(form), pageClauses(page)),
});

/** Downloads the Excel file, which contains all pages. */
export const getTimesheetAdjustmentsToDownload = (form: Filter): Read => ({
  entity: 'TimesheetAdjustmentDownloadReportService',
  query: filter(conditions(form), pageClauses({ hits: 1_000_000, page: 1 }), text('FileType', 'XLS')),
});

const getAccessValidation = (): Read<{ HasAccess: boolean }[]> => ({ entity: 'TimesheetAdjustmentAccessService' });

const getStatus = () => getReferenceNames('ZVX_TimesheetAdjustment', 'DocStatus');

/** Finds out whether the user may see everybody's adjustments. The lists of options are loaded once that is known. */
function injectAccess(screen: Screen) {
  // Holds back the search while it is 'unknown'. It never returns to that value, so a later retry
  // doesn't block the panel again.
  const access = signal<'unknown' | 'full' | 'own'>('unknown');
  // `later` leaves the first loading to `ask`, which knows which lists are needed.
  const telling = { later: true, messages: true };
  const lists = {
    requesters: entityList('TimesheetAdjustmentRequesterService', 'UserId', 'Description')(screen, { later: true }),
    departments: entityList('ZV_Department', 'ZV_Department_ID', 'Description')(screen, telling),
    // The entity's name is spelt as in the backend.
    approvers: entityList('TimesheetAjustmentApprovers', 'UserId', 'Description')(screen, telling),
    statuses: lookup(getStatus, { id: 'Value', text: 'Name' })(screen, telling),
  };
  const hasAccess = () => access() === 'full';
  // Built here because `inject` works only while the list is being created. `ask` can run again
  // much later as a retry and then uses this same request.
  const request = send(inject(HttpClientService), getAccessValidation());
  // A failure is treated as restricted access and shows no message. The options aren't loaded
  // then; that happens when a retry gets its answer.
  const ask = (): void =>
    screen.run(
      'access',
      request,
      ({ value }) => {
        // An empty answer or a missing value counts as 'own', so the wider view needs an explicit
        // yes.
        access.set(value?.[0]?.HasAccess ? 'full' : 'own');
        // Departments are left out for restricted users, who see neither the field nor the column.
        // Approvers are loaded for them all the same, because a single approver is filled into the
        // form and sent even while the field is hidden.
        for (const list of Object.values(lists)) if (hasAccess() || list !== lists.departments) list.load();
      },
      { messages: false, failed: () => access.set('own'), retry: ask },
    );
  ask();
  // `isKnown` is also true after a failure, so the user can still search.
  return { ...lists, hasAccess, isKnown: () => access() !== 'unknown' };
}

const CLOCK = 'REPORT.HUMAN_RESOURCES.TIMESHEET_CONTROL';
const ADJUSTMENT = 'REPORT.HUMAN_RESOURCES.TIMESHEET_ADJUSTMENT';

/**
 * `hasAccess` and `isKnown` are passed on as functions and not called here, because the answer
 * about access arrives after this object is built.
 */
export const adjustments: Define<Filter, TimesheetAdjustmentRow, TimesheetAdjustmentPage> = ({ screen }) => {
  const { requesters, departments, approvers, statuses, hasAccess, isKnown } = injectAccess(screen);
  return {
    panel: 'open',
    start,
    fields: [
      { kind: 'dates', from: 'from', to: 'to', labels: [`${CLOCK}.DATE_FROM`, `${CLOCK}.DATE_TO`], anyOrder: true },
      {
        kind: 'multiple',
        of: 'requesters',
        id: 'requester',
        label: `${ADJUSTMENT}.REQUESTER`,
        options: requesters,
        onlyEntry: 'locked',
      },
      {
        kind: 'single',
        of: 'approver',
        id: 'select-approver',
        label: `${ADJUSTMENT}.APPROVER`,
        options: approvers,
        shown: hasAccess,
        onlyEntry: 'free',
        // Clear keeps the approver if the user doesn't see the field, because he couldn't choose him again.
        get clearsOnlyEntry() {
          // A getter, because access is still unknown when the field is defined: a plain value
          // would stay false. Copying the field with a spread would freeze it in the same way.
          return hasAccess();
        },
      },
      {
        kind: 'single',
        of: 'department',
        id: 'select-department',
        label: `${ADJUSTMENT}.DEPARTMENT`,
        options: departments,
        shown: hasAccess,
      },
      { kind: 'multiple', of: 'statuses', id: 'select-status', label: `${ADJUSTMENT}.STATUS`, options: statuses },
    ],
    ready: isKnown,
    runs: 'on search',
    request: getTimesheetAdjustments,
    ...pageRecord('TimesheetAdjustments'),
    // The number of pages stands in the first record of the answer; without a record it is
    // undefined.
    pageCount: ([record]) => record?.Pages,
    columns: [
      { caption: `${ADJUSTMENT}.REQUESTER`, field: 'Requester' },
      { caption: `${ADJUSTMENT}.DEPARTMENT`, field: 'Department', shown: hasAccess },
      { caption: `${ADJUSTMENT}.DATE`, field: 'Date', type: 'date' },
      { caption: `${ADJUSTMENT}.ENTRY_HOUR`, field: 'Entry', type: 'number' },
      { caption: `${ADJUSTMENT}.EXIT_HOUR`, field: 'Exit', type: 'number' },
      { caption: `${ADJUSTMENT}.TOTAL`, field: 'Total', type: 'number' },
      { caption: `${ADJUSTMENT}.APPROVER`, field: 'Approver', shown: hasAccess },
      { caption: `${ADJUSTMENT}.TIME_TO_APPROVE`, field: 'TimeToApprover', type: 'number' },
      { caption: `${ADJUSTMENT}.STATUS`, field: 'Status' },
    ],
    rowClass: ({ SubTotal }, place) => place === 'card' && SubTotal && 'bold-cell',
    search: false,
    sort: false,
    pages: { by: 'server' },
    file: { of: 'form', request: getTimesheetAdjustmentsToDownload },
  };
};
