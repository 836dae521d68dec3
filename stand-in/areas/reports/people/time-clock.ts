/*
 * Generates clocked working days in minutes and reports them as formatted lines with a subtotal
 * for each person. The query filters the days first; the remaining ones are grouped and formatted,
 * and only then cut into a page or written to a spreadsheet. Balances are computed on minutes,
 * before they become text.
 */
import {
  ADDRESS,
  type Area,
  businessUnits,
  byEmployee,
  employeeById,
  employeeStatuses,
  from,
  ignored,
  leaders,
  type Make,
  type Row,
  sumOf,
  t,
  until,
  users,
  weekday,
} from '../../../area';
import { staffDatabase } from '../../firm/employees';
import { hoursText, pageOf, peopleReport, sheet, withSubtotals } from './personnel';

/** Creates the working days of the last three months for each employee. Their hours are stored in minutes. */
function clockedDays({ many, int, daysAgo }: Make): Row[] {
  // Counts the days back from 92 to 0, so the oldest comes first. Weekdays 0 and 6 both leave no
  // remainder and drop out. Somebody who left 10 days ago keeps only days that are at least 10
  // days old.
  const days = many(93, (i) => 92 - i).filter((ago) => weekday(daysAgo(ago)) % 6);
  return [...users]
    .sort((a, b) => a.name.localeCompare(b.name))
    .flatMap(({ id, left }) =>
      days
        .filter((ago) => ago >= (left ?? 0))
        .map((ago) => ({
          empId: id,
          day: daysAgo(ago),
          pointed: int(14, 18) * 30,
          shift: 480,
          clocked: int(435, 530),
        })),
    );
}

/**
 * Serves a single day as well as a subtotal, which has no date. It needs at least one day, all of
 * the same person. Days of 450 and 500 minutes against 480 each give a balance of -10, shown as
 * "-00:10".
 */
function line(days: Row[], date: unknown = null): Row {
  const { name, unit } = employeeById(days[0]['empId'])!;
  const balance = sumOf(days, 'clocked') - sumOf(days, 'shift');
  return {
    Consultant: name,
    BusinessUnit: unit.code,
    Date: date,
    PointingHours: hoursText(sumOf(days, 'pointed')),
    WorkShiftHours: hoursText(sumOf(days, 'shift')),
    PointHours: hoursText(sumOf(days, 'clocked')),
    Balance: hoursText(balance),
    NegativeBalance: balance < 0,
  };
}

function dayLine(row: Row): Row {
  // Cuts the date out of the text, so no time zone can shift the day.
  const [year, month, day] = row['day'].slice(0, 10).split('-');
  return line([row], t(`${month}/${day}/${year}`, `${day}/${month}/${year}`, `${day}/${month}/${year}`));
}

const params = { Database: staffDatabase };

export const area: Area = {
  zv: {
    PointControl: {
      read: leaders,
      rows: clockedDays,
      params: {
        ...params,
        ...byEmployee('empId', {
          BusinessUnit: ({ unit }) => unit.code,
          Manager: ({ manager }) => manager,
          Status: ({ status }) => status.id,
          Collaborator: ({ id }) => id,
        }),
        DateFrom: from('day'),
        DateTo: until('day'),
        File_Type: ignored,
      },
      value: ({ all }, call) => {
        // Subtotals cover all matching days of a person, even if a page ends among his lines.
        const lines = withSubtotals(all, 'empId', dayLine, line);
        // A file holds all lines, so this branch comes before the paging.
        if (call.named['File_Type']) return sheet('time_clock', lines, call);
        return [pageOf('PointControl', lines, call.query.top, call.query.skip)];
      },
    },
    FilterBusinessUnitPointControl: {
      read: leaders,
      rows: businessUnits.map(({ code, name }) => ({ Value: code, Name: name })),
      params,
    },
    FilterStatusPointControl: {
      read: leaders,
      rows: employeeStatuses.map(({ id, name }) => ({ Id: id, Name: name })),
      params,
    },
  },
  menu: peopleReport(
    t('Time clock', 'Controle de ponto', 'Control de asistencia'),
    ADDRESS.timeClock,
    'fas fa-stopwatch',
  ),
};
