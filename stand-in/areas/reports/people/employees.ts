/*
 * Builds the employee report, its download and the lists for its filters. A row joins three parts:
 * the employee's placement, pay derived from a random salary, and costs that also need the amounts
 * of the benefit report. Both the page and the spreadsheet go through the list step of the same
 * report, which drops the fields named in PAY for callers without access. The download takes its
 * rows from EmployeeService, so the two agree on what they show.
 */
import {
  ADDRESS,
  type Area,
  cents,
  type Choice,
  departments,
  type Employee,
  employeeById,
  employeeFilters,
  employees,
  employeeStatuses,
  type Entity,
  ignored,
  leaders,
  levels,
  type Make,
  modules,
  organizations,
  positions,
  profiles,
  type Row,
  seniorities,
  t,
  workGroups,
  yesOrNo,
} from '../../../area';
import { bornOf, contractOf, hasAccess, peopleReport, sheet, without } from './personnel';

const reasons = [
  t('Resigned', 'Pedido de demissão', 'Renuncia'),
  t('End of contract', 'Fim de contrato', 'Fin del contrato'),
  t('Dismissed', 'Dispensa', 'Despido'),
];
/**
 * The order matters: placement turns a chance into the index 0 or 1, so the second entry is the
 * rare one.
 */
const functions = [t('Member', 'Membro', 'Miembro'), t('Lead', 'Líder', 'Líder')];
const sexes = [t('Female', 'Feminino', 'Femenino'), t('Male', 'Masculino', 'Masculino')];

/**
 * Employees store their dates as numbers of days before today, which daysAgo turns into dates.
 * Somebody who has not left has neither an end date nor a reason, and somebody without a manager
 * gets null as its name.
 */
const placement = (employee: Employee, { pick, chance, daysAgo }: Make): Row => ({
  empId: employee.id,
  collaborator: employee.name,
  jobTitle: employee.position.name,
  department: employee.department.name,
  module: employee.module.name,
  base: employee.organization.company.name,
  placeOfWork: employee.organization.city,
  businessUnit: employee.unit.name,
  apportionmentGroup: `${employee.unit.code.slice(0, 4)}-${employee.department.code}`,
  workingGroup: employee.workGroup.name,
  workingGroupFunction: functions[Number(chance(0.1))],
  profile: employee.profile.name,
  seniority: employee.seniority.name,
  level: employee.level.name,
  status: employee.status.name,
  allocable: yesOrNo(employee.allocable),
  birthDate: daysAgo(bornOf(employee)),
  startDate: daysAgo(employee.hired),
  endDate: employee.left === null ? null : daysAgo(employee.left),
  demissionReason: employee.left === null ? null : pick(reasons),
  position: contractOf(employee),
  manager: employeeById(employee.manager)?.name ?? null,
});

/**
 * Everything but the occasional extras follows from the salary. With a salary of 10,000 and a
 * multiple of 1.5, the yearly amount is 15,000, split into 6,000 in advance and 9,000 at the end;
 * the tax is 2,800.
 */
function payOf({ seniority }: Employee, { money, chance, pick }: Make) {
  const salary = money(3000 * seniority.id, 6000 * seniority.id);
  const multiplePPR = pick([null, 1, 1.5, 2]);
  // Without a multiple the three amounts are null as well, not zero.
  const ofPPR = (share: number) => multiplePPR && cents(salary * multiplePPR * share);
  const sometimes = (most: number) => (chance(0.3) ? money(100, most) : null);
  // Drawn once, since remuneration adds the same amount: a salary of 10,000 with 500 of aid gives
  // 10,500. Missing aid counts as 0 there.
  const aidCosts = sometimes(900);
  return {
    salary,
    multiplePPR,
    yearlyPPR: ofPPR(1),
    pprAnticipation: ofPPR(0.4),
    acquittancePPR: ofPPR(0.6),
    bonusFaseI: sometimes(5000),
    bonusFaseII: sometimes(5000),
    aidCosts,
    retentionBonus: sometimes(20_000),
    dailyProvision: cents(salary / 30),
    remuneration: cents(salary + (aidCosts ?? 0)),
    monthlyDividends: sometimes(2000),
    plannedVariable: sometimes(3000),
    tax: cents(salary * 0.28),
  };
}

