import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import * as dates from './dates';

describe('dates for the backend', () => {
  let zone: string | undefined;
  beforeEach(() => (zone = process.env['TZ']));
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

  it('compares ranges by calendar day and leaves out absent dates', () => {
    expect(dates.lateFrom(new Date(2024, 0, 5, 18), new Date(2024, 0, 5))).toBe(false);
    expect(dates.lateFrom(new Date(2024, 0, 6), new Date(2024, 0, 5, 18))).toBe(true);
    expect(dates.formatDateFilterDayBegin(null)).toBe('');
  });
});
