/*
 * Holds the sample firm as constant tables and offers lookups by id. Small builder functions fill
 * in defaults for people and partners, and the tables refer to each other by id: a person's
 * `partner` and `manager` are such numbers. Flat lists, such as the contracts and the users
 * offered for sign-in, are derived once while the module loads, so the tables they read have to
 * stand above them. The store works on copies of the people, so changes made during a run don't
 * show up here.
 */
import { phrase, t, type Texts } from './engine/texts';

/** The sample firm that all areas share: who works there, for whom, and who may do what. All names are invented. */

/** The ids are the ones that the portal's own rules name (who edits tickets, confirms closings and so on). */
export const roles = {
  customer: { id: 1000067, title: t('Customer', 'Cliente', 'Cliente') },
  consultant: { id: 1000013, title: t('Consultant', 'Consultor', 'Consultor') },
  coordinator: { id: 1000040, title: t('Support coordinator', 'Coordenador de suporte', 'Coordinador de soporte') },
  manager: { id: 1000058, title: t('Delivery manager', 'Delivery manager', 'Delivery manager') },
  director: {
    id: 1000042,
    title: t('Business unit director', 'Diretor de unidade de negócio', 'Director de unidad de negocio'),
  },
  brisvale: {
    id: 1000106,
    title: t('Brisvale desk analyst', 'Analista do suporte Brisvale', 'Analista del soporte Brisvale'),
  },
  admin: { id: 1000000, title: t('Administrator', 'Administrador', 'Administrador') },
} as const;

/**
 * Follows the keys of `roles`, so a new role there is accepted everywhere at once. The lists
 * `staff` and `leaders` are written by hand and have to be extended separately.
 */
export type RoleName = keyof typeof roles;

/**
 * An entry of `roles` together with its key as `name`, the form in which `roleById` returns it.
 */
export interface Role {
  name: RoleName;
  id: number;
  title: string | Texts;
}

/** Everybody who works for the firm itself. */
export const staff: readonly RoleName[] = ['consultant', 'coordinator', 'manager', 'director', 'brisvale', 'admin'];
/**
 * A subset of `staff`; the coordinator works for the firm but isn't among the leaders.
 */
export const leaders: readonly RoleName[] = ['manager', 'director', 'admin'];

/** The firm's own group (`AD_Client_ID`) and its Brisvale branch with a desk of its own. */
export const groups = {
  zv: { id: 1000001, name: 'ZV Company' },
  brisvale: { id: 1000002, name: 'Brisvale Services & Support' },
} as const;

export interface Person {
  id: number;
  login: string;
  /**
   * Empty for an entry that can't sign in, since the token code refuses an empty stored password.
   */
  password: string;
  name: string;
  email: string;
  phone: string | null;
  phone2: string | null;
  description: string | Texts;
  roles: readonly RoleName[];
  /**
   * Null when no role is preset, as for person 1000205, who holds two roles.
   */
  defaultRole: RoleName | null;
  /** The business partner that a customer belongs to; the firm itself for employees. */
  partner: number;
  /** The id of the person who approves for this one. */
  manager: number | null;
  /** Has to choose a new password before signing in. */
  expired?: boolean;
  /** The picture that he chose. */
  picture?: number;
  /** What this person shows of the portal; printed at start. Only people with a text here are offered. */
  may?: string;
}

/**
 * The partner id that employees get by default. It has no entry in `partners`, so looking it up
 * there finds nothing.
 */
const firm = 1000100;

/**
 * Builds a person from a few values and puts `more` last, so that any default can be replaced. The
 * email domain and the description come from the `role` argument, not from the final `roles`:
 * person 1000203 also holds the coordinator role but is described as a delivery manager. Employees
 * are approved by 1000203 unless `more` says otherwise, and customers by nobody.
 */
function person(id: number, login: string, name: string, role: RoleName, more: Partial<Person> = {}): Person {
  const email = `${login}@${role === 'customer' ? 'customer' : 'zv'}.example.com`;
  const title = roles[role].title;
  return {
    id,
    login,
    name,
    email,
    password: `${login}-2024`,
    phone: null,
    phone2: null,
    description: phrase`${title} – ${name}`,
    roles: [role],
    defaultRole: role,
    partner: firm,
    manager: role === 'customer' ? null : 1000203,
    ...more,
  };
}

/**
 * Approvers form a chain through `manager`: 1000202 leads to 1000203, then to 1000206, whose null
 * ends it. A new employee in that chain needs no `manager` here, but 1000203 has to override the
 * default, which would name her as her own approver. Logins have to be unique, because signing in
 * takes the first match.
 */
export const people: readonly Person[] = [
  person(1000201, 'carla', 'Carla Menezes', 'customer', {
    partner: 1000101,
    phone: '+55 11 5550-0101',
    may: 'customer with several contracts: opens, follows and rates tickets, reads the reports of her contracts',
  }),
  person(1000202, 'nuno', 'Nuno Figueiredo', 'consultant', {
    phone: '+55 11 5550-0102',
    phone2: '+55 11 95550-0102',
    may: 'consultant: works on tickets, files requests, keeps his resume',
  }),
  person(1000203, 'helena', 'Helena Castañeda Ruiz', 'manager', {
    roles: ['manager', 'coordinator'],
    manager: 1000206,
    may: 'delivery manager: decides requests in the inbox, closes timesheets, reads management reports',
  }),
  person(1000204, 'admin', 'Ada Quintana', 'admin', {
    may: 'administrator: keeps users, roles, partners and external systems',
  }),
  person(1000205, 'tiago', 'Tiago O’Farrell', 'consultant', {
    roles: ['consultant', 'brisvale'],
    defaultRole: null,
    may: 'two roles (consultant, Brisvale desk) and no default: chooses one while signing in',
  }),
  person(1000206, 'renata', 'Renata Gonçalves de Albuquerque Montenegro', 'director', {
    manager: null,
    may: 'business unit director: confirms closings, reads dashboards, has the chat',
  }),
  person(1000207, 'paulo', 'Paulo Zanetti', 'consultant', {
    expired: true,
    may: 'consultant whose password has expired: has to choose a new one',
  }),
  person(1000208, 'bianca', 'Bianca Hübner', 'brisvale'),
  person(1000209, 'omar', "Omar D'Ávila", 'customer', {
    partner: 1000103,
    may: 'customer with a single contract, which the filters choose by themselves',
  }),
  person(1000210, 'ines', 'Inês Junqueira', 'consultant', { manager: 1000205 }),
  // Some figures belong to no delivery manager; the portal knows this id as "internal".
  person(1000005, 'internal', 'Internal', 'manager', { password: '' }),
];

