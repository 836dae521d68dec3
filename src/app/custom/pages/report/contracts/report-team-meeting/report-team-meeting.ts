/*
 * Defines the list of team meetings: its search form, the request, the columns, the Excel sheet
 * and the detail of a row. The values of the form pass the two range rules and go to
 * `getProjectList`, whose rows then feed the columns, the sheet and the detail. Sheet and detail
 * share `facts`, so a change there alters both.
 */
import { inject } from '@angular/core';
import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFilterDayBegin, lateFrom } from '@core/values/dates';
import { joined } from '@core/values/lists';
import { Rule } from '@forms/field';
import { Detail } from '@lists/columns';
import { tooLong } from '@lists/date-range';
import { Define } from '@lists/list';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { contractManagers, meetingStatuses, statusField } from '../contract-lists';

type TeamMeetingRow = Record<
  'nameDM' | 'subject' | 'datePlan' | 'status' | 'dateReal' | 'comments' | 'minutemeeting',
  string | null
>;

/**
 * The type of the form is taken from this object. Without the casts each field would have the type
 * null and accept no value. The fields and rules below refer to these keys by name.
 */
export const start = {
  manager: null as string | null,
  status: null as string | null,
  plannedFrom: null as Date | null,
  plannedTo: null as Date | null,
  realizedFrom: null as Date | null,
  realizedTo: null as Date | null,
};

/**
 * Both ends of a range are sent as the beginning of their day: 1 to 31 March 2024 becomes
 * `datePlanIni eq 2024-03-01T00:00:00Z and datePlanFin eq 2024-03-31T00:00:00Z`. Only the status
 * is written in quotes.
 */
export const getProjectList = (form: typeof start): Read<TeamMeetingRow[]> => ({
  entity: 'MeetingTeam',
  query: filter(
    bare('userIdDM', form.manager),
    text('status', form.status),
    bare('datePlanIni', formatDateFilterDayBegin(form.plannedFrom)),
    bare('datePlanFin', formatDateFilterDayBegin(form.plannedTo)),
    bare('dateRealIni', formatDateFilterDayBegin(form.realizedFrom)),
    bare('dateRealFin', formatDateFilterDayBegin(form.realizedTo)),
  ),
});

const MEETING = 'REPORT.OUTSOURCING.TEAM_MEETING';

/** Checks the length of a range before the order of its dates, which is why the date fields accept any order. */
export const rangeRule =
  (pair: 'planned' | 'realized'): Rule<typeof start> =>
  (form) => {
    // For 'planned' this is 'plannedFrom', so a fault is reported at the first date of the pair.
    // The const assertion keeps the literal type, without which it couldn't index the form.
    const at = `${pair}From` as const;
    const [from, to] = [form[at], form[`${pair}To`]];
    // A range from 1 July back to 1 January ends here, although its order is wrong too.
    if (tooLong({ from, to })) return { at, message: `${MEETING}.DATE_DAYS` };
    // Gives false if the order is right or a date is missing, which stands for no fault.
    return lateFrom(from, to) && { at, message: 'SYSTEM.FROM_DATE_TO_DATE' };
  };

/** The date in a meeting's heading. The backend sends the status in Portuguese, whatever the user's language. */
export const headingDate = ({
  status,
  datePlan,
  dateReal,
}: Pick<TeamMeetingRow, 'status' | 'datePlan' | 'dateReal'>) => (status === 'Realizada' ? datePlan : dateReal);

/** The fields of the detail and of the Excel sheet, in this order. */
const facts: NonNullable<Detail<TeamMeetingRow>['groups'][number]['fields']> = [
  { caption: `${MEETING}.DM`, field: 'nameDM' },
  'datePlan',
  'status',
  'dateReal',
  'subject',
  { caption: `${MEETING}.OBSERVATIONS`, field: 'comments', lines: 5 },
];

/**
 * Must be called in an injection context, because it injects two services.
 */
export const teamMeetings: Define<typeof start, TeamMeetingRow> = ({ screen }) => {
  // Injected here and not in `title`, which runs later, when there may be no injection context.
  const [texts, dates] = [inject(TextsService), inject(DateFormatPipe)];
  return {
    panel: 'open',
    start,
    fields: [
      {
        kind: 'native',
        of: 'manager',
        id: 'select-dm',
        label: `${MEETING}.DM`,
        options: contractManagers(screen),
        required: true,
      },
      statusField(meetingStatuses(screen)),
      {
        kind: 'dates',
        from: 'plannedFrom',
        to: 'plannedTo',
        labels: [`${MEETING}.PLANNED_DATE_FROM`, `${MEETING}.PLANNED_DATE_TO`],
        anyOrder: true,
      },
      {
        kind: 'dates',
        from: 'realizedFrom',
        to: 'realizedTo',
        labels: [`${MEETING}.REALIZED_DATE_FROM`, `${MEETING}.REALIZED_DATE_TO`],
        anyOrder: true,
      },
    ],
    rules: [rangeRule('planned'), rangeRule('realized')],
    // The manager is the only condition here; the date ranges are left to the rules.
    ready: ({ manager }) => !!manager,
    searchWhileLoading: true,
    runs: 'on search',
    request: getProjectList,
    none: `${MEETING}.NO_RECORDS`,
    columns: [
      { caption: `${MEETING}.NAMEDM`, field: 'nameDM' },
      { caption: `${MEETING}.SUBJECT`, field: 'subject' },
      { caption: `${MEETING}.PLANNED_DATE_TIME`, field: 'datePlan', type: 'dateTime', relative: true },
      { caption: 'APP.STATUS', field: 'status' },
      { caption: `${MEETING}.REALIZED_DATE_TIME`, field: 'dateReal', type: 'dateTime', relative: true },
    ],
    facets: ['nameDM', 'subject', 'status'],
    pages: { hits: 100 },
    file: { name: 'team_meetings', columns: facts },
    detail: {
      // A missing subject becomes an empty text, so that the heading doesn't read "null". The date
      // is the planned one for the status 'Realizada', otherwise the real one.
      title: (row) =>
        joined(
          ' - ',
          `${texts.translateLabel('SUPPORT.DISPLAYING')} ${row.subject ?? ''}`,
          dates.transform(headingDate(row), 'dateTime'),
        ),
      groups: [
        {
          caption: `${MEETING}.TITLE_DETAILS`,
          fields: [...facts, { caption: `${MEETING}.MINUTES_MEETING`, field: 'minutemeeting', lines: 5 }],
        },
      ],
    },
  };
};
