import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import type { StandIn } from '../stand-in/server';
import { median, signIn, type Comparison, type Tools } from './tools';

export const name = 'A report with 10,000 rows, compared with one that has only the 1,000 rows that its table draws';

const rounds = 5;

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  const many: number[] = [];
  const few: number[] = [];
  for (let round = 0; round < rounds; round++) {
    many.push(await fresh((page) => search(page, portal, 10_000)));
    few.push(await fresh((page) => search(page, portal, 1000)));
  }
  return [{ what: 'from the answer to the painted table', unit: 'ms', portal: median(many), other: median(few) }];
}

/** Milliseconds from the arrival of the answer to the frame that shows its first rows. */
async function search(page: Page, standIn: StandIn, count: number): Promise<number> {
  await signIn(page, standIn, 'manager');
  await page.route('**/ReportAgingService?*', async (route) => {
    const answer = await (await route.fetch()).json();
    const rows = Array.from({ length: count }, (_, i) => ({
      ...answer.value[i % answer.value.length],
      objectID: String(i),
    }));
    await route.fulfill({ json: { value: rows } });
  });
  await page.addInitScript(() => {
    const { open } = XMLHttpRequest.prototype;
    XMLHttpRequest.prototype.open = function (this: XMLHttpRequest, method: string, url: string | URL) {
      if (String(url).includes('ReportAgingService')) this.addEventListener('load', () => performance.mark('answered'));
      open.call(this, method, url, true);
    };
  });
  await page.goto(`${standIn.url}/#${ADDRESS.ticketsStatus}`);
  await page.getByLabel('Changed (from)').fill('1/1/2020');
  await page.getByLabel('Changed (to)').fill('12/31/2099');
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  const painted = await page.waitForFunction(
    () =>
      document.querySelector('tes-table tbody tr') &&
      new Promise<number>((done) => setTimeout(() => done(performance.now()))),
    null,
    { polling: 'raf' },
  );
  const answered = await page.evaluate(() => performance.getEntriesByName('answered')[0].startTime);
  return (await painted.jsonValue())! - answered;
}

/** Storage can be written only from a page of the same address. */
