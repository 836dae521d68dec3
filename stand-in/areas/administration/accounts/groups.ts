/*
 * Supplies user groups, their types and their memberships, with sample rows and the rules for
 * changing them. The starting members are matched to the groups by position, so the special
 * groups, the sample rows and the member lists have to keep the same order. Creating and deleting
 * run their checks first and touch the store only afterwards, through the `save` or `remove` that
 * they are given. Deleting a group also deletes its memberships, so that none points to a group
 * that is gone.
 */
import {
  ADDRESS,
  type Area,
  breaksRule,
  type Make,
  notFound,
  phrase,
  type Row,
  t,
  users,
  type Write,
} from '../../../area';
import { administrators, checkLink, deleted, inUse, ofOwnUsers, removeRows, rowOf, saved } from './rules';
import { furtherUsers } from './users';

/** The types of groups. The last one is not for the app. */
const types = [
  t('Support team', 'Equipe de suporte', 'Equipo de soporte'),
  t('Approvers', 'Aprovadores', 'Aprobadores'),
  t('Mailing list', 'Lista de e-mail', 'Lista de correo'),
  t('Batch jobs', 'Rotinas em lote', 'Procesos por lotes'),
].map((Name, i) => ({ ZV_UserGroupType_ID: 1000001 + i, Name, ZV_IsApp: i < 3, IsActive: true }));

const firstId = 1000801;

/**
 * The first four groups show special cases: the first administers most others, the second is inactive but still administers
 * some, the third has 300 members and the fourth none.
 */
const special = [
  t('Administrators', 'Administradores', 'Administradores'),
  t('Former administrators', 'Antigos administradores', 'Antiguos administradores'),
  t('Newsletter', 'Boletim', 'Boletín'),
  t('Pilot users', 'Usuários-piloto', 'Usuarios piloto'),
];
/**
 * Nine subjects at four sites make 36 groups. With the four special ones there are 40, from GRP-01
 * to GRP-40.
 */
const subjects = [
  t('Billing', 'Faturamento', 'Facturación'),
  t('Databases', 'Bancos de dados', 'Bases de datos'),
  t('Logistics', 'Logística', 'Logística'),
  t('Networks', 'Redes', 'Redes'),
  t('Payroll', 'Folha de pagamento', 'Nómina'),
  t('Purchasing', 'Compras', 'Compras'),
  t('Taxes', 'Impostos', 'Impuestos'),
  t('Travel', 'Viagens', 'Viajes'),
  t('Web stores', 'Lojas virtuais', 'Tiendas virtuales'),
];
const sites = ['São Paulo', 'Bogotá', 'Porto Alegre', 'Brisvale'];
const keptFor = t('Kept for', 'Mantido para', 'Mantenido para');
const help = t(
  'Ask the administrators before you add somebody.',
  'Consulte os administradores antes de incluir alguém.',
  'Consulte a los administradores antes de añadir a alguien.',
);

/**
 * Builds new rows on each call, in a fixed order that `memberRows` relies on. For ordinary groups,
 * adding `Math.floor(i / 4)` shifts the type by one from subject to subject: positions 4 to 7 get
 * the types 1, 2, 3, 0 and positions 8 to 11 get 2, 3, 0, 1. Without it, a site would have the
 * same type for each subject. Position 5 is administered by the second group, and position 11 is
 * inactive.
 */
const groupRows = (): Row[] =>
  [...special, ...subjects.flatMap((subject) => sites.map((site) => phrase`${subject} ${site}`))].map((Name, i) => ({
    UserGroup_ID: firstId + i,
    Value: `GRP-${String(i + 1).padStart(2, '0')}`,
    Name,
    Description: phrase`${keptFor} ${Name}`,
    Help: i % 6 ? null : help,
    UserGroupType_ID: types[i < 4 ? [1, 1, 2, 2][i] : (i + Math.floor(i / 4)) % 4].ZV_UserGroupType_ID,
    UserGroupAdmin_ID: i % 10 === 5 ? firstId + 1 : firstId,
    IsActive: i !== 1 && i % 12 !== 11,
    AD_Org_ID: 0,
  }));

