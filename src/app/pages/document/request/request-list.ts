/*
 * Describes the list of requests for the shared list component: filter, columns, facets and
 * spreadsheet. The filter's values go to `request`, which asks the backend. The answer is sorted
 * and converted row by row, and the table, the facets and the spreadsheet all use these converted
 * rows. Most of this is constant. Only what depends on a particular list is added by
 * requestList(): the priorities, the conversion and what happens when a row is opened. It must run
 * where inject() is allowed.
 */
import { inject } from '@angular/core';
import { Reference } from '@core/backend/references';
import { TextsService } from '@core/texts/texts.service';
import { daysAgo, formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { sortArray } from '@core/values/lists';
import { ListDefinition } from '@lists/definition';
import { Define } from '@lists/list';
import { OptionList, plainOptions } from '@forms/option-list';
import { BooleanFormatPipe } from '@shared/format/boolean-format.pipe';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { priorityList } from './priorities';
import { RequestRow } from './request-records';
import { getList } from './request.service';

/** The default search: requests of the last 90 days. */
export const usualSearch = () => ({
  createdFrom: daysAgo(90) as Date | null,
  createdTo: null as Date | null,
  changedFrom: null as Date | null,
  changedTo: null as Date | null,
  hits: '100',
});
/**
 * Derived from the default values, so a new filter field begins there. That's why the nulls are
 * widened to dates: otherwise the type would allow nothing but null.
 */
export type RequestSearch = ReturnType<typeof usualSearch>;

/** A request as the table and the spreadsheet show it. */
export type ListedRequest = ReturnType<ReturnType<typeof injectToRow>>;

/**
 * Works in two steps. The outer function runs once and injects what is needed; the function it
 * returns is called later for each request, when inject() would fail. The priority's name is
 * looked up during the conversion, so a row converted before the priorities have arrived wouldn't
 * get it later. A request may lack a group, type or sales representative.
 */
function injectToRow(priorities: OptionList<Reference>) {
  const texts = inject(TextsService);
  // The table gets the unchanged `created` and formats it as a day itself. This pipe only writes
  // the text for the spreadsheet.
  const dates = inject(DateFormatPipe);
  // The backend sends a boolean or a string for attachments. The pipe handles both, for the icon
  // as well as for the spreadsheet's word.
  const words = inject(BooleanFormatPipe);
  // Created once and shared by the rows that have attachments.
  const paperclip = { icon: 'fas fa-paperclip', title: texts.translateLabel('SYSTEM.ATTACHMENTS') };
  return (request: RequestRow) => ({
    R_Request_ID: request.R_Request_ID,
    DocumentNo: request.DocumentNo,
    group: request.Request_Group?.Value,
    type: request.Request_Type?.Value,
    priority: priorities.textOf(request.Priority),
    Summary: request.Summary,
    salesRep: request.Sales_Representative?.Name ?? '',
    Status: request.Status,
    created: request.Created,
    attachment: words.transform(request.Has_Attachment, 'attachment') ? paperclip : '',
    // For the spreadsheet, always written out, because "Today" would soon be wrong.
    createdDay: dates.transform(request.Created, 'day', { relative: false }),
    hasAttachment: words.transform(request.Has_Attachment, 'text'),
  });
}

/** Describes the list from which a request is chosen. */
export const requestList =
  (open: (row: ListedRequest) => void): Define<RequestSearch, ListedRequest, RequestRow[]> =>
  (list) => {
    // The rows contain the names of priorities, so these must be loaded first.
    const priorities = priorityList(list.screen).load();
    // Must be created here and not inside `rows`, which runs only when an answer has arrived and
    // injection is over.
    const toRow = injectToRow(priorities);
    // Sorted here, so that the spreadsheet has the same order.
    const rows = (requests: RequestRow[]) => sortArray(requests, 'Created', { descending: true }).map(toRow);
    return { ...definition, waitsFor: [priorities], rows, open };
  };

const definition: ListDefinition<RequestSearch, ListedRequest, RequestRow[]> = {
  panel: 'collapsed',
  start: usualSearch,
  fields: [
    {
      kind: 'dates',
      from: 'createdFrom',
      to: 'createdTo',
      labels: ['REQUEST.CREATED_FROM', 'REQUEST.CREATED_TO'],
      required: 'from',
    },
    { kind: 'dates', from: 'changedFrom', to: 'changedTo', labels: ['REQUEST.UPDATED_FROM', 'REQUEST.UPDATED_TO'] },
    {
      kind: 'native',
      of: 'hits',
      id: 'maxHits',
      label: 'REQUEST.MAX_RESULTS',
      options: plainOptions([100, 200, 300, 500, 800, 1000]),
      required: true,
      unsorted: true,
      noEmptyEntry: true,
    },
  ],
  searchWhileLoading: true,
  runs: 'on open',
  // A "from" date is sent as the beginning of its day and a "to" date as the end, so both days
  // belong to the range: with 9 March as the last day, a request from that afternoon is still
  // found. The number of hits is text in the filter, so '100' becomes 100. The same conversion is
  // used for `pages` below, so both follow the user's choice.
  request: ({ createdFrom, createdTo, changedFrom, changedTo, hits }) =>
    getList({
      maxHits: Number(hits),
      createdAtFrom: formatDateFilterDayBegin(createdFrom),
      createdAtTo: formatDateFilterDayEnd(createdTo),
      updatedAtFrom: formatDateFilterDayBegin(changedFrom),
      updatedAtTo: formatDateFilterDayEnd(changedTo),
    }),
  none: { message: 'com.zv.tessera.app-006' },
  columns: [
    { caption: 'REQUEST.DOCUMENT_NO', field: 'DocumentNo' },
    { caption: 'REQUEST.GROUP', field: 'group', width: 112 },
    { caption: 'REQUEST.TYPE', field: 'type', width: 108 },
    { caption: 'REQUEST.PRIORITY', field: 'priority' },
    { caption: 'REQUEST.SUMMARY', field: 'Summary', width: 165, class: 'bold-cell overflow-cell' },
    { caption: 'REQUEST.SALES_REP', field: 'salesRep', width: 137 },
    { caption: 'APP.STATUS', field: 'Status', width: 98 },
    { caption: 'REQUEST.CREATED_ON', field: 'created', type: 'day' },
    { caption: '', field: 'attachment', width: 35 },
  ],
  facets: ['group', 'type', 'priority', 'Status'],
  sort: { field: 'created', order: 'desc' },
  pages: { hits: ({ hits }) => Number(hits) },
  file: {
    name: 'request_report',
    columns: [
      'DocumentNo',
      'group',
      'type',
      'priority',
      'Summary',
      'salesRep',
      'Status',
      { caption: 'REQUEST.CREATED_ON', field: 'createdDay' },
      { caption: 'SYSTEM.ATTACHMENTS', field: 'hasAttachment' },
    ],
  },
};
