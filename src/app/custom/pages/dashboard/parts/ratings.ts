import { STARS } from '@shared/chart/palettes';
import { sum } from '@shared/format/numbers';
import { Figure, Sent, share } from './figures';

/**
 * The response of `GroupTicket`: how many tickets got which rating. 0 means "not rated"; ratings that no ticket has may be
 * missing.
 */
export type RatingsAnswer = { Support_Rating_Count?: { Rating: Sent; Qty: Sent }[] | null }[];

export interface Ratings {
  /** One entry for each of `STARS`, in that order; empty if the response has no counts. */
  counts: { stars: (typeof STARS)[number]; tickets: number; share: Figure }[];
  rated: number;
  /** Tickets with three stars or more. */
  good: number;
}

export function countRatings(answer: RatingsAnswer | null | undefined): Ratings {
  const entries = answer?.[0]?.Support_Rating_Count ?? [];
  const tickets = (wanted: (stars: number) => boolean) =>
    sum(entries.filter(({ Rating }) => wanted(Number(Rating))).map(({ Qty }) => Qty));
  const all = tickets(() => true);
  return {
    counts: (entries.length ? STARS : []).map((stars) => {
      const count = tickets((each) => each === stars);
      return { stars, tickets: count, share: share(count, all) ?? 0 };
    }),
    rated: tickets((stars) => stars > 0),
    good: tickets((stars) => stars > 2),
  };
}

/** Good ratings as a percentage of all ratings given, over several counts together. */
export const goodShare = (...all: Ratings[]): Figure =>
  share(sum(all.map(({ good }) => good)), sum(all.map(({ rated }) => rated)));
