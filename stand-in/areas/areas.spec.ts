// @vitest-environment node
import { expect, it } from 'vitest';
import { Store } from '../engine/store';
import { areas } from '.';

const entities = Object.values(areas).flatMap(({ system = {}, zv = {} }) => [
  ...Object.entries(system).map(([name, entity]) => ({ segment: 'system', name, entity })),
  ...Object.entries(zv).map(([name, entity]) => ({ segment: 'zv', name, entity })),
]);

it('makes the same rows for the same seed, whoever asks first', () => {
  const today = new Date(2024, 1, 29);
  const [first, second] = [new Store(areas, 7, today), new Store(areas, 7, today)];
  const rows = (store: Store, list: typeof entities) =>
    new Map(list.map(({ segment, name }) => [`${segment}/${name}`, JSON.stringify(store.table(segment, name)!.rows)]));
  const expected = rows(first, entities);
  for (const [name, json] of rows(second, [...entities].reverse())) expect(json, name).toBe(expected.get(name));
}, 30_000);

it('gives each row that can be changed a key of its own', () => {
  const store = new Store(areas, 1);
  const writable = entities.filter(({ entity }) => entity.update || entity.remove);
  const repeated = writable.filter(({ segment, name }) => {
    const { keys, rows } = store.table(segment, name)!;
    return new Set(rows.map((row) => keys.map((key) => row[key]).join())).size < rows.length;
  });
  expect(repeated.map(({ name }) => name)).toEqual([]);
});
