import { filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { twoDigits } from '@core/values/dates';
import { formatFixed } from '@shared/format/numbers';

/** A number, or a string with a decimal point or comma. */
type Figure = number | string | null;

/** The hours that one month has used from an entry of the bank. */
export interface Movement {
  Period: string | null;
  Qty_Movement_Hour: Figure;
}

/** The hours that a month didn't use and put into the bank. */
export interface BankEntry {
  Reference_Month: string | null;
  Expiration_Period: string | null;
  Qty_Original_Hour: Figure;
  Expired_Hours: Figure;
  Hour_Bank_Movement: Movement[] | null;
}

export interface Bank {
  Baseline: Figure;
  Contract_Unit_Type: string | null;
  Bank_Hour_Expiration_Days: Figure;
  Bank_Hour_Limit: Figure;
  Available_Hours: Figure;
  Hour_Bank: BankEntry[] | null;
}

export const getBankHours = (contract: string): Read<Bank[]> => ({
  entity: 'BankHour',
  query: filter(text('Filter_Reference', contract)),
});

/** Turns a string into a number. An empty string becomes 0; one that isn't a number stays as it is. */
export function convertToNumber(figure: Figure): Figure {
  if (typeof figure !== 'string') return figure;
  const number = Number(figure.replace(',', '.'));
  return Number.isFinite(number) ? number : figure;
}

export function threeDecimals(figure: Figure): string {
  const number = convertToNumber(figure);
  return typeof number === 'number' ? formatFixed(number, 3) : (number ?? '');
}

export const getTotalMovementHours = ({ Hour_Bank_Movement }: Pick<BankEntry, 'Hour_Bank_Movement'>): number =>
  (Hour_Bank_Movement ?? [])
    .map(({ Qty_Movement_Hour }) => convertToNumber(Qty_Movement_Hour))
    .reduce<number>((sum, hours) => sum + (typeof hours === 'number' ? hours : 0), 0);

/** Formats a date as "03/2021". */
export function monthOf(date: string | null): string {
  const moment = new Date(date ?? '');
  if (Number.isNaN(moment.getTime())) return date ?? '';
  return `${twoDigits(moment.getUTCMonth() + 1)}/${moment.getUTCFullYear()}`;
}
