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

/** Sends bodies that carry files and tells how far they are. */
@Injectable({ providedIn: 'root' })
export class UploadService {
  private readonly http = inject(HttpClient);
  private readonly env = inject(AppEnvService);
  private readonly tokens = inject(TokenRefresh);
  private readonly session = inject(OwnSession);
  private readonly sent = signal<number | null>(null);

  /** Percent of the running upload, drawn by `tes-progress-bar`; null when there is none. */
  readonly percent = this.sent.asReadonly();

  constructor() {
    this.session.ended.subscribe(() => this.sent.set(null));
  }

  /** POSTs or PUTs a body with attachments, and once more after a lost token or a connection cut on the way. */
  sendAttachments<T = unknown>(
    method: 'POST' | 'PUT',
    entity: string,
    body: unknown,
    options: CallOptions = {},
  ): Observable<Answer<T>> {
    return this.attempt<T>(method, entity, body, options, true).pipe(
      // A bar that stands still at 40 % would look like an upload under way.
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
      // A request whose last byte has left may have been carried out: sent again it would store everything twice.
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
          tap((event) => {
            if (event.type !== HttpEventType.UploadProgress || !event.total) return;
            const percent = Math.ceil((event.loaded / event.total) * 100);
            cutOnTheWay = event.loaded < event.total;
            this.sent.set(percent);
          }),
          // A slow line needs long for a large file; the upload fails when nothing moves any more.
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
  // A refusal is told by its body. An unclear end keeps its status, by which the screen knows not to send again unchecked.
  return mayHaveHappened(failure) ? failure : (failure.error ?? failure);
}
