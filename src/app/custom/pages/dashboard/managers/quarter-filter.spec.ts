/*
 * Checks how the quarter filter coordinates the two calendars, with a fake backend whose answers
 * the tests release one at a time. That makes it possible to change the year while a request is
 * still waiting.
 */
import { fakeBackend } from '@core/backend/testing-backend';
import { injectScreen } from '@core/screen/screen';
import { expect, it, vi } from 'vitest';
import { AskedQuarter, quarterFilterPanel } from './quarter-filter';

const backend = fakeBackend();

it('this year is proposed, and counts as no answer of the user', async () => {
  const search = { run: vi.fn(), clear: vi.fn(), loading: () => false };
  const { form } = backend.create(() => quarterFilterPanel(injectScreen(), search));
  // The year must come from the clock, since the panel proposes the one that equals the current
  // year.
  const value = [{ C_Year_ID: 7, FiscalYear: String(new Date().getFullYear()) }];
  for (const _ of ['months', 'quarters']) await backend.answer('C_Year', { value });
  expect([form.values().year, form.unsent(), backend.waiting()]).toEqual(['7', false, ['C_Period', 'C_Period']]);
});

it('the months of the searched year are awaited, also when another year is chosen meanwhile', async () => {
  const run = vi.fn<(asked: AskedQuarter) => void>();
  const panel = backend.create(() =>
    quarterFilterPanel(injectScreen(), { run, clear: () => undefined, loading: () => false }),
  );
  const periods = (first: number, count: number) =>
    backend.answer('C_Period', {
      value: Array.from({ length: count }, (_, i) => ({ C_Period_ID: first + i, Name: String(i) })),
    });
  // First the calendar of months, then that of quarters.
  for (const id of [100, 200]) {
    // The months' calendar gets the year ids 101 and 102, the quarters' calendar 201 and 202.
    const value = [2001, 2002].map((year) => ({ C_Year_ID: id + year - 2000, FiscalYear: String(year) }));
    await backend.answer('C_Year', { value });
  }
  panel.form.enter('year', '201');
  await periods(41, 4);
  panel.form.enter('period', '42');
  panel.search();
  const use = vi.fn();
  run.mock.calls[0][0].withMonths(use);
  panel.form.enter('year', '202');
  // Entering 201 requested the months of year 101, the same fiscal year 2001. Quarter 42 is the
  // second of 41 to 44, so it covers the fourth to sixth month, 304 to 306.
  const { url } = await periods(301, 12);
  expect(decodeURIComponent(url)).toContain('C_Year_ID eq 101');
  expect(use.mock.calls).toEqual([[{ from: 304, to: 306 }]]);
});
