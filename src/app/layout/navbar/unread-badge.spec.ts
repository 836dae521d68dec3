import { expect, it } from 'vitest';
import { unreadBadge } from './unread-badge';

const count = (Count: number | null) => (Count === null ? null : { Table_Name: '', Count });

it.each([
  [null, null, true, ''],
  [0, 0, true, ''],
  [5, 3, true, '8'],
  [5, 3, false, '5'],
  [null, 3, false, ''],
  [99, null, true, '99'],
  [97, 3, true, '99+'],
])('%s notes and %s activities (counted: %s) show as "%s"', (notes, activities, counted, badge) =>
  expect(unreadBadge(count(notes), count(activities), counted)).toBe(badge),
);
