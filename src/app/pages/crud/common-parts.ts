import { signal } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { Field } from '@forms/field';
import { lookup, Options, someOf, yesOrNo } from '@forms/option-list';
import { getOrganizations } from '@lookups/organizations';

// What the screens of partners, accounts, roles and groups have in common.

/** They show their first page at once, under a folded panel, and offer it as the table's own file. */
export const pagedList = {
  panel: 'collapsed',
  runs: 'on open',
  none: 'APP.MESSAGES.NO_RESULTS_FOUND',
  file: {},
} as const;

/** A text that has to be more than blanks. */
export const needed = { required: true, noBlanks: true } as const;

/** Fields that know only a part of a form's values, as fields of the whole form. */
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

export const activeField = (id: string, { wide = false } = {}): Field<{ IsActive: boolean }> => ({
  kind: 'check',
  of: 'IsActive',
  id,
  label: 'CRUD.ACTIVE',
  wide,
});

const organizations = lookup(getOrganizations, { id: 'AD_Org_ID', text: 'tradingName' });
const allOrganizations = { AD_Org_ID: 0, tradingName: '*', identificationCode: '' };

/** The organization of a record, and the list that it is chosen from. "*" stands for all, and needs no list. */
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
