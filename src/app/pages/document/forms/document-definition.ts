import type { Signal } from '@angular/core';
import type { Read } from '@core/backend/read';
import type { TextKey } from '@core/texts/dictionaries';
import type { FormDefinition } from '@forms/field';
import type { OptionList } from '@forms/option-list';
import type { RequestFormData } from './contract';

// V stands for the form's values throughout, R for the stored record.

/** Gives the value of a read's answer. Errors and failures end the loading of the form. */
export type Ask = <T>(read: Read<T>) => Promise<T | null>;

type Awaitable = Pick<OptionList<unknown>, 'whenEnded'> & { failed: Signal<boolean> };
type Loadable = Awaitable & { load(): unknown };

/** Rows of another entity that belong to a document. Row: what the form holds; Stored: what the backend has. */
export interface ChildRows<V, Row = unknown, Stored = unknown> {
  /** The value that holds them. */
  of: keyof V & string;
  /** Its key is this name with "_ID". */
  entity: string;
  /** The rows of a document, when it is opened and after they were changed. */
  read(document: number, opening: boolean): Read<Stored[]>;
  fill(stored: Stored): Row;
  /** Without the document's key. */
  body(row: Row): object;
  /** What makes two rows the same one, where a row that was taken away and added again need not be written. */
  identity?(row: Row): unknown;
}

/** Where a document is kept. */
export interface DocumentStore<V, R> {
  /** Takes new documents. It is changed and searched too, unless `updateEntity` and `searchEntity` name others. */
  entity: string;
  searchEntity?: string;
  updateEntity?: string;
  key: string;
  timeout?: number;
  /**
   * The document goes through the workflow by itself. It is stored as a draft, then its files and rows, and in the end it is set
   * in process; or "at once", by a single write.
   */
  workflow: boolean | 'at once';
  /** The status of the first write, where it is not always that of a draft. */
  firstStatus?(values: V): 'DR' | 'IP';
  body(values: V, description: string): object;
  /** What a change writes, in place of the whole body with its status. */
  updateBody?(values: V): object;
  rows?: readonly ChildRows<V>[];
  /** For a backend that stores document, files and request in one call. */
  withRequest?: { entity: string; body(document: object, data: RequestFormData): object };
  read(id: number): Read<R[]>;
  /** The values of a stored record; what it leaves out is as in a new form. */
  fill(record: R, ask: Ask): Partial<V> | Promise<Partial<V>>;
}

/** The form of a request type's own document. */
export interface DocumentDefinition<V, R = unknown> extends FormDefinition<V> {
  /** Asked before everything else: whether the user may use the form. */
  access?: Read<{ HasAccess: boolean }[]>;
  /** Loaded before the form shows; `editingLists` only where it can be edited. */
  lists?: readonly Loadable[];
  editingLists?: readonly Loadable[];
  /** Look-ups that follow the user's choices. Saving waits for them, and asks again for those that failed. */
  lookups?: readonly Awaitable[];
  /** The form can be edited: after loading, and after each clearing. */
  opened?(values: V): void;
  /** Values in which a cleared form differs from a new one. */
  cleared?: Partial<V>;
  /** Which stored documents can be edited on the change page. */
  changeable?: 'draft' | 'always';
  /** What the user should know although the form could be loaded. */
  warning?(): TextKey | undefined;
  /** A label that fits the request's description better. */
  descriptionLabel?: TextKey;
  /** The choice, if any, because of which a new request needs a file. */
  needsFile?(values: V): unknown;
  store: DocumentStore<V, R>;
}
