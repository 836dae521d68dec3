import {
  ADDRESS,
  type Area,
  businessUnits,
  byEmployee,
  type Choice,
  customers,
  dayFirst,
  type Employee,
  type Entity,
  from,
  inRecord,
  leaders,
  type Make,
  makeHelpers,
  managers,
  type Parameter,
  type Partner,
  type Row,
  t,
  until,
} from '../../area';
import { codeAndName, download, workers } from './hours';

export interface Project {
  number: number;
  name: string;
  customer: Partner;
  manager: Employee;
  unit: Choice;
  type: Choice;
  /** Open, closed or cancelled. */
  status: 'A' | 'F' | 'C';
  internal: boolean;
  /** Whether hours can be recorded on the project. */
  active: boolean;
}

const types: readonly Choice[] = [
  { id: 1, code: 'FIX', name: t('Fixed price', 'Preço fechado', 'Precio fijo') },
  { id: 2, code: 'TAM', name: t('Time & material', 'Tempo & material', 'Tiempo & material') },
  { id: 3, code: 'SUP', name: t('Support', 'Sustentação', 'Soporte') },
];
const works = ['Roll-out', 'Upgrade', 'Migration', 'Integration', 'Audit', 'Training', 'Data  clean-up'];
/** Places in project names. Some have the same words in another order, which only a search in quotation marks tells apart. */
const sites = ['North Port', 'Port North', 'South Plant', 'Head Office', 'Web Store', 'Lake Mill', 'Mill Lake'];

const FIRST_NUMBER = 30_001;

function makeProjects(): Project[] {
  const { many, pick, chance } = makeHelpers('projects');
  return many(2000, (i) => ({
    number: FIRST_NUMBER + i,
    name: `${pick(works)} ${pick(sites)}`,
    customer: pick(customers),
    // Helena manages half of the projects.
    manager: i % 2 ? pick(managers.slice(1)) : managers[0],
    unit: pick(businessUnits),
    type: pick(types),
    status: pick(['A', 'A', 'A', 'A', 'F', 'C'] as const),
    internal: chance(0.1),
    active: chance(0.85),
  }));
}

/**
 * The sample projects, which are the same whatever day it is. Other rows refer to their project by its number, in `Project_Ex`.
 */
export const projects: readonly Project[] = makeProjects();

/** Creates parameters that filter rows by properties of their project. The functions return the value to compare. */
export const byProject = (names: Record<string, (project: Project) => unknown>): Record<string, Parameter> =>
  Object.fromEntries(
    Object.entries(names).map(([name, valueOf]): [string, Parameter] => [
      name,
      (row, wanted) => String(valueOf(projects[row['Project_Ex'] - FIRST_NUMBER])) === String(wanted),
    ]),
  );

function balanceLine(i: number, project: Project, { int, pick, daysAgo }: Make): Row {
  const consultant = pick(workers);
  const ordered = int(20, 400);
  const [order, start, end] = [ordered, ordered - 5, ordered - int(60, 360)].map((days) => daysAgo(days));
  const authorized = int(4, 320) * 4;
  // The first three lines, which the report shows at the top, are special: used up, overdrawn, and all but used up.
  const balance = [0, -3.5, 0.001][i] ?? (i % 7 ? int(1, authorized * 4) / 4 : -int(0, 12));
  return {
    DocEntry: 52_500 - Math.floor(i / 2),
    LineNum: i % 2,
    OrderDate: dayFirst(order),
    Customer: project.customer.name,
    Project: `${project.number} - ${project.name}`,
    Manager: project.manager.name,
    ProjectType: project.type.name,
    Consultant: consultant.name,
    Speciality: consultant.module.name,
    AuthorizedAmount: authorized,
    AccomplishedAmount: authorized - balance,
    Balance: balance,
    StartingDate: dayFirst(start),
    EndingDate: dayFirst(end),
    Project_Ex: project.number,
    Consultant_Ex: consultant.id,
    Ordered_Ex: order,
    Start_Ex: start,
    End_Ex: end,
    LastAppointed_Ex: daysAgo(int(0, ordered - 5)),
  };
}

const balanceRules: Entity = {
  read: leaders,
  params: {
    ...byProject({
      Filter_DocNum: ({ number }) => number,
      Filter_ActivatedTallyon: ({ active }) => (active ? 'Sim' : 'Nao'),
      Filter_CustomerCardCode: ({ customer }) => customer.code,
      Filter_Manager: ({ manager }) => manager.login,
    }),
    ...byEmployee('Consultant_Ex', {
      Filter_EmpId: ({ id }) => id,
      Filter_ConsultantStatus: ({ status }) => status.id,
      Filter_Allocable: ({ allocable }) => Number(allocable),
    }),
    // The value 1 stands for all lines, 2 for those with hours left, and 3 for the others.
    Filter_Balance: ({ Balance }, kind) => kind === 1 || Balance > 0 === (kind === 2),
    Filter_StartingDateTallyon: from('LastAppointed_Ex'),
    Filter_EndingDateTallyon: until('LastAppointed_Ex'),
    Filter_StartingDatePeriod: from('Start_Ex'),
    Filter_EndingDatePeriod: until('End_Ex'),
  },
  sorts: {
    docEntry: 'DocEntry',
    status: ({ Balance }) => Number(Balance > 0),
    OrderDate: 'Ordered_Ex',
    StartingDate: 'Start_Ex',
    EndingDate: 'End_Ex',
  },
};

/** The projects, the lists by which they are looked for, and the hours that are left on their orders. */
export const area: Area = {
  zv: {
    ProjectService: {
      read: leaders,
      rows: () =>
        projects.map(({ number, name }) => ({
          ProjectNumber: number,
          Project: `${number} - ${name}`,
          Project_Ex: number,
        })),
      params: byProject({
        Filter_BusinessUnit: ({ unit }) => unit.code,
        Filter_CustomerCode: ({ customer }) => customer.code,
        Filter_ProjectType: ({ type }) => type.code,
        Filter_Status: ({ status }) => status,
        Filter_Manager: ({ manager }) => manager.login,
      }),
    },
    ProjectFilterService: {
      read: leaders,
      rows: () => projects.map(({ number, name }) => ({ projectNumber: number, projectName: name })),
    },
    ProjectManagerFilterService: {
      read: leaders,
      rows: managers.map(({ login, name }) => ({ managerLogin: login, name })),
      // A project manager finds only himself in this list.
      list: (rows, { user }) => {
        const own = rows.filter(({ managerLogin }) => managerLogin === user.login);
        return own.length ? own : rows;
      },
    },
    FilterProjectBusinessUnit: {
      read: leaders,
      rows: businessUnits.map((unit) => ({ projectBUId: unit.code, projectBUName: codeAndName(unit) })),
    },
    FilterProjectType: {
      read: leaders,
      rows: types.map(({ code, name }) => ({ projectTypeId: code, projectTypeName: name })),
    },
    BalanceReportService: {
      ...balanceRules,
      rows: (make) => make.many(2500, (i) => balanceLine(i, projects[Math.floor(i / 2)], make)),
      value: inRecord('Projects'),
    },
    BalanceReportDownloadService: download({ ...balanceRules, rowsOf: 'BalanceReportService' }, 'Saldo_Projetos'),
  },
  menu: [
    {
      folder: 'Reports/Hours',
      place: 1,
      title: t('Project balance', 'Saldo de projetos', 'Saldo de proyectos'),
      route: ADDRESS.projectBalance,
      roles: leaders,
    },
  ],
};
