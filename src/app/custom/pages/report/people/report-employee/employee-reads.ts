/*
 * Describes what the employee report asks of the backend and what comes back. One filter form is
 * turned into named conditions, and the three requests, for the collaborators to choose from, the
 * page of employees and the download, put them together in the order their entity expects.
 * Conditions without a value drop out, so an untouched form asks for employees with only order and
 * paging. The functions just build the reads and keep no state.
 */
import { bare, Clause, each, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { formatOpenRange, isValidDate } from '@core/values/dates';
import { Page, pageClauses } from '@lists/page';
import { getCollaborators } from '@lookups/timesheets';

type Fields<Names extends string, T> = Partial<Record<Names, T | null>>;
type Placement =
  | 'collaborator'
  | 'jobTitle'
  | 'department'
  | 'module'
  | 'base'
  | 'placeOfWork'
  | 'businessUnit'
  | 'apportionmentGroup'
  | 'workingGroup'
  | 'workingGroupFunction'
  | 'profile'
  | 'seniority'
  | 'level'
  | 'status'
  | 'allocable'
  | 'demissionReason'
  | 'position'
  | 'manager';
/** Fields that the backend sends only to users with access. */
type Pay =
  | 'salary'
  | 'multiplePPR'
  | 'yearlyPPR'
  | 'pprAnticipation'
  | 'acquittancePPR'
  | 'bonusFaseI'
  | 'bonusFaseII'
  | 'aidCosts'
  | 'retentionBonus'
  | 'dailyProvision'
  | 'remuneration'
  | 'monthlyDividends'
  | 'plannedVariable'
  | 'tax';
type Documents = 'dependentsAmount' | 'identificationNumber' | 'AdpNum' | 'socialSecurityNumber' | 'pisNumber' | 'sex';

/**
 * Only empId is required; the other fields may be null or missing, and those of the last group may
 * hold text or numbers.
 */
export type EmployeeReportRow = { empId: number } & Fields<Placement | 'situationCost', string> &
  Fields<'birthDate' | 'startDate' | 'endDate', string> &
  Fields<Pay | 'benefits' | 'zvCost' | 'bonus' | 'idealCost', number> &
  Fields<Documents | 'sapCertification' | 'othersCertifications' | 'training', string | number>;

/**
 * The answer is a list of such pages, of which the report reads the first.
 */
export interface EmployeeReportPage {
  employeeList: EmployeeReportRow[] | null;
  /** True if the user may see what people are paid. */
  hasAccess?: boolean;
  count: number;
}

/**
 * The casts widen null; without them Filter, which is taken from start, would allow nothing but
 * null in these fields.
 */
const none = null as string | null;
const noDay = null as Date | null;

export const start = {
  company: none,
  placeOfWork: none,
  /** "2" for yes, "1" for no. */
  allocable: none,
  statuses: [] as string[],
  workingGroup: none,
  profile: none,
  level: none,
  seniority: none,
  role: none,
  module: none,
  department: none,
  unit: none,
  collaborator: none,
  hiredFrom: noDay,
  hiredTo: noDay,
  leftFrom: noDay,
  leftTo: noDay,
};
export type Filter = typeof start;

/** An invalid date counts as missing, because the list of people is also loaded while a date is mistyped. */
const range = (from: Date | null, to: Date | null) =>
  formatOpenRange(isValidDate(from) ? from : null, isValidDate(to) ? to : null);

/** The conditions by name, because each of the three entities expects them in a different order. */
function conditionsOf(form: Filter) {
  // An open end is filled in: with only leftTo on 1 June 2024 the range starts on 1970-01-01. With
  // neither day there is no range, and both conditions fall away.
  const [hired, left] = [range(form.hiredFrom, form.hiredTo), range(form.leftFrom, form.leftTo)];
  // bare sends a value as it is, while text puts it in quotes and doubles a quote inside, so O'P
  // becomes 'O''P'. Allocable goes from "1" or "2" to 0 or 1, and null stays null and sends
  // nothing. The 0 is a real condition and must not be treated as empty.
  return {
    placement: [
      bare('Filter_Base', form.company),
      text('Filter_City', form.placeOfWork),
      bare('Filter_Allocable', form.allocable && Number(form.allocable) - 1),
      ...each(bare, 'Filter_Status', form.statuses),
      text('Filter_WorkingGroup', form.workingGroup),
      text('Filter_Profile', form.profile),
      bare('Filter_Level', form.level),
      text('Filter_Seniority', form.seniority),
      text('Filter_Role', form.role),
      text('Filter_Module', form.module),
    ],
    department: bare('Filter_Department', form.department),
    person: bare('Filter_Collaborator', form.collaborator),
    hiredFrom: bare('Filter_StartDate', hired?.from),
    hiredTo: bare('Filter_EndDate', hired?.to),
    left: [bare('Filter_RescissionStartDate', left?.from), bare('Filter_RescissionEndDate', left?.to)],
    unit: text('Filter_BusinessUnit', form.unit),
  };
}

const orderOf = ({ sort, order }: Page): Clause => text('Filter_OrderBy', `${sort} ${order}`);

/**
 * Leaves out the chosen person, since otherwise the list would shrink to the one already chosen.
 */
export function getFilteredCollaborators(form: Filter) {
  const { placement, department, hiredFrom, hiredTo, left, unit } = conditionsOf(form);
  return getCollaborators(placement, hiredFrom, hiredTo, left, department, unit);
}

/**
 * Here hiredTo follows the leaving dates, unlike in the other two requests.
 */
export function getEmployees(form: Filter, page: Page): Read<EmployeeReportPage[]> {
  const { placement, department, person, hiredFrom, hiredTo, left, unit } = conditionsOf(form);
  // Only this entity is sent two blanks before the unit.
  const spacedUnit = unit && unit.replace(' eq ', ' eq  ');
  // Page 1 with 1000 hits gives "top eq 1000 and skip eq 1", so skip is not the number of rows to
  // pass over.
  const paging = pageClauses(page, ['top', 'skip']);
  return {
    entity: 'EmployeeService',
    query: filter(placement, department, person, hiredFrom, left, hiredTo, spacedUnit, orderOf(page), paging),
  };
}

/**
 * Sends no paging, so the file is not limited to the page on screen, and allows 60 seconds for the
 * answer.
 */
export function getEmployeeDownload(form: Filter, page: Page): Read {
  const { placement, department, person, hiredFrom, hiredTo, left, unit } = conditionsOf(form);
  return {
    entity: 'EmployeeDownloadService',
    query: filter(
      text('File_Type', 'XLS'),
      placement,
      department,
      person,
      hiredFrom,
      hiredTo,
      left,
      unit,
      orderOf(page),
    ),
    timeout: 60_000,
  };
}
