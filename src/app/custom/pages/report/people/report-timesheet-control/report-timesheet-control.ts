/*
 * Defines a list of daily time records with subtotal rows: its filter form, request, columns and
 * download. `timeClock` gets the list's state, prepares the options of the select fields and hands
 * the form to `getPointControl`, which builds the query for a page as well as for the file. A new
 * unit, manager or status flows down to the options of the fields that depend on it. The signal
 * `showDetails` ties together the tick box, the folding of the daily rows and the reset before a
 * search.
 */
import { inject, signal } from '@angular/core';
import { bare, text } from '@core/backend/query';
import { mapRead, Read, tidied } from '@core/backend/read';
import { AppEnvService } from '@core/environment/app-env.service';
import { Viewport } from '@core/platform/viewport.service';
import { formatDateFilterDayBegin } from '@core/values/dates';
import { joined } from '@core/values/lists';
import { lookup } from '@forms/option-list';
import { List } from '@lists/list';
import { Page, pageOptions, pageRecord, PageRecord } from '@lists/page';
import { inDatabase, managersAndStaff } from '@lookups/staff';
import { codeColumn } from '../../code-column';
import { DetailedList } from '../detailed-list.component';

/** One day of a person, or the subtotal of his days. The figures are texts to be shown as they are. */
interface PointControlRow {
  Consultant: string;
  BusinessUnit: string;
  Date: string | null;
  PointingHours: string;
  WorkShiftHours: string;
  PointHours: string;
  Balance: string;
  /**
   * Decides how the row is shown: a subtotal is bold, has no date and is never folded.
   */
  SubTotal: boolean;
  /**
   * Needed for the colour of the balance cell, because `Balance` is a text and isn't compared with
   * zero here.
   */
  NegativeBalance: boolean;
}
type PointControlPage = PageRecord<'PointControl', PointControlRow>;

/**
 * Serves as the initial form and as the source of the type `Filter`. Without the casts the fields
 * would have the type null alone.
 */
const start = {
  unit: null as string | null,
  manager: null as string | null,
  status: null as string | null,
  collaborator: null as string | null,
  from: null as Date | null,
  to: null as Date | null,
};
type Filter = typeof start;

/**
 * Only the download passes `fileType`. Page and file share the conditions, so a new filter added
 * here applies to both.
 */
export const getPointControl = (
  database: string,
  form: Filter,
  page: Pick<Page, 'hits' | 'page'>,
  fileType?: string,
): Read<PointControlPage> => ({
  entity: 'PointControl',
  query: [
    ...pageOptions(page, 'pages from 1'),
    ...inDatabase(
      database,
      text('BusinessUnit', form.unit),
      bare('Manager', form.manager),
      bare('Status', form.status),
      bare('Collaborator', form.collaborator),
      bare('DateFrom', formatDateFilterDayBegin(form.from)),
      bare('DateTo', formatDateFilterDayBegin(form.to)),
      text('File_Type', fileType),
    ),
  ],
});

/**
 * Puts the code before the name, so "10" and "North" read "10 - North". `Value` stays as it is,
 * because it's the id that the filter sends.
 */
function getBusinessUnits(database: string) {
  const units: Read<{ Value: string; Name: string }[]> = {
    entity: 'FilterBusinessUnitPointControl',
    query: inDatabase(database),
  };
  return tidied(mapRead(units, (rows) => rows.map(({ Value, Name }) => ({ Value, Name: joined(' - ', Value, Name) }))));
}

const getStatus = (database: string) =>
  tidied<{ Id: number; Name: string }>({ entity: 'FilterStatusPointControl', query: inDatabase(database) });

const CLOCK = 'REPORT.HUMAN_RESOURCES.TIMESHEET_CONTROL';

