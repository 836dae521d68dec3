import type { Signal } from '@angular/core';
import type { Read } from '@core/backend/read';
import type { TextKey } from '@core/texts/dictionaries';
import type { FormDefinition } from '@forms/field';
import type { OptionList } from '@forms/option-list';
import type { RequestFormData } from './contract';

// In all these types, V is the type of the form's values, and R that of the stored record.

/** Sends a request and returns the answer's value. Errors abort loading the form. */
export type Ask = <T>(read: Read<T>) => Promise<T | null>;

type Awaitable = Pick<OptionList<unknown>, 'whenEnded'> & { failed: Signal<boolean> };
type Loadable = Awaitable & { load(): unknown };

/** Rows of another entity that belong to a document. `Row` is their type in the form, `Stored` that in the backend. */
export interface ChildRows<V, Row = unknown, Stored = unknown> {
  /** Name of the form value that contains the rows. */
  of: keyof V & string;
  /** Entity of the rows. Its key must have the same name with "_ID" added. */
  entity: string;
  /** Requests the rows of a document. `opening` is true when the document is opened, and false after the rows were changed. */
  read(document: number, opening: boolean): Read<Stored[]>;
  fill(stored: Stored): Row;
  /** Request body of a row, without the document's key. */
  body(row: Row): object;
  /** Identifies equal rows. If a row is removed and an equal one added, nothing has to be saved. */
  identity?(row: Row): unknown;
}

/** Describes where and how a document is stored. */
export interface DocumentStore<V, R> {
  /**
   * Entity for new documents. By default it is also used to change and find them; otherwise name the others in `updateEntity`
   * and `searchEntity`.
   */
  entity: string;
  searchEntity?: string;
  updateEntity?: string;
  key: string;
  timeout?: number;
  /**
   * Whether the document has a workflow of its own. True: it is stored as a draft, followed by its files and rows, and then set
   * "in process". "at once": it is stored by a single request.
   */
  workflow: boolean | 'at once';
  /** Status with which a document is first stored, if it isn't always a draft. */
  firstStatus?(values: V): 'DR' | 'IP';
  body(values: V, description: string): object;
  /** Request body for changes. By default, the whole body is sent together with the status. */
  updateBody?(values: V): object;
  rows?: readonly ChildRows<V>[];
  /** For documents that the backend stores together with their files and request in a single call. */
  withRequest?: { entity: string; body(document: object, data: RequestFormData): object };
  read(id: number): Read<R[]>;
  /** Converts a stored record to form values. Missing ones get the values of a new form. */
  fill(record: R, ask: Ask): Partial<V> | Promise<Partial<V>>;
}

/** Describes the form for a kind of document, which belongs to a type of request. */
export interface DocumentDefinition<V, R = unknown> extends FormDefinition<V> {
  /** Request that tells whether the user may use the form. It is sent before all others. */
  access?: Read<{ HasAccess: boolean }[]>;
  /** Lists to load before the form is shown. `editingLists` are only loaded if the form can be edited. */
  lists?: readonly Loadable[];
  editingLists?: readonly Loadable[];
  /** Lists that depend on the user's choices. Saving waits for them and loads failed ones again. */
  lookups?: readonly Awaitable[];
  /** Whether fields beside those of the form hold something that isn't stored, such as the entries for a new row. */
  holdsMore?(): boolean;
  /** Called whenever the form can be edited: after it was loaded, and after it was cleared. */
  opened?(values: V): void;
  /** Values of a cleared form that differ from those of a new one. */
  cleared?: Partial<V>;
  /** Which stored documents can be edited on the screen for changes. */
  changeable?: 'draft' | 'always';
  /** Returns a text that the user should know, although the form could be loaded. */
  warning?(): TextKey | undefined;
  /** Replaces the label of the request's description. */
  descriptionLabel?: TextKey;
  /**
   * Returns a value if a new request must have a file. When the value changes, an earlier error about a missing file
   * disappears.
   */
  needsFile?(values: V): unknown;
  store: DocumentStore<V, R>;
}
