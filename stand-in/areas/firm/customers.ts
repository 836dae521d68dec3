/*
 * Serves the customers and their contracts as tables, and the customers twice more as short filter
 * lists that identify them by code instead of id. All four are for staff and draw on the same two
 * arrays.
 */
import { allContracts, type Area, customers, staff } from '../../area';

/**
 * The array is copied first, because sort works in place and would reorder the shared customers.
 */
const byName = () => [...customers].sort((a, b) => a.name.localeCompare(b.name));

/** The customers and their contracts, as lists offer them. */
export const area: Area = {
  zv: {
    C_BPartner: {
      key: 'C_BPartner_ID',
      read: staff,
      rows: () =>
        customers.map(({ id, code, name, active, contracts }) => ({
          C_BPartner_ID: id,
          Value: code,
          Name: name,
          IsActive: active,
          IsEmployee: false,
          IsCustomer: true,
          // The contract reports offer only partners that are both customer and vendor.
          IsVendor: contracts.length > 0,
        })),
    },
    ZV_Contract: {
      key: 'ZV_Contract_ID',
      read: staff,
      rows: () => allContracts.map(({ id, partner }) => ({ ZV_Contract_ID: id, C_BPartner_ID: partner.id })),
    },
    CostumerFilterService: {
      read: staff,
      rows: () => byName().map(({ code, name }) => ({ customerId: code, customerName: name })),
    },
    FilterParentClients: {
      read: staff,
      // Only customers at the top of a group remain, those whose parent is null.
      rows: () =>
        byName()
          .filter(({ parent }) => parent === null)
          .map(({ code, name }) => ({ CODE: code, NAME: name })),
    },
  },
};
