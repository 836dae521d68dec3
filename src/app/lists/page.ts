import { bare, Clause } from '@core/backend/query';
import type { SortKey } from '@shared/table/table-column';

export type Order = 'asc' | 'desc';

/** Which page of the rows, and in which order. Only requests of lists that the backend pages or sorts use it. */
export interface Page {
  hits: number;
  /** From 1. */
  page: number;
  /** A field, or several where a column sorts by several. */
  sort: SortKey;
  order: Order;
}

/** How many of the firm's reports answer: one record that holds the page's rows under the name N, and the count of all. */
export type PageRecord<N extends string, R, More = unknown> = ({ Count: number } & Record<N, R[] | null> & More)[];

/** How those reports are asked for a page: inside the filter, and with its number from 1 as `Skip`. */
export const pageClauses = ({ hits, page }: Pick<Page, 'hits' | 'page'>): Clause[] => [
  bare('Top', hits),
  bare('Skip', page),
];

/** The `rows` and `total` of a list whose answer is a page record: `...pageRecord('Items')`. */
export const pageRecord = <N extends string>(name: N) => ({
  rows: <R>([record]: PageRecord<N, R>): R[] | null | undefined => record?.[name],
  total: ([record]: { Count: number }[]): number | undefined => record?.Count,
});
