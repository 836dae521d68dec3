// @vitest-environment node
import { beforeEach, expect, it } from 'vitest';
import { areas } from '../..';
import { cnpj, cpf, people, Refusal, roles, type Row } from '../../../area';
import { Backend } from '../../../engine/backend';
import { toJson } from '../../../engine/texts';
import { client } from '../../../engine/tokens';

const [carla, nuno, admin, omar, marcos] = [1000201, 1000202, 1000204, 1000209, 1000211];
/**
 * Group ids count up from 1000801, so `pilots` is the fourth group, which starts without members.
 * 1000701 is the first of the roles that open no menu, and one that customers' users may have.
 */
const [aurora, administrators, pilots, keyUser] = [1000101, 1000801, 1000804, 1000701];

let backend: Backend;
beforeEach(() => void (backend = new Backend(areas, 1)));

/** Sends a request such as "PUT Roles(7)" as this sample user, and returns the answer's value or the text of the refusal. */
const as =
  (login: string) =>
  (request: string, body?: Row, options: Record<string, string> = {}) => {
    // The password and role come from the sample list, not from the backend. A login that isn't in
    // the list fails here with a TypeError instead of a refusal.
    const { password, defaultRole } = people.find((person) => person.login === login)!;
    const grant = { client_id: client.id, client_secret: client.secret, grant_type: 'password', password };
    const { access_token } = backend.tokens.grant({ ...grant, username: login });
    const headers = { authorization: `Bearer ${access_token}`, roleid: String(roles[defaultRole!].id) };
    // Only the first two parts of the split are used, so an address can't contain a space. Filters
    // such as `AD_User_ID eq 5` go into `options` instead.
    const [method, address] = request.split(' ');
    try {
      const answer = backend.answer({ method, path: `/api/odata/system/v1/${address}`, options, headers, body });
      return JSON.parse(toJson(answer, 'en_US')).value;
    } catch (refusal) {
      // A refusal comes back as a string and a record as an object, which lets the tests tell them
      // apart. Other errors are thrown on and fail the test.
      if (refusal instanceof Refusal) return refusal.message;
      throw refusal;
    }
  };
const [byAdmin, byMarcos] = [as('admin'), as('marcos')];
/**
 * Reads the record as `admin` even if `by` is somebody else, and sends it back with the new values
 * on top. So the refusal that a test sees comes from the write, not from a read that `by` may not
 * do.
 */
const change = (address: string, values: Row, by = byAdmin) =>
  by(`PUT ${address}`, { ...byAdmin(`GET ${address}`), ...values });
const grant = (AD_User_ID: number, AD_Role_ID: number) => ({ AD_User_ID, AD_Role_ID });
const member = (AD_User_ID: number, UserGroup_ID: number) => ({ UserGroupUserType: 'U', AD_User_ID, UserGroup_ID });

it('takes back every sample record as it gave it', () => {
  for (const [entity, key] of [
    ['BusinessPartners', 'C_BPartner_ID'],
    ['InternalUsers', 'AD_User_ID'],
    ['UserGroups', 'UserGroup_ID'],
  ]) {
    // A row that is written back unchanged passes the same checks as a user's change. This fails,
    // for example, if a sample row lacks a required field, has a wrong tax number or shares its
    // login with another account.
    const answers = byAdmin(`GET ${entity}`).map((row: Row) => byAdmin(`PUT ${entity}(${row[key]})`, row));
    expect(answers.filter((answer: unknown) => typeof answer === 'string')).toEqual([]);
  }
});

it('refuses what the firm’s rules forbid', () => {
  const partner = `BusinessPartners(${aurora})`;
  // Region ids are the country's id times 100 plus a position, so region 10100 belongs to country
  // 101 and can't go with country 103.
  const inColombia = { C_Location: { C_Country_ID: 103, C_Region_ID: 10100, C_City: null } };
  expect(change(partner, { Name2: '' })).toContain('required');
  expect(change(partner, { LBR_CNPJ: '11222333000180' })).toContain('is wrong');
  expect(change(partner, { LBR_CNPJ: cnpj(1000102) })).toContain('Another partner');
  expect(change(partner, { C_BPartner_Locations: [inColombia] })).toContain('lie in the country');
  expect(change(`InternalUsers(${nuno})`, { C_BPartner: { LBR_CPF: cpf(admin) } })).toContain('Another partner');
  // `carla` is a partner's user and nuno an internal one: logins are compared across both kinds of
  // account, and without regard to case.
  expect(change(`InternalUsers(${nuno})`, { LDAPUser: 'Carla' })).toContain('is taken');
  expect(byAdmin('POST RoleUsers', grant(nuno, roles.consultant.id))).toContain('already');
  expect(byAdmin('POST UserGroupUsers', member(admin, administrators))).toContain('already');
  expect(byAdmin(`DELETE ${partner}`)).toContain('users or contracts');
  expect(byAdmin(`DELETE UserGroups(${administrators})`)).toContain('administers');
  expect(byAdmin(`DELETE InternalUsers(${admin})`)).toContain('own account');
  expect(byAdmin(`DELETE RoleUsers(AD_User_ID=${admin},AD_Role_ID=${roles.admin.id})`)).toContain('are using');
});

