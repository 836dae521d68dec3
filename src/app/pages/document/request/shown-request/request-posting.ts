import { inject } from '@angular/core';
import { EMPTY, Observable, of, switchMap, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { DocumentOperations } from '../../forms/contract';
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
  /** Changes that turned out to be stored although their answers got lost. */
  private readonly arrived: RequestChange[] = [];
  /** The request as it was read to find that out. */
  private latest: RequestDetails | null = null;

  constructor(private readonly screen: Screen) {}

  /** The document comes first: it is closed with its request, and a draft is saved. */
  store(request: RequestDetails, change: RequestChange, document: WorkflowDocument | null): Observable<Answer> {
    const post = () => this.post(request, change);
    if (!document) return post();
    const { operations, status } = document;
    const id = request.Record_ID!;
    if (change.CloseRequest) return afterDocument(() => operations.close(id), post);
    const written = request.TableName === WRITTEN_WITH_POSTS;
    if (!written && status !== 'DR') return post();
    const draft = () => operations.update(id, 'DR', { description: request.Summary ?? '', attachments: [] });
    return afterDocument(draft, (event) => (written || event.type ? post() : this.keepPost(event.res)));
  }

  /** A draft has nobody yet who reads posts: what is written stays in the form. */
  private keepPost(answer: Answer): Observable<Answer> {
    this.screen.verifyErrors(answer);
    return EMPTY;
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
    if (!this.doubt) return;
    this.screen.alerts.set([{ type: 'warning', msg: this.texts.translateLabel('REQUEST.UNCONFIRMED.POST') }]);
  }
}
