/*
 * Turns one filter object into the backend requests of the time tracking report. A filter begins
 * with the choices and dates that `start` gives; `conditions` translates it into clauses, and the
 * page of rows and the XLS file both use these, so the two are restricted in the same way. The
 * list of projects is asked for with a smaller set of clauses built from the same filter, while
 * the option lists at the end take nothing from it.
 */
import { bare, chosen, filter, text, When } from '@core/backend/query';
import { Read, tidied } from '@core/backend/read';
import { entityList } from '@forms/option-list';
import { Page, pageClauses, PageRecord } from '@lists/page';
import { appointmentMonth, dateRange } from '../resource-reports';
import { TimeTrackingRow } from './time-tracking-table';

const nothingChosen = {
  projectUnit: null,
  active: null,
  customer: null,
  projectStatus: null,
  projectType: null,
  internal: null,
  manager: null,
  project: null,
  collaborator: null,
  allocable: null,
  collaboratorUnit: null,
  collaboratorStatus: null,
};

/**
 * The keys come from `nothingChosen`, so a choice added there is typed and set to null by `start`
 * without further work. It restricts nothing until `conditions` gets a clause for it.
 */
export type TimeTrackingFilter = Record<keyof typeof nothingChosen, string | null> &
  Record<'recordedFrom' | 'recordedTo' | 'from' | 'to', Date | null>;

export type TimeTrackingReportPage = PageRecord<
  'TimeTracking',
  TimeTrackingRow,
  Record<'TotalHoursPage' | 'TotalHours', number | string | null>
>;

const FIVE_MINUTES = 300_000;

/**
 * Both date ranges begin as the same month: on 10 June 2024 each runs from 26 May to 25 June. The
 * clock is read at each call, so a new filter follows the current day.
 */
export function start(): TimeTrackingFilter {
  const { from, to } = appointmentMonth();
  return { ...nothingChosen, recordedFrom: from, recordedTo: to, from, to };
}

/**
 * "ALL" is a real option value, so a plain test for a choice would send it as a condition. With
 * this test it asks for nothing, just as null does.
 */
const notAll: When = (value) => chosen(value) && value !== 'ALL';

/**
 * `text` puts the value in quotes and `bare` doesn't: customer "C1" becomes `Filter_Customer eq
 * 'C1'`, but project "7" becomes `Filter_Project eq 7`. Null choices leave no clause behind.
 */
const conditions = (form: TimeTrackingFilter) => [
  text('Filter_ProjectBusinessUnit', form.projectUnit),
  text('Filter_ActiveTallyon', form.active, notAll),
  text('Filter_Customer', form.customer),
  text('Filter_ProjectStatus', form.projectStatus),
  text('Filter_ProjectType', form.projectType),
  text('Filter_Internal', form.internal, notAll),
  text('Filter_ProjectManager', form.manager),
  bare('Filter_Project', form.project),
  bare('Filter_Consultant', form.collaborator),
  text('Filter_Allocable', form.allocable),
  text('Filter_ConsultantBusinessUnit', form.collaboratorUnit),
  bare('Filter_ConsultantStatus', form.collaboratorStatus),
  ...dateRange(['Filter_RecordInitialDate', 'Filter_RecordFinalDate'], form.recordedFrom, form.recordedTo),
  ...dateRange(['Filter_TimeTrackingInitialDate', 'Filter_TimeTrackingFinalDate'], form.from, form.to),
];

export const getReportAppointments = (form: TimeTrackingFilter, page: Page): Read<TimeTrackingReportPage> => ({
  entity: 'TimeTrackingService',
  query: filter(conditions(form), pageClauses(page)),
  timeout: FIVE_MINUTES,
});

/**
 * No page clauses are added, so the request for the file isn't limited to the page on screen.
 */
export const getDownloadReport = (form: TimeTrackingFilter): Read => ({
  entity: 'TimeTrackingDownloadService',
  // The backend has always received these two with a second blank before them.
  query: filter(conditions(form), ` ${text('FileType', 'XLS')}`, ` ${text('FileName', 'Relatório_Apontamentos')}`),
  timeout: FIVE_MINUTES,
});

/**
 * The clauses of `conditions` can't be reused, because this service has its own names for the same
 * choices: the customer is `Filter_CustomerCode` here and `Filter_Customer` there.
 */
export const getProject = (form: TimeTrackingFilter) =>
  tidied<{ ProjectNumber: number; Project: string }>({
    entity: 'ProjectService',
    query: filter(
      text('Filter_BusinessUnit', form.projectUnit),
      text('Filter_CustomerCode', form.customer),
      text('Filter_ProjectType', form.projectType),
      text('Filter_Status', form.projectStatus),
      text('Filter_Manager', form.manager),
    ),
    timeout: 120_000,
  });

export const projectUnits = entityList('FilterProjectBusinessUnit', 'projectBUId', 'projectBUName');
export const projectTypes = entityList('FilterProjectType', 'projectTypeId', 'projectTypeName');

/** The people who record hours. */
export const appointers = entityList('FilterConsultantPointing', 'EmpId', 'EmpName');
