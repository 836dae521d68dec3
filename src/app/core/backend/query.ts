/** One condition of a `$filter`; null when there is nothing to send. */
export type Clause = string | null;
export type When = (value: unknown) => boolean;

/** The empty entry of a select arrives as the text "null". */
export const chosen: When = (value) => value !== undefined && value !== null && value !== '' && value !== 'null';
export const given: When = (value) => value !== undefined && value !== null && value !== '';

/**
 * A text value between quotes, for conditions and for the keys of entities. Values enter a query only here and in
 * `plain`: quotes are doubled, and what could end the value or the query is percent-encoded.
 */
export const quoted = (value: unknown): string => `'${encodeURIComponent(String(value).replace(/'/g, "''"))}'`;

/** An id, number, date, true or false, as it stands in a key or a condition. Anything else is quoted, so that no value can change the condition. */
export const plain = (value: unknown): string =>
  /^[\w.:+-]+$/.test(String(value)) ? String(value).replace(/\+/g, '%2B') : quoted(value);

export const text = (name: string, value: unknown, when: When = chosen): Clause =>
  when(value) ? `${name} eq ${quoted(value)}` : null;

export const bare = (name: string, value: unknown, when: When = chosen): Clause =>
  when(value) ? `${name} eq ${plain(value)}` : null;

/** One condition for each of several values. */
export const each = (one: typeof text, name: string, values: readonly unknown[] | null | undefined): Clause[] =>
  (values ?? []).map((value) => one(name, value));

/** One condition that any of the values meets. */
export function anyOf(name: string, values: readonly unknown[] | null | undefined): Clause {
  const tests = each(text, name, values).filter((test) => test !== null);
  return tests.length > 1 ? `(${tests.join(' or ')})` : (tests[0] ?? null);
}

export const clauses = (...all: (Clause | Clause[])[]): string =>
  all
    .flat()
    .filter((clause) => clause !== null)
    .join(' and ');

/** The `$filter` option, or nothing when no condition is left. */
export function filter(...all: (Clause | Clause[])[]): string[] {
  const conditions = clauses(...all);
  return conditions ? [`$filter=${conditions}`] : [];
}

export const buildParams = (options: readonly string[]): string => options.join('&');
