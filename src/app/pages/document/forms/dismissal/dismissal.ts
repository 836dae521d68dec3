/*
 * Describes the dismissal form for `DocumentForm`: its values, lists, fields and the way it is
 * stored. `start` gives both the initial values and their type. The fields depend on each other in
 * a chain: the type decides whether a notice is asked for, and the notice whether it needs an end
 * date, so a change clears what comes after it. On saving, `body` builds the record and
 * `reasonRows` the rows for the reasons; on opening, `fill` and `reasonRows` convert them back.
 */
import { ACTIVE, bare, filter, orderBy } from '@core/backend/query';
import { Read, tidied } from '@core/backend/read';
import { getReferenceNames } from '@core/backend/references';
import { Screen } from '@core/screen/screen';
import { formatDateFilterCurrentTimeWithZone, formatDateFromService } from '@core/values/dates';
import { OptionList } from '@forms/option-list';
import { ChildRows, DocumentDefinition } from '../document-definition';
import { askPerson, Named, peopleList } from '../document-lists';
import { byKey, injectDescription, storedAs, zoned } from '../document-parts';
import { EmployeeDetails } from './employee-details';

/**
 * Only the columns that `fill` converts itself; the others are read through `plain`.
 */
interface Dismissal {
  AD_User_ID: number;
  ZVX_DismissalDate: string | null;
  ZVX_FinalNoticeDate: string | null;
}

/**
 * The casts are needed because `Values` is derived from this object: a bare `null` would allow no
 * other value.
 */
const start = {
  employee: null as Named | null,
  date: null as Date | null,
  type: null as number | null,
  notice: null as string | null,
  noticeEnd: null as Date | null,
  reasons: [] as readonly string[],
  comment: '',
  readmission: false,
};
type Values = typeof start;

/**
 * Values that correspond to a single column by name. Employee and dates need a conversion and are
 * treated in `body` and `fill`, the reasons in `reasonRows`.
 */
const plain = storedAs(start, {
  type: 'ZVX_DismissalType_ID',
  notice: 'ZVX_PriorNoticeType',
  comment: 'Comments',
  readmission: 'ZVX_IsFutureReadmission',
});

const TEXT = 'REQUEST.INNER.TERMINATION';
/** Initiative of the dismissals that need no prior notice. */
const WITHOUT_NOTICE = 'T';
/** Type of prior notice that has an end date. */
const WITH_END = 'P';

/**
 * The initiative isn't displayed, but has to be selected, because it decides whether the field for
 * the notice is shown.
 */
const getTypes = (): Read<{ ZVX_DismissalType_ID: number; Name: string; ZVX_DismissalInitiative: string }[]> => ({
  entity: 'ZVX_DismissalType',
  query: ['$select=ZVX_DismissalType_ID,Name,ZVX_DismissalInitiative', ...orderBy('Name', 'asc')],
});

const getNotices = () => getReferenceNames('ZVX_DismissalRequest', 'ZVX_PriorNoticeType');

const getReasons = (): Read<{ ZVX_DismissalReason_ID: number; Name: string }[]> => ({
  entity: 'ZVX_DismissalReason',
  query: ['$select=ZVX_DismissalReason_ID,Name', ...orderBy('Name')],
});

/**
 * The form holds reasons as strings, the backend as numeric ids: a stored 3 becomes "3" in `fill`
 * and 3 again in `body`.
 */
const reasonRows: ChildRows<Values, string, { ZVX_DismissalReason_ID: number }> = {
  of: 'reasons',
  entity: 'ZVX_DismissalRequestReason',
  read: (id) => ({
    entity: 'ZVX_DismissalRequestReason',
    query: [
      '$select=ZVX_DismissalReason_ID,ZVX_DismissalRequest_ID,ZVX_DismissalRequestReason_ID',
      ...filter(bare('ZVX_DismissalRequest_ID', id), ACTIVE),
    ],
  }),
  fill: (stored) => String(stored.ZVX_DismissalReason_ID),
  body: (reason) => ({ ZVX_DismissalReason_ID: Number(reason) }),
};

