import { InjectionToken } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { Define } from '@lists/list';
import { TicketSearch } from './search/search-fields';
import { ListedTicket, TicketRow } from './search/ticket-row';
import { TicketFile } from './ticket';

export type Transaction = 'create' | 'display' | 'change';

/** A screen of a desk: the id of its menu entry, by which the user's rights are looked up, and its address. */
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
  /** Guid of the ticket that the new one refers to. */
  reference?: string;
  files: TicketFile[];
}

type DeskList<S extends TicketSearch = TicketSearch> = Define<S, TicketRow, ListedTicket[]>;

/**
 * Gives a desk's list the type that the shared page works with. Each desk has its own search fields, whose values the page
 * passes on without reading them.
 */
export const deskList = <S extends TicketSearch>(define: DeskList<S>) => define as unknown as DeskList;

export interface Post {
  number: string;
  text: string;
  files: TicketFile[];
  category: string;
  priority: string;
}

/** Everything in which the two ticket desks differ. A screen gets its desk from its route. */
export interface TicketDesk {
  entity: 'Supports' | 'SupportsBrisvale';
  pages: Record<Transaction, DeskPage>;
  /** The key of environment.json with the address of the desk's help page. */
  helpSetting: string;
  /** Roles that may work on everybody's tickets. */
  editors: readonly number[];
  /** True if those roles may post even when the ticket's `Visible_Update` is false. */
  editorsAlwaysPost: boolean;
  /** True if tickets name a client and a person to notify. */
  withClients: boolean;
  /** True if category and priority can still be changed with a post. */
  recategorises: boolean;
  /** True if posts can be filled with standard texts. */
  withStandardTexts: boolean;
  /** The search panel and the table of the desk's list pages. */
  list: (mode: 'display' | 'change') => DeskList;
  /** The search that a list page starts by itself. */
  firstSearch: () => TicketSearch;
  /** The notice that tells how long a list may take. */
  waitNotice: TextKey;
  /** The contract that a search was limited to, if any. */
  contractOf: (asked?: TicketSearch & { contract?: string | null }) => string | null;
  createBody: (ticket: NewTicket) => object;
  postBody: (post: Post) => object;
}

export const TICKET_DESK = new InjectionToken<TicketDesk>('ticket desk');

/** Whether a page with a list of tickets is for reading them or for working on them. */
export const PAGE_MODE = new InjectionToken<'display' | 'change'>('mode of a ticket page');
