import { expect, it } from 'vitest';
import { conform, fits, hoursMask, Mask, partsFor, phoneMask } from './mask';

const days = (text: string) => [/[0-3]/, text.startsWith('0') ? /[5-9]/ : text.startsWith('3') ? /0/ : /\d/];

it.each<[string, Mask, string]>([
  ['1', phoneMask, '(1'],
  ['1134567890', phoneMask, '(11) 3456-7890'],
  ['(11) 3456-78901', phoneMask, '(11) 34567-8901'],
  ['(11) ', phoneMask, '(11'],
  ['011a3', phoneMask, '(11) 3'],
  ['930', hoursMask(), '9:30'],
  ['9:305', hoursMask(), '93:05'],
  ['9:80', hoursMask(), '9:0'],
  ['12345', hoursMask(3), '123:45'],
  ['03', days, '0'],
  ['31', days, '3'],
  ['45', days, ''],
  ['29', days, '29'],
])('"%s" becomes by its mask "%s"', (typed, mask, shown) => expect(conform(typed, partsFor(mask, typed))).toBe(shown));

it.each([
  ['', true],
  ['11 34567890', true],
  ['+55 11 34567-8901', false],
  ['ask Ana', false],
])('the stored phone number "%s" fits: %s', (text, yes) => expect(fits(text, phoneMask)).toBe(yes));
