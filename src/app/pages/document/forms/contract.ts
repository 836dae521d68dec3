import { Signal } from '@angular/core';
import { Observable } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { TextKey } from '@core/texts/dictionaries';
import { RequestFile } from '../request/request-records';

export type Transaction = 'create' | 'change' | 'display';

/** What a request hands to the document of its type. */
export interface RequestFormData {
  group?: number;
  requestType?: number;
  priority?: string;
  description: string;
  /** The files, which documents in the workflow take with them, and the id of the document's table. */
  attachments: RequestFile[];
  tableID?: number | null;
}

/** A document is there, or its form is ready to be filled. */
export interface DocumentLoadEvent {
  /** The stored document's status: "DR" draft, "IP" in process. */
  status?: string;
  /** The user may not use this form. */
  blocked?: true;
  /** The form shows, but there is something that the user should know. */
  warning?: TextKey;
}

/** The backend refused (`res`), or a call failed (`content`). */
export interface DocumentFailure {
  success: false;
  type: 'service';
  res: Answer | null;
  content: Failure | null;
}

/** How an operation on a document ended. */
export type DocumentReturnEvent =
  /** `res` is the answer to the last write, `record` the document's id. */
  | { success: true; type?: undefined; res: Answer; record: number }
  /** The host creates no request of its own: `call` stores the document, its files and its request at once. */
  | { success: true; type: 'no-request'; call: Observable<Answer> }
  | DocumentFailure
  /** Nothing was sent: the form shows what is wrong with its entries, or its rule asks for a file. */
  | { success: false; type: 'validation' | 'rule' };

/** The operations that the request form starts on a document. Each ends in one event. */
export interface DocumentOperations {
  /** The document itself goes through the workflow: it takes the files of a new request, and is closed with its request. */
  readonly workflow: boolean;
  /** The last attempt to save lacked a file that the entries call for. */
  readonly asksForFile: Signal<boolean>;
  /** Nothing was entered since the last save. */
  readonly awaitsEntry: Signal<boolean>;
  /** Shows what is wrong and, with `submit`, saves a sound document; what is stored already is not stored again. */
  prepare(submit: boolean, data: RequestFormData): Promise<DocumentReturnEvent>;
  /** Writes a stored document anew, with a status. */
  update(record: number, status: 'DR' | 'IP', data: RequestFormData): Promise<DocumentReturnEvent>;
  /** Takes a stored document out of use. */
  close(record: number): Promise<DocumentReturnEvent>;
  /** Brings a closed document back into use. */
  reopen(record: number): Promise<DocumentReturnEvent>;
  /** A document is stored, or may be, and waits for its request. */
  holdsStored(): boolean;
  /** The entries are those with which the document of the new request was stored. */
  isStored(data: RequestFormData): boolean;
  /** The new request is stored and has the document, which stays in use whatever becomes of the form. */
  taken(): void;
  /** The user has given the new request up: takes out of use what `prepare` has stored. Null when that went well. */
  giveUp(): Promise<DocumentFailure | null>;
  /** Empties the form. After a save it takes no further one before something was entered. */
  clearRequest(after: { saved: boolean }): void;
}
