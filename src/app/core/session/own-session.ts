import { Injectable } from '@angular/core';
import { catchError, defer, EMPTY, finalize, Observable, Subject, takeUntil, takeWhile, throwError } from 'rxjs';
import { currentUserId, local } from '../storage/storage';

/** The stored user and his role. An entry from another system names no user, but keeps its token to the end. */
const stored = (): string => `${currentUserId() ?? local.get('access_token')} ${local.get('roleID')}`;

/**
 * The session in which this tab works. Whatever is started belongs to it: when it has ended, or another tab has signed in
 * somebody else, nothing further is sent and no answer comes through.
 */
@Injectable({ providedIn: 'root' })
export class OwnSession {
  /** Null while this tab shows nobody's data, as at the sign-in form. */
  private owner: string | null = null;
  private readonly over = new Subject<void>();
  private closing: Promise<void> | null = null;
  private unfinished = 0;

  readonly ended = this.over.asObservable();

  /** From now on this tab works for the stored user in his stored role. */
  take(): void {
    this.owner = stored();
  }

  /** The same for a tab that was opened by its address. */
  resume(): void {
    this.owner ??= stored();
  }

  end(): void {
    this.owner = null;
    const closing = new Promise<void>((resolve) => setTimeout(resolve)).then(() => {
      if (this.closing === closing) this.closing = null;
    });
    this.closing = closing;
    this.over.next();
  }

  /**
   * Resolves when all that the last session had under way has come to its end. What waits for a promise goes on for a
   * moment after `end`, and must not find the next user's token.
   */
  async closed(): Promise<void> {
    await this.closing;
  }

  /** Another tab has ended the session, signed in somebody else, or changed the role. */
  isReplaced(): boolean {
    return this.owner !== null && this.owner !== stored();
  }

  /** A request that is sent in this session or not at all; it ends without an answer when the session does. */
  within<T>(request: () => Observable<T>): Observable<T> {
    return defer(() => (this.closing || this.isReplaced() ? EMPTY : request())).pipe(
      takeWhile(() => !this.isReplaced()),
      catchError((failure) => (this.isReplaced() ? EMPTY : throwError(() => failure))),
      takeUntil(this.ended),
    );
  }

  /** Something that the user has started and that would be cut off if he signed out now: a save, an import, an upload. */
  carryOut<T>(work: Observable<T>): Observable<T> {
    return defer(() => {
      this.unfinished++;
      return work.pipe(finalize(() => this.unfinished--));
    });
  }

  hasUnfinished(): boolean {
    return this.unfinished > 0;
  }
}
