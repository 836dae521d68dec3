/*
 * Times two dashboards: an income statement with a deep tree of accounts against its top level
 * alone, and the managers' panels against the delay of one read. The statement gets a made-up
 * answer and is timed from the end of that answer. The panels get answers that a first search has
 * recorded, and are timed from the start of a request, so that the delay is included. Each round
 * runs all three measurements in turn, and the medians are compared.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import type { StandIn } from '../stand-in/server';
import { median, searchUntil, signIn, type Comparison, type Tools } from './tools';

export const name =
  "Dashboards: a long income statement against its top rows alone; the managers' panels against the delay of one read";

const rounds = 5;
const DELAY = 500;

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  const [whole, top, panels]: number[][] = [[], [], []];
  for (let round = 0; round < rounds; round++) {
    whole.push(await fresh((page) => statement(page, portal, true)));
    top.push(await fresh((page) => statement(page, portal, false)));
    panels.push(await fresh((page) => managers(page, portal)));
  }
  return [
    {
      what: 'three units of 1,500 accounts, from the answer to the screen',
      unit: 'ms',
      portal: median(whole),
      other: median(top),
      goal: { ratio: 2 },
    },
    {
      what: "the managers' panels, from Search to the screen",
      unit: 'ms',
      portal: median(panels),
      other: DELAY,
      goal: { ratio: 1.5 },
    },
  ];
}

/** Creates accounts on several levels. With [10, 5], there are ten accounts with five accounts below each. */
const accounts = ([count, ...below]: number[]): unknown[] | null =>
  count
    ? Array.from({ length: count }, (_, i) => ({
        acctName: `Account ${below.length}.${i}`,
        account: `${below.length}.${i}`,
        catId: i,
        totalBalance: 1234.56 * i,
        totalBudget: 1200 * i,
        totalAnterior: 1100 * i,
        variation: 34.56 * i,
        percentVariation: 2.88,
        total: false,
        businessUnit: 'UN01.001',
        accountDaugthers: accounts(below),
      }))
    : null;

async function statement(page: Page, standIn: StandIn, whole: boolean): Promise<number> {
  await signIn(page, standIn, 'director');
  // Each number multiplies the level above: 10 + 50 + 250 + 1,250 makes 1,560 accounts for each
  // unit, against 10 for the top level alone. The tree is sent as a JSON text inside the JSON
  // answer.
  const Accounts = JSON.stringify(accounts(whole ? [10, 5, 5, 5] : [10]));
  const businessUnits = ['One', 'Two', 'Three'].map((Name) => ({ Value: Name, Name, Accounts }));
  await page.route('**/IncomeStatementService?*', (route) => route.fulfill({ json: { value: [{ businessUnits }] } }));
  await page.goto(`${standIn.url}/#${ADDRESS.incomeStatement}`);
  const painted = await searchUntil(page, 'dre-tree tbody tr');
  // Counting from the end of the answer leaves out the transfer, which is longer for the large
  // tree.
  return painted - (await requestOf(page, 'IncomeStatementService')).responseEnd;
}

/**
 * Measures a search in which each answer is late by the same time. The browser delays them, not the stand-in backend: over
 * HTTP/1.1 the browser sends only six requests at once, and the others would wait for a second round.
 */
async function managers(page: Page, standIn: StandIn): Promise<number> {
  await signIn(page, standIn, 'manager');
  await page.goto(`${standIn.url}/#${ADDRESS.managerIndicators}`);
  await page.locator('select#period').selectOption({ index: 1 });
  // The answers are kept by their full URL. A repeated search is served from here only if it sends
  // the same URLs; any other URL still goes to the backend and is then kept.
  const answers = new Map<string, Buffer>();
  // The handler reads this variable at each answer, so raising it later delays the second search
  // without a new route.
  let delay = 0;
  await page.route('**/api/odata/**', async (route) => {
    const url = route.request().url();
    const body = answers.get(url) ?? (await (await route.fetch()).body());
    answers.set(url, body);
    // The handler doesn't wait for the timer. The catch is for answers that can no longer be
    // delivered when their timer ends, which would otherwise be unhandled rejections.
    setTimeout(() => route.fulfill({ body, contentType: 'application/json' }).catch(() => undefined), delay);
  });
  // A first search collects the answers. They are then repeated, so that the stand-in backend's own work isn't measured.
  await searchUntil(page, 'dashboard-panel:last-child tbody tr:first-child [role=progressbar]');
  // requestOf takes the first entry that matches. Without this line, it would find the request of
  // the first search.
  await page.evaluate(() => performance.clearResourceTimings());
  // The rows of the first search are still on the screen. The class excludes their panels from the
  // next wait, which would otherwise end at once.
  await page.locator('dashboard-panel').evaluateAll((panels) => panels.forEach((panel) => panel.classList.add('old')));
  delay = DELAY;
  const painted = await searchUntil(page, 'dashboard-panel:not(.old) tbody tr');
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  return painted - (await requestOf(page, 'ZVX_ContractBilling?')).startTime;
}

/**
 * Finds the first request whose URL contains the given part, and fails if there is none. The
 * values of such an entry are getters, so toJSON makes a plain object of them that can be passed
 * out of the browser.
 */
const requestOf = (page: Page, entity: string): Promise<PerformanceResourceTiming> =>
  page.evaluate(
    (part) =>
      performance
        .getEntriesByType('resource')
        .find(({ name }) => name.includes(part))!
        .toJSON(),
    entity,
  );
