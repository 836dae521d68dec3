import { inject, Injectable } from '@angular/core';
import { AsyncSubject, finalize, map, Observable, of, tap } from 'rxjs';
import { local } from '../storage/storage';
import { AccessEndpoint, TokenResponse } from './access-endpoint';

const tokenKeys = ['access_token', 'refresh_token', 'token_type', 'expires_in', 'user_id'] as const;

export function storeTokens(answer: TokenResponse): void {
  tokenKeys.forEach((key) => local.set(key, answer[key]));
}

/** Renews the tokens once for all who wait for it. */
@Injectable({ providedIn: 'root' })
export class TokenRefresh {
  private readonly access = inject(AccessEndpoint);
  private running: AsyncSubject<void> | null = null;

  /** Completes when a call that was refused with the given token can be sent again; fails when the refresh does. */
  renew(refusedToken: string | null): Observable<void> {
    if (this.running) return this.running;
    // Somebody else's refresh has ended while this call was on its way.
    if (local.get('access_token') !== refusedToken) return of(undefined);
    return this.refresh();
  }

  private refresh(): Observable<void> {
    const used = local.get('refresh_token');
    // The sign-in screen tells by this key why a session was lost.
    if (!used) local.set('unauthorized_logout', true);
    // Callers come and go: one that gives up must not cancel the refresh of the others.
    const done = new AsyncSubject<void>();
    this.running = done;
    this.access
      .refresh(used)
      .pipe(
        // After a sign-out meanwhile the new tokens would open a session that nobody asked for.
        tap((answer) => answer.access_token && local.get('refresh_token') === used && storeTokens(answer)),
        map(() => undefined),
        finalize(() => (this.running = null)),
      )
      .subscribe(done);
    return done;
  }
}
