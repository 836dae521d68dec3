import { HttpClient, HttpEventType, HttpResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, filter, finalize, map, Observable, switchMap, tap, throwError, timeout } from 'rxjs';
import { AppEnvService } from '../environment/app-env.service';
import { OwnSession } from '../session/own-session';
import { local, refreshedReads } from '../storage/storage';
import { Answer, isOauthError } from './answer';
import { toFailure } from './failure';
import { buildParams } from './query';
import { currentBearer, TokenRefresh } from './token-refresh';

export interface CallOptions {
  /** The OData options in the order in which they are sent. */
  query?: readonly string[];
  /** "system" for the framework's entities, "zv" for the firm's. */
  system?: string | null;
  version?: string | null;
  timeout?: number | null;
  /** Whether the role header goes along. */
  withRole?: boolean;
}

/** The longest time that a call may take, in milliseconds. Web servers in front of the backend have to wait as long. */
export const LONGEST_CALL = 1_200_000;

/** How often one call refreshes the tokens before it gives up on a backend that refuses fresh ones. */
const REFRESHES_PER_CALL = 3;

/** Stands in a call's stream for a part of it that has gone over the line. */
const MOVING = Symbol('moving');
type Moving<T> = Answer<T> | typeof MOVING;

const timeoutOf = (name: string): string => `TimeoutError#${name}`;

/** The one client of the backend. Answers are cold streams: nothing is sent before somebody subscribes. */
@Injectable({ providedIn: 'root' })
export class HttpClientService {
  private readonly http = inject(HttpClient);
  private readonly env = inject(AppEnvService);
  private readonly tokens = inject(TokenRefresh);
  private readonly session = inject(OwnSession);

  odata<T = unknown>(entity: string, options: CallOptions = {}): Observable<Answer<T>> {
    return defer(() => {
      // The marker keeps the alert panel quiet about a time-out that a refresh has caused. Left behind by a read that ended
      // otherwise, it would hide the entity's next real one.
      let [marked, timedOut] = [false, false];
      const mark = () => {
        marked = true;
        refreshedReads.set(entity, '401');
      };
      return this.exchange<T>(
        entity,
        options,
        () => this.send('GET', this.readUrl(entity, options), options),
        mark,
      ).pipe(
        tap({ error: (failure) => (timedOut = failure === timeoutOf(entity)) }),
        finalize(() => marked && !timedOut && refreshedReads.remove(entity)),
      );
    });
  }

  /** A read for somebody who is not signed in. */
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

  /** A REST call; its module is "core" unless given. */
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

  /** A plain read, such as that of a file beside the pages. */
  get<T = unknown>(url: string): Observable<T> {
    return this.http.get<T>(url).pipe(catchError((error) => throwError(() => toFailure(error, url.split('?')[0]))));
  }

  /** A call of the session that begins it. It renews the tokens when they have expired, and is then sent again. */
  private exchange<T>(
    name: string,
    options: CallOptions,
    request: () => Observable<Moving<T>>,
    noteExpiry: () => void = () => undefined,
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
   * The time-out covers the call with its refresh and repeat. It begins anew whenever a part of the body has left: a large file
   * on a slow line fails when nothing moves any more, not because it takes long.
   */
  private bounded<T>(name: string, options: CallOptions, exchange: Observable<Moving<T>>): Observable<Answer<T>> {
    return defer(() => {
      // Without a configuration the call would go to whoever serves the pages.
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
    // Bodies go out as JSON text; some callers have built theirs already.
    const text = body === undefined || typeof body === 'string' ? body : JSON.stringify(body);
    const settings = { body: text, headers: this.headers(who), observe: 'events', reportProgress: !!text } as const;
    return this.http.request<Answer<T> | null>(method, url, settings).pipe(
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

  /** The URL is plain text: the framework's parameter object would encode values a second time. */
  private readUrl(entity: string, options: CallOptions): string {
    return `${this.odataUrl(entity, options)}?${buildParams(options.query ?? [])}`;
  }

  private odataUrl(entity: string, { system, version }: CallOptions): string {
    return `${this.env.API_URL}/api/odata/${system ?? 'system'}/v${version ?? '1'}/${entity}`;
  }
}
