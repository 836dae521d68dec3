import type { Signal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Answer, Failure } from '@core/backend/answer';
import type { TextKey } from '@core/texts/dictionaries';
import type { Form } from '@forms/form';
import type { RequestFile } from '../request/request-records';
import type { StoredDocument } from './stored-document';

export type Transaction = 'create' | 'change' | 'display';

/** The data of a request that its document needs. */
export interface RequestFormData {
  group?: number;
  requestType?: number;
  priority?: string;
  description: string;
  /** The attached files. Documents with a workflow store them with themselves, in the table `tableID`. */
  attachments: RequestFile[];
  tableID?: number | null;
}

/** Emitted when a document has been loaded, or when its form can be filled in. */
export interface DocumentLoadEvent {
  /** Status of the stored document: "DR" draft, "IP" in process. */
  status?: string;
  /** Set if the user may not use this form. */
  blocked?: true;
  /** Something that the user should know, although the form is shown. */
  warning?: TextKey;
}

/** Emitted after an error: either the backend's answer with its errors (`res`), or the failure of a request (`content`). */
export interface DocumentFailure {
  success: false;
  type: 'service';
  res: Answer | null;
  content: Failure | null;
}

/** Result of an operation on a document. */
export type DocumentReturnEvent =
  /** Success. `res` is the answer to the last request, `record` the document's id. */
  | { success: true; type?: undefined; res: Answer; record: number }
  /**
   * For documents that are stored together with their request: `call` stores the document, its files and the request at once,
   * so the host mustn't create a request itself.
   */
  | { success: true; type: 'no-request'; call: Observable<Answer> }
  | DocumentFailure
  /**
   * Nothing was sent, because entries are missing or wrong ("validation") or a file is required ("rule"). The form shows the
   * errors.
   */
  | { success: false; type: 'validation' | 'rule' };

/** The operations that the request form can perform on a document. */
export interface DocumentOperations {
  /**
   * Whether the document has a workflow of its own. Then the files of a new request are stored with the document, and it is
   * closed together with its request.
   */
  readonly workflow: boolean;
  /** Whether the last save was refused because a file is missing that the entries require. */
  readonly asksForFile: Signal<boolean>;
  /** Whether the form holds an entry that isn't stored. */
  readonly unsent: Signal<boolean>;
  readonly form: Pick<Form<object>, 'values' | 'awaitsEntry'>;
  readonly stored: Pick<StoredDocument<object>, 'close' | 'reopen' | 'holdsStored' | 'taken' | 'giveUp'>;
  /**
   * Shows errors in the form. With `submit` it also saves the document, if there are none; a document that is already stored
   * isn't stored again.
   */
  prepare(submit: boolean, data: RequestFormData): Promise<DocumentReturnEvent>;
  /** Saves changes to a stored document and sets its status. */
  update(record: number, status: 'DR' | 'IP', data: RequestFormData): Promise<DocumentReturnEvent>;
  /**
   * Resets the form; a stored document is loaded again. After a save, it can't be saved again until the user enters something.
   */
  clearRequest(after: { saved: boolean }): void;
}
