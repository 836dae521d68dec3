/*
 * Times two ticket screens from the click on Search until their figures show, while each answer of
 * the backend is held back for a second. The two functions for the screens sign in and prepare the
 * filters, then pass the page to delayedSearch, which adds the delay, searches and works out the
 * time. The medians of three rounds are compared with a single delay: requests sent side by side
 * stay close to 1,000 ms, while two sent one after the other need at least 2,000 ms.
 */
import type { Page } from '@playwright/test';
import { enterDays } from '../e2e/analytics/steps';
import { ADDRESS } from '../src/app/core/addresses';
import type { StandIn } from '../stand-in/server';
import { median, searchUntil, signIn, type Comparison, type Tools } from './tools';

export const name = 'Ticket analytics: from Search until all figures show, against the delay of one answer';

const rounds = 3;
const DELAY = 1000;

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  const [board, report]: number[][] = [[], []];
  for (let round = 0; round < rounds; round++) {
    board.push(await fresh((page) => kpiBoard(page, portal)));
    report.push(await fresh((page) => consolidated(page, portal)));
  }
  const goal = { ratio: 1.5 };
  return [
    { what: 'the KPI board, five requests', unit: 'ms', portal: median(board), other: DELAY, goal },
    { what: 'the consolidated report, two requests', unit: 'ms', portal: median(report), other: DELAY, goal },
  ];
}

async function kpiBoard(page: Page, standIn: StandIn): Promise<number> {
  await signIn(page, standIn, 'manager');
  // The screen's own first search gets an empty answer, so that all tiles are drawn by the search that is measured.
  await page.route('**/Dash*Service?$filter*', (route) => route.fulfill({ json: { value: [] } }));
  await page.goto(`${standIn.url}/#${ADDRESS.brisvaleKpis}`);
  await page.locator('.average').waitFor();
  // The empty answers have to be gone before the measured search. With 'wait', handlers that are
  // still running finish first.
  await page.unrouteAll({ behavior: 'wait' });
  await page.locator('filter-panel tes-header button').click();
  return delayedSearch(page, '.kpis canvas', 4);
}

async function consolidated(page: Page, standIn: StandIn): Promise<number> {
  await signIn(page, standIn, 'customer');
  await page.goto(`${standIn.url}/#${ADDRESS.consolidatedTickets}`);
  await enterDays(page, 90);
  return delayedSearch(page, 'article tes-table', 4);
}

/** Returns the milliseconds from the click on Search to the frame that shows `count` of these elements. */
async function delayedSearch(page: Page, selector: string, count: number): Promise<number> {
  await page.route('**/api/odata/**', async (route) => {
    // The request and the timer run side by side, so the longer one counts. A backend that needs
    // 80 ms still gives 1,000 ms, not 1,080 ms.
    const [response] = await Promise.all([route.fetch(), new Promise((done) => setTimeout(done, DELAY))]);
    await route.fulfill({ response });
  });
  // As a capturing listener on the window, it runs before the form's own handlers, so their work
  // is part of the measured time.
  await page.evaluate(() => addEventListener('submit', () => performance.mark('search'), true));
  const painted = await searchUntil(page, selector, count);
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  return painted - (await page.evaluate(() => performance.getEntriesByName('search')[0].startTime));
}
