/*
 * Describes one ticket desk as data and small functions for the shared ticket screens. The list
 * and the first search come from the search module, while the two body builders rename the form's
 * values to the field names that the requests use.
 */
import { ADDRESS, routePath } from '@core/addresses';
import { deskList, TicketDesk } from '../support/desk';
import { brisvaleList, firstBrisvaleSearch } from './brisvale-search';

/** The menu entries of this desk have the same ids as its routes. */
const page = (address: string) => ({ menu: routePath(address), address });

/** The desk of the Brisvale branch, whose analysts open tickets for its clients. */
export const brisvaleDesk: TicketDesk = {
  entity: 'SupportsBrisvale',
  pages: {
    create: page(ADDRESS.brisvaleTicketCreate),
    display: page(ADDRESS.brisvaleTicketDisplay),
    change: page(ADDRESS.brisvaleTicketChange),
  },
  helpSetting: 'brisvale_help_url',
  editors: [1000106, 1000107, 1000000],
  editorsAlwaysPost: true,
  withClients: true,
  recategorises: true,
  withStandardTexts: true,
  // The mode only picks the caption of the process type; `deskList` changes the static type and
  // nothing at run time.
  list: (mode) => deskList(brisvaleList(mode === 'display' ? 'SUPPORT.TICKET_TYPE' : 'SUPPORT.PROCESS_TYPE')),
  firstSearch: firstBrisvaleSearch,
  waitNotice: 'SUPPORT_BRISVALE.TIMEOUT_MSG',
  // This desk's search has no contract field, so the answer is null whatever was asked.
  contractOf: () => null,
  createBody: ({ category, subject, priority, client, notifier, type, text, reference, files }) => ({
    Category: category,
    Description: subject,
    Priority: priority,
    Bu_Partner: client,
    User: notifier,
    Process_Type: type,
    Texto: text,
    Reference: reference,
    File: files,
  }),
  postBody: ({ number, text, files, priority, category }) => ({
    Object_ID: number,
    Texto: text,
    File: files,
    Priority: priority,
    Category: category,
  }),
};
