import type { Browser, Page } from '@playwright/test';
import { openSession } from '../e2e/helpers/session';
import type { RoleName } from '../stand-in/firm';
import type { StandIn } from '../stand-in/server';

/**
 * A figure is a file in this folder that exports `name` and `measure`. Seconds differ from machine to machine,
 * so each value comes with another one from the same run, and their ratio is what counts.
 */
export interface Figure {
  name: string;
  measure(tools: Tools): Promise<Comparison[]>;
}

export interface Comparison {
  what: string;
  unit: string;
  portal: number;
  /** The value of what the portal is compared with. */
  other: number;
  goal: Goal;
}

/** The highest ratio to the other value that is good enough, or the highest value of the portal's own. */
export type Goal = { ratio: number } | { value: number };

export interface Tools {
  /** The built portal with its backend. */
  portal: StandIn;
  /** The build with the gallery of widgets. */
  gallery: StandIn;
  /** An Angular page that holds nothing but a password field. */
  empty: StandIn;
  browser: Browser;
  /** Runs the work in a window with nothing cached. */
  fresh<T>(work: (page: Page) => Promise<T>): Promise<T>;
}

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** Two rows of times as a comparison of their medians. */
export const compareTimes = (what: string, ours: number[], others: number[], ratio: number): Comparison => ({
  what,
  unit: 'ms',
  portal: median(ours),
  other: median(others),
  goal: { ratio },
});

/** Waits until a table has all its cells, also those out of view. The page's time at that frame. */
export const allFilled = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    while (!document.querySelector('tes-table tbody tr:last-child:not([aria-busy])'))
      await new Promise(requestAnimationFrame);
    await new Promise((done) => setTimeout(done));
    return performance.now();
  });

export async function signIn(page: Page, standIn: StandIn, role: RoleName): Promise<void> {
  const stored = await openSession(standIn, role, 'en_US');
  await page.goto(`${standIn.url}/environment.json`);
  await page.evaluate(({ local, session }) => {
    Object.assign(localStorage, local);
    Object.assign(sessionStorage, session);
  }, stored);
}

/** Presses Search. The page's time at the frame that shows so many of these elements. */
export async function searchUntil(page: Page, selector: string, count = 1): Promise<number> {
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  const painted = await page.waitForFunction(
    (wanted) =>
      document.querySelectorAll(wanted.selector).length < wanted.count
        ? 0
        : new Promise<number>((done) => setTimeout(() => done(performance.now()))),
    { selector, count },
    { polling: 'raf' },
  );
  return painted.jsonValue();
}

/** A report that a manager can open. V: the value of its answer. */
export interface Report<V> {
  entity: string;
  address: string;
  /** Makes an answer with so many rows of the stand-in's. */
  valueWith(count: number, value: V): V;
  /** What has to be entered before Search. */
  fill?(page: Page): Promise<void>;
}

/** How long a report takes to show an answer of 10,000 rows, and one of 1,000. */
export async function compareAnswers<V>(
  { portal, fresh }: Tools,
  report: Report<V>,
  ratio: number,
): Promise<Comparison[]> {
  const many: number[] = [];
  const few: number[] = [];
  for (let round = 0; round < 5; round++) {
    many.push(await fresh((page) => timeToPaint(page, portal, report, 10_000)));
    few.push(await fresh((page) => timeToPaint(page, portal, report, 1000)));
  }
  return [compareTimes('from the answer to the filled table', many, few, ratio)];
}

/** Milliseconds from the arrival of the answer to the frame in which its table has all its cells. */
export async function timeToPaint<V>(page: Page, standIn: StandIn, report: Report<V>, count: number): Promise<number> {
  await signIn(page, standIn, 'manager');
  await page.route(`**/${report.entity}?*`, async (route) => {
    const { value } = await (await route.fetch()).json();
    await route.fulfill({ json: { value: report.valueWith(count, value) } });
  });
  await page.addInitScript((entity) => {
    const { open } = XMLHttpRequest.prototype;
    XMLHttpRequest.prototype.open = function (this: XMLHttpRequest, method: string, url: string | URL) {
      if (String(url).includes(entity)) this.addEventListener('load', () => performance.mark('answered'));
      open.call(this, method, url, true);
    };
  }, report.entity);
  await page.goto(`${standIn.url}/#${report.address}`);
  await report.fill?.(page);
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  const filled = await allFilled(page);
  return filled - (await page.evaluate(() => performance.getEntriesByName('answered')[0].startTime));
}

/** The page's time at the last byte of the answer for an entity. */
export const answeredAt = (page: Page, entity: string): Promise<number> =>
  page.evaluate((asked) => {
    const answer = performance.getEntriesByType('resource').find(({ name }) => name.includes(`/${asked}?`))!;
    return answer.startTime + answer.duration;
  }, entity);
