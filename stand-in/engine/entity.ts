import type { Person, Role, RoleName } from '../firm';
import type { FolderName } from '../folders';
import type { Literal, Operator } from './filter';
import type { Make } from './make';
import type { Query } from './query';
import type { Store } from './store';
import type { Language, Texts } from './texts';

export type Row = Record<string, any>;

/** A request to the stand-in, as the rules of an area see it. */
export interface Call {
  store: Store;
  /** The signed-in user. Entities that need no sign-in get a placeholder with the id 0. */
  user: Person;
  role: Role;
  language: Language;
  headers: Record<string, string | undefined>;
  /** The key in the address, such as { R_Request_ID: 7 }. It is empty when the address names a whole collection. */
  key: Record<string, Literal>;
  query: Query;
  /** The values with which the filter compares each name, such as { Filter_Year: [2024] }. */
  named: Record<string, Literal[]>;
  body: Row;
}

/** One page of matching rows, for entities that wrap their rows in a record of their own. */
export interface Page {
  rows: Row[];
  /** The matching rows of all pages. */
  all: Row[];
  page: number;
  pages: number;
}

export type Parameter = string | ((row: Row, value: Literal, operator: Operator, call: Call) => boolean);

export interface Write {
  /** The roles that may write; by default everybody who may read. */
  by?: readonly RoleName[];
  /** Fields that must have a value in the body. */
  required?: readonly string[];
  /**
   * Replaces the plain write. `save` carries that out, with additional values if some are given, and returns the row. What
   * `run` returns becomes the answer's `value`; to add a message, return `answer(value, message)`.
   */
  run?: (call: Call, save: (more?: Row) => Row) => unknown;
}

/** Sample rows, or a function that creates them. Its second argument holds the menu entries of all areas. */
export type Rows = Row[] | ((make: Make, menu: readonly MenuEntry[]) => Row[]);

export interface Entity {
  /** Name of the key field, or names if there are several. Reports that are never read by key need none. */
  key?: string | readonly string[];
  /** Name of another field by which a row can be addressed, in place of its key. */
  alsoFoundBy?: string;
  rows?: Rows;
  /**
   * Name of another entity whose rows and key this one shares: what is written under one name shows under both. All other
   * settings are its own.
   */
  rowsOf?: string;
  /** The roles that may read; by default everybody who is signed in. */
  read?: readonly RoleName[];
  /** Name of the field that holds the owner's `AD_User_ID`. Users then see and change only their own rows. */
  own?: string;
  /** Who may call without a role. With "all", calls need no sign-in; with "anyRole" they need one, but no `RoleID` header. */
  open?: 'all' | 'anyRole';
  /**
   * Explains names in a filter that aren't fields. Each entry is the name of the field that is meant, or a function that tests
   * a row.
   * Some names need no entry: `Filter_X` means the field X, `X_From` and `X_To` are its bounds, `top` and `skip` choose a page,
   * and `OrderBy` ("Name desc") or `SortField` with `SortDir` sort the rows.
   */
  params?: Record<string, Parameter>;
  /**
   * Explains names to sort by that aren't fields. Each entry is the name of the field that is meant, or a function that returns
   * the value to compare.
   */
  sorts?: Record<string, string | ((row: Row) => unknown)>;
  /** The order of the rows when a request doesn't ask for one, such as "Client desc". */
  usualOrder?: string;
  /** Accepts the query option `$select` without its "$" too. */
  plainSelect?: boolean;
  /**
   * What the number in `$skip`, or in a `skip` inside the filter, counts: rows, or pages from 0 or from 1. By default `$skip`
   * counts rows, and `skip` in the filter counts pages from 1.
   */
  skip?: 'rows' | 'pages from 0' | 'pages from 1';
  /**
   * Members that are sent only when the request asks for them with `$expand`. Each entry is the name of an entity with the same
   * key field, or a function that returns the linked rows.
   */
  links?: Record<string, string | ((row: Row, call: Call) => Row | Row[] | null)>;
  /** Chooses or computes the rows that exist for this caller, before the filter is applied. */
  list?: (rows: Row[], call: Call) => Row[];
  /**
   * Returns the answer's `value`, if it isn't simply the list of rows or, for a request with a key, the row. To add a message,
   * return `answer(value, message)`.
   */
  value?: (page: Page, call: Call) => unknown;
  create?: Write;
  update?: Write;
  remove?: Write;
}

export interface MenuEntry {
  /** The entry's place in the menu: "Reports" is a section, "Reports/Tickets" a folder inside it. */
  folder: FolderName;
  /**
   * Position among the entries of the folder, lowest first; by default 0. Entries with the same position stand in the order of
   * their files.
   */
  place?: number;
  title: string | Texts;
  /** The address of the screen, such as `ADDRESS.aging`. */
  route: string;
  /**
   * Key of the entry, `ZV_AppMenu_UU`. Only entries that the portal looks for by their key need one; for others it is made up.
   */
  uu?: string;
  icon?: string;
  help?: string | Texts;
  /** The roles that have the entry; by default all. */
  roles?: readonly RoleName[];
  /** Query parameters of the screen, such as { Mode: 'A' }. */
  parameters?: Record<string, string>;
  /** Keeps users from changing the `parameters` on the screen. */
  fixed?: boolean;
  isNew?: boolean;
  /** Makes the entry a favourite of everybody who has it, from the first day on. */
  favourite?: boolean;
  /** Leaves the entry out of the menu. Its screen can still be opened. */
  hidden?: boolean;
  /** If set, the maintenance page shows this text in place of the screen. */
  maintenance?: string;
}

export interface Area {
  /** The framework's entities, under /api/odata/system. */
  system?: Record<string, Entity>;
  /** The firm's entities, under /api/odata/zv. */
  zv?: Record<string, Entity>;
  /** Rows for entities that several areas fill, such as { CReferenceLists: reference(…), WFActivities: ({ many }) => … }. */
  adds?: Record<string, Rows>;
  /**
   * Called after each decision in the workflow inbox, so that the area can update its own documents. It gets the decisions
   * about other areas' documents too.
   */
  decided?: (activity: Row, approved: boolean, call: Call) => void;
  /** Handlers for calls beside OData, by their path after /api/rest/: { "zv/sales/v1/dashboards/sales/costs": (call) => … }. */
  rest?: Record<string, (call: Call) => unknown>;
  menu?: MenuEntry[];
}

export type MessageType = 'S' | 'I' | 'W' | 'E';

/** An answer with messages beside its value. */
export class Answer {
  readonly messages: { type: MessageType; text: string | Texts; style: string }[];
  members: Row = {};

  constructor(
    readonly value: unknown,
    text?: string | Texts,
    type: MessageType = 'S',
  ) {
    this.messages = text ? [{ type, text, style: 'M' }] : [];
  }

  /** Adds members beside `value`: `answer(row).beside({ Expense_ID: 7 })`. */
  beside(members: Row): this {
    this.members = members;
    return this;
  }

  /** The answer's body as it is sent. */
  body(): Row {
    return { ...this.members, value: this.value, messages: this.messages };
  }
}

export const answer = (value: unknown, message?: string | Texts, type?: MessageType) =>
  new Answer(value, message, type);
