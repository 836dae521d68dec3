import { getCurrencySymbol, getNumberOfCurrencyDigits } from '@angular/common';
import { Language } from '@core/texts/dictionaries';
import { daysAgo, isoDay, twoDigits as two } from '@core/values/dates';
import { formatGrouped } from './numbers';

export interface DateParts {
  date?: boolean;
  year?: boolean;
  time?: boolean;
  seconds?: boolean;
}

/**
 * Formats a time of the backend. The backend marks local times as UTC, so the UTC parts are written unchanged. If `words` is
 * given, they replace today's and yesterday's date.
 */
export function formatDate(
  value: string | number | Date,
  parts: DateParts,
  language: Language,
  words?: { today: string; yesterday: string },
): string {
  const moment = new Date(value);
  if (Number.isNaN(moment.getTime())) return typeof value === 'string' ? value : '';
  const [day, month, year] = [two(moment.getUTCDate()), two(moment.getUTCMonth() + 1), moment.getUTCFullYear()];
  const relative = parts.date && words ? relativeWord(`${year}-${month}-${day}`, words) : undefined;
  const seconds = parts.seconds ? `:${two(moment.getUTCSeconds())}` : '';
  return [
    parts.date ? (relative ?? (language === 'en_US' ? `${month}/${day}` : `${day}/${month}`)) : '',
    parts.year && !relative ? `/${year}` : '',
    parts.time ? ` ${two(moment.getUTCHours())}:${two(moment.getUTCMinutes())}${seconds}` : '',
  ].join('');
}

/** Compares with the user's local date, because the backend's times are local ones. */
function relativeWord(day: string, words: { today: string; yesterday: string }): string | undefined {
  if (day === isoDay(new Date())) return words.today;
  return day === isoDay(daysAgo(1)) ? words.yesterday : undefined;
}

/**
 * Formats a number of hours as hours, minutes and seconds: 1.5 becomes "01:30:00". It rounds to whole seconds first, so that
 * there is never a "60".
 */
export function formatHours(hours: unknown): string {
  const seconds = Math.round(Number(hours) * 3600);
  if (!(seconds > 0)) return '00:00:00';
  return [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].map(two).join(':');
}

/**
 * Formats money with its symbol; null for an empty text. If the code isn't a currency's, such as "R$", it is used as the
 * symbol.
 */
export function formatMoney(
  value: unknown,
  code: string | null | undefined,
  showSymbol: boolean,
  language: Language,
): string | null {
  if (value === null || value === undefined) return '';
  if (value === '') return null;
  const amount = Number(value);
  if (Number.isNaN(amount)) return String(value);
  const currency = code || 'USD';
  const decimals = getNumberOfCurrencyDigits(currency);
  const number = formatGrouped(Math.abs(amount), { least: decimals, most: decimals });
  const symbol = showSymbol ? getCurrencySymbol(currency, 'narrow', 'en-US') : '';
  const minus = amount < 0 && /[1-9]/.test(number) ? '-' : '';
  return minus + symbol + (language === 'en_US' ? number : number.replace(/[.,]/g, (c) => (c === ',' ? '.' : ',')));
}

const taxNumbers = {
  cnpj: { parts: /^(..)(...)(...)(....)(..)$/s, form: '$1.$2.$3/$4-$5' },
  cpf: { parts: /^(...)(...)(...)(..)$/s, form: '$1.$2.$3-$4' },
};

/** Formats a Brazilian tax number (CNPJ or CPF) with its dots and dashes. Values that aren't texts stay as they are. */
export function formatTaxNumber<T>(value: T, kind: string): T | string | null {
  const rule = taxNumbers[kind as keyof typeof taxNumbers];
  if (!rule) return null;
  return typeof value === 'string' ? value.replace(rule.parts, rule.form) : value;
}
