/*
 * Compares the portal with an empty page by the time and the transferred data until a password
 * field can be used. Each round loads both pages, and start reads both values at the same moment
 * inside the page. The medians are taken separately, so the two values may come from different
 * rounds.
 */
import type { Page } from '@playwright/test';
import { median, type Comparison, type Tools } from './tools';

export const name = 'Start-up, compared with an empty Angular page';

const rounds = 9;

export async function measure({ portal, empty, fresh }: Tools): Promise<Comparison[]> {
  const ours: Start[] = [];
  const others: Start[] = [];
  for (let round = 0; round < rounds; round++) {
    ours.push(await fresh((page) => start(page, portal.url)));
    others.push(await fresh((page) => start(page, empty.url)));
  }
  const compare = (pick: (start: Start) => number) => ({
    portal: median(ours.map(pick)),
    other: median(others.map(pick)),
  });
  return [
    { what: 'transferred until then', unit: 'kB', ...compare(({ bytes }) => bytes / 1000), goal: { value: 300 } },
    { what: 'time until the form can be used', unit: 'ms', ...compare(({ time }) => time), goal: { ratio: 4 } },
  ];
}

interface Start {
  bytes: number;
  /**
   * Milliseconds since the navigation to the page began.
   */
  time: number;
}

/** Opens a page, and measures until a password can be typed. From that moment, both pages can be used. */
async function start(page: Page, url: string): Promise<Start> {
  // Returns once the navigation is committed, so that the checks begin while the page is still
  // loading.
  await page.goto(url, { waitUntil: 'commit' });
  const result = await page.waitForFunction(
    () => {
      const password = document.querySelector<HTMLInputElement>('input[type="password"]');
      // Null makes the check run again in the next frame.
      if (!password?.checkVisibility() || password.disabled) return null;
      // The document itself is counted too, because its navigation entry is also a
      // PerformanceResourceTiming.
      const files = performance.getEntries().filter((entry) => entry instanceof PerformanceResourceTiming);
      return { time: performance.now(), bytes: files.reduce((sum, file) => sum + file.transferSize, 0) };
    },
    null,
    { polling: 'raf' },
  );
  return (await result.jsonValue())!;
}
