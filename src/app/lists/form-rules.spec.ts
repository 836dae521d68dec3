/*
 * Runs `faults` and `withOnlyEntries` on a small form with a native field and a pair of dates. Two
 * builders supply complete field definitions, and a case overrides just the properties that it is
 * about. Each case of the table passes a single field, so the expected object holds at most one
 * message.
 */
import { signal } from '@angular/core';
import { expect, it } from 'vitest';
import { Field } from './definition';
import { faults, withOnlyEntries } from './form-rules';

interface Form {
  contract: string | null;
  from: Date | null;
  to: Date | null;
}
const form = (values: Partial<Form> = {}): Form => ({ contract: null, from: null, to: null, ...values });
/**
 * `more` is spread last, so that a case can replace any default. The rows sit in a signal because
 * `withOnlyEntries` calls `options.rows()`.
 */
const contract = (more: object, rows: object[] = []): Field<Form> => ({
  kind: 'native',
  of: 'contract',
  name: 'contract',
  label: 'APP.STATUS',
  options: { rows: signal(rows), loading: signal(false), id: 'id', text: 'id' },
  ...more,
});
const dates = (more = {}): Field<Form> => ({
  kind: 'dates',
  from: 'from',
  to: 'to',
  labels: ['APP.STATUS', 'APP.STATUS'],
  ...more,
});
const [first, second] = [new Date(2024, 0, 1), new Date(2024, 0, 2)];

// A pair of dates has its message under its first name, so even an invalid `to` is expected as an
// error of `from`.
it.each<[string, Partial<Form>, Field<Form>, object]>([
  ['a missing value', {}, contract({ required: true }), { contract: 'APP.FIELD_REQUIRED' }],
  ['one with a text of its own', {}, contract({ required: 'APP.STATUS' }), { contract: 'APP.STATUS' }],
  ['a hidden field', {}, contract({ required: true, shown: () => false }), {}],
  ['a locked field', {}, contract({ required: true, disabled: () => true }), {}],
  ['half a pair of dates', { from: first }, dates({ required: true }), { from: 'APP.FIELD_REQUIRED' }],
  ['an open range', { from: first }, dates(), {}],
  ['a range that has to begin', { from: first }, dates({ required: 'from' }), {}],
  ['one that does not', { to: first }, dates({ required: 'from' }), { from: 'APP.FIELD_REQUIRED' }],
  ['a range that ends before it begins', { from: second, to: first }, dates(), { from: 'SYSTEM.FROM_DATE_TO_DATE' }],
  ['no date', { to: new Date(NaN) }, dates(), { from: 'APP.FIELD_INVALID' }],
])('judges %s', (_, values, field, expected) => expect(faults(form(values), [field])).toEqual(expected));

// The numeric id 7 comes back as the string '7'; two rows or none leave the null.
it('chooses the only entry of a list, and none of several', () => {
  const chosen = (...rows: object[]) => withOnlyEntries(form(), [contract({ presetOnly: true }, rows)]).contract;
  expect([chosen({ id: 7 }), chosen({ id: 7 }, { id: 8 }), chosen()]).toEqual(['7', null, null]);
});
