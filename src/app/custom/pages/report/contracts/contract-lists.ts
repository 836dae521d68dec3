/*
 * Provides the option lists and select fields that reports on contracts have in common. The
 * business partners are read from the backend and given a combined text for display, while the
 * other lists name an entity or a column of codes. The two field functions take their options from
 * the caller, so each report decides which list stands behind them.
 */
import { filter, orderBy } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { joined } from '@core/values/lists';
import { SelectField } from '@forms/field';
import { entityList, lookup, Options } from '@forms/option-list';
import { codes } from '@lookups/references';

// Lists and fields that several reports on contracts share.

export const getBusinessPartner = (): Read<{ C_BPartner_ID: number; Name: string; Value: string }[]> => ({
  entity: 'C_BPartner',
  query: [
    ...filter('IsEmployee eq false', 'IsVendor eq true', 'IsCustomer eq true'),
    '$select=C_BPartner_ID,Name,Value',
    ...orderBy('Name'),
  ],
});

/**
 * Adds Display to each partner, because the lookup shows a single member as text: Value "100" and
 * Name "Sample" give "100 - Sample".
 */
export const businessPartners = lookup(
  () =>
    mapRead(getBusinessPartner(), (rows) =>
      rows.map((row) => ({ ...row, Display: joined(' - ', row.Value, row.Name) })),
    ),
  { id: 'C_BPartner_ID', text: 'Display' },
);

export const contractManagers = entityList('ReportContractListDM', 'Ad_User_ID', 'Name');

export const supplementStatuses = codes('ZV_ContractSupplement', 'DocStatus');
export const meetingStatuses = codes('ZVX_Meeting', 'ZVX_Meeting_Status');

/** The field for choosing one of the user's own contracts. */
export const contractField = (options: Options) =>
  ({
    kind: 'native',
    of: 'contract',
    id: 'select-contract',
    label: 'REPORT.OUTSOURCING.CONSUMPTION.CONTRACT',
    options,
    onlyEntry: 'locked',
  }) satisfies SelectField<{ contract: string | null }>;

export const statusField = (options: Options) =>
  ({ kind: 'native', of: 'status', id: 'select-status', label: 'APP.STATUS', options }) satisfies SelectField<{
    /**
     * The form that uses this field needs a `status` member that can be null, just as
     * contractField needs `contract`.
     */
    status: string | null;
  }>;
