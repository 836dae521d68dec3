/*
 * Tests how numbers are written for display and how typed ones are understood. Typed texts go
 * through `readNumber` and `rewriteNumber` together, so that the value and the text shown to the
 * user can't drift apart. They run in English and Portuguese, whose decimal signs differ. The last
 * test joins both directions: what `writeNumber` writes must be read back as the same number.
 */
import { expect, it } from 'vitest';
import {
  formatDecimalComma,
  formatFixed,
  formatGrouped,
  formatWithComma,
  readNumber,
  rewriteNumber,
  writeNumber,
} from './numbers';

// The five texts are in the order of the calls below. -0.0004 is rounded to zero in the first
// four, which drop the minus; `formatWithComma` doesn't round, so it keeps it.
it.each([
  [1234.5, ['1,234.5', '1,234.5', '1234.500', '1234,50', '1234,5']],
  ['12,5', ['12.5', '12.5', '12.500', '12,50', '12,5']],
  [-3, ['-3', '-3.0', '-3.000', '-3,00', '-3']],
  [-0.0004, ['0', '0.0', '0.000', '0,00', '-0,0004']],
  [0.1236, ['0.124', '0.12', '0.124', '0,12', '0,1236']],
  ...[null, '', 'n/a', Infinity].map((none): [unknown, string[]] => [none, ['', '', '', '', '']]),
])('%o is written as %o', (value, texts) =>
  expect([
    formatGrouped(value),
    formatGrouped(value, { least: 1, most: 2 }),
    formatFixed(value, 3),
    formatDecimalComma(value),
    formatWithComma(value),
  ]).toEqual(texts),
);

/**
 * Null marks a text that isn't understood: it is read as NaN and stays as it was typed.
 */
type Understood = [value: number, shown: string] | null;

// Each typed text, followed by its value and its rewritten form in English, then in Portuguese.
it.each<[string, Understood, Understood]>([
  ['12,50', [12.5, '12.50'], [12.5, '12,50']],
  ['12.50', [12.5, '12.50'], [12.5, '12,50']],
  ['1.250,75', [1250.75, '1250.75'], [1250.75, '1250,75']],
  ['1,250.75', [1250.75, '1250.75'], [1250.75, '1250,75']],
  ['1.250', [1.25, '1.25'], [1250, '1250']],
  ['1,250', [1250, '1250'], [1.25, '1,25']],
  ['01.250', [1.25, '1.25'], [1250, '1250']],
  ['01,000', [1000, '1000'], [1, '1']],
  ['1.250.000', [1250000, '1250000'], [1250000, '1250000']],
  ['1250.750', [1250.75, '1250.75'], [1250.75, '1250,75']],
  ['0,250', [0.25, '0.25'], [0.25, '0,25']],
  ['1 250 000,5', [1250000.5, '1250000.5'], [1250000.5, '1250000,5']],
  ['-R$\u00a01.250,75', [-1250.75, '-1250.75'], [-1250.75, '-1250,75']],
  [' 012, ', [12, '12'], [12, '12']],
  ['.5', [0.5, '0.5'], [0.5, '0,5']],
  ...['1.25,75', '1.250.75', '1,250,75', '12 50', '1e3', '12 h', '-', ',', '1-2', '0x1F', '1'.repeat(16)].map(
    (text): [string, null, null] => [text, null, null],
  ),
])('the typed number "%s" is %o in English and %o in Portuguese', (text, english, portuguese) =>
  (['en_US', 'pt_BR'] as const).forEach((language, at) => {
    const [value, shown] = [english, portuguese][at] ?? [NaN, text];
    expect([readNumber(text, language), rewriteNumber(text, language)]).toEqual([value, shown]);
  }),
);

// With 0 decimals expected, "1.250" is 1250 in English too, since the reading with three decimals
// is passed over. For "12.5" no reading fits the limit, so the first one is taken and the decimal
// survives. "0,345" can't be a grouped number, because a first group starts with 1 to 9, so it
// stays 0.345 despite the limit of 2.
it.each<[string, number, string, number]>([
  ['1.250', 0, '1250', 1250],
  ['01,250', 0, '1250', 1250],
  ['10000,00', 0, '10000.00', 10000],
  ['12.5', 0, '12.5', 12.5],
  ['12.345', 2, '12345', 12345],
  ['12,345', 2, '12345', 12345],
  ['12,34', 2, '12.34', 12.34],
  ['0,345', 2, '0.345', 0.345],
])('the text "%s", where %d decimals are expected, is %s in every language', (text, decimals, shown, value) =>
  (['en_US', 'pt_BR'] as const).forEach((language) =>
    expect([readNumber(text, language, decimals), rewriteNumber(text, language, decimals)]).toEqual([
      value,
      language === 'en_US' ? shown : shown.replace('.', ','),
    ]),
  ),
);

// The reading with the language's own decimal sign is tried first, and `writeNumber` uses that
// sign. So even 0.001, with three decimals, isn't mistaken for grouped thousands.
it.each([0, -2.5, 1.25, 1250.75, 0.001, 123456789.12])('the stored number %d is read back from its text', (value) =>
  (['en_US', 'pt_BR', 'es_CO'] as const).forEach((language) =>
    expect(readNumber(writeNumber(value, language), language)).toBe(value),
  ),
);
