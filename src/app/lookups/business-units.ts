import { Read } from '@core/backend/read';

/** Business units by `CODE` and `NAME`, as the financial reports filter them. */
export const getBusinessUnits = (): Read => ({ entity: 'FilterBusinessUnits' });
/** Customers by `CODE` and `NAME`. */
export const getParentClients = (): Read => ({ entity: 'FilterParentClients' });
