type Part = Readonly<Record<string, unknown>>;
/** Identifies a row of a list inside a record. */
export type KeyOf = (row: never) => unknown;

/** The parts of an address that count as one value, because a city lies only in its own state. */
const PLACE: readonly string[] = ['C_Country_ID', 'C_Region_ID', 'C_City'];
/** Identifies a place. A city that the backend doesn't list has only a name. */
function placeOf({ C_Country_ID, C_Region_ID, C_City }: Part): unknown[] {
  const { C_City_ID, Name } = (C_City ?? {}) as Part;
  return [C_Country_ID, C_Region_ID, C_City_ID || Name || null];
}

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one ?? null) === JSON.stringify(other ?? null);
const isRecord = (value: unknown): value is Part =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Date);

/**
 * Puts what a user has changed in a record on top of its newest state, so that nobody undoes a colleague's work. `known` is the
 * record as he opened it. If both have changed a value, his is kept. Rows of a list are told apart by `keyOf`; without it a list
 * counts as one value. `sent` is what earlier attempts sent whose answers got lost: what they have stored, he may have taken back.
 */
export function onNewest<T>(
  known: T,
  his: T,
  newest: T,
  { keyOf, sent = [] }: { keyOf?: KeyOf; sent?: readonly T[] } = {},
): T {
  if ([his, ...sent].every((one) => isSame(known, one))) return newest;
  const all: readonly unknown[] = [known, his, newest, ...sent];
  if (keyOf && all.every(Array.isArray)) return rowsOnNewest(all, keyOf) as T;
  if (!all.every(isRecord)) {
    if (!isHis(all)) return newest;
    return known ? his : (withKeys(his, newest) as T);
  }
  const names = new Set([newest, his].flatMap((record) => Object.keys(record as Part)));
  const isMoved = isHis(all.map(placeOf));
  const merged = [...names].map((name) => {
    const [before, mine, now, ...tried] = all.map((record) => record[name]);
    if (PLACE.includes(name)) return [name, isMoved ? mine : now];
    return [name, onNewest(before, mine, now, { keyOf, sent: tried })];
  });
  return Object.fromEntries(merged) as T;
}

/** Whether he has changed a value, or has taken back what an earlier attempt has stored. */
function isHis([known, his, newest, ...sent]: readonly unknown[]): boolean {
  // The backend breaks lines and writes times in its own way, and has several ways to write that there is nothing.
  const letters = (value: unknown) =>
    JSON.stringify(value || '', (_, part) => part || '').replace(/\\[nr]|\s|\.000(?=Z")/g, '');
  const isStored = (tried: unknown) => letters(withKeys(tried, newest)) === letters(newest);
  return [his, ...sent.filter(isStored)].some((one) => !isSame(known, one));
}

/** A part that both have added is stored already: his has none of the keys that the backend has given it. */
function withKeys(his: unknown, newest: unknown): unknown {
  if (!isRecord(his) || !isRecord(newest)) return his;
  const parts = Object.entries(his).map(([name, value]) => [name, withKeys(value, newest[name])]);
  return { ...newest, ...Object.fromEntries(parts) };
}

/** Keeps the rows that others have added, and leaves out those that either side has removed. */
function rowsOnNewest([known, his, newest, ...sent]: readonly unknown[][], keyOf: KeyOf): unknown[] {
  const find = (rows: unknown[], row: unknown) => rows.find((other) => keyOf(other as never) === keyOf(row as never));
  const kept = newest.flatMap((row) => {
    const [before, mine, ...tried] = [known, his, ...sent].map((rows) => find(rows, row));
    return !before ? [mine ?? row] : mine ? [onNewest(before, mine, row, { keyOf, sent: tried })] : [];
  });
  return [...kept, ...his.filter((row) => !keyOf(row as never))];
}
