import { computed, signal } from '@angular/core';
import { concatMap, defer, Observable, of, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { storedTwins } from '@core/values/stored-twins';
import { Adjustment, Closure, getAdjustments, saveAdjustments } from './closure-requests';

/** An adjustment on the screen. Changes are kept here until a click on Reprocess sends all of them. */
export interface Entry {
  /** Identifies the entry, even after it was changed. */
  readonly key: symbol;
  readonly adjustment: Adjustment;
  /** The adjustment as it was read from the backend. A new one has none. */
  readonly stored?: Adjustment;
  /** Whether the user has deleted it. It is no longer shown then. */
  readonly removed?: boolean;
}

export type Typed = Pick<Adjustment, 'Value' | 'Name'>;

export const storedEntry = (stored: Adjustment): Entry => ({ key: Symbol(), adjustment: stored, stored });

export function inserted(entries: readonly Entry[], closure: Closure, { Value, Name }: Typed): Entry[] {
  const adjustment = {
    Value,
    Name,
    Type: 'M',
    Process_ID: closure.ZVX_ContractClosureProcess_ID,
    Period_ID: closure.C_Period_ID,
    Supplement_ID: closure.ZV_ContractSupplement_ID,
    Contract_ID: closure.ZV_Contract_ID,
  };
  return [...entries, { key: Symbol(), adjustment }];
}

const withTyped = (adjustment: Adjustment, { Value, Name }: Typed): Adjustment => ({ ...adjustment, Value, Name });

export const changed = (entries: readonly Entry[], { key }: Entry, typed: Typed): Entry[] =>
  entries.map((entry) => (entry.key === key ? { ...entry, adjustment: withTyped(entry.adjustment, typed) } : entry));

export const removed = (entries: readonly Entry[], { key }: Entry): Entry[] =>
  entries.map((entry) => (entry.key === key ? { ...entry, removed: true } : entry));

/** What is sent: "I" inserts an adjustment, "E" deletes it, and "A" leaves it stored, changed or not. */
export const toBody = (entries: readonly Entry[]) =>
  entries
    .filter(({ stored, removed }) => stored || !removed)
    .map(({ adjustment, stored, removed }) => ({ ...adjustment, Action: removed ? 'E' : stored ? 'A' : 'I' }));

/** Recognises a new adjustment after it was stored, without an id: it had none when it was sent. */
const readsAlike = (one: Adjustment, other: Adjustment) =>
  Number(one.Value) === Number(other.Value) && one.Name?.trim() === other.Name?.trim();

/**
 * Corrects the entries after a save whose response got lost, by comparing what was sent with what is stored now. What has
 * arrived isn't inserted or deleted a second time, and what the user has changed since the save stays.
 */
export function withoutArrived(
  entries: readonly Entry[],
  sent: readonly Entry[],
  storedNow: readonly Adjustment[],
): Entry[] {
  const twins = storedTwins(
    sent,
    storedNow,
    // Compares all fields, because we don't know which one is the backend's id, and a new adjustment may have the same value and
    // name as one that it replaces.
    ({ stored }, now) => JSON.stringify(stored) === JSON.stringify(now),
    ({ stored, removed, adjustment }, now) => !stored && !removed && readsAlike(adjustment, now),
  );
  return entries.flatMap((entry): Entry | Entry[] => {
    const before = sent.find(({ key }) => key === entry.key);
    const stored = before && twins.get(before);
    if (stored) return { ...entry, stored, adjustment: withTyped(stored, entry.adjustment) };
    return before?.removed ? [] : entry;
  });
}

/** Sends the next request only if the last one succeeded. A response with errors ends the chain. */
export const ifSound = <T>(next: (answer: Answer<T>) => Observable<Answer>) =>
  concatMap((answer: Answer<T>): Observable<Answer> => (hasErrors(answer) ? of(answer) : next(answer)));

/** The adjustments of a closure with the user's changes, and what we know about them in the backend. */
export class Adjustments {
  private readonly entries = signal<readonly Entry[]>([]);
  /** "saved" means that the backend has stored the entries, but they haven't been read back yet. */
  private readonly state = signal<'unread' | 'read' | 'changed' | 'saved'>('unread');
  /** Entries of a save whose response got lost, so that they may be stored or not. */
  private inDoubt: readonly Entry[] | null = null;

  readonly shown = computed(() => this.entries().filter(({ removed }) => !removed));
  readonly isRead = computed(() => this.state() !== 'unread');
  readonly isChanged = computed(() => this.state() === 'changed');
  readonly isSaved = computed(() => this.state() === 'saved');

  constructor(
    private readonly http: HttpClientService,
    private readonly closure: Closure,
  ) {}

  /** Changes an entry, or adds one. */
  keep(typed: Typed, entry: Entry | null): void {
    this.edit(entry ? changed(this.entries(), entry, typed) : inserted(this.entries(), this.closure, typed));
  }

  remove(entry: Entry): void {
    this.edit(removed(this.entries(), entry));
  }

  isInDoubt(): boolean {
    return !!this.inDoubt;
  }

  /** Reads what is stored. The user's changes are only kept after a save without an answer, as far as they haven't arrived. */
  read(): Observable<Answer> {
    const { inDoubt } = this;
    this.distrust();
    return send(this.http, getAdjustments(this.closure)).pipe(
      tap((answer) => {
        if (hasErrors(answer)) return;
        const stored = answer.value ?? [];
        this.inDoubt = null;
        if (inDoubt) return this.entries.update((entries) => withoutArrived(entries, inDoubt, stored));
        this.entries.set(stored.map(storedEntry));
        this.state.set('read');
      }),
    );
  }

  /** Saves all entries. If they may have been sent already, it first reads what is stored, so that none is stored twice. */
  save(): Observable<Answer> {
    const known = this.inDoubt || this.isSaved() ? this.read() : of<Answer>({ value: null });
    return known.pipe(ifSound(() => this.send()));
  }

  /**
   * Marks the entries as outdated while they are read again. A statement that was opened during a save shows the entries from
   * before it, which must not be sent if reading fails.
   */
  distrust(): void {
    if (this.state() === 'read') this.state.set('saved');
  }

  private send(): Observable<Answer> {
    return defer(() => {
      const sent = this.entries();
      const next = (answer: Answer) => hasErrors(answer) || this.state.set('saved');
      const error = (failure: Failure) => (this.inDoubt = mayHaveHappened(failure) ? sent : null);
      return saveAdjustments(this.http, toBody(sent)).pipe(tap({ next, error }));
    });
  }

  private edit(entries: readonly Entry[]): void {
    this.entries.set(entries);
    this.state.set('changed');
  }
}
