/*
 * Checks what the pager of a table view says once the user has searched, filtered or sorted:
 * whether rows of other pages are left out, and how many rows the quick filter leaves. Each case
 * changes a new state, builds a view from it and the same three rows, and compares two members of
 * the pager.
 */
import { inject, signal } from '@angular/core';
import { expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { CellTexts } from './cell-texts.service';
import { LoadedPage, TableSettings } from './table-settings';
import { TableState } from './table-state';
import { TableView } from './table-view';

interface Ticket {
  id: number;
  state: string;
}

const backend = fakeBackend();
/**
 * Rows 2 and 3 are open, so the quick filter below leaves two of three, or one where row 3 counts
 * as a total.
 */
const rows: readonly Ticket[] = [1, 2, 3].map((id) => ({ id, state: id > 1 ? 'Open' : 'Closed' }));
const search = ({ searchText }: TableState<Ticket>) => searchText.set('Open');
const narrow = ({ facets }: TableState<Ticket>) =>
  facets.choices.set([{ selector: 'state', id: 'Open', name: 'Open' }]);
const sort = ({ order }: TableState<Ticket>) => order.set({ column: 0, order: 'desc' });
const byServer = { pages: { by: 'server' } } as const;

// The number is the total that the backend reports, the pair the expected `partial` and
// `filterCount`. With server paging, 5 rows at 3 a page make two pages, so a filter there gives no
// count.
it.each<
  [string, (state: TableState<Ticket>) => void, Partial<TableSettings<Ticket>>, number, [boolean, number | null]]
>([
  ['a search on one of several pages', search, byServer, 5, [true, null]],
  ['a quick filter there', narrow, byServer, 5, [true, null]],
  ['an order there', sort, byServer, 5, [true, null]],
  ['nothing of that', () => undefined, byServer, 5, [false, null]],
  ['a quick filter on the only page', narrow, byServer, 3, [false, 2]],
  ['a quick filter on rows that are all here', narrow, { pages: { hits: 1 } }, 3, [false, 2]],
  ['a quick filter that leaves a row of totals', narrow, { isTotal: ({ id }) => id === 3 }, 2, [false, 1]],
  ['a search that only sees the page', search, { pages: { hits: 1 } }, 3, [true, null]],
  ['a search in all pages', search, { pages: { hits: 1 }, search: { allPages: true } }, 3, [false, null]],
])('%s tells whether rows of other pages are left out', (_, choose, more, total, told) => {
  const state = new TableState<Ticket>();
  choose(state);
  const settings: TableSettings<Ticket> = {
    columns: [{ field: 'id' }, { field: 'state' }],
    facets: ['state'],
    ...more,
  };
  const loaded: LoadedPage = { hits: 3, page: 1, sort: 'id', order: 'asc', total };
  // The view is built in this callback because `inject` needs an injection context.
  const view = backend.create(
    () =>
      new TableView<Ticket>(
        {
          rows: signal(rows),
          settings: signal(settings),
          state: signal(state),
          loaded: signal(loaded),
          asCards: signal(false),
        },
        inject(CellTexts),
      ),
  );
  const { partial, filterCount } = view.pager();
  expect([partial, filterCount]).toEqual(told);
});
