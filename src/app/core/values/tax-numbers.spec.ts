/*
 * Covers both validators with punctuation, plain digits and a number. Equal digits need their own
 * rule: for 111.111.111-11 both check digits come out as 1 and would fit.
 */
import { expect, it } from 'vitest';
import { validateCNPJ, validateCPF } from './tax-numbers';

it.each([
  [validateCPF, '529.982.247-25', true],
  [validateCPF, 52998224725, true],
  [validateCPF, '529.982.247-26', false],
  [validateCPF, '111.111.111-11', false],
  [validateCPF, '5299822472', false],
  [validateCPF, null, false],
  [validateCNPJ, '11.222.333/0001-81', true],
  [validateCNPJ, '11222333000182', false],
  [validateCNPJ, '00000000000000', false],
])('%o of %s is %s', (validate, number, valid) => expect(validate(number)).toBe(valid));
