import { currentUserId, session } from '@core/storage/storage';
import { formatDateFilterDayEndWithZone, formatDateFromService, isoDay, isValidDate } from '@core/values/dates';
import { Rule } from '@forms/field';
import { OptionList } from '@forms/option-list';
import { writeTime } from '@shared/date-fields/date-text';
import { DocumentDefinition } from '../document-definition';
import { DocumentContext } from '../document-form';
import { fixedOnceStored, injectDescription, lastOf } from '../document-parts';
import * as reads from './timesheet-reads';
import { isBeyondLimit, isHoliday, isSunday, LONGEST_DAY, totalOf, workedMinutes } from './timesheet-rules';

const start = {
  collaborator: null as reads.Collaborator | null,
  date: null as Date | null,
  reason: null as reads.Reason | null,
  justification: '',
  entry: '',
  exit: '',
  comments: '',
  history: [] as readonly reads.HistoryRow[],
  /** Always null. They only mark where messages about calculated values are shown. */
  approver: null,
  total: null,
};
type Values = typeof start;

export interface TimesheetDefinition extends DocumentDefinition<Values, reads.Adjustment> {
  /** HTML from the backend: explains the reasons, and why a working day is too long (`limitInfo`). */
  reasonInfo(): string;
  limitInfo(): string;
}

const TEXT = 'REQUEST.INNER.TIMESHEET_ADJUSTMENT';
/** Number of working days for which adjustments are allowed, unless the backend returns another one. */
const USUAL_LIMIT = 3;
/** The hours that some reasons suggest. */
const USUAL_HOURS = { entry: '08:00', exit: '17:00' };

const isTooLong = (values: Values): boolean => (workedMinutes(values) ?? 0) > LONGEST_DAY;
const noHours = ({ entry, exit }: Values): boolean => !entry && !exit;

/** Adds the date and time zone to the entered times. The time clock uses the time of the head office, wherever the user is. */
function hoursOf({ date, entry, exit }: Values) {
  const on = (time: string) => (time ? `${isoDay(date!)}T${time}:00-03:00` : null);
  return { ZVX_EntryHour: on(entry), ZVX_ExitHour: on(exit) };
}

function timeOf(stored: string | null): string {
  const moment = formatDateFromService(stored);
  return moment ? writeTime(moment) : '';
}

