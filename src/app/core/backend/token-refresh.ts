import { inject, Injectable } from '@angular/core';
import { AsyncSubject, catchError, defer, firstValueFrom, map, Observable, of, throwError } from 'rxjs';
import { currentUserId, local } from '../storage/storage';
import { AccessEndpoint, TokenResponse } from './access-endpoint';
import { Failure, HttpFailure } from './answer';

const tokenKeys = ['access_token', 'refresh_token', 'token_type', 'expires_in', 'user_id'] as const;

/** Stores what an answer brings; an endpoint that keeps the refresh token doesn't send it again. */
export function storeTokens(answer: TokenResponse): void {
  tokenKeys.filter((key) => answer[key] !== undefined).forEach((key) => local.set(key, answer[key]));
}

/** For whom a call was sent, and with which token. */
export interface Bearer {
  token: string | null;
  user: string | null;
}

export const currentBearer = (): Bearer => ({ token: local.get('access_token'), user: currentUserId() });

/** Renews the tokens once for all who wait for it. */
@Injectable({ providedIn: 'root' })
export class TokenRefresh {
  private readonly access = inject(AccessEndpoint);
  private running: AsyncSubject<void> | null = null;

  /**
   * Tells, once it is known, whether a call that was refused can be sent again: not when the session cannot be renewed,
   * nor when it has ended or become another user's meanwhile. Fails when the access endpoint cannot be reached.
   */
  renew(refused: Bearer): Observable<boolean> {
    const { token, user } = currentBearer();
    if (refused.token && (!token || user !== refused.user)) return of(false);
    if (renewedSince(refused)) return of(true);
    this.running ??= this.refresh(refused);
    return this.running.pipe(map(() => renewedSince(refused)));
  }

  private refresh(refused: Bearer): AsyncSubject<void> {
    // Callers come and go: one that gives up must not cancel the refresh of the others.
    const done = new AsyncSubject<void>();
    alone(() => (renewedSince(refused) ? of(undefined) : this.grant())).subscribe({
      error: (failure) => {
        this.running = null;
        done.error(failure);
      },
      complete: () => {
        this.running = null;
        done.next();
        done.complete();
      },
    });
    return done;
  }

  private grant(): Observable<void> {
    const used = local.get('refresh_token');
    // The sign-in screen tells by this key why a session was lost. What it asks for itself it also tells itself.
    if (!used && !location.hash.startsWith('#/login')) local.set('unauthorized_logout', true);
    return this.access.refresh(used).pipe(
      map((answer) => {
        // After a sign-out meanwhile the new tokens would open a session that nobody asked for.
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

/** Tabs share the tokens, and a refresh token works once: two tabs that renewed at the same time would end the session. */
function alone(work: () => Observable<void>): Observable<void> {
  // Browsers offer locks only to pages that came over a safe connection.
  if (!navigator.locks) return defer(work);
  return defer(async () => void (await navigator.locks.request('token refresh', () => firstValueFrom(work()))));
}
