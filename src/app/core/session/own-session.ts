import { inject, Injectable, signal } from '@angular/core';
import { catchError, defer, EMPTY, finalize, Observable, Subject, takeUntil, takeWhile, throwError } from 'rxjs';
import { Toasts } from '../screen/toasts.service';
import { currentUserId, local } from '../storage/storage';

/**
 * Identifies the user of the stored session. If another system has opened the portal there is no user id, but the token never
 * changes, so it is used instead.
 */
const person = () => currentUserId() ?? local.get('access_token');

/** Identifies the stored session by user and role. */
const stored = (): string => `${person()} ${local.get('roleID')}`;

/** Every tab that works in the stored session shares this lock. The browser releases it when the tab is closed. */
const LOCK = 'session in use';

/**
 * The session that this tab belongs to. Requests run within it: once it has ended, or somebody else has signed in in another
 * tab, nothing more is sent and no answer is delivered.
 */
@Injectable({ providedIn: 'root' })
export class OwnSession {
  private readonly toasts = inject(Toasts);
  /** The session as identified by `stored`; null while this tab shows nobody's data, as on the sign-in screen. */
  private owner: string | null = null;
  private readonly over = new Subject<void>();
  private closing: Promise<void> | null = null;
  private readonly unfinished = signal(0);
  private release: (() => void) | null = null;
  /** The access token that the backend no longer accepts; undefined if there is none. */
  private refused: string | null | undefined;

  readonly ended = this.over.asObservable();

  /** Binds this tab to the stored user and role. */
  take(): void {
    this.owner = stored();
    this.toasts.showTo(person());
    this.hold();
  }

  /** Does the same for a tab that was opened by its address, unless it is bound already. */
  resume(): void {
    if (!this.isTaken()) this.take();
  }

  /** Whether this tab works in a session. */
  isTaken(): boolean {
    return this.owner !== null;
  }

  private hold(): void {
    // Browsers offer locks only to pages that came over a safe connection.
    if (this.release || !navigator.locks) return;
    const ended = new Promise<void>((resolve) => (this.release = resolve));
    void navigator.locks.request(LOCK, { mode: 'shared' }, () => ended);
  }

  /** Whether a tab works in the stored session. Where the browser can't tell, one might. */
  async isInUse(): Promise<boolean> {
    if (!navigator.locks) return true;
    const { held = [] } = await navigator.locks.query();
    return held.some(({ name }) => name === LOCK);
  }

  end(): void {
    this.owner = null;
    this.refused = undefined;
    this.release?.();
    this.release = null;
    const closing = new Promise<void>((resolve) => setTimeout(resolve)).then(() => {
      if (this.closing === closing) this.closing = null;
    });
    this.closing = closing;
    this.over.next();
  }

  /**
   * Resolves when everything that the last session had under way has ended. Promise callbacks still run for a moment after
   * `end`, and must not find the next user's token.
   */
  async closed(): Promise<void> {
    await this.closing;
  }

  /** Whether another tab has ended the session, signed somebody else in or changed the role. */
  isReplaced(): boolean {
    return this.owner !== null && this.owner !== stored();
  }

  /** Call this when the backend no longer accepts the access token. Nothing more is sent with it. */
  refuse(): void {
    this.refused = local.get('access_token');
  }

  /** Whether the session has ended by itself. If its user signs in again in another tab, it goes on. */
  isRefused(): boolean {
    return this.refused === local.get('access_token');
  }

  /** Sends a request only while this session lasts. When the session ends, the request completes without an answer. */
  within<T>(request: () => Observable<T>): Observable<T> {
    return defer(() => (this.closing || this.isRefused() || this.isReplaced() ? EMPTY : request())).pipe(
      takeWhile(() => !this.isReplaced()),
      catchError((failure) => (this.isReplaced() ? EMPTY : throwError(() => failure))),
      takeUntil(this.ended),
    );
  }

  /** Counts work that signing out would cut off, such as a save, an import or an upload, so that the user can be warned. */
  carryOut<T>(work: Observable<T>): Observable<T> {
    return defer(() => {
      this.unfinished.update((count) => count + 1);
      return work.pipe(finalize(() => this.unfinished.update((count) => count - 1)));
    });
  }

  hasUnfinished(): boolean {
    return this.unfinished() > 0;
  }
}
