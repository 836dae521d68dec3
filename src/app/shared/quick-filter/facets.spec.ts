/*
 * Checks how a quick filter derives the values on offer from rows and choices, and which rows its
 * selections leave. Both halves use the same rows, so changing one can shift expected counts and
 * ids in several cases.
 */
import { describe, expect, it } from 'vitest';
import { FacetChoice, facetValues, narrowRows, QuickFilterSelection } from './facets';

const rows = [
  { id: 1, kind: 'b', name: 'b', hours: 9 },
  { id: 2, kind: 'a', name: 'a', hours: '12' },
  { id: 3, kind: 'B', name: 'B', hours: null },
  { id: 4, kind: 'a', name: 'other', hours: 'abc' },
  { id: 5, kind: null, name: 'x', hours: 15 },
];
const definition = { filterName: 'Kind', filterId: 'kind', filterDescription: 'name' };

describe('values of a facet', () => {
  // Rows 2 and 4 share the value "a". The first one met supplies the name, so "other" doesn't
  // appear.
  it('stand by name with their counts; rows without one are left out', () =>
    expect(facetValues(definition, rows, []).map(({ name, count }) => `${name} ${count}`)).toEqual([
      'B 1',
      'a 2',
      'b 1',
    ]));

  it('stay on offer while they are chosen, also when no row is left', () => {
    const chosen: FacetChoice[] = [{ selector: 'kind', id: 'gone', name: 'gone' }];
    expect(facetValues(definition, [], chosen)).toEqual([{ id: 'gone', name: 'gone', count: 0, selected: true }]);
  });
});

describe('rows that selections leave', () => {
  const kinds = (logicalType: 'and' | 'or', ...filters: string[]): QuickFilterSelection => ({
    selector: 'kind',
    logicalType,
    filters,
  });
  const range = (min: number | null, max: number | null): QuickFilterSelection => ({
    selector: 'hours',
    logicalType: 'and',
    type: 'range',
    minValueSelected: min,
    maxValueSelected: max,
  });

  // Values within one facet are alternatives even under "and": "a" and "b" admit rows 1, 2 and 4,
  // then the range from 10 keeps row 2, whose '12' is read as a number. In the "or" case, the 0
  // leaves the upper end open, so row 5 joins rows 2 and 4.
  it.each<[string, QuickFilterSelection[], number[]]>([
    ['none', [], [1, 2, 3, 4, 5]],
    ['and', [kinds('and', 'a', 'b'), range(10, null)], [2]],
    // If one selection leaves no rows, the others mustn't bring any back.
    ['and, with nothing left', [kinds('and', 'gone'), range(null, 10)], []],
    ['or', [kinds('or', 'a'), { ...range(15, 0), logicalType: 'or' }], [2, 4, 5]],
    // Null counts as 0, but a text isn't a number and never matches.
    ['up to', [range(0, 10)], [1, 3]],
  ])('%s', (_, selections, ids) => expect(narrowRows(rows, selections).map(({ id }) => id)).toEqual(ids));
});
