// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { answer, anyOf, inRecord, oneOf, people, roles, until } from '../area';
import type { Call, Entity } from './entity';
import { namedValues } from './filter';
import { serve } from './odata';
import { parseQuery, readOptions } from './query';
import { Store } from './store';

/**
 * The values are chosen to catch mistakes: 9, 10 and 100 sort differently as text, the first name
 * has a quote and an "&" that must survive the address, and "Porto" and "porto" differ only in
 * case.
 */
const cities = [
  { Id: 1, Name: "D'Ávila & Co", Size: 10, Open: true, Since: '2024-03-01T08:00:00Z', Note: null, Land: 1 },
  { Id: 2, Name: 'Porto #1', Size: 9, Open: false, Since: '2024-03-02T00:00:00Z', Note: 'x', Land: 2 },
  { Id: 3, Name: 'porto (old)', Size: 100, Open: true, Since: '2024-03-31T23:59:59Z', Note: 'y', Land: 1 },
];

const entities: Record<string, Entity> = {
  Cities: {
    key: 'Id',
    rows: cities,
    params: { Ids: oneOf('Id'), Filter_Land: anyOf('Land', 'Filter_Land'), Title: 'Name', Last: until('Since') },
    sorts: { title: 'Name', letters: (row) => row['Name'].length },
    links: { Land_Ex: (row) => ({ Id: row['Land'], Title: `Land ${row['Land']}` }) },
  },
  CityPages: { rowsOf: 'Cities', value: inRecord('Cities', () => ({ CanApprove: true })) },
  Cities_Insert: { rowsOf: 'Cities', create: { run: (_, save) => answer(null).beside({ Id: save()['Id'] }) } },
};

/**
 * Each read gets a fresh store unless a test passes its own, so rows written by one test don't
 * show up in another.
 */
const newStore = () => new Store({ test: { zv: entities } }, 1);

/**
 * The options go through the text of an address and back, so encoding and decoding are tested
 * along with the filter.
 */
function read(options: Record<string, string>, name = 'Cities', store = newStore(), method = 'GET') {
  const text = new URLSearchParams(options).toString();
  const query = parseQuery(readOptions(text));
  const call: Call = {
    store,
    user: people[0],
    role: { name: 'customer', ...roles.customer },
    language: 'en_US',
    headers: {},
    key: {},
    query,
    named: namedValues(query.filter),
    body: {},
  };
  return serve(method, store.table('zv', name)!, call);
}

const ids = (options: Record<string, string>) => read(options)['value'].map((row: { Id: number }) => row.Id);

describe('a filter', () => {
  // An upper bound at midnight UTC is expected to include that whole day, so `Since_To` with
  // 2024-03-01 finds the row of 08:00. The bound 21:00-03:00 is the same moment as midnight UTC on
  // 31 March, yet it must not include the last row. '1-3' is a list of two ids, not a range. In
  // the last case, page 2 of the order 3, 1, 2 holds only 2.
  it.each([
    ["Name eq 'D''Ávila & Co'", [1]],
    ["Title eq 'Porto #1'", [2]],
    ['Size gt 9 and Size lt 100', [1]],
    ['Open eq true and (Size eq 9 or Size eq 100)', [3]],
    ['Open eq true and Size eq 9 or Size eq 100', [3]],
    ['not (Id eq 1) and Note ne null', [2, 3]],
    ['Note eq null', [1]],
    ["contains(tolower(Name),'porto')", [2, 3]],
    ["startswith(Name,'porto (') eq true", [3]],
    ['Since ge 2024-03-02T00:00:00Z', [2, 3]],
    ["Since_From eq '2024-03-01' and Since_To eq 2024-03-30T21:00:00-03:00", [1, 2]],
    ['Since_To eq 2024-03-01T00:00:00Z', [1]],
    ['Last eq 2024-03-31T00:00:00Z', [1, 2, 3]],
    ["Filter_OrderBy eq 'title desc'", [3, 2, 1]],
    ["SortField eq 'letters' and SortDir eq 'asc'", [2, 3, 1]],
    ["Ids eq '1-3'", [1, 3]],
    ['Filter_Land eq 1 and Filter_Land eq 2', [1, 2, 3]],
    ['Filter_Size eq 9', [2]],
    ["Filter_OrderBy eq 'Size desc' and top eq 2 and skip eq 2", [2]],
  ])('%s', (filter, found) => expect(ids({ $filter: filter })).toEqual(found));

  // `toThrow` has no argument, so an error from any stage passes: from parsing, or from an unknown
  // field such as `Colour`.
  it.each([
    'Name',
    'Name eq',
    'Name eq and Size eq 1',
    "Name eq 'open",
    '(Size eq 1',
    'Size eq 1)',
    'Size is 1',
    'Colour eq 1',
    "matches(Name,'x')",
  ])('refuses "%s"', (filter) => expect(() => read({ $filter: filter })).toThrow());
});

it('sorts numbers and pages by rows', () => {
  // The order is 1, 3, 2, with open cities first and then by size. `$skip` leaves out one row, not
  // one page.
  expect(ids({ $orderby: 'Open desc,Size', $top: '2', $skip: '1' })).toEqual([3, 2]);
  expect(read({ $count: 'true', $top: '1' })['@odata.count']).toBe(3);
});

it('selects fields and shows links only when expanded', () => {
  expect(read({ $filter: 'Id eq 1' })['value'][0]).not.toHaveProperty('Land_Ex');
  // The semicolon in 'a;b' stands in quotes and must not end the inner filter. The link appears
  // although `$select` names only `Name`.
  const [row] = read({ $select: 'Name', $expand: "Land_Ex($select=Title;$filter=Title ne 'a;b')", $top: '1' })['value'];
  expect(row).toEqual({ Name: "D'Ávila & Co", Land_Ex: { Title: 'Land 1' } });
});

it('shows under one name what was written under another, as a page in a record', () => {
  // Both calls need the same store, or the second one wouldn't see the new city.
  const store = newStore();
  const { Id } = read({}, 'Cities_Insert', store, 'POST');
  // With the new city there are four rows. `Skip eq 2` means the second page here, and pages of
  // three leave only the new row on it.
  expect(read({ $filter: 'Top eq 3 and Skip eq 2' }, 'CityPages', store)['value']).toEqual([
    { Cities: [{ Id }], Count: 4, Skip: 2, Pages: 2, CanApprove: true },
  ]);
});
