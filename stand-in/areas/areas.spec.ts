// @vitest-environment node
import { expect, it } from 'vitest';
import { type Area, folders, type RoleName, roles } from '../area';
import { Store } from '../engine/store';
import { areas } from '.';

/**
 * An area may lack `system`, `zv` or both, as one with nothing but a menu does, hence the empty
 * defaults. The segment is kept because a table is looked up by segment and name.
 */
const entities = Object.values(areas).flatMap(({ system = {}, zv = {} }) => [
  ...Object.entries(system).map(([name, entity]) => ({ segment: 'system', name, entity })),
  ...Object.entries(zv).map(([name, entity]) => ({ segment: 'zv', name, entity })),
]);

it('makes the same rows for the same seed, whoever asks first', () => {
  // Both stores get the same fixed day, so that a change of date between the two calls can't make
  // their rows differ.
  const today = new Date(2024, 0, 1);
  const [first, second] = [new Store(areas, 7, today), new Store(areas, 7, today)];
  const rows = (store: Store, list: typeof entities) =>
    new Map(list.map(({ segment, name }) => [`${segment}/${name}`, JSON.stringify(store.table(segment, name)!.rows)]));
  const expected = rows(first, entities);
  // The second store is asked in reverse order. Rows that depended on which tables were made
  // before them would differ here.
  for (const [name, json] of rows(second, [...entities].reverse())) expect(json, name).toBe(expected.get(name));
});

it('gives each row that can be changed a key of its own', () => {
  const store = new Store(areas, 1);
  const writable = entities.filter(({ entity }) => entity.update || entity.remove);
  // Several key fields are joined to one text. Three rows with only two different keys give a set
  // of size 2, which is less than 3, so the entity is reported.
  const repeated = writable.filter(({ segment, name }) => {
    const { keys, rows } = store.table(segment, name)!;
    return new Set(rows.map((row) => keys.map((key) => row[key]).join())).size < rows.length;
  });
  expect(repeated.map(({ name }) => name)).toEqual([]);
});

it("doesn't start with an entity that is declared twice, or with rows of one that is not", () => {
  // Returns a function because `toThrow` has to make the call itself to catch the error of the
  // constructor.
  const start = (mine: Area) => () => new Store({ ...areas, mine }, 1);
  expect(start({ zv: { AD_User: {} } })).toThrow('zv/AD_User is declared twice');
  expect(start({ zv: { Users: { rowsOf: 'AD_Users' } } })).toThrow('"AD_Users", which no area declares');
});

// The collapsed sidebar shows nothing but these icons.
it.each(Object.keys(roles) as RoleName[])('gives no two neighbours in the menu of %s the same icon', (role) => {
  // An entry without `roles` counts as visible to the role being tested.
  const entries = new Store(areas, 1).menu.filter((entry) => !entry.hidden && (entry.roles ?? [role]).includes(role));
  // Entries of a nested folder are replaced by that folder, and the set keeps it once, at the
  // place of its first entry.
  const firstLevel = new Set(entries.map((entry) => (entry.folder.includes('/') ? folders[entry.folder] : entry)));
  const icons = [...firstLevel].map(({ icon }) => icon);
  expect(icons.filter((icon, index) => icon === icons[index - 1])).toEqual([]);
});
