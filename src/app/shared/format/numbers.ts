import { Language } from '@core/texts/dictionaries';

// Number formats that are the same in every language. For a value that isn't a finite number, they return an empty text.

/** Converts a value of the backend to a number. Some come as text, even with a decimal comma. Null if it isn't a number. */
export function toNumber(value: unknown): number | null {
  const number = typeof value === 'string' ? Number.parseFloat(value.replace(',', '.')) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

/** Adds up values; those that aren't numbers count as 0. */
export const sum = (values: readonly (number | string | null | undefined)[]): number =>
  values.reduce<number>((total, value) => total + (toNumber(value) ?? 0), 0);

/** Formatters are kept, because creating one takes far longer than using it, and tables format thousands of cells. */
const formats = new Map<string, Intl.NumberFormat>();

function write(value: unknown, least: number, most: number, useGrouping: boolean): string {
  const number = toNumber(value);
  if (number === null) return '';
  const key = `${least}-${most}-${useGrouping}`;
  if (!formats.has(key)) {
    formats.set(
      key,
      new Intl.NumberFormat('en-US', { minimumFractionDigits: least, maximumFractionDigits: most, useGrouping }),
    );
  }
  // Removes the minus of numbers that are rounded to zero.
  return formats
    .get(key)!
    .format(number)
    .replace(/^-(?=[0.]*$)/, '');
}

/** Formats a number as "1,234.5", with grouped thousands and between `least` and `most` decimals. */
export const formatGrouped = (value: unknown, { least = 0, most = 3 } = {}): string =>
  write(value, least, Math.max(least, most), true);

/** Formats a number as "1234.500", with exactly this number of decimals. */
export const formatFixed = (value: unknown, decimals: number): string => write(value, decimals, decimals, false);

/** Formats hours and costs as "1234,50", with two decimals after a comma. */
export const formatDecimalComma = (value: unknown): string => formatFixed(value, 2).replace('.', ',');

/** Formats a number as "7,5", with as many decimals as it has. */
export const formatWithComma = (value: unknown): string => String(toNumber(value) ?? '').replace('.', ',');

// Numbers that users type into fields

type Sign = '.' | ',';

const decimalSign = (language: Language): Sign => (language === 'en_US' ? '.' : ',');

/**
 * The forms of a typed number for each decimal sign: a whole part, which may have grouped thousands, and decimals. There are
 * limits to the digits, because a number can't hold more.
 */
const forms: Record<Sign, RegExp> = {
  '.': /^([1-9]\d{0,2}(?:,\d{3}){1,4}|\d{0,15})(?:\.(\d{0,15}))?$/,
  ',': /^([1-9]\d{0,2}(?:\.\d{3}){1,4}|\d{0,15})(?:,(\d{0,15}))?$/,
};

/**
 * Converts a typed number to digits with a decimal point; null if it isn't a number. Both kinds of separators are understood in
 * every language. Only where a text is ambiguous the language decides: "1.250" is 1.25 in English, but 1250 in the others. Where
 * no more than two decimals are expected, as in amounts of money, it isn't ambiguous: there it is always 1250.
 */
function digitsOf(text: string, language: Language, decimalsExpected = Infinity): string | null {
  // People paste amounts with a currency symbol, or with blanks between groups of digits.
  const [, minus, amount = ''] = /^([-\u2212]?)\s*(?:[A-Z]{0,3}\p{Sc}\s*)?([\d\s.,]+)$/u.exec(text.trim()) ?? [];
  // Who types "1.250" into a field that shows 0 gets "01.250".
  const joined = amount.replace(/(?<=\d)\s(?=\d{3}(?!\d))/g, '').replace(/^0+(?=\d)/, '');
  const usual = decimalSign(language);
  const other = usual === '.' ? ',' : '.';
  const readings = [forms[usual].exec(joined), forms[other].exec(joined)].filter((reading) => reading !== null);
  const reading = readings.find(([, , decimals = '']) => decimals.length <= decimalsExpected) ?? readings[0];
  const [, whole, decimals = ''] = reading ?? [];
  return whole || decimals ? `${minus && '-'}${whole.replace(/\D/g, '') || 0}.${decimals}` : null;
}

/** Reads a typed number, with decimal comma or point. Null for an empty text, NaN if it isn't a number. */
export const readNumber = (text: string, language: Language, decimalsExpected?: number): number | null =>
  text.trim() ? Number(digitsOf(text, language, decimalsExpected) ?? NaN) : null;

/** Writes a number for a field, such as "1250,75". Thousands aren't grouped, so that the user can easily edit it. */
export const writeNumber = (value: number, language: Language): string =>
  String(value).replace('.', decimalSign(language));

/**
 * Rewrites a typed number to show how it was understood, with the decimals that were typed. Only three decimals lose their zeros,
 * because "1.250" would still look like 1250. Other texts stay as they are.
 */
export function rewriteNumber(text: string, language: Language, decimalsExpected?: number): string {
  const digits = digitsOf(text, language, decimalsExpected);
  if (!digits) return text;
  const decimals = digits.length - digits.indexOf('.') - 1;
  if (decimals === 3) return writeNumber(Number(digits), language);
  return Number(digits).toFixed(decimals).replace('.', decimalSign(language));
}
