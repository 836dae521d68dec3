import { expect, it } from 'vitest';
import { anyPhoneMask, cellPhoneMask, hoursMask, isHours, Mask, phoneMask, whileTyping } from './mask';

/** Types at the end of a text, where "<" stands for Backspace. */
const type = (mask: Mask, start: string, keys: string): string =>
  [...keys].reduce((text, key) => whileTyping(mask, text, key === '<' ? text.slice(0, -1) : text + key), start);

// Each row: the text that the keys are added to, the keys, what the field shows, and what it shows after it was left.
it.each<[Mask, string, string, string, string?]>([
  [hoursMask, '', '130', '1:30'],
  [hoursMask, '', '1630', '16:30'],
  [hoursMask, '', '12700', '127:00'],
  [hoursMask, '', '10:5', '10:5'],
  [hoursMask, '', '10:50', '10:50'],
  [hoursMask, '', '120:00', '120:00'],
  [hoursMask, '', '10,5', '10,5'],
  [hoursMask, '', '10,50', '10,50'],
  [hoursMask, '', '1h6', '1h6'],
  [hoursMask, '', '-1230', '-12:30'],
  [hoursMask, '120:00', '<', '120:0'],
  [hoursMask, '120:00', '<5', '120:05'],
  [hoursMask, '12:30', '<<<', '12'],
  // A digit too many, taken back.
  [hoursMask, '09:30', '7<', '0930', '09:30'],
  // The minutes of "10:00" were selected, and 5 typed over them.
  [hoursMask, '10:5', '', '10:5'],
  // The colon of "1:30" was deleted.
  [hoursMask, '130', '', '130', '1:30'],
  [anyPhoneMask, '', '1', '(1'],
  [anyPhoneMask, '', '1134567890', '(11) 3456-7890'],
  [anyPhoneMask, '', '11934567890', '(11) 93456-7890'],
  [anyPhoneMask, '', '551195550010', '551195550010'],
  [anyPhoneMask, '(11) 93456-7890', '<2', '(11) 93456-7892'],
  [anyPhoneMask, '', '(11) 3456-7890', '(11) 3456-7890'],
  [phoneMask, '', '11934567890', '11934567890'],
  [phoneMask, '', '(11) 93456-7890', '(11) 93456-7890'],
  [phoneMask, '(11) ', '<<', '(11'],
  [phoneMask, '(11', '<<', ''],
  [phoneMask, '', '(', '(', ''],
  [phoneMask, '', '(11', '(11'],
  [cellPhoneMask, '', '1193456789', '(11) 93456-789'],
  [anyPhoneMask, '11 95550-0101', '', '11 95550-0101', '(11) 95550-0101'],
  ...['+57 (300) 1234567', '0055 11 95550-0101', '011 95550-0101', '(11) 5550-0101 / 0102', '3456-7890', 'ask Ana'].map(
    (text): [Mask, string, string, string] => [anyPhoneMask, text, '', text],
  ),
])('%o: "%s" and the keys "%s" show "%s"', (mask, start, keys, shown, left = shown) => {
  const typed = type(mask, start, keys);
  expect([typed, mask(typed)]).toEqual([shown, left]);
});

it.each([
  ['1:30', true],
  ['127:00', true],
  ['1:75', false],
  ['10:5', false],
  ['8', false],
])('"%s" is complete: %s', (text, yes) => expect(isHours(text)).toBe(yes));
