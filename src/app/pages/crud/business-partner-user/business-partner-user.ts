/*
 * Sets up the list of business partners' users and the form for one of them. A single list of
 * partners serves the filter, the name column and the form. What the signed-in user may choose in
 * the form depends on the check of his own partner: with a reach of 'all' he picks any partner
 * listed, otherwise the field is locked.
 */
import { computed } from '@angular/core';
import { mapRead } from '@core/backend/read';
import { lookup, OptionList } from '@forms/option-list';
import { ListDefinition } from '@lists/definition';
import { usualHits } from '@lists/list';
import { RecordDefinition, Register } from '@lists/register';
import {
  accountBody,
  accountColumns,
  accountFields,
  accountRecord,
  accountTabs,
  edited,
  Edited,
  newAccount,
  noUserFilter,
  userFilters,
} from '../account/account';
import { pagedList, partOf } from '../common-parts';
import { getPartners, Partner } from '../data/partners';
import { Account, getPartnerUsers, PartnerUser } from '../data/users';
import { OwnPartner } from '../own-partner';
import type { TabbedRegister } from '../record-tabs.component';

/**
 * The cast widens the type, so that the filter can later hold the id of a partner as text.
 */
const start = { partner: null as string | null, ...noUserFilter };
type PartnerUsers = Register<typeof start, PartnerUser, Edited<PartnerUser>>;

const PARTNER = 'CRUD.BUSINESS_PARTNER.TITLE';

/** Partners of employees are left out, because their users are managed on the screen for internal users. */
const partnersWithUsers = lookup(() => mapRead(getPartners(), (rows) => rows.filter((row) => !row.IsEmployee)), {
  id: 'C_BPartner_ID',
  text: 'Name',
});

/**
 * The rows contain just the id of their partner, so the list waits for the partners to show names.
 * An id that isn't among them gives an empty text.
 */
const partnerUsers = (partners: OptionList<Partner>): ListDefinition<typeof start, PartnerUser> => ({
  ...pagedList,
  start,
  fields: [
    { kind: 'native', of: 'partner', id: 'bpartner-filter', label: PARTNER, options: partners },
    ...userFilters(),
  ],
  waitsFor: [partners],
  request: getPartnerUsers,
  columns: [
    { caption: PARTNER, field: 'C_BPartner_ID', text: (row) => partners.textOf(row.C_BPartner_ID) ?? '' },
    ...accountColumns,
  ],
  sort: { by: 'server', field: 'Name', order: 'asc' },
  pages: { by: 'server', hits: usualHits },
});

function partnerUser(
  register: PartnerUsers,
  partners: OptionList<Partner>,
): RecordDefinition<PartnerUser, Edited<PartnerUser>> {
  const { screen } = register.list;
  const account = accountFields(screen, { waitsForOrganizations: true });
  account.load();
  // A new account gets the administrator's own partner; a stored one keeps the partner it has.
  const ownPartner: OwnPartner = new OwnPartner(screen, () => {
    // The form may have been started before the partner was known. A stored account must not be
    // changed here, hence the test.
    if (register.purpose() === 'create') register.form.set({ C_BPartner_ID: fixedPartner() });
  });
  // A reach of 3 gives 3. With 'all', 'none' or an unfinished check the result is null, and the
  // required field stays empty.
  const fixedPartner = () => {
    const reach = ownPartner.reach();
    return typeof reach === 'number' ? reach : null;
  };
  // The options are put together anew so that the field also counts as loading while the partner
  // is being checked.
  const { rows, id, text } = partners;
  const loading = computed(() => partners.loading() || ownPartner.checking());
  return {
    ...accountRecord,
    entity: 'BusinessPartnerUsers',
    caption: 'CRUD.BUSINESS_PARTNER_USER.TITLE',
    // A function, so that a form opened later gets the partner known by then.
    start: () => ({ C_BPartner_ID: fixedPartner(), ...newAccount }),
    sections: [
      {
        legend: 'SYSTEM.GENERAL',
        fields: [
          {
            kind: 'native',
            of: 'C_BPartner_ID',
            holdsNumber: true,
            id: 'user-bpartner',
            label: PARTNER,
            options: { rows, id, text, loading },
            required: true,
            // This also locks the field while the reach is unknown, so nobody can choose a partner
            // before the check allows it.
            locked: () => ownPartner.reach() !== 'all',
            checkedWhenLocked: true,
          },
          ...partOf<Edited<Account>, Edited<PartnerUser>>(account.person),
          account.active,
        ],
      },
    ],
    fromRecord: (record: PartnerUser) => edited(record),
    created: accountBody,
    changed: accountBody,
    // Opening a record doesn't wait for any of these; the fields follow when the answers arrive.
    opened: () => {
      partners.load();
      account.load();
      void ownPartner.check();
    },
  };
}

export const partnerUserRegister = (): PartnerUsers =>
  new Register(({ screen }) => {
    const partners = partnersWithUsers(screen, { keepsRows: true });
    // `record` is a function because the form needs the register that is still being built here.
    return { ...partnerUsers(partners), record: (register) => partnerUser(register, partners) };
  });

/**
 * `create` is handed over without being called, so no register or request exists until a screen
 * asks for it.
 */
export const partnerUserScreen: TabbedRegister<typeof start, PartnerUser, Edited<PartnerUser>> = {
  create: partnerUserRegister,
  ...accountTabs,
};
