import { HttpClient, HttpErrorResponse, HttpEventType, HttpResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { catchError, filter, map, Observable, switchMap, tap, throwError, timeout } from 'rxjs';
import { AppEnvService } from '../environment/app-env.service';
import { OwnSession } from '../session/own-session';
import { local } from '../storage/storage';
import { Answer, Failure } from './answer';
import { mayHaveHappened, toFailure } from './failure';
import { CallOptions } from './http-client.service';
import { currentBearer, TokenRefresh } from './token-refresh';
import { whileMoving } from './while-moving';

/** Uploads files and tells the progress. */
@Injectable({ providedIn: 'root' })
export class UploadService {
  private readonly http = inject(HttpClient);
  private readonly env = inject(AppEnvService);
  private readonly tokens = inject(TokenRefresh);
  private readonly session = inject(OwnSession);
  private readonly sent = signal<number | null>(null);

  /** Progress of the running upload in percent, for `tes-progress-bar`; null if there is none. */
  readonly percent = this.sent.asReadonly();

  constructor() {
    this.session.ended.subscribe(() => this.sent.set(null));
  }

  /** Sends a body with attachments. It is repeated once if the token has expired or the connection broke during the upload. */
  sendAttachments<T = unknown>(
    method: 'POST' | 'PUT',
    entity: string,
    body: unknown,
    options: CallOptions = {},
  ): Observable<Answer<T>> {
    return this.attempt<T>(method, entity, body, options, true).pipe(
      // Otherwise the progress bar would stop at, say, 40 % and look like an upload that is still running.
      tap({ error: () => this.sent.set(null) }),
    );
  }

  private attempt<T>(
    method: string,
    entity: string,
    body: unknown,
    options: CallOptions,
    mayRepeat: boolean,
  ): Observable<Answer<T>> {
    return this.session.within(() => {
      // Only an upload that was interrupted may be repeated. Once all of it was sent, the backend may have carried it out, and
      // a second upload would store everything twice.
      let cutOnTheWay = false;
      const bearer = currentBearer();
      const url = `${this.env.API_URL}/api/odata/${options.system ?? 'system'}/v${options.version ?? '1'}/${entity}`;
      this.sent.set(0);
      return this.http
        .request<Answer<T> | null>(method, url, {
          body: JSON.stringify(body),
          headers: this.headers(),
          observe: 'events',
          reportProgress: true,
        })
        .pipe(
          whileMoving(),
          tap((event) => {
            if (event.type !== HttpEventType.UploadProgress || !event.total) return;
            const percent = Math.ceil((event.loaded / event.total) * 100);
            cutOnTheWay = event.loaded < event.total;
            this.sent.set(percent);
          }),
          // The time-out restarts with each progress event, so that a large file on a slow connection only fails when the
          // transfer stalls.
          timeout({ each: options.timeout ?? this.env.APP_TIMEOUT, with: () => this.timedOut() }),
          filter((event) => event instanceof HttpResponse),
          map((event) => event.body ?? { value: null as T }),
          catchError((error) => {
            const again = mayRepeat && (error.status === 401 || (error.status === 0 && cutOnTheWay));
            if (!again) return throwError(() => uploadFailure(error, entity));
            return this.tokens.renew(bearer).pipe(
              switchMap((renewed) =>
                renewed
                  ? this.attempt<T>(method, entity, body, options, false)
                  : // The failure itself, not only its body: by its status the screen tells that the session is lost.
                    throwError(() => toFailure(error, entity)),
              ),
            );
          }),
        );
    });
  }

  private timedOut(): Observable<never> {
    console.error('408 Request Timeout - The server timed out waiting for the request.');
    return throwError(() => new Error('TimeoutError'));
  }

  private headers(): Record<string, string> {
    return {
      Accept: 'application/json',
      'Content-Type': 'application/json',
      Language: local.get('language') ?? 'en_US',
      Authorization: `Bearer ${local.get('access_token')}`,
      Transaction: `/${location.hash}`,
      RoleID: String(local.get('roleID')),
    };
  }
}

function uploadFailure(error: HttpErrorResponse | Error | string, entity: string): Failure {
  if (typeof error === 'string' || !('status' in error)) return error;
  const failure = toFailure(error, entity);
  if (failure.status === 0) return new Error('TimeoutError');
  // For a refusal, callers only need the answer's body. For an uncertain end they also need the status, which tells them to
  // check before they send again.
  return mayHaveHappened(failure) ? failure : (failure.error ?? failure);
}
