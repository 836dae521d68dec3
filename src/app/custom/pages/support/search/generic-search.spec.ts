/*
 * Pins down the query text that a search becomes, the status codes behind each choice of status,
 * and the dates that the form refuses.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { checkDates, firstGenericSearch, getSupports, statusesOf } from './generic-search';

/**
 * Without the default start for dates of change, a query holds only the conditions that its case
 * sets.
 */
const nothing = { ...firstGenericSearch(), changedFrom: null };
/**
 * The hour is 18, so the expected 00:00:00 and 23:59:59 prove that the time of day is replaced.
 */
const day = (date: number) => new Date(2024, 0, date, 18);

// The contract goes out without quotes, while a quote inside a text is doubled: 47'11 becomes
// '47''11'.
it.each([
  ['nothing', {}, '$top=100'],
  [
    'dates',
    { createdFrom: day(1), createdTo: day(2), changedFrom: day(3), changedTo: day(4), hits: '300' },
    '$filter=Created_At_From eq 2024-01-01T00:00:00Z and Created_At_To eq 2024-01-02T23:59:59Z' +
      ' and Changed_At_From eq 2024-01-03T00:00:00Z and Changed_At_To eq 2024-01-04T23:59:59Z&$top=300',
  ],
  [
    'all the rest',
    { contract: '0010', statuses: ['E0001', 'E0002'], type: 'ZI01', number: "47'11" },
    "$filter=Contract_ID eq 0010 and User_Status eq 'E0001' and User_Status eq 'E0002'" +
      " and Filter_Process_Type eq 'ZI01' and Ticket_Number eq '47''11'&$top=100",
  ],
])('asks for %s', (_, asked, query) =>
  expect(textOf(getSupports({ ...nothing, ...asked }))).toBe(`Supports?${query} [system, 180 s]`),
);

it.each([
  ['OP', 2, ['E0001', 'E0002']],
  ['OP', 1, ['E0003', 'E0005']],
  ['OP', 0, ['E0003', 'E0005']],
  ['CF', 2, ['E0008']],
  [null, 2, []],
])('%s with %i contracts stands for %o', (status, contracts, statuses) =>
  expect(statusesOf(status, contracts)).toEqual(statuses),
);

// `sound` is true where `checkDates` finds no fault. The second case compares 18:00 with midnight
// of the same day, so only days may count.
it.each([
  ['before the change', { createdFrom: day(1), changedTo: day(2) }, true],
  ['on the same day', { createdTo: day(2), changedTo: new Date(2024, 0, 2) }, true],
  ['until after the earliest change', { createdFrom: day(3), createdTo: day(4), changedFrom: day(2) }, true],
  ['from after the latest change', { createdFrom: day(3), changedFrom: day(1), changedTo: day(2) }, false],
  ['until after the latest change', { createdTo: day(3), changedFrom: day(1), changedTo: day(2) }, false],
])('created %s', (_, dates, sound) => expect(!checkDates({ ...nothing, ...dates })).toBe(sound));
