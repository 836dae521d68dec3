/*
 * Registers ticket rows, process types without their icons, and categories as plain lookups, and
 * works out the contracts for reports from the signed-in user.
 */
import { type Area, ignored, type Row } from '../area';
import { categories, contractReference, contractsOf, processTypes, ticketRows } from '../tickets';

/** Tickets and the lists that the ticket desks and the ticket reports choose from. */
export const tickets: Area = {
  system: {
    Supports: { key: 'Guid', rows: ticketRows },
    SupportAuthorizationChecks: {
      key: 'Type',
      rows: processTypes.map(({ icon: _, ...type }): Row => type),
      params: { Filter_ACTVT: ignored },
    },
    SupportCategories: { key: 'Type', rows: categories, params: { Transaction: ignored } },
  },
  zv: {
    ReportContracts: {
      // Ignores stored rows. Ids go through contractReference, the form that tickets carry in
      // Contract_ID. Without active contracts, the single row holds an empty list.
      value: (_, { user }) => {
        const own = contractsOf(user).filter(({ active }) => active);
        return [{ Lt_Contracts: own.map(({ id, name }) => ({ Contract_ID: contractReference(id), Title: name })) }];
      },
    },
  },
};
