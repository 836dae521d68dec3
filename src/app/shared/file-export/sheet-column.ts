import { plainCell } from '../table/cell';
import type { FieldOf } from '../table/table-column';

/**
 * How a value is written: "D" date, "C" money and "B" yes or no as readable text; "RD" date, "N" number, "M" money and "P"
 * percentage as real values, with which the spreadsheet can calculate. By default the value is written unchanged.
 */
export type SheetType = 'D' | 'RD' | 'N' | 'M' | 'C' | 'P' | 'B';

export interface SheetOptions {
  /** For dates (type "D"): which parts are written. By default day, month and year are, and the time isn't. */
  showDate?: boolean;
  showYear?: boolean;
  showTime?: boolean;
  showSeconds?: boolean;
  /** For amounts (type "C"): the currency, "BRL" by default. */
  currencyCode?: string;
  /** For money as a real value (type "M"): the currency symbol, "R$" by default. */
  symbol?: string;
}

export interface SheetColumn<R = any> {
  title: string;
  /** A field of the row, or a function that computes the value, such as a nested one. */
  property: FieldOf<R> | ((row: R) => unknown);
  type?: SheetType | null;
  /** How the cells are written. Use a function where rows differ, for example in their currency. */
  options?: SheetOptions | ((row: R) => SheetOptions);
}

/** A value for a cell. Texts are always written as text, even if they look like a formula. */
export type SheetCell = string | number | boolean | Date | null;

/** The portal's formats, in the current language. */
export interface SheetFormats {
  date(value: any, options: SheetOptions): string;
  money(value: unknown, currencyCode: string): string | null;
  yesNo(value: unknown): string | null;
}

export function sheetCell<R>(row: R, { property, type, options }: SheetColumn<R>, formats: SheetFormats): SheetCell {
  const value = plainCell(typeof property === 'function' ? property(row) : row[property]);
  if (value === undefined || value === null || value === '') return null;
  const chosen = (typeof options === 'function' ? options(row) : options) ?? {};
  switch (type) {
    case 'D':
      return formats.date(value, chosen);
    case 'C':
      return formats.money(value, chosen.currencyCode ?? 'BRL');
    case 'B':
      return formats.yesNo(value);
    case 'RD':
      return validDate(value);
    case 'N':
    case 'M':
      return finite(value);
    case 'P': {
      const percent = finite(value);
      return percent === null ? null : percent / 100;
    }
    default:
      return value as SheetCell;
  }
}

/** The number format of a column's cells; null for the default. */
export function numberFormat({ type, options }: SheetColumn): string | null {
  if (type === 'P') return '0.00%';
  if (type !== 'M') return null;
  const symbol = typeof options === 'function' ? undefined : options?.symbol;
  return `\\ "${symbol ?? 'R$'}" #,##0.00`;
}

function finite(value: unknown): number | null {
  const number = typeof value === 'boolean' ? NaN : Number(value);
  return Number.isFinite(number) ? number : null;
}

function validDate(value: unknown): Date | null {
  const date = new Date(value as string);
  return Number.isNaN(date.getTime()) ? null : date;
}