export function dismissal({ screen }: { screen: Screen }): DocumentDefinition<Values, Dismissal> {
  const employees = peopleList(screen, { order: 'Description' });
  const types = new OptionList(screen, () => tidied(getTypes()), { id: 'ZVX_DismissalType_ID', text: 'Name' });
  const notices = new OptionList(screen, () => tidied(getNotices()), { id: 'Value', text: 'Name' });
  const reasons = new OptionList(screen, getReasons, { id: 'ZVX_DismissalReason_ID', text: 'Name' });
  // Injects services, so it must be created while the definition is being built, not in a later
  // callback. The fields and `fill` share this instance.
  const details = new EmployeeDetails(screen);
  const description = injectDescription(`${TEXT}.DESCRIPTION`);
  return {
    start,
    lists: [types, notices, reasons],
    editingLists: [employees],
    // The details aren't form values, so they are emptied separately. This doesn't wipe what
    // `fill` requests while a stored document loads: without `changeable`, only new documents are
    // editable, and loading calls `opened` only for those.
    opened: () => details.show(undefined),
    sections: [
      {
        legend: `${TEXT}.DESCRIPTION`,
        fields: [
          {
            kind: 'single',
            of: 'employee',
            holdsRow: true,
            id: 'employee',
            name: 'select-employee',
            label: `${TEXT}.EMPLOYEE`,
            options: employees,
            required: true,
            // If the employee is deselected, the id is undefined, which empties the details.
            changed: ({ employee }) => details.show(employee?.id),
          },
          ...details.fields<Values>(),
          { kind: 'date', of: 'date', id: 'dismissalDate', label: `${TEXT}.DISMISSAL_DATE`, required: true },
          {
            kind: 'native',
            of: 'type',
            holdsNumber: true,
            id: 'dismissalType',
            label: `${TEXT}.DISMISSAL_TYPE`,
            options: types,
            required: true,
            // Applies even if the new type needs a notice too. With type 1, notice "P" and an end
            // date, a change to type 2 leaves both values null.
            changed: () => ({ notice: null, noticeEnd: null }),
          },
          {
            kind: 'native',
            of: 'notice',
            id: 'priorNoticeType',
            label: `${TEXT}.PRIOR_NOTICE_TYPE`,
            options: notices,
            required: true,
            // Hidden until a type is chosen. A type that isn't found in the list counts as one
            // that needs a notice, since undefined differs from "T".
            shown: ({ type }) => !!type && types.find(type)?.ZVX_DismissalInitiative !== WITHOUT_NOTICE,
            // `body` sends the end date without looking at the notice, so a date left over from
            // "P" would be stored with another notice.
            changed: () => ({ noticeEnd: null }),
          },
          {
            kind: 'date',
            of: 'noticeEnd',
            id: 'finalNoticeDate',
            label: `${TEXT}.FINAL_NOTICE_DATE`,
            required: true,
            shown: ({ notice }) => notice === WITH_END,
          },
          {
            kind: 'multiple',
            of: 'reasons',
            id: 'dismissalReason',
            label: `${TEXT}.DISMISSAL_REASON`,
            options: reasons,
            required: true,
            wide: true,
          },
          { kind: 'area', of: 'comment', id: 'comment', label: `${TEXT}.COMMENTS`, rows: 5, max: 2000, required: true },
          {
            kind: 'check',
            of: 'readmission',
            id: 'future-readmission',
            label: `${TEXT}.FUTURE_READMISSION`,
            wide: true,
          },
        ],
      },
    ],
    focus: 'last',
    store: {
      entity: 'ZVX_DismissalRequest',
      key: 'ZVX_DismissalRequest_ID',
      workflow: false,
      // The date of the document is the time at which this is called. The description comes from
      // the form's own text; the one passed as second argument isn't used.
      body: (values) => ({
        AD_User_ID: values.employee?.id,
        ...plain.write(values),
        DateDoc: formatDateFilterCurrentTimeWithZone(),
        Description: description(),
        ZVX_DismissalDate: zoned(values.date),
        ZVX_FinalNoticeDate: zoned(values.noticeEnd),
        ZVX_IsSpecialCondition: false,
      }),
      rows: [reasonRows],
      read: byKey('ZVX_DismissalRequest', 'ZVX_DismissalRequest_ID'),
      // The details are requested without waiting for them, so only the employee's name delays the
      // form. The reasons aren't returned here, because they are read as rows.
      fill: async (record, ask) => {
        details.show(record.AD_User_ID);
        return {
          ...plain.read(record),
          employee: await askPerson(ask, record.AD_User_ID),
          date: formatDateFromService(record.ZVX_DismissalDate),
          noticeEnd: formatDateFromService(record.ZVX_FinalNoticeDate),
        };
      },
    },
  };
}
