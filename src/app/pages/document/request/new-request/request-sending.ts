import { inject, signal } from '@angular/core';
import { Observable, of, tap } from 'rxjs';
import { Answer, Failure } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { daysAgo, formatDateFilterDayBegin } from '@core/values/dates';
import { send } from '@lists/read';
import { DocumentOperations, RequestFormData } from '../../forms/contract';
import { afterDocument, Refused } from '../after-document';
import { NewRequest, RequestRow } from '../request-records';
import { Entry, toRequest } from '../request-rules';
import { getList, RequestService } from '../request.service';

/** The document that the type of a request asks for. */
export interface TypeDocument {
  operations: DocumentOperations;
  /** It goes through the workflow and takes the files with it. */
  workflow: boolean;
}

/** Stores a new request: first the document that its type asks for, then the request, which points to it. */
export class RequestSending {
  private readonly http = inject(HttpClientService);
  private readonly service = inject(RequestService);

  /** What was sent last, when nobody knows whether it arrived. */
  readonly unconfirmed = signal<NewRequest | null>(null);

  store(entry: Entry, document: TypeDocument | null, refused: (event: Refused) => void): Observable<Answer> {
    if (!document) return this.create(toRequest(entry, null));
    const { operations, workflow } = document;
    return afterDocument(
      () => operations.prepare(true, toFormData(entry)),
      ({ type, res, record }) =>
        type === 'no-request' ? of(res) : this.create(toRequest(entry, { id: record, hasFiles: workflow })),
      refused,
    );
  }

  private create(request: NewRequest): Observable<Answer> {
    const note = (reason: Failure) => this.unconfirmed.set(mayHaveHappened(reason) ? request : null);
    return this.service.createRequest(request).pipe(tap({ subscribe: () => this.unconfirmed.set(null), error: note }));
  }

  /** The requests among which the one in doubt must be, if it has arrived. The backend may be in another time zone. */
  getLatest(): Observable<Answer<RequestRow[]>> {
    return send(this.http, getList({ maxHits: 100, createdAtFrom: formatDateFilterDayBegin(daysAgo(1)) }));
  }
}

export const toFormData = ({ group, type, priority, description, files }: Partial<Entry>): RequestFormData => ({
  group: group?.Id,
  requestType: type?.Id,
  priority: priority?.Id,
  description: description ?? '',
  attachments: files ?? [],
  tableID: type?.related.id,
});
