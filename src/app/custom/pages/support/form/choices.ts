import { filter, quoted, text } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { sortArray } from '@core/values/lists';
import { OptionList } from '@forms/option-list';
import { Category } from '@lookups/ticket-categories';
import { getAuthorization, getCategories, ProcessType } from '@lookups/ticket-lists';
import { Priority } from './entry';

/** The lists that a ticket's form offers. Where the form is for a new ticket, they hold only what may be opened. */

type Loaded<T> = (rows: readonly T[]) => void;

export const typeList = (screen: Screen, create: boolean, loaded: Loaded<ProcessType>) =>
  new OptionList(screen, () => getAuthorization(create ? 'create' : null), { id: 'id', text: 'description', loaded });

/** The categories of a process type on all levels, by their texts. */
export function categoryList(screen: Screen, create: boolean, loaded: Loaded<Category>) {
  const read = (type: string) => mapRead(getCategories(type, create), (rows) => sortArray(rows, 'description'));
  return new OptionList(screen, read, { id: 'id', text: 'description', loaded });
}

/** The priorities of a process type, the most urgent one last. */
function getPriorities(type: string): Read<Priority[]> {
  const read: Read<{ Priority: string; Priority_Description: string }[]> = {
    entity: `SupportAuthorizationChecks(${quoted(type)})/SupportPriorities`,
    system: 'system',
  };
  return mapRead(read, (rows) => {
    const priorities = rows.map((row) => ({ priority: row.Priority, description: row.Priority_Description }));
    return sortArray(priorities, 'priority', { numeric: true, descending: true });
  });
}

export const priorityList = (screen: Screen, loaded: Loaded<Priority>) =>
  new OptionList(screen, getPriorities, { id: 'priority', text: 'description', loaded });

const PATIENCE = 120_000;

const getClients = (): Read<{ BP: string; descr: string }[]> => ({
  entity: 'ClientsBrisvaleService',
  timeout: PATIENCE,
});

export const clientList = (screen: Screen) =>
  new OptionList(screen, () => byName(screen, getClients(), 'descr'), { id: 'BP', text: 'descr' });

const getNotifiers = (client: string): Read<{ BP: string; FULL_NAME: string }[]> => ({
  entity: 'ClientUsersBrisvaleService',
  timeout: PATIENCE,
  query: filter(text('Filter_Client_Id', client)),
});

/** Whom a client lets be notified. */
export const notifierList = (screen: Screen) =>
  new OptionList(screen, (client: string) => byName(screen, getNotifiers(client), 'FULL_NAME'), {
    id: 'BP',
    text: 'FULL_NAME',
  });

/** The rows by their names. Where there are none, the messages that came along tell why. */
const byName = <T>(screen: Screen, read: Read<T[]>, name: keyof T) =>
  mapRead(read, (rows, { messages }) => {
    if (!rows.length) screen.verifyErrors({ messages });
    return sortArray([...rows], name);
  });
