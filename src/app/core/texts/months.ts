import type { TextKey } from './dictionaries';

const MONTHS = [
  'JANUARY',
  'FEBRUARY',
  'MARCH',
  'APRIL',
  'MAY',
  'JUNE',
  'JULY',
  'AUGUST',
  'SEPTEMBER',
  'OCTOBER',
  'NOVEMBER',
  'DECEMBER',
] as const;

/** Key of a month's name. January is 1; undefined if there is no such month. */
export function monthKey(month: number): TextKey | undefined {
  const name = MONTHS[month - 1];
  return name && `APP.CALENDAR.MONTHS.${name}`;
}
