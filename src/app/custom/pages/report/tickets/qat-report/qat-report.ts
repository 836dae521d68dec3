/*
 * Defines a list of tickets with a fixed process type and category, searched by days of creation
 * and by a person. The form's values leave it in two ways: `getListReportAging` turns them into a
 * query, and `stored` into a filter that can be read back on the way back from a ticket. Both must
 * cover the same fields, or the repeated search would differ from the first.
 */
import { bare, text } from '@core/backend/query';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { tooLong } from '@lists/date-range';
import { Define } from '@lists/list';
import { dayBegin, dayEnd, filterList } from '@lists/ticket-navigation';
import { noTeam, person, storedTeam, teamFields } from '@lookups/people';
import { dayColumn, kindColumn } from '@lookups/ticket-cells';
import { AgingTicket, getTickets } from '../aging-report/aging-reads';

const start = { ...noTeam, from: null as Date | null, to: null as Date | null };
type Filter = typeof start;

/**
 * The first day is stored with `dayBegin` and the last with `dayEnd`, the same distinction that
 * the request makes between its two bounds.
 */
export const stored = filterList(start, {
  Type_S_User: storedTeam.Type_S_User,
  S_User_ID: storedTeam.S_User_ID,
  Filter_Created_At_From: dayBegin('from'),
  Filter_Created_At_To: dayEnd('to'),
  DM: storedTeam.DM,
});

/**
 * `person` picks the consultant if one is chosen and otherwise the manager. Type and id have to
 * come from the same person, as in 'CS' with S9 or 'DM' with S7. The upper bound is the last day
 * at 23:59:59, so that tickets created during that day are included.
 */
export const getListReportAging = (form: Filter) =>
  getTickets(
    "Tipo_Processo eq 'ZN04' and Cat1 eq 'AMS' and Cat2 eq 'QAT'",
    text('Filter_Type_S_User', person(form)?.Tipo_Lider),
    text('Filter_S_User_ID', person(form)?.S_User_ID),
    bare('Filter_Created_At_From', formatDateFilterDayBegin(form.from)),
    bare('Filter_Created_At_To', formatDateFilterDayEnd(form.to)),
  );

const QAT = 'REPORT.OUTSOURCING.QAT';

export const qat: Define<Filter, AgingTicket> = ({ screen }) => {
  // One result of `teamFields` supplies the fields, `asked` and `loadLists` below. A copy of the
  // manager's field makes it required, so that `person` has someone to return even without a
  // consultant.
  const team = teamFields(screen, QAT);
  return {
    panel: 'open',
    start,
    fields: [
      {
        kind: 'dates',
        from: 'from',
        to: 'to',
        labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'],
        required: true,
      },
      { ...team.manager, required: true },
      team.consultant,
    ],
    rules: [(form) => tooLong(form) && { at: 'from', message: 'REPORT.OUTSOURCING.AGING.DATE_DAYS' }],
    searchWhileLoading: true,
    runs: 'on search',
    asked: team.asked,
    request: getListReportAging,
    columns: [
      kindColumn(`${QAT}.TYPE`),
      { caption: `${QAT}.TICKET`, field: 'objectID' },
      { caption: `${QAT}.PROCESSOR`, field: 'processador' },
      { caption: `${QAT}.PRIORITY`, field: 'priority' },
      { caption: `${QAT}.DESCRIPTION`, field: 'description' },
      { caption: `${QAT}.STATUS`, field: 'ZDesc_Stat' },
      dayColumn(`${QAT}.OPENING`, 'ticketCreated'),
      dayColumn(`${QAT}.CLOSURE`, 'ticketConfirmationDate'),
    ],
    facets: ['ZDesc_Stat'],
    sort: { field: 'objectID', order: 'asc' },
    file: {
      name: 'outsourcing_qat_report',
      columns: [
        'objectID',
        'processador',
        'priority',
        'description',
        'ZDesc_Stat',
        'ticketCreated',
        'ticketConfirmationDate',
      ],
    },
    tickets: { number: 'objectID', stored, loadLists: team.loadLists },
  };
};
