/*
 * Defines the list of ticket ratings, which can be narrowed to one contract. `conditions` builds
 * the filter for both requests, so the file covers the same search as the table, and only the
 * table's request is cut to a number of hits. That number comes from `hits`, which also goes into
 * the paging and the stored filter.
 */
import { bare, filter, top } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { fixedOptions } from '@forms/option-list';
import { Define } from '@lists/list';
import { filterList } from '@lists/ticket-navigation';
import { ownContracts } from '@lookups/ticket-lists';
import {
  gradeColumns,
  gradeFields,
  gradesInOrder,
  noRatingFilter,
  originColumns,
  RatedTicket,
  RATING,
  ratingClauses,
  singlePage,
  storedRatingFilter,
  ticketColumns,
} from '../ratings/grades';

interface Rating extends RatedTicket {
  Contract_ID: string;
  Contract_Name: string;
  Correlation: string | null;
}

type Ratings = { Itens: Rating[]; Total_Records: number }[];

export const start = {
  contract: null as string | null,
  ...noRatingFilter,
};
type Filter = typeof start;

/**
 * The device is asked on each call, not once when the module loads. A handheld gets 10 hits, other
 * devices 1000.
 */
const hits = () => (isHandheld() ? 10 : 1000);

/**
 * `SELECTED_HITS` and `PAGE` have no `read`, as the form has no values for them. They are written
 * all the same, with the device's number of hits and page 0.
 */
const stored = filterList<Filter>(start, {
  CUSTOMER: 'contract',
  ...storedRatingFilter,
  SELECTED_HITS: { write: hits },
  PAGE: { write: () => 0 },
});

/**
 * An untouched form gives an empty array, so the search sends just `$top=1000`. The text "0" for
 * `rated` is a value and does give a condition.
 */
const conditions = (form: Filter): string[] => filter(bare('Filter_Contract_ID', form.contract), ratingClauses(form));

/**
 * `top` is spread after the conditions because it is a query option of its own and not part of the
 * filter: the result reads `$filter=…&$top=10`.
 */
export const getListReportRating = (form: Filter, { hits }: { hits: number }): Read<Ratings> => ({
  entity: 'SupportRatingReport',
  query: [...conditions(form), ...top(hits)],
});
export const getReportRatingDownload = (form: Filter): Read => ({
  entity: 'SupportRatingDownload',
  query: conditions(form),
});

export const rating: Define<Filter, Rating, Ratings> = ({ screen }) => {
  return {
    panel: 'collapsed',
    start,
    fields: [
      {
        kind: 'native',
        of: 'contract',
        id: 'select-customer',
        label: `${RATING}.CUSTOMER`,
        options: ownContracts(screen, { messages: true }),
      },
      {
        kind: 'text',
        of: 'number',
        id: 'select-ticket-number',
        label: `${RATING}.TICKET_NUMBER`,
        placeholder: `${RATING}.TICKET_NUMBER`,
      },
      { kind: 'dates', from: 'from', to: 'to', labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'] },
      ...gradeFields(),
      {
        kind: 'native',
        of: 'type',
        id: 'select-process',
        label: `${RATING}.PROCESS_TYPE`,
        options: fixedOptions({
          1: `${RATING}.PROCESS.CUSTOMER`,
          2: `${RATING}.PROCESS.CLOUD`,
          3: `${RATING}.PROCESS.CONTACT`,
          4: `${RATING}.PROCESS.WARRANTY`,
          5: `${RATING}.PROCESS.PROJECT`,
          6: `${RATING}.PROCESS.REQUEST`,
          7: `${RATING}.PROCESS.LEVEL1`,
        }),
      },
    ],
    rules: [gradesInOrder],
    searchWhileLoading: true,
    runs: 'on open',
    request: getListReportRating,
    // The tickets are inside the first record of the answer. If the answer is an empty array, this
    // gives undefined instead of failing.
    rows: ([first]) => first?.Itens,
    ...singlePage,
    columns: [
      ...ticketColumns,
      { caption: `${RATING}.CONTRACT_ID`, field: 'Contract_ID' },
      { caption: `${RATING}.CONTRACT_NAME`, field: 'Contract_Name' },
      { caption: `${RATING}.CORRELATION`, field: 'Correlation' },
      ...originColumns,
      { caption: `${RATING}.PROCESSOR_NAME`, field: 'Processor_Name' },
      ...gradeColumns,
    ],
    facets: [
      'Client',
      'Category',
      'User_Created_Name',
      'BU_Name',
      'Processor_Name',
      { caption: `${RATING}.PROCESS_TYPE`, id: 'Process_Type' },
    ],
    sort: { field: 'Client', order: 'desc' },
    pages: { by: 'server', hits },
    file: { of: 'last search', request: getReportRatingDownload },
    tickets: { number: 'Document_No', stored },
  };
};
