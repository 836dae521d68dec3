import { inject } from '@angular/core';
import { Observable, of, switchMap, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { RequestChange, RequestDetails } from '../request-records';
import { RequestService } from '../request.service';

const countOf = (text: string, { Updates }: RequestDetails): number =>
  (Updates ?? []).filter(({ Result }) => Result === text).length;

/** Adds posts to a request, each once: after an unclear end the next attempt first looks whether the post is there. */
export class RequestPosting {
  private readonly service = inject(RequestService);
  /** The post that was sent last, when nobody knows whether it arrived, and how often the request had it before. */
  private doubt: { text: string; before: number } | null = null;

  store(request: RequestDetails, change: RequestChange): Observable<Answer> {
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

  get unconfirmed(): boolean {
    return !!this.doubt;
  }
}
