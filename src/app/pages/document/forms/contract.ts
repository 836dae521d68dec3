import { Answer, Failure, ServiceMessage } from '@core/backend/answer';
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
  | {
      success: true;
      /** "no-request": the form's own service has created the request, too. */
      type?: 'no-request';
      /** The answer to the last write. */
      res: Answer;
      /** The document's id. */
      record: number;
    }
  | DocumentFailure
  /** The form shows itself what is wrong, unless it leaves a text to the host. */
  | { success: false; type: 'validation'; content: ServiceMessage | null }
  | { success: false; type: 'rule'; content: { showUploadFileRequiredError?: boolean } }
  | { success: false; type: 'inside-validation' };

/** The operations that the request form starts on a document. Each ends in one event. */
export interface DocumentOperations {
  /** The document itself goes through the workflow: it takes the files of a new request, and is closed with its request. */
  readonly workflow: boolean;
  /** Shows what is wrong and, with `submit`, saves a sound document; what is stored already is not stored again. */
  prepare(submit: boolean, data: RequestFormData): Promise<DocumentReturnEvent>;
  /** Writes a stored document anew, with a status. */
  update(record: number, status: 'DR' | 'IP', data: RequestFormData): Promise<DocumentReturnEvent>;
  /** Takes a stored document out of use. */
  close(record: number): Promise<DocumentReturnEvent>;
  clearRequest(): void;
}
