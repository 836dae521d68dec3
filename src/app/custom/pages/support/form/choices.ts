import { Answer } from '@core/backend/answer';
import { filter, quoted, text } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { sortArray } from '@core/values/lists';
import { OptionList } from '@forms/option-list';
import { Category, toCategory } from '@lookups/ticket-categories';
import { getAuthorization, getCategories, ProcessType, toProcessType } from '@lookups/ticket-lists';
import { Priority } from './entry';

/** The lists that a ticket's form offers. Where the form is for a new ticket, they hold only what may be opened. */

type Loaded<T> = (rows: readonly T[]) => void;

export const typeList = (screen: Screen, create: boolean, loaded: Loaded<ProcessType>) =>
  new OptionList<ProcessType>(screen, () => getAuthorization(create ? 'create' : null), {
    id: 'id',
    text: 'description',
    rows: ({ value }: Answer<any[]>) => value?.map(toProcessType),
    loaded,
  });

/** The categories of a process type on all levels, by their texts. */
export const categoryList = (screen: Screen, create: boolean, loaded: Loaded<Category>) =>
  new OptionList<Category, [string]>(screen, (type) => getCategories(type, create), {
    id: 'id',
    text: 'description',
    rows: ({ value }: Answer<any[]>) => value && sortArray(value.map(toCategory), 'description'),
    loaded,
  });

/** The priorities of a process type, the most urgent one last. */
export const priorityList = (screen: Screen, loaded: Loaded<Priority>) =>
  new OptionList<Priority, [string]>(
    screen,
    (type) => ({ entity: `SupportAuthorizationChecks(${quoted(type)})/SupportPriorities`, system: 'system' }),
    {
      id: 'priority',
      text: 'description',
      rows: ({ value }: Answer<any[]>) =>
        value && sortArray(value.map(toPriority), 'priority', { numeric: true, descending: true }),
      loaded,
    },
  );

const toPriority = (row: any): Priority => ({ priority: row.Priority, description: row.Priority_Description });

const PATIENCE = 120_000;

export const clientList = (screen: Screen) =>
  new OptionList<{ BP: string; descr: string }>(
    screen,
    () => ({ entity: 'ClientsBrisvaleService', timeout: PATIENCE }),
    {
      id: 'BP',
      text: 'descr',
      rows: (answer) => orReason(screen, answer, 'descr'),
    },
  );

/** Whom a client lets be notified. */
export const notifierList = (screen: Screen) =>
  new OptionList<{ BP: string; FULL_NAME: string }, [string]>(
    screen,
    (client) => ({
      entity: 'ClientUsersBrisvaleService',
      timeout: PATIENCE,
      query: filter(text('Filter_Client_Id', client)),
    }),
    { id: 'BP', text: 'FULL_NAME', rows: (answer) => orReason(screen, answer, 'FULL_NAME') },
  );

/** The rows by their names. Where there are none, the messages that came along tell why. */
function orReason<T>(screen: Screen, { value, messages }: Answer<T[]>, name: keyof T): T[] {
  const rows = value ?? [];
  if (!rows.length) screen.verifyErrors({ messages });
  return sortArray([...rows], name);
}
