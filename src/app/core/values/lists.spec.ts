/*
 * Checks that joining skips null, undefined and empty texts but keeps the number 0.
 */
import { expect, it } from 'vitest';
import { joined } from './lists';

it.each([
  [['UN02.001', 'South'], 'UN02.001 - South'],
  [['UN02.001', null], 'UN02.001'],
  [[undefined, ''], ''],
  [[0, 'None'], '0 - None'],
])('%o reads "%s"', (texts, text) => expect(joined(' - ', ...texts)).toBe(text));
