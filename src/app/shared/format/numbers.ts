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
