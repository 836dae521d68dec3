/*
 * Builds the sample data for closing timesheet periods: closures, approvers' lines with a detail
 * for each team member, and random appointments of hours. The generators walk back from the
 * current period and derive the state or number of rows from the distance, so closures and lines
 * agree on what is blocked, approved or paid. Lines refer to their period by its id, not by the id
 * of the closure. The line builder also serves the handler that opens a period at run time.
 */
import { type Employee, employees, hoursAfter, type Make, managers, type Row, timesheetPeriods } from '../../area';
import { costCenterOf, items } from './hours';
import { projects } from './projects';

// In this file, periods are counted back from the current one, which is 0. It has no closure period yet. Period 1 isn't open to
// managers, 2 waits for Helena's approval, 3 has no approvers, and 4 to 10 are blocked.
const WITHOUT_APPROVERS = 3;
const WITH_TWO_LINES = 4;
const isBlocked = (back: number) => back > WITHOUT_APPROVERS;

const [helena] = managers;

/**
 * The distance is added before the slice, so it still counts from the current period: the periods
 * kept have 1 to 10, not 0 to 9.
 */
const closed = (today: Date) =>
  timesheetPeriods(today)
    .map((period, back) => ({ ...period, back }))
    .slice(1, 11);

/** A time after the end of a period: `after(to, 6, 9.25)` is 9:15 on the sixth day after its last one. */
const after = (to: string, days: number, hours: number) => hoursAfter(to, days * 24 + hours);

const teamOf = (approver: number): Employee[] =>
  employees.filter(({ manager, active }) => manager === approver && active).slice(0, 12);

export const closurePeriods = ({ today }: Make): Row[] =>
  closed(today).map(({ id, to, back }) => ({
    ZVX_ClosurePeriod_ID: 50 - back,
    ZVX_BusinessOnePeriod_ID: id,
    Processed: isBlocked(back),
    ProcessedOn: isBlocked(back) ? after(to, 6, 9.25) : null,
  }));

/** Creates an approver's part of a closure period. It is neither approved nor paid yet. */
export const newLine = (period: number, approver: number, newId: () => number, team = teamOf(approver)): Row => ({
  ZVX_ClosurePeriodLine_ID: newId(),
  PeriodId: period,
  ApproverId: approver,
  Approved: false,
  ApprovedDate: null,
  AutomaticallyApproved: false,
  AlreadyPaid: false,
  Details: team.map(({ id, name }) => ({
    ZVX_ClosurePeriodLineDetail_ID: newId(),
    EmpId: id,
    Name: name,
    Additional: `${(id * 7 + period) % 24}:${id % 2 ? '30' : '00'}`,
    Paid: null,
  })),
});

/**
 * Lines and details draw on one counter. A line takes its id before its details do, so a first
 * line with 12 people uses 7001 to 7013 and the next one starts at 7014.
 */
export function closureLines({ today }: Make): Row[] {
  let lastId = 7000;
  const newId = () => ++lastId;
  return closed(today)
    .filter(({ back }) => back !== WITHOUT_APPROVERS)
    .flatMap(({ id, to, back }) =>
      managers.flatMap((manager, i) => {
        const team = teamOf(manager.id);
        // A full team of 12 is split into 7 and 5. Both lines get the same approval below, since
        // it depends on the manager's index.
        const teams = back === WITH_TWO_LINES && manager === helena ? [team.slice(0, 7), team.slice(7)] : [team];
        return teams.map((people) => {
          const line = newLine(id, manager.id, newId, people);
          // Two periods back, the managers at index 0 and 1 are still pending. Approvals fall on
          // the first to third day after the period at 10:30, before the blocking on the sixth.
          if (isBlocked(back) || (back === 2 && i > 1)) {
            const ApprovedDate = after(to, 1 + (i % 3), 10.5);
            Object.assign(line, { Approved: true, ApprovedDate, AutomaticallyApproved: i % 3 === 2 });
          }
          if (isBlocked(back)) {
            line['AlreadyPaid'] = true;
            for (const detail of line['Details']) detail.Paid = detail.Additional;
          }
          return line;
        });
      }),
    );
}

export function appointments({ today, many, pick, int }: Make): Row[] {
  const teams = managers.map(({ id }) => ({ id, team: teamOf(id) }));
  return timesheetPeriods(today).flatMap(({ id: period }, back) =>
    teams.flatMap(({ id, team }) =>
      many((id === helena.id ? 250 : 40) / (isBlocked(back) ? 5 : 1), () => {
        const [consultant, project, item] = [pick(team), pick(projects), pick(items)];
        return {
          IdPeriodo: period,
          Manager: String(id),
          CardCode: costCenterOf(consultant),
          Consultant: consultant.name,
          CustomerCardCode: project.customer.code,
          Customer: project.customer.name,
          ProfitCenter: `P${project.number}`,
          Project: project.name,
          BusinessUnit: project.unit.code,
          ItemCode: item.code,
          ItemDescription: item.name,
          Hours: int(1, 32) / 2,
        };
      }),
    ),
  );
}
