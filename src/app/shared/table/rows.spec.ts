/*
 * Pins down how the table orders, searches and places its rows, mostly by calling the plain
 * functions with small literal rows and comparing the outcome. The order cases wrap bare values
 * into one-field rows and unwrap them again, so each case reads as a list before and after. Search
 * is checked on two levels: the functions alone, and a `TableView` built from signals, which needs
 * TestBed for its `CellTexts`. The last test chains its calls, as each placement starts from the
 * result of the one before.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { cellText } from './cell';
import { CellTexts } from './cell-texts.service';
import { placeRows } from './row-places';
import { matcher, searchRows } from './search';
import { sortByPath, sortRows } from './sort';
import { Column, SortOrder } from './table-column';
import { TableSettings } from './table-settings';
import { TableState } from './table-state';
import { TableView } from './table-view';

const column = (type?: Column<unknown>['type']): Column<{ v: unknown }> => ({ field: 'v', type });
const values = (rows: readonly { v?: unknown }[]) => rows.map(({ v }) => v);

describe('order of a column', () => {
  // Amounts and dates keep empty rows last in both directions, while texts reverse them too: null
  // leads ascending and '' ends descending. Zero counts as empty for amounts, so null and 0 tie
  // and stay in the order given.
  it.each<[string, Column<{ v: unknown }>, SortOrder, unknown[], unknown[]]>([
    ['texts by their characters', column(), 'asc', ['b', 'Zeta', null, 'alpha'], [null, 'Zeta', 'alpha', 'b']],
    ['the reverse', column(), 'desc', ['b', '', 'Zeta', 'alpha'], ['b', 'alpha', 'Zeta', '']],
    ['amounts by value', column('number'), 'asc', [10, null, '9.5', 0, -3, 100], [-3, '9.5', 10, 100, null, 0]],
    ['amounts, empty ones last', column('number'), 'desc', ['', 10, '9', 'n/a', 100], [100, 10, '9', '', 'n/a']],
    [
      'dates of the backend',
      column('date'),
      'desc',
      ['2024-01-02', '', '2024-03-01T10:00:00Z'],
      ['2024-03-01T10:00:00Z', '2024-01-02', ''],
    ],
    [
      'icons by their words',
      column(),
      'asc',
      [{ title: 'Late' }, { title: 'Done' }],
      [{ title: 'Done' }, { title: 'Late' }],
    ],
  ])('%s', (_, by, order, given, sorted) =>
    expect(
      values(
        sortRows(
          given.map((v) => ({ v })),
          by,
          order,
        ),
      ),
    ).toEqual(sorted),
  );

  it('follows the value, whatever the cells say', () => {
    const names: Record<string, string> = { 1: 'b', 2: 'a' };
    const by: Column<{ v: number }> = { field: 'v', text: ({ v }) => names[v] };
    // The cells would read "b" for 1 and "a" for 2, so only an order by value gives 1, 2. With
    // `sortBy` returning those names, 2 comes first.
    expect(values(sortRows([{ v: 2 }, { v: 1 }], by, 'asc'))).toEqual([1, 2]);
    expect(values(sortRows([{ v: 1 }, { v: 2 }], { ...by, sortBy: ({ v }) => names[v] }, 'asc'))).toEqual([2, 1]);
  });
});

it.each<[SortOrder, unknown[]]>([
  ['asc', ['alpha', 'Beta', 'beta', null, undefined]],
  ['desc', [undefined, null, 'Beta', 'beta', 'alpha']],
])('a path sorts without regard to case, %s', (order, sorted) => {
  // Reading `a.v` from a null `a` gives undefined, so that row counts as lacking the field, unlike
  // the one whose `v` is null. "Beta" and "beta" tie and keep this order in both directions.
  const rows = [{ a: { v: 'Beta' } }, { a: { v: 'alpha' } }, { a: null }, { a: { v: null } }, { a: { v: 'beta' } }];
  expect(sortByPath(rows, 'a.v', order).map(({ a }) => a?.v)).toEqual(sorted);
});

describe('search', () => {
  const rows = [
    { id: 1, name: 'axb', state: [{ icon: 'fas fa-check', title: 'Solved' }] },
    { id: 2, name: 'a.b (new)', other: 'Stock <minimum after posting' },
  ];
  const found = (list: readonly { id: number }[]) => list.map(({ id }) => id);

  // "2 A.b" matches across two fields, because id and name are joined by a blank.
  it.each([
    ['a.B', [2]],
    ['(', [2]],
    ['2 A.b', [2]],
    ['solved', [1]],
    // CSS classes of icons must not be found.
    ['fas', []],
    ['minimum', [2]],
    ['', [1, 2]],
  ])('for "%s" as it is', (term, ids) => expect(found(searchRows(rows, term))).toEqual(ids));

  // "(" is no valid regular expression, so only the literal search can find it. "2" finds nothing,
  // as the id is not searched here.
  it.each([
    ['a.b', [1, 2]],
    ['^a.b$', [1]],
    ['(', [2]],
    ['2', []],
  ])('for "%s" as a pattern, in one field', (term, ids) =>
    expect(found(rows.filter(({ name }) => matcher(term, true)(name)))).toEqual(ids),
  );
});

it.each([
  [' 4711 ', true],
  ['1,234', true],
  ['1234.5', true],
  ['R$ 12', false],
  ['strong', false],
  // Readers see single blanks, whatever the backend has sent.
  ['ana lima', true],
  ['Ana  Lima', true],
])('a table finds "%s" in a row: %s, whether or not a column shows it', (term, found) => {
  // `number` has no column, yet must be found. "1,234" occurs in no raw field, only in the
  // formatted amount, whereas "1234.5" is the raw value.
  const row = { name: 'Ana  Lima', number: '4711', amount: 1234.5, note: '<strong>Late</strong>' };
  const state = new TableState<typeof row>();
  state.searchText.set(term);
  const view = new TableView(
    {
      rows: signal([row]),
      settings: signal<TableSettings<typeof row>>({
        columns: [{ field: 'name' }, { field: 'amount', type: 'money' }, { field: 'note', type: 'html' }],
      }),
      state: signal(state),
      loaded: signal(null),
      asCards: signal(false),
    },
    TestBed.inject(CellTexts),
  );
  // If the view gave no test, the result would be undefined, which fails the cases expecting false
  // as well.
  expect(view.matches()?.(row)).toBe(found);
});

it('the words of a cell leave out its looks', () =>
  expect(cellText([{ icon: 'fas fa-star', title: 'Good' }, { text: 'by Ana', class: 'x' }, { icon: 'dot' }])).toBe(
    'Good by Ana',
  ));

it('rows that come take the places of those that go', () => {
  // Rows are recognised by identity, so the same objects have to be passed to all three calls.
  const [a, b, c, d, e] = ['a', 'b', 'c', 'd', 'e'].map((name) => ({ name }));
  const first = placeRows([a, b, c]);
  const second = placeRows([d, c, e], first);
  const third = placeRows([a, b, c, d], second);
  const places = ({ places: all, rows }: typeof first) => rows.map((row) => all.get(row));
  // In the second call a and b free 0 and 1, which d and e take, while c keeps 2. In the third
  // only e goes, so a gets its 1 and b the unused number 3.
  expect([first, second, third].map(places)).toEqual([
    [0, 1, 2],
    [0, 2, 1],
    [1, 3, 2, 0],
  ]);
});
