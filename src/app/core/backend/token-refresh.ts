import { inject, Injectable } from '@angular/core';
import { AsyncSubject, catchError, defer, firstValueFrom, map, Observable, of, tap, throwError } from 'rxjs';
import { currentUserId, local } from '../storage/storage';
import { AccessEndpoint, TokenResponse } from './access-endpoint';
import { Failure, HttpFailure } from './answer';

const tokenKeys = ['access_token', 'refresh_token', 'token_type', 'expires_in', 'user_id'] as const;

/**
 * Stores the tokens of an answer. Fields that the answer lacks keep their stored value: some endpoints don't send the refresh
 * token again.
 */
export function storeTokens(answer: TokenResponse): void {
  tokenKeys.filter((key) => answer[key] !== undefined).forEach((key) => local.set(key, answer[key]));
}

/** The user for whom a request was sent, and the access token it carried. */
export interface Bearer {
  token: string | null;
  user: string | null;
}

export const currentBearer = (): Bearer => ({ token: local.get('access_token'), user: currentUserId() });

/** Renews expired tokens, once for all requests that wait for it. */
@Injectable({ providedIn: 'root' })
export class TokenRefresh {
  private readonly access = inject(AccessEndpoint);
  private running: AsyncSubject<void> | null = null;

  /**
   * Renews the tokens after a request was rejected. Emits whether the request can be repeated: not if the session can't be
   * renewed, has ended, or belongs to another user by now. Fails if the endpoint can't be reached.
   */
  renew(refused: Bearer): Observable<boolean> {
    const { token, user } = currentBearer();
    if (refused.token && (!token || user !== refused.user)) return of(false);
    if (renewedSince(refused)) return of(true);
    this.running ??= this.refresh(refused);
    return this.running.pipe(map(() => renewedSince(refused)));
  }

  private refresh(refused: Bearer): AsyncSubject<void> {
    // The renewal must go on when one of those who wait for it unsubscribes.
    const done = new AsyncSubject<void>();
    const end = () => (this.running = null);
    alone(() => (renewedSince(refused) ? of(undefined) : this.grant()))
      .pipe(tap({ error: end, complete: end }))
      .subscribe(done);
    return done;
  }

  private grant(): Observable<void> {
    const used = local.get('refresh_token');
    // Tells the sign-in screen why the session was lost. Not for requests of that screen itself, which shows their errors
    // anyway.
    if (!used && !location.hash.startsWith('#/login')) local.set('unauthorized_logout', true);
    return this.access.refresh(used).pipe(
      map((answer) => {
        // If the user has signed out meanwhile, storing the new tokens would sign him in again.
        if (answer.access_token && local.get('refresh_token') === used) storeTokens(answer);
      }),
      catchError((failure) => (isRefusal(failure) ? of(undefined) : throwError(() => failure))),
    );
  }
}

function renewedSince(refused: Bearer): boolean {
  const { token, user } = currentBearer();
  return !!token && token !== refused.token && user === refused.user;
}

const isRefusal = (failure: Failure): boolean => [400, 401, 403].includes((failure as HttpFailure).status);

/**
 * Runs the renewal in only one tab at a time. Tabs share the tokens, and a refresh token works only once, so two renewals at
 * the same time would end the session.
 */
function alone(work: () => Observable<void>): Observable<void> {
  // Browsers only offer locks on pages served over HTTPS.
  if (!navigator.locks) return defer(work);
  return defer(async () => void (await navigator.locks.request('token refresh', () => firstValueFrom(work()))));
}
