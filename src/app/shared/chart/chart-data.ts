import { joined } from '@core/values/lists';
import { Coloured } from './colours';

export type ChartType = 'bar' | 'line' | 'pie' | 'donut';

/** A series of bars or a line. */
export interface ChartSeries extends Coloured {
  label?: string;
  /** One value for each category. */
  data: readonly (number | null)[];
  /** Draws this series as a line among bars, such as a goal. */
  type?: 'line';
  /** Border colour, for fills that are too pale to be seen by themselves. */
  outline?: string;
  /** Hides the series until the user clicks its name in the legend. */
  hidden?: boolean;
  /** Titles of the tooltips, instead of the categories. */
  labels?: readonly string[];
}

export interface ChartSlice {
  label?: string;
  data: number | string;
}

/** An entry of the legend: a series or a slice. */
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

/**
 * How values are formatted: "C" money, "P" percentage, "D" date, "DT" date and time, "HR" hours. Any other format shows them
 * unchanged.
 */
export type ChartFormat = 'C' | 'P' | 'D' | 'DT' | 'HR';
export type FormatValue = (value: any) => string;

/** The chart's content as text, for screen readers. */
export function chartWords(series: readonly ChartSeries[], labels: readonly string[], format: FormatValue): string[] {
  return series.flatMap(({ label, data, labels: own }) => {
    const values = data.flatMap((value, i) =>
      value === null ? [] : joined(': ', joined(', ', label, own?.[i] ?? labels[i]), format(value)),
    );
    // A series whose values are still to come has its name, as a picture without any text is a barrier.
    return values.length ? values : (label ?? []);
  });
}

/**
 * Which entries of the legend are hidden after a click on one. With `alone`, the first click shows only that entry, and the
 * second one shows all again.
 */
export function afterSwitch(hidden: readonly boolean[], place: number, alone: boolean): boolean[] {
  if (!alone) return hidden.map((each, i) => (i === place ? !each : each));
  return hidden.map((each, i) => i !== place && (hidden[place] || !each));
}
