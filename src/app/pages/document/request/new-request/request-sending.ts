import { inject } from '@angular/core';
import { finalize, Observable, tap } from 'rxjs';
import { Answer, hasErrors } from '@core/backend/answer';
import { CreateOnce } from '@core/screen/create-once';
import { Screen } from '@core/screen/screen';
import { DocumentOperations, RequestFormData } from '../../forms/contract';
import { afterDocument } from '../after-document';
import { NewRequest, RequestRow } from '../request-records';
import { Entry, looksLike, toRequest } from '../request-rules';
import { RequestService } from '../request.service';
import { Unsettled } from './unsettled';

/** Saves new requests: first the document, if the type needs one, and then the request that refers to it. */
export class RequestSending extends CreateOnce<NewRequest, RequestRow> {
  readonly unsettled: Unsettled;

  constructor(screen: Screen) {
    const service = inject(RequestService);
    super(screen, {
      create: (request) => service.createRequest(request),
      latest: (request) => service.findSent(request),
      isSame: looksLike,
      warning: 'REQUEST.UNCONFIRMED.CREATE',
    });
    this.unsettled = new Unsettled(screen);
  }

  /** Whether the request that was found must be the one in doubt: no other request can have the same document. */
  isCertain(): boolean {
    return !!this.inDoubt()?.Record_ID;
  }

  store(entry: Entry, document: DocumentOperations | null): Observable<Answer> {
    const request = document ? this.withDocument(entry, document) : this.create(toRequest(entry, null));
    return request.pipe(
      tap({
        subscribe: () => this.unsettled.note(document, null),
        next: (answer) => !hasErrors(answer) && this.unsettled.taken(document),
        error: () => this.unsettled.note(document, this.inDoubt()),
      }),
      finalize(() => this.unsettled.ended()),
    );
  }

  private withDocument(entry: Entry, document: DocumentOperations): Observable<Answer> {
    return afterDocument(
      () => document.prepare(true, toFormData(entry)),
      (event) =>
        event.type === 'no-request'
          ? this.create(toRequest(entry, null), event.call)
          : this.create(toRequest(entry, { id: event.record, hasFiles: document.workflow })),
    );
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
