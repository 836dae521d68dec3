import { bare, Clause, given } from '@core/backend/query';
import { daysAgo, formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { DatesField, SelectField, TextField } from '@lists/definition';
import { plainOptions } from '@forms/option-list';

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

export const createdField = <F extends TicketSearch>(): DatesField<F> => ({
  kind: 'dates',
  from: 'createdFrom',
  to: 'createdTo',
  labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'],
  disabled: numbered,
});

export const changedField = <F extends TicketSearch>(): DatesField<F> => ({
  kind: 'dates',
  from: 'changedFrom',
  to: 'changedTo',
  labels: ['SUPPORT.CHANGED_AT_FROM', 'SUPPORT.CHANGED_AT_TO'],
  required: 'from',
  disabled: numbered,
});

/** `aside` are the values of the fields that a number sets aside. */
export const numberField = <F extends TicketSearch>(aside: Partial<F>): TextField<F> => ({
  kind: 'text',
  of: 'number',
  name: 'ticketNumber',
  label: 'SUPPORT.TICKET_NUMBER',
  changed: ({ number }) =>
    (number ? { ...noDates, type: null, ...aside } : { changedFrom: daysAgo(USUAL_DAYS) }) as Partial<F>,
});

export const hitsField = <F extends TicketSearch>(counts: number[]): SelectField<F> => ({
  kind: 'native',
  of: 'hits',
  name: 'maxHits',
  label: 'SUPPORT.MAX_RESULTS',
  options: plainOptions(counts),
  unsorted: true,
  filled: true,
  required: true,
});

export const dateClauses = ({ createdFrom, createdTo, changedFrom, changedTo }: TicketSearch): Clause[] => [
  bare('Created_At_From', formatDateFilterDayBegin(createdFrom), given),
  bare('Created_At_To', formatDateFilterDayEnd(createdTo), given),
  bare('Changed_At_From', formatDateFilterDayBegin(changedFrom), given),
  bare('Changed_At_To', formatDateFilterDayEnd(changedTo), given),
];
