/*
 * Defines the form with which a change in an employee's position or pay is requested: its start
 * values, lists, two sections of fields, checks and the way it is stored. The objects with start
 * values are the base of everything else, since the types, the check for at least one change and
 * the copying to and from a record are derived from their keys. A value that is added to them is
 * therefore stored and read back without further code, but it needs a field of its own to be
 * shown.
 */
import { inject } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { formatDateFilterCurrentTimeWithZone } from '@core/values/dates';
import { Field } from '@forms/field';
import { Options } from '@forms/option-list';
import { codes } from '@lookups/references';
import { DocumentDefinition } from '../document-definition';
import { askPerson, Named, namedRows, peopleList } from '../document-lists';
import { byKey, injectMoney } from '../document-parts';

/** The values that can change for the employee, with the backend's field names. At least one is required. */
const news = {
  ZVX_NewSalary: 0 as number | null,
  ZV_Seniority: null as string | null,
  ZVX_Benefits: '' as string | null,
  ZVX_ProfitSharing: 0 as number | null,
  ZVX_Bonus: '' as string | null,
  ZVX_Daily: 0 as number | null,
  ZVX_NewBusinessUnit_ID: null as number | null,
  ZVX_NewModule_ID: null as number | null,
  ZVX_NewOffice_ID: null as number | null,
  ZVX_NewWorkGroup_ID: null as number | null,
  ZVX_NewDepartment_ID: null as number | null,
  ZVX_NewJobAssignment_ID: null as number | null,
  ZVX_NewContract: null as string | null,
};

/**
 * These three get a number field through amount() and a rule that refuses values below zero. The
 * literal types from "as const" are needed, because each name serves as a key of the values and as
 * the place of its fault.
 */
const amounts = ['ZVX_NewSalary', 'ZVX_ProfitSharing', 'ZVX_Daily'] as const;

/** The values that are stored exactly as they are entered. */
const entries = {
  AD_Org_ID: null as number | null,
  ZVX_EmployeeMovimentType: null as string | null,
  ZVX_EmployeeMovimentForm: null as string | null,
  ZVX_Justification: '' as string | null,
  ...news,
};
type Entries = typeof entries;
/** The values that are chosen from the records of an entity. */
type Chosen = Extract<keyof typeof news, `ZVX_New${string}_ID`>;

/**
 * Employee and anyNews stand outside entries because neither is stored under its own name: the
 * employee goes into the record as AD_User_ID, and anyNews isn't sent at all.
 */
const start = {
  ...entries,
  employee: null as Named | null,
  /** Always null. It only marks where the message is shown when no change was entered. */
  anyNews: null,
};
type Values = typeof start;

const TEXT = 'REQUEST.INNER.EMPLOYEE_MOVEMENT';
const TABLE = 'ZVX_EmployeeMoviment';

/**
 * Copies just the names listed in entries, in both directions. Saving thus leaves out employee and
 * anyNews, and reading drops further columns of the record, such as AD_User_ID. A name that the
 * source lacks becomes undefined, which the cast hides from the compiler.
 */
const entriesOf = (source: Entries): Entries =>
  Object.fromEntries(Object.keys(entries).map((name) => [name, source[name as keyof Entries]])) as Entries;

/**
 * Has to be called within an injection context, because it calls inject() for the texts. The lists
 * are created once per call and shared by the fields below.
 */
