import { inject, InjectionToken } from '@angular/core';
import { Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { session } from '@core/storage/storage';
import { formatDateFilterDayBegin, formatDateFilterDayEnd, formatDateFromService } from '@core/values/dates';
import type { TableState } from '@shared/table/table-state';
import type { Page } from './page';

/**
 * Converts a list's search values to and from the form in which session storage keeps them while the user looks at a ticket.
 */
export interface StoredSearch<F> {
  write(asked: F): unknown;
  /** Returns null for a search of another list, as several lists share the same storage key. */
  read(stored: unknown): F | null;
}

/** The state of a list at the moment when the user opened a ticket. */
interface LeftView {
  table: TableState<any>;
  /** The page that was loaded, in lists. */
  page?: Page;
}

/**
 * State of the list that was left last, by its address. Unlike the search in session storage, it is lost when the page is
 * reloaded.
 */
const LEFT_VIEW = new InjectionToken('left view', { factory: () => new Map<string, LeftView>() });

/** Opens tickets from a list and leads back: the back button of the ticket screen opens the list's address again. */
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
    /** Returns the search that this list left behind, only once. One that another list left is dropped. */
    back(): F | null {
      const stored = session.json(key);
      session.remove(key);
      return stored === null ? null : search.read(stored);
    },
    /** Returns the table's state that belongs to the search from `back`. */
    leftView: (): LeftView | undefined => views.get(address()),
  };
}

/** How a value of the form is stored: under a field's name, or converted by functions. Null leaves its place always empty. */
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

/** Stores a search in the format of the ticket reports: an array of objects with one key each, in a fixed order. */
export function filterList<F extends object>(start: F, entries: Record<string, Entry<F>>): StoredSearch<F> {
  const keys = Object.keys(entries);
  const write = (entry: Entry<F>, form: F) =>
    entry === null ? undefined : typeof entry === 'object' ? entry.write(form) : form[entry];
  const read = (entry: Entry<F>, stored: unknown, all: Record<string, any>) =>
    entry === null ? {} : typeof entry === 'object' ? entry.read?.(stored, all) : { [entry]: stored ?? null };
  return {
    write: (form) => keys.map((key) => ({ [key]: write(entries[key], form) })),
    read: (stored) => {
      // JSON drops missing values, which leaves an empty object.
      const own = (record: unknown, i: number) => Object.keys(Object(record)).every((key) => key === keys[i]);
      if (!Array.isArray(stored) || stored.length !== keys.length || !stored.every(own)) return null;
      const all = Object.assign({}, ...stored);
      return Object.assign({}, start, ...keys.map((key) => read(entries[key], all[key], all)));
    },
  };
}
