import { bare, Clause, given, text } from '@core/backend/query';
import { formatDateFilterDayBegin } from '@core/values/dates';
import { Rule, SelectField } from '@forms/field';
import { fixedOptions, plainOptions } from '@forms/option-list';
import { dayBegin } from '@lists/ticket-navigation';
import { CellHelp, Column } from '@shared/table/table-column';

// What the ratings reports of both desks have in common.

export const RATING = 'REPORT.RATING';

export const noRatingFilter = {
  number: '',
  from: null as Date | null,
  to: null as Date | null,
  lowest: null as string | null,
  highest: null as string | null,
  rated: null as string | null,
  type: null as string | null,
};
export type RatingFilter = typeof noRatingFilter;

export const storedRatingFilter = {
  CREATED_AT_FROM: dayBegin<RatingFilter>('from'),
  CREATED_AT_TO: dayBegin<RatingFilter>('to'),
  TICKET_NUMBER: 'number',
  RATING_FROM: 'lowest',
  RATING_TO: 'highest',
  STATUS: 'rated',
  PROCESS_TYPE: 'type',
} as const;

export const ratingClauses = (form: RatingFilter): Clause[] => [
  // Both dates are sent as the beginning of their day.
  bare('Filter_Date_From', formatDateFilterDayBegin(form.from), given),
  bare('Filter_Date_To', formatDateFilterDayBegin(form.to), given),
  text('Filter_Document_No', form.number, given),
  bare('Filter_Rating_Start', form.lowest),
  bare('Filter_Rating_End', form.highest),
  bare('Filter_Rating_Or_Not', form.rated),
  bare('Filter_Type', form.type),
];

/**
 * The backend sends a single page of ratings, together with the number of all that match. To see more of them, users choose a
 * larger page.
 */
export const singlePage = {
  total: ([first]: { Total_Records: number }[]) => first?.Total_Records,
  pageCount: () => 1,
};

/** The fields for the lowest and the highest grade, and for whether tickets were rated at all. */
export function gradeFields(): SelectField<RatingFilter>[] {
  const unrated = ({ rated }: RatingFilter) => rated === '0';
  const grade = { kind: 'native', options: plainOptions([0, 1, 2, 3, 4, 5]), locked: unrated } as const;
  return [
    { ...grade, of: 'lowest', id: 'select-rating-from', label: `${RATING}.GRADE_FROM` },
    { ...grade, of: 'highest', id: 'select-rating-to', label: `${RATING}.GRADE_TO` },
    {
      kind: 'native',
      of: 'rated',
      id: 'select-status',
      label: `${RATING}.STATUS`,
      options: fixedOptions({ 1: `${RATING}.RATED`, 0: `${RATING}.NOT_RATED` }),
      changed: (form) => (unrated(form) ? { lowest: null, highest: null } : {}),
    },
  ];
}

export const gradesInOrder: Rule<RatingFilter> = ({ lowest, highest }) =>
  !!lowest && !!highest && Number(lowest) > Number(highest) && { at: 'lowest', message: `${RATING}.RATING_ERROR` };

export interface Graded {
  Date_Doc: string | null;
  Rating: number | null;
  Comments: string | null;
}

/** The data that both desks have about a rated ticket. */
export interface RatedTicket extends Graded {
  Client: string;
  Document_No: string;
  Category: string;
  User_Created_Name: string;
  BU_Name: string;
  Process_Type: string;
  Processor_Name: string;
}

const LONG_COMMENT = 30;

/** The help of a long comment: the cell cuts it off, the help shows all of it. */
export const commentHelp = ({ Comments: text }: Graded): CellHelp | null =>
  text && text.length > LONG_COMMENT ? { text, side: 'left' } : null;

export function stars({ Rating: grade }: Graded) {
  const star = { icon: grade ? 'fas fa-star' : 'far fa-star', class: grade ? 'gold-icon' : 'grey-icon' };
  return grade !== null && grade >= 0 && grade <= 5 ? [{ text: grade }, star] : null;
}

export const ticketColumns: Column<RatedTicket>[] = [
  { caption: `${RATING}.CUSTOMER`, field: 'Client' },
  { caption: `${RATING}.TICKET_NUMBER`, field: 'Document_No' },
];

export const originColumns: Column<RatedTicket>[] = [
  { caption: `${RATING}.CATEGORY`, field: 'Category' },
  { caption: `${RATING}.CREATED_BY`, field: 'User_Created_Name' },
  { caption: `${RATING}.BUSINESS_UNIT`, field: 'BU_Name' },
];

export const gradeColumns: Column<Graded>[] = [
  { caption: `${RATING}.DATE_DOC`, field: 'Date_Doc', type: 'date' },
  { caption: `${RATING}.GRADE`, field: 'Rating', text: stars },
  {
    caption: `${RATING}.COMMENTS`,
    field: 'Comments',
    help: commentHelp,
    class: (row) => commentHelp(row) && 'truncate',
  },
];