/**
 * These names have to stay in step with the keys that payOf returns, because the report removes
 * exactly the fields listed here.
 */
const PAY = [
  'salary',
  'multiplePPR',
  'yearlyPPR',
  'pprAnticipation',
  'acquittancePPR',
  'bonusFaseI',
  'bonusFaseII',
  'aidCosts',
  'retentionBonus',
  'dailyProvision',
  'remuneration',
  'monthlyDividends',
  'plannedVariable',
  'tax',
];

function employeeRows(make: Make): Row[] {
  const { int, pick, rows } = make;
  // The amounts come from the rows of the other report, so both show the same benefits. Indexing
  // them by employee avoids a search for each row.
  const benefitsOf = new Map(rows('BenefitReportService').map((row) => [row['empID'], row['totalBenefitsAmount']]));
  return employees.map((employee) => {
    const pay = payOf(employee, make);
    const benefits = benefitsOf.get(employee.id) ?? null;
    // Without known benefits there is no total cost, and then neither an ideal cost nor a
    // situation.
    const zvCost = benefits === null ? null : cents(pay.remuneration + pay.tax + benefits);
    // Label and factor are picked as a pair so that they fit: a cost of 10,000 is BIGGER than an
    // ideal of 9,000 and SMALLER than one of 11,500.
    const [situation, share] = pick([
      ['BIGGER', 0.9],
      ['SMALLER', 1.15],
      ['EQUALS', 1],
    ] as const);
    return {
      ...placement(employee, make),
      ...pay,
      benefits,
      zvCost,
      idealCost: zvCost && cents(zvCost * share),
      situationCost: zvCost === null ? null : situation,
      bonus: pick([null, 0.05, 0.125, 1]),
      sapCertification: int(0, 3),
      othersCertifications: int(0, 2),
      training: int(0, 6),
      dependentsAmount: int(0, 3),
      identificationNumber: String(int(10_000_000, 59_999_999)),
      AdpNum: String(employee.id - 990_000),
      socialSecurityNumber: employee.cpf,
      pisNumber: String(int(10_000_000_000, 19_999_999_999)),
      sex: pick(sexes),
    };
  });
}

const report: Entity = {
  read: leaders,
  // Removes the keys themselves instead of blanking them, so the spreadsheet loses these columns
  // too.
  list: (rows, call) => (hasAccess(call) ? rows : rows.map((row) => without(row, PAY))),
  params: { ...employeeFilters, File_Type: ignored },
  sorts: { Colaborador: 'collaborator' },
};

/**
 * Some filters compare ids and others codes, so the field used as value has to match the filter.
 * The last parameter renames the two output fields: FilterStatus offers rows of statusID and name.
 */
const offered = (
  list: readonly Choice[],
  by: 'id' | 'code' = 'code',
  [value, text] = ['fldValue', 'descr'],
): Entity => ({
  read: leaders,
  rows: list.map((choice) => ({ [value]: choice[by], [text]: choice.name })),
});

export const area: Area = {
  zv: {
    EmployeeService: {
      ...report,
      rows: employeeRows,
      // Here skip carries the page number, and count covers all matching rows, not just those of
      // the page.
      value: ({ rows, all, page, pages }, call) => [
        { employeeList: rows, hasAccess: hasAccess(call), skip: page, count: all.length, pages },
      ],
    },
    EmployeeDownloadService: {
      ...report,
      rowsOf: 'EmployeeService',
      // Uses all matching rows, so the file does not depend on a page.
      value: ({ all }, call) => sheet('employees', all, call),
    },
    FilterCity: { read: leaders, rows: organizations.map(({ city }) => ({ code: city, name: city })) },
    FilterStatus: offered(employeeStatuses, 'id', ['statusID', 'name']),
    FilterWorkingGroup: offered(workGroups),
    FilterProfile: offered(profiles),
    FilterLevel: offered(levels, 'id'),
    FilterSeniority: offered(seniorities),
    FilterRole: offered(positions),
    FilterModuleService: offered(modules),
    FilterDepartment: offered(departments, 'id', ['code', 'name']),
  },
  menu: peopleReport(t('Employees', 'Colaboradores', 'Colaboradores'), ADDRESS.employees, 'fas fa-id-badge'),
};
