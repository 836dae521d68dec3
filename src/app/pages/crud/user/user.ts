/*
 * Defines the register of internal users and converts between the backend's record and the form. A
 * record that is read passes through `userForm`, which spreads its address into single fields and
 * formats the CPF. On saving, `userBody` puts both back into the partner and the location, for new
 * and stored users alike. List, filters and basic fields come from the shared account parts.
 */
import { Define, usualHits } from '@lists/list';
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
import { Address, addressOf, blankAddress, withAddress, withoutAddress } from '../address/address';
import { AddressFields } from '../address/address-fields';
import { pagedList, partOf } from '../common-parts';
import { PartnerLocation } from '../data/places';
import { Account, getInternalUsers, InternalUser } from '../data/users';
import { CPF } from '../tax-number';
import type { TabbedRegister } from '../record-tabs.component';

/**
 * Keeps the stored partner and location next to the typed `cpf` and address fields. The body is
 * built from both, so that keys and fields without a place in the form aren't lost.
 */
export type UserForm = Edited<InternalUser> & Address & { cpf: string | null };
type InternalUsers = Register<typeof noUserFilter, InternalUser, UserForm>;

/**
 * The partner is an object here, so a new user is sent with one even if the CPF stays empty: `{
 * LBR_CPF: '' }`.
 */
export const newUser: UserForm = {
  ...newAccount,
  ...blankAddress,
  C_BPartner: { LBR_CPF: '' },
  C_BPartner_Location: null,
  cpf: '',
};

/**
 * The stored '11144477735' is shown as '111.444.777-35'. A user without a partner gets null.
 */
export const userForm = (user: InternalUser): UserForm => ({
  ...edited(user),
  ...addressOf(user.C_BPartner_Location),
  cpf: CPF.shown(user.C_BPartner?.LBR_CPF ?? null),
});

const isBlank = (text: string | null | undefined) => !text?.trim();

/** The address to send; null if only the country is filled in, because the form preselects it. */
function addressBody(form: UserForm): PartnerLocation | null {
  const { region, city, street, number, complement, district, zipCode } = form;
  // If the name is null, the id decides whether there is a city; otherwise the name does. An id of
  // null with the name 'Itu' is a city, with the name ' ' it is none.
  const hasCity = city.Name === null ? city.C_City_ID !== null : !isBlank(city.Name);
  // Also applies to a stored address whose fields have all been emptied: null is sent for it.
  if (region === null && !hasCity && [street, number, complement, district, zipCode].every(isBlank)) return null;
  // Starts from the stored location, so that its other fields, such as `IsBillTo`, go back with
  // it.
  const entry = withAddress(form.C_BPartner_Location, form);
  return hasCity ? entry : { ...entry, C_Location: { ...entry.C_Location, C_City: null } };
}

export function userBody(form: UserForm): object {
  // Takes the fields that exist only for the form out of `user`, so that they don't end up in the
  // body.
  const { cpf, C_BPartner: partner, ...user } = withoutAddress(form);
  // Without a stored partner, an empty CPF sends null, while '111.444.777-35' creates a partner
  // with '11144477735'. A stored partner is always sent, with its other fields kept. Both
  // properties stand after the spread so that they win over values from the account.
  return {
    ...accountBody(user),
    C_BPartner: partner || !isBlank(cpf) ? { ...partner, LBR_CPF: CPF.sent(cpf) } : null,
    C_BPartner_Location: addressBody(form),
  };
}

const internalUsers: Define<typeof noUserFilter, InternalUser> = () => ({
  ...pagedList,
  start: noUserFilter,
  fields: userFilters(),
  request: getInternalUsers,
  columns: accountColumns,
  sort: { by: 'server', field: 'Description', order: 'asc' },
  pages: { by: 'server', hits: usualHits },
});

function internalUser(register: InternalUsers): RecordDefinition<InternalUser, UserForm> {
  const { screen } = register.list;
  const account = accountFields(screen);
  // Form and opening are passed as functions, because the form is built from the definition that
  // is returned below and can't be read yet.
  const address = new AddressFields(
    screen,
    () => register.form,
    () => !!register.opening(),
  );
  // Called from `opened` for a new user, who has no row, and from `arrived` for a stored one.
  const loadLists = () => {
    account.load();
    address.countries.load();
    // The list is still there when a form was open before.
    address.presetCountry();
  };
  return {
    ...accountRecord,
    entity: 'InternalUsers',
    caption: 'CRUD.INTERNAL_USER.TITLE',
    title: 'Description',
    start: newUser,
    sections: [
      {
        legend: 'SYSTEM.GENERAL',
        fields: [
          ...partOf<Edited<Account>, UserForm>(account.person),
          { ...CPF.box, of: 'cpf', id: 'user-cpf', label: 'CRUD.BUSINESS_PARTNER.CPF' },
          account.active,
        ],
      },
      {
        legend: 'CRUD.BUSINESS_PARTNER.ADDRESS.TITLE',
        fields: partOf(address.fields('user-address', { needsCountry: true })),
      },
    ],
    rules: [
      ({ cpf }) => CPF.isWrong(cpf) && { at: 'cpf', message: 'APP.FIELD_INVALID' },
      // Otherwise the address would be stored without the country that the form is about to preselect.
      ({ country }) =>
        country === null && address.countries.loading() && { at: 'country', message: 'APP.LOADING_COMBO_3' },
    ],
    fromRecord: userForm,
    created: userBody,
    changed: userBody,
    // The user's partner and address get their keys when they are first saved. A repeated save must send these keys.
    recovered: (_form, _sent, { C_BPartner, C_BPartner_Location }) => ({ C_BPartner, C_BPartner_Location }),
    // For a stored user, the lists are only loaded after his record, because that decides whether a country is preselected.
    opened: (row) => row || loadLists(),
    arrived: loadLists,
    // Cancelling doesn't load the lists again, so the country is preset from the one already
    // there.
    cancelled: () => address.presetCountry(),
  };
}

/**
 * `internalUser` gets the register itself, since the address fields need its form and its opening
 * state.
 */
export const internalUserRegister = (): InternalUsers =>
  new Register((list) => ({ ...internalUsers(list), record: internalUser }));

export const internalUserScreen: TabbedRegister<typeof noUserFilter, InternalUser, UserForm> = {
  create: internalUserRegister,
  ...accountTabs,
};
