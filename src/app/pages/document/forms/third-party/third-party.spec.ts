/*
 * Tests the `thirdParty` definition through forms opened against a fake backend: which entries are
 * at fault and what gets the focus, how the days follow the period, and whether a written record
 * reads back as the same values. `sound` holds entries without faults, of which a case changes
 * only what it is about.
 */
import { expect, it } from 'vitest';
import { factsOf } from '@forms/field-texts';
import { TextsService } from '@core/texts/texts.service';
import { TestBed } from '@angular/core/testing';
import { documentTester } from '../testing';
import { start, thirdParty } from './third-party';

type Values = typeof start;
/**
 * Called outside the tests, because it registers the hooks that set the clock and the user before
 * each of them.
 */
const { open } = documentTester();

const march = (day: number) => new Date(2024, 2, day);
const sound: Partial<Values> = { org: 1, unit: 2, justification: 'Why', from: march(1), to: march(31), cost: 900 };

// The entries replace start values. The faults must come in this order, and a case without a focus
// expects `undefined`.
it.each<[string, Partial<Values>, string[], string?]>([
  ['an empty form', {}, ['org', 'unit', 'justification', 'from', 'to', 'cost'], 'org'],
  ['a whole one', sound, []],
  ['a period without end', { ...sound, to: null, open: true }, []],
  ['a negative cost', { ...sound, cost: -5 }, []],
  ['no cost', { ...sound, cost: 0 }, ['cost'], 'cost'],
  ['a single day', { ...sound, to: march(1) }, []],
  ['an end before the beginning', { ...sound, from: march(31), to: march(1) }, ['from'], 'to'],
  ['an unreadable date', { ...sound, to: new Date(NaN) }, ['to'], 'to'],
])('judges %s', async (_, values, expected, focus) => {
  const judged = (await open(thirdParty)).judge(values);
  expect(judged.faults.map((fault) => fault.split(':')[0])).toEqual(expected);
  expect(judged.focus).toBe(focus);
});

it('counts the days of the period, and none without its end', async () => {
  const { form } = await open(thirdParty);
  form.enter('from', march(31));
  expect(form.values().days).toBe(0);
  form.enter('to', march(1));
  // The distance counts without its sign: from the 31st back to the 1st is 30.
  expect(form.values().days).toBe(30);
  form.enter('from', march(11));
  expect(form.values().days).toBe(10);
  form.enter('open', true);
  // Entering `open` clears the end, and the count falls back to 0.
  expect(form.values()).toMatchObject({ to: null, days: 0 });
});

it('writes and reads a record, and shows the id of an organization that is no longer offered', async () => {
  const values = { ...start, ...sound, days: 30, monthly: true, place: 'Lima' };
  const record = (await open(thirdParty)).document.definition.store.body(values, 'A roof');
  expect(record).toMatchObject({ AD_Org_ID: 1, ZV_BusinessUnit_ID: 2, Description: 'A roof', Duration: 30, Cost: 900 });
  // The backend returns local times marked as UTC.
  const stored = JSON.parse(JSON.stringify(record).replace(/[+-]\d\d:\d\d"/g, 'Z"'));
  const { form } = await open(thirdParty, { ZVX_ThirdPartyService: [stored] }, 'display');
  expect(form.values()).toEqual(values);
  // The fake backend answers with an empty list for entities missing in the table, so the id has
  // no name to show.
  expect(factsOf(form.sections[0].fields[0], values, TestBed.inject(TextsService))[0].text).toBe('1');
});