export interface Contract {
  /**
   * Derived from the partner's id and the contract's position, so reordering a partner's list
   * changes the ids.
   */
  id: number;
  number: string;
  name: string | Texts;
  active: boolean;
}

export interface Partner {
  id: number;
  name: string;
  city: string | null;
  /**
   * May be empty, as for partner 1000106, so code that takes the first contract has to expect
   * none.
   */
  contracts: Contract[];
}

/**
 * Numbers the contracts by position and marks those after the third as inactive. For partner
 * 1000101 the first gets id 10001010 and number "CT-101-1", the fourth 10001013 and "CT-101-4"
 * with `active` false. Ten contracts is the limit for neighbouring partner ids: an eleventh would
 * get 10001020, which is the first contract of 1000102.
 */
function partner(id: number, name: string, city: string | null, contracts: (string | Texts)[]): Partner {
  return {
    id,
    name,
    city,
    contracts: contracts.map((title, index) => ({
      id: id * 10 + index,
      number: `CT-${id - 1000000}-${index + 1}`,
      name: title,
      active: index < 3,
    })),
  };
}

/** The firm's customers. */
export const partners: readonly Partner[] = [
  partner(1000101, 'Aurora Foods & Co.', 'São Paulo', [
    t('Application support 8x5', 'Suporte a aplicações 8x5', 'Soporte de aplicaciones 8x5'),
    t('Database operation 24x7', 'Operação de banco de dados 24x7', 'Operación de bases de datos 24x7'),
    t('Projects "Phase 2"', 'Projetos "Fase 2"', 'Proyectos "Fase 2"'),
    t('Old help desk (ended)', 'Antigo help desk (encerrado)', 'Antigua mesa de ayuda (terminado)'),
  ]),
  partner(1000102, "D'Ávila Transportes", 'Bogotá', [
    'Outsourcing',
    t('Web store #1', 'Loja virtual #1', 'Tienda virtual #1'),
  ]),
  partner(1000103, 'Companhia Brasileira de Distribuição de Materiais Elétricos e Hidráulicos do Nordeste', null, [
    t(
      'Managed services for warehouses, branches and the web store, including nightly operation',
      'Serviços gerenciados para depósitos, filiais e a loja virtual, incluindo a operação noturna',
      'Servicios administrados para bodegas, sucursales y la tienda virtual, con la operación nocturna',
    ),
  ]),
  partner(1000104, '100% Papel <Indústria>', 'Porto Alegre', [
    t('Support', 'Suporte', 'Soporte'),
    t('Payroll', 'Folha de pagamento', 'Nómina'),
  ]),
  partner(1000105, 'Brisvale Hospital', 'Brisvale', [
    t('Clinic desk', 'Suporte da clínica', 'Soporte de la clínica'),
    t('Network & devices', 'Rede & dispositivos', 'Red & dispositivos'),
  ]),
  partner(1000106, 'Zenith Energía', 'Medellín', []),
];

/**
 * One flat list, each contract with its partner attached. The contracts are shallow copies, so
 * setting a field here doesn't change the partner's own list, but `partner` is the same object. A
 * partner without contracts adds nothing.
 */
export const contracts = partners.flatMap((each) => each.contracts.map((contract) => ({ ...contract, partner: each })));

export const businessUnits = [
  { id: 1000301, code: 'AMS', name: t('Application Management', 'Gestão de Aplicações', 'Gestión de Aplicaciones') },
  { id: 1000302, code: 'CLD', name: t('Cloud & Infrastructure', 'Nuvem & Infraestrutura', 'Nube & Infraestructura') },
  { id: 1000303, code: 'PPL', name: t('People "Care"', 'Pessoas "Care"', 'Personas "Care"') },
] as const;

/**
 * Accepts the id as a number or as text, so "1000203" finds the same person as 1000203; anything
 * else gives undefined. It reads the constant list, not a store's copies, so a password or default
 * role changed during a run isn't seen.
 */
export const personById = (id: unknown) => people.find((each) => each.id === Number(id));

/**
 * Compares both ids as text and adds the key as `name`: 1000058 gives the role with the name
 * "manager". An unknown or missing id gives undefined.
 */
export function roleById(id: unknown): Role | undefined {
  const found = Object.entries(roles).find(([, role]) => String(role.id) === String(id));
  return found && { name: found[0] as RoleName, ...found[1] };
}

export interface SampleUser {
  login: string;
  password: string;
  name: string;
  /**
   * Optional on a person but required here: people without this text, such as 1000208, are
   * filtered out before the list is built.
   */
  may: string;
}

/** Whom a visitor can sign in as. */
export const sampleUsers: readonly SampleUser[] = people
  .filter((each) => each.may)
  .map(({ login, password, name, may = '' }) => ({ login, password, name, may }));
