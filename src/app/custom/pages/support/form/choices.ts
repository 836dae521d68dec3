import { quoted } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { sortArray } from '@core/values/lists';
import { OptionList } from '@forms/option-list';
import { getAuthorization, ProcessType } from '@lookups/ticket-lists';
import { Priority } from './entry';

// The types and priorities that a ticket's form offers. A new ticket gets only types that the user may open.

type Loaded<T> = (rows: readonly T[]) => void;

export const typeList = (screen: Screen, create: boolean, loaded: Loaded<ProcessType>) =>
  new OptionList(screen, () => getAuthorization(create ? 'create' : null), { id: 'id', text: 'description', loaded });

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
