import { expect, it } from 'vitest';
import { formatDecimalComma, formatFixed, formatGrouped, formatWithComma } from './numbers';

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
