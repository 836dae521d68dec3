import { inject } from '@angular/core';
import { EMPTY, Observable, of, switchMap, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { DocumentOperations } from '../../forms/contract';
import { afterDocument, Refused } from '../after-document';
import { RequestChange, RequestDetails } from '../request-records';
import { RequestService } from '../request.service';

/** Documents of this table are written anew with each post. */
const WRITTEN_WITH_POSTS = 'ZVX_TimesheetAdjustment';

/** The document behind a request, when it goes through the workflow. */
export interface WorkflowDocument {
  operations: DocumentOperations;
  /** "DR" for a draft. */
  status?: string;
}

const countOf = (text: string, { Updates }: RequestDetails): number =>
  (Updates ?? []).filter(({ Result }) => Result === text).length;

/** Adds posts to a request, each once: after an unclear end the next attempt first looks whether the post is there. */
export class RequestPosting {
  private readonly service = inject(RequestService);
  private readonly texts = inject(TextsService);
  /** The post that was sent last, when nobody knows whether it arrived, and how often the request had it before. */
  private doubt: { text: string; before: number } | null = null;

  constructor(private readonly screen: Screen) {}

  /** The document comes first: it is closed with its request, and a draft is saved. */
  store(request: RequestDetails, change: RequestChange, document: WorkflowDocument | null): Observable<Answer> {
    const post = () => this.post(request, change);
    if (!document) return post();
    const { operations, status } = document;
    const id = request.Record_ID!;
    const refused = (event: Refused) => {
      if (event.type === 'validation' && event.content) this.screen.msgs.set([event.content]);
    };
    if (change.CloseRequest) return afterDocument(() => operations.close(id), post, refused);
    const written = request.TableName === WRITTEN_WITH_POSTS;
    if (!written && status !== 'DR') return post();
    const draft = () => operations.update(id, 'DR', { description: request.Summary, attachments: [] });
    return afterDocument(draft, ({ res }) => (written ? post() : this.keepPost(res)), refused);
  }

  /** A draft has nobody yet who reads posts: what is written stays in the form. */
  private keepPost(answer: Answer): Observable<Answer> {
    this.screen.verifyErrors(answer);
    return EMPTY;
  }

  private post(request: RequestDetails, change: RequestChange): Observable<Answer> {
    const { doubt } = this;
    if (doubt?.text !== change.Result) return this.send(request, change);
    return this.service.getDetails(request.R_Request_ID).pipe(
      switchMap((answer): Observable<Answer> => {
        if (hasErrors(answer)) return of(answer);
        return countOf(doubt.text, answer.value) > doubt.before ? of({ value: null }) : this.send(request, change);
      }),
    );
  }

  private send(request: RequestDetails, change: RequestChange): Observable<Answer> {
    const text = change.Result;
    const note = (reason: Failure) =>
      (this.doubt = mayHaveHappened(reason) ? { text, before: countOf(text, request) } : null);
    return this.service.updateRequest(request.R_Request_ID, change).pipe(tap({ error: note }));
  }

  /** For a screen whose attempt has failed: tells when nobody knows whether the post arrived. */
  warn(): void {
    if (!this.doubt) return;
    this.screen.alerts.set([{ type: 'warning', msg: this.texts.translateLabel('REQUEST.UNCONFIRMED.POST') }]);
  }
}
