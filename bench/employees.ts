import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import { allFilled, answeredAt, compareTimes, signIn, type Comparison, type Tools } from './tools';

export const name = '1,000 employees with 49 columns, compared with a plain loop over the same cells';

const rounds = 5;
const ENTITY = 'EmployeeService';
const SEARCH = 'filter-panel [type=submit]';

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  return fresh(async (page) => {
    await signIn(page, portal, 'admin');
    await page.goto(`${portal.url}/#${ADDRESS.employees}`);
    const times = Array.from({ length: 6 }, (): number[] => []);
    const [first, whole, details, sorted, plainFirst, plain] = times;
    const reload = async () => {
      await page.reload();
      await page.locator(`${SEARCH}:not(.disabled)`).waitFor();
    };
    for (let round = 0; round < rounds; round++) {
      await reload();
      first.push(await painted(page, SEARCH, 'answer'));
      whole.push((await allFilled(page)) - (await answeredAt(page, ENTITY)));
      const firstCells = await cellsOf(page);
      await page.locator('tes-table').scrollIntoViewIfNeeded();
      details.push(await painted(page, '#showDetailsCheck', 'click'));
      sorted.push(await painted(page, 'thead button', 'answer'));
      plain.push(await plainLoop(page, await cellsOf(page)));
      // This table is compared with the first one that a page draws, so it has to be the first one of its page too.
      await reload();
      plainFirst.push(await plainLoop(page, firstCells));
    }
    return [
      compareTimes('first answer of a page, 43 columns', first, plainFirst, 0.5),
      compareTimes('until the rows out of view are filled', whole, plainFirst, 1),
      compareTimes('"Show Details" ticked, 49 columns', details, plain, 0.5),
      compareTimes('answer in another order, 49 columns', sorted, plain, 0.5),
    ];
  });
}

/** Clicks a control and waits until the table has changed. Returns the page's time at both moments. */
const press = (page: Page, control: string) =>
  page.evaluate(async (selector) => {
    const table = document.querySelector('tes-table')!;
    const before = table.querySelector('tbody tr')?.textContent;
    performance.clearResourceTimings();
    const clicked = performance.now();
    document.querySelector<HTMLElement>(selector)!.click();
    while (table.querySelector('tbody tr')?.textContent === before) await new Promise(requestAnimationFrame);
    await new Promise((done) => setTimeout(done));
    return { clicked, painted: performance.now() };
  }, control);

/**
 * Returns the milliseconds until the changed table is shown: from the click, or from the answer to the request that it causes.
 */
async function painted(page: Page, control: string, since: 'click' | 'answer'): Promise<number> {
  const times = await press(page, control);
  return times.painted - (since === 'click' ? times.clicked : await answeredAt(page, ENTITY));
}

/** Returns the texts of all cells as one JSON text. Passing 49,000 single texts out of the browser would take seconds. */
const cellsOf = (page: Page): Promise<string> =>
  page.evaluate(() =>
    JSON.stringify(
      [...document.querySelectorAll('tbody tr')].map((row) => [...row.children].map((cell) => cell.textContent)),
    ),
  );

const plainLoop = (page: Page, cells: string): Promise<number> =>
  page.evaluate(async (cells) => {
    const rows: string[][] = JSON.parse(cells);
    const place = document.querySelector('list-result')!;
    place.replaceChildren();
    await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    const started = performance.now();
    const table = document.createElement('table');
    for (const row of rows) {
      const line = table.insertRow();
      for (const text of row) line.insertCell().textContent = text;
    }
    place.append(table);
    await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    return performance.now() - started;
  }, cells);
