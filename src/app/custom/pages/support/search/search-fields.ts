import { bare, Clause, given, text } from '@core/backend/query';
import { daysAgo, formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { DatesField, TextField } from '@forms/field';

/** The search fields that all ticket desks share. */
export interface TicketSearch {
  createdFrom: Date | null;
  createdTo: Date | null;
  changedFrom: Date | null;
  changedTo: Date | null;
  type: string | null;
  number: string;
  /** The maximum number of tickets to find. */
  hits: string;
}

/** The number of past days that a search covers unless the user says otherwise. */
export const USUAL_DAYS = 90;

export const noDates = { createdFrom: null, createdTo: null, changedFrom: null, changedTo: null };

/** True if the user searches for a ticket's number. Most other fields don't count then and are locked. */
export const numbered = ({ number }: TicketSearch): boolean => !!number;

export const createdField = (): DatesField<TicketSearch> => ({
  kind: 'dates',
  from: 'createdFrom',
  to: 'createdTo',
  labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'],
  locked: numbered,
});

export const changedField = (): DatesField<TicketSearch> => ({
  kind: 'dates',
  from: 'changedFrom',
  to: 'changedTo',
  labels: ['SUPPORT.CHANGED_AT_FROM', 'SUPPORT.CHANGED_AT_TO'],
  required: 'from',
  locked: numbered,
});

/** The field for a ticket's number. `aside` are the values that the desk's other fields get when a number is entered. */
export const numberField = <F extends TicketSearch>(aside: Partial<F>): TextField<TicketSearch> => ({
  kind: 'text',
  of: 'number',
  id: 'ticketNumber',
  label: 'SUPPORT.TICKET_NUMBER',
  changed: ({ number }) => (number ? { ...noDates, type: null, ...aside } : { changedFrom: daysAgo(USUAL_DAYS) }),
});

export const numberClause = ({ number }: TicketSearch): Clause => text('Ticket_Number', number);

export const dateClauses = ({ createdFrom, createdTo, changedFrom, changedTo }: TicketSearch): Clause[] => [
  bare('Created_At_From', formatDateFilterDayBegin(createdFrom), given),
  bare('Created_At_To', formatDateFilterDayEnd(createdTo), given),
  bare('Changed_At_From', formatDateFilterDayBegin(changedFrom), given),
  bare('Changed_At_To', formatDateFilterDayEnd(changedTo), given),
];
