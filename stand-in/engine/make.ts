import type { Row } from './entity';

const day = 86_400_000;

/** A generator of its own for each name and seed: rows stay the same whoever asks first. */
function randomFrom(text: string): () => number {
  let state = 2166136261;
  for (const char of text) state = Math.imul(state ^ char.charCodeAt(0), 16777619);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

const firstNames =
  'Ana,Bruno,Carla,Diego,Elisa,Fábio,Gabriela,Heitor,Inês,João,Karina,Luís,Márcia,Nuno,Olívia,Paulo,Renata,Sérgio,Tereza,Vítor'.split(
    ',',
  );
const lastNames =
  "Almeida,Barros,Castañeda,D'Ávila,Esteves,Figueiredo,Gonçalves,Hübner,Iglesias,Junqueira,Lacerda,Montenegro,Núñez,O'Farrell,Pacheco,Quintana,Rezende,Sampaio,Tavares,Zanetti".split(
    ',',
  );
const subjects =
  'Invoice,Payroll run,Purchase order,Customer master data,Nightly backup,Sales report,Web store checkout,Warehouse scanner,Approval e-mail,Tax calculation'.split(
    ',',
  );
const troubles = [
  'stops at 99 %',
  'shows yesterday’s figures',
  'is "pending" since Monday',
  'fails for orders with more than 1.000 items',
  'needs access for the new colleague',
  'takes too long in the morning',
  'prints <b>markup</b> instead of bold text',
  'loses the "&" in company names',
  'asks for a cost centre #4711 that was closed',
  'should also be available in Español & Português',
];

export type Make = ReturnType<typeof makeHelpers>;

/** What a generator of sample rows needs: chance that repeats with the seed, and dates around today. */
export function makeHelpers(seed: string, rows: (entity: string) => Row[], today: Date) {
  const random = randomFrom(seed);
  const midnight = Date.UTC(today.getFullYear(), today.getMonth(), today.getDate());
  const int = (from: number, to: number) => from + Math.floor(random() * (to - from + 1));
  const pick = <T>(list: readonly T[]): T => list[int(0, list.length - 1)];
  /** A date text n days before today at the given hour. */
  const daysAgo = (n: number, hour = 0) =>
    new Date(midnight - Math.round(n) * day + hour * 3_600_000).toISOString().replace(/\.\d+Z$/, 'Z');
  return {
    /** n rows; the index starts at 0. */
    many: <T>(n: number, row: (index: number) => T): T[] => Array.from({ length: n }, (_, index) => row(index)),
    int,
    pick,
    /** True in the given share of the cases (0.2: one in five). */
    chance: (share: number) => random() < share,
    /** An amount with two decimals. */
    money: (from: number, to: number) => Math.round((from + random() * (to - from)) * 100) / 100,
    personName: () => `${pick(firstNames)} ${pick(lastNames)}${random() < 0.3 ? ` ${pick(lastNames)}` : ''}`,
    subject: () => `${pick(subjects)} ${pick(troubles)}`,
    today,
    daysAgo,
    daysAhead: (n: number, hour = 0) => daysAgo(-n, hour),
    /** The rows of another entity, to refer to: pick(rows('Contracts')).C_Contract_ID. */
    rows,
  };
}

/** A whole number that stays the same for the same text: ids of menu entries and the like. */
export const idOf = (text: string) => 1_000_000 + Math.floor(randomFrom(text)() * 900_000_000);

/** A GUID that stays the same for the same text. */
export function guidOf(text: string): string {
  const random = randomFrom(text);
  const digits = Array.from({ length: 32 }, () => Math.floor(random() * 16).toString(16)).join('');
  return digits.replace(/(.{8})(.{4}).(.{3}).(.{3})(.{12})/, '$1-$2-4$3-8$4-$5');
}
