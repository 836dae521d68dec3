import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize, Observable, of, switchMap, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '../backend/answer';
import { mayHaveHappened } from '../backend/failure';
import { TextsService } from '../texts/texts.service';
import { Screen } from './screen';
import { Toasts } from './toasts.service';
import { UnsentForms } from './unsent';

/** How a kind of record is created, and how one is found again whose answer got lost. */
interface Creation<Sent, Stored> {
  create: (record: Sent) => Observable<Answer>;
  /** Reads the stored records that may be the one that was sent, the likeliest first. */
  find: (sent: Sent) => Observable<Answer<Stored[]>>;
  /** By what the user knows a stored record: its number or code, and its name if it has one. */
  nameOf: (stored: Stored) => readonly [unknown, unknown?];
  /** Whether a record that was found must be the one that was sent. Otherwise the user is asked. */
  isCertain?: (sent: Sent) => boolean;
}

/** The answer to an attempt to save a record. `arrived` is set if the one that was `sent` before was `found` instead. */
export type Attempt<Sent, Stored> = Answer & { arrived?: { found: Stored; sent: Sent; record: Sent } };

/** Handles a record that is stored: as it stands in the form, or as it stood there before the user's last changes. */
type Ended = (outcome: 'stored' | 'changed', stored: unknown) => void;

/** Asks whether a stored record is the one that was sent. */
interface Question {
  name: string;
  answer: (his: boolean) => void;
}

/**
 * Saves new records, each only once. If an answer gets lost, the next attempt looks first whether the record has arrived. The
 * screen shows the question that may follow: `<found-question [of]="tickets" />`.
 */
export class CreateOnce<Sent, Stored> {
  private readonly texts = inject(TextsService);
  private readonly toasts = inject(Toasts);
  private readonly life = inject(DestroyRef);
  /** The record that was sent last, if it isn't known whether it was stored. */
  private doubtful: Sent | null = null;
  /** Whether the portal is looking for that record. Nothing is being saved yet, so leaving the screen would lose the entries. */
  private readonly looking = signal(false);
  /** The question that waits for the user's answer. */
  readonly question = signal<Question | null>(null);

  constructor(
    private readonly screen: Screen,
    private readonly creation: Creation<Sent, Stored>,
  ) {
    this.life.onDestroy(inject(UnsentForms).add(this.looking));
  }

  /**
   * Saves a record, under the name "save". It is an observable, because files may have to be read first. Nothing happens while
   * another one is being saved.
   */
  save(filled: Observable<Sent>, ended: Ended): void {
    const use = ({ value, arrived }: Attempt<Sent, Stored>) => {
      if (!arrived) return ended('stored', value);
      const { found, sent, record } = arrived;
      const [code, title] = this.creation.nameOf(found);
      const name = title && title !== code ? `${code} (${title})` : String(code);
      const answer = (his: boolean) => {
        this.question.set(null);
        this.forget();
        if (!his) return this.save(of(record), ended);
        const unchanged = JSON.stringify(sent) === JSON.stringify(record);
        ended(unchanged ? 'stored' : 'changed', found);
        this.tell(name, unchanged);
      };
      if (this.creation.isCertain?.(sent)) answer(true);
      else this.question.set({ name, answer });
    };
    const failed = () => this.doubtful && this.screen.tell('warning', 'CRUD.UNCONFIRMED.CREATE');
    this.screen.send('save', this.attempt(filled), use, { failed });
  }

  /** Sends a record, unless the one in doubt has arrived. */
  protected attempt(filled: Observable<Sent>): Observable<Attempt<Sent, Stored>> {
    return filled.pipe(
      switchMap((record) => {
        const sent = this.doubtful;
        if (!sent) return this.create(record);
        this.looking.set(true);
        return this.creation.find(sent).pipe(
          takeUntilDestroyed(this.life),
          finalize(() => this.looking.set(false)),
          switchMap((answer): Observable<Attempt<Sent, Stored>> => {
            const found = answer.value?.[0];
            if (hasErrors(answer)) return of(answer);
            return found ? of({ value: null, arrived: { found, sent, record } }) : this.create(record);
          }),
        );
      }),
    );
  }

  private create(record: Sent): Observable<Answer> {
    const note = (reason: Failure) => (this.doubtful = mayHaveHappened(reason) ? record : null);
    return this.creation.create(record).pipe(tap({ subscribe: () => this.forget(), error: note }));
  }

  private tell(name: string, unchanged: boolean): void {
    if (unchanged) this.toasts.show('success', this.texts.translateLabel('CRUD.UNCONFIRMED.SAVED', name));
    else this.screen.inform(this.texts.translateLabel('CRUD.UNCONFIRMED.CHANGED', name));
  }

  /** Whether the record that was sent last may be stored without the screen knowing. */
  isInDoubt(): boolean {
    return this.doubtful !== null;
  }

  /** Call this when the form is emptied or closed: what it then holds is another record. */
  forget(): void {
    this.doubtful = null;
  }
}
