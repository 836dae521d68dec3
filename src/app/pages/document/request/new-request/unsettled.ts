import { inject } from '@angular/core';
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
 * What was sent for new requests without coming to an end. A document that is stored is at work although its request was
 * refused, so it goes out of use when the user gives the request up.
 */
export class Unsettled {
  private readonly service = inject(RequestService);
  private readonly session = inject(Session);
  private readonly toasts = inject(Toasts);
  private readonly texts = inject(TextsService);
  /** The form of each document (null for a request without one), and its request when nobody knows whether it has arrived. */
  private readonly sent = new Map<DocumentOperations | null, NewRequest | null>();
  private left = false;

  constructor(private readonly screen: Screen) {}

  note(document: DocumentOperations | null, inDoubt: NewRequest | null): void {
    if (document || inDoubt) this.sent.set(document, inDoubt);
    else this.sent.delete(document);
  }

  /** The request is stored, and has the document. */
  taken(document: DocumentOperations | null): void {
    document?.taken();
    this.sent.delete(document);
  }

  holdsDocument(): boolean {
    return [...this.sent.keys()].some((document) => document?.holdsStored());
  }

  /** `done` follows when nothing of it is at work any more; at once when nothing was sent. */
  giveUp(done?: () => void): void {
    if (!this.sent.size) return done?.();
    // The form is locked while it waits for the end.
    const name = done ? 'cancel' : 'give up';
    this.screen.send(
      name,
      defer(() => this.settle()),
      () => done?.(),
    );
  }

  /** The form is gone. What is being sent is settled when it ends. */
  leave(): void {
    this.left = true;
    if (!this.screen.sending('save') && !this.screen.sending('cancel')) this.ended();
  }

  /** An attempt to save has ended. Once the form is gone, nobody tries again. */
  ended(): void {
    // After signing out, there is nobody in whose name it could be done.
    if (this.left && this.session.isLoggedIn()) this.giveUp();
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
      const failure = arrived ? null : await document?.giveUp();
      if (failure) return failure;
      this.taken(document);
      return null;
    } catch (reason) {
      return toDocumentFailure(reason);
    }
  }
}
