import { bare, filter, given, text, top } from '@core/backend/query';
import { isHandheld } from '@core/platform/device';
import { formatDateFilterDayBegin } from '@core/values/dates';
import { Rule } from '@forms/field';
import { Define } from '@lists/definition';
import { fixedOptions, plainOptions } from '@forms/option-list';
import { Read } from '@core/backend/read';
import { ownContracts } from '@lookups/ticket-lists';
import { dayBegin, filterList } from '@lists/ticket-navigation';
import { CellHelp } from '@shared/table/table-column';

interface Rating {
  Client: string;
  Document_No: string;
  Contract_ID: string;
  Contract_Name: string;
  Correlation: string | null;
  Category: string;
  User_Created_Name: string;
  BU_Name: string;
  Processor_Name: string;
  Process_Type: string;
  Date_Doc: string | null;
  Rating: number | null;
  Comments: string | null;
}

export const start = {
  contract: null as string | null,
  number: '',
  from: null as Date | null,
  to: null as Date | null,
  lowest: null as string | null,
  highest: null as string | null,
  rated: null as string | null,
  type: null as string | null,
};
type Filter = typeof start;

const hits = () => (isHandheld() ? 10 : 1000);

export const stored = filterList(start, {
  CUSTOMER: 'contract',
  CREATED_AT_FROM: dayBegin('from'),
  CREATED_AT_TO: dayBegin('to'),
  TICKET_NUMBER: 'number',
  RATING_FROM: 'lowest',
  RATING_TO: 'highest',
  STATUS: 'rated',
  PROCESS_TYPE: 'type',
  SELECTED_HITS: { write: hits },
  PAGE: { write: () => 0 },
});

const conditions = (form: Filter): string[] =>
  filter(
    bare('Filter_Contract_ID', form.contract),
    // Both ends count from the beginning of their day.
    bare('Filter_Date_From', formatDateFilterDayBegin(form.from), given),
    bare('Filter_Date_To', formatDateFilterDayBegin(form.to), given),
    text('Filter_Document_No', form.number, given),
    bare('Filter_Rating_Start', form.lowest),
    bare('Filter_Rating_End', form.highest),
    bare('Filter_Rating_Or_Not', form.rated),
    bare('Filter_Type', form.type),
  );

export const getListReportRating = (form: Filter, { hits }: { hits: number }): Read<{ Itens: Rating[] }[]> => ({
  entity: 'SupportRatingReport',
  query: [...conditions(form), ...top(hits)],
});
export const getReportRatingDownload = (form: Filter): Read => ({
  entity: 'SupportRatingDownload',
  query: conditions(form),
});

const LONG_COMMENT = 30;

/** A long comment is cut, and its help tells all of it. */
export const commentHelp = ({ Comments: text }: Rating): CellHelp | null =>
  text && text.length > LONG_COMMENT ? { text, side: 'left' } : null;

export function stars({ Rating: grade }: Rating) {
  const star = { icon: grade ? 'fas fa-star' : 'far fa-star', class: grade ? 'gold-icon' : 'grey-icon' };
  return grade !== null && grade >= 0 && grade <= 5 ? [{ text: grade }, star] : null;
}

const RATING = 'REPORT.RATING';

export const gradesInOrder: Rule<Filter> = ({ lowest, highest }) =>
  !!lowest && !!highest && Number(lowest) > Number(highest) && { at: 'lowest', message: `${RATING}.RATING_ERROR` };

export const rating: Define<Filter, Rating, { Itens: Rating[] }[]> = ({ screen }) => {
  const grades = plainOptions([0, 1, 2, 3, 4, 5]);
  const unrated = ({ rated }: Filter) => rated === '0';
  return {
    panel: 'collapsed',
    start,
    fields: [
      {
        kind: 'native',
        of: 'contract',
        id: 'select-customer',
        label: `${RATING}.CUSTOMER`,
        options: ownContracts(screen),
      },
      { kind: 'text', of: 'number', id: 'select-ticket-number', label: `${RATING}.TICKET_NUMBER` },
      { kind: 'dates', from: 'from', to: 'to', labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'] },
      {
        kind: 'native',
        of: 'lowest',
        id: 'select-rating-from',
        label: `${RATING}.GRADE_FROM`,
        options: grades,
        locked: unrated,
      },
      {
        kind: 'native',
        of: 'highest',
        id: 'select-rating-to',
        label: `${RATING}.GRADE_TO`,
        options: grades,
        locked: unrated,
      },
      {
        kind: 'native',
        of: 'rated',
        id: 'select-status',
        label: `${RATING}.STATUS`,
        options: fixedOptions({ 1: `${RATING}.RATED`, 0: `${RATING}.NOT_RATED` }),
        changed: (form) => (unrated(form) ? { lowest: null, highest: null } : {}),
      },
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
    runs: 'on open',
    request: getListReportRating,
    rows: ([first]) => first?.Itens,
    columns: [
      { caption: `${RATING}.CUSTOMER`, field: 'Client' },
      { caption: `${RATING}.TICKET_NUMBER`, field: 'Document_No' },
      { caption: `${RATING}.CONTRACT_ID`, field: 'Contract_ID' },
      { caption: `${RATING}.CONTRACT_NAME`, field: 'Contract_Name' },
      { caption: `${RATING}.CORRELATION`, field: 'Correlation' },
      { caption: `${RATING}.CATEGORY`, field: 'Category' },
      { caption: `${RATING}.CREATED_BY`, field: 'User_Created_Name' },
      { caption: `${RATING}.BUSINESS_UNIT`, field: 'BU_Name' },
      { caption: `${RATING}.PROCESSOR_NAME`, field: 'Processor_Name' },
      { caption: `${RATING}.DATE_DOC`, field: 'Date_Doc', type: 'date' },
      { caption: `${RATING}.GRADE`, field: 'Rating', text: stars },
      {
        caption: `${RATING}.COMMENTS`,
        field: 'Comments',
        help: commentHelp,
        class: (row) => commentHelp(row) && 'truncate',
      },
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
    pages: { hits },
    file: { of: 'last search', request: getReportRatingDownload },
    // The way back repeats the search; the form stays empty.
    tickets: { number: 'Document_No', stored, fillsForm: false },
  };
};
