import { Adjustment, Closure } from './closure-requests';

/** An adjustment on the screen. Changes are kept here until a click on Reprocess sends all of them. */
export interface Entry {
  /** Identifies the entry, even after it was changed. */
  readonly key: symbol;
  /**
   * "A" for a stored adjustment, changed or not; "I" for a new one; "E" for a stored one that is to be deleted and is no longer
   * shown.
   */
  readonly action: 'A' | 'I' | 'E';
  readonly adjustment: Adjustment;
  /** The adjustment as it was read from the backend. A new one has none. */
  readonly stored?: Adjustment;
}

export type Typed = Pick<Adjustment, 'Value' | 'Name'>;

export const storedEntry = (stored: Adjustment): Entry => ({ key: Symbol(), action: 'A', adjustment: stored, stored });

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
  return [...entries, { key: Symbol(), action: 'I', adjustment }];
}

export const changed = (entries: readonly Entry[], { key }: Entry, { Value, Name }: Typed): Entry[] =>
  entries.map((entry) => (entry.key === key ? { ...entry, adjustment: { ...entry.adjustment, Value, Name } } : entry));

export const removed = (entries: readonly Entry[], { key }: Entry): Entry[] =>
  entries.flatMap((entry): Entry[] =>
    entry.key !== key ? [entry] : entry.action === 'I' ? [] : [{ ...entry, action: 'E' }],
  );

export const toBody = (entries: readonly Entry[]) =>
  entries.map(({ action, adjustment }) => ({ ...adjustment, Action: action }));

/** Recognises a new adjustment after it was stored, without an id: it had none when it was sent. */
const readsAlike = (one: Adjustment, other: Adjustment) =>
  Number(one.Value) === Number(other.Value) && one.Name?.trim() === other.Name?.trim();

/**
 * Compares all fields, because we don't know which one is the backend's id, and a new adjustment may have the same value and
 * name as one that it replaces.
 */
const isSame = (one: Adjustment, other: Adjustment) => JSON.stringify(one) === JSON.stringify(other);

/** Removes the first match from the list and returns it. */
function take(list: Adjustment[], wanted: Adjustment, matches: typeof isSame): Adjustment | undefined {
  const at = list.findIndex((other) => matches(other, wanted));
  return at < 0 ? undefined : list.splice(at, 1)[0];
}

/**
 * Corrects the entries after a save whose response got lost, by comparing what was sent with what is stored now. What has
 * arrived isn't inserted or deleted a second time, and what the user has changed since the save stays.
 */
export function withoutArrived(
  entries: readonly Entry[],
  sent: readonly Entry[],
  storedNow: readonly Adjustment[],
): Entry[] {
  const appeared = [...storedNow];
  const vanished = sent.flatMap(({ stored }) => (stored && !take(appeared, stored, isSame) ? [stored] : []));
  let result = [...entries];
  for (const { key, action, adjustment, stored } of sent) {
    if (action === 'E' && take(vanished, stored!, isSame)) result = result.filter((entry) => entry.key !== key);
    const arrived = action === 'I' && take(appeared, adjustment, readsAlike);
    if (!arrived) continue;
    const twin = { ...storedEntry(arrived), key };
    const now = result.find((entry) => entry.key === key);
    if (now)
      result = changed(
        result.map((entry) => (entry === now ? twin : entry)),
        twin,
        now.adjustment,
      );
    else result.push({ ...twin, action: 'E' });
  }
  return result;
}
