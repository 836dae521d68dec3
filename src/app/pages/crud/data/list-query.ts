import { bare, Clause, filter, orderBy } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Page, pageOptions } from '@lists/page';

/** The filter "Active": true, false, or what its select gives for them. */
export type Active = boolean | string | null;

export const isActive = (active: Active | undefined): Clause => bare('IsActive', active);

/** A counted list of the framework's records: one page in its order, or all of them. */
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
