import type { Page } from '@playwright/test';
import { median, type Comparison, type Tools } from './tools';

export const name = 'Start-up, compared with an empty Angular page';

const rounds = 9;

export async function measure({ portal, empty, fresh }: Tools): Promise<Comparison[]> {
  const ours: Start[] = [];
  const others: Start[] = [];
  for (let round = 0; round < rounds; round++) {
    ours.push(await fresh((page) => start(page, portal.url, 'app > *')));
    others.push(await fresh((page) => start(page, empty.url, 'app > *')));
  }
  const compare = (pick: (start: Start) => number) => ({
    portal: median(ours.map(pick)),
    other: median(others.map(pick)),
  });
  return [
    { what: 'transferred until then', unit: 'kB', ...compare(({ bytes }) => bytes / 1000) },
    { what: 'time until the page can be used', unit: 'ms', ...compare(({ time }) => time) },
  ];
}

interface Start {
  bytes: number;
  time: number;
}

async function start(page: Page, url: string, ready: string): Promise<Start> {
  await page.goto(url, { waitUntil: 'commit' });
  const result = await page.waitForFunction(
    (selector) => {
      if (!document.querySelector(selector)) return null;
      const files = performance.getEntries().filter((entry) => entry instanceof PerformanceResourceTiming);
      return { time: performance.now(), bytes: files.reduce((sum, file) => sum + file.transferSize, 0) };
    },
    ready,
    { polling: 'raf' },
  );
  return (await result.jsonValue())!;
}
