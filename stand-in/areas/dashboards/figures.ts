import { cents, idOf } from '../../area';

export const percent = (part: number, whole: number) => (whole ? cents((part * 100) / whole) : 0);

/** A number between two others that is always the same for the same things: for figures that are worked out when asked for. */
export const about = (low: number, high: number, ...things: unknown[]) =>
  low + ((idOf(things.join('|')) % 10_000) / 10_000) * (high - low);