/**
 * Creates the members that the groups have on the first day. It doesn't read the stored groups and users, because these may
 * have changed before somebody first asks for members.
 */
function memberRows({ int }: Make): Row[] {
  const staff = users.filter(({ active }) => active);
  const first = [staff.find(({ login }) => login === 'admin')!, users.find(({ active }) => !active)!];
  const members = [
    first,
    staff.slice(0, 2),
    furtherUsers()
      .filter(({ active }) => active)
      .slice(0, 300),
    [],
  ];
  // The first four groups take their prepared lists. The fourth list is empty but not null, so
  // `??` keeps it and that group has no members. Each later group takes a run of active employees
  // that starts at its own position, for example from the fifth employee for position 4, and gets
  // fewer if the list ends sooner.
  return groupRows()
    .flatMap(({ UserGroup_ID }, i) =>
      (members[i] ?? staff.slice(i, i + int(2, 9))).map(({ id }) => ({ UserGroup_ID, AD_User_ID: id })),
    )
    .map((link, i) => ({ UserGroupUser_ID: 3_000_000 + i, UserGroupUserType: 'U', UserGroup1_ID: 0, ...link }));
}

const administersOthers = t(
  'A group that administers another one can’t be deleted.',
  'Um grupo que administra outro não pode ser excluído.',
  'Un grupo que administra otro no se puede eliminar.',
);

const write: Write = {
  by: ['admin'],
  required: ['Name', 'Description', 'UserGroupType_ID', 'UserGroupAdmin_ID'],
  run: (call, save) => {
    const { UserGroupType_ID: type, UserGroupAdmin_ID: admin, Value: code } = call.body;
    if (!rowOf(call, 'UserGroupTypes', type)) throw notFound(`UserGroupTypes ${type}`);
    if (!rowOf(call, 'UserGroups', admin)) throw notFound(`UserGroups ${admin}`);
    // An update keeps the id from the key, and a new group gets a fresh one. As the administering
    // group was looked up before, a new group can't name itself, while a stored one can.
    const id = call.key['UserGroup_ID'] ?? call.store.newId();
    return saved(save({ UserGroup_ID: id, Value: code || `GRP-${id}` }));
  },
};

export const area: Area = {
  system: {
    UserGroupTypes: { key: 'ZV_UserGroupType_ID', read: administrators, rows: types },
    UserGroups: {
      key: 'UserGroup_ID',
      read: administrators,
      rows: groupRows,
      list: inUse,
      create: write,
      update: write,
      remove: {
        by: ['admin'],
        run: (call, remove) => {
          const id = call.key['UserGroup_ID'];
          // The group itself is left out, because a group may be its own administrator, as the
          // first one is. That alone doesn't prevent its deletion.
          const others = call.store.rows('UserGroups').filter((row) => row['UserGroup_ID'] !== id);
          if (others.some((row) => row['UserGroupAdmin_ID'] === id)) throw breaksRule(administersOthers);
          remove();
          removeRows(call, 'UserGroupUsers', (row) => row['UserGroup_ID'] === id);
          return deleted();
        },
      },
    },
    UserGroupUsers: {
      key: 'UserGroupUser_ID',
      read: administrators,
      rows: memberRows,
      list: ofOwnUsers,
      create: {
        required: ['UserGroupUserType', 'UserGroup_ID', 'AD_User_ID'],
        run: (call, save) => {
          // This has to come before `save`, as it refuses a second membership of the same user in
          // the same group.
          checkLink(call, 'UserGroupUsers', 'UserGroups');
          return saved(save({ UserGroupUser_ID: call.store.newId() }));
        },
      },
      remove: {
        run: (_, remove) => {
          remove();
          return deleted();
        },
      },
    },
  },
  menu: [
    {
      folder: 'Administration',
      place: -1,
      title: t('User groups', 'Grupos de usuários', 'Grupos de usuarios'),
      route: ADDRESS.userGroups,
      icon: 'fas fa-users',
      roles: administrators,
    },
  ],
};
