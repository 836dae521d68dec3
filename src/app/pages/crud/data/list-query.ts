import { bare, Clause, filter, orderBy, skip, top } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Page } from '@lists/page';

/** Value of the filter "Active": a boolean, or the text that its select returns. */
export type Active = boolean | string | null;

export const isActive = (active: Active | undefined): Clause => bare('IsActive', active);

/** Requests a list of the framework's records with their total number: a single page, or all of them. */
export const listOf = <T>(entity: string, conditions: Clause[], page?: Page): Read<T[]> => ({
  entity,
  system: 'system',
  query: [
    '$count=true',
    ...top(page?.hits || null),
    ...skip(page && (page.page - 1) * page.hits),
    ...filter(conditions),
    ...orderBy(page?.sort, page?.order),
  ],
});
