import { filter } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { entityList, lookup } from '@forms/option-list';

// The backend identifies business units in several ways. Choose the list whose ids the screen's request expects.

/** Business units by code, for filters of the financial reports. */
export const unitsByCode = entityList('FilterBusinessUnits', 'CODE', 'NAME');

/** Business units that earn revenue. Each has its name, and the given field as its id. */
const getRevenueUnits = <T>(field: keyof T & string) => {
  const types: Read<{ ZV_BusinessUnit: (T & { Name: string })[] }[]> = {
    entity: 'ZV_BusinessUnitType',
    query: [
      ...filter('ZV_IsRevenue eq true'),
      `$expand=ZV_BusinessUnit($orderby=Name;$select=${field},Name)`,
      '$select=ZV_BusinessUnit',
    ],
  };
  return mapRead(types, ([first]) => first?.ZV_BusinessUnit);
};

export const revenueUnits = lookup(() => getRevenueUnits<{ ZV_BusinessUnit_ID: number }>('ZV_BusinessUnit_ID'), {
  id: 'ZV_BusinessUnit_ID',
  text: 'Name',
});

export const revenueUnitsByValue = lookup(() => getRevenueUnits<{ Value: string }>('Value'), {
  id: 'Value',
  text: 'Name',
});
