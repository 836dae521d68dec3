import { ACTIVE, bare, filter } from '@core/backend/query';
import { Field, FormDefinition } from '@forms/field';
import { Options } from '@forms/option-list';
import { cellPhoneMask, phoneMask } from '@shared/mask/mask';
import { ChildRows } from '../document-definition';
import { RowColumn } from '../row-table/row-table.component';

// The two kinds of rows in a welcome kit: how they are entered, shown and stored. The values have the backend's field names.

const environment = {
  ZVX_SAPRouter: '',
  ZVX_SysID: '',
  ZVX_SysNo: 0 as number | null,
  ZVX_AbapKey: '',
  Host: '',
  IP_Address: '',
  Password: '',
  UserName: '',
  ClientValue: '',
  ZVX_Environment: null as string | null,
};
/** A system that new colleagues must be able to use, with its login. */
export type Environment = typeof environment;

const user = {
  EMail: '',
  ZVX_IsAccessPortal: false,
  ZVX_IsAccessSolman: false,
  Name: '',
  Phone: '',
  Phone2: '',
  Position: '',
};
export type KitUser = typeof user;

export interface KitRows {
  environments: readonly Environment[];
  users: readonly KitUser[];
}

const TEXT = 'REQUEST.INNER.WELCOMEKIT.COLLAPSE';
const ENVIRONMENT = 'REQUEST.INNER.WELCOMEKIT.ENVIRONMENT';
/** Code of the environment for development, which requires a key. */
const DEVELOPMENT = 'D';

const digitsAndPoints = (text: string): string => text.replace(/[^\d.]/g, '');

export function environmentEntry(
  environments: Options,
  example: (value: string) => string,
): FormDefinition<Environment> {
  const fields: Field<Environment>[] = [
    {
      kind: 'native',
      of: 'ZVX_Environment',
      id: 'environment',
      label: ENVIRONMENT,
      options: environments,
      required: true,
    },
    { kind: 'text', of: 'IP_Address', id: 'ip', label: `${TEXT}.IP`, max: 20, required: true },
    { kind: 'text', of: 'Host', id: 'hostname', label: `${TEXT}.HOSTNAME` },
    { kind: 'number', of: 'ZVX_SysNo', id: 'sys', label: `${TEXT}.SYS`, min: 0, whole: true, required: true },
    { kind: 'text', of: 'ZVX_SysID', id: 'sysId', label: `${TEXT}.SYS_ID`, required: true },
    {
      kind: 'text',
      of: 'ZVX_SAPRouter',
      id: 'sapRouter',
      label: `${TEXT}.SAP_ROUTER`,
      placeholder: () => example('/H/router.example.com'),
    },
    {
      kind: 'text',
      of: 'ZVX_AbapKey',
      id: 'abapKey',
      label: `${TEXT}.ABAP_KEY`,
      max: 20,
      placeholder: () => example('12345678901234567890'),
      shown: ({ ZVX_Environment }) => ZVX_Environment === DEVELOPMENT,
    },
    {
      kind: 'text',
      of: 'ClientValue',
      id: 'clientValue',
      label: `${TEXT}.PRINCIPAL`,
      mask: digitsAndPoints,
      required: true,
    },
    {
      kind: 'text',
      of: 'UserName',
      id: 'user',
      label: `${TEXT}.USER`,
      // This is the login of another system, so the browser must not suggest the portal's.
      autocomplete: 'off',
      // Nobody can sign in with a login that was pasted with a blank.
      mask: (text) => text.trim(),
      required: true,
    },
    { kind: 'password', of: 'Password', id: 'password', label: `${TEXT}.PASSWORD`, required: true },
  ];
  return { start: environment, fields, focus: 'none' };
}

