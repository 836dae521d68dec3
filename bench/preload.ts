import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import { compareTimes, signIn, type Comparison, type Tools } from './tools';

export const name = 'Screens fetched in the background, compared with a portal that fetches none';

/**
 * If no new script comes for this many milliseconds, all have been loaded. The portal never waits that long between two
 * screens.
 */
const QUIET = 3000;
/** Delay of each script in milliseconds. It shows which scripts are requested only after another one has arrived. */
const DELAY = 300;

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  const visit = <T>(preloads: boolean, address: string, look: (page: Page) => Promise<T>, delay = 0) =>
    fresh(async (page) => {
      await signIn(page, portal, 'manager');
      if (!preloads) await page.addInitScript(() => void (window.requestIdleCallback = () => 0));
      if (delay) await page.route('**/*.js', (route) => void setTimeout(() => route.continue().catch(() => {}), delay));
      await page.goto(`${portal.url}/#${address}`, { waitUntil: 'commit' });
      return look(page);
    });

  const times: [number[], number[]] = [[], []];
  for (let round = 0; round < 7; round++) {
    times[0].push(await visit(true, ADDRESS.home, firstScreen));
    times[1].push(await visit(false, ADDRESS.home, firstScreen));
  }
  const all = await visit(true, ADDRESS.home, kilobytes);
  const needed = await visit(false, ADDRESS.home, kilobytes);
  const trips = (address: string) => visit(false, address, roundTrips, DELAY);
  return [
    compareTimes('time until the home screen', times[0], times[1], 1.1),
    { what: 'preloaded, and needed for home', unit: 'kB', portal: all - needed, other: needed, goal: { value: 600 } },
    {
      what: 'script round trips: a report, and home',
      unit: '',
      portal: await trips(ADDRESS.aging),
      other: await trips(ADDRESS.home),
      goal: { value: 7 },
    },
  ];
}

async function firstScreen(page: Page): Promise<number> {
  const shown = await page.waitForFunction(() => document.querySelector('main h1') && performance.now(), null, {
    polling: 'raf',
  });
  return (await shown.jsonValue())!;
}

const scripts = (page: Page) =>
  page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ name }) => name.endsWith('.js'))
      .map(({ startTime, responseEnd, encodedBodySize }) => ({ startTime, responseEnd, encodedBodySize })),
  );

/** Waits until no more scripts come, and returns their total size in kilobytes. */
async function kilobytes(page: Page): Promise<number> {
  await firstScreen(page);
  for (let before = -1; ;) {
    const fetched = await scripts(page);
    if (fetched.length === before) return fetched.reduce((sum, file) => sum + file.encodedBodySize, 0) / 1000;
    before = fetched.length;
    await page.waitForTimeout(QUIET);
  }
}

/**
 * Counts the round trips before the first screen is shown. A new one begins with each script that is requested only after the
 * scripts of the one before have arrived.
 */
async function roundTrips(page: Page): Promise<number> {
  const shown = await firstScreen(page);
  const fetched = (await scripts(page)).filter(({ responseEnd }) => responseEnd < shown);
  let [trips, since] = [0, 0];
  for (const { startTime, responseEnd } of fetched.sort((a, b) => a.responseEnd - b.responseEnd)) {
    if (startTime >= since) [trips, since] = [trips + 1, responseEnd];
  }
  return trips;
}
