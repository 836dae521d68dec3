import { STARS } from '@shared/chart/palettes';
import { sum } from '@shared/format/numbers';
import { Figure, Sent, share } from './figures';

/** What `GroupTicket` answers. A rating that no ticket has may be missing; 0 is "not rated". */
export type RatingsAnswer = { Support_Rating_Count?: { Rating: Sent; Qty: Sent }[] | null }[];

export interface Ratings {
  /** In the order of `STARS`; none when the answer counts nothing. */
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

/** Good ratings in per cent of all that were given, over several counts together. */
export const goodShare = (...all: Ratings[]): Figure =>
  share(sum(all.map(({ good }) => good)), sum(all.map(({ rated }) => rated)));
