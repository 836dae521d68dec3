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

/** The condition that leaves out records which were taken out of use. */
export const ACTIVE = 'IsActive eq true';

/** One condition for each of several values. */
export const each = (one: typeof text, name: string, values: readonly unknown[] | null | undefined): Clause[] =>
  (values ?? []).map((value) => one(name, value));

/** A search for part of a text. Blanks alone search nothing; "%" is taken out, since the backend reads it as "anything". */
export const contains = (name: string, value: string | null | undefined): Clause =>
  value?.trim() ? `contains(${name},${quoted(value.replace(/%/g, ''))})` : null;

/** As `contains`, and also finds what was typed all in capitals or all in small letters. */
export const containsAnyCase = (name: string, value: string | null | undefined): Clause =>
  either([name, `toupper(${name})`, `tolower(${name})`].map((field) => contains(field, value)));

/** When brackets stand around conditions joined by "or". Without them no other condition may stand beside these. */
export type Brackets = 'around several' | 'always' | 'never';

/** Conditions of which one is enough. */
export function either(all: readonly Clause[], brackets: Brackets = 'around several'): Clause {
  const tests = all.filter((test) => test !== null);
  if (!tests.length) return null;
  const joined = tests.join(' or ');
  return brackets === 'always' || (brackets === 'around several' && tests.length > 1) ? `(${joined})` : joined;
}

/** One condition that any of the values meets; ids go without quotes: `anyOf('Type_ID', ids, { as: bare })`. */
export const anyOf = (
  name: string,
  values: readonly unknown[] | null | undefined,
  { as = text, brackets }: { as?: typeof text; brackets?: Brackets } = {},
): Clause => either(each(as, name, values), brackets);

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

/** The `$orderby` option, or nothing without a field. Each of several fields gets the direction. */
export function orderBy(
  fields: string | readonly string[] | null | undefined,
  order?: 'asc' | 'desc' | null,
): string[] {
  const terms = [fields || []].flat().map((field) => (order ? `${field} ${order}` : field));
  return terms.length ? [`$orderby=${terms.join(',')}`] : [];
}

/** The `$top` option, or nothing without a number. */
export const top = (rows: number | string | null | undefined): string[] => (given(rows) ? [`$top=${plain(rows)}`] : []);

export const buildParams = (options: readonly string[]): string => options.join('&');
