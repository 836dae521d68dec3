import { orderBy } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { lookup } from '@forms/option-list';

export const getSalesRepresentative = (): Read<{ ID: number; Name: string }[]> => ({
  entity: 'SalesRepresentative',
  query: orderBy('Name'),
});

export const salesRepresentatives = lookup(getSalesRepresentative, { id: 'ID', text: 'Name' });

export const salesTypes = lookup(
  (): Read<{ ZV_SalesType_ID: number; Name: string }[]> => ({ entity: 'ZV_SalesType' }),
  {
    id: 'ZV_SalesType_ID',
    text: 'Name',
  },
);
