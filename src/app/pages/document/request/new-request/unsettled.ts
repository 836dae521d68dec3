import { DestroyRef, inject } from '@angular/core';
import { defer } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { reasonsOf } from '@core/screen/failure-text';
import { Screen } from '@core/screen/screen';
import { Toasts } from '@core/screen/toasts.service';
import { Session } from '@core/session/session.service';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { soundAnswer, toDocumentFailure } from '../../forms/calls';
import { DocumentFailure, DocumentOperations } from '../../forms/contract';
import { NewRequest } from '../request-records';
import { RequestService } from '../request.service';

/**
 * Keeps track of what was sent for new requests that haven't been completed. A stored document takes effect even if its request
 * was refused. So it must be deactivated if the user gives up the request.
 */
export class Unsettled {
  private readonly service = inject(RequestService);
  private readonly session = inject(Session);
  private readonly toasts = inject(Toasts);
  private readonly texts = inject(TextsService);
  /** Maps the form of each document (null for a request without one) to its request, if the answer to that got lost. */
  private readonly sent = new Map<DocumentOperations | null, NewRequest | null>();
  private readonly life = inject(DestroyRef);

  constructor(private readonly screen: Screen) {
    // If a save is still under way, its result is handled when it ends.
    this.life.onDestroy(() => !screen.sending('save') && !screen.sending('cancel') && this.ended());
  }

  note(document: DocumentOperations | null, inDoubt: NewRequest | null): void {
    if (document || inDoubt) this.sent.set(document, inDoubt);
    else this.sent.delete(document);
  }

  /** Call this when a request has been stored. The document then belongs to it. */
  taken(document: DocumentOperations | null): void {
    document?.stored.taken();
    this.sent.delete(document);
  }

  holdsDocument(): boolean {
    return [...this.sent.keys()].some((document) => document?.stored.holdsStored());
  }

  /** Withdraws everything that was sent. Calls `done` when that has succeeded, or at once if nothing was sent. */
  giveUp(done?: () => void): void {
    if (!this.sent.size) return done?.();
    // With "cancel", the form is locked until everything has been withdrawn.
    const name = done ? 'cancel' : 'give up';
    this.screen.send(
      name,
      defer(() => this.settle()),
      () => done?.(),
    );
  }

  /**
   * Call this when an attempt to save has ended. If the form is closed, the user can't try again, so everything is withdrawn.
   */
  ended(): void {
    // After signing out, nothing can be sent in the user's name any more.
    if (this.life.destroyed && this.session.isLoggedIn()) this.giveUp();
  }

  private async settle(): Promise<Answer> {
    const look = (key: TextKey) => this.texts.translateLabel(key);
    for (const [document, inDoubt] of [...this.sent]) {
      const failure = await this.withdraw(document, inDoubt);
      if (!failure) continue;
      const reason = failure.content ?? { errors: failure.res?.errors ?? [] };
      const told = [look('REQUEST.NOT_WITHDRAWN'), ...reasonsOf(reason, look)];
      return { value: null, errors: told.map((message) => ({ message })) };
    }
    return { value: null };
  }

  private async withdraw(
    document: DocumentOperations | null,
    inDoubt: NewRequest | null,
  ): Promise<DocumentFailure | null> {
    try {
      const [arrived] = inDoubt ? (await soundAnswer(this.service.findSent(inDoubt))).value : [];
      if (arrived)
        this.toasts.show('info', this.texts.translateLabel('REQUEST.UNCONFIRMED.ARRIVED', arrived.DocumentNo));
      const failure = arrived ? null : await document?.stored.giveUp();
      if (failure) return failure;
      this.taken(document);
      return null;
    } catch (reason) {
      return toDocumentFailure(reason);
    }
  }
}
