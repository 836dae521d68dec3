/*
 * Turns the counts of tickets per number of stars into the average, the golden share of the stars
 * and a row for each grade.
 */
import { formatGrouped, sum } from '@shared/format/numbers';
import { RATING_COLOURS, STARS } from '@shared/chart/palettes';

export type RatingCounts = Record<`Rating${(typeof STARS)[number]}` | 'Total_Records', number>;

const written = (figure: number) => formatGrouped(figure, { least: 1, most: 2 });

/** Shares and average cover only the tickets that were rated. */
export function summarize(counts: RatingCounts) {
  // A count that is missing or not a number becomes 0.
  const count = (stars: (typeof STARS)[number]) => Number(counts[`Rating${stars}`]) || 0;
  // Ten tickets, of which five are unrated, leave 5; with four fives and one four the average is
  // 24 / 5 = 4.8.
  const rated = Number(counts.Total_Records) - count(0);
  const average = rated > 0 ? sum(STARS.map((stars) => stars * count(stars))) / rated : null;
  return {
    average: average === null ? '–' : written(average),
    /** Percentage of the five stars that is golden. */
    fill: (average ?? 0) * 20,
    grades: STARS.map((stars, at) => {
      const share = rated > 0 && stars ? (count(stars) / rated) * 100 : 0;
      const label = `REPORT.SOFTWARE.BRISVALE_RATINGS.RATINGS_${stars}` as const;
      return { stars, label, colour: RATING_COLOURS[at], count: count(stars), share, percent: written(share) };
    }),
  };
}
