/*
 * Merges three states of a record: as it was opened, as the user left it and as it is stored now,
 * plus what lost attempts sent. The cases go from single values through nested parts to lists with
 * keys, and end with the address fields that move as one.
 */
import { expect, it } from 'vitest';
import { onNewest } from './on-newest';

const known = { name: 'Ana', phone: '1', at: { city: 'Lima', street: null as string | null }, tags: ['a'] };
const rows = [
  { id: 1, city: 'Lima' },
  { id: 2, city: 'Rome' },
];

// After the label come his changes, the newest ones, the expected ones and those of each lost
// attempt. A lost attempt counts only if the newest value equals what it sent: with 2 sent and 2
// stored his old 1 returns, but with 3 stored the 3 stays.
it.each<[string, object, object, object, ...sent: object[]]>([
  ['what he left alone', {}, { name: 'Eva', tags: ['b'] }, { name: 'Eva', tags: ['b'] }],
  ['what he has changed', { phone: '2' }, { name: 'Eva' }, { name: 'Eva', phone: '2' }],
  ['what both have changed', { phone: '2' }, { phone: '3' }, { phone: '2' }],
  ['what he has emptied', { phone: null }, { phone: '3' }, { phone: null }],
  [
    'a part of a part',
    { at: { city: 'Lima', street: 'A' } },
    { at: { city: 'Rome', street: null } },
    { at: { city: 'Rome', street: 'A' } },
  ],
  ['a part that is new to both', { more: 1 }, { other: 2 }, { more: 1, other: 2 }],
  [
    'what both have added, with the keys that it has got',
    { at: { city: 'Lima', street: 'A' }, owner: { name: 'Bo', pet: { name: null } } },
    { owner: { id: 4, name: 'Cy', pet: { id: 5, name: 'Rex' } } },
    { at: { city: 'Lima', street: 'A' }, owner: { id: 4, name: 'Bo', pet: { id: 5, name: null } } },
  ],
  ['what he changed in a lost attempt and put back', {}, { phone: '2' }, { phone: '1' }, { phone: '2' }],
  [
    'what he put back although the backend has written it in its own way',
    {},
    { name: 'A\r\nB', phone: '2024-01-05T00:00:00Z', tags: null },
    {},
    { name: 'A\nB', phone: '2024-01-05T00:00:00.000Z', tags: '' },
  ],
  ['what he put back after two lost attempts', {}, { phone: '2' }, { phone: '1' }, { phone: '2' }, { phone: '3' }],
  ['what others have changed since an attempt that he took back', {}, { phone: '3' }, { phone: '3' }, { phone: '2' }],
])('keeps %s', (_, his, newest, expected, ...sent) => {
  // Each state is `known` plus its changes, so `{}` means that nothing differs.
  const [mine, now, ...tried] = [his, newest, ...sent].map((change) => ({ ...known, ...change }) as typeof known);
  expect(onNewest(known, mine, now, { sent: tried })).toEqual({
    ...known,
    ...expected,
  });
});

it('keeps the rows that a colleague has added or changed, and leaves out those that one of them has removed', () => {
  const [lima, rome] = rows;
  const [porto, added] = [
    { id: 3, city: 'Porto' },
    { id: undefined as unknown as number, city: 'Quito' },
  ];
  const keyOf = (row: { id: number }) => row.id;
  const changed = { ...rome, city: 'Roma' };
  // Lima is gone from the newest rows and stays out, Porto is new there and comes in, and Quito
  // has no key yet, so it goes to the end.
  expect(onNewest(rows, [lima, changed, added], [rome, porto], { keyOf })).toEqual([changed, porto, added]);
  // Row 2 is missing from the known rows, so his version is taken whole.
  expect(onNewest([lima], [lima, changed], rows, { keyOf })).toEqual([lima, changed]);
  expect(onNewest(rows, [lima], [{ ...lima, city: 'Cusco' }, rome], { keyOf })).toEqual([{ ...lima, city: 'Cusco' }]);
  const tried = { ...lima, city: 'Ica' };
  expect(onNewest([lima], [lima], [tried], { keyOf, sent: [[tried]] })).toEqual([lima]);
});

it('takes a city together with its state', () => {
  const place = (state: number, city: number) => ({ C_Country_ID: 1, C_Region_ID: state, C_City: { C_City_ID: city } });
  const [known, his, newest] = [place(2, 20), place(2, 21), place(3, 30)].map((at) => ({ ...at, Postal: '1' }));
  // Merged field by field, this would pair his city 21 with the newest state 3, since he changed
  // only the city.
  expect(onNewest(known, his, { ...newest, Postal: '7' })).toEqual({ ...his, Postal: '7' });
  expect(onNewest(known, { ...known, Postal: '7' }, newest)).toEqual({ ...newest, Postal: '7' });
  expect(onNewest(known, known, his, { sent: [his] }), 'put back after a lost attempt').toEqual(known);
  expect(onNewest(known, known, newest, { sent: [his] }), 'put back, but never stored').toEqual(newest);
});
