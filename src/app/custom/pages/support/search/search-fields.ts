import { bare, Clause, given } from '@core/backend/query';
import { daysAgo, formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { DatesField, TextField } from '@forms/field';

/** What the searches of all ticket desks ask for. */
export interface TicketSearch {
  createdFrom: Date | null;
  createdTo: Date | null;
  changedFrom: Date | null;
  changedTo: Date | null;
  type: string | null;
  number: string;
  /** The most tickets to find. */
  hits: string;
}

/** Days back to which a search goes unless the user says otherwise. */
export const USUAL_DAYS = 90;

export const noDates = { createdFrom: null, createdTo: null, changedFrom: null, changedTo: null };

/** A ticket's number sets most other fields aside. */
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

/** `aside` are the values of the fields that a number sets aside. */
export const numberField = <F extends TicketSearch>(aside: Partial<F>): TextField<TicketSearch> => ({
  kind: 'text',
  of: 'number',
  id: 'ticketNumber',
  label: 'SUPPORT.TICKET_NUMBER',
  changed: ({ number }) => (number ? { ...noDates, type: null, ...aside } : { changedFrom: daysAgo(USUAL_DAYS) }),
});

export const dateClauses = ({ createdFrom, createdTo, changedFrom, changedTo }: TicketSearch): Clause[] => [
  bare('Created_At_From', formatDateFilterDayBegin(createdFrom), given),
  bare('Created_At_To', formatDateFilterDayEnd(createdTo), given),
  bare('Changed_At_From', formatDateFilterDayBegin(changedFrom), given),
  bare('Changed_At_To', formatDateFilterDayEnd(changedTo), given),
];
