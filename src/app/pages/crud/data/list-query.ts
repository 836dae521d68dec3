import { bare, Clause, filter, orderBy } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Page, pageOptions } from '@lists/page';

/** Value of the filter "Active": a boolean, or the text that its select returns. */
export type Active = boolean | string | null;

export const isActive = (active: Active | undefined): Clause => bare('IsActive', active);

/** Requests a list of the framework's records with their total number: a single page, or all of them. */
export const listOf = <T>(entity: string, conditions: Clause[], page?: Page): Read<T[]> => ({
  entity,
  system: 'system',
  query: [
    '$count=true',
    ...(page ? pageOptions(page, 'rows') : []),
    ...filter(conditions),
    ...orderBy(page?.sort, page?.order),
  ],
});
