import { twoDigits } from '@core/values/dates';
import { hoursMask } from '../mask/mask';

const separated = /^(\d{1,2}) (\d{1,2})(?: (\d\d|[1-9]\d{3}))?$/;
const runTogether = /^(\d\d)(\d\d) ?(\d\d|[1-9]\d{3})?$/;

/**
 * Reads a typed date. Any separators are allowed, or none if day and month have two digits each; a missing year means the
 * current one. Returns an invalid date if there is no such day, or if it would have to guess: letters, a single number, a year
 * of one or three digits. With `past`, as for birthdays, a year of two digits never means one to come.
 */
export function parseDate(text: string, dayFirst: boolean, { past = false } = {}): Date {
  const numbers = text.replace(/[^\p{L}\d]+/gu, ' ').trim();
  const [, first, second, year] = separated.exec(numbers) ?? runTogether.exec(numbers) ?? [];
  const [day, month] = (dayFirst ? [first, second] : [second, first]).map(Number);
  const date = new Date(0);
  date.setFullYear(fullYear(year), month - 1, day);
  date.setHours(0, 0, 0, 0);
  if (past && year?.length === 2 && date > new Date()) date.setFullYear(date.getFullYear() - 100);
  return date.getDate() === day && date.getMonth() === month - 1 ? date : new Date(Number.NaN);
}

function fullYear(typed: string | undefined): number {
  if (!typed) return new Date().getFullYear();
  if (typed.length > 2) return Number(typed);
  return Number(typed) + (Number(typed) > 68 ? 1900 : 2000);
}

/** Writes a date as "25/12/2023", or as "12/25/2023" if the month comes first. */
export function writeDate(date: Date, dayFirst: boolean): string {
  const [day, month] = [twoDigits(date.getDate()), twoDigits(date.getMonth() + 1)];
  return `${dayFirst ? `${day}/${month}` : `${month}/${day}`}/${String(date.getFullYear()).padStart(4, '0')}`;
}

/** Reads hours and minutes from texts such as "14:30", "1430" or "9"; null if that isn't a time. */
export function parseTime(text: string): [hours: number, minutes: number] | null {
  const [, hours, minutes] = /^(\d{1,2})(?::(\d{0,2}))?$/.exec(hoursMask(text.trim())) ?? [];
  return hours && Number(hours) < 24 && Number(minutes || 0) < 60 ? [Number(hours), Number(minutes || 0)] : null;
}

export const writeTime = (date: Date): string => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
