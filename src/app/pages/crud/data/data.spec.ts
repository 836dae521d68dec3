/*
 * Pins the exact query text of the reads in this folder, and the bodies that create links. Each
 * read is turned into text by textOf and compared as a whole, so the order of options and
 * conditions counts too. No request is sent.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { Page } from '@lists/page';
import { getUserGroups, getUserGroupTypes } from './groups';
import { groupsOfUser, rolesOfUser, usersOfGroup, usersOfRole } from './links';
import { getPartners } from './partners';
import { getCities, getRegions } from './places';
import { getRoles } from './roles';
import { getInternalUsers, getPartnerUsers } from './users';

/**
 * The first page of 200 rows by name, unless a case overrides it. Page 3 skips the two pages
 * before it: (3 - 1) * 200 = 400.
 */
const page = (more: Partial<Page>): Page => ({ hits: 200, page: 1, sort: 'Name', order: 'asc', ...more });

// The text 'null' adds no condition for active, but is ordinary text in a description. A name of
// blanks is dropped, while blanks around other text stay. Quotes are doubled and % is removed, so
// '%' alone still leaves a condition with empty text. Tax numbers keep only their digits: '12.345'
// is searched as '12345'.
it.each([
  [getRoles({}), 'Roles?$count=true'],
  [getRoles({ name: '  ', active: 'null' }, page({})), 'Roles?$count=true&$top=200&$skip=0&$orderby=Name asc'],
  [
    getRoles({ name: " O'Neil% ", description: 'null', active: 'false' }),
    "Roles?$count=true&$filter=contains(Name,' O''Neil ') and contains(Description,'null') and IsActive eq false",
  ],
  [
    getPartners({ code: 'ab', registration: '12.345' }),
    "BusinessPartners?$count=true&$filter=(contains(Value,'ab') or contains(toupper(Value),'ab') or contains(tolower(Value),'ab')) and (contains(LBR_CPF,'12345') or contains(LBR_CNPJ,'12345'))",
  ],
  [
    getPartners({ registration: 'abc' }, page({ page: 3, sort: ['LBR_CPF', 'LBR_CNPJ'], order: 'desc' })),
    "BusinessPartners?$count=true&$top=200&$skip=400&$filter=(contains(LBR_CPF,'') or contains(LBR_CNPJ,''))&$orderby=LBR_CPF desc,LBR_CNPJ desc",
  ],
  [
    getPartnerUsers({ partner: 7, name: 'a', username: 'b', active: true }),
    "BusinessPartnerUsers?$count=true&$filter=C_BPartner_ID eq 7 and contains(Name,'a') and contains(LDAPUser,'b') and IsActive eq true",
  ],
  [getInternalUsers({ username: '%' }), "InternalUsers?$count=true&$filter=contains(LDAPUser,'')"],
  [
    getUserGroups({ name: 'a', type: '7', admin: '5' }),
    "UserGroups?$count=true&$filter=UserGroupAdmin_ID eq 5 and UserGroupType_ID eq 7 and contains(Name,'a')",
  ],
  [
    getUserGroupTypes(),
    'UserGroupTypes?$count=true&$filter=ZV_IsApp eq true and IsActive eq true&$select=Name,ZV_UserGroupType_ID',
  ],
  [getRegions(3), 'Regions?$select=C_Region_ID,Description&$filter=C_Country_ID eq 3'],
  [getCities(3, 4), 'Cities?$select=C_City_ID,Name&$filter=C_Country_ID eq 3 and C_Region_ID eq 4'],
])('read %#', (read, query) => expect(textOf(read)).toBe(`${query} [system]`));

/**
 * Written out here instead of shared with the links' code, so that a change of these fixed fields
 * there makes the cases below fail.
 */
const membership = { UserGroupUserType: 'U', UserGroup1_ID: 0 };

// The owner is 1 and the other end 2, so exchanged ends would show in the query or the body.
it.each([
  [usersOfRole, 'RoleUsers?$filter=AD_Role_ID eq 1', { AD_Role_ID: 1, AD_User_ID: 2 }],
  [rolesOfUser, 'RoleUsers?$filter=AD_User_ID eq 1', { AD_User_ID: 1, AD_Role_ID: 2 }],
  [usersOfGroup, 'UserGroupUsers?$filter=UserGroup_ID eq 1', { ...membership, UserGroup_ID: 1, AD_User_ID: 2 }],
  [groupsOfUser, 'UserGroupUsers?$filter=AD_User_ID eq 1', { ...membership, AD_User_ID: 1, UserGroup_ID: 2 }],
])('links %#', (links, query, body) =>
  expect([textOf(links.read(1)), links.body(1, 2)]).toEqual([`${query} [system]`, body]),
);
