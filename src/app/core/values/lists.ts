/** Sorts a list in place: by less and greater for texts, by difference for numbers. */
export function sortArray<T>(list: T[], key: keyof T, asText = true, descending = false): T[] {
  const compare = asText
    ? (a: any, b: any) => (a[key] < b[key] ? -1 : a[key] > b[key] ? 1 : 0)
    : (a: any, b: any) => a[key] - b[key];
  return list.sort((a, b) => (descending ? compare(b, a) : compare(a, b)));
}

/** A copy in which every run of blanks inside a text is one blank. Line breaks and tabs stay. */
export function removeExtraWhiteSpaces<T>(value: T): T {
  if (typeof value === 'string') return value.replace(/ +/g, ' ') as T;
  if (Array.isArray(value)) return value.map(removeExtraWhiteSpaces) as T;
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(Object.entries(value).map(([name, entry]) => [name, removeExtraWhiteSpaces(entry)])) as T;
}
