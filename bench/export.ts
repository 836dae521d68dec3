/*
 * Measures how long the page stands still while it creates a large spreadsheet. A loop in the page
 * records the longest gap between two frames, while the test clicks the button and waits for the
 * download. The median gap of three rounds is then compared with the median of the whole time.
 */
import type { Page } from '@playwright/test';
import { median, type Comparison, type Tools } from './tools';

export const name = 'Spreadsheet of 10,000 rows with 30 columns, compared with the whole time that it takes';

export async function measure({ gallery, fresh }: Tools): Promise<Comparison[]> {
  const rounds = [];
  for (let round = 0; round < 3; round++) rounds.push(await fresh((page) => exportOnce(page, gallery.url)));
  return [
    {
      what: 'longest stop of the page',
      unit: 'ms',
      portal: median(rounds.map(({ longest }) => longest)),
      other: median(rounds.map(({ whole }) => whole)),
      goal: { ratio: 0.1 },
    },
  ];
}

async function exportOnce(page: Page, url: string): Promise<{ longest: number; whole: number }> {
  await page.goto(`${url}/#/gallery/export`);
  const button = page.getByRole('button', { name: '10,000 rows' });
  await button.waitFor();
  // The handle refers to the living object, so jsonValue reads the longest gap at the end. A plain
  // evaluate would copy the 0 at once.
  const stops = await page.evaluateHandle(() => {
    const seen = { longest: 0 };
    // Nothing waits for this loop, as it runs for as long as the page does.
    void (async () => {
      for (let last = performance.now(); ;) {
        await new Promise(requestAnimationFrame);
        const now = performance.now();
        seen.longest = Math.max(seen.longest, now - last);
        last = now;
      }
    })();
    return seen;
  });
  const started = performance.now();
  // The wait begins before the click, so that a quick download isn't missed.
  await Promise.all([page.waitForEvent('download'), button.click()]);
  const whole = performance.now() - started;
  return { ...(await stops.jsonValue()), whole };
}
