/*
 * Defines the balance report: its filter form, the requests made from it, and a table that differs
 * between phone and wide screens. A search turns the form into conditions, which the page request
 * and the download share, and the lines that come back are given the colour of their mark. Sorting
 * and paging are left to the backend and travel with each page request. The getters at the end ask
 * for the layout at every read, so one definition serves both.
 */
import { bare, filter, text } from '@core/backend/query';
import { mapRead, Read, tidied } from '@core/backend/read';
import { injectPhoneLayout } from '@core/platform/viewport.service';
import { joined } from '@core/values/lists';
import { fixedOptions, lookup, OptionList } from '@forms/option-list';
import { Define } from '@lists/list';
import { Page, pageClauses, PageRecord } from '@lists/page';
import { customersByCode } from '@lookups/customers';
import { COLLABORATOR, consultantStatuses, getCollaborators } from '@lookups/timesheets';
import { appointmentMonth, dateRange, projectManagers, RESOURCE_PAGE_SIZES } from '../resource-reports';
import { BALANCE, BalanceLine, BalanceRow, injectBalanceColumns, searchedFields, withColour } from './balance-columns';

/**
 * Choices are held as texts, even those that the query writes without quotes, such as the
 * consultant. Null means that nothing is chosen.
 */
type Choices = 'project' | 'active' | 'customer' | 'manager' | 'status' | 'consultant' | 'allocable' | 'balance';
type Dates = 'appointedFrom' | 'appointedTo' | 'projectFrom' | 'projectTo';
export type BalanceFilter = Record<Choices, string | null> & Record<Dates, Date | null>;
type BalanceReportPage = PageRecord<'Projects', BalanceLine>;

/**
 * In milliseconds: 600,000 / 1,000 / 60 = 10 minutes.
 */
const TEN_MINUTES = 600_000;

/**
 * A function, so that opening and clearing each get an object of their own, with the end of the
 * month worked out at that moment. The balance starts with '1', the option for all items, rather
 * than with null.
 */
export const start = (): BalanceFilter => ({
  project: null,
  active: null,
  customer: null,
  manager: null,
  status: null,
  consultant: null,
  allocable: null,
  balance: '1',
  appointedFrom: null,
  appointedTo: appointmentMonth().to,
  projectFrom: null,
  projectTo: null,
});

/**
 * `bare` writes a value without quotes and `text` puts it in quotes, so the same '1' becomes
 * `Filter_Balance eq 1` but `Filter_Allocable eq '1'`. The form holds both as texts, so the
 * compiler doesn't notice if the two functions are mixed up.
 */
const conditions = (form: BalanceFilter) => [
  bare('Filter_DocNum', form.project),
  text('Filter_ActivatedTallyon', form.active),
  text('Filter_CustomerCardCode', form.customer),
  text('Filter_Manager', form.manager),
  bare('Filter_ConsultantStatus', form.status),
  bare('Filter_EmpId', form.consultant),
  text('Filter_Allocable', form.allocable),
  bare('Filter_Balance', form.balance),
  ...dateRange(['Filter_StartingDateTallyon', 'Filter_EndingDateTallyon'], form.appointedFrom, form.appointedTo),
  ...dateRange(['Filter_StartingDatePeriod', 'Filter_EndingDatePeriod'], form.projectFrom, form.projectTo),
];

/**
 * The names `top` and `skip` are given in lower case here, unlike the `Top` and `Skip` that
 * `pageClauses` writes by default.
 */
export const getBalanceReport = (form: BalanceFilter, page: Page): Read<BalanceReportPage> => ({
  entity: 'BalanceReportService',
  query: filter(
    conditions(form),
    text('SortField', page.sort),
    text('SortDir', page.order),
    pageClauses(page, ['top', 'skip']),
  ),
  timeout: TEN_MINUTES,
});

/**
 * Sends the conditions of the form without page or sort, so the request for the file isn't limited
 * to the page shown.
 */
export const downloadBalanceReport = (form: BalanceFilter): Read => ({
  entity: 'BalanceReportDownloadService',
  query: filter(conditions(form), text('FileType', 'XLS')),
  timeout: TEN_MINUTES,
});

/**
 * Project 12 named Alfa is offered as "12 - Alfa". The number remains the id and is what the form
 * holds and `Filter_DocNum` receives.
 */
const numberedProjects = lookup(
  () =>
    mapRead(tidied<{ projectNumber: number; projectName: string }>({ entity: 'ProjectFilterService' }), (rows) =>
      rows.map(({ projectNumber, projectName }) => ({
        projectNumber,
        name: joined(' - ', projectNumber, projectName),
      })),
    ),
  { id: 'projectNumber', text: 'name' },
);

/**
 * The argument of `load` arrives here as the status; null stands for no chosen status.
 */
const getFilterConsultant = (status: string | null) => getCollaborators(bare('Filter_Status', status));

