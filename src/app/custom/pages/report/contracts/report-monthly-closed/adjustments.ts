import { Adjustment, Closure } from './closure-requests';

/** An adjustment as the statement holds it until Reprocess sends them all. */
export interface Entry {
  /** Stays the same when the entry is changed. */
  readonly key: symbol;
  /** "A": stored, changed or not. "I": new. "E": stored, and to be deleted; it isn't shown. */
  readonly action: 'A' | 'I' | 'E';
  readonly adjustment: Adjustment;
  /** As it was read. */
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

/** How a new adjustment is known again: it has no id yet. */
const readsAlike = (one: Adjustment, other: Adjustment) =>
  Number(one.Value) === Number(other.Value) && one.Name?.trim() === other.Name?.trim();

/** All fields count, as it isn't known here which is the backend's id: a new adjustment may read like one that it replaces. */
const isSame = (one: Adjustment, other: Adjustment) => JSON.stringify(one) === JSON.stringify(other);

/** Takes the first match out of the list. */
function take(list: Adjustment[], wanted: Adjustment, matches: typeof isSame): Adjustment | undefined {
  const at = list.findIndex((other) => matches(other, wanted));
  return at < 0 ? undefined : list.splice(at, 1)[0];
}

/**
 * The entries after a save whose answer got lost, given what is stored now: nothing that has arrived is inserted or deleted
 * again, and what the user has done since the save stays.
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
