/*
 * Checks the strings exchanged with the backend while the process runs in different time zones.
 * Each case must set the zone before it builds a `Date` from local parts, because those parts are
 * converted under the zone of that moment.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import * as dates from './dates';

describe('dates for the backend', () => {
  let zone: string | undefined;
  beforeEach(() => (zone = process.env['TZ']));
  // Assigning undefined to an environment variable would store the text "undefined", so a zone
  // that was unset becomes UTC.
  afterEach(() => (process.env['TZ'] = zone ?? 'UTC'));

  it.each([
    ['America/Bogota', '2020-12-01T09:07:03-05:00', '2020-12-01T00:00:00-05:00'],
    ['Asia/Kolkata', '2020-12-01T09:07:03+05:30', '2020-12-01T00:00:00+05:30'],
    ['UTC', '2020-12-01T09:07:03-00:00', '2020-12-01T00:00:00-00:00'],
  ])('write the local clock in %s', (tz, zoned, begin) => {
    process.env['TZ'] = tz;
    const date = new Date(2020, 11, 1, 9, 7, 3);
    expect(dates.formatDateFilterWithZone(date)).toBe(zoned);
    expect(dates.formatDateFilterDayBeginWithZone(date)).toBe(begin);
    expect(dates.formatDateFilter(date)).toBe('2020-12-01T09:07:03Z');
    expect(dates.formatDateFilterDayEnd(date)).toBe('2020-12-01T23:59:59Z');
    expect(dates.formatDateFromService('2020-12-01T09:07:03Z')).toEqual(date);
  });

  it('keeps the day, and counts days, when the clocks change', () => {
    // Clocks change at midnight here. On 2018-11-04 the hour from 00:00 to 01:00 doesn't exist, so
    // the date shows 01:00, still on the same day.
    process.env['TZ'] = 'America/Sao_Paulo';
    const [back, forward] = ['2018-02-18', '2018-11-04'].map((day) => dates.formatDateFromService(`${day}T00:00:00Z`)!);
    expect([back, forward].map(dates.isoDay)).toEqual(['2018-02-18', '2018-11-04']);
    // Summer time ends in between, so 180 days and one hour pass; dividing the elapsed time itself
    // would give a fraction.
    expect(dates.daysBetween(new Date(2018, 1, 1), new Date(2018, 6, 31))).toBe(180);
  });

  it('closes the open end of a range', () => {
    vi.useFakeTimers({ now: new Date(2024, 4, 10, 9, 30) });
    const day = new Date(2024, 0, 5);
    const ranges = [
      dates.formatOpenRange(day, null),
      dates.formatOpenRange(null, day),
      dates.formatOpenRange(null, null),
    ];
    // Restored before the assertion, so that a failure can't leave the clock faked.
    vi.useRealTimers();
    expect(ranges).toEqual([
      { from: '2024-01-05T00:00:00Z', to: '2024-05-10T09:30:00Z' },
      { from: '1970-01-01T00:00:00Z', to: '2024-01-05T00:00:00Z' },
      null,
    ]);
  });

  it('compares ranges by calendar day and leaves out absent dates', () => {
    expect(dates.lateFrom(new Date(2024, 0, 5, 18), new Date(2024, 0, 5))).toBe(false);
    expect(dates.lateFrom(new Date(2024, 0, 6), new Date(2024, 0, 5, 18))).toBe(true);
    expect(dates.formatDateFilterDayBegin(null)).toBe('');
  });
});
