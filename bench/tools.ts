import type { Browser, Page } from '@playwright/test';
import { openSession } from '../e2e/helpers/session';
import type { RoleName } from '../stand-in/firm';
import type { StandIn } from '../stand-in/server';

/**
 * A figure is a file in this folder that exports `name` and `measure`. Times differ from machine to machine. So each value is
 * compared with another one from the same run, and what counts is their ratio.
 */
export interface Figure {
  name: string;
  measure(tools: Tools): Promise<Comparison[]>;
}

export interface Comparison {
  what: string;
  unit: string;
  portal: number;
  /** The value with which the portal's is compared, such as that of an empty page. */
  other: number;
  goal: Goal;
}

/** The goal is met up to this ratio between the two values, or up to this value of the portal itself. */
export type Goal = { ratio: number } | { value: number };

export interface Tools {
  /** The production build of the portal, with a stand-in backend. */
  portal: StandIn;
  /** The build with the gallery of widgets. */
  gallery: StandIn;
  /** An Angular page that holds nothing but a password field. */
  empty: StandIn;
  browser: Browser;
  /** Runs `work` in a new browser window, in which nothing is cached. */
  fresh<T>(work: (page: Page) => Promise<T>): Promise<T>;
}

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** Compares the medians of two lists of times. */
export const compareTimes = (what: string, ours: number[], others: number[], ratio: number): Comparison => ({
  what,
  unit: 'ms',
  portal: median(ours),
  other: median(others),
  goal: { ratio },
});

/** Waits until all rows of a table have their cells, even rows out of view. Returns the page's time at that moment. */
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

/** Clicks Search, and waits until the page shows `count` of these elements. Returns the page's time at that moment. */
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

/** A report that a manager can open. `V` is the type of the value in its answer. */
export interface Report<V> {
  entity: string;
  address: string;
  /** Creates an answer with `count` rows by repeating those of the stand-in backend's answer. */
  valueWith(count: number, value: V): V;
  /** Fills in what the report needs before Search can be pressed. */
  fill?(page: Page): Promise<void>;
}

/** Compares how long a report takes to show 10,000 rows and 1,000 rows. */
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

/** Returns the milliseconds from the arrival of the answer to the frame in which all rows of the table have their cells. */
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

/** Returns the page's time at the end of the answer to a request for this entity. */
export const answeredAt = (page: Page, entity: string): Promise<number> =>
  page.evaluate((asked) => {
    const answer = performance.getEntriesByType('resource').find(({ name }) => name.includes(`/${asked}?`))!;
    return answer.startTime + answer.duration;
  }, entity);
