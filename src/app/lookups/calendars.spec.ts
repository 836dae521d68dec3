/*
 * Checks the queries for years and periods, the cut of the current year's periods at this month,
 * and the way the year field drives the period list. The last test plays the backend by hand, so
 * each answer must be given in the order in which the requests arise.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it } from 'vitest';
import { AppEnvService } from '@core/environment/app-env.service';
import { injectScreen } from '@core/screen/screen';
import { getPeriods, getYears, MONTHS, untilNow, yearAndPeriod } from './calendars';
import { textOf } from '@core/backend/testing';

const active = '$filter=IsActive eq true and';

it.each([
  [getYears(MONTHS), `C_Year?${active} C_Calendar_ID eq 1000000&$select=C_Year_ID,FiscalYear&$orderby=FiscalYear`],
  [getPeriods('7'), `C_Period?${active} C_Year_ID eq 7&$select=C_Period_ID,Name&$orderby=C_Period_ID`],
  [getPeriods(7, 'PeriodNo asc'), `C_Period?${active} C_Year_ID eq 7&$select=C_Period_ID,Name&$orderby=PeriodNo asc`],
])('%o', (read, expected) => expect(textOf(read)).toBe(expected));

it.each([
  ['2024', new Date(2024, 0, 5), ['Jan 2024']],
  ['2024', new Date(2024, 1, 5), ['Jan 2024', 'Feb 2024']],
  ['2023', new Date(2024, 0, 5), ['Jan 2024', 'Feb 2024', 'Mar 2024']],
  [undefined, new Date(2024, 0, 5), ['Jan 2024', 'Feb 2024', 'Mar 2024']],
])('offers the periods of %s that have begun on %s', (year, today, expected) => {
  // The ids run backwards, so the expected order also proves the sorting. It must come before the
  // cut: for January 2024, `slice(0, 1)` has to keep id 8. The extra spaces in the names must
  // shrink to one.
  const periods = [10, 9, 8].map((C_Period_ID) => ({
    C_Period_ID,
    Name: `${'Jan Feb Mar'.split(' ')[C_Period_ID - 8]}   2024`,
  }));
  expect(untilNow(periods, year, today).map(({ Name }) => Name)).toEqual(expected);
});

it('loads the periods of the only year by itself, and keeps both on Clear', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])] });
  TestBed.inject(AppEnvService).setConfiguration({ api_url: 'https://backend.example.com' });
  const backend = TestBed.inject(HttpTestingController);
  const answer = (entity: string, value: object[]) =>
    backend.expectOne(({ url }) => url.includes(`/${entity}?`)).flush({ value });

  const screen = TestBed.runInInjectionContext(() => injectScreen());
  const time = TestBed.runInInjectionContext(() => yearAndPeriod(screen));
  // This answer has a single row, which makes the year list request the periods of year 5. Before
  // it, there is no period request to answer.
  answer('C_Year', [{ C_Year_ID: 5, FiscalYear: '2020' }]);
  answer('C_Period', [{ C_Period_ID: 51, Name: 'Jan   2020' }]);
  expect(time.periods.rows()).toEqual([{ C_Period_ID: 51, Name: 'Jan 2020' }]);
  expect(time.cleared({ year: '5', period: '51' })).toEqual({ year: '5', period: '51' });

  const [year] = time.fields;
  expect(year.changed!({ year: '6', period: '51' })).toEqual({ period: null });
  // Without a year there is nothing to load, so loading must end although the backend never
  // answered. `match` still finds the cancelled request, as it was not flushed.
  year.changed!({ year: null, period: null });
  expect(time.periods.loading()).toBe(false);
  expect(backend.match(({ url }) => url.includes('C_Period'))[0].cancelled).toBe(true);
});
