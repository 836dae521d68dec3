import { expect, it } from 'vitest';
import { safeLink, signsIn } from './page';

it.each([
  ['#/login?Transaction=VG9rZW4=', true],
  ['https://portal.example.com/#/login?type=A&Transaction=VG9rZW4=', true],
  ['/#/?%54ransaction=VG9rZW4=', true],
  ['/#/(primary:login)?\nTrans\taction', true],
  ['/#/login(a%zz:)?%54ransaction=VG9rZW4=', true],
  ['/#/app/6e1962e3?Mode=Transaction', false],
  ['https://bank.example.com/?Transaction=7', false],
  ['https://[', false],
])('%s signs in whoever opens it: %s', (address, entry) => {
  expect(signsIn(address)).toBe(entry);
  expect(!!safeLink(address)).toBe(!entry && address.startsWith('https://'));
});
