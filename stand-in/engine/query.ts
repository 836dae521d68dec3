/*
 * Turns the query text of an address into a `Query`. `readOptions` splits and decodes the text,
 * then `parseQuery` reads each option by its name. For `$expand` it calls itself on the options in
 * brackets, which are already decoded by then. Input that can't be read is refused instead of
 * replaced by a default.
 */
import { type Condition, parseFilter } from './filter';
import { badQuery } from './refusals';

/**
 * A `top` of null means that `$top` wasn't given, and an empty `select` means all fields. The
 * first column in `order` counts most.
 */
export interface Query {
  filter: Condition | null;
  order: { field: string; descending: boolean }[];
  top: number | null;
  skip: number;
  count: boolean;
  select: string[];
  expand: { name: string; query: Query }[];
}

/** Decodes the query of an address into its options, such as { $filter: "Name eq 'A&B'", $top: "10" }. */
export function readOptions(text: string): Record<string, string> {
  const options: Record<string, string> = {};
  // The text is split before it is decoded, so an "&" written as %26 stays part of its value. In
  // the same way, plus signs become spaces first, and %2B remains a plus.
  for (const part of text.split('&').filter(Boolean)) {
    const [name, value] = splitOnce(part.replaceAll('+', ' '), '=').map(decoded);
    if (name in options) throw badQuery(`The option "${name}" is given twice.`);
    options[name] = value;
  }
  return options;
}

export function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    throw badQuery(`"${text}" isn't percent-encoded correctly.`);
  }
}

function splitOnce(text: string, sign: string): [string, string] {
  const at = text.indexOf(sign);
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 1)];
}

export function parseQuery(options: Record<string, string>): Query {
  const query: Query = { filter: null, order: [], top: null, skip: 0, count: false, select: [], expand: [] };
  for (const [name, text] of Object.entries(options)) {
    const value = text.trim();
    // An option without a value counts as not given, but its name must still be known. Options
    // with a value are checked by the `switch` in `readOption`, so a new option belongs in both
    // places.
    if (value) readOption(query, name, value);
    else if (!known.has(name)) throw unknownOption(name);
  }
  return query;
}

const known = new Set(['$filter', '$orderby', '$top', '$skip', '$count', '$select', '$expand']);
const unknownOption = (name: string) => badQuery(`The option "${name}" isn't known.`);

function readOption(query: Query, name: string, value: string) {
  switch (name) {
    case '$filter':
      query.filter = parseFilter(value);
      break;
    case '$orderby':
      query.order = readOrder(value);
      break;
    case '$top':
      query.top = wholeNumber(name, value);
      break;
    case '$skip':
      query.skip = wholeNumber(name, value);
      break;
    case '$count':
      query.count = value === 'true';
      break;
    case '$select':
      query.select = split(value, ',');
      break;
    case '$expand':
      query.expand = split(value, ',').map(readExpand);
      break;
    default:
      throw unknownOption(name);
  }
}

/** Parses an order such as "Name, Created desc". */
export function readOrder(value: string): Query['order'] {
  return split(value, ',').map((text) => {
    const [field, direction = 'asc', more] = text.split(/\s+/);
    if (more || !/^(asc|desc)$/i.test(direction)) throw badQuery(`Can't order by "${text}".`);
    return { field, descending: direction.toLowerCase() === 'desc' };
  });
}

function wholeNumber(name: string, value: string): number {
  // `Number` alone would also accept "-1", "1.5" and "1e3".
  if (!/^\d+$/.test(value)) throw badQuery(`"${name}" needs a whole number, not "${value}".`);
  return Number(value);
}

/**
 * Parses an entry of `$expand`, such as `Name($select=A,B;$expand=C)`. The options in the brackets are a query of their own.
 */
function readExpand(text: string) {
  const match = /^([^()\s]+)\s*(?:\((.*)\))?$/s.exec(text);
  if (!match) throw badQuery(`Can't expand "${text}".`);
  // Inner options are separated by semicolons because commas already separate the entries:
  // "$select=A,B;$expand=C" gives `$select` with "A,B" and `$expand` with "C".
  const inner = split(match[2] ?? '', ';').map((part) => splitOnce(part, '='));
  return { name: match[1], query: parseQuery(Object.fromEntries(inner)) };
}

/** Splits a text at a separator, but not inside brackets or quotes. */
function split(text: string, sign: string): string[] {
  const parts = [''];
  let depth = 0;
  let quoted = false;
  for (const char of text) {
    // A doubled quote, as in 'D''Ávila', switches twice and so leaves the state as it was.
    if (char === "'") quoted = !quoted;
    else if (!quoted && char === '(') depth++;
    else if (!quoted && char === ')') depth--;
    // With a comma as the sign, "A,B($select=C,D)" gives "A" and "B($select=C,D)", because the
    // second comma is at depth 1.
    if (char === sign && !quoted && depth === 0) parts.push('');
    else parts[parts.length - 1] += char;
  }
  return parts.map((part) => part.trim()).filter(Boolean);
}
