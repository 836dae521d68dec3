/*
 * Offers sales representatives, read in order of their names, and sales types as option lists that
 * show names and use ids as values.
 */
import { orderBy } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { entityList, lookup } from '@forms/option-list';

export const getSalesRepresentative = (): Read<{ ID: number; Name: string }[]> => ({
  entity: 'SalesRepresentative',
  query: orderBy('Name'),
});

export const salesRepresentatives = lookup(getSalesRepresentative, { id: 'ID', text: 'Name' });

export const salesTypes = entityList('ZV_SalesType', 'ZV_SalesType_ID', 'Name');
