import { Language } from '@core/texts/dictionaries';

// Figures that are written the same in every language. What is no finite number is written as nothing.

/** A figure of the backend, which may come as a text, also with a decimal comma; null when it is none. */
export function toNumber(value: unknown): number | null {
  const number = typeof value === 'string' ? Number.parseFloat(value.replace(',', '.')) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

/** What is no figure counts as nothing. */
export const sum = (values: readonly (number | string | null | undefined)[]): number =>
  values.reduce<number>((total, value) => total + (toNumber(value) ?? 0), 0);

/** Making a format takes far longer than using it, and a table asks for thousands of cells. */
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
  // What is rounded to zero has no sign.
  return formats
    .get(key)!
    .format(number)
    .replace(/^-(?=[0.]*$)/, '');
}

/** "1,234.5": thousands grouped, with a least and a most of decimals. */
export const formatGrouped = (value: unknown, { least = 0, most = 3 } = {}): string =>
  write(value, least, Math.max(least, most), true);

/** "1234.500": exactly so many decimals after a point. */
export const formatFixed = (value: unknown, decimals: number): string => write(value, decimals, decimals, false);

/** "1234,50": hours and costs, with two decimals after a comma. */
export const formatDecimalComma = (value: unknown): string => formatFixed(value, 2).replace('.', ',');

/** "7,5": the decimals that the figure has, after a comma. */
export const formatWithComma = (value: unknown): string => String(toNumber(value) ?? '').replace('.', ',');

// Numbers that people type and read in fields.

type Sign = '.' | ',';

const decimalSign = (language: Language): Sign => (language === 'en_US' ? '.' : ',');

/** An amount's whole part, which may stand in groups of three, and its decimals; no more digits than a number can hold. */
const forms: Record<Sign, RegExp> = {
  '.': /^([1-9]\d{0,2}(?:,\d{3}){1,4}|\d{0,15})(?:\.(\d{0,15}))?$/,
  ',': /^([1-9]\d{0,2}(?:\.\d{3}){1,4}|\d{0,15})(?:,(\d{0,15}))?$/,
};

/**
 * The digits of a typed number, with a point before its decimals; null for what is no number. The language decides only where
 * a text has two meanings: "1.250" is 1.25 in English and 1250 in the other languages.
 */
function digitsOf(text: string, language: Language): string | null {
  // People paste an amount with its currency, and with blanks between its groups.
  const [, minus, amount = ''] = /^([-\u2212]?)\s*(?:[A-Z]{0,3}\p{Sc}\s*)?([\d\s.,]+)$/u.exec(text.trim()) ?? [];
  const joined = amount.replace(/(?<=\d)\s(?=\d{3}(?!\d))/g, '');
  const decimal = decimalSign(language);
  const [, whole, decimals = ''] = forms[decimal].exec(joined) ?? forms[decimal === ',' ? '.' : ','].exec(joined) ?? [];
  return whole || decimals ? `${minus && '-'}${whole.replace(/\D/g, '') || 0}.${decimals}` : null;
}

/** What somebody has typed as a number, with a decimal comma or point; null for an empty text, NaN for what is no number. */
export const readNumber = (text: string, language: Language): number | null =>
  text.trim() ? Number(digitsOf(text, language) ?? NaN) : null;

/** A number as it stands in a field: "1250,75", without groups, so that it can be corrected in the middle. */
export const writeNumber = (value: number, language: Language): string =>
  String(value).replace('.', decimalSign(language));

/** A typed number as it was understood, with the decimals that were typed; any other text as it is. */
export function rewriteNumber(text: string, language: Language): string {
  const digits = digitsOf(text, language);
  if (!digits) return text;
  const decimals = digits.length - digits.indexOf('.') - 1;
  return Number(digits).toFixed(decimals).replace('.', decimalSign(language));
}
