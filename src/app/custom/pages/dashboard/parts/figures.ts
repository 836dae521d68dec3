import { monthKey } from '@core/texts/months';
import { Translate } from '@core/texts/texts.service';
import { ChartSeries } from '@shared/chart/chart-data';
import { VERDICT_COLOURS } from '@shared/chart/palettes';
import { sum, toNumber } from '@shared/format/numbers';

/** Where the texts of the support and consultant dashboards stand. */
export const TEXT = 'DASHBOARD.OUTSOURCING.DASHBOARD';

/** Writes an amount in the currency of what is shown. */
export type Money = (amount: number | null | undefined, withSymbol?: boolean) => string;

/** A number as the backend sends it: also as text, or not at all. */
export type Sent = number | string | null | undefined;
/** A figure; null where there is none, such as a share of nothing. */
export type Figure = number | null;

/** Without its decimals: 87.9 is 87. */
export const wholeOf = (value: Sent): Figure => (toNumber(value) === null ? null : Math.trunc(toNumber(value)!));

export const mean = (values: readonly Sent[]): Figure => (values.length ? sum(values) / values.length : null);

export const aboveZero = (value: Sent): boolean => (toNumber(value) ?? 0) > 0;

export const twoDecimals = (value: Figure): Figure => (value === null ? null : Number(value.toFixed(2)));

/** A part in per cent of its whole. Multiplied first, so that 55 of 100 is 55 and not a hair above a colour's limit. */
export const share = (part: Figure, whole: Figure): Figure => (whole ? ((part ?? 0) * 100) / whole : null);

/** Where a figure turns from bad to fair, and from fair to good. With the second below the first, less is better. */
export type Limits = readonly [fair: number, good: number];
export type Verdict = keyof typeof VERDICT_COLOURS;

/** In per cent, of billability, documentation, note taking and good ratings alike. */
export const GOAL = 90;

/** Of a performance, which is in per cent of a goal. */
export const PERFORMANCE_LIMITS: Limits = [60, 100];

export function verdict(value: Figure, [fair, good]: Limits): Verdict {
  if (value === null) return 'none';
  const reaches = (limit: number) => (good > fair ? value >= limit : value <= limit);
  return reaches(good) ? 'good' : reaches(fair) ? 'fair' : 'bad';
}

export const barColour = (value: Figure, limits: Limits): string => VERDICT_COLOURS[verdict(value, limits)];

/** Bars or lines over months. */
export interface MonthChart {
  labels: string[];
  series: ChartSeries[];
}

/** January is 1. What is no month has no name. */
export function monthName(month: Sent, t: Translate): string {
  const key = monthKey(wholeOf(month) ?? 0);
  return key ? t(key) : '';
}

/** A slice of a pie, with its line in the legend. */
export interface Slice {
  label: string;
  colour: string;
  /** What its size and its tooltip tell. */
  value: Figure;
  /** What the legend tells. */
  share: Figure;
}
