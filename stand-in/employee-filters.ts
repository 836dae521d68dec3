import { holds } from './engine/compare';
import type { Call, Parameter } from './engine/entity';
import { dayText, type Employee, employeeById } from './firm';

const dayBefore = ({ store: { today } }: Call, days: number | null) =>
  days === null ? null : dayText(today.getFullYear(), today.getMonth() + 1, today.getDate() - days);

/**
 * Creates parameters that filter rows by properties of their employee, whose id each row has in `idField`. The functions return
 * the value to compare: `byEmployee('Id', { Status: ({ status }) => status.id })`. If a filter repeats a name, one of its
 * values has to match.
 */
export const byEmployee = (idField: string, names: Record<string, (employee: Employee) => unknown>) =>
  Object.fromEntries(
    Object.entries(names).map(([name, valueOf]): [string, Parameter] => [
      name,
      (row, _value, _operator, { named }) =>
        named[name].some((wanted) => String(wanted) === String(valueOf(employeeById(row[idField])!))),
    ]),
  );

const bound =
  (date: 'hired' | 'left', operator: 'ge' | 'le'): Parameter =>
  (row, value, _operator, call) =>
    holds(dayBefore(call, employeeById(row['empId'])![date]), operator, value);

/** The filter names of the employee report and of its list of people. The rows have the employee's id in `empId`. */
export const employeeFilters: Record<string, Parameter> = {
  ...byEmployee('empId', {
    Filter_Collaborator: ({ id }) => id,
    Filter_Base: ({ organization }) => organization.company.id,
    Filter_City: ({ organization }) => organization.city,
    Filter_Allocable: ({ allocable }) => Number(allocable),
    Filter_Status: ({ status }) => status.id,
    Filter_WorkingGroup: ({ workGroup }) => workGroup.code,
    Filter_Profile: ({ profile }) => profile.code,
    Filter_Level: ({ level }) => level.id,
    Filter_Seniority: ({ seniority }) => seniority.code,
    Filter_Role: ({ position }) => position.code,
    Filter_Module: ({ module }) => module.code,
    Filter_Department: ({ department }) => department.id,
    Filter_BusinessUnit: ({ unit }) => unit.code,
  }),
  Filter_StartDate: bound('hired', 'ge'),
  Filter_EndDate: bound('hired', 'le'),
  Filter_RescissionStartDate: bound('left', 'ge'),
  Filter_RescissionEndDate: bound('left', 'le'),
};