export const userEntry: FormDefinition<KitUser> = {
  start: user,
  fields: [
    { kind: 'text', of: 'Name', id: 'name', label: `${TEXT}.NAME`, required: true },
    { kind: 'email', of: 'EMail', id: 'email', label: `${TEXT}.EMAIL`, required: true },
    { kind: 'text', of: 'Phone', id: 'phone', label: `${TEXT}.PHONE`, mask: phoneMask, required: true },
    { kind: 'text', of: 'Phone2', id: 'cellPhone', label: `${TEXT}.CELL_PHONE`, mask: cellPhoneMask, required: true },
    { kind: 'text', of: 'Position', id: 'job', label: `${TEXT}.JOB`, required: true },
    {
      kind: 'check',
      of: 'ZVX_IsAccessPortal',
      id: 'isAccessPortal',
      label: `${TEXT}.COMMUNICATION_PORTAL`,
      wide: true,
    },
    { kind: 'check', of: 'ZVX_IsAccessSolman', id: 'isAccessSolman', label: `${TEXT}.SOLMAN`, wide: true },
  ],
  focus: 'none',
};

export const environmentColumns = (nameOf: (code: string | null) => string | undefined): RowColumn<Environment>[] => [
  { caption: ENVIRONMENT, value: (row) => nameOf(row.ZVX_Environment) ?? row.ZVX_Environment },
  { caption: `${TEXT}.IP`, value: (row) => row.IP_Address },
  { caption: `${TEXT}.HOSTNAME`, value: (row) => row.Host },
  { caption: `${TEXT}.SYS`, value: (row) => row.ZVX_SysNo },
  { caption: `${TEXT}.SYS_ID`, value: (row) => row.ZVX_SysID },
  { caption: `${TEXT}.SAP_ROUTER`, value: (row) => row.ZVX_SAPRouter },
  { caption: `${TEXT}.PRINCIPAL`, value: (row) => row.ClientValue },
  { caption: `${TEXT}.USER`, value: (row) => row.UserName },
  { caption: `${TEXT}.PASSWORD`, value: () => '••••••••' },
  { caption: `${TEXT}.ABAP_KEY`, value: (row) => row.ZVX_AbapKey },
];

export const userColumns: RowColumn<KitUser>[] = [
  { caption: `${TEXT}.NAME`, value: (row) => row.Name },
  { caption: `${TEXT}.EMAIL`, value: (row) => row.EMail, wideOnly: true },
  { caption: `${TEXT}.PHONE`, value: (row) => row.Phone, wideOnly: true },
  { caption: `${TEXT}.CELL_PHONE`, value: (row) => row.Phone2, wideOnly: true },
  { caption: `${TEXT}.JOB`, value: (row) => row.Position, wideOnly: true },
  { caption: `${TEXT}.COMMUNICATION_PORTAL`, value: (row) => row.ZVX_IsAccessPortal, as: 'box', wideOnly: true },
  { caption: `${TEXT}.SOLMAN`, value: (row) => row.ZVX_IsAccessSolman, as: 'box', wideOnly: true },
];

const HEADER =
  '$expand=ZVX_WelcomeKit_ID_Ex($select=ZVX_WelcomeKit_ID,Description,DocAction,DocStatus,DocumentNo,Processed,ProcessedOn,Processing)';

/** Describes how one kind of rows is read and stored. */
function rowsOf<Row extends object>(
  of: keyof KitRows,
  entity: string,
  fields: string[],
  alwaysSelects: boolean,
): ChildRows<KitRows, Row, Row> {
  const select = `$select=${entity}_ID,ZVX_WelcomeKit_ID,${fields.join(',')}`;
  const options = (opening: boolean) => (opening ? [HEADER, ...(alwaysSelects ? [select] : [])] : [select]);
  return {
    of,
    entity,
    read: (id, opening) => ({ entity, query: [...filter(ACTIVE, bare('ZVX_WelcomeKit_ID', id)), ...options(opening)] }),
    // Without what else the backend tells, such as the time of its last change.
    fill: (stored) => Object.fromEntries(fields.map((name) => [name, stored[name as keyof Row]])) as Row,
    body: (row) => row,
  };
}

/** Passwords of other systems are only sent, never read back. */
const readable = Object.keys(environment).filter((name) => name !== 'Password');

export const kitRows = [
  rowsOf<Environment>('environments', 'ZVX_WelcomeKitEnv', readable, true),
  rowsOf<KitUser>('users', 'ZVX_WelcomeKitUser', Object.keys(user), false),
];
