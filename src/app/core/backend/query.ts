/** One condition of a `$filter`; null if it should be left out. */
export type Clause = string | null;
export type When = (value: unknown) => boolean;

/** Whether something is selected. The empty option of a select has the value "null", as text. */
export const chosen: When = (value) => value !== undefined && value !== null && value !== '' && value !== 'null';
export const given: When = (value) => value !== undefined && value !== null && value !== '';

/**
 * A text in quotes, for conditions and entity keys. Only this function and `plain` may put values into a query: they escape
 * quotes and everything else that could end the value or the query.
 */
export const quoted = (value: unknown): string => `'${encodeURIComponent(String(value).replace(/'/g, "''"))}'`;

/**
 * An id, number, date or boolean, as it stands in a condition or key without quotes. Any other value is quoted, so that it
 * can't change the condition.
 */
export const plain = (value: unknown): string =>
  /^[\w.:+-]+$/.test(String(value)) ? String(value).replace(/\+/g, '%2B') : quoted(value);

export const text = (name: string, value: unknown, when: When = chosen): Clause =>
  when(value) ? `${name} eq ${quoted(value)}` : null;

export const bare = (name: string, value: unknown, when: When = chosen): Clause =>
  when(value) ? `${name} eq ${plain(value)}` : null;

/** Condition that leaves out deactivated records. */
export const ACTIVE = 'IsActive eq true';

/** One condition for each value. */
export const each = (one: typeof text, name: string, values: readonly unknown[] | null | undefined): Clause[] =>
  (values ?? []).map((value) => one(name, value));

/**
 * Condition that a field contains a text. Blanks alone give no condition, and "%" is removed, because the backend treats it as
 * a wildcard.
 */
export const contains = (name: string, value: string | null | undefined): Clause =>
  value?.trim() ? `contains(${name},${quoted(value.replace(/%/g, ''))})` : null;

/**
 * Like `contains`, but also finds the text when the stored one differs in case, provided that it was typed all in capitals or
 * all in small letters.
 */
export const containsAnyCase = (name: string, value: string | null | undefined): Clause =>
  either([name, `toupper(${name})`, `tolower(${name})`].map((field) => contains(field, value)));

/** When to put brackets around conditions joined by "or". With "never", no other condition may stand beside them. */
export type Brackets = 'around several' | 'always' | 'never';

/** Joins conditions by "or". */
export function either(all: readonly Clause[], brackets: Brackets = 'around several'): Clause {
  const tests = all.filter((test) => test !== null);
  if (!tests.length) return null;
  const joined = tests.join(' or ');
  return brackets === 'always' || (brackets === 'around several' && tests.length > 1) ? `(${joined})` : joined;
}

/**
 * Condition that a field equals one of several values. For ids, which go without quotes: `anyOf('Type_ID', ids, { as: bare })`.
 */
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

/** The `$filter` option; empty if no condition is left. */
export function filter(...all: (Clause | Clause[])[]): string[] {
  const conditions = clauses(...all);
  return conditions ? [`$filter=${conditions}`] : [];
}

/** The `$orderby` option; empty without a field. The direction applies to each field. */
export function orderBy(
  fields: string | readonly string[] | null | undefined,
  order?: 'asc' | 'desc' | null,
): string[] {
  const terms = [fields || []].flat().map((field) => (order ? `${field} ${order}` : field));
  return terms.length ? [`$orderby=${terms.join(',')}`] : [];
}

/** The `$top` option; empty without a number. */
export const top = (rows: number | string | null | undefined): string[] => (given(rows) ? [`$top=${plain(rows)}`] : []);

export const buildParams = (options: readonly string[]): string => options.join('&');
