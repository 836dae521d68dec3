/*
 * Supplies the settings and request bodies that fit the shared ticket pages and service to one
 * desk. The page builds its list from `list` and starts it with `firstSearch`, while the service
 * uses `entity` in its paths and sends what `createBody` and `postBody` return.
 */
import { ADDRESS } from '@core/addresses';
import { deskList, TicketDesk } from './desk';
import { firstGenericSearch, genericList } from './search/generic-search';
import { STATUS } from './ticket';

/** The desk for the customers of all contracts. */
export const genericDesk: TicketDesk = {
  entity: 'Supports',
  pages: {
    create: { menu: 'f6e4cb2d-3407-45ec-955e-c22af9f023eb', address: ADDRESS.ticketCreate },
    display: { menu: 'c29b1de3-cf66-46a7-8194-4759f873bb48', address: ADDRESS.ticketDisplay },
    change: { menu: '31645d34-e16e-47bb-afaa-1e8eb6670bc2', address: ADDRESS.ticketChange },
  },
  helpSetting: 'ticket_help_url',
  editors: [1000013, 1000027, 1000040],
  editorsAlwaysPost: false,
  withClients: false,
  recategorises: false,
  withStandardTexts: false,
  list: () => deskList(genericList),
  firstSearch: firstGenericSearch,
  waitNotice: 'SUPPORT.TIMEOUT_MSG',
  // A ticket handed over by another screen is opened before the first search starts, so `asked`
  // can be missing.
  contractOf: (asked) => asked?.contract ?? null,
  createBody: ({ category, subject, priority, type, text, reference, files }) => ({
    Category: category,
    Description: subject,
    Priority: priority,
    Process_Type: type,
    Text: text,
    Reference: reference,
    File: files,
  }),
  // A plain reply also sets the status; `changeStatus` in the service builds its own body to send
  // a different one.
  postBody: ({ number, text, files }) => ({
    Object_ID: number,
    Text: text,
    File: files,
    User_Status: STATUS.processing,
  }),
};
