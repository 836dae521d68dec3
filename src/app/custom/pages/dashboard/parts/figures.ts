import { monthKey } from '@core/texts/months';
import { Translate } from '@core/texts/texts.service';
import { ChartSeries } from '@shared/chart/chart-data';
import { VERDICT_COLOURS } from '@shared/chart/palettes';
import { sum, toNumber } from '@shared/format/numbers';

/** Prefix of the translation keys of the support and consultant dashboards. */
export const TEXT = 'DASHBOARD.OUTSOURCING.DASHBOARD';

/** Formats an amount in the currency of the figures on screen. */
export type Money = (amount: number | null | undefined, withSymbol?: boolean) => string;

/** A number as the backend sends it: it may arrive as a string, or be missing. */
export type Sent = number | string | null | undefined;
/** A figure, or null if there is none, such as a percentage of nothing. */
export type Figure = number | null;

/** Cuts off the decimals: 87.9 becomes 87. */
export const wholeOf = (value: Sent): Figure => (toNumber(value) === null ? null : Math.trunc(toNumber(value)!));

export const mean = (values: readonly Sent[]): Figure => (values.length ? sum(values) / values.length : null);

export const aboveZero = (value: Sent): boolean => (toNumber(value) ?? 0) > 0;

export const twoDecimals = (value: Figure): Figure => (value === null ? null : Number(value.toFixed(2)));

/**
 * A part as a percentage of its whole. It is multiplied before it is divided, so that 55 of 100 is exactly 55 and not a hair
 * above a colour's limit.
 */
export const share = (part: Figure, whole: Figure): Figure => (whole ? ((part ?? 0) * 100) / whole : null);

/** The limits at which a figure becomes fair and good. If `good` is the smaller one, less is better. */
export type Limits = readonly [fair: number, good: number];
export type Verdict = keyof typeof VERDICT_COLOURS;

/** The goal in per cent for billability, documentation, note taking and good ratings. */
export const GOAL = 90;

/** Limits for a performance, which is a percentage of a goal. */
export const PERFORMANCE_LIMITS: Limits = [60, 100];

export function verdict(value: Figure, [fair, good]: Limits): Verdict {
  if (value === null) return 'none';
  const reaches = (limit: number) => (good > fair ? value >= limit : value <= limit);
  return reaches(good) ? 'good' : reaches(fair) ? 'fair' : 'bad';
}

export const barColour = (value: Figure, limits: Limits): string => VERDICT_COLOURS[verdict(value, limits)];

/** The data of a chart with one label and one value for each month. */
export interface MonthChart {
  labels: string[];
  series: ChartSeries[];
}

/** The name of a month, where 1 is January; empty if the number isn't a month. */
export function monthName(month: Sent, t: Translate): string {
  const key = monthKey(wholeOf(month) ?? 0);
  return key ? t(key) : '';
}

/** A slice of a pie chart, with its line in the legend. */
export interface Slice {
  label: string;
  colour: string;
  /** The size of the slice, which its tooltip shows too. */
  value: Figure;
  /** The percentage in the legend. */
  share: Figure;
}