export function timeClock({
  screen,
  found,
}: List<Filter, PointControlRow, PointControlPage>): DetailedList<Filter, PointControlRow, PointControlPage> {
  const [viewport, showDetails] = [inject(Viewport), signal(false)];
  const database = inject(AppEnvService).FILTER_DATABASE;
  const units = lookup(() => getBusinessUnits(database), { id: 'Value', text: 'Name' })(screen);
  const statuses = lookup(() => getStatus(database), { id: 'Id', text: 'Name' })(screen);
  const { managers, collaborators } = managersAndStaff(screen);
  // Loads the collaborators that suit the changed form and drops the chosen one, who may be
  // missing from the new options. The returned object holds just the values to overwrite.
  const changed = (form: Filter) => {
    collaborators.load(form);
    return { collaborator: null };
  };
  // The manager is set to null before the form goes to `changed`. Otherwise the collaborators
  // would be loaded for a manager who is dropped in the same step.
  const unitChanged = (form: Filter) => {
    managers.load(form);
    return { manager: null, ...changed({ ...form, manager: null }) };
  };
  return {
    panel: 'open',
    start,
    fields: [
      {
        kind: 'native',
        of: 'unit',
        id: 'business-unit',
        label: 'APP.BUSINESS_UNIT',
        options: units,
        changed: unitChanged,
      },
      { kind: 'single', of: 'manager', id: 'manager', label: `${CLOCK}.MANAGER`, options: managers, changed },
      { kind: 'native', of: 'status', id: 'status', label: `${CLOCK}.STATUS`, options: statuses, changed },
      {
        kind: 'single',
        of: 'collaborator',
        id: 'collaborator',
        label: `${CLOCK}.COLLABORATOR`,
        options: collaborators,
      },
      {
        kind: 'dates',
        from: 'from',
        to: 'to',
        labels: [`${CLOCK}.DATE_FROM`, `${CLOCK}.DATE_TO`],
        required: true,
        anyOrder: true,
      },
    ],
    // `unitChanged` is called for its effect: it loads managers and collaborators again without a
    // unit. The nulls it returns are the same as in `start`.
    cleared: () => ({ ...start, ...unitChanged(start) }),
    ready: ({ from, to }) => !!from && !!to,
    searchWhileLoading: true,
    // Each search begins with the daily rows folded, even if the user had opened them for the
    // previous result.
    beforeSearch: (goOn) => {
      showDetails.set(false);
      goOn();
    },
    runs: 'on search',
    request: (form, page) => getPointControl(database, form, page),
    ...pageRecord('PointControl'),
    columns: [
      { caption: `${CLOCK}.CONSULTANT`, field: 'Consultant' },
      codeColumn('APP.BUSINESS_UNIT', 'BusinessUnit', units),
      {
        caption: `${CLOCK}.DATE`,
        field: 'Date',
        class: 'figure-cell',
        text: (row) => (row.SubTotal ? '' : row.Date),
      },
      { caption: `${CLOCK}.POINTING_HOURS`, field: 'PointingHours', type: 'number' },
      { caption: `${CLOCK}.WORK_SHIFT_HOURS`, field: 'WorkShiftHours', type: 'number' },
      { caption: `${CLOCK}.POINT_HOURS`, field: 'PointHours', type: 'number' },
      {
        caption: `${CLOCK}.BALANCE_HOURS`,
        field: 'Balance',
        type: 'number',
        class: ({ NegativeBalance }) => NegativeBalance && 'danger-cell',
      },
    ],
    rowClass: ({ SubTotal }) => SubTotal && 'bold-cell',
    // Without the tick only subtotals stay visible; with it no row is folded.
    folded: ({ SubTotal }) => !SubTotal && !showDetails(),
    search: { pattern: true },
    keeps: ['search text'],
    sort: false,
    pages: { by: 'server' },
    file: { of: 'form', request: (form) => getPointControl(database, form, { hits: 1_000_000, page: 1 }, 'XLS') },
    details: {
      label: `${CLOCK}.SHOW_DETAILS`,
      ticked: showDetails,
      // The tick box needs a viewport of at least 992 pixels and a result with rows; at 991 it
      // isn't offered.
      offered: () => viewport.width() >= 992 && !!found()?.rows.length,
    },
  };
}
