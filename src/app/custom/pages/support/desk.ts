import { InjectionToken } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { Define } from '@lists/list';
import { TicketSearch } from './search/search-fields';
import { ListedTicket, TicketRow } from './search/ticket-row';
import { TicketFile } from './ticket';

export type Transaction = 'create' | 'display' | 'change';

/** Where a screen is: its menu entry, by which rights are looked up, and its address. */
export interface DeskPage {
  menu: string;
  address: string;
}

/** A new ticket as the form hands it over. */
export interface NewTicket {
  category: string;
  subject: string;
  priority: string;
  client: string | null;
  notifier: string | null;
  type: string;
  text: string;
  /** Guid of the ticket that it refers to. */
  reference?: string;
  files: TicketFile[];
}

type DeskList<S extends TicketSearch = TicketSearch> = Define<S, TicketRow, ListedTicket[]>;

/** Each desk searches by fields of its own. The page that both share hands their values on without looking at them. */
export const deskList = <S extends TicketSearch>(define: DeskList<S>) => define as unknown as DeskList;

export interface Post {
  number: string;
  text: string;
  files: TicketFile[];
  category: string;
  priority: string;
}

/** Everything in which the two ticket desks differ. Its route gives each screen its desk. */
export interface TicketDesk {
  entity: 'Supports' | 'SupportsBrisvale';
  pages: Record<Transaction, DeskPage>;
  /** The key of environment.json with the address of the desk's help page. */
  helpSetting: string;
  /** Roles that may work on everybody's tickets. */
  editors: readonly number[];
  /** Those roles may post even when the ticket's `Visible_Update` is false. */
  editorsAlwaysPost: boolean;
  /** Tickets name a client and whom to notify. */
  withClients: boolean;
  /** Category and priority can still be changed with a post. */
  recategorises: boolean;
  /** Posts can be filled from texts kept for it. */
  withStandardTexts: boolean;
  /** The search panel and the list of its pages. */
  list: (mode: 'display' | 'change') => DeskList;
  /** What the pages list before anybody has searched. */
  firstSearch: () => TicketSearch;
  /** Tells how long a list may take. */
  waitNotice: TextKey;
  /** The contract that a search was limited to. */
  contractOf: (asked?: TicketSearch & { contract?: string | null }) => string | null;
  createBody: (ticket: NewTicket) => object;
  postBody: (post: Post) => object;
}

export const TICKET_DESK = new InjectionToken<TicketDesk>('ticket desk');
