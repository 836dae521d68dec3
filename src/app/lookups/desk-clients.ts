import { filter, text } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { sortArray } from '@core/values/lists';
import { OptionList } from '@forms/option-list';

/** A customer of the Brisvale desk. */
export interface Client {
  BP: string;
  descr: string;
}

const PATIENCE = 120_000;

const getClients = (): Read<Client[]> => ({ entity: 'ClientsBrisvaleService', timeout: PATIENCE });

export const clientList = (screen: Screen) =>
  new OptionList(screen, () => byName(screen, getClients(), 'descr'), { id: 'BP', text: 'descr' });

const getNotifiers = (client: string): Read<{ BP: string; FULL_NAME: string }[]> => ({
  entity: 'ClientUsersBrisvaleService',
  timeout: PATIENCE,
  query: filter(text('Filter_Client_Id', client)),
});

/** The people at a customer who can be notified. */
export const notifierList = (screen: Screen) =>
  new OptionList(screen, (client: string) => byName(screen, getNotifiers(client), 'FULL_NAME'), {
    id: 'BP',
    text: 'FULL_NAME',
  });

/** Sorts the rows by name. If there are none, the answer's messages are shown, because they explain why. */
const byName = <T>(screen: Screen, read: Read<T[]>, name: keyof T) =>
  mapRead(read, (rows, { messages }) => {
    if (!rows.length) screen.verifyErrors({ messages });
    return sortArray([...rows], name);
  });
