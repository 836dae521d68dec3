import { phrase, t, type Texts } from '../engine/texts';
import { timeText } from '../engine/times';

/** The ids of the two fiscal calendars. */
export const MONTHS = 1000000;
export const QUARTERS = 1000001;

export interface Period {
  id: number;
  name: Texts;
  year: number;
  /** Number of the month or quarter in its year, starting at 1. */
  number: number;
  /** The first day of the period, such as "2024-03-01T00:00:00Z"; `to` is its last day. */
  from: string;
  to: string;
}

const monthNames = [
  t('Jan', 'Jan', 'Ene'),
  t('Feb', 'Fev', 'Feb'),
  t('Mar', 'Mar', 'Mar'),
  t('Apr', 'Abr', 'Abr'),
  t('May', 'Mai', 'May'),
  t('Jun', 'Jun', 'Jun'),
  t('Jul', 'Jul', 'Jul'),
  t('Aug', 'Ago', 'Ago'),
  t('Sep', 'Set', 'Sep'),
  t('Oct', 'Out', 'Oct'),
  t('Nov', 'Nov', 'Nov'),
  t('Dec', 'Dez', 'Dic'),
];

/** Returns a day as a date text. Months count from 1. Month and day may run over: day 0 is the last day of the month before. */
export const dayText = (year: number, month: number, day: number): string => timeText(Date.UTC(year, month - 1, day));

export const yearId = (calendar: number, year: number) => (calendar - 999_999) * 10_000 + year;

function period(calendar: number, year: number, number: number): Period {
  const length = calendar === MONTHS ? 1 : 3;
  const name = calendar === MONTHS ? monthNames[number - 1] : phrase`${t('Q', 'T', 'T')}${number}`;
  return {
    id: yearId(calendar, year) * 100 + number,
    name: phrase`${name} ${year}`,
    year,
    number,
    from: dayText(year, (number - 1) * length + 1, 1),
    to: dayText(year, number * length + 1, 0),
  };
}

export const periodsOf = (calendar: number, year: number): Period[] =>
  Array.from({ length: calendar === MONTHS ? 12 : 4 }, (_, index) => period(calendar, year, index + 1));

/** The month or quarter in which a date text lies. */
export const periodAt = (calendar: number, date: string): Period =>
  period(calendar, Number(date.slice(0, 4)), Math.ceil(Number(date.slice(5, 7)) / (calendar === MONTHS ? 1 : 3)));

/** The month or quarter with this `C_Period_ID`. */
export function periodById(id: unknown): Period | undefined {
  const [, calendar, year, number] = (/^([12])(\d{4})(\d\d)$/.exec(String(id)) ?? []).map(Number);
  const exists = number >= 1 && number <= (calendar === 1 ? 12 : 4);
  return exists ? period(999_999 + calendar, year, number) : undefined;
}

/** Whether a date text lies in a period, its last day included. */
export const isIn = (period: Period | undefined, date: string | null): boolean =>
  !!period && !!date && date >= period.from.slice(0, 10) && date.slice(0, 10) <= period.to;

/** The months or quarters of last year, and those of this year that have begun; the oldest first. */
export function periodsSoFar(calendar: number, today: Date): Period[] {
  const year = today.getFullYear();
  const day = dayText(year, today.getMonth() + 1, today.getDate());
  return [...periodsOf(calendar, year - 1), ...periodsOf(calendar, year).filter(({ from }) => from <= day)];
}

/**
 * The latest 14 timesheet periods, the current one first. Each lasts from a 26th to a 25th and is named after the month in
 * which it ends.
 */
export function timesheetPeriods(today: Date): Period[] {
  const current = today.getMonth() + (today.getDate() > 25 ? 2 : 1);
  return Array.from({ length: 14 }, (_, back) => {
    const to = dayText(today.getFullYear(), current - back, 25);
    const month = periodAt(MONTHS, to);
    return { ...month, id: month.year * 100 + month.number, from: dayText(month.year, month.number - 1, 26), to };
  });
}
