import { bare, Clause } from '@core/backend/query';
import type { Read } from '@core/backend/read';
import type { SortKey } from '@shared/table/table-column';

export type Order = 'asc' | 'desc';

/** Which page of the rows to request, and in which order. Only lists that the backend pages or sorts use it. */
export interface Page {
  hits: number;
  /** Page number, starting at 1. */
  page: number;
  /** The field to sort by, or several where a column sorts by several. */
  sort: SortKey;
  order: Order;
}

/** What `$skip` means for an entity: the number of rows before the page, or the number of the page, counted from 0 or 1. */
export type SkipCounts = 'rows' | 'pages from 0' | 'pages from 1';

/**
 * Creates the query options `$top` and `$skip` for a page: `...pageOptions(page, 'pages from 0')`. Entities differ in what
 * `$skip` means; with the wrong kind, all pages but the first show wrong rows.
 */
export function pageOptions({ hits, page }: Pick<Page, 'hits' | 'page'>, skipCounts: SkipCounts): string[] {
  const skipped = { rows: (page - 1) * hits, 'pages from 0': page - 1, 'pages from 1': page }[skipCounts];
  return [`$top=${hits}`, `$skip=${skipped}`];
}

/** The greatest number of rows that a request asks for, as an option or among its conditions; infinite without one. */
export const limitOf = ({ query = [] }: Pick<Read, 'query'>): number =>
  Number(/\btop(?:=| eq )(\d+)/i.exec(query.join(' '))?.[1] ?? Infinity);

/**
 * How many of the firm's reports answer: a single record with the rows of the page under the name N, and the number of all rows
 * as `Count`.
 */
export type PageRecord<N extends string, R, More = unknown> = ({ Count: number } & Record<N, R[] | null> & More)[];

/**
 * The conditions by which those reports are asked for a page. They are part of the filter, and `Skip` is the page's number
 * (from 1), not a number of rows. Some entities have the two names in lower case.
 */
export const pageClauses = (
  { hits, page }: Pick<Page, 'hits' | 'page'>,
  [top, skip]: ['top', 'skip'] | ['Top', 'Skip'] = ['Top', 'Skip'],
): Clause[] => [bare(top, hits), bare(skip, page)];

/** For a list whose answer is a `PageRecord`, provides its `rows` and `total`: `...pageRecord('Items')`. */
export const pageRecord = <N extends string>(name: N) => ({
  rows: <R>([record]: PageRecord<N, R>): R[] | null | undefined => record?.[name],
  total: ([record]: { Count: number }[]): number | undefined => record?.Count,
});
