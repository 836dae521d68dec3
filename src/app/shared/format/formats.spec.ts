/*
 * Fixes the exact texts that the format functions return for dates, durations, money and tax
 * numbers. The functions are called directly, without the pipes, so the language is a plain
 * argument. The test for today and yesterday sets a fake clock, because its result depends on the
 * current date.
 */
import { describe, expect, it, vi } from 'vitest';
import { formatDate, formatHours, formatMoney, formatTaxNumber } from './formats';

const words = { today: 'Today', yesterday: 'Yesterday' };

describe('formats', () => {
  // Each part brings its own separator in front, so a year alone is "/2024" and a time alone
  // starts with a blank.
  it.each([
    [{ date: true, year: true }, 'pt_BR', '09/03/2024'],
    [{ date: true, year: true, time: true, seconds: true }, 'en_US', '03/09/2024 07:05:00'],
    [{ year: true }, 'es_CO', '/2024'],
    [{ time: true }, 'en_US', ' 07:05'],
    [{}, 'en_US', ''],
  ] as const)('writes the parts %o of a date in %s', (parts, language, text) =>
    expect(formatDate('2024-03-09T07:05:00Z', parts, language, words)).toBe(text),
  );

  it('names today and yesterday by the local calendar, also on the first of a month', () => {
    // Half past midnight on 1 March, as months count from 0. 2024 is a leap year, so yesterday is
    // 29 February. The value from 1 February has the same day number but must not be named.
    vi.useFakeTimers({ now: new Date(2024, 2, 1, 0, 30) });
    const date = (value: string, named = true) =>
      formatDate(value, { date: true, year: true }, 'pt_BR', named ? words : undefined);
    expect([date('2024-03-01T23:00:00Z'), date('2024-02-29T10:00:00Z'), date('2024-02-01T10:00:00Z')]).toEqual([
      'Today',
      'Yesterday',
      '01/02/2024',
    ]);
    expect(date('2024-03-01T10:00:00Z', false)).toBe('01/03/2024');
    vi.useRealTimers();
  });

  it('shows what is no date as it is', () => expect(formatDate('31/02/24', { date: true }, 'pt_BR')).toBe('31/02/24'));

  // 1.2 hours are 4320 seconds, so 1 hour and 12 minutes. Hours don't wrap at 24, and a negative
  // duration is shown as zero.
  it.each([
    [1.5, '01:30:00'],
    [1.2, '01:12:00'],
    [12.75, '12:45:00'],
    ['150', '150:00:00'],
    [-2, '00:00:00'],
  ])('%s hours are %s', (hours, text) => expect(formatHours(hours)).toBe(text));

  // -0.001 is rounded to "0.00", which has no digit from 1 to 9, so the minus is dropped.
  it.each([
    [1234567.891, 'BRL', 'pt_BR', 'R$1.234.567,89'],
    [1234567.891, 'BRL', 'en_US', 'R$1,234,567.89'],
    // In a currency without decimals, the last two digits aren't cents.
    [1234567, 'CLP', 'es_CO', '$1.234.567'],
    ['-5.5', 'R$', 'pt_BR', '-R$5,50'],
    [-0.001, undefined, 'en_US', '$0.00'],
    [null, 'BRL', 'pt_BR', ''],
    ['', 'BRL', 'pt_BR', null],
    ['n/a', 'BRL', 'pt_BR', 'n/a'],
  ] as const)('%s %s in %s is %s', (value, code, language, text) =>
    expect(formatMoney(value, code, true, language)).toBe(text),
  );

  // Ten digits don't match the pattern for eleven, so that text comes back unchanged.
  it.each([
    ['11222333000181', 'cnpj', '11.222.333/0001-81'],
    ['52998224725', 'cpf', '529.982.247-25'],
    ['5299822472', 'cpf', '5299822472'],
    [null, 'cpf', null],
  ])('%s as %s is %s', (value, kind, text) => expect(formatTaxNumber(value, kind)).toBe(text));
});
