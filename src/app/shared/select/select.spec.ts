/*
 * Checks how rows become the options of a select and how typed words find a text. Rows go through
 * buildChoices, and the result is reduced to texts, grouped by inGroups or compared by means;
 * matchWords is tested separately on one name.
 */
import { describe, expect, it } from 'vitest';
import { buildChoices, ChoiceSettings, inGroups, means } from './choices';
import { matchWords } from './match-words';

const named: ChoiceSettings = {
  type: 'native',
  optionValue: 'id',
  optionDisplay: 'name',
  alphabeticalSort: true,
};
const row = (id: number | null, name: string | null, more = {}) => ({ id, name, ...more });
/**
 * Later settings win, so an explicit undefined switches off a field set in named.
 */
const texts = (rows: any[], defaults: any[], settings: Partial<ChoiceSettings>) =>
  buildChoices(rows, defaults, { ...named, ...settings }).map(({ text }) => text);

describe('the entries of a select', () => {
  const rows = [row(1, 'beta'), row(2, 'Zeta'), row(3, 'Ábaco'), row(4, 'alpha'), row(5, null), row(null, 'none')];

  // In the sorted native list, capitals precede small letters and "Á" comes last; the empty text
  // there is row 5, which has no name.
  it.each<[string, Partial<ChoiceSettings>, string[]]>([
    ['are sorted by the code of their letters', {}, ['', 'All', 'Zeta', 'alpha', 'beta', 'none', 'Ábaco']],
    ['leave out incomplete rows', { type: 'multiple' }, ['All', 'Zeta', 'alpha', 'beta', 'Ábaco']],
    [
      'begin with the default ones when unsorted',
      { type: 'single', alphabeticalSort: false },
      ['All', '', 'beta', 'Zeta', 'Ábaco', 'alpha'],
    ],
  ])('%s', (_, settings, expected) => {
    const before = [...rows];
    expect(texts(rows, [row(0, 'All')], settings)).toEqual(expected);
    // The rows belong to the caller, so sorting must not reorder them in place.
    expect(rows).toEqual(before);
  });

  it('keep plain values in their order, and rows of a group together', () => {
    expect(texts([10, 100, 50], [], { optionValue: undefined, optionDisplay: undefined })).toEqual([10, 100, 50]);
    const grouped = [row(1, 'x', { g: 'B' }), row(2, 'b', { g: 'A' }), row(3, 'a', { g: 'B' })];
    const groups = inGroups(buildChoices(grouped, [], { ...named, optionGroup: 'g' }));
    // Group A moves ahead of B, but within B "x" stays before "a", as given.
    expect(groups.map(({ label, choices }) => [label, ...choices.map(({ text }) => text)])).toEqual([
      ['A', 'b'],
      ['B', 'x', 'a'],
    ]);
  });

  it('are recognised by id as number or text, or as the very row', () => {
    const [byId] = buildChoices([row(7, 'Seven')], [], named);
    expect([means(7, byId), means('7', byId), means(null, byId)]).toEqual([true, true, false]);
    const seven = row(7, 'Seven');
    const [whole] = buildChoices([seven], [], { ...named, optionValue: undefined });
    // Whole rows match by identity, so a copy with equal content doesn't.
    expect([means(seven, whole), means({ ...seven }, whole)]).toEqual([true, false]);
  });
});

// A lone quotation mark leaves no words, which finds nothing rather than everything. The bracket
// is searched for literally.
it.each([
  ['silva ana', true],
  ['"silva ana"', false],
  ['"ana maria" silva', true],
  ['joao', false],
  ['d’avila', true],
  ['(', false],
  ['"', false],
])('%s finds Ana María da Silva d’Ávila: %s', (query, found) =>
  expect(matchWords(query)('Ana María da Silva d’Ávila')).toBe(found),
);
