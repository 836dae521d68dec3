import { cents, idOf } from '../../area';

export const percent = (part: number, whole: number) => (whole ? cents((part * 100) / whole) : 0);

/**
 * Returns a number between `low` and `high` that is always the same for the same `things`. Figures that aren't stored but
 * worked out for each request use it, so that they don't change from one request to the next.
 */
export const about = (low: number, high: number, ...things: unknown[]) =>
  low + ((idOf(things.join('|')) % 10_000) / 10_000) * (high - low);
