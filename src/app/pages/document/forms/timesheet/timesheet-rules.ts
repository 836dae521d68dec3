import { daysAgo, formatDateFilterDayBegin, startOfDay, twoDigits } from '@core/values/dates';

const DAY = 86_400_000;
const [SUNDAY, SATURDAY] = [0, 6];
/** Both in minutes. If more than five hours are entered, a break of one hour is deducted. */
const [BREAK, BREAK_AFTER] = [60, 300];
export const LONGEST_DAY = 600;

const minutesOf = (time: string): number => Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5));

/**
 * Working time in minutes between two times such as "08:00". Negative if the exit is before the entry; null if one is missing.
 */
export function workedMinutes({ entry, exit }: { entry: string; exit: string }): number | null {
  if (!entry || !exit) return null;
  const span = minutesOf(exit) - minutesOf(entry);
  return span > BREAK_AFTER ? span - BREAK : span;
}

export function totalOf(hours: { entry: string; exit: string }): string {
  const worked = workedMinutes(hours);
  if (worked === null) return '';
  const minutes = Math.max(0, worked);
  return `${twoDigits(Math.floor(minutes / 60))}:${twoDigits(minutes % 60)}`;
}

export const isSunday = (day: Date): boolean => day.getDay() === SUNDAY;
export const isHoliday = (day: Date, holidays: readonly string[]): boolean =>
  holidays.includes(formatDateFilterDayBegin(day));

/**
 * Whether a day is further from today than the limit. A started day counts as a whole one; weekends and holidays in between
 * don't count.
 */
export function isBeyondLimit(day: Date, limit: number, holidays: readonly string[]): boolean {
  const chosen = startOfDay(day);
  let days = Math.ceil(Math.abs(Date.now() - chosen) / DAY);
  for (let back = 0; +daysAgo(back) > chosen; back++) {
    const passed = daysAgo(back);
    if ([SATURDAY, SUNDAY].includes(passed.getDay()) || isHoliday(passed, holidays)) days--;
  }
  return days > limit;
}
