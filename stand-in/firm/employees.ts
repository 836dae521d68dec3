import { makeHelpers } from '../engine/make';
import { isCustomer, people, type Person, person, type RoleName, userId } from './people';
import {
  businessUnits,
  type Choice,
  departments,
  employeeStatuses,
  levels,
  modules,
  type Organization,
  organizations,
  positions,
  profiles,
  seniorities,
  workGroups,
} from './structure';
import { cpf } from './tax-numbers';

/** Somebody who works or worked for the firm. His `manager` is his supervisor. */
export interface Employee extends Person {
  /** The employee's login in the ticket system, `S_User_ID`. */
  code: string;
  /** The `AD_Image_ID` of the employee's picture; null if there is none. */
  image: number | null;
  cpf: string;
  organization: Organization;
  unit: Choice;
  department: Choice;
  module: Choice;
  workGroup: Choice;
  position: Choice;
  profile: Choice;
  seniority: Choice;
  level: Choice;
  allocable: boolean;
  status: Choice;
  /** False if the employee has left the firm. */
  active: boolean;
  /** Hiring date as a number of days before today, for `daysAgo`. */
  hired: number;
  left: number | null;
}

const [helena, renata, tiago] = ['helena', 'renata', 'tiago'].map(userId);
const firstId = 1000300;
const [working, away, gone] = employeeStatuses;
// The staff is created once, when this file is loaded, so that a reset doesn't have to do it again.
const { chance, int, many, employeeName, pick } = makeHelpers('employees');

const taken = new Set(people.map(({ name }) => name));
let made = 0;

function colleague(role: RoleName, manager: number): Person {
  let name = employeeName();
  while (taken.has(name)) name = employeeName();
  taken.add(name);
  const first = name.normalize('NFD').replace(/\p{M}| .*/gu, '');
  const id = firstId + made++;
  return person(id, `${first.toLowerCase()}${made}`, name, role, { password: '', manager });
}

function employee(who: Person, more: Partial<Employee> = {}): Employee {
  const status = more.status ?? (chance(0.1) ? gone : chance(0.05) ? away : working);
  const hired = int(400, 4000);
  return {
    ...who,
    code: `S${who.id - 1_000_000}`,
    image: who.id,
    cpf: cpf(who.id),
    organization: pick(organizations),
    unit: pick(businessUnits),
    department: pick(departments),
    module: pick(modules),
    workGroup: pick(workGroups),
    position: pick(positions.filter(({ code }) => code !== 'MGR')),
    profile: pick(profiles),
    seniority: pick(seniorities),
    level: pick(levels),
    allocable: chance(0.8),
    status,
    active: status !== gone,
    hired,
    left: status === gone ? int(1, hired - 30) : null,
    ...more,
  };
}

const worksOnTickets = ({ roles }: Person) => roles.includes('consultant') || roles.includes('brisvale');

/** Creates an employee whom other sample data mentions. Unless `more` says otherwise, he still works for the firm. */
const named = (who: Person, more: Partial<Employee> = {}) =>
  employee(who, {
    status: working,
    position: positions[worksOnTickets(who) ? 0 : 1],
    allocable: worksOnTickets(who),
    ...more,
  });

const known = people
  .filter((each) => !isCustomer(each))
  .map((each) => named(each, { organization: organizations[0], unit: businessUnits[0] }));
const knownAs = (id: number) => known.find((each) => each.id === id)!;

/** The head of the delivery managers. Figures that belong to no manager are filed under his id. */
export const head = knownAs(userId('delivery'));

export interface Manager extends Employee {
  consultants: readonly Employee[];
}

/** The six delivery managers, beginning with Helena, each with the consultants of his team. */
export const managers: readonly Manager[] = [
  {
    ...knownAs(helena),
    consultants: known.filter((each) => worksOnTickets(each) && [helena, tiago].includes(each.manager ?? 0)),
  },
  ...[4, 6, 3, 5, 3].map((size, index) => {
    const unit = businessUnits[(index + 1) % businessUnits.length];
    const manager = named(colleague('manager', renata), { unit });
    return { ...manager, consultants: many(size, () => named(colleague('consultant', manager.id), { unit })) };
  }),
];

export const consultants: readonly Employee[] = managers.flatMap((manager) => manager.consultants);

/** The eight sales representatives. The sixth has no picture, and the last two have left. */
export const representatives: readonly Employee[] = many(8, (i) =>
  named(colleague('consultant', renata), {
    position: positions.find(({ code }) => code === 'AEX'),
    allocable: false,
    status: i < 6 ? working : gone,
    ...(i === 5 ? { image: null } : {}),
  }),
);

/** The employees who have an account, and so a row in `AD_User`. The sample users come first. */
export const users: readonly Employee[] = [
  ...known,
  ...managers.slice(1).flatMap((manager) => [manager, ...manager.consultants]),
  ...representatives,
  ...many(50, (i) => employee(colleague('consultant', pick([helena, helena, renata])), i % 9 ? {} : { status: gone })),
];

/** The whole staff, beginning with `users`. The last one starts today. */
export const employees: readonly Employee[] = [
  ...users,
  ...many(1199 - users.length, () => employee(colleague('consultant', pick(managers).id), { image: null })),
  employee(colleague('consultant', helena), { image: null, status: working, hired: 0 }),
];

const byId = new Map(employees.map((each) => [each.id, each]));

export const employeeById = (id: unknown): Employee | undefined => byId.get(Number(id));

/** A sample user or anybody of the staff. */
export const personById = (id: unknown): Person | undefined =>
  people.find((each) => each.id === Number(id)) ?? employeeById(id);

/** The delivery manager in whose team a consultant works. */
export const managerOf = (consultant: unknown): Manager | undefined =>
  managers.find((manager) => manager.consultants.some(({ id }) => id === Number(consultant)));
