import { inject } from '@angular/core';
import { catchError, EMPTY, from, map, Observable, of, switchMap, tap, throwError } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { soundAnswer } from '../../forms/calls';
import { DocumentOperations, DocumentReturnEvent } from '../../forms/contract';
import { afterDocument } from '../after-document';
import { RequestChange, RequestDetails, RequestFile } from '../request-records';
import { RequestService } from '../request.service';

/** Documents of this table are written anew with each post. */
const WRITTEN_WITH_POSTS = 'ZVX_TimesheetAdjustment';

/** The document behind a request, when it goes through the workflow. */
export interface WorkflowDocument {
  operations: DocumentOperations;
  /** "DR" for a draft. */
  status?: string;
}

/** A document that went out of use with a request, which may have stayed open. */
interface Closed {
  request: RequestDetails;
  operations: DocumentOperations;
}

/** A change whose answer got lost, and the request as it was before. */
interface Doubt {
  sent: RequestChange;
  before: RequestDetails;
}

const countOf = (text: string, { Updates }: RequestDetails): number =>
  (Updates ?? []).filter(({ Result }) => Result === text).length;
const fileCount = ({ Attachment }: RequestDetails): number => Attachment?.Attachment_Files?.length ?? 0;

/** A change is stored whole or not at all, so one of its parts tells for all. */
function hasArrived({ sent, before }: Doubt, now: RequestDetails): boolean {
  if (sent.Result) return countOf(sent.Result, now) > countOf(sent.Result, before);
  return sent.CloseRequest ? !now.IsOpen : fileCount(now) > fileCount(before);
}

const isSameFile = (a: RequestFile, b: RequestFile): boolean =>
  a.File_Name === b.File_Name && a.File_Content === b.File_Content;

/** Adds posts to a request, each once: after an unclear end the next attempt first looks whether the post is there. */
export class RequestPosting {
  private readonly service = inject(RequestService);
  private readonly texts = inject(TextsService);
  private doubt: Doubt | null = null;
  private closed: Closed | null = null;
  /** Changes that turned out to be stored although their answers got lost. */
  private readonly arrived: RequestChange[] = [];
  /** The request as it was read to find that out. */
  private latest: RequestDetails | null = null;

  constructor(
    private readonly screen: Screen,
    /** Called when the entries of a document are stored, whatever becomes of the post. */
    private readonly written: () => void,
  ) {}

  /** The document comes first: it is closed with its request, and a draft is saved. */
  store(request: RequestDetails, change: RequestChange, document: WorkflowDocument | null): Observable<Answer> {
    const post = () => this.post(request, change);
    if (!document) return post();
    const { operations, status } = document;
    const id = request.Record_ID!;
    if (change.CloseRequest) return this.close(request, operations, post);
    const written = request.TableName === WRITTEN_WITH_POSTS;
    if (!written && status !== 'DR') return post();
    const draft = () => operations.update(id, 'DR', { description: request.Summary ?? '', attachments: [] });
    const posts = written || !!change.Result.trim() || change.Files.length > 0;
    return afterDocument(draft, (event) => {
      this.written();
      return posts || event.type ? post() : this.stay(event.res);
    });
  }

  /** A draft that was saved without a post stays open. */
  private stay(answer: Answer): Observable<Answer> {
    this.screen.verifyErrors(answer);
    return EMPTY;
  }

  private close(
    request: RequestDetails,
    operations: DocumentOperations,
    post: () => Observable<Answer>,
  ): Observable<Answer> {
    const takeOut = async (): Promise<DocumentReturnEvent> => {
      const event = await operations.close(request.Record_ID!);
      const unclear = !event.success && event.type === 'service' && event.content && mayHaveHappened(event.content);
      if (event.success || unclear) this.closed = { request, operations };
      return event;
    };
    return afterDocument(takeOut, post).pipe(
      switchMap((answer) => {
        if (hasErrors(answer)) return from(this.reopen()).pipe(map(() => answer));
        this.closed = null;
        return of(answer);
      }),
      catchError((reason: Failure) => {
        const settled = mayHaveHappened(reason) ? this.settle() : this.reopen().then(() => false);
        return from(settled).pipe(switchMap((done) => (done ? of({ value: null }) : throwError(() => reason))));
      }),
    );
  }

  /** After an unclear end: reads the request, whose document comes back into use when it is open. True when it is closed. */
  private async settle(): Promise<boolean> {
    if (!this.closed) return false;
    try {
      const { value } = await soundAnswer(this.service.getDetails(this.closed.request.R_Request_ID));
      if (value?.IsOpen) await this.reopen();
      else if (value) this.closed = null;
      return !!value && !value.IsOpen;
    } catch {
      return false;
    }
  }

  /** The form is gone: nobody presses Close again. */
  leave(): void {
    if (!this.closed) return;
    const settled = this.settle().then(() => (this.closed ? [this.texts.translateLabel('REQUEST.NOT_REOPENED')] : []));
    const answer = settled.then((told): Answer => ({ value: null, errors: told.map((message) => ({ message })) }));
    this.screen.send('reopen', from(answer), () => undefined);
  }

  private async reopen(): Promise<void> {
    const { request, operations } = this.closed ?? {};
    const event = await operations?.reopen(request!.Record_ID!);
    if (event?.success) this.closed = null;
  }

  private post(request: RequestDetails, change: RequestChange): Observable<Answer> {
    const { doubt } = this;
    if (!doubt) return this.sendRest(this.latest ?? request, change);
    return this.service.getDetails(request.R_Request_ID).pipe(
      switchMap((answer): Observable<Answer> => {
        if (hasErrors(answer)) return of(answer);
        const now = (this.latest = answer.value ?? doubt.before);
        if (hasArrived(doubt, now)) this.arrived.push(doubt.sent);
        this.doubt = null;
        return this.sendRest(now, change);
      }),
    );
  }

  /** Sends what earlier attempts haven't brought to the request. */
  private sendRest(request: RequestDetails, { Result, Files, CloseRequest }: RequestChange): Observable<Answer> {
    const stored = this.arrived.flatMap((change) => change.Files);
    const closed = this.arrived.some((change) => change.CloseRequest);
    const sent: RequestChange = {
      Result: this.arrived.some((change) => change.Result === Result) ? '' : Result,
      Files: Files.filter((file) => !stored.some((other) => isSameFile(file, other))),
      ...(CloseRequest && !closed ? { CloseRequest } : {}),
    };
    if (!sent.Result && !sent.Files.length && !sent.CloseRequest) return of({ value: null });
    const note = (reason: Failure) => (this.doubt = mayHaveHappened(reason) ? { sent, before: request } : null);
    return this.service.updateRequest(request.R_Request_ID, sent).pipe(tap({ error: note }));
  }

  /** For a screen whose attempt has failed: tells when nobody knows whether the post arrived. */
  warn(): void {
    const told = [this.doubt && 'REQUEST.UNCONFIRMED.POST', this.closed && 'REQUEST.NOT_REOPENED'] as const;
    for (const text of told) if (text) this.screen.tell('warning', text);
  }
}
