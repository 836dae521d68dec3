/*
 * Defines how external systems are listed and edited. The list part turns the chosen page and sort
 * order into a query, and the record part describes the form and the bodies that are sent when a
 * system is created or changed. `externalSystemRegister` joins the two into a register for a
 * screen. The id decides whether the form holds a new record: it is 0 until the system has been
 * stored.
 */
import { filter, given, orderBy, text } from '@core/backend/query';
import { Define } from '@lists/list';
import { PAGE_SIZES } from '@shared/table/table-settings';
import { Page, pageOptions } from '@lists/page';
import { plainOptions } from '@forms/option-list';
import { Read } from '@core/backend/read';
import { RecordDefinition, Register } from '@lists/register';

/** An external application that uses the backend's interface. It identifies itself by `Value`. */
export interface ExternalSystem {
  ZV_ExternalSystem_ID: number;
  Value: string;
  Name: string;
  Description: string | null;
  Help: string | null;
}

/**
 * The number of hits is a string here because it is the value of a select field; `pages` below
 * converts it, so '100' becomes 100.
 */
const start = { hits: '100' };

/** Systems of client 0 belong to the backend itself and are left out. */
const getExternalSystems = (page: Page): Read<ExternalSystem[]> => ({
  entity: 'ExternalSystems',
  system: 'system',
  query: [
    ...pageOptions(page, 'rows'),
    '$count=true',
    ...filter('AD_Client_ID ne 0'),
    ...orderBy(page.sort, page.order),
  ],
});

const externalSystems: Define<typeof start, ExternalSystem> = () => ({
  panel: 'collapsed',
  start,
  fields: [
    {
      kind: 'native',
      of: 'hits',
      id: 'select-hits',
      label: 'SYSTEM.MAX_RESULTS',
      options: plainOptions(PAGE_SIZES),
      unsorted: true,
      noEmptyEntry: true,
    },
  ],
  runs: 'on open',
  // The search values are ignored, because `hits` is no condition on the records. It only limits
  // their number, which `pages` takes care of.
  request: (_, page) => getExternalSystems(page),
  none: 'APP.MESSAGES.NO_RESULTS_FOUND',
  columns: [
    { caption: 'CRUD.CODE', field: 'Value' },
    { caption: 'CRUD.NAME', field: 'Name' },
    { caption: 'CRUD.DESCRIPTION', field: 'Description' },
    { caption: 'CRUD.HELP', field: 'Help' },
  ],
  sort: { by: 'server', field: 'Name', order: 'asc' },
  pages: { by: 'server', hits: ({ hits }) => Number(hits) },
  file: { name: 'external_system' },
});

export const externalSystem: RecordDefinition<ExternalSystem, ExternalSystem> = {
  entity: 'ExternalSystems',
  key: 'ZV_ExternalSystem_ID',
  code: 'Value',
  caption: 'CRUD.EXTERNAL_SYSTEM.EXTERNAL_SYSTEM',
  start: { ZV_ExternalSystem_ID: 0, Value: '', Name: '', Description: '', Help: '' },
  sections: [
    {
      legend: 'SYSTEM.GENERAL',
      fields: [
        {
          kind: 'text',
          of: 'Value',
          id: 'code',
          label: 'CRUD.CODE',
          help: 'CRUD.EXTERNAL_SYSTEM.CODE_MESSAGE',
          // A new record starts with id 0, so its code can be typed in. A stored one, for example
          // with id 7, has its code locked, which matches `changed`: that body doesn't contain the
          // code.
          locked: ({ ZV_ExternalSystem_ID }) => !!ZV_ExternalSystem_ID,
        },
        { kind: 'text', of: 'Name', id: 'name', label: 'CRUD.NAME', required: true },
        { kind: 'text', of: 'Description', id: 'description', label: 'CRUD.DESCRIPTION', wide: true },
        { kind: 'area', of: 'Help', id: 'help', label: 'CRUD.HELP', rows: 5 },
      ],
    },
  ],
  // The id is left out, so that the 0 from `start` is never sent as if it were a real key.
  created: ({ Name, Value, Description, Help }) => ({ Name, Value, Description, Help }),
  // The code can't be changed after the system was created.
  changed: ({ Name, Description, Help }) => ({ Name, Description, Help }),
  sameAs: ({ Name, Value }) => [text('Name', Name, given), text('Value', Value, given)],
};

/**
 * Each call makes a new register, so two screens don't share one. The record definition is the
 * same object for all of them, and must therefore hold no state of a screen.
 */
export const externalSystemRegister = (): Register<typeof start, ExternalSystem, ExternalSystem> =>
  new Register((list) => ({ ...externalSystems(list), record: () => externalSystem }));