export const balanceReport: Define<BalanceFilter, BalanceRow, BalanceReportPage> = ({ screen }) => {
  const phoneLayout = injectPhoneLayout();
  const columns = injectBalanceColumns();
  const projects = numberedProjects(screen);
  const customers = customersByCode(screen);
  const managers = projectManagers(screen);
  const statuses = consultantStatuses(screen);
  // Loaded at once without a status, so that a consultant can be chosen before any status is.
  const consultants = new OptionList(screen, getFilterConsultant, COLLABORATOR).load(null);
  return {
    panel: 'open',
    start,
    fields: [
      {
        kind: 'autocomplete',
        of: 'project',
        id: 'project',
        label: `${BALANCE}.PROJECT`,
        help: `${BALANCE}.PROJECT_INPUT_TIP`,
        helpIcon: true,
        options: projects,
      },
      {
        kind: 'native',
        of: 'active',
        id: 'active',
        label: `${BALANCE}.ACTIVE`,
        options: fixedOptions({
          Sim: 'REPORT.RESOURCE_MANAGEMENT.APPOINTMENT.YES',
          Nao: 'REPORT.RESOURCE_MANAGEMENT.APPOINTMENT.NO',
        }),
        unsorted: true,
      },
      { kind: 'autocomplete', of: 'customer', id: 'customer', label: `${BALANCE}.CUSTOMER`, options: customers },
      {
        kind: 'single',
        of: 'manager',
        id: 'project-manager',
        label: `${BALANCE}.PROJECT_MANAGER`,
        options: managers,
        onlyEntry: 'locked',
      },
      {
        kind: 'native',
        of: 'status',
        id: 'status',
        label: `${BALANCE}.COLLABORATOR_STATUS`,
        options: statuses,
        // Another status brings another list of consultants, in which the chosen one may be
        // missing, so the choice is emptied along with it.
        changed: ({ status }) => {
          consultants.load(status);
          return { consultant: null };
        },
      },
      {
        kind: 'autocomplete',
        of: 'consultant',
        id: 'consultant',
        label: `${BALANCE}.CONSULTANT`,
        options: consultants,
      },
      {
        kind: 'native',
        of: 'allocable',
        id: 'allocable',
        label: `${BALANCE}.COLLABORATOR_ALLOCABLE`,
        options: fixedOptions([
          ['1', 'REPORT.HUMAN_RESOURCES.YES'],
          ['0', 'REPORT.HUMAN_RESOURCES.NO'],
        ]),
        unsorted: true,
      },
      {
        kind: 'native',
        of: 'balance',
        id: 'balance',
        label: `${BALANCE}.BALANCE`,
        options: fixedOptions({ 1: `${BALANCE}.ALL_ITEMS`, 2: `${BALANCE}.WITH_BALANCE`, 3: `${BALANCE}.NO_BALANCE` }),
        unsorted: true,
      },
      {
        kind: 'dates',
        from: 'appointedFrom',
        to: 'appointedTo',
        labels: [`${BALANCE}.DATE_INIT_MY`, `${BALANCE}.DATE_FIN_MY`],
        anyOrder: true,
      },
      {
        kind: 'dates',
        from: 'projectFrom',
        to: 'projectTo',
        labels: [`${BALANCE}.DATE_INIT_PERIOD`, `${BALANCE}.DATE_FIN_PERIOD`],
        anyOrder: true,
      },
    ],
    // The list may hold only the consultants with the last chosen status, so all are loaded again.
    cleared: () => {
      consultants.load(null);
      return start();
    },
    // Choosing a status or clearing the form makes the report unready again until the consultants
    // have arrived.
    ready: () => ![projects, customers, managers, statuses, consultants].some((list) => list.loading()),
    clearsResult: true,
    runs: 'on search',
    request: getBalanceReport,
    // The answer is an array whose first record holds the lines. Without a record, or with null
    // for its projects, the result is undefined, not an empty array. A line whose balance is null
    // turns red, as `Number(null)` is 0.
    rows: ([record]) => record?.Projects?.map(withColour),
    // Has to come from the backend, because the rows at hand are only one page of the result.
    total: ([record]) => record?.Count,
    file: { of: 'form', request: downloadBalanceReport },
    // The backend's name for its default order. No column has this name.
    sort: { key: 'docEntry', order: 'desc', by: 'server' },
    keeps: ['search text'],
    // This and the next members are getters because the layout can change while the list is open.
    // Copying the object with a spread would read each of them once and freeze the layout of that
    // moment.
    get columns() {
      return phoneLayout() ? columns.phone : columns.wide;
    },
    // The phone columns have exact widths, which the browser keeps only in a fixed layout; the
    // wide ones have minimum widths and may grow.
    get fixedLayout() {
      return phoneLayout();
    },
    // The backend pages in both layouts; only the wide one names its own page sizes.
    get pages() {
      return { by: 'server' as const, sizes: phoneLayout() ? undefined : RESOURCE_PAGE_SIZES };
    },
    get search() {
      return phoneLayout() ? undefined : { fields: searchedFields, pattern: true };
    },
    get toolsWithoutRows() {
      return !phoneLayout();
    },
  };
};
