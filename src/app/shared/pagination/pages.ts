/** The page that the user wants to see. */
export interface PageRequest {
  /** Number of rows on a page. */
  hits: number;
  /** Page number, starting at 1. */
  page: number;
}

/** The page links from left to right; null stands for an ellipsis. */
export type PageLinks = readonly (number | null)[];

export const pageCount = (rows: number, hits: number): number => (hits > 0 ? Math.ceil(rows / hits) : 0);

export const cutPage = <R>(rows: readonly R[], { hits, page }: PageRequest): readonly R[] =>
  page === 1 && rows.length <= hits ? rows : rows.slice((page - 1) * hits, page * hits);

/** The page, or the nearest one that exists. */
export const keepWithin = (page: number, pages: number): number => Math.max(1, Math.min(page, pages));

type Word = (key: 'SYSTEM.TO' | 'SYSTEM.OF') => string;

/** Text such as "101 to 200 of 250". The last page may hold nothing but a row of totals, which isn't counted. */
export function rangeText({ hits, page }: PageRequest, total: number, word: Word): string {
  const [first, last] = [(page - 1) * hits + 1, page * hits].map((place) => Math.min(place, total));
  return `${first}${word('SYSTEM.TO')}${last}${word('SYSTEM.OF')}${total}`;
}

/**
 * The links of a pager: five pages around the current one, and the first and last page, separated by an ellipsis. Up to `all`
 * pages are shown without gaps.
 */
export function pageLinks(pages: number, page: number, all: 5 | 6): PageLinks {
  // With six pages, the links around the fourth page already include all.
  if (pages <= all || (pages === 6 && page === 4)) return numbers(1, pages);
  const first = Math.min(page <= 4 ? 1 : page - 2, pages - 4);
  const before = page >= 5 ? [1, null] : [];
  const after = page <= pages - 3 ? [null, pages] : [];
  return [...before, ...numbers(first, first + 4), ...after];
}

const numbers = (from: number, to: number): number[] => Array.from({ length: to - from + 1 }, (_, i) => from + i);
