import { inject } from '@angular/core';
import { defer } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { reasonsOf } from '@core/screen/failure-text';
import { Screen } from '@core/screen/screen';
import { Toasts } from '@core/screen/toasts.service';
import { Session } from '@core/session/session.service';
import { TextsService } from '@core/texts/texts.service';
import { soundAnswer } from '../../forms/calls';
import { DocumentOperations } from '../../forms/contract';
import { NewRequest, RequestRow } from '../request-records';
import { looksLike } from '../request-rules';
import { getLatest, RequestService } from '../request.service';

/**
 * What was sent for new requests without coming to an end. A document that is stored is at work although its request was
 * refused, so it goes out of use when the user gives the request up.
 */
export class Unsettled {
  private readonly http = inject(HttpClientService);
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
    for (const [document, inDoubt] of [...this.sent])
      try {
        const arrived = inDoubt && (await this.find(inDoubt));
        if (arrived)
          this.toasts.show('info', this.texts.translateLabel('REQUEST.UNCONFIRMED.ARRIVED', arrived.DocumentNo));
        else {
          const failure = await document?.giveUp();
          if (failure) throw failure.content ?? failure.res;
        }
        this.taken(document);
      } catch (reason) {
        const look = (key: Parameters<TextsService['translateLabel']>[0]) => this.texts.translateLabel(key);
        const told = [look('REQUEST.NOT_WITHDRAWN'), ...reasonsOf(reason as Error, look)];
        return { value: null, errors: told.map((message) => ({ message })) };
      }
    return { value: null };
  }

  /** Finds the request that was in doubt. Among requests that look the same, the document's id tells it. */
  private async find(sent: NewRequest): Promise<RequestRow | null> {
    const { value } = await soundAnswer(send(this.http, getLatest()));
    for (const row of value?.filter((each) => looksLike(each, sent)) ?? []) {
      if (!sent.Record_ID) return row;
      const details = await soundAnswer(this.service.getDetails(row.R_Request_ID));
      if (details.value?.Record_ID === sent.Record_ID) return row;
    }
    return null;
  }
}
