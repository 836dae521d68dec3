import { Read, tidied } from '@core/backend/read';
import { lookup } from '@forms/option-list';

/** Customers that head a group of companies. */
export const parentClients = lookup((): Read<{ CODE: string; NAME: string }[]> => ({ entity: 'FilterParentClients' }), {
  id: 'CODE',
  text: 'NAME',
});

/** The customers of the system in which people record their hours. It pads their names with blanks. */
const getCustomers = (): Read<{ customerId: string; customerName: string }[]> => ({
  entity: 'CostumerFilterService',
});

export const customersByCode = lookup(() => tidied(getCustomers()), { id: 'customerId', text: 'customerName' });

/** Each name exactly as the backend has it, since it is sent back. */
export const customersByName = lookup(getCustomers, { id: 'customerName', text: 'customerName' });
