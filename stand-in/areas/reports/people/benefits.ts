/*
 * Creates a report of the benefits of active employees, with some rows that have dependants nested
 * below them. The report and the list of employees for its filter start from the same people and
 * share their parameters, so both narrow down alike.
 */
import {
  ADDRESS,
  type Area,
  byEmployee,
  cents,
  type Employee,
  employees,
  leaders,
  type Make,
  phrase,
  type Row,
  sum,
  t,
} from '../../../area';
import { bornOf, contractOf, peopleReport } from './personnel';

/**
 * Each name gives two fields, such as vtFood and vcFood. The transport pair repeats its prefix in
 * capitals and is therefore added by hand.
 */
const amounts = [
  'Food',
  'AuxCreche',
  'Fuel',
  'Parking',
  'Drugstore',
  'EducationFund',
  'DentalInsurance',
  'HealthInsurance',
  'SocialSecurity',
  'Meal',
  'LifeInsurance',
]
  .flatMap((name) => [`vt${name}`, `vc${name}`])
  .concat('vtVTTransport', 'vcVCTransport');

const dependant = t('dependant', 'dependente', 'dependiente');

/** Creates the row of an employee. `depth` is the number of dependants below it, each of them below the one before. */
function benefitRow(employee: Employee, make: Make, depth: number, consultant: unknown = employee.name): Row {
  const { chance, money, daysAgo } = make;
  // About half of the benefits are null, which differs from an amount of 0 in the answer but
  // counts as 0 in the total.
  const paid = amounts.map((field) => [field, chance(0.5) ? money(10, 400) : null] as const);
  // Dependants keep the employee's id and data but draw their own amounts, which aren't part of
  // the total above them. Each level adds the word for a dependant to the name once more.
  return {
    empID: employee.id,
    consultant,
    cpf: employee.cpf,
    startDate: daysAgo(employee.hired),
    birthday: daysAgo(bornOf(employee)),
    company: employee.organization.company.name,
    position: contractOf(employee),
    role: employee.position.name,
    WorkPlace: employee.organization.city,
    WorkGroup: employee.workGroup.name,
    ...Object.fromEntries(paid),
    totalBenefitsAmount: cents(sum(paid.map(([, amount]) => amount ?? 0))),
    accountDaugthers: depth ? [benefitRow(employee, make, depth - 1, phrase`${consultant} – ${dependant}`)] : null,
  };
}

const atWork = () => employees.filter(({ active }) => active);

/**
 * Each filter is compared with a property of the employee whom empID refers to, so the rows
 * needn't contain the login, status or unit code.
 */
const params = byEmployee('empID', {
  Filter_Login: ({ login }) => login,
  Filter_Status: ({ status }) => status.id,
  Filter_BusinessUnit: ({ unit }) => unit.code,
  Filter_Company: ({ organization }) => organization.company.id,
});

export const area: Area = {
  zv: {
    BenefitReportService: {
      read: leaders,
      // Of every 40 employees, the first has two levels of dependants, the second has one and the
      // others have none.
      rows: (make) => atWork().map((employee, i) => benefitRow(employee, make, [2, 1][i % 40] ?? 0)),
      params,
    },
    FilterEmployeeService: {
      read: leaders,
      rows: () => atWork().map(({ id, login, name }) => ({ empID: id, login, name })),
      params,
    },
  },
  menu: peopleReport(t('Benefits', 'Benefícios', 'Beneficios'), ADDRESS.benefits, 'fas fa-gift'),
};
