import { inject } from '@angular/core';
import { filter, text, top } from '@core/backend/query';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { daysAgo } from '@core/values/dates';
import { SelectField } from '@forms/field';
import { Define } from '@lists/definition';
import { List } from '@lists/list';
import { fixedOptions, OptionList, someOf } from '@forms/option-list';
import { Read } from '@core/backend/read';
import { Category } from '@lookups/ticket-categories';
import { processTypes } from '@lookups/ticket-lists';
import { Column } from '@shared/table/table-column';
import { LEVELS, offers } from '../support/form/category-path';
import { categoryList } from '../support/form/choices';
import {
  changedField,
  createdField,
  dateClauses,
  hitsField,
  noDates,
  numbered,
  numberField,
  TicketSearch,
  USUAL_DAYS,
} from '../support/search/search-fields';
import { facets, toRow, ListedTicket, sheetColumns, TicketRow } from '../support/search/ticket-row';

type Level = (typeof LEVELS)[number];
type Categories = { [name in `category${Level}`]: Category | null };

export interface BrisvaleSearch extends TicketSearch, Categories {
  statuses: string[];
  priority: string | null;
}

const noCategories = Object.fromEntries(LEVELS.map((level) => [`category${level}`, null])) as Categories;

const nothing: BrisvaleSearch = {
  ...noDates,
  ...noCategories,
  type: null,
  number: '',
  statuses: [],
  priority: null,
  hits: '25',
};

/** What a desk page lists before anybody has searched: what is still open. */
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

const priorities: Record<string, TextKey> = {
  1: 'SUPPORT_BRISVALE.PRIORITY.VERY_HIGH',
  2: 'SUPPORT_BRISVALE.PRIORITY.HIGH',
  3: 'SUPPORT_BRISVALE.PRIORITY.MEDIUM',
  4: 'SUPPORT_BRISVALE.PRIORITY.LOW',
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
      text('Ticket_Number', asked.number),
      text('Priority', asked.priority),
      LEVELS.map((level) => text(`Cat0${level}`, asked[`category${level}`]?.id)),
    ),
    ...top(asked.hits),
  ],
});

function categoryField(
  list: List<BrisvaleSearch, TicketRow, ListedTicket[]>,
  categories: OptionList<Category, [string]>,
  level: Level,
): SelectField<BrisvaleSearch> {
  const path = () => LEVELS.map((each) => list.form.values()[`category${each}`]);
  const texts = inject(TextsService);
  const options = someOf(categories, (rows) => offers(rows, path())[level - 1]);
  const below = LEVELS.filter((each) => each > level).map((each) => [`category${each}`, null]);
  return {
    kind: 'native',
    of: `category${level}`,
    holdsRow: true,
    id: `category${level}`,
    label: () => `${texts.translateLabel('SUPPORT.CATEGORY')} (${level})`,
    options,
    shown: () => options.rows().length > 0,
    changed: () => Object.fromEntries(below),
  };
}

const categoryColumns: Column<TicketRow>[] = ([1, 2, 3, 4, 5] as const).map((level) => ({
  caption: `SUPPORT_BRISVALE.CATEGORIES.CAT0${level}`,
  field: `Cat0${level}`,
}));

/** The process type goes by the given name in the quick filter and the sheet. */
export const brisvaleList =
  (typeName: TextKey): Define<BrisvaleSearch, TicketRow, ListedTicket[]> =>
  (list) => {
    // The desk works on these two only, which the backend knows by their names.
    const types = someOf(processTypes(list.screen), (all) =>
      all.filter(({ description }) => ['Incidente', 'Ticket'].includes(description)),
    );
    const categories = categoryList(list.screen, true, () => undefined);
    return {
      panel: 'collapsed',
      start: firstBrisvaleSearch(),
      cleared: () => {
        categories.empty();
        return { ...nothing, changedFrom: daysAgo(USUAL_DAYS) };
      },
      fields: [
        numberField<BrisvaleSearch>({ statuses: [] }),
        {
          kind: 'native',
          of: 'type',
          id: 'processType',
          label: 'SUPPORT.TICKET_TYPE',
          options: types,
          shown: () => types.rows().length > 0,
          locked: numbered,
          changed: ({ type }) => {
            categories.loadFor(type);
            return { ...noCategories, priority: null };
          },
        },
        {
          kind: 'multiple',
          of: 'statuses',
          id: 'status',
          label: 'SUPPORT.STATUS',
          options: fixedOptions(statuses),
        },
        {
          kind: 'native',
          of: 'priority',
          id: 'priority',
          label: 'SUPPORT.PRIORITY',
          options: fixedOptions(priorities),
          unsorted: true,
        },
        createdField(),
        changedField(),
        ...LEVELS.map((level) => categoryField(list, categories, level)),
        hitsField([25, 50, 100, 200, 300, 500, 800, 1000]),
      ],
      runs: 'on search',
      searchWhileLoading: true,
      request: getSupportsBrisvale,
      rows: (tickets) => tickets.map(toRow),
      columns: [
        { caption: 'SUPPORT.SLA', field: 'slaIcon', sortBy: 'Sla', width: 66 },
        { caption: 'SUPPORT.ID', field: 'Object_ID' },
        { caption: 'SUPPORT.DESCRIPTION', field: 'Description' },
        { caption: 'SUPPORT_BRISVALE.RESPONSIBLE', field: 'Assigned_To', class: 'bold-cell' },
        { caption: 'SUPPORT.PRIORITY', field: 'Priority_Description_Complete' },
        { caption: 'APP.STATUS', field: 'User_Status_Description' },
        { caption: 'SUPPORT_BRISVALE.CLIENT', field: 'Client' },
        { caption: 'SUPPORT_BRISVALE.NOTIFICATOR', field: 'Notificator' },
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
