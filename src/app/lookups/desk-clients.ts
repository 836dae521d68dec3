import { filter, text } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { OptionList } from '@forms/option-list';

/** A customer of the Brisvale desk. */
export interface Client {
  BP: string;
  descr: string;
}

const PATIENCE = 120_000;

const getClients = (): Read<Client[]> => ({ entity: 'ClientsBrisvaleService', timeout: PATIENCE });

export const clientList = (screen: Screen) =>
  new OptionList(screen, () => explained(screen, getClients()), { id: 'BP', text: 'descr' });

const getNotifiers = (client: string): Read<{ BP: string; FULL_NAME: string }[]> => ({
  entity: 'ClientUsersBrisvaleService',
  timeout: PATIENCE,
  query: filter(text('Filter_Client_Id', client)),
});

/** The people at a customer who can be notified. */
export const notifierList = (screen: Screen) =>
  new OptionList(screen, (client: string) => explained(screen, getNotifiers(client)), {
    id: 'BP',
    text: 'FULL_NAME',
  });

/** If there are no rows, the answer's messages are shown, because they explain why. */
const explained = <T>(screen: Screen, read: Read<T[]>) =>
  mapRead(read, (rows, { messages }) => {
    if (!rows.length) screen.verifyErrors({ messages });
    return rows;
  });
