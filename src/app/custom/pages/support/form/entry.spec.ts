/*
 * Checks which field ids missingFields reports for an entry, and in which order. Each row lays a
 * partial entry over nothingEntered, builds the demands from level numbers and a kind of details,
 * and compares the ids joined by blanks.
 */
import { expect, it } from 'vitest';
import { NOWHERE } from './category-path';
import { Details } from './demands';
import { Entry, missingFields, nothingEntered } from './entry';

const type = { id: 'ZI01', status: '', description: '', note: '' };
const priority = { priority: '3', description: '' };
const category = { id: 'A', level: 1, description: '', aspId: '', guid: '', parent: null };
/**
 * Turns level numbers into one flag per level: [1, 2] requires the first two levels and no others.
 */
const demands = (levels: number[], details: Details = 'none') => ({
  required: NOWHERE.map((_, i) => levels.includes(i + 1)),
  details,
});
/**
 * The ids that follow 'detail' when nothing at all is entered and neither clients nor levels are
 * demanded.
 */
const base = 'description default-select-priority default-select-process-type';
/**
 * Fills the three fields of `base` but not the text, so rows without details still miss 'detail'
 * unless they add one.
 */
const told: Partial<Entry> = { subject: 'Printer', priority, type };

// Joining keeps the order, so a changed order of checks fails here too.
it.each<[what: string, Partial<Entry>, levels: number[], Details, withClient: boolean, missing: string]>([
  ['nothing', {}, [], 'none', false, `detail ${base}`],
  [
    'nothing but a type',
    { type },
    [1],
    'none',
    true,
    'detail description default-select-priority select-client select-notificator default-select-category',
  ],
  [
    'two of four levels',
    { ...told, text: 'x', path: [category, category, ...NOWHERE.slice(2)] },
    [1, 2, 3, 4],
    'none',
    false,
    'default-select-category-3 default-select-category-4',
  ],
  [
    'no details',
    told,
    [],
    'full',
    false,
    'cmb-environment txt-transaction txt-simulation-var txt-desc-step txt-known-solution txt-kUser',
  ],
  ['no short details', told, [], 'short', false, 'txt-desc-step txt-kUser'],
  ['blanks', { ...told, subject: ' ', text: ' \n' }, [], 'none', false, 'detail description'],
  ['a subject of 41 characters', { ...told, subject: 'x'.repeat(41), text: 'x' }, [], 'none', false, 'description'],
  ['the word "null"', { ...told, steps: 'x', keyUser: 'null' }, [], 'short', false, 'txt-kUser'],
  ['all', { ...told, text: 'x', client: '7', notifier: '8' }, [], 'none', true, ''],
])(
  'with %s entered, it misses what is demanded, in the order of the checks',
  (_, entry, levels, details, client, missing) =>
    expect(missingFields({ ...nothingEntered, ...entry }, demands(levels, details), client).join(' ')).toBe(missing),
);
