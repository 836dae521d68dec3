import { HttpClient, HttpEventType, HttpResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, filter, map, Observable, switchMap, tap, throwError, timeout } from 'rxjs';
import { AppEnvService } from '../environment/app-env.service';
import { OwnSession } from '../session/own-session';
import { local, refreshedReads } from '../storage/storage';
import { Answer, isOauthError } from './answer';
import { toFailure } from './failure';
import { buildParams } from './query';
import { currentBearer, TokenRefresh } from './token-refresh';
import { whileMoving } from './while-moving';

export interface CallOptions {
  /** OData options such as `$filter=…`, in the order in which they are sent. */
  query?: readonly string[];
  /** Part of the backend: "system" (default) for the framework's entities, "zv" for the firm's. */
  system?: string | null;
  version?: string | null;
  timeout?: number | null;
  /** Whether to send the user's role in a header; true by default. */
  withRole?: boolean;
}

/**
 * Upper limit for the time-out of a request, in milliseconds. Web servers in front of the backend must wait at least as long.
 */
export const LONGEST_CALL = 1_200_000;

/** How often one request renews the tokens before it gives up, in case the backend rejects even fresh ones. */
const REFRESHES_PER_CALL = 3;

/** Emitted whenever a part of the request body has been sent. It restarts the time-out and is never passed on to the caller. */
const MOVING = Symbol('moving');
type Moving<T> = Answer<T> | typeof MOVING;

const timeoutOf = (name: string): string => `TimeoutError#${name}`;

/** The portal's only HTTP client for the backend. Nothing is sent before somebody subscribes. */
@Injectable({ providedIn: 'root' })
export class HttpClientService {
  private readonly http = inject(HttpClient);
  private readonly env = inject(AppEnvService);
  private readonly tokens = inject(TokenRefresh);
  private readonly session = inject(OwnSession);

  odata<T = unknown>(entity: string, options: CallOptions = {}): Observable<Answer<T>> {
    return defer(() => {
      const request = () => this.send<T>('GET', this.readUrl(entity, options), options);
      let renewed = false;
      // If a read times out after its token was renewed, the alert panel must not show that, and recognises it by this marker.
      const mark = (failure: unknown) => renewed && failure === timeoutOf(entity) && refreshedReads.set(entity, '401');
      return this.exchange(entity, options, request, () => (renewed = true)).pipe(tap({ error: mark }));
    });
  }

  /** Reads an entity for somebody who isn't signed in. */
  odataNoAuth<T = unknown>(entity: string, options: CallOptions = {}): Observable<Answer<T>> {
    return this.once(entity, options, () => this.send('GET', this.readUrl(entity, options), { signedIn: false }));
  }

  odataPost<T = unknown>(entity: string, body: unknown, options: CallOptions = {}): Observable<Answer<T>> {
    return this.exchange(entity, options, () => this.send('POST', this.odataUrl(entity, options), options, body));
  }

  put<T = unknown>(entity: string, body: unknown, options: CallOptions = {}): Observable<Answer<T>> {
    return this.exchange(entity, options, () => this.send('PUT', this.odataUrl(entity, options), options, body));
  }

  putNoAuth<T = unknown>(entity: string, body: unknown, options: CallOptions = {}): Observable<Answer<T>> {
    return this.once(entity, options, () =>
      this.send('PUT', this.odataUrl(entity, options), { signedIn: false }, body),
    );
  }

  delete<T = unknown>(entity: string, options: CallOptions = {}): Observable<Answer<T>> {
    return this.exchange(entity, options, () => this.send('DELETE', this.odataUrl(entity, options), options));
  }

  /** Sends a request to the REST interface; `module` is "core" by default. */
  postData<T = unknown>(
    resource: string,
    body: unknown,
    options: CallOptions & { module?: string } = {},
  ): Observable<Answer<T>> {
    const { system, module, version } = options;
    const url = () =>
      `${this.env.API_URL}/api/rest/${system ?? 'system'}/${module ?? 'core'}/v${version ?? '1'}/${resource}`;
    return this.exchange(resource, options, () => this.send('POST', url(), options, body));
  }

