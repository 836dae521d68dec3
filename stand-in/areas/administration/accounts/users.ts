/*
 * Supplies the accounts of employees and of partners' users, which are two entities with one
 * shared space of logins. Both kinds of write let `formed` settle the id and short name and check
 * the login before they save. Accounts store only the id of their partner; its name is added when
 * they are read, so it follows a renamed partner. An employee's CPF is kept in his partner's row,
 * so writing his account can also create or change a business partner.
 */
import {
  ADDRESS,
  type Area,
  breaksRule,
  type Call,
  isCustomer,
  type Make,
  noRight,
  notFound,
  people,
  type Person,
  type Row,
  t,
  users,
  type Write,
} from '../../../area';
import { checkTaxNumber, keptCustomers, partnerOf, partnerRow } from './partners';
import { sampleAddress, storedAddress } from './places';
import { setRoles } from './roles';
import { administrators, deleted, isLimited, ofOwnPartner, ownPartner, removeRows, rowOf, saved } from './rules';

const greetings = [t('Mr.', 'Sr.', 'Sr.'), t('Ms.', 'Sra.', 'Sra.'), 'Dr.', 'Prof.'].map((Name, i) => ({
  C_Greeting_ID: 1000001 + i,
  Name,
}));

/** Shortens a name to its first and last word. */
function shortName(fullName: string): string {
  // "Carla de Souza Lima" becomes "Carla Lima". A name of one word stays as it is, because `rest`
  // is then empty.
  const [first, ...rest] = fullName.trim().split(/\s+/);
  return [first, ...rest.slice(-1)].join(' ');
}

type Owner = Pick<Person, 'id' | 'login' | 'name' | 'email' | 'phone' | 'phone2'>;

/**
 * Months from 1 to 9 need the fixed 0 in front, and days from 10 to 28 have two digits and exist
 * in each month, so the birthday is a valid date.
 */
const account = ({ chance, int, pick }: Make, who: Owner): Row => ({
  AD_User_ID: who.id,
  Name: shortName(who.name),
  Description: who.name,
  AD_Org_ID: 0,
  C_Greeting_ID: chance(0.5) ? pick(greetings).C_Greeting_ID : null,
  EMail: who.email,
  Phone: who.phone ?? `(11) 5550-${int(1000, 9999)}`,
  Phone2: who.phone2 ?? `(11) 95550-${int(1000, 9999)}`,
  LDAPUser: who.login,
  Birthday: chance(0.7) ? `${int(1960, 2003)}-0${int(1, 9)}-${int(10, 28)}T00:00:00Z` : null,
  IsActive: true,
  NotificationType: 'E',
});

const internalRows = (make: Make): Row[] =>
  users.map((employee, i) => ({
    ...account(make, employee),
    AD_Org_ID: employee.organization.id,
    IsActive: employee.active,
    C_BPartner_ID: partnerOf(employee),
    C_BPartner_Location: i % 5 === 4 ? null : sampleAddress(make, 2_100_000 + i, i, employee.organization.city),
  }));

/** The partners' users beside the sample users; together they are 1,200. */
export const furtherUsers = () =>
  Array.from({ length: 1197 }, (_, i) => ({ id: 1_100_000 + i, active: i % 13 !== 12 }));

function partnerUserRows(make: Make): Row[] {
  const known = people.filter(isCustomer).map((who) => ({ ...account(make, who), C_BPartner_ID: who.partner }));
  const others = furtherUsers().map(({ id, active }, i) => {
    const name = make.personName();
    // NFD splits a letter from its accent, and the pattern then removes the accents and everything
    // from the first space on. "João Silva" at position 0 becomes "joao.1". The number keeps
    // logins with the same first name apart.
    const login = `${name
      .normalize('NFD')
      .replace(/\p{M}| .*/gu, '')
      .toLowerCase()}.${i + 1}`;
    const who = { id, login, name, email: `${login}@customer.example.com`, phone: null, phone2: null };
    return { ...account(make, who), C_BPartner_ID: keptCustomers[i % 60].id, IsActive: active };
  });
  return [...known, ...others];
}

/** Adds the current name of their business partner to the accounts, and with `whole` the partner as a record. */
function withPartners(rows: Row[], { store }: Call, { whole = false } = {}): Row[] {
  const partners = new Map(store.rows('BusinessPartners').map((row) => [row['C_BPartner_ID'], row]));
  return rows.map((row) => {
    // An account without a partner, or whose partner isn't found, gets null for both the name and
    // the record.
    const { C_BPartner_ID, Name = null, LBR_CPF } = partners.get(row['C_BPartner_ID']) ?? {};
    const partner = C_BPartner_ID ? { C_BPartner_ID, Name, LBR_CPF } : null;
    return { ...row, BPartner_Name: Name, ...(whole && { C_BPartner: partner }) };
  });
}

/**
 * Returns the internal users that the caller may see. A customer's administrator finds only himself, and only by his key: from
 * this the portal learns which partner is his.
 */
function internalUsersFor(rows: Row[], call: Call): Row[] {
  if (!isLimited(call)) return withPartners(rows, call, { whole: true });
  // The row is taken from BusinessPartnerUsers, since a customer's administrator has no account
  // among the employees. A request without a key gives an empty list.
  const own = call.key['AD_User_ID'] === call.user.id && rowOf(call, 'BusinessPartnerUsers', call.user.id);
  return withPartners(own ? [own] : [], call, { whole: true });
}

