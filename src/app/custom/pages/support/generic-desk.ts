import { TicketDesk } from './desk';
import { firstGenericSearch, genericList, GenericSearch } from './search/generic-search';
import { STATUS } from './ticket';

/** The desk for the customers of all contracts. */
export const genericDesk: TicketDesk = {
  entity: 'Supports',
  pages: {
    create: { menu: 'f6e4cb2d-3407-45ec-955e-c22af9f023eb', route: 'bd230223-b087-44a5-9770-8e17f1e33b59' },
    display: { menu: 'c29b1de3-cf66-46a7-8194-4759f873bb48', route: '96edd170-e77c-47ad-b2c4-daaa9c17d8d3' },
    change: { menu: '31645d34-e16e-47bb-afaa-1e8eb6670bc2', route: 'f17ff0d6-9105-44a9-80cf-13da41556773' },
  },
  helpSetting: 'ticket_help_url',
  editors: [1000013, 1000027, 1000040],
  editorsAlwaysPost: false,
  withClients: false,
  recategorises: false,
  withStandardTexts: false,
  list: () => genericList,
  firstSearch: firstGenericSearch,
  waitNotice: 'SUPPORT.TIMEOUT_MSG',
  contractOf: (asked?: GenericSearch) => asked?.contract ?? null,
  createBody: ({ category, subject, priority, type, text, reference, files }) => ({
    Category: category,
    Description: subject,
    Priority: priority,
    Process_Type: type,
    Text: text,
    Reference: reference,
    File: files,
  }),
  postBody: ({ number, text, files }) => ({
    Object_ID: number,
    Text: text,
    File: files,
    User_Status: STATUS.processing,
  }),
};
