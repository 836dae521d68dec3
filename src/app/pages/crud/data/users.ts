import { bare, Clause, contains, plain } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Page } from '@lists/page';
import { Active, isActive, listOf } from './list-query';
import { PartnerLocation } from './places';

/** Fields that the accounts of partner users and internal users share. */
export interface Account {
  /** Missing in a new account. */
  AD_User_ID?: number;
  /** Created by the backend: a short form of the full name. `BPartner_Name` is the partner's name. */
  Name?: string;
  BPartner_Name?: string | null;
  AD_Org_ID: number | null;
  C_Greeting_ID: number | null;
  /** Full name of the user. */
  Description: string | null;
  EMail: string | null;
  Phone: string | null;
  /** Number of the mobile phone. */
  Phone2: string | null;
  /** Name with which the user signs in. */
  LDAPUser: string | null;
  Birthday: string | null;
  IsActive: boolean;
}

export interface PartnerUser extends Account {
  C_BPartner_ID: number | null;
}

export interface InternalUser extends Account {
  C_BPartner?: { C_BPartner_ID?: number; LBR_CPF: string | null } | null;
  C_BPartner_Location: PartnerLocation | null;
}

export interface UserFilter {
  name?: string;
  username?: string;
  active?: Active;
}

const userConditions = ({ name, username, active }: UserFilter): Clause[] => [
  contains('Name', name),
  contains('LDAPUser', username),
  isActive(active),
];

export const getPartnerUsers = (
  asked: UserFilter & { partner?: string | number | null },
  page?: Page,
): Read<PartnerUser[]> =>
  listOf('BusinessPartnerUsers', [bare('C_BPartner_ID', asked.partner), ...userConditions(asked)], page);

export const getInternalUsers = (asked: UserFilter, page?: Page): Read<InternalUser[]> =>
  listOf('InternalUsers', userConditions(asked), page);

export const getInternalUser = (id: string | null): Read<InternalUser | null> => ({
  entity: `InternalUsers(${plain(id)})`,
  system: 'system',
});

export const getGreetings = (): Read<{ C_Greeting_ID: number; Name: string }[]> => ({
  entity: 'Greetings',
  system: 'system',
});