const loginTaken = t('This login is taken.', 'Este login já está em uso.', 'Este usuario ya está en uso.');
const ownAccount = t(
  'You can’t delete your own account.',
  'Você não pode excluir sua própria conta.',
  'No puede eliminar su propia cuenta.',
);

/** Checks the login of an account, and returns what the backend itself decides when it is stored: the id and the short name. */
function formed(call: Call, entity: string): Row {
  const { body, key, store } = call;
  const id = key['AD_User_ID'] ?? store.newId();
  // A key means an update, and the id has to exist in this very entity. The id of a partner's user
  // is refused under InternalUsers.
  if ('AD_User_ID' in key && !rowOf(call, entity, id)) throw notFound(`${entity} ${id}`);
  const login = String(body['LDAPUser']).trim().toLowerCase();
  const accounts = [...store.rows('InternalUsers'), ...store.rows('BusinessPartnerUsers')];
  // The account's own row is skipped, so that it can be stored again with the same login.
  if (accounts.some((row) => row['AD_User_ID'] !== id && row['LDAPUser'].trim().toLowerCase() === login))
    throw breaksRule(loginTaken);
  return { AD_User_ID: id, Name: shortName(String(body['Description'])) };
}

/**
 * `Name` isn't asked for, because `formed` makes it from `Description`.
 */
const required = ['AD_Org_ID', 'Description', 'EMail', 'Phone', 'Phone2', 'LDAPUser'];

const writePartnerUser: Write = {
  required: ['C_BPartner_ID', ...required],
  run: (call, save) => {
    const partner = call.body['C_BPartner_ID'];
    // This holds for updates as well, so a customer's administrator can't move an account to
    // another partner.
    if (isLimited(call) && partner !== ownPartner(call)) throw noRight('put an account under another partner');
    if (!rowOf(call, 'BusinessPartners', partner)) throw notFound(`BusinessPartners ${partner}`);
    return saved(save(formed(call, 'BusinessPartnerUsers')));
  },
};

/**
 * Stores the account of an employee. His CPF is kept by a business partner of his own. That is created with a new account, and
 * for an old one without a partner as soon as it gets a CPF.
 */
const writeInternalUser: Write = {
  by: ['admin'],
  required,
  run: (call, save) => {
    const { body, store } = call;
    const own = formed(call, 'InternalUsers');
    const before = rowOf(call, 'InternalUsers', own['AD_User_ID']);
    const number = body['C_BPartner']?.LBR_CPF ?? '';
    let partner = rowOf(call, 'BusinessPartners', before?.['C_BPartner_ID']);
    if (number) checkTaxNumber(call, 'LBR_CPF', number, partner?.['C_BPartner_ID']);
    const address = body['C_BPartner_Location'] ? storedAddress(call, body['C_BPartner_Location']) : null;
    // The checks that can refuse come before this step, because the new partner goes straight into
    // the stored rows and would stay there after a refusal. A new account gets a partner even
    // without a CPF, while an old one without either stays without.
    if (!partner && (number || !before)) {
      partner = partnerRow(store.newId(), body['Description'], { IsEmployee: true, AD_Org_ID: body['AD_Org_ID'] });
      store.rows('BusinessPartners').push(partner);
    }
    // `partner` is the stored row itself, so this changes it without a `save`. An empty number
    // clears the CPF.
    if (partner) partner['LBR_CPF'] = number;
    return saved(save({ ...own, C_BPartner_ID: partner?.['C_BPartner_ID'] ?? null, C_BPartner_Location: address }));
  },
};

const removeAccount: Write['run'] = (call, remove) => {
  const id = call.key['AD_User_ID'];
  if (id === call.user.id) throw breaksRule(ownAccount);
  remove();
  // The links go before `setRoles`, which reads the remaining grants and so leaves the person
  // without roles. An employee's business partner is kept.
  for (const links of ['RoleUsers', 'UserGroupUsers']) removeRows(call, links, (row) => row['AD_User_ID'] === id);
  setRoles(call, id);
  return deleted();
};

export const area: Area = {
  system: {
    Greetings: { key: 'C_Greeting_ID', read: administrators, rows: greetings },
    InternalUsers: {
      key: 'AD_User_ID',
      read: administrators,
      rows: internalRows,
      list: internalUsersFor,
      create: writeInternalUser,
      update: writeInternalUser,
      remove: { by: ['admin'], run: removeAccount },
    },
    BusinessPartnerUsers: {
      key: 'AD_User_ID',
      read: administrators,
      rows: partnerUserRows,
      list: (rows, call) => withPartners(ofOwnPartner(rows, call), call),
      create: writePartnerUser,
      update: writePartnerUser,
      remove: { run: removeAccount },
    },
  },
  menu: [
    {
      folder: 'Administration',
      place: -4,
      title: t('Partner users', 'Usuários de parceiros', 'Usuarios de socios'),
      route: ADDRESS.partnerUsers,
      icon: 'fas fa-address-book',
      roles: administrators,
    },
    {
      folder: 'Administration',
      place: -3,
      title: t('Internal users', 'Usuários internos', 'Usuarios internos'),
      route: ADDRESS.internalUsers,
      icon: 'fas fa-id-badge',
      roles: ['admin'],
    },
  ],
};
