/*
 * Checks both directions of the conversion between base64 and hexadecimal over all 256 byte
 * values, and which heads are cut off before decoding.
 */
import { expect, it } from 'vitest';
import { fileBytes, toHexadecimal } from './file-content';

const bytes = Uint8Array.from({ length: 256 }, (_, i) => i);
const base64 = btoa(String.fromCharCode(...bytes));

it('gives each byte of a file in hexadecimal, and takes it back', () => {
  // The bytes are 0, 255 and 10, so leading zeros must be kept.
  expect(toHexadecimal('AP8K')).toBe('00FF0A');
  expect(fileBytes(toHexadecimal(base64), true)).toEqual(bytes);
  expect(toHexadecimal('')).toBe('');
});

it.each(['', 'data:text/plain;base64,', 'base64,', 'data:application/pdf;base64', 'dataapplication/pdfbase64'])(
  'reads what follows the head "%s"',
  (head) => expect(fileBytes(head + base64)).toEqual(bytes),
);

// 408 characters give 408 / 4 * 3 = 306 bytes; a cut after "base64" would leave far fewer.
it('takes "base64" in the middle of a file for content', () =>
  expect(fileBytes(`${'AAAA'.repeat(100)}base64AA`).length).toBe(306));
