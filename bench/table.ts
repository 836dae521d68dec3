import type { Page } from '@playwright/test';
import { compareTimes, type Comparison, type Tools } from './tools';

export const name = 'Table with 35 columns, compared with a plain loop over the same cells';

const rounds = 7;

export async function measure({ gallery, fresh }: Tools): Promise<Comparison[]> {
  return fresh(async (page) => {
    await page.goto(`${gallery.url}/#/gallery/speed`);
    await page.getByRole('button', { name: 'Plain loop' }).waitFor();
    const times: Record<'plain' | 'draw' | 'sort' | 'turn' | 'filter', number[]> = {
      plain: [],
      draw: [],
      sort: [],
      turn: [],
      filter: [],
    };
    for (let round = 0; round < rounds; round++) {
      times.plain.push(await painted(page, 'Plain loop'));
      await painted(page, 'Clear');
      times.draw.push(await painted(page, '1,000 rows'));
      times.sort.push(await painted(page, 'Column 1'));
      await painted(page, 'Clear');
      await painted(page, '10,000 rows');
      times.turn.push(await painted(page, '2'));
      times.filter.push(await painted(page, 'Group 1 (834)'));
      await painted(page, 'Clear');
    }
    return [
      compareTimes('1,000 rows drawn', times.draw, times.plain, 0.25),
      compareTimes('sorted anew', times.sort, times.plain, 0.25),
      compareTimes('next page of 10,000 rows', times.turn, times.plain, 0.25),
      compareTimes('a facet of 10,000 rows', times.filter, times.plain, 0.25),
    ];
  });
}

/** Clicks the button or tick box with this text, and returns the milliseconds until the result is visible. */
async function painted(page: Page, text: string): Promise<number> {
  // The rows of a new table are filled step by step, which may still be going on.
  await page.locator('tr[aria-busy]').first().waitFor({ state: 'detached' });
  return page.evaluate(async (wanted) => {
    const controls = [...document.querySelectorAll<HTMLElement>('main button, main label')];
    const control = controls.find((element) => element.innerText.trim() === wanted)!;
    const times: number[] = [];
    // The frames before and after the measured one keep other work out of it.
    for (const step of ['before', 'click', 'after']) {
      const started = performance.now();
      if (step === 'click') control.click();
      await new Promise<void>((resolve) =>
        requestAnimationFrame(() => {
          const afterPaint = new MessageChannel();
          afterPaint.port1.onmessage = () => resolve();
          afterPaint.port2.postMessage(null);
        }),
      );
      times.push(performance.now() - started);
    }
    return times[1];
  }, text);
}
