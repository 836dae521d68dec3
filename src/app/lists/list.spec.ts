/*
 * Tests the list state, its filter panel and its search against a fake backend that answers only
 * when told to. A test creates its object, looks at which requests are open, answers or fails them
 * one by one, and compares what the list and its screen then hold. The order of these steps is the
 * substance of the tests, since most of them are about what happens between a request and its
 * answer. Entity names often carry the values asked for, so that the open requests show them.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { Read } from '@core/backend/read';
import { fakeBackend } from '@core/backend/testing-backend';
import { injectScreen } from '@core/screen/screen';
import { loadInTurn, lookup, OptionList } from '@forms/option-list';
import { List } from './list';
import { pageClauses, PageRecord, pageRecord } from './page';
import { Search } from './search';

const backend = fakeBackend();
/**
 * Returns a function, as option lists and definitions expect one that makes the request, not the
 * request itself.
 */
const named = (entity: string) => (): Read<{ id: number; name: string }[]> => ({ entity });
const names = { id: 'id', text: 'name' } as const;
/**
 * An answer that arrives but carries errors. It ends up in the screen's `errors`, whereas
 * `backend.fail` ends up in `httpErrors`.
 */
const refusal = (message: string) => ({ value: null, errors: [{ message }] });

// @ts-expect-error The rows don't have this field.
export const misspelt = () => new OptionList(injectScreen(), named('Colours'), { id: 'id', text: 'Name' });

it('goes on with a chain of lists after a failure, searches when they have ended, and asks for the failed one again', async () => {
  const list = backend.create(
    () =>
      new List<object, { id: number }>(({ screen }) => {
        // With `later` the lists don't load when they are created; `loadInTurn` starts them one
        // after the other.
        const lists = ['Units', 'People'].map((entity) => lookup(named(entity), names)(screen, { later: true }));
        loadInTurn(lists);
        return {
          panel: 'open',
          start: {},
          runs: 'on open',
          waitsFor: lists,
          request: named('Rows'),
          columns: [],
          sort: { field: 'id', order: 'asc' },
        };
      }),
  );
  expect(backend.waiting()).toEqual(['Units']);
  // A refused list counts as ended too. If it didn't, the second list and the search would wait
  // forever.
  await backend.answer('Units', refusal('No units'));
  expect(backend.waiting()).toEqual(['People']);
  await backend.answer('People', { value: null });
  await backend.answer('Rows', { value: [{ id: 1 }] });
  // The error of the first list is still there after the search has been answered.
  expect([list.found()?.total, list.screen.errors()]).toEqual([1, [{ message: 'No units' }]]);

  list.panel.search();
  // Only the list that failed is asked for again. The one answered with null didn't fail, and the
  // search doesn't wait for the repeated list this time.
  expect([backend.waiting(), list.screen.errors()]).toEqual([['Units', 'Rows'], null]);
});

it('lets Search ask for a list that it needs and that has failed, and tells its error until then', async () => {
  // Assigned while the definition is built, because `cleared` and the loop below need the same
  // list that the field uses.
  let years!: OptionList<{ id: number; name: string }>;
  const list = backend.create(
    () =>
      new List<{ year: string | null }, { id: number }>(({ screen }) => ({
        panel: 'open',
        start: { year: null },
        ready: ({ year }) => !!year,
        cleared: () => {
          years.load();
          return { year: null };
        },
        fields: [
          {
            kind: 'native',
            of: 'year',
            id: 'year',
            label: 'REPORT.YEAR',
            options: (years = lookup(named('Years'), names)(screen)),
          },
        ],
        runs: 'on search',
        request: named('Rows'),
        columns: [],
      })),
  );
  const { panel, screen } = list;
  // Three ways to ask again. Each round begins with the list's request open and ends in the same
  // state, so the next way can be tried without a new setup.
  for (const ask of [() => panel.search(), () => panel.clear(), () => years.load()]) {
    expect(panel.ready()).toBe(false);
    await backend.answer('Years', refusal('No years'));
    // The form still has no year, yet the panel is ready: a failed list makes Search available, so
    // that it can ask for the list again.
    expect([panel.ready(), screen.errors()]).toEqual([true, [{ message: 'No years' }]]);
    ask();
    expect([backend.waiting(), panel.ready(), screen.errors()?.length ?? 0]).toEqual([['Years'], false, 0]);
  }
  await backend.fail('Years');
  expect(screen.httpErrors()).toHaveLength(1);
  years.load();
  expect(screen.httpErrors()).toEqual([]);
  await backend.answer('Years', { value: [{ id: 1, name: '2026' }] });
  // Now that the list is there, the definition's own rule counts again. No year is chosen, so the
  // panel isn't ready, and no search was started.
  expect([panel.ready(), backend.waiting()]).toEqual([false, []]);
});

it('asks for page 1 when the wanted page is beyond the last, once', async () => {
  const list = backend.create(
    () =>
      new List<object, { id: number }, PageRecord<'Items', { id: number }>>(() => ({
        panel: 'open',
        start: {},
        runs: 'on open',
        // Puts the paging clause into the entity name, so that the open requests tell which page
        // is wanted.
        request: (_, page) => ({ entity: `Rows(${pageClauses(page)[1]})` }),
        ...pageRecord('Items'),
        columns: [],
        sort: { field: 'id', order: 'asc' },
        pages: { by: 'server', hits: 1 },
      })),
  );
  await backend.answer('Rows', { value: [{ Count: 3, Items: [{ id: 1 }] }] });
  list.turn({ hits: 1, page: 3 });
  // Page 3 comes back empty, because only two of the three records are left. The list then asks
  // for page 1 by itself and goes on searching.
  await backend.answer('Rows(Skip eq 3)', { value: [{ Count: 2, Items: [] }] });
  expect([backend.waiting(), list.searching()]).toEqual([['Rows(Skip eq 1)'], true]);
  // Page 1 is empty as well, but it is accepted as it is. Only a page above 1 can lie beyond the
  // last, which keeps the search from repeating itself without end.
  await backend.answer('Rows', { value: [{ Count: 2, Items: null }] });
  expect([backend.waiting(), list.found()]).toMatchObject([[], { page: { page: 1 }, total: 2 }]);
});

