import { Read } from '@core/backend/read';
import { lookup } from '@forms/option-list';

/** Customers that head a group of companies. */
export const parentClients = lookup((): Read<{ CODE: string; NAME: string }[]> => ({ entity: 'FilterParentClients' }), {
  id: 'CODE',
  text: 'NAME',
});