it('holds a customer’s administrator to his own partner, and keeps all other roles out', () => {
  const seen = (entity: string, field: string) => [...new Set(byMarcos(`GET ${entity}`).map((row: Row) => row[field]))];
  expect(seen('BusinessPartners', 'C_BPartner_ID')).toEqual([aurora]);
  expect(seen('BusinessPartnerUsers', 'C_BPartner_ID')).toEqual([aurora]);
  expect(seen('RoleUsers', 'AD_User_ID')).toEqual([carla, marcos]);
  expect(seen('UserGroupUsers', 'AD_User_ID')).not.toContain(omar);
  expect([seen('InternalUsers', 'Name'), seen('Roles', 'IsActive')]).toEqual([[], [true]]);
  // The list of internal users above is empty for him, but his own key finds his account, with his
  // partner as a record.
  expect(byMarcos(`GET InternalUsers(${marcos})`).C_BPartner.C_BPartner_ID).toBe(aurora);

  const hidden = [
    byMarcos(`GET InternalUsers(${nuno})`),
    byMarcos(`GET BusinessPartnerUsers(${omar})`),
    change(`BusinessPartnerUsers(${omar})`, { C_BPartner_ID: aurora }, byMarcos),
    byMarcos(`DELETE BusinessPartnerUsers(${omar})`),
    byMarcos(`DELETE RoleUsers(AD_User_ID=${omar},AD_Role_ID=${roles.customer.id})`),
  ];
  for (const answer of hidden) expect(answer).toContain("doesn't exist");
  // These refusals name a missing right. Changing InternalUsers(nuno) is among them, although
  // reading it says that it doesn't exist, because only `admin` may write there.
  const forbidden = [
    change(`BusinessPartnerUsers(${carla})`, { C_BPartner_ID: 1000102 }, byMarcos),
    change(`BusinessPartners(${aurora})`, {}, byMarcos),
    change(`UserGroups(${pilots})`, {}, byMarcos),
    change(`InternalUsers(${nuno})`, {}, byMarcos),
    byMarcos('POST RoleUsers', grant(omar, keyUser)),
    byMarcos('POST RoleUsers', grant(carla, roles.admin.id)),
    byMarcos('POST UserGroupUsers', member(nuno, pilots)),
    as('helena')('GET BusinessPartnerUsers'),
    as('carla')('GET RoleUsers'),
  ];
  for (const answer of forbidden) expect(answer).toContain('may not');
  expect(byMarcos('POST RoleUsers', grant(carla, keyUser))).toEqual(grant(carla, keyUser));
});

it('forms names and ids, and keeps links and sign-in in step', () => {
  const typed = { C_Location: { C_Country_ID: 101, C_Region_ID: 10100, C_City: { C_City_ID: null, Name: 'Itu' } } };
  change(`BusinessPartners(${aurora})`, { Name: 'Aurora', C_BPartner_Locations: [typed] });
  // Stored addresses come first and those of the request last, so `at(-1)` is the new one. Its
  // typed city was sent with the id null and is stored with 0.
  expect(byAdmin(`GET BusinessPartners(${aurora})`).C_BPartner_Locations.at(-1).C_Location).toMatchObject({
    C_Location_ID: expect.any(Number),
    C_City: { C_City_ID: 0, Name: 'Itu' },
  });
  change(`BusinessPartnerUsers(${carla})`, { Description: 'Carla de Souza Lima' });
  expect(byAdmin(`GET BusinessPartnerUsers(${carla})`)).toMatchObject({ Name: 'Carla Lima', BPartner_Name: 'Aurora' });

  const rolesOf = (id: number) => backend.store.people.find((person) => person.id === id)!.roles;
  byAdmin('POST RoleUsers', grant(nuno, roles.analyst.id));
  byAdmin(`DELETE RoleUsers(AD_User_ID=${nuno},AD_Role_ID=${roles.consultant.id})`);
  expect(rolesOf(nuno)).toEqual(['analyst']);

  byAdmin(`DELETE BusinessPartnerUsers(${carla})`);
  // This group can be deleted because the sample groups are administered by 1000801 and 1000802,
  // so no other group depends on it.
  byAdmin('DELETE UserGroups(1000805)');
  const left = (entity: string, $filter: string) => byAdmin(`GET ${entity}`, undefined, { $filter });
  expect(left('UserGroupUsers', `AD_User_ID eq ${carla} or UserGroup_ID eq 1000805`)).toEqual([]);
  expect([left('RoleUsers', `AD_User_ID eq ${carla}`), rolesOf(carla)]).toEqual([[], []]);
});
