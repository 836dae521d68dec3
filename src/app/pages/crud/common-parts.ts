import { signal } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { CheckField, Field } from '@forms/field';
import { lookup, Options, someOf, yesOrNo } from '@forms/option-list';
import { getOrganizations } from '@lookups/organizations';

// Shared parts of the screens for partners, accounts, roles and groups

/** Settings of their lists: they load the first page at once, under a collapsed filter panel, and can export the table. */
export const pagedList = {
  panel: 'collapsed',
  runs: 'on open',
  none: 'APP.MESSAGES.NO_RESULTS_FOUND',
  file: {},
  searchWhileLoading: true,
} as const;

/** For a required text, where blanks alone don't count. */
export const needed = { required: true, noBlanks: true } as const;

/** Converts the type of fields that only know part of a form's values, so that they can be used in the whole form. */
export const partOf = <Part, V extends Part>(fields: readonly Field<Part>[]) => fields as unknown as Field<V>[];

export const nameFilter: Field<{ name: string }> = { kind: 'text', of: 'name', id: 'name-filter', label: 'CRUD.NAME' };

export const activeFilter = (): Field<{ active: string | null }> => ({
  kind: 'native',
  of: 'active',
  id: 'active-filter',
  label: 'CRUD.ACTIVE',
  options: yesOrNo(),
  unsorted: true,
});

export const activeColumn = { caption: 'CRUD.ACTIVE', field: 'IsActive', type: 'yes/no' } as const;

export const activeField = (id: string): CheckField<{ IsActive: boolean }> => ({
  kind: 'check',
  of: 'IsActive',
  id,
  label: 'CRUD.ACTIVE',
});

const organizations = lookup(getOrganizations, { id: 'AD_Org_ID', text: 'tradingName' });
const allOrganizations = { AD_Org_ID: 0, tradingName: '*', identificationCode: '' };

/**
 * The field for a record's organization, with its list. The option "*" stands for all organizations and doesn't need the list.
 */
export function organizationChoice(screen: Screen, id: string, { waits = false } = {}) {
  const list = organizations(screen, { later: true, keepsRows: true });
  const offered = someOf(list, (rows) => [allOrganizations, ...rows.filter(({ AD_Org_ID }) => AD_Org_ID !== 0)]);
  const options: Options = waits ? offered : { ...offered, loading: signal(false) };
  const field: Field<{ AD_Org_ID: number | null }> = {
    kind: 'native',
    of: 'AD_Org_ID',
    holdsNumber: true,
    id,
    label: 'CRUD.BUSINESS_PARTNER.ORGANIZATION',
    options,
    required: true,
  };
  return { list, field };
}
