/*
 * Reports corrections of working times, their approvers and the time until a decision. Two sources
 * are merged: generated adjustments of the past and those that the store holds as filed requests,
 * both brought into the same shape with times in minutes. The merged rows are then restricted to
 * the caller's own unless he has access. Only after this are they sorted, totalled, given
 * subtotals and cut into a page. The download takes the same path and writes the resulting lines
 * to a spreadsheet.
 */
import {
  ADDRESS,
  anyOf,
  type Area,
  byEmployee,
  type Call,
  type Employee,
  employeeById,
  type Entity,
  from,
  ignored,
  type Make,
  reference,
  type Row,
  staff,
  sumOf,
  t,
  until,
  users,
} from '../../../area';
import { requestStates } from '../../requests/life';
import { hasAccess, hoursText, pageOf, peopleReport, sheet, withSubtotals } from './personnel';

const TABLE = 'ZVX_TimesheetAdjustment';

/** Creates adjustments of each employee's last twelve months, whose requests are no longer kept. Their times are in minutes. */
const earlier = ({ many, int, pick, daysAgo }: Make): Row[] =>
  users.flatMap(({ id, manager, left }) =>
    many(int(10, 14), () => {
      // Listing CO three times more makes it the most frequent state. Only the states CO and NA
      // get a waiting time, as in filed.
      const Status = pick(['CO', 'CO', 'CO', ...Object.keys(requestStates)]);
      return {
        UserId: id,
        ManagerId: manager,
        Date: daysAgo((left ?? 0) + int(1, 360)),
        entry: int(28, 40) * 15,
        exit: int(64, 78) * 15,
        waited: ['CO', 'NA'].includes(Status) ? int(10, 4000) : null,
        Status,
      };
    }),
  );

/**
 * Reads hours and minutes as written and ignores the offset: a text with T08:05 gives 8 * 60 + 5 =
 * 485. A missing time gives null.
 */
const minuteOfDay = (time: string | null | undefined) =>
  time ? Number(time.slice(11, 13)) * 60 + Number(time.slice(14, 16)) : null;

/** Returns the adjustments that were filed as requests, with the current state of these requests. */
function filed({ store }: Call): Row[] {
  const documents = store.rows(TABLE);
  // Starts from the requests, so a document that was saved but not filed does not appear. Requests
  // about other tables, or without a stored document, are skipped.
  return store.rows('Request').flatMap(({ TableName, Record_ID, State, CreatedAt, CloseDate }) => {
    const document = TableName === TABLE && documents.find((row) => row[`${TABLE}_ID`] === Record_ID);
    if (!document) return [];
    // An open request has no waiting time yet, so its CloseDate is not read.
    const decided = ['CO', 'NA'].includes(State);
    return {
      UserId: document['AD_User_ID'],
      ManagerId: document['ZVX_Manager_ID'],
      Date: `${document['DateDoc'].slice(0, 10)}T00:00:00Z`,
      entry: minuteOfDay(document['ZVX_EntryHour']),
      exit: minuteOfDay(document['ZVX_ExitHour']),
      waited: decided ? Math.round((Date.parse(CloseDate) - Date.parse(CreatedAt)) / 60_000) : null,
      Status: State,
    };
  });
}

/**
 * Returns the minutes worked on a day. It counts like the request's form, where days of more than five hours include a break of
 * one hour.
 */
function worked({ entry, exit }: Row): number | null {
  if (entry === null || exit === null) return null;
  // From 485 to 1020 are 535 minutes, of which 475 remain after the break. Exactly 300 minutes
  // lose nothing.
  return exit - entry - (exit - entry > 300 ? 60 : 0);
}

const shown = (minutes: number | null) => (minutes === null ? null : hoursText(minutes));

/**
 * Formats adjustments and subtotals alike. A subtotal passes only a person and a total, so the
 * defaults leave the other columns null, and its missing Status leads to the text "Subtotal".
 */
function line({ UserId, ManagerId, Date = null, entry = null, exit = null, total, waited = null, Status }: Row): Row {
  const { name, department } = employeeById(UserId)!;
  return {
    Requester: name,
    Department: department.name,
    Date,
    Entry: shown(entry),
    Exit: shown(exit),
    Total: shown(total),
    Approver: employeeById(ManagerId)?.name ?? null,
    TimeToApprover: shown(waited),
    Status: requestStates[Status as keyof typeof requestStates] ?? t('Subtotal', 'Subtotal', 'Subtotal'),
  };
}

function pageFor(rows: Row[], { named }: Call): Row {
  const nameOf = ({ UserId }: Row) => employeeById(UserId)!.name;
  // The total is added first because the subtotals sum it. People are ordered by name and their
  // adjustments from newest to oldest; withSubtotals keeps this order when it groups.
  const sorted = rows
    .map((row): Row => ({ ...row, total: worked(row) }))
    .sort((a, b) => nameOf(a).localeCompare(nameOf(b)) || b['Date'].localeCompare(a['Date']));
  const lines = withSubtotals(sorted, 'UserId', line, (own) =>
    line({ UserId: own[0]['UserId'], total: sumOf(own, 'total') }),
  );
  // Named parameters hold lists, hence the first entry. Without Top and Skip, the page contains
  // all lines.
  return pageOf('TimesheetAdjustments', lines, named['Top']?.[0], named['Skip']?.[0]);
}

const report: Entity = {
  read: staff,
  // Filed adjustments are read at each call, so a new request shows at once. The restriction sits
  // here because the page and the download share this step; a UserId in the query cannot get round
  // it.
  list: (rows, call) => [...rows, ...filed(call)].filter(({ UserId }) => hasAccess(call) || UserId === call.user.id),
  params: {
    InitialDate: from('Date'),
    FinalDate: until('Date'),
    UserId: anyOf('UserId'),
    ...byEmployee('UserId', { DepartmentId: ({ department }) => department.id }),
    Status: anyOf('Status'),
    FileType: ignored,
  },
};

const offered = (isOffered: (person: Employee, call: Call) => boolean): Entity => ({
  read: staff,
  // Tests the users for each call, since the answer depends on the caller. With access, the
  // approvers are those who manage at least one user; without it, only the caller's own manager.
  list: (_, call) =>
    users.filter((user) => isOffered(user, call)).map(({ id, name }) => ({ UserId: id, Description: name })),
});

export const area: Area = {
  zv: {
    TimesheetAdjustmentAccessService: { read: staff, list: (_, call) => [{ HasAccess: hasAccess(call) }] },
    TimesheetAdjustmentRequesterService: offered(({ id }, call) => hasAccess(call) || id === call.user.id),
    TimesheetAjustmentApprovers: offered(({ id }, call) =>
      hasAccess(call) ? users.some(({ manager }) => manager === id) : id === call.user.manager,
    ),
    TimesheetAdjustmentReportService: { ...report, rows: earlier, value: ({ all }, call) => [pageFor(all, call)] },
    TimesheetAdjustmentDownloadReportService: {
      ...report,
      rowsOf: 'TimesheetAdjustmentReportService',
      // Takes just the lines out of the page record, subtotals included. Top and Skip would limit
      // the file as well if they were sent.
      value: ({ all }, call) => sheet('timesheet_adjustments', pageFor(all, call)['TimesheetAdjustments'], call),
    },
  },
  adds: { CReferenceLists: reference(TABLE, 'DocStatus', requestStates) },
  menu: peopleReport(
    t('Timesheet adjustments', 'Ajustes de ponto', 'Ajustes de asistencia'),
    ADDRESS.timesheetAdjustments,
    'fas fa-clock-rotate-left',
    staff,
  ),
};
