import { DestroyRef, inject } from '@angular/core';
import { catchError, EMPTY, finalize, from, map, Observable, of, switchMap, tap, throwError } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { injectSaveChanges } from '@core/screen/save-changes';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { hasArrived, Posts } from '@core/values/has-arrived';
import { soundAnswer } from '../../forms/calls';
import { DocumentOperations, DocumentReturnEvent } from '../../forms/contract';
import { afterDocument } from '../after-document';
import { RequestChange, RequestDetails, RequestFile } from '../request-records';
import { RequestService } from '../request.service';

/** Documents in this table are saved again with each post. */
const WRITTEN_WITH_POSTS = 'ZVX_TimesheetAdjustment';

/** The document of a request, if it has a workflow of its own. */
export interface WorkflowDocument {
  operations: DocumentOperations;
  /** Status of the document; "DR" for a draft. */
  status?: string;
}

/** A document that was deactivated because its request was to be closed. It isn't certain yet that the request is. */
interface Closed {
  request: RequestDetails;
  operations: DocumentOperations;
  /** Set if the request is known to be open, but the document couldn't be reactivated. */
  stuck?: true;
}

/** A change whose answer got lost, and the request before that change. */
interface Doubt {
  sent: RequestChange;
  before: RequestDetails;
}

const postsOf = ({ Updates, Attachment, IsOpen }: RequestDetails): Posts => ({
  texts: (Updates ?? []).map(({ Result }) => Result),
  files: Attachment?.Attachment_Files?.length ?? 0,
  status: IsOpen,
});

const isSameFile = (a: RequestFile, b: RequestFile): boolean =>
  a.File_Name === b.File_Name && a.File_Content === b.File_Content;

/**
 * Adds posts to a request without duplicates. If an answer got lost, the next attempt first checks whether the post was stored.
 */
export class RequestPosting {
  private readonly service = inject(RequestService);
  private readonly texts = inject(TextsService);
  private readonly saveChanges = injectSaveChanges();
  private doubt: Doubt | null = null;
  private closed: Closed | null = null;
  private readonly life = inject(DestroyRef);
  /** Changes that were stored although their answers got lost. */
  private readonly arrived: RequestChange[] = [];
  /** The request as it was last read for that check. */
  private latest: RequestDetails | null = null;

  constructor(private readonly screen: Screen) {
    // If a save is still under way, its result is handled when it ends.
    this.life.onDestroy(() => !screen.sending('save') && this.giveUp());
  }

  /**
   * Saves a change to a request. The document is handled first: it is closed together with the request, and a draft is saved.
   */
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
    return afterDocument(draft, (event) => (posts || event.type ? post() : this.stay(event.res)));
  }

  /** Keeps the request open after a draft was saved without a post. */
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
      const event = await operations.stored.close(request.Record_ID!);
      const unclear = !event.success && event.type === 'service' && event.content && mayHaveHappened(event.content);
      if (event.success || unclear) this.closed = { request, operations };
      return event;
    };
    const carryOut = ({ IsOpen }: RequestDetails) => {
      if (IsOpen) return afterDocument(takeOut, post);
      // The request has ended, by an approval or by another Close. Its document stays as it is.
      this.closed = null;
      return post();
    };
    const close = (now: RequestDetails) =>
      carryOut(now).pipe(
        switchMap((answer) => {
          if (hasErrors(answer)) return from(this.reopen()).pipe(map(() => answer));
          this.closed = null;
          return of(answer);
        }),
        catchError((reason: Failure) => {
          const settled = mayHaveHappened(reason) ? this.settle() : this.reopen().then(() => false);
          return from(settled).pipe(switchMap((done) => (done ? this.found(request) : throwError(() => reason))));
        }),
      );
    return this.saveChanges(this.service.getDetails(request.R_Request_ID), close).pipe(
      finalize(() => this.life.destroyed && this.giveUp()),
    );
  }

  /**
   * Checks the request if it isn't certain whether it was closed. If it is still open, its document is reactivated. Returns
   * true if the request is closed.
   */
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

  /** Call this when the user gives up closing the request. Its document is then reactivated. */
  giveUp(): void {
    if (!this.closed) return;
    const settled = this.settle().then((): Answer => {
      const told = this.closed && this.warning();
      return { value: null, errors: told ? [{ message: told }] : [] };
    });
    this.screen.send('reopen', from(settled), () => undefined);
  }

  private async reopen(): Promise<void> {
    if (!this.closed) return;
    const { request, operations } = this.closed;
    const { success } = await operations.stored.reopen(request.Record_ID!);
    this.closed = success ? null : { request, operations, stuck: true };
  }

  private post(request: RequestDetails, change: RequestChange): Observable<Answer> {
    const { doubt } = this;
    if (!doubt) return this.sendRest(this.latest ?? request, change);
    return this.service.getDetails(request.R_Request_ID).pipe(
      switchMap((answer): Observable<Answer> => {
        if (hasErrors(answer)) return of(answer);
        const now = (this.latest = answer.value ?? doubt.before);
        const { Result: text, Files: files } = doubt.sent;
        if (hasArrived({ text, files }, postsOf(doubt.before), postsOf(now))) this.arrived.push(doubt.sent);
        this.doubt = null;
        return this.sendRest(now, change);
      }),
    );
  }

  /** Sends those parts of a change that weren't already stored by earlier attempts. */
  private sendRest(request: RequestDetails, { Result, Files, CloseRequest }: RequestChange): Observable<Answer> {
    const stored = this.arrived.flatMap((change) => change.Files);
    const closed = this.arrived.some((change) => change.CloseRequest);
    const sent: RequestChange = {
      Result: this.arrived.some((change) => change.Result === Result) ? '' : Result,
      Files: Files.filter((file) => !stored.some((other) => isSameFile(file, other))),
      ...(CloseRequest && !closed ? { CloseRequest } : {}),
    };
    if (!sent.Result && !sent.Files.length && !sent.CloseRequest) return this.found(request);
    const note = (reason: Failure) => (this.doubt = mayHaveHappened(reason) ? { sent, before: request } : null);
    return this.service.updateRequest(request.R_Request_ID, sent).pipe(tap({ error: note }));
  }

  /** The answer to a change that had been stored already. */
  private found({ DocumentNo }: RequestDetails): Observable<Answer> {
    const text = this.texts.translateLabel('CRUD.UNCONFIRMED.SAVED', DocumentNo);
    return of({ value: null, messages: [{ type: 'S', text }] });
  }

  /** Warns the user if it isn't known what was stored. Call it when a save has failed. */
  warn(): void {
    const msg = this.warning();
    if (msg) this.screen.alerts.update((shown) => [...shown, { type: 'warning', msg }]);
  }

  private warning(): string | null {
    const { closed, doubt, texts } = this;
    if (closed?.stuck) return texts.translateLabel('REQUEST.NOT_REOPENED', closed.request.DocumentNo);
    const unclear = closed?.request ?? (doubt?.sent.CloseRequest && doubt.before);
    if (unclear) return texts.translateLabel('REQUEST.UNCONFIRMED.CLOSE', unclear.DocumentNo);
    return doubt && texts.translateLabel('REQUEST.UNCONFIRMED.POST');
  }
}
