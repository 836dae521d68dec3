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
  /** The signed-in user; for entities that are open to all, a nobody with the id 0. */
  user: Person;
  role: Role;
  language: Language;
  headers: Record<string, string | undefined>;
  /** The key in the address: { R_Request_ID: 7 }; empty for a whole collection. */
  key: Record<string, Literal>;
  query: Query;
  /** The values that the filter gives each name: { Filter_Year: [2024] }. */
  named: Record<string, Literal[]>;
  body: Row;
}

/** One page of matching rows, for entities that wrap their rows in a record of their own. */
export interface Page {
  rows: Row[];
  /** All matching rows, over all pages. */
  all: Row[];
  page: number;
  pages: number;
}

export type Parameter = string | ((row: Row, value: Literal, operator: Operator, call: Call) => boolean);

export interface Write {
  /** The roles that may write; without this, everybody who may read. */
  by?: readonly RoleName[];
  /** Fields that the body must fill. */
  required?: readonly string[];
  /**
   * A rule in place of the plain write. `save` does the plain write (with more values, when given) and returns the row.
   * What `run` returns is the answer's `value`; `answer(value, message)` adds a message.
   */
  run?: (call: Call, save: (more?: Row) => Row) => unknown;
}

/** The second argument holds the menu entries of all areas. */
export type Rows = Row[] | ((make: Make, menu: readonly MenuEntry[]) => Row[]);

export interface Entity {
  /** Key field or fields. Reports that are never read by key need none. */
  key?: string | readonly string[];
  /** A field whose value finds a row in place of its key. */
  alsoFoundBy?: string;
  rows?: Rows;
  /** Another name for the rows of that entity, with its key: a write under one name shows under all. The rules are its own. */
  rowsOf?: string;
  /** Roles that may read; absent: everybody signed in. */
  read?: readonly RoleName[];
  /** The field with the owner's `AD_User_ID`: everybody sees and changes only his own rows. */
  own?: string;
  /** "all": no sign-in needed. "anyRole": sign-in without a `RoleID` header. */
  open?: 'all' | 'anyRole';
  /**
   * Names in a filter that aren't fields: another field's name, or a test of its own.
   * Without an entry, `Filter_X` means the field X, and `X_From` and `X_To` bound it; `top` and `skip` page the rows, and `OrderBy`
   * ("Name desc") or `SortField` with `SortDir` sort them.
   */
  params?: Record<string, Parameter>;
  /** Names to sort by that aren't fields: another field's name, or the value to compare. */
  sorts?: Record<string, string | ((row: Row) => unknown)>;
  /** The order of the rows when none is asked for: "Client desc". */
  usualOrder?: string;
  /** Takes the option `select` without its "$" too. */
  plainSelect?: boolean;
  /**
   * What "skip" counts: rows, or pages from 0 or from 1. When set, it holds for `$skip` too. By default `$skip` counts rows,
   * and the filter's `skip` pages from 1.
   */
  skip?: 'rows' | 'pages from 0' | 'pages from 1';
  /** Members that only `$expand` shows: the name of an entity with the same key field, or a function. */
  links?: Record<string, string | ((row: Row, call: Call) => Row | Row[] | null)>;
  /** Special rules about which rows exist for this caller, before the filter. */
  list?: (rows: Row[], call: Call) => Row[];
  /**
   * The answer's `value` when it isn't the plain list (or, with a key, the plain record); `answer(value, message)` adds a
   * message.
   */
  value?: (page: Page, call: Call) => unknown;
  create?: Write;
  update?: Write;
  remove?: Write;
}

export interface MenuEntry {
  /** The entry's place in the menu: "Reports" is a section, "Reports/Tickets" a folder inside it. */
  folder: FolderName;
  /** Orders a folder's entries, the lowest first; equal ones (unset is 0) stand as their files and lines do. */
  place?: number;
  title: string | Texts;
  /** The screen's address: `ADDRESS.aging`. */
  route: string;
  /** The entry's key, where the portal looks for it; otherwise one is made up. */
  uu?: string;
  icon?: string;
  help?: string | Texts;
  /** Roles that have it; absent: everybody. */
  roles?: readonly RoleName[];
  /** Query parameters of the screen: { Mode: 'A' }. */
  parameters?: Record<string, string>;
  /** The user can't change them. */
  fixed?: boolean;
  isNew?: boolean;
  /** Among the favourites of all who have it, from the first day on. */
  favourite?: boolean;
  /** The screen may be opened, but the menu doesn't show it. */
  hidden?: boolean;
  /** A text here sends the screen to the maintenance page. */
  maintenance?: string;
}

export interface Area {
  /** The framework's entities, under /api/odata/system. */
  system?: Record<string, Entity>;
  /** The firm's entities, under /api/odata/zv. */
  zv?: Record<string, Entity>;
  /** Rows for entities that several areas fill: { CReferenceLists: reference(…), WFActivities: ({ many }) => … }. */
  adds?: Record<string, Rows>;
  /** What a decision in the workflow inbox means for the area's documents. */
  decided?: (activity: Row, approved: boolean, call: Call) => void;
  /** Other calls, by what follows /api/rest/: { "zv/sales/v1/dashboards/sales/costs": (call) => … }. */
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
