import { TicketDesk } from '../support/desk';
import { brisvaleList, firstBrisvaleSearch } from './brisvale-search';

const page = (guid: string) => ({ menu: guid, route: guid });

/** The desk of the Brisvale branch, whose analysts open tickets for its clients. */
export const brisvaleDesk: TicketDesk = {
  entity: 'SupportsBrisvale',
  pages: {
    create: page('bf5a925f-2a76-4a8e-9d4a-56678ac0866b'),
    display: page('db2c7e87-3b26-4751-b06b-baa1021c0fcb'),
    change: page('4b92dce5-ec80-4a92-9561-be447b2bf433'),
  },
  helpSetting: 'brisvale_help_url',
  editors: [1000106, 1000107, 1000000],
  editorsAlwaysPost: true,
  withClients: true,
  recategorises: true,
  withStandardTexts: true,
  list: (mode) => brisvaleList(mode === 'display' ? 'SUPPORT.TICKET_TYPE' : 'SUPPORT.PROCESS_TYPE'),
  firstSearch: firstBrisvaleSearch,
  waitNotice: 'SUPPORT_BRISVALE.TIMEOUT_MSG',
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
