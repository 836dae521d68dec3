import { Coloured } from './colours';

export type ChartType = 'bar' | 'line' | 'pie' | 'donut';

/** A row of bars or a line. */
export interface ChartSeries extends Coloured {
  label?: string;
  /** A value for each category. */
  data: readonly (number | null)[];
  /** Draws this series as a line among bars, such as a goal. */
  type?: 'line';
  /** The colour of a line around its bars, for a fill too pale to be seen by itself. */
  outline?: string;
  /** Hidden until its name in the legend is clicked. */
  hidden?: boolean;
  /** Titles of its tooltips, in place of the category. */
  labels?: readonly string[];
}

export interface ChartSlice {
  label?: string;
  data: number | string;
}

export interface ChartSegment {
  label: string;
  value: number;
}

/** "C" money, "P" percent, "D" date, "DT" date and time, "HR" hours; anything else shows values as they are. */
export type ChartFormat = 'C' | 'P' | 'D' | 'DT' | 'HR';
export type FormatValue = (value: any) => string;

/** What is drawn, in words: for those who don't see it. */
export function chartWords(series: readonly ChartSeries[], labels: readonly string[], format: FormatValue): string[] {
  return series.flatMap(({ label, data, labels: own }) =>
    data.map((value, i) => {
      const name = [label, own?.[i] ?? labels[i]].filter(Boolean).join(', ');
      return name ? `${name}: ${format(value)}` : format(value);
    }),
  );
}
