import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import { compareTimes, signIn, type Comparison, type Tools } from './tools';

export const name = 'Screens fetched in the background, compared with a portal that fetches none';

/** Longer than the portal ever waits before it fetches the next screen. */
const QUIET = 3000;
/** Added to each script, so that those fetched one after another can be told apart. */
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

/** Of all scripts, once no more come. */
async function kilobytes(page: Page): Promise<number> {
  await firstScreen(page);
  for (let before = -1; ;) {
    const fetched = await scripts(page);
    if (fetched.length === before) return fetched.reduce((sum, file) => sum + file.encodedBodySize, 0) / 1000;
    before = fetched.length;
    await page.waitForTimeout(QUIET);
  }
}

/** The longest chain of scripts before the first screen, each asked for after the one before had come. */
async function roundTrips(page: Page): Promise<number> {
  const shown = await firstScreen(page);
  const fetched = (await scripts(page)).filter(({ responseEnd }) => responseEnd < shown);
  let [trips, since] = [0, 0];
  for (const { startTime, responseEnd } of fetched.sort((a, b) => a.responseEnd - b.responseEnd)) {
    if (startTime >= since) [trips, since] = [trips + 1, responseEnd];
  }
  return trips;
}
