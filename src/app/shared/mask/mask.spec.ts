import { expect, it } from 'vitest';
import { anyPhoneMask, cellPhoneMask, conform, fits, hoursMask, isHours, Mask, partsFor, phoneMask } from './mask';

const days = (text: string) => [/[0-3]/, text.startsWith('0') ? /[5-9]/ : text.startsWith('3') ? /0/ : /\d/];

it.each<[string, Mask, string]>([
  ['1', anyPhoneMask, '(1'],
  ['1134567890', anyPhoneMask, '(11) 3456-7890'],
  ['(11) 3456-78901', anyPhoneMask, '(11) 34567-8901'],
  ['(11) ', anyPhoneMask, '(11'],
  ['011a3', anyPhoneMask, '(11) 3'],
  ['930', hoursMask(), '9:30'],
  ['9:305', hoursMask(), '93:05'],
  ['(11) 9345-67890', phoneMask, '11934567890'],
  ['(55) 11955-50010', anyPhoneMask, '551195550010'],
  ['5511955500101', anyPhoneMask, '5511955500101'],
  ['011 95550-0101', anyPhoneMask, '011 95550-0101'],
  ['(11) 5550-0101 / 5550-0102', phoneMask, '(11) 5550-0101 / 5550-0102'],
  ['1193456789', cellPhoneMask, '(11) 93456-789'],
  ['12345', hoursMask(3), '123:45'],
  ['10.30', hoursMask(), '10:30'],
  ['10,5', hoursMask(), '10,5'],
  ['+55 11 95550-0101', anyPhoneMask, '+55 11 95550-0101'],
  ['+57 (300) 1234567', phoneMask, '+57 (300) 1234567'],
  ['03', days, '0'],
  ['31', days, '3'],
  ['45', days, ''],
  ['29', days, '29'],
])('"%s" becomes by its mask "%s"', (typed, mask, shown) => expect(conform(typed, partsFor(mask, typed))).toBe(shown));

it.each([
  ['', true],
  ['11 34567890', true],
  ['+57 300 123456', true],
  ['0055 11 34567-8901', true],
  ['11 34567-890 x', false],
  ['ask Ana', false],
])('the phone number "%s" fits: %s', (text, yes) => expect(fits(text, partsFor(anyPhoneMask, text))).toBe(yes));

it.each([
  ['1630', 2, '16:30', true],
  ['0800', 2, '08:00', true],
  ['930', 2, '9:30', true],
  ['16305', 2, '16:30', true],
  ['12700', 3, '127:00', true],
  ['175', 3, '1:75', false],
  ['1h6', 2, '16', false],
] as const)('the keys %s with %i places for hours give "%s", finished: %s', (keys, places, shown, finished) => {
  const typed = [...keys].reduce((text, key) => conform(text + key, partsFor(hoursMask(places), text + key)), '');
  expect([typed, isHours(typed)]).toEqual([shown, finished]);
});
