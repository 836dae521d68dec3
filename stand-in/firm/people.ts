import { phrase, t, type Texts } from '../engine/texts';

/**
 * The roles that users can have. Their ids are fixed, because the portal's own rules refer to them (who edits tickets, who
 * confirms closings).
 */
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
  analyst: { id: 1000027, title: t('Contract analyst', 'Analista de contratos', 'Analista de contratos') },
  customerAdmin: {
    id: 1000120,
    title: t("Customer's administrator", 'Administrador do cliente', 'Administrador del cliente'),
  },
  admin: { id: 1000000, title: t('Administrator', 'Administrador', 'Administrador') },
} as const;

export type RoleName = keyof typeof roles;

export interface Role {
  name: RoleName;
  id: number;
  title: string | Texts;
}

/** The roles of people who work for the firm itself. */
export const staff: readonly RoleName[] = [
  'consultant',
  'coordinator',
  'manager',
  'director',
  'brisvale',
  'analyst',
  'admin',
];
export const leaders: readonly RoleName[] = ['manager', 'director', 'admin'];
/** The roles that see the firm's money and what people are paid. */
export const directors: readonly RoleName[] = ['director', 'admin'];
export const customerRoles: readonly RoleName[] = ['customer', 'customerAdmin'];

/**
 * The firm's own group and that of its Brisvale branch, which has its own ticket desk. Their ids are used as `AD_Client_ID`.
 */
export const groups = {
  zv: { id: 1000001, name: 'ZV Company' },
  brisvale: { id: 1000002, name: 'Brisvale Services & Support' },
} as const;

export interface Person {
  id: number;
  login: string;
  password: string;
  name: string;
  email: string;
  phone: string | null;
  phone2: string | null;
  description: string | Texts;
  roles: readonly RoleName[];
  defaultRole: RoleName | null;
  /** Id of the business partner for which a customer works; for employees, the firm's own. */
  partner: number;
  /** Id of the supervisor, who decides about this person's requests. */
  manager: number | null;
  /** Whether the password has expired, so that the person has to choose a new one before signing in. */
  expired?: boolean;
  /** The `AD_Image_ID` of a picture that the person has uploaded in his profile. */
  picture?: number;
  /**
   * What can be tried in the portal as this person. It is printed at start, and only people with such a text are sample users.
   */
  may?: string;
}

const firm = 1000100;

export const isCustomer = ({ partner }: Person) => partner !== firm;

export function person(id: number, login: string, name: string, role: RoleName, more: Partial<Person> = {}): Person {
  const email = `${login}@${staff.includes(role) ? 'zv' : 'customer'}.example.com`;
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
    manager: staff.includes(role) ? 1000203 : null,
    ...more,
  };
}

/** The people who can sign in, and a few colleagues who appear in their tickets and requests. */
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
    roles: ['director', 'analyst'],
    manager: null,
    may: 'business unit director: confirms closings, reads dashboards, has the chat; as contract analyst only reads closings',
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
  person(1000211, 'marcos', 'Marcos Tavares', 'customerAdmin', {
    partner: 1000101,
    may: "customer's administrator: keeps the accounts of his own company",
  }),
  // The portal knows this id: the row with the totals of all delivery managers carries it. That is why the name is that of an
  // office.
  person(1000005, 'delivery', 'Delivery Management', 'manager', { password: '', manager: 1000206 }),
];

/** The id of the person with this login, who has to be one of `people`. */
export const userId = (login: string): number => people.find((each) => each.login === login)!.id;

export function roleById(id: unknown): Role | undefined {
  const found = Object.entries(roles).find(([, role]) => String(role.id) === String(id));
  return found && { name: found[0] as RoleName, ...found[1] };
}

export interface SampleUser {
  login: string;
  password: string;
  name: string;
  may: string;
}

/** The people as whom a visitor can try the portal. Their passwords are printed at start. */
export const sampleUsers: readonly SampleUser[] = people
  .filter((each) => each.may)
  .map(({ login, password, name, may = '' }) => ({ login, password, name, may }));