export function movement({ screen }: { screen: Screen }): DocumentDefinition<Values, Entries & { AD_User_ID: number }> {
  const texts = inject(TextsService);
  const money = injectMoney();
  const employees = peopleList(screen, { order: 'Description asc', filterFirst: true });
  const codesOf = (column: string, table = TABLE) => codes(table, column)(screen, { later: true });
  // All lists in this object are handed over together by Object.values(lists), so a new one needs
  // no second entry there. The employees are kept apart, as they go into editingLists instead.
  const lists = {
    seniorities: codesOf('ZV_Seniority', 'ZV_JobVacancy'),
    orgs: namedRows(screen, 'AD_Org', { order: 'Name asc' }),
    types: codesOf('ZVX_EmployeeMovimentType'),
    forms: codesOf('ZVX_EmployeeMovimentForm'),
    units: namedRows(screen, 'ZV_BusinessUnit', { order: 'Name asc' }),
    modules: namedRows(screen, 'ZV_Module'),
    offices: namedRows(screen, 'ZV_Office'),
    workGroups: namedRows(screen, 'ZV_HRWorkGroup'),
    departments: namedRows(screen, 'ZV_Department'),
    jobs: namedRows(screen, 'ZV_JobAssignment'),
    contracts: codesOf('ZVX_NewContract'),
  };
  // Builds the number field for one of the amounts. The minimum of 0 given here is backed by a
  // rule further down, which reports a value such as -5 as invalid and lets null pass as 0.
  const amount = (of: (typeof amounts)[number], id: string, label: TextKey): Field<Values> => ({
    kind: 'number',
    of,
    id,
    label,
    min: 0,
    step: 0.01,
    // Reads the amount from the values passed in, so the text follows the current entry and not
    // the one at the time the field was built.
    text: (values) => money(values[of]),
  });
  const choice = { kind: 'single', required: true } as const;
  // Builds the choice of a new record, whose value is a numeric id and not a code. The type Chosen
  // limits it to matching names: ZVX_NewModule_ID fits, while ZVX_NewContract lacks the ending and
  // is written out as a field of its own.
  const record = (of: Chosen, id: string, label: TextKey, options: Options): Field<Values> => ({
    kind: 'single',
    holdsNumber: true,
    of,
    id,
    label,
    options,
  });
  // The last rule looks for one truthy value among the keys of news. An amount of 0 or an empty
  // text therefore counts as no change: with a salary of 0 and everything else empty, the fault is
  // placed at anyNews, whereas a salary of 0.01 is enough to pass. Faults name the value here, for
  // example ZVX_NewSalary, and not the id of the control, which is salary.
  return {
    start,
    lists: Object.values(lists),
    editingLists: [employees],
    sections: [
      {
        id: 'contentForm',
        legend: `${TEXT}.TITLE`,
        fields: [
          { ...choice, of: 'AD_Org_ID', holdsNumber: true, id: 'org', label: `${TEXT}.ORG`, options: lists.orgs },
          { ...choice, of: 'employee', holdsRow: true, id: 'employee', label: `${TEXT}.EMPLOYEE`, options: employees },
          {
            ...choice,
            of: 'ZVX_EmployeeMovimentType',
            id: 'movementType',
            name: 'select-movement-type',
            label: `${TEXT}.MOVEMENT_TYPE`,
            options: lists.types,
          },
          {
            ...choice,
            of: 'ZVX_EmployeeMovimentForm',
            id: 'movementForm',
            name: 'select-form',
            label: `${TEXT}.MOVEMENT_FORM`,
            options: lists.forms,
          },
          {
            kind: 'area',
            of: 'ZVX_Justification',
            id: 'justificationid',
            name: 'justification',
            label: `${TEXT}.JUSTIFICATION`,
            max: 255,
            required: true,
          },
        ],
      },
      {
        id: 'contentMovement',
        legend: `${TEXT}.MOVEMENT`,
        fields: [
          { kind: 'own', of: 'anyNews', id: 'any-news', rowId: 'newfields', wide: true },
          amount('ZVX_NewSalary', 'salary', `${TEXT}.SALARY`),
          {
            kind: 'single',
            of: 'ZV_Seniority',
            id: 'select-seniority',
            label: `${TEXT}.SENIORITY`,
            options: lists.seniorities,
          },
          { kind: 'area', of: 'ZVX_Benefits', id: 'benefits', label: `${TEXT}.BENEFITS`, max: 255, wide: false },
          amount('ZVX_ProfitSharing', 'profitSharing', `${TEXT}.PROFIT_SHARING`),
          { kind: 'area', of: 'ZVX_Bonus', id: 'bonus', label: `${TEXT}.BONUS`, max: 255, wide: false },
          amount('ZVX_Daily', 'daily', `${TEXT}.DAILY`),
          record('ZVX_NewBusinessUnit_ID', 'select-business-unit', `${TEXT}.NEW_BUSINESS_UNIT`, lists.units),
          record('ZVX_NewModule_ID', 'select-module', `${TEXT}.NEW_MODULE`, lists.modules),
          record('ZVX_NewOffice_ID', 'select-office', `${TEXT}.NEW_OFFICE`, lists.offices),
          record('ZVX_NewWorkGroup_ID', 'select-workgroup', `${TEXT}.NEW_WORKGROUP`, lists.workGroups),
          record('ZVX_NewDepartment_ID', 'select-department', `${TEXT}.NEW_DEPARTMENT`, lists.departments),
          record('ZVX_NewJobAssignment_ID', 'select-job', `${TEXT}.NEW_JOB`, lists.jobs),
          {
            kind: 'single',
            of: 'ZVX_NewContract',
            id: 'select-contract',
            label: `${TEXT}.NEW_CONTRACT`,
            options: lists.contracts,
          },
        ],
      },
    ],
    rules: [
      ...amounts.map(
        (at) => (values: Values) => (values[at] ?? 0) < 0 && ({ at, message: 'APP.FIELD_INVALID' } as const),
      ),
      (values) =>
        !Object.keys(news).some((name) => values[name as keyof Values]) && {
          at: 'anyNews',
          message: `${TEXT}.FIELD_REQUIRED`,
        },
    ],
    focus: 'last',
    store: {
      entity: TABLE,
      key: `${TABLE}_ID`,
      workflow: false,
      // The chosen employee is reduced to the id. The description is translated at the moment of
      // saving, so the record holds text in the language in use then, not a key.
      body: (values) => ({
        ...entriesOf(values),
        AD_User_ID: values.employee?.id,
        Description: texts.translateLabel(`${TEXT}.DESCRIPTION`),
        DateDoc: formatDateFilterCurrentTimeWithZone(),
      }),
      read: byKey(TABLE, `${TABLE}_ID`),
      // The record holds just the id of the employee, so the person has to be asked for before the
      // field can show a name. This makes filling asynchronous.
      fill: async (record, ask) => ({ ...entriesOf(record), employee: await askPerson(ask, record.AD_User_ID) }),
    },
  };
}
