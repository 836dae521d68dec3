/*
 * Turns the values of the search panel into one backend read and defines the list that shows its
 * result. `brisvaleList` starts from `firstBrisvaleSearch`, hands the values to
 * `getSupportsBrisvale` and turns the returned tickets into rows with `toRow`. The `statuses`
 * table feeds both the options of the panel and the filter, so a status added there reaches both.
 */
import { filter, text, top } from '@core/backend/query';
import { TextKey } from '@core/texts/dictionaries';
import { daysAgo } from '@core/values/dates';
import { SelectField } from '@forms/field';
import { Define } from '@lists/list';
import { fixedOptions } from '@forms/option-list';
import { Read } from '@core/backend/read';
import { Categories, deskFields, hitsField, noCategories, priorityField } from '@lookups/desk-fields';
import { LEVELS } from '@lookups/ticket-categories';
import { Column } from '@shared/table/table-column';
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
} from '../support/search/search-fields';
import { facets, toRow, ListedTicket, sheetColumns, TicketRow } from '../support/search/ticket-row';

export interface BrisvaleSearch extends TicketSearch, Categories {
  /**
   * Codes from the `statuses` table. A code that isn't in the table is left out of the query, and
   * an empty array sets no status filter.
   */
  statuses: string[];
  priority: string | null;
}

/**
 * Searches are made by spreading this object. Copies that don't set their own `statuses` share
 * this array, so it must not be changed in place.
 */
const nothing: BrisvaleSearch = {
  ...noDates,
  ...noCategories,
  type: null,
  number: '',
  statuses: [],
  priority: null,
  hits: '25',
};

/** The search that a list page starts by itself: all tickets that are new or in processing. */
export const firstBrisvaleSearch = (): BrisvaleSearch => ({
  ...nothing,
  changedFrom: daysAgo(USUAL_DAYS),
  statuses: ['E0001', 'E0002'],
});

const statuses: Record<string, TextKey> = {
  E0001: 'SUPPORT_BRISVALE.TICKET_STATUS.NEW',
  E0002: 'SUPPORT_BRISVALE.TICKET_STATUS.PROCESSING',
  E0003: 'SUPPORT_BRISVALE.TICKET_STATUS.AUTHOR_ACTION',
  E0005: 'SUPPORT_BRISVALE.TICKET_STATUS.SOLUTION_PROPOSITION',
  E0008: 'SUPPORT_BRISVALE.TICKET_STATUS.CONFIRMED',
  E0021: 'SUPPORT_BRISVALE.TICKET_STATUS.CANCELED',
  TODOS: 'SUPPORT_BRISVALE.TICKET_STATUS.ALL',
};

export const getSupportsBrisvale = (asked: BrisvaleSearch): Read<ListedTicket[]> => ({
  entity: 'SupportsBrisvale',
  system: 'system',
  timeout: 300_000,
  query: [
    ...filter(
      dateClauses(asked),
      Object.keys(statuses).map((status) => (asked.statuses.includes(status) ? text('User_Status', status) : null)),
      text('Filter_Process_Type', asked.type),
      numberClause(asked),
      text('Priority', asked.priority),
      LEVELS.map((level) => text(`Cat0${level}`, asked[`category${level}`]?.id)),
    ),
    ...top(asked.hits),
  ],
});

/**
 * Only the first five levels get a column, though the filter covers all `LEVELS`. `as const` keeps
 * the numbers literal, so that the captions and fields built from them can be checked against the
 * known names.
 */
const categoryColumns: Column<TicketRow>[] = ([1, 2, 3, 4, 5] as const).map((level) => ({
  caption: `SUPPORT_BRISVALE.CATEGORIES.CAT0${level}`,
  field: `Cat0${level}`,
}));

/** The list of the Brisvale desk. `typeName` is the caption of the process type in the quick filter and the Excel sheet. */
export const brisvaleList =
  (typeName: TextKey): Define<BrisvaleSearch, TicketRow, ListedTicket[]> =>
  (list) => {
    // The values are passed as a function, so that each call reads the current state of the form.
    const desk = deskFields(list.screen, () => list.form.values());
    // `start` is worked out when the list is defined, whereas `cleared` works out its date anew on
    // each call.
    return {
      panel: 'collapsed',
      start: firstBrisvaleSearch(),
      // Clearing keeps the limit on the date of change but drops the two statuses of the first
      // search.
      cleared: () => {
        desk.categories.empty();
        return { ...nothing, changedFrom: daysAgo(USUAL_DAYS) };
      },
      fields: [
        numberField<BrisvaleSearch>({ statuses: [] }),
        { ...(desk.typeField as SelectField<BrisvaleSearch>), locked: numbered },
        {
          kind: 'multiple',
          of: 'statuses',
          id: 'status',
          label: 'SUPPORT.STATUS',
          options: fixedOptions(statuses),
        },
        priorityField(),
        createdField(),
        changedField(),
        ...desk.categoryFields,
        hitsField([25, 50, 100, 200, 300, 500, 800, 1000]),
      ],
      runs: 'on search',
      searchWhileLoading: true,
      request: getSupportsBrisvale,
      // Some columns sort by another field than they show: the SLA icon goes by `Sla`, the
      // attachment mark by `Attachment_No`.
      rows: (tickets) => tickets.map(toRow),
      columns: [
        { caption: 'SUPPORT.SLA', field: 'slaIcon', sortBy: 'Sla', width: 66 },
        { caption: 'SUPPORT.ID', field: 'Object_ID' },
        { caption: 'SUPPORT.DESCRIPTION', field: 'Description' },
        { caption: 'SUPPORT_BRISVALE.RESPONSIBLE', field: 'Assigned_To', class: 'bold-cell', width: 130 },
        { caption: 'SUPPORT.PRIORITY', field: 'Priority_Description_Complete' },
        { caption: 'APP.STATUS', field: 'User_Status_Description' },
        { caption: 'SUPPORT_BRISVALE.CLIENT', field: 'Client', width: 140 },
        { caption: 'SUPPORT_BRISVALE.NOTIFICATOR', field: 'Notificator', width: 130 },
        { caption: 'SUPPORT.PROCESS_TYPE', field: 'Process_Type_Description' },
        ...categoryColumns,
        { caption: 'SUPPORT.CREATED_BY', field: 'Created_By_Name' },
        { caption: 'SUPPORT.CREATED_ON', field: 'Created_At', type: 'day' },
        { caption: 'SUPPORT.CHANGED_ON', field: 'Changed_At', type: 'day' },
        { caption: '', field: 'hasAttachment', sortBy: 'Attachment_No' },
      ],
      facets: facets(typeName),
      sort: { field: 'Created_At', order: 'desc' },
      pages: { hits: ({ hits }) => Number(hits) },
      file: { name: 'support_report', columns: sheetColumns(typeName), rows: 'shown' },
    };
  };
