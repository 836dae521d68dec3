/** Sorts a list in place: by less and greater for texts, by difference for numbers. */
export function sortArray<T>(list: T[], key: keyof T, asText = true, descending = false): T[] {
  const compare = asText
    ? (a: any, b: any) => (a[key] < b[key] ? -1 : a[key] > b[key] ? 1 : 0)
    : (a: any, b: any) => a[key] - b[key];
  return list.sort((a, b) => (descending ? compare(b, a) : compare(a, b)));
}

/** A copy, as JSON carries it, in which every run of blanks inside a text is one blank. Line breaks and tabs stay. */
export function removeExtraWhiteSpaces<T>(value: T): T {
  const shorten = (_: string, entry: unknown) =>
    typeof entry === 'string' ? entry.replace(/[^\S\r\n\t\f\v]+/g, ' ') : entry;
  return JSON.parse(JSON.stringify(value), shorten);
}
