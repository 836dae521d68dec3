import { computed, inject, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { Answer, Failure } from '../backend/answer';
import { mayHaveHappened } from '../backend/failure';
import { TextKey } from '../texts/dictionaries';
import { TextsService } from '../texts/texts.service';
import { Screen } from './screen';

/** How records of a kind are created, and found again among the stored ones. */
interface Creation<Sent, Stored> {
  create: (record: Sent) => Observable<Answer>;
  /** The stored records among which the sent one must be, if it has arrived. */
  latest: (sent: Sent) => Observable<Answer<Stored[]>>;
  isSame: (stored: Stored, sent: Sent) => boolean;
  /** Tells the user that nobody knows whether it has arrived. */
  warning: TextKey;
}

/**
 * Creates records, each once: after an answer that got lost, the next attempt first looks whether the record is there, and
 * lets the user tell whether it is his.
 */
export class CreateOnce<Sent, Stored> {
  private readonly texts = inject(TextsService);
  /** What was sent last, when nobody knows whether it arrived. */
  private doubtful: Sent | null = null;
  /** A stored record that may be that one. */
  readonly likely = signal<Stored | null>(null);
  /** `check` is looking for the record in doubt. */
  readonly looking = computed(() => this.screen.sending('look'));

  constructor(
    private readonly screen: Screen,
    private readonly creation: Creation<Sent, Stored>,
  ) {}

  /** `call` takes the place of the usual one, where a record comes about in another way. */
  create(record: Sent, call = this.creation.create(record)): Observable<Answer> {
    const note = (reason: Failure) => (this.doubtful = mayHaveHappened(reason) ? record : null);
    return call.pipe(tap({ subscribe: () => this.forget(), error: note }));
  }

  /** For a screen whose attempt has failed. */
  warn(): void {
    if (!this.doubtful) return;
    this.screen.alerts.set([{ type: 'warning', msg: this.texts.translateLabel(this.creation.warning) }]);
  }

  /** Before an attempt: goes on with `send`, or with `ask` when the record in doubt may be there. */
  check(send: () => void, ask: () => void): void {
    const { doubtful } = this;
    if (!doubtful) return send();
    this.screen.send('look', this.creation.latest(doubtful), ({ value }) => {
      this.likely.set(value?.find((stored) => this.creation.isSame(stored, doubtful)) ?? null);
      if (this.likely()) ask();
      else send();
    });
  }

  /** The user has recognised his record. False when he has changed it since, so that it must stay in the form. */
  confirm(entered: Sent): boolean {
    this.forget();
    return this.creation.isSame(this.likely()!, entered);
  }

  /** What was sent and not confirmed. */
  inDoubt(): Sent | null {
    return this.doubtful;
  }

  forget(): void {
    this.doubtful = null;
  }
}
