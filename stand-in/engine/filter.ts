/*
 * Turns the text of a filter into a tree of conditions. `tokens` cuts the text into pieces, and
 * `parseFilter` reads them by recursive descent: its inner functions share the position `at`, and
 * each leaves it just behind what it has read. Text that can't be read is refused with an error
 * from `badQuery`. The tree isn't evaluated here; `namedValues` only gathers constants from it.
 */
import { badQuery } from './refusals';

export type Literal = string | number | boolean | null;
export type Operator = 'eq' | 'ne' | 'gt' | 'ge' | 'lt' | 'le';

export type Operand =
  | { kind: 'value'; value: Literal }
  | { kind: 'field'; name: string }
  | { kind: 'function'; name: string; args: Operand[] };

export type Condition =
  | { kind: 'and'; parts: Condition[] }
  | { kind: 'or'; parts: Condition[] }
  | { kind: 'not'; part: Condition }
  | { kind: 'compare'; left: Operand; operator: Operator; right: Operand };

interface Token {
  text: string;
  /**
   * Keeps a text such as 'and' or 'null' in quotes apart from the bare word, which has a meaning
   * of its own.
   */
  quoted: boolean;
}

const operators = new Set(['eq', 'ne', 'gt', 'ge', 'lt', 'le']);
/**
 * The number of arguments that each function takes, checked in `called`.
 */
const functions: Record<string, number> = {
  contains: 2,
  startswith: 2,
  endswith: 2,
  tolower: 1,
  toupper: 1,
  trim: 1,
  length: 1,
};

/**
 * Splits a filter or a key into its tokens: texts in quotes (where a quote inside is doubled), brackets, commas, equals signs
 * and words.
 */
export function tokens(text: string): Token[] {
  const found: Token[] = [];
  // The flag `y` makes each match start where the last one ended, so an unreadable character fails
  // instead of being skipped. `Name eq 'O''Neil'` gives Name, eq and the quoted text O'Neil.
  const pattern = /\s*(?:'((?:[^']|'')*)'|([(),=])|([^\s'(),=]+))/gy;
  // Blanks at the end are left out, because the pattern needs a token after blanks and would fail
  // on them.
  const end = text.trimEnd().length;
  while (pattern.lastIndex < end) {
    // Remembered for the message, since a failed match sets `lastIndex` back to 0.
    const at = pattern.lastIndex;
    const match = pattern.exec(text);
    if (!match) throw badQuery(`Can't read "${text.slice(at)}" in "${text}".`);
    const [, quoted, sign, word] = match;
    found.push({ text: quoted?.replaceAll("''", "'") ?? sign ?? word, quoted: quoted !== undefined });
  }
  return found;
}

export function literal({ text, quoted }: Token): Literal {
  if (quoted) return text;
  if (text === 'null') return null;
  if (text === 'true' || text === 'false') return text === 'true';
  // A number with a leading zero is a code, and one beyond 2^53 would lose digits. Both stay texts.
  return /^-?(0|[1-9]\d{0,14})(\.\d+)?$/.test(text) ? Number(text) : text;
}

/** Parses a `$filter`: comparisons and functions, combined with and, or, not and brackets. */
export function parseFilter(text: string): Condition {
  const list = tokens(text);
  let at = 0;
  const peek = () => list[at] as Token | undefined;
  const isWord = (word: string) => !peek()?.quoted && peek()?.text === word;
  const fail = () => badQuery(`Can't read the filter "${text}" near "${peek()?.text ?? 'its end'}".`);
  const expect = (sign: string) => {
    if (!isWord(sign)) throw fail();
    at++;
  };

  function joined(word: 'and' | 'or', part: () => Condition): Condition {
    const parts = [part()];
    while (isWord(word)) {
      at++;
      parts.push(part());
    }
    // A single part is returned as it is, so an "and" or "or" in the tree has at least two parts.
    return parts.length > 1 ? { kind: word, parts } : parts[0];
  }

  // Each part of an "or" is a whole chain of "and", which therefore binds tighter: `A eq 1 or B eq
  // 2 and C eq 3` means A, or both B and C.
  const either = (): Condition => joined('or', () => joined('and', single));

  function single(): Condition {
    if (isWord('not')) {
      at++;
      // Negates only the next condition: in `not A eq 1 and B eq 2`, the second comparison stays
      // as it is. Brackets extend its reach.
      return { kind: 'not', part: single() };
    }
    if (isWord('(')) {
      at++;
      const inner = either();
      expect(')');
      return inner;
    }
    return comparison();
  }

  function comparison(): Condition {
    const left = operand('field');
    const operator = peek();
    if (operator && !operator.quoted && operators.has(operator.text)) {
      at++;
      return { kind: 'compare', left, operator: operator.text as Operator, right: operand('value') };
    }
    // A function may stand alone, and `contains(Name,'x')` is then compared with true. A field
    // alone is refused.
    if (left.kind !== 'function') throw fail();
    return { kind: 'compare', left, operator: 'eq', right: { kind: 'value', value: true } };
  }

  // `word` says how to read a bare word: in `Status eq Open`, Status is a field and Open a text. A
  // quoted text is a value on either side, and a word before a bracket is a function.
  function operand(word: 'field' | 'value'): Operand {
    const token = peek();
    if (!token || (!token.quoted && /^(\(|\)|,|=|and|or)$/.test(token.text))) throw fail();
    at++;
    if (!token.quoted && isWord('(')) return called(token.text);
    if (word === 'value' || token.quoted) return { kind: 'value', value: literal(token) };
    return { kind: 'field', name: token.text };
  }

  function called(name: string): Operand {
    const count = functions[name];
    if (!count) throw badQuery(`The filter function "${name}" isn't known.`);
    expect('(');
    // The first argument may be a field or another function, as in `contains(tolower(Name),'x')`.
    // Bare words after it are values.
    const args = [operand('field')];
    while (isWord(',')) {
      at++;
      args.push(operand('value'));
    }
    expect(')');
    if (args.length !== count) throw badQuery(`The filter function "${name}" takes ${count} values.`);
    return { kind: 'function', name, args };
  }

  const condition = either();
  // Catches what is left after a complete condition, such as the bracket in `A eq 1)`.
  if (at < list.length) throw fail();
  return condition;
}

/**
 * Collects the values with which a filter compares each name, such as { Filter_Year: [2024], Status: ['A', 'B'] }. Areas that
 * compute their answer need them.
 */
export function namedValues(condition: Condition | null, found: Record<string, Literal[]> = {}) {
  if (!condition) return found;
  // Operators and "not" make no difference here: `Year ge 2020 and Year le 2024` gives { Year:
  // [2020, 2024] }. Comparisons of a function's result are passed over.
  if (condition.kind === 'and' || condition.kind === 'or') condition.parts.forEach((part) => namedValues(part, found));
  else if (condition.kind === 'not') namedValues(condition.part, found);
  else if (condition.left.kind === 'field' && condition.right.kind === 'value')
    (found[condition.left.name] ??= []).push(condition.right.value);
  return found;
}
