import { joined } from '@core/values/lists';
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

/** A series or a slice, as the legend names it. */
export interface LegendEntry {
  label: string;
  colour: string;
  outline?: string;
  line?: boolean;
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
    data.flatMap((value, i) =>
      value === null ? [] : joined(': ', joined(', ', label, own?.[i] ?? labels[i]), format(value)),
    ),
  );
}

/** Which entries are hidden once the one at `place` was pressed. With `alone` it shows by itself, and a second press brings the others back. */
export function afterSwitch(hidden: readonly boolean[], place: number, alone: boolean): boolean[] {
  if (!alone) return hidden.map((each, i) => (i === place ? !each : each));
  return hidden.map((each, i) => i !== place && (hidden[place] || !each));
}
