import { expect, it } from 'vitest';
import { countedTabs } from './counted-tabs';

const row = (Count: number | null) => (Count === null ? null : { Table_Name: '', Count });

it.each([
  [25, 3, true, 'notes 25, workflow 3'],
  [25, 3, false, 'notes 25'],
  [0, null, true, 'notes 0'],
  [null, 3, true, 'workflow 3'],
  [null, 3, false, ''],
  [null, null, true, ''],
])('%s notes and %s activities, workflow allowed: %s, give the tabs "%s"', (notes, activities, allowed, tabs) =>
  expect(
    countedTabs(row(notes), row(activities), allowed)
      .map(({ tab, count }) => `${tab} ${count}`)
      .join(', '),
  ).toBe(tabs),
);
