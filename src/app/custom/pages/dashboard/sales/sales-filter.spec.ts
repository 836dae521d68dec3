/*
 * Checks how the filter panel behaves while its fields load one after another from a fake backend.
 * Years depend on the calendar and periods on the year, so each test has to answer the requests in
 * that order: calendars, default value, years, periods. What is entered between two answers
 * decides what is tested.
 */
import { expect, it } from 'vitest';
import { injectScreen } from '@core/screen/screen';
import { fakeBackend } from '@core/backend/testing-backend';
import { fixedOptions } from '@forms/option-list';
import { DashboardSearch } from '../parts/dashboard-search';
import { salesFilterPanel } from './sales-filter';
import { SalesFilter } from './sales-reads';

const backend = fakeBackend();

it('starts no search of its own after the user has searched while the periods were loading', async () => {
  const searched: SalesFilter[] = [];
  const { panel } = backend.create(() => {
    const screen = injectScreen();
    const search = new DashboardSearch(screen, async (asked: SalesFilter) => searched.push(asked));
    return salesFilterPanel(screen, search, { firstYear: 'clock', begins: 'with periods', units: fixedOptions({}) });
  });
  await backend.answer('C_Calendar', { value: [{ C_Calendar_ID: 1 }] });
  await backend.answer('AppDefaultValues', { value: [{ Value: '1' }] });
  await backend.answer('C_Year', { value: [{ C_Year_ID: 20, FiscalYear: String(new Date().getFullYear()) }] });
  panel.search();
  // Entered after the search on purpose: a second search, started by the arriving periods, would
  // be recorded with ['7'] beside the expected empty list.
  panel.form.enter('units', ['7']);
  await backend.answer('C_Period', { value: [{ C_Period_ID: 201 }] });
  expect(searched.map(({ units }) => units)).toEqual([[]]);
});

it('brings year and periods back with their calendar', async () => {
  const { panel } = backend.create(() => {
    const screen = injectScreen();
    const search = new DashboardSearch(screen, async () => undefined);
    return salesFilterPanel(screen, search, { firstYear: 'clock', begins: 'with periods', units: fixedOptions({}) });
  });
  // The second entry is the current year, which the panel chooses first. With ids from 10 on that
  // is 11, so the first periods answered belong to year 11.
  const years = (first: number) => [
    { C_Year_ID: first, FiscalYear: '2020' },
    { C_Year_ID: first + 1, FiscalYear: String(new Date().getFullYear()) },
  ];
  const { form } = panel;
  await backend.answer('C_Calendar', { value: [{ C_Calendar_ID: 1 }, { C_Calendar_ID: 2 }] });
  await backend.answer('AppDefaultValues', { value: [{ Value: '1' }] });
  await backend.answer('C_Year', { value: years(10) });
  await backend.answer('C_Period', { value: [{ C_Period_ID: 111 }] });
  form.enter('year', '10');
  await backend.answer('C_Period', { value: [{ C_Period_ID: 101 }, { C_Period_ID: 102 }] });
  form.enter('periods', ['101']);
  form.enter('calendar', '2');
  await backend.answer('C_Year', { value: years(20) });
  await backend.answer('C_Period', { value: [{ C_Period_ID: 211 }] });
  // Calendar 2 hasn't been used before, so it starts with its own current year, 21, and without
  // periods.
  expect(form.values()).toMatchObject({ calendar: '2', year: '21', periods: [] });
  form.enter('calendar', '1');
  await backend.answer('C_Year', { value: years(10) });
  await backend.answer('C_Period', { value: [{ C_Period_ID: 101 }, { C_Period_ID: 102 }] });
  // The earlier choice wins over the current year: 10 and not 11, with period 101 chosen again
  // once the periods are loaded.
  expect(form.values()).toMatchObject({ calendar: '1', year: '10', periods: ['101'] });
});
