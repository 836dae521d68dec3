/*
 * Keeps a balance of working hours per person and period, and lets directors correct it. The
 * detail rows are the one source: the summary and its download read them too, so a correction
 * shows up everywhere. Calculation happens in minutes, and hoursText turns them into texts only on
 * the way out. Whenever a figure of a period changes, carry has to run again from that period on,
 * because later balances build on it.
 */
import {
  ADDRESS,
  answer,
  type Area,
  breaksRule,
  type Call,
  directors,
  employeeById,
  type Entity,
  ignored,
  leaders,
  type Make,
  notFound,
  oneOf,
  type Row,
  t,
  users,
} from '../../../area';
import { contractOf, hasAccess, hoursText, peopleReport, sheet, without } from './personnel';

// Stored rows hold minutes, and a person's oldest period comes first. The answers hold texts such as "-12:30".

const HOURS = [
  'previousBalance',
  'timeKeeping',
  'postDeallocation',
  'dayOffPointing',
  'overTime',
  'paidBalance',
  'notPaidRest',
  'currentBalance',
];

/**
 * Works out the balances of successive periods. Each begins with the balance of the one before; the first keeps its own
 * beginning.
 */
function carry(periods: Row[]): void {
  // For example, 60 + 120 - 240 - 0 + 150 - 60 gives a current balance of 30, and 90 minutes of
  // overtime remain unpaid. Rows are changed in place and must be in order of time.
  periods.forEach((row, i) => {
    if (i) row['previousBalance'] = periods[i - 1]['currentBalance'];
    const { previousBalance, timeKeeping, postDeallocation, dayOffPointing, overTime, paidBalance } = row;
    row['notPaidRest'] = overTime - paidBalance;
    row['currentBalance'] = previousBalance + timeKeeping - postDeallocation - dayOffPointing + overTime - paidBalance;
  });
}

/** The current balances of the first employees. If they were sorted as texts, they would be in the wrong order. */
const balancesToday = [99 * 60, 100 * 60, 0, -750];

function balances({ rows, int, chance }: Make): Row[] {
  // The periods come newest first. The copy keeps reverse from turning round the list that rows
  // returned.
  const periods = [...rows('FilterPeriodService')].reverse();
  return users.flatMap(({ id }, person) => {
    const own = periods.map(({ periodId, descr }, i): Row => {
      // The first person's second newest period has 123:45 of overtime, a case with three digits.
      // Half of it is paid, rounded down to whole hours: 7425 minutes give 61:00 paid and 62:45
      // left.
      const overTime = person === 0 && i === periods.length - 2 ? 123 * 60 + 45 : int(0, 40) * 15;
      return {
        empId: id,
        periodId,
        descr,
        previousBalance: 0,
        timeKeeping: int(-24, 32) * 15,
        postDeallocation: chance(0.1) ? 240 : 0,
        dayOffPointing: chance(0.3) ? 480 : 0,
        overTime,
        paidBalance: Math.floor(overTime / 120) * 60,
      };
    });
    carry(own);
    const newest = own.at(-1)!;
    // Shifts the time worked so that the newest period ends at the wanted balance: with 300 worked
    // out and 0 wanted, it drops by 300. This needs the first carry for the difference and the
    // second to bring the balance up to date. People without a wanted balance get a shift of 0.
    newest['timeKeeping'] += (balancesToday[person] ?? newest['currentBalance']) - newest['currentBalance'];
    carry(own);
    return own;
  });
}

function minutesOf(text: unknown, form: RegExp): number {
  if (typeof text !== 'string' || !form.test(text))
    throw breaksRule(
      t('These are no hours.', 'Estas horas são inválidas.', 'Estas horas no son válidas.'),
      String(text),
    );
  // The form was tested above, so there are two groups of digits. The sign isn't among them and is
  // read from the text, which keeps "-00:30" negative; "-12:30" becomes -750.
  const [hours, minutes] = text.match(/\d+/g)!.map(Number);
  return (text.startsWith('-') ? -1 : 1) * (hours * 60 + minutes);
}

function correct({ body, store }: Call) {
  // A balance may have a sign, overtime may not.
  const previousBalance = minutesOf(body['Param_PreviousBalance'], /^[+-]?\d{2,3}:[0-5]\d$/);
  const overTime = minutesOf(body['Param_OverTime'], /^\d{2,3}:[0-5]\d$/);
  const own = store.rows('BankOfHoursDetailsReportService').filter(({ empId }) => empId === body['Param_EmpId']);
  const at = own.findIndex(({ periodId }) => periodId === body['Param_PeriodId']);
  if (at < 0) throw notFound(t('This balance', 'Este saldo', 'Este saldo'));
  // The oldest period can't be corrected.
  if (at === 0)
    throw breaksRule(t('This period is closed.', 'Este período está fechado.', 'Este período está cerrado.'));
  Object.assign(own[at], { previousBalance, overTime });
  // Starting at the corrected period preserves the beginning that was just entered, since carry
  // leaves the first row's alone. Starting earlier would overwrite it with the balance of the
  // period before. The paid hours stay as they were, so changed overtime goes into the unpaid
  // rest.
  carry(own.slice(at));
  return answer(null, t('Balance saved.', 'Saldo salvo.', 'Saldo guardado.'));
}

const summary: Entity = {
  rowsOf: 'BankOfHoursDetailsReportService',
  read: leaders,
  list: (rows) =>
    rows.map(({ empId, periodId, currentBalance }) => {
      const employee = employeeById(empId)!;
      return {
        empId,
        periodId,
        name: employee.name,
        contract: contractOf(employee),
        currentBalanceHours: hoursText(currentBalance),
      };
    }),
  params: { Filter_Period: 'periodId', Filter_Employee: oneOf('empId', ','), File_Type: ignored },
  sorts: { colaborador: 'name' },
};

/**
 * Returns a copy, so the minutes in the original row remain numbers for later calculations.
 */
const inHours = (row: Row): Row => ({
  ...row,
  ...Object.fromEntries(HOURS.map((name) => [name, hoursText(row[name])])),
});

export const area: Area = {
  zv: {
    BOHCollaboratorFilterService: { read: leaders, rows: () => users.map(({ id, name }) => ({ empId: id, name })) },
    BankOfHoursReportService: summary,
    BankOfHoursDownloadService: {
      ...summary,
      value: ({ all }, call) =>
        sheet(
          'bank_of_hours',
          all.map((row) => without(row, ['periodId'])),
          call,
        ),
    },
    BankOfHoursDetailsReportService: {
      read: leaders,
      rows: balances,
      params: { Filter_Employee: 'empId' },
      // The rows are kept oldest first and shown newest first. Reversing is harmless here because
      // map has made a new array.
      value: ({ rows }, call) => [{ detailList: rows.map(inHours).reverse(), hasAccess: hasAccess(call) }],
    },
    BankOfHoursEditValuesServices: {
      read: leaders,
      create: {
        by: directors,
        required: ['Param_PreviousBalance', 'Param_OverTime', 'Param_EmpId', 'Param_PeriodId'],
        run: correct,
      },
    },
  },
  menu: peopleReport(
    t('Bank of hours', 'Banco de horas', 'Banco de horas'),
    ADDRESS.employeeBankHours,
    'fas fa-scale-balanced',
  ),
};
