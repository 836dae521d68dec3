/*
 * Defines the ticket search of the generic desk, from the form to the rows of the table. The
 * form's values pass through `asked`, which adds status codes, then `getSupports` turns them into
 * a query, and `toRow` prepares the answer for display. The user's contracts are loaded alongside
 * and influence both the form and the status codes.
 */
import { bare, filter, text, top } from '@core/backend/query';
import { daysAgo, lateFrom } from '@core/values/dates';
import { Fault } from '@forms/field';
import { hitsField, ticketTypeField } from '@lookups/desk-fields';
import { Define } from '@lists/list';
import { fixedOptions } from '@forms/option-list';
import { Read } from '@core/backend/read';
import { ownContracts, processTypes } from '@lookups/ticket-lists';
import {
  changedField,
  createdField,
  dateClauses,
  noDates,
  numberClause,
  numbered,
  numberField,
  TicketSearch,
  USUAL_DAYS,
} from './search-fields';
import { facets, toRow, ListedTicket, sheetColumns, TicketRow } from './ticket-row';

export interface GenericSearch extends TicketSearch {
  contract: string | null;
  /** "OP" for open tickets, "CF" for confirmed ones. */
  status: string | null;
  /** Codes of the statuses that `status` stands for. */
  statuses?: string[];
}

/**
 * Holds no dates at all; the searches built on it add `changedFrom`, which the field for dates of
 * change marks as required.
 */
const nothing: GenericSearch = { ...noDates, contract: null, status: null, type: null, number: '', hits: '100' };

/** The search that a list page starts by itself. */
export const firstGenericSearch = (): GenericSearch => ({ ...nothing, changedFrom: daysAgo(USUAL_DAYS) });

/**
 * Codes of the statuses to search for. To users with several contracts a ticket is open while the desk has to act, to a
 * customer while he has to act himself.
 */
export function statusesOf(status: string | null, contracts: number): string[] {
  if (status === 'CF') return ['E0008'];
  if (status !== 'OP') return [];
  // Only a count above 1 selects the first pair. Counts of 0 and 1 both give E0003 and E0005.
  return contracts > 1 ? ['E0001', 'E0002'] : ['E0003', 'E0005'];
}

/**
 * Conditions without a value are left out, so an empty search sends just `$top=100`. Each status
 * code becomes a condition of its own, joined to the others with "and". The timeout is in
 * milliseconds, which makes three minutes.
 */
export const getSupports = (asked: GenericSearch): Read<ListedTicket[]> => ({
  entity: 'Supports',
  system: 'system',
  timeout: 180_000,
  query: [
    ...filter(
      dateClauses(asked),
      bare('Contract_ID', asked.contract),
      (asked.statuses ?? []).map((status) => text('User_Status', status)),
      text('Filter_Process_Type', asked.type),
      numberClause(asked),
    ),
    ...top(asked.hits),
  ],
});

/** Refuses dates of creation after the latest date of change, because no ticket is changed before it is created. */
export function checkDates({ createdFrom, createdTo, changedTo }: GenericSearch): Fault<GenericSearch> | false {
  // Creation is compared with the end of the change period only: created from 3 January is fine
  // with changes from 2 January, but not with changes until 2 January. The same day is accepted.
  const late = [createdFrom, createdTo].some((created) => lateFrom(created, changedTo));
  // The fault is attached to `createdFrom` even if only `createdTo` is late.
  return late && { at: 'createdFrom', message: 'SUPPORT.CREATE_DATE_FROM_CHANGED_FROM' };
}

export const genericList: Define<GenericSearch, TicketRow, ListedTicket[]> = (list) => {
  const { screen } = list;
  // A sole contract is written into the form as soon as it is loaded, because its field stays
  // hidden and the user couldn't choose it.
  const contracts = ownContracts(screen, {
    loaded: (rows) => rows.length === 1 && list.form.set({ contract: rows[0].Contract_ID }),
  });
  const types = processTypes(screen);
  // The form begins with changes of the last 30 days, whereas clearing it, like the page's own
  // first search, goes back `USUAL_DAYS`.
  return {
    panel: 'collapsed',
    start: { ...nothing, changedFrom: daysAgo(30) },
    cleared: firstGenericSearch,
    fields: [
      createdField(),
      changedField(),
      hitsField([100, 200, 300, 500, 800, 1000]),
      {
        kind: 'native',
        of: 'contract',
        id: 'contract',
        label: 'SUPPORT.CONTRACT',
        options: contracts,
        shown: () => contracts.rows().length > 1,
      },
      {
        kind: 'native',
        of: 'status',
        id: 'status',
        label: 'SUPPORT.STATUS',
        options: fixedOptions({ OP: 'SUPPORT.TICKET_STATUS.OPEN', CF: 'SUPPORT.TICKET_STATUS.CONFIRMED' }),
        unsorted: true,
        locked: numbered,
      },
      { ...ticketTypeField(types), locked: numbered },
      numberField<GenericSearch>({ status: null }),
    ],
    rules: [checkDates],
    runs: 'on search',
    searchWhileLoading: true,
    // The codes are worked out for each search because they depend on the number of contracts:
    // "OP" with two contracts adds E0001 and E0002. Entering a ticket number sets `status` to
    // null, which yields no codes.
    asked: (form) => ({ ...form, statuses: statusesOf(form.status, contracts.rows().length) }),
    request: getSupports,
    // The columns below rely on fields that `toRow` adds. The icon columns hold objects or null,
    // so they name the raw `Sla` and `Attachment_No` to sort by.
    rows: (tickets) => tickets.map(toRow),
    columns: [
      { caption: 'SUPPORT.SLA', field: 'slaIcon', sortBy: 'Sla', width: 66 },
      { caption: 'SUPPORT.ID', field: 'Object_ID' },
      { caption: 'SUPPORT.PROCESS_TYPE', field: 'Process_Type_Description' },
      { caption: 'SUPPORT.CATEGORY', field: 'Category_Description', optional: true },
      { caption: 'SUPPORT.PRIORITY', field: 'Priority_Description_Complete' },
      { caption: 'SUPPORT.DESCRIPTION', field: 'Description', class: 'bold-cell' },
      { caption: 'SUPPORT.CREATED_BY', field: 'Created_By_Name', optional: true },
      { caption: 'APP.STATUS', field: 'User_Status_Description' },
      { caption: 'SUPPORT.CREATED_ON', field: 'Created_At', type: 'day' },
      { caption: 'SUPPORT.CHANGED_ON', field: 'Changed_At', type: 'day', optional: true },
      { caption: '', field: 'hasAttachment', sortBy: 'Attachment_No' },
    ],
    facets: facets('SUPPORT.PROCESS_TYPE'),
    sort: { field: 'Created_At', order: 'desc' },
    pages: { hits: ({ hits }) => Number(hits) },
    file: { name: 'support_report', columns: sheetColumns('SUPPORT.PROCESS_TYPE'), rows: 'shown' },
  };
};
