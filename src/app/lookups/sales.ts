import { filter } from '@core/backend/query';
import { Read } from '@core/backend/read';

export const getSalesRepresentative = (): Read => ({ entity: 'SalesRepresentative', query: ['$orderby=Name'] });

/** The business units of the types that have a flag set, as the only row's `ZV_BusinessUnit`. */
export const getBusinessUnits = (flag = 'ZV_IsRevenue'): Read => ({
  entity: 'ZV_BusinessUnitType',
  query: [
    ...filter(`${flag} eq true`),
    '$expand=ZV_BusinessUnit($orderby=Name;$select=ZV_BusinessUnit_ID,Name)',
    '$select=ZV_BusinessUnit',
  ],
});
