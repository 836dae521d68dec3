import { computed, signal } from '@angular/core';
import { concatMap, defer, map, Observable, of, tap } from 'rxjs';
import { Answer, Failure, hasErrors, ServiceError } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { SaveChanges } from '@core/screen/save-changes';
import { TextsService } from '@core/texts/texts.service';
import { onNewest } from '@core/values/on-newest';
import { storedTwins } from '@core/values/stored-twins';
import { Adjustment, Closure, getAdjustments, saveAdjustments } from './closure-requests';

const TEXTS = 'REPORT.OUTSOURCING.MONTHLY_CLOSED';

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

const newAdjustment = (closure: Closure, { Value, Name }: Typed) => ({
  Value,
  Name,
  Type: 'M',
  Process_ID: closure.ZVX_ContractClosureProcess_ID,
  Period_ID: closure.C_Period_ID,
  Supplement_ID: closure.ZV_ContractSupplement_ID,
  Contract_ID: closure.ZV_Contract_ID,
});

export const inserted = (entries: readonly Entry[], closure: Closure, typed: Typed): Entry[] => [
  ...entries,
  { key: Symbol(), adjustment: newAdjustment(closure, typed) },
];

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

/** Also recognises a new adjustment after it was stored, without an id: it had none when it was sent. */
const readsAlike = (one: Adjustment, other: Adjustment) =>
  Number(one.Value) === Number(other.Value) && one.Name?.trim() === other.Name?.trim();

/** The ids of an adjustment. We don't know which field is its own one, but together they identify it. */
const idsOf = (adjustment: Adjustment) =>
  JSON.stringify(Object.entries(adjustment).filter(([name]) => name.endsWith('ID')));

const typedOf = ({ Value, Name }: Typed): Typed => ({ Value, Name });

/** Whether the user has done anything that isn't stored. */
const isOwn = ({ adjustment, stored, removed }: Entry) => removed || !stored || !readsAlike(adjustment, stored);

/** An adjustment that the user has changed, and somebody else too. `now` is missing if that one has deleted it. */
export interface Clash {
  before: Adjustment;
  now?: Adjustment;
}

/**
 * Puts the user's own changes on top of what is stored now. `sent` are the entries of a save whose response got lost: what has
 * arrived isn't inserted or deleted a second time, and what the user has changed since the save stays.
 */
export function onTopOf(
  storedNow: readonly Adjustment[],
  entries: readonly Entry[],
  closure: Closure,
  sent: readonly Entry[] = [],
): { entries: Entry[]; clashes: Clash[] } {
  const lastSent = new Map(sent.map((entry) => [entry.key, entry]));
  const twins = storedTwins(
    entries,
    storedNow,
    ({ stored }, now) => JSON.stringify(stored) === JSON.stringify(now),
    ({ stored }, now) => !!stored && idsOf(stored) === idsOf(now),
    ({ key, stored }, now) => {
      const before = lastSent.get(key);
      return !!before && !stored && !before.removed && readsAlike(before.adjustment, now);
    },
  );
  const clashes: Clash[] = [];
  const merged = entries.flatMap((entry): Entry | Entry[] => {
    const [before, now, { stored }] = [lastSent.get(entry.key), twins.get(entry), entry];
    const isMine = isOwn(entry) || (!!before && !readsAlike(entry.adjustment, before.adjustment));
    if (!now) {
      if (entry.removed || (stored && !isMine)) return [];
      if (!stored) return entry;
      clashes.push({ before: stored });
      return { ...entry, stored: undefined, adjustment: newAdjustment(closure, entry.adjustment) };
    }
    const sentLast = (before ?? entry).adjustment;
    const isTheirs = ![stored, sentLast, entry.adjustment].some((known) => known && readsAlike(known, now));
    if (stored && isOwn(entry) && isTheirs) clashes.push({ before: stored, now });
    const [known, his, newest] = [stored ?? sentLast, entry.adjustment, now].map(typedOf);
    return {
      ...entry,
      stored: now,
      adjustment: { ...now, ...onNewest(known, his, newest, { sent: [typedOf(sentLast)] }) },
    };
  });
  const known = new Set(twins.values());
  return { entries: [...merged, ...storedNow.filter((each) => !known.has(each)).map(storedEntry)], clashes };
}

