import { text } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { formatDateFilterDayEnd, formatDateFromService } from '@core/values/dates';
import { Field } from '@forms/field';
import { lookup } from '@forms/option-list';
import { anyPhoneMask, phoneMask } from '@shared/mask/mask';
import { Column } from '@shared/table/table-column';
import { userGroups, userRoles } from '../assignment/kinds';
import { activeColumn, activeField, activeFilter, nameFilter, organizationChoice, needed } from '../common-parts';
import { Account, getGreetings } from '../data/users';

// Shared parts of the screens for partner users and internal users

const USER = 'CRUD.INTERNAL_USER';

export const noUserFilter = { name: '', username: '', active: null as string | null };

export const userFilters = (): Field<typeof noUserFilter>[] => [
  nameFilter,
  { kind: 'text', of: 'username', id: 'username-filter', label: `${USER}.TITLE` },
  activeFilter(),
];

export const accountColumns = [
  { caption: `${USER}.SHORT_NAME`, field: 'Name' },
  { caption: 'CRUD.NAME', field: 'Description' },
  { caption: `${USER}.TITLE`, field: 'LDAPUser' },
  { caption: `${USER}.EMAIL`, field: 'EMail' },
  { caption: `${USER}.PHONE`, field: 'Phone', class: 'text-nowrap' },
  { caption: `${USER}.CELLPHONE`, field: 'Phone2', class: 'text-nowrap' },
  activeColumn,
] as const satisfies Column<Account>[];

/** An account as its form holds it. */
export type Edited<A extends Account> = A & { birthday: Date | null };

export const newAccount: Edited<Account> = {
  AD_Org_ID: null,
  C_Greeting_ID: null,
  Description: '',
  EMail: '',
  Phone: '',
  Phone2: '',
  LDAPUser: '',
  Birthday: null,
  birthday: null,
  IsActive: true,
};

/** Converts a stored account for the form. Only the date of the birthday counts; its time and zone are ignored. */
export const edited = <A extends Account>(account: A): Edited<A> => ({
  ...account,
  birthday: formatDateFromService(account.Birthday?.slice(0, 10)),
});

/** The request body of an account: the whole record as it was read, except the name, which the backend creates itself. */
export function accountBody<V extends Edited<Account>>({ birthday, ...account }: V): object {
  return {
    ...account,
    Name: undefined,
    C_Greeting_ID: (account as Partial<Account>).C_Greeting_ID ?? null,
    Birthday: formatDateFilterDayEnd(birthday) || null,
  };
}

export const accountRecord = {
  key: 'AD_User_ID',
  code: 'Name',
  createButton: 'APP.SAVE',
  sameAs: ({ LDAPUser }: Account) => [text('LDAPUser', LDAPUser)],
  // Nobody can sign in with a login that was pasted with a blank.
  tidied: ({ Description, LDAPUser }: Account) => ({
    Description: Description?.trim() ?? null,
    LDAPUser: LDAPUser?.trim() ?? null,
  }),
} as const;

/** The tabs of an account. */
export const accountTabs = {
  form: { id: 'user', label: `${USER}.TITLE` },
  assignments: [
    { id: 'groups', label: `${USER}.GROUPS.TITLE`, kind: () => userGroups },
    { id: 'roles', label: `${USER}.ACCESS_ROLES.TITLE`, kind: () => userRoles },
  ],
} as const;

const greetings = lookup(getGreetings, { id: 'C_Greeting_ID', text: 'Name' });

/** The fields that both forms share: those about the person, and the box "Active", which comes last. */
export function accountFields(screen: Screen, { waitsForOrganizations = false } = {}) {
  const organization = organizationChoice(screen, 'user-organization', { waits: waitsForOrganizations });
  const greetingList = greetings(screen, { later: true, keepsRows: true });
  const person: Field<Edited<Account>>[] = [
    organization.field,
    {
      kind: 'native',
      of: 'C_Greeting_ID',
      holdsNumber: true,
      id: 'user-greeting',
      label: `${USER}.GREETING`,
      options: greetingList,
    },
    { kind: 'text', of: 'Description', id: 'user-fullname', label: `${USER}.FULL_NAME`, ...needed },
    { kind: 'email', of: 'EMail', id: 'user-email', label: `${USER}.EMAIL`, ...needed },
    { kind: 'text', of: 'Phone', id: 'user-phone', label: `${USER}.PHONE`, mask: phoneMask, ...needed },
    { kind: 'text', of: 'Phone2', id: 'user-cellphone', label: `${USER}.CELLPHONE`, mask: anyPhoneMask, ...needed },
    // Otherwise the browser would suggest the administrator's own login.
    { kind: 'text', of: 'LDAPUser', id: 'user-username', label: `${USER}.TITLE`, autocomplete: 'off', ...needed },
    { kind: 'date', of: 'birthday', id: 'user-birthday', label: `${USER}.BIRTHDAY`, past: true },
  ];
  const load = () => [organization.list, greetingList].forEach((list) => list.load());
  return { person, active: activeField('user-active'), load };
}
