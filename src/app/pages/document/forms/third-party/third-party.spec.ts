import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { injectScreen } from '@core/screen/screen';
import { findFaults, firstFocus } from '../faults';
import { FormSpec } from '../form-spec';
import { thirdParty } from './third-party';

type Values = ReturnType<typeof thirdParty>['start'];
let spec: FormSpec<Values>;
beforeEach(() => (spec = TestBed.runInInjectionContext(() => thirdParty(injectScreen()))));

const march = (day: number) => new Date(2024, 2, day);
const sound: Partial<Values> = { org: '1', unit: '2', justification: 'Why', from: march(1), to: march(31), cost: 900 };

it.each<[string, Partial<Values>, string[], string?]>([
  ['an empty form', {}, ['org', 'bu', 'justification', 'dateFrom', 'dateTo', 'cost'], 'org'],
  ['a whole one', sound, []],
  ['a period without end', { ...sound, to: null, open: true }, []],
  ['a negative cost', { ...sound, cost: -5 }, []],
  ['no cost', { ...sound, cost: 0 }, ['cost'], 'cost'],
  ['a single day', { ...sound, to: march(1) }, []],
  ['an end before the beginning', { ...sound, from: march(31), to: march(1) }, ['dateFrom'], 'dateTo'],
  ['an unreadable date', { ...sound, to: new Date(NaN) }, ['dateTo'], 'dateTo'],
])('judges %s', (_, values, expected, focus) => {
  const faults = findFaults(spec, { ...spec.start, ...values });
  expect(faults.map(({ at }) => at)).toEqual(expected);
  if (focus) expect(firstFocus(spec, faults)).toBe(focus);
});

it('counts the days of the period, and none without its end', () => {
  const changed = (id: string, values: Partial<Values>) =>
    spec.sections[0].fields.find((field) => field.id === id)!.changed!({ ...spec.start, ...values });
  expect(changed('dateTo', sound)).toEqual({ days: 30 });
  expect(changed('dateFrom', { from: march(31), to: march(1) })).toEqual({ days: 30 });
  expect(changed('dateFrom', { from: march(1) })).toEqual({ days: 0 });
  expect(changed('undetermined-period', { ...sound, open: true })).toEqual({ to: null, days: 0 });
});

it('writes and reads a record', () => {
  const { body, fill } = spec.store;
  const values = { ...spec.start, ...sound, days: 30, monthly: true, place: 'Lima' };
  const record = body(values, 'A roof');
  expect(record).toMatchObject({ AD_Org_ID: 1, ZV_BusinessUnit_ID: 2, Description: 'A roof', Duration: 30, Cost: 900 });
  // The backend gives the clock times back as it got them.
  const stored = JSON.parse(JSON.stringify(record).replace(/[+-]\d\d:\d\d"/g, 'Z"'));
  expect(fill(stored)).toEqual(values);
});