  /** Reads any address without the session's headers, such as a file beside the pages. */
  get<T = unknown>(url: string): Observable<T> {
    return this.http.get<T>(url).pipe(catchError((error) => throwError(() => toFailure(error, url.split('?')[0]))));
  }

  /** Sends a request within the current session. If the tokens have expired, it renews them and repeats the request. */
  private exchange<T>(
    name: string,
    options: CallOptions,
    request: () => Observable<Moving<T>>,
    noteExpiry: () => unknown = () => undefined,
  ): Observable<Answer<T>> {
    const attempt = (refreshes: number): Observable<Moving<T>> =>
      this.session.within(() => {
        const bearer = currentBearer();
        return request().pipe(
          catchError((error) => {
            const failure = toFailure(error, name);
            const expired = failure.status === 401 && isOauthError(failure);
            if (!expired || !refreshes) return throwError(() => failure);
            noteExpiry();
            return this.tokens
              .renew(bearer)
              .pipe(switchMap((renewed) => (renewed ? attempt(refreshes - 1) : throwError(() => failure))));
          }),
        );
      });
    return this.bounded(name, options, attempt(REFRESHES_PER_CALL));
  }

  private once<T>(name: string, options: CallOptions, request: () => Observable<Moving<T>>): Observable<Answer<T>> {
    return this.bounded(
      name,
      options,
      defer(request).pipe(catchError((error) => throwError(() => toFailure(error, name)))),
    );
  }

  /**
   * Adds the time-out, which covers the request including a renewal of the tokens. It restarts whenever a part of the body has
   * been sent, so that a large file on a slow connection only fails when the transfer stalls.
   */
  private bounded<T>(name: string, options: CallOptions, exchange: Observable<Moving<T>>): Observable<Answer<T>> {
    return defer(() => {
      // Without a configuration the address would be relative, and the request would go to the server of these pages.
      if (!this.env.configured) return throwError(() => toFailure({}, name));
      const each = Math.min(options.timeout ?? this.env.APP_TIMEOUT, LONGEST_CALL);
      return exchange.pipe(
        timeout({ each, with: () => throwError(() => timeoutOf(name)) }),
        filter((event) => event !== MOVING),
      );
    });
  }

  private send<T>(
    method: string,
    url: string,
    who: { signedIn?: boolean; withRole?: boolean },
    body?: unknown,
  ): Observable<Moving<T>> {
    // Some callers pass a body that is JSON text already.
    const text = body === undefined || typeof body === 'string' ? body : JSON.stringify(body);
    const settings = { body: text, headers: this.headers(who), observe: 'events', reportProgress: !!text } as const;
    return this.http.request<Answer<T> | null>(method, url, settings).pipe(
      whileMoving(),
      filter((event) => event instanceof HttpResponse || event.type === HttpEventType.UploadProgress),
      map((event) => (event instanceof HttpResponse ? (event.body ?? { value: null as T }) : MOVING)),
    );
  }

  private headers({ signedIn = true, withRole = true }): Record<string, string> {
    const headers: Record<string, string> = {
      Accept: 'application/json',
      'Content-Type': 'application/json',
      Language: local.get('language') ?? 'en_US',
      'Cache-Control': 'no-cache',
      Pragma: 'no-cache',
    };
    const source = this.env.APP_SOURCE_SYSTEM;
    if (source !== undefined && source !== null) headers['SourceSystem'] = source;
    if (!signedIn) return headers;
    headers['Authorization'] = `Bearer ${local.get('access_token')}`;
    const role = local.get('roleID');
    if (withRole && role) headers['RoleID'] = role;
    return headers;
  }

  /** The address is built as text, because Angular's `HttpParams` would encode the values a second time. */
  private readUrl(entity: string, options: CallOptions): string {
    return `${this.odataUrl(entity, options)}?${buildParams(options.query ?? [])}`;
  }

  private odataUrl(entity: string, { system, version }: CallOptions): string {
    return `${this.env.API_URL}/api/odata/${system ?? 'system'}/v${version ?? '1'}/${entity}`;
  }
}