it.each([
  ['as many rows as it asked for', '$top=2', {}, true],
  ['as many as its conditions name', '$filter=SystemId eq 1 and Top eq 2 and Skip eq 1', {}, true],
  ['fewer', '$top=3', {}, false],
  ['rows without a limit', '$select=id', {}, false],
  ['as many, and the number of all', '$top=2', { '@odata.count': 2 }, false],
  ['as many, and the number of something else', '$top=2', { '@odata.count': 1 }, true],
])('knows whether there may be more rows, when it gets %s', async (_, option, more, limited) => {
  const list = backend.create(
    () =>
      new List<object, { id: number }>(() => ({
        panel: 'open',
        start: {},
        runs: 'on open',
        request: () => ({ entity: 'Rows', query: [option] }),
        columns: [],
      })),
  );
  await backend.answer('Rows', { value: [{ id: 1 }, { id: 2 }], ...more });
  // Two rows arrive in each case. `limited` needs two things: no usable count, and as many rows as
  // the limit. So 2 rows of 2 may be cut off, and 2 of 3 are not. A count of 1 is smaller than the
  // 2 rows and is ignored, so the total is the number of rows.
  expect(list.found()).toMatchObject({ total: 2, limited });
});

it('searches for a pasted number without the blanks around it, and for an option as it is', () => {
  const list = backend.create(
    () =>
      new List<{ number: string; unit: string | null }, { id: number }>(() => ({
        panel: 'open',
        start: { number: ' 4711 ', unit: 'A ' },
        fields: [{ kind: 'text', of: 'number', id: 'number', label: 'SUPPORT.TICKET_NUMBER' }],
        runs: 'on open',
        request: ({ number, unit }) => ({ entity: `Rows(${number},${unit})` }),
        columns: [],
      })),
  );
  // Only `number` has a text field, so only its blanks are cut off. The option keeps its blank,
  // and the form keeps what was typed.
  expect([backend.waiting(), list.form.values().number]).toEqual([['Rows(4711,A )'], ' 4711 ']);
});

it('asks for the file of the rows that are shown, and for none while the panel names other ones', async () => {
  const list = backend.create(
    () =>
      new List<{ month: string; units: string[] }, { id: number }>(() => ({
        panel: 'open',
        start: { month: 'June', units: ['A', 'B'] },
        runs: 'on search',
        request: ({ month }) => ({ entity: `Rows of ${month}` }),
        columns: [],
        toolsWithoutRows: true,
        file: { of: 'form', request: ({ month }) => ({ entity: `File of ${month}` }) },
      })),
  );
  // Searches with the form as it stands, then changes it to August without searching and asks for
  // the file. It returns the open requests and the number of alerts at that point, and the number
  // of alerts once the form names June again.
  const askForAugust = async (value: object[]) => {
    list.panel.search();
    await backend.answer('Rows', { value });
    list.form.set({ month: 'August', units: [] });
    list.download();
    const [asked, told] = [backend.waiting(), list.screen.alerts().length];
    // Chosen again in another order, the units are the same.
    list.form.set({ month: 'June', units: ['B', 'A'] });
    TestBed.tick();
    return [asked, told, list.screen.alerts().length];
  };
  // A row for June is shown while the form says August, so nothing is requested and an alert tells
  // why. It goes away when the form fits the rows again.
  expect(await askForAugust([{ id: 1 }])).toEqual([[], 1, 0]);
  list.download();
  expect([backend.waiting(), list.screen.alerts()]).toEqual([['File of June'], []]);
  await backend.answer('File', { value: [] });
  // Without rows there is nothing that the file could contradict, so the form's August is used.
  expect(await askForAugust([])).toEqual([['File of August'], 0, 0]);
});

it('adds up what goes wrong in the reads of a search, and drops all of an older one', async () => {
  const screen = backend.create(injectScreen);
  // The number of the run becomes part of the name, which shows to which search an open request
  // belongs.
  const read = (entity: string, asked: number) => ({ entity: `${entity}${asked}` });
  const search = backend.create(
    () =>
      new Search(screen, (asked: number, ask) => Promise.all([ask(read('A', asked)), ask(read('B', asked))]), {
        answered: ({ asked }) => search.later(read('Picture', asked), () => undefined),
      }),
  ) as Search<number, unknown>;
  search.run(1);
  // One read is refused and the other fails. Both errors are kept, and the search ends without a
  // result.
  await backend.answer('A1', refusal('No A'));
  await backend.fail('B1');
  expect([screen.errors()?.length, screen.httpErrors().length, search.loading(), search.result()]).toEqual([
    1,
    1,
    false,
    null,
  ]);

  search.run(2);
  await backend.answer('A2', { value: 'a' });
  await backend.answer('B2', { value: 'b' });
  expect([search.result()?.asked, backend.waiting()]).toEqual([2, ['Picture2']]);
  // Two searches in a row: the reads of the third and the picture of the second are dropped, while
  // the second result stays until a newer one arrives.
  search.run(3);
  search.run(4);
  expect([search.result()?.asked, backend.waiting()]).toEqual([2, ['A4', 'B4']]);
});
