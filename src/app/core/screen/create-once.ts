import { computed, inject, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { Answer, Failure } from '../backend/answer';
import { mayHaveHappened } from '../backend/failure';
import { TextKey } from '../texts/dictionaries';
import { TextsService } from '../texts/texts.service';
import { Screen } from './screen';

/** How a kind of record is created, and how a lost one is found again. */
interface Creation<Sent, Stored> {
  create: (record: Sent) => Observable<Answer>;
  /** Reads the records among which the sent one must be, if it was stored. */
  latest: (sent: Sent) => Observable<Answer<Stored[]>>;
  isSame: (stored: Stored, sent: Sent) => boolean;
  /** Tells the user that it isn't known whether the record was stored. */
  warning: TextKey;
}

/**
 * Creates records without duplicates. If the answer to a creation got lost, the next attempt first checks whether the record
 * was stored after all, and lets the user confirm that it is his.
 */
export class CreateOnce<Sent, Stored> {
  private readonly texts = inject(TextsService);
  /** The record that was sent last, if it isn't known whether it was stored. */
  private doubtful: Sent | null = null;
  /** A stored record that is probably the doubtful one. */
  readonly likely = signal<Stored | null>(null);
  /** `check` is looking for the record in doubt. */
  readonly looking = computed(() => this.screen.sending('look'));

  constructor(
    private readonly screen: Screen,
    private readonly creation: Creation<Sent, Stored>,
  ) {}

  /** Sends the record. Pass `call` if this one is created by another request than usual. */
  create(record: Sent, call = this.creation.create(record)): Observable<Answer> {
    const note = (reason: Failure) => (this.doubtful = mayHaveHappened(reason) ? record : null);
    return call.pipe(tap({ subscribe: () => this.forget(), error: note }));
  }

  /** Warns the user if it isn't known whether the record was stored. Call it when a creation has failed. */
  warn(): void {
    if (!this.doubtful) return;
    this.screen.alerts.set([{ type: 'warning', msg: this.texts.translateLabel(this.creation.warning) }]);
  }

  /**
   * Call this before each creation. It continues with `send`, or with `ask` if the doubtful record has probably been stored.
   */
  check(send: () => void, ask: () => void): void {
    const { doubtful } = this;
    if (!doubtful) return send();
    this.screen.send('look', this.creation.latest(doubtful), ({ value }) => {
      this.likely.set(value?.find((stored) => this.creation.isSame(stored, doubtful)) ?? null);
      if (this.likely()) ask();
      else send();
    });
  }

  /**
   * Call this when the user confirms that the record found is his. Returns false if he has changed the values since; they must
   * then stay in the form.
   */
  confirm(entered: Sent): boolean {
    this.forget();
    return this.creation.isSame(this.likely()!, entered);
  }

  /** The record that was sent last, if it isn't known whether it was stored. */
  inDoubt(): Sent | null {
    return this.doubtful;
  }

  forget(): void {
    this.doubtful = null;
  }
}
