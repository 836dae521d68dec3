import { expect, it } from 'vitest';
import { Category } from '@lookups/ticket-categories';
import { NOWHERE } from './category-path';
import { demandsOf, Details, environmentsFor } from './demands';

const category = (id: string): Category => ({ id, level: 0, description: '', aspId: '', guid: '', parent: null });
const path = (codes: string) => Object.assign([...NOWHERE], codes.split(' ').filter(Boolean).map(category));
const offered = (levels: number) => NOWHERE.map((_, i) => (i < levels ? [category('any')] : []));

it.each<[type: string, codes: string, offered: number, required: string, Details]>([
  ['ZN01', '', 1, '1', 'full'],
  ['ZP01', 'A B', 4, '1 2', 'full'],
  ['ZR01', '', 1, '1', 'none'],
  ['ZR01', 'ZREQ_MELHORIA', 2, '1 2', 'short'],
  ['ZR01', 'OTHER', 3, '1 2', 'none'],
  ['ZU01', '', 1, '1', 'none'],
  ['ZU01', 'Z_GAR', 1, '1', 'full'],
  ['ZU01', 'Z_AMS', 2, '1 2', 'none'],
  ['ZU01', 'Z_AMS Z_AMS_1', 3, '1 2 3', 'full'],
  ['ZU01', 'Z_AMS Z_AMS_3', 2, '1 2', 'full'],
  ['ZU01', 'Z_AMS Z_AMS_2', 3, '1 2 3', 'none'],
  ['ZU01', 'Z_AMS Z_AMS_2 Z_AMS_2_1', 5, '1 2 3 4', 'none'],
  ['ZU01', 'Z_AMS Z_AMS_2 Z_AMS_2_2', 4, '1 2 3 4', 'short'],
  ['ZU01', 'OTHER Z_AMS_1', 3, '1 2', 'none'],
  ['ZN04', 'A B C D E', 5, '1 2 3 4 5', 'none'],
  ['ZI01', 'A B C', 4, '1 2', 'none'],
  ['', '', 0, '', 'none'],
])('%s with "%s" asks for levels "%4$s" and %5$s details', (type, codes, levels, required, details) => {
  const demands = demandsOf(type || undefined, path(codes), offered(levels));
  expect(demands.required.flatMap((needed, i) => (needed ? [i + 1] : [])).join(' ')).toBe(required);
  expect(demands.details).toBe(details);
});

it.each([
  ['ZU01', '1', ['2', '3']],
  ['ZU01', '2', ['1', '2', '3']],
  ['ZR01', '1', ['1', '2', '3']],
  [undefined, undefined, ['1', '2', '3']],
])('%s with priority %s can concern the environments %o', (type, priority, ids) =>
  expect(environmentsFor(type, priority)).toEqual(ids),
);
