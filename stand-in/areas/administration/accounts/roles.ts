/*
 * Supplies the access roles and their grants to users, and keeps the roles for sign-in in line
 * with the grants. The rows of RoleUsers are the source: after a grant is added or removed, the
 * person's roles are worked out from them again. So the stored rows have to change before
 * `setRoles` is called.
 */
import {
  ADDRESS,
  type Area,
  breaksRule,
  type Call,
  noRight,
  people,
  phrase,
  roleById,
  type RoleName,
  roles,
  type Row,
  staff,
  t,
} from '../../../area';
import { administrators, checkLink, deleted, inUse, isLimited, ofOwnUsers, rowOf, saved } from './rules';

/** Roles that can be granted, but open no menu in the stand-in. The first five are for customers' users. */
const furtherRoles = [
  t('Key user', 'Usuário-chave', 'Usuario clave'),
  t('Estimate approver', 'Aprovador de estimativas', 'Aprobador de estimaciones'),
  t('Invoice reader', 'Leitor de faturas', 'Lector de facturas'),
  t('Report reader', 'Leitor de relatórios', 'Lector de informes'),
  t('Old help desk', 'Antigo help desk', 'Antigua mesa de ayuda'),
  t('Accountant', 'Contador', 'Contador'),
  t('Auditor', 'Auditor', 'Auditor'),
  t('Buyer', 'Comprador', 'Comprador'),
  t('Recruiter', 'Recrutador', 'Reclutador'),
  t('Trainee', 'Estagiário', 'Practicante'),
  t('Travel desk', 'Central de viagens', 'Oficina de viajes'),
  t('Sales assistant', 'Assistente de vendas', 'Asistente de ventas'),
  t('Payroll clerk', 'Analista de folha', 'Analista de nómina'),
  t('on-call engineer', 'engenheiro de plantão', 'ingeniero de guardia'),
  t('Migration team', 'Equipe de migração', 'Equipo de migración'),
];

const forStaff = t('for the firm’s staff', 'para a equipe da empresa', 'para el personal de la empresa');
const forCustomers = t('for customers’ users', 'para usuários de clientes', 'para usuarios de clientes');

const role = (id: number, name: unknown, ofStaff: boolean, active = true): Row => ({
  AD_Role_ID: id,
  Name: name,
  Description: phrase`${name}, ${ofStaff ? forStaff : forCustomers}`,
  IsActive: active,
  OfStaff_Ex: ofStaff,
});

/** Updates the roles with which a sample user can sign in. Call it after a role was granted to him or taken from him. */
export function setRoles({ store }: Call, user: unknown): void {
  // Accounts without an entry in `people` have no roles to update. For the others, the list is
  // rebuilt from the stored grants, so a repeated call does no harm. A granted role that
  // `roleById` doesn't find adds nothing, because `flatMap` drops the empty array. A default role
  // that is no longer granted becomes null.
  const person = store.people.find(({ id }) => id === user);
  if (!person) return;
  const grants = store.rows('RoleUsers').filter((row) => row['AD_User_ID'] === user);
  person.roles = grants.flatMap((row) => roleById(row['AD_Role_ID'])?.name ?? []);
  if (person.defaultRole && !person.roles.includes(person.defaultRole)) person.defaultRole = null;
}

const roleInUse = t(
  'You can’t take from yourself the role that you are using.',
  'Você não pode retirar de si o perfil que está usando.',
  'No puede quitarse el perfil que está usando.',
);

export const area: Area = {
  system: {
    Roles: {
      key: 'AD_Role_ID',
      read: administrators,
      // The further roles get the ids 1000701 to 1000715. Every fifth is inactive: 1000705,
      // 1000710 and 1000715.
      rows: () => [
        ...Object.entries(roles).map(([name, { id, title }]) => role(id, title, staff.includes(name as RoleName))),
        ...furtherRoles.map((name, i) => role(1000701 + i, name, i >= 5, i % 5 !== 4)),
      ],
      list: inUse,
    },
    RoleUsers: {
      key: ['AD_User_ID', 'AD_Role_ID'],
      read: administrators,
      rows: () =>
        people.flatMap((who) => who.roles.map((name) => ({ AD_User_ID: who.id, AD_Role_ID: roles[name].id }))),
      list: ofOwnUsers,
      create: {
        required: ['AD_User_ID', 'AD_Role_ID'],
        run: (call, save) => {
          checkLink(call, 'RoleUsers', 'Roles');
          // `checkLink` lets a customer's administrator choose any active role, including those of
          // the staff, so they are refused here, before anything is saved.
          if (isLimited(call) && rowOf(call, 'Roles', call.body['AD_Role_ID'])?.['OfStaff_Ex'])
            throw noRight('grant a role of the staff');
          const grant = save();
          setRoles(call, grant['AD_User_ID']);
          return saved(grant);
        },
      },
      remove: {
        run: (call, remove) => {
          const { AD_User_ID: user, AD_Role_ID: id } = call.key;
          // Both parts must match: an administrator can still take this role from others, and
          // other roles from himself.
          if (user === call.user.id && id === call.role.id) throw breaksRule(roleInUse);
          remove();
          setRoles(call, user);
          return deleted();
        },
      },
    },
  },
  menu: [
    {
      folder: 'Administration',
      place: -2,
      title: t('Access roles', 'Perfis de acesso', 'Perfiles de acceso'),
      route: ADDRESS.accessRoles,
      icon: 'fas fa-user-shield',
      roles: administrators,
    },
  ],
};
