/*
 * Builds the list and form with which approvers are kept. A register asks the backend for the
 * approvers on opening, shows them collapsed-panel style without pages, and hands each record to a
 * form definition that turns it into form values and back into request bodies. One list of
 * collaborators is shared by the register's form and the caller. It is loaded when the form opens
 * for a new approver and emptied when it opens for an existing one.
 */
import { inject } from '@angular/core';
import { filter } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { TextsService } from '@core/texts/texts.service';
import { pageClauses, PageRecord } from '@lists/page';
import { RecordDefinition, Register } from '@lists/register';
import { collaborators } from '@lookups/timesheets';
import { hoursMask, isHours } from '@shared/mask/mask';

interface Approver {
  Id: number;
  Name: string;
  /** Hours and minutes: "09:30". */
  TermApproval: string | null;
  /**
   * Typed as unknown because the value isn't relied on to be a boolean. The list and the form both
   * compare it with true.
   */
  Active: unknown;
}

/** An approver as his form holds him. For a new one, the user chooses the collaborator. */
interface ApproverValues extends Approver {
  /**
   * The chosen collaborator's id as text. It stays null for a stored approver, whose person can't
   * be changed.
   */
  EmpId: string | null;
  Active: boolean;
}

const APPROVERS = 'CRUD.APPROVERS';

/** All approvers, as the list has no pager. */
const getApprovers = (): Read<Approver[]> =>
  mapRead<PageRecord<'Approvers', Approver>, Approver[]>(
    { entity: 'ApproversService', query: filter(pageClauses({ hits: 1000, page: 1 })) },
    ([record]) => record?.Approvers ?? [],
  );

/** The approvers, with the collaborators from whom a new one is chosen. */
export function approverRegister() {
  const texts = inject(TextsService);
  // Assigned in the callback below, so the register has to run that callback while it is being
  // constructed. Otherwise the return statement would hand out undefined.
  let people!: ReturnType<typeof collaborators>;
  const register = new Register<object, Approver, ApproverValues>(({ screen }) => {
    people = collaborators(screen, { later: true, messages: true });
    return {
      panel: 'collapsed',
      start: {},
      runs: 'on open',
      request: getApprovers,
      messages: false,
      none: 'SYSTEM.NO_DATA',
      columns: [
        { caption: `${APPROVERS}.NAME`, field: 'Name' },
        { caption: `${APPROVERS}.TERM_APPROVAL`, field: 'TermApproval' },
        {
          caption: `${APPROVERS}.ACTIVE`,
          // Strictly true gives YES. Other values, such as 1, "true" or null, give NO, which
          // agrees with the check box that fromRecord fills.
          value: ({ Active }) => texts.translateLabel(`${APPROVERS}.${Active === true ? 'YES' : 'NO'}`),
        },
      ],
      ticks: false,
      pages: false,
      height: 80,
      record: () => approverForm(people),
    };
  });
  return { register, people };
}

/**
 * The part of the body that creating and changing share. Padding makes "9:30" into "09:30", while
 * a null term becomes undefined.
 */
const settingsOf = ({ Active, TermApproval }: ApproverValues) => ({
  Active,
  TermApproval: TermApproval?.padStart(5, '0'),
});

const approverForm = (people: ReturnType<typeof collaborators>): RecordDefinition<Approver, ApproverValues> => ({
  entity: 'ApproversService',
  system: 'zv',
  key: 'Id',
  code: 'Name',
  caption: `${APPROVERS}.MANAGER`,
  all: getApprovers,
  // Reduces Active to a real boolean for the check box, by the same test as the list's column.
  fromRecord: (row: Approver) => ({ ...row, Active: row.Active === true, EmpId: null }),
  // A new approver is sent by the collaborator's id, turned from "42" into 42. The name isn't
  // sent.
  created: (values) => ({ EmpId: Number(values.EmpId), ...settingsOf(values) }),
  changed: (values) => ({ Id: values.Id, ...settingsOf(values) }),
  // The field for choosing a collaborator appears for new approvers only, so a stored row needs no
  // options.
  opened: (row) => (row ? people.empty() : people.load()),
  start: { Id: 0, Name: '', EmpId: null, TermApproval: '', Active: false },
  sections: [
    {
      legend: `${APPROVERS}.GENERAL`,
      fields: [
        {
          kind: 'single',
          of: 'EmpId',
          id: 'select-employee',
          label: `${APPROVERS}.MANAGER`,
          options: people,
          required: true,
          // An Id of 0, as in the start values, marks a new approver.
          shown: ({ Id }) => !Id,
          // Copies the chosen collaborator's text into Name, which the definition uses as the
          // record's code.
          changed: ({ EmpId }) => ({ Name: people.textOf(EmpId) }),
        },
        {
          kind: 'text',
          of: 'TermApproval',
          id: 'term-approval',
          label: `${APPROVERS}.TERM_APPROVAL`,
          // A text that starts with five digits, such as "12345", stays as typed. Others, such as
          // "1234", go through the hours mask.
          mask: (text) => (/^\d{5}/.test(text) ? text : hoursMask(text)),
          figures: true,
          required: true,
        },
        { kind: 'check', of: 'Active', id: 'active', label: `${APPROVERS}.ACTIVE` },
      ],
    },
  ],
  rules: [
    // The backend takes terms of up to 99:59.
    ({ TermApproval: term }) =>
      term && !(isHours(term) && term.length <= 5) && { at: 'TermApproval', message: 'APP.HOURS_INVALID' },
  ],
});
