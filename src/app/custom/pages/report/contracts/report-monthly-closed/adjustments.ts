import { storedTwins } from '@core/values/stored-twins';
import { Adjustment, Closure } from './closure-requests';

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
