import type { Literal, Operator } from './filter';

const dated = /^\d{4}-\d{2}-\d{2}([T ]\d{2}:\d{2}|$)/;

/**
 * Compares two values for sorting; the result is negative if `a` comes first. Numbers, dates and texts are each compared as
 * such, and missing values come first.
 */
export function order(a: unknown, b: unknown): number {
  if (a === b) return 0;
  if (a === null || a === undefined) return b === null || b === undefined ? 0 : -1;
  if (b === null || b === undefined) return 1;
  if (typeof a === 'number' || typeof b === 'number') return Number(a) - Number(b);
  const [left, right] = [String(a), String(b)];
  if (dated.test(left) && dated.test(right)) return Date.parse(left) - Date.parse(right);
  return left < right ? -1 : left > right ? 1 : 0;
}

/**
 * Returns the end of a day that is given as a date or its midnight. Screens send the last day of a range like that, but mean
 * the whole day.
 */
const endOfDay = (value: Literal) =>
  typeof value === 'string' ? value.replace(/^(\d{4}-\d\d-\d\d)(T00:00:00Z)?$/, '$1T23:59:59.999Z') : value;

/**
 * Whether a comparison in a filter is true. It compares as the backend's database does: a flag stored as "Y" or "N" equals true
 * or false, and a missing value equals only null.
 */
export function holds(value: unknown, operator: Operator, wanted: Literal): boolean {
  const actual = typeof wanted === 'boolean' && (value === 'Y' || value === 'N') ? value === 'Y' : value;
  const known = actual !== null && actual !== undefined;
  if (wanted === null || !known) {
    const same = !known && wanted === null;
    return operator === 'eq' ? same : operator === 'ne' ? !same : false;
  }
  const result = order(actual, operator === 'le' ? endOfDay(wanted) : wanted);
  switch (operator) {
    case 'eq':
      return result === 0;
    case 'ne':
      return result !== 0;
    case 'gt':
      return result > 0;
    case 'ge':
      return result >= 0;
    case 'lt':
      return result < 0;
    case 'le':
      return result <= 0;
  }
}

export function evaluate(name: string, [first, second]: unknown[]): string | number | boolean {
  const text = String(first ?? '');
  const part = String(second ?? '');
  switch (name) {
    case 'contains':
      return text.includes(part);
    case 'startswith':
      return text.startsWith(part);
    case 'endswith':
      return text.endsWith(part);
    case 'tolower':
      return text.toLowerCase();
    case 'toupper':
      return text.toUpperCase();
    case 'length':
      return text.length;
    default:
      return text.trim();
  }
}
