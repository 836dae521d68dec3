import { inject, InjectionToken } from '@angular/core';
import { Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { session } from '@core/storage/storage';
import { formatDateFilterDayBegin, formatDateFilterDayEnd, formatDateFromService } from '@core/values/dates';
import type { TableState } from '@shared/table/table-state';
import type { Page } from './page';

/** A list's search as it waits in session storage for the way back from a ticket. */
export interface StoredSearch<F> {
  write(asked: F): unknown;
  /** Null for what another list has left: they share the keys. */
  read(stored: unknown): F | null;
}

/** What the user had set in a list when he opened a ticket. */
interface LeftView {
  table: TableState<any>;
  page: Page;
}

/** The view of the list that was left last, by its address. Unlike the search, it does not outlast a reload of the page. */
const LEFT_VIEW = new InjectionToken('left view', { factory: () => new Map<string, LeftView>() });

/** The way from a list to a ticket and back: the ticket display's back button opens the list's address again. */
export function ticketNavigation<F>(search: StoredSearch<F>, key: 'filters' | 'consumptionFilters' = 'filters') {
  const router = inject(Router);
  const views = inject(LEFT_VIEW);
  const address = () => router.url.split('?')[0];
  return {
    open(ticket: string, asked: F, view?: LeftView): void {
      views.clear();
      if (view) views.set(address(), view);
      session.setJson(key, search.write(asked));
      session.set('ticketNumber', ticket);
      session.set('previousPage', address());
      router.navigateByUrl(ADDRESS.ticketDisplay);
    },
    /** The search that this list left, once. What another one left is dropped. */
    back(): F | null {
      const stored = session.json(key);
      session.remove(key);
      return stored === null ? null : search.read(stored);
    },
    /** What belongs to the search that `back` has given. */
    leftView: (): LeftView | undefined => views.get(address()),
  };
}

/** How one value of the form is kept: by its name, or by functions. Null: the place is always empty. */
type Entry<F> =
  keyof F | null | { write: (form: F) => unknown; read?: (stored: any, all: Record<string, any>) => Partial<F> };

export const dayBegin = <F>(name: keyof F): Entry<F> => ({
  write: (form) => formatDateFilterDayBegin(form[name] as Date | null),
  read: (stored) => ({ [name]: formatDateFromService(stored) }) as Partial<F>,
});
export const dayEnd = <F>(name: keyof F): Entry<F> => ({
  ...(dayBegin<F>(name) as object),
  write: (form) => formatDateFilterDayEnd(form[name] as Date | null),
});

/** The form in which ticket reports keep a search: a list of records with one key each, in an order of its own. */
export function filterList<F extends object>(start: F, entries: Record<string, Entry<F>>): StoredSearch<F> {
  const keys = Object.keys(entries);
  const write = (entry: Entry<F>, form: F) =>
    entry === null ? undefined : typeof entry === 'object' ? entry.write(form) : form[entry];
  const read = (entry: Entry<F>, stored: unknown, all: Record<string, any>) =>
    entry === null ? {} : typeof entry === 'object' ? entry.read?.(stored, all) : { [entry]: stored ?? null };
  return {
    write: (form) => keys.map((key) => ({ [key]: write(entries[key], form) })),
    read: (stored) => {
      // JSON leaves an empty record where a value is missing.
      const own = (record: unknown, i: number) => Object.keys(Object(record)).every((key) => key === keys[i]);
      if (!Array.isArray(stored) || stored.length !== keys.length || !stored.every(own)) return null;
      const all = Object.assign({}, ...stored);
      return Object.assign({}, start, ...keys.map((key) => read(entries[key], all[key], all)));
    },
  };
}
