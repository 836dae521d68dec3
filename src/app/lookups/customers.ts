import { tidied } from '@core/backend/read';
import { entityList } from '@forms/option-list';

/** Customers that head a group of companies. */
export const parentClients = entityList('FilterParentClients', 'CODE', 'NAME');

/** The customers of the system in which people record their hours. It pads their names with blanks. */
export const customersByCode = entityList('CostumerFilterService', 'customerId', 'customerName', tidied);

/** Each name exactly as the backend has it, since it is sent back. */
export const customersByName = entityList('CostumerFilterService', 'customerName', 'customerName');