export function timesheet(document: DocumentContext<Values>): TimesheetDefinition {
  const { screen } = document;
  const collaborators = new OptionList(screen, reads.getCollaborators, { id: 'UserId', text: 'Description' });
  const reasons = new OptionList(screen, reads.getReasons, { id: 'ZVX_TimesheetReason_ID', text: 'Name' });
  const supervised = new OptionList(screen, reads.getApprover, { id: 'Name', text: 'Name' });
  const holidayRows = new OptionList(screen, reads.getHolidays, { id: 'Date', text: 'Date' });
  const limits = new OptionList(screen, reads.getDaysLimit, { id: 'Days', text: 'Days' });
  const message = (id: string) =>
    new OptionList(screen, () => reads.getMessage(id), { id: 'MsgText', text: 'MsgText' });
  const [reasonText, limitText] = ['ZVX_TimesheetAdjustment_Reason', 'ZVX_TimesheetAdjustment_Limit'].map(message);
  const description = injectDescription(`${TEXT}.DESCRIPTION`);
  let documentNo: string | null = null;

  const area = { kind: 'area', rows: 5, max: 2000 } as const;
  const approver = () => supervised.rows()[0]?.Supervisor_ID_Ex;
  const holidays = () => holidayRows.rows().map((row) => row.Date);
  /** Who has corrected one suggested hour means the other one too, so both stay with another reason. */
  const hoursFor = ({ reason, entry, exit }: Values): Partial<Values> => {
    if (reason?.ZVX_SuggestSchedule) return USUAL_HOURS;
    return entry === USUAL_HOURS.entry && exit === USUAL_HOURS.exit ? {} : { entry, exit };
  };
  const loadApprover = ({ collaborator }: Values) => supervised.loadFor(collaborator?.UserId);
  /** Whether the day must be recent. Managers who adjust the hours of somebody else may choose any day. */
  const isLimited = ({ collaborator }: Values) =>
    collaborator?.UserId === Number(currentUserId()) || collaborators.rows().length === 1;

  // Rules for a new adjustment. Once it is stored only the hours are checked, because its day would be too old.
  const rulesOfNew: Rule<Values>[] = [
    ({ collaborator }) =>
      !!collaborator &&
      !supervised.loading() &&
      !supervised.failed() &&
      !approver()?.IsActive && { at: 'approver', message: `${TEXT}.MSG.INACTIVE_MANAGER`, atOnce: true },
    (values) =>
      isValidDate(values.date) &&
      isLimited(values) &&
      isBeyondLimit(values.date, limits.rows()[0]?.Days ?? USUAL_LIMIT, holidays()) && {
        at: 'date',
        message: `${TEXT}.MSG.VALIDATION_LABEL`,
      },
    ({ date }) => isValidDate(date) && isSunday(date) && { at: 'date', message: `${TEXT}.MSG.SUNDAY`, atOnce: true },
    ({ date }) =>
      isValidDate(date) && isHoliday(date, holidays()) && { at: 'date', message: `${TEXT}.MSG.HOLIDAY`, atOnce: true },
  ];

  return {
    start,
    changeable: 'always',
    get editingLists() {
      return document.creating() ? [reasonText, limitText, collaborators, reasons] : [limitText];
    },
    lookups: [supervised],
    opened: () => {
      if (!document.creating()) return;
      // The form doesn't wait for these two lists, as it works without them.
      [holidayRows, limits].forEach((list) => list.load());
      document.form.choose('collaborator', collaborators.find(Number(currentUserId())) ?? null);
    },
    reasonInfo: () => reasonText.rows()[0]?.MsgText ?? '',
    limitInfo: () => limitText.rows()[0]?.MsgText ?? '',
    sections: [
      {
        id: 'timesheet-form',
        legend: `${TEXT}.DESCRIPTION`,
        fields: [
          ...fixedOnceStored(document, [
            {
              kind: 'single',
              of: 'collaborator',
              holdsRow: true,
              id: 'customer',
              name: 'select-customer',
              label: `${TEXT}.CUSTOMER`,
              options: collaborators,
              noEmptyEntry: true,
              required: true,
              changed: loadApprover,
            },
          ]),
          {
            kind: 'fact',
            of: 'approver',
            id: 'approver',
            label: `${TEXT}.APPROVER`,
            shown: () => document.creating(),
            text: ({ collaborator }) => (collaborator && approver()?.Description) ?? '',
          },
          ...fixedOnceStored(document, [
            { kind: 'date', of: 'date', id: 'date', label: `${TEXT}.DATE`, required: true },
            {
              kind: 'native',
              of: 'reason',
              holdsRow: true,
              id: 'resason',
              name: 'select-reason',
              label: `${TEXT}.REASON`,
              options: reasons,
              required: true,
              changed: hoursFor,
            },
          ]),
          {
            kind: 'own',
            id: 'reason-info',
            wide: true,
            shown: () => document.creating() && reasonText.rows().length > 0,
          },
          ...fixedOnceStored(document, [
            {
              ...area,
              of: 'justification',
              id: 'justification',
              label: `${TEXT}.JUSTIFICATION`,
              required: ({ reason }) => !!reason?.ZVX_RequireJustification,
            },
          ]),
          {
            kind: 'time',
            of: 'entry',
            id: 'entry',
            rowId: 'entry-hour',
            label: `${TEXT}.ENTRY_HOUR`,
            required: noHours,
          },
          { kind: 'time', of: 'exit', id: 'exit', label: `${TEXT}.EXIT_HOUR`, required: noHours },
          { kind: 'fact', of: 'total', id: 'total', label: `${TEXT}.TOTAL`, text: totalOf },
          { kind: 'own', id: 'limit-info', wide: true, shown: isTooLong },
          { ...area, of: 'comments', id: 'comments', label: `${TEXT}.COMMENTS`, shown: () => !document.creating() },
        ],
      },
    ],
    rules: [
      ...rulesOfNew.map(
        (rule): Rule<Values> =>
          (values) =>
            document.creating() && rule(values),
      ),
      (values) => (workedMinutes(values) ?? 0) < 0 && { at: 'total', message: `${TEXT}.MSG.HOURS`, atOnce: true },
      // The message is empty, because the backend's text is shown below the total.
      (values) => isTooLong(values) && { at: 'total', message: () => '', atOnce: true },
    ],
    // The first two only take the focus if nothing else is wrong. Without them, a refused save would look as if the button
    // didn't work.
    focus: lastOf<Values>('total', 'justification', 'approver', 'collaborator', 'date', 'reason', 'exit', 'entry'),
    store: {
      entity: 'ZVX_TimesheetAdjustment_Insert',
      searchEntity: 'ZVX_TimesheetAdjustment_Read',
      updateEntity: 'ZVX_TimesheetAdjustment_Update',
      key: 'ZVX_TimesheetAdjustment_ID',
      workflow: 'at once',
      body: (values) => ({
        AD_User_ID: values.collaborator?.UserId,
        DateDoc: formatDateFilterDayEndWithZone(values.date),
        Description: description(),
        DocAction: 'N',
        ...hoursOf(values),
        ZVX_Justification: values.justification || null,
        ZVX_Manager_ID: approver()?.AD_User_ID,
        ZVX_TimesheetReason_ID: values.reason?.ZVX_TimesheetReason_ID,
      }),
      updateBody: (values) => ({ Comments: values.comments, ...hoursOf(values) }),
      read: reads.getAdjustment,
      fill: async (record, ask) => {
        // Only in a request: in the inbox, the stored number belongs to the request that was opened last.
        if (document.inRequest()) documentNo ??= session.take('DocumentNo');
        const person = record.AD_User_ID_Ex;
        return {
          collaborator: person && { UserId: person.AD_User_ID, Description: person.Description },
          date: formatDateFromService(record.DateDoc),
          reason: record.ZVX_TimesheetReason_ID_Ex,
          justification: record.ZVX_Justification ?? '',
          entry: timeOf(record.ZVX_EntryHour),
          exit: timeOf(record.ZVX_ExitHour),
          comments: record.Comments ?? '',
          history: (documentNo && (await ask(reads.getRequestHistory(documentNo)))) || [],
        };
      },
    },
  };
}
