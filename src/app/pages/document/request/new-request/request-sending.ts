import { inject } from '@angular/core';
import { defer, finalize, Observable, of, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { Attempt, CreateOnce } from '@core/screen/create-once';
import { Screen } from '@core/screen/screen';
import { DocumentOperations, RequestFormData } from '../../forms/contract';
import { afterDocument } from '../after-document';
import { NewRequest, RequestRow } from '../request-records';
import { Entry, toRequest } from '../request-rules';
import { RequestService } from '../request.service';
import { Unsettled } from './unsettled';

/** All that a new request is made from: its own entries, and those in the form of its document. */
interface Filled {
  entry: Entry;
  document?: object;
}

/** Saves new requests: first the document, if the type needs one, and then the request that refers to it. */
export class RequestSending extends CreateOnce<Filled, RequestRow> {
  private readonly service = inject(RequestService);
  readonly unsettled: Unsettled;
  /** The request as it was last sent, with the id of its document. Null if the attempt got no further than the document. */
  private sent: NewRequest | null = null;
  /** The document of the request that is being saved. It is noted at once, because the user may leave the form meanwhile. */
  private document: DocumentOperations | null = null;

  constructor(
    screen: Screen,
    private readonly shown: () => DocumentOperations | null,
  ) {
    super(screen, {
      create: ({ entry }) => this.store(entry),
      find: () => (this.sent ? this.service.findSent(this.sent) : of({ value: [] })),
      nameOf: ({ DocumentNo, Summary }) => [DocumentNo, Summary],
      // No other request can have the same document.
      isCertain: () => !!this.sent?.Record_ID,
    });
    this.unsettled = new Unsettled(screen);
  }

  protected override attempt(filled: Observable<Filled>): Observable<Attempt<Filled, RequestRow>> {
    return defer(() => {
      const document = (this.document = this.shown());
      return super.attempt(filled).pipe(
        tap((answer) => !hasErrors(answer) && this.unsettled.taken(document)),
        finalize(() => this.unsettled.ended()),
      );
    });
  }

  private store(entry: Entry): Observable<Answer> {
    const { document } = this;
    const note = (reason?: Failure) =>
      this.unsettled.note(document, reason && mayHaveHappened(reason) ? this.sent : null);
    this.sent = null;
    const request = document ? this.withDocument(entry, document) : this.post(toRequest(entry, null));
    return request.pipe(tap({ subscribe: () => note(), error: note }));
  }

  private withDocument(entry: Entry, document: DocumentOperations): Observable<Answer> {
    return afterDocument(
      () => document.prepare(true, toFormData(entry)),
      (event) =>
        event.type === 'no-request'
          ? this.post(toRequest(entry, null), event.call)
          : this.post(toRequest(entry, { id: event.record, hasFiles: document.workflow })),
    );
  }

  private post(request: NewRequest, call = this.service.createRequest(request)): Observable<Answer> {
    this.sent = request;
    return call;
  }
}

export const toFormData = ({ group, type, priority, description, files }: Partial<Entry>): RequestFormData => ({
  group: group?.R_Group_ID,
  requestType: type?.Id,
  priority: priority?.Value,
  description: description ?? '',
  attachments: files ?? [],
  tableID: type?.related.id,
});