/** Sends the next request only if the last one succeeded. A response with errors ends the chain. */
export const ifSound = <T>(next: (answer: Answer<T>) => Observable<Answer>) =>
  concatMap((answer: Answer<T>): Observable<Answer> => (hasErrors(answer) ? of(answer) : next(answer)));

/** The adjustments of a closure with the user's changes, and what we know about them in the backend. */
export class Adjustments {
  private readonly entries = signal<readonly Entry[]>([]);
  /** "saved" means that the backend has stored the entries, but they haven't been read back yet. */
  private readonly state = signal<'unread' | 'read' | 'saved'>('unread');
  /** Entries of a save whose response got lost, so that they may be stored or not. */
  private inDoubt: readonly Entry[] | null = null;

  readonly shown = computed(() => this.entries().filter(({ removed }) => !removed));
  readonly isRead = computed(() => this.state() !== 'unread');
  readonly isSaved = computed(() => this.state() === 'saved');
  readonly isChanged = computed(() => !this.isSaved() && this.entries().some(isOwn));

  constructor(
    private readonly host: { http: HttpClientService; texts: TextsService; saveChanges: SaveChanges },
    private readonly closure: Closure,
  ) {}

  /** Changes an entry, or adds one. */
  keep(typed: Typed, entry: Entry | null): void {
    this.entries.update((all) => (entry ? changed(all, entry, typed) : inserted(all, this.closure, typed)));
  }

  /** Removes an entry. A new one leaves nothing behind, unless it may have been stored. */
  remove(entry: Entry): void {
    const entries = removed(this.entries(), entry);
    this.entries.set(this.inDoubt ? entries : entries.filter((each) => each.stored || !each.removed));
  }

  isInDoubt(): boolean {
    return !!this.inDoubt;
  }

  /**
   * Reads what is stored. The user's changes stay, as far as they haven't been stored yet. The answer holds those that somebody
   * else has made too.
   */
  read(): Observable<Answer<Clash[]>> {
    return send(this.host.http, getAdjustments(this.closure)).pipe(
      map((answer) => {
        if (hasErrors(answer)) return { ...answer, value: [] };
        // After a save, the user's changes are part of what is stored.
        const own = this.isSaved() ? [] : this.entries();
        const { entries, clashes } = onTopOf(answer.value ?? [], own, this.closure, this.inDoubt ?? []);
        this.inDoubt = null;
        this.entries.set(entries);
        this.state.set('read');
        return { ...answer, value: clashes };
      }),
    );
  }

  /**
   * Saves all entries, after reading what is stored: nothing is stored twice, and what others have changed stays. If the user
   * has changed the same as they, nothing is sent until he has learnt that.
   */
  save(): Observable<Answer> {
    return this.host.saveChanges(this.read(), (clashes) =>
      clashes.length ? of({ value: null, errors: clashes.map((clash) => this.describe(clash)) }) : this.send(),
    );
  }

  private describe({ before, now }: Clash): ServiceError {
    const { Name, Value } = now ?? before;
    const key = `${TEXTS}.${now ? 'ADJUSTMENT_CHANGED' : 'ADJUSTMENT_DELETED'}` as const;
    return { message: this.host.texts.translateLabel(key, Name, Value) };
  }

  private send(): Observable<Answer> {
    return defer(() => {
      const sent = this.entries();
      const next = (answer: Answer) => hasErrors(answer) || this.state.set('saved');
      const error = (failure: Failure) => (this.inDoubt = mayHaveHappened(failure) ? sent : null);
      return saveAdjustments(this.host.http, toBody(sent)).pipe(tap({ next, error }));
    });
  }
}
