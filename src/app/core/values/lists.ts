/**
 * Sorts a list in place by a field, with `<` and `>`. With `numeric` the values are compared as numbers, even if they are
 * texts.
 */
export function sortArray<T>(list: T[], key: keyof T, { numeric = false, descending = false } = {}): T[] {
  const compare = numeric
    ? (a: T, b: T) => Number(a[key]) - Number(b[key])
    : (a: T, b: T) => (a[key] < b[key] ? -1 : a[key] > b[key] ? 1 : 0);
  return list.sort((a, b) => (descending ? compare(b, a) : compare(a, b)));
}

/** Joins texts with a separator: `joined(' - ', code, name)`. Empty texts are left out together with their separator. */
export const joined = (separator: string, ...texts: (string | number | null | undefined)[]): string =>
  texts.filter((text) => (text ?? '') !== '').join(separator);

/** Copies a value by way of JSON and reduces repeated blanks in its texts to one. Line breaks and tabs stay. */
export function removeExtraWhiteSpaces<T>(value: T): T {
  const shorten = (_: string, entry: unknown) =>
    typeof entry === 'string' ? entry.replace(/[^\S\r\n\t\f\v]+/g, ' ') : entry;
  return JSON.parse(JSON.stringify(value), shorten);
}
