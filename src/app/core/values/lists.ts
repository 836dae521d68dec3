/** Sorts a list in place by one field: by less and greater, or as numbers, also where these come as texts. */
export function sortArray<T>(list: T[], key: keyof T, { numeric = false, descending = false } = {}): T[] {
  const compare = numeric
    ? (a: T, b: T) => Number(a[key]) - Number(b[key])
    : (a: T, b: T) => (a[key] < b[key] ? -1 : a[key] > b[key] ? 1 : 0);
  return list.sort((a, b) => (descending ? compare(b, a) : compare(a, b)));
}

/** Texts with something between them: `joined(' - ', code, name)`. One that the backend has left empty takes the separator with it. */
export const joined = (separator: string, ...texts: (string | number | null | undefined)[]): string =>
  texts.filter((text) => (text ?? '') !== '').join(separator);

/** A copy, as JSON carries it, in which every run of blanks inside a text is one blank. Line breaks and tabs stay. */
export function removeExtraWhiteSpaces<T>(value: T): T {
  const shorten = (_: string, entry: unknown) =>
    typeof entry === 'string' ? entry.replace(/[^\S\r\n\t\f\v]+/g, ' ') : entry;
  return JSON.parse(JSON.stringify(value), shorten);
}
