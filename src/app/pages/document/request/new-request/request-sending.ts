import { inject } from '@angular/core';
import { Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { CreateOnce } from '@core/screen/create-once';
import { Screen } from '@core/screen/screen';
import { daysAgo, formatDateFilterDayBegin } from '@core/values/dates';
import { send } from '@core/backend/read';
import { DocumentOperations, RequestFormData } from '../../forms/contract';
import { afterDocument } from '../after-document';
import { NewRequest, RequestRow } from '../request-records';
import { Entry, looksLike, toRequest } from '../request-rules';
import { getList, RequestService } from '../request.service';

/** Stores new requests: first the document that the type asks for, then the request, which points to it. */
export class RequestSending extends CreateOnce<NewRequest, RequestRow> {
  constructor(screen: Screen) {
    const [http, service] = [inject(HttpClientService), inject(RequestService)];
    super(screen, {
      create: (request) => service.createRequest(request),
      // The backend may be in another time zone.
      latest: () => send(http, getList({ maxHits: 100, createdAtFrom: formatDateFilterDayBegin(daysAgo(1)) })),
      isSame: looksLike,
      warning: 'REQUEST.UNCONFIRMED.CREATE',
    });
  }

  store(entry: Entry, document: DocumentOperations | null | undefined): Observable<Answer> {
    if (!document) return this.create(toRequest(entry, null));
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
