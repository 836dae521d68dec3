/*
 * Times two reports from the end of their answer until all rows are filled, and compares both with
 * the bare table of the gallery. Each round measures the table once and then each report, so the
 * same series of table times serves both comparisons. The measurements end with the same
 * condition, allFilled, but begin differently: the table has no request to wait for, so its time
 * starts with the click.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import type { StandIn } from '../stand-in/server';
import { allFilled, answeredAt, compareTimes, signIn, type Comparison, type Tools } from './tools';

export const name = "A page of 1,000 rows of the hours reports, compared with the table's own 1,000";

const rounds = 5;
const reports = [
  { what: 'time entries', address: ADDRESS.timeTracking, entity: 'TimeTrackingService' },
  { what: 'balance lines', address: ADDRESS.projectBalance, entity: 'BalanceReportService' },
];

export async function measure({ portal, gallery, fresh }: Tools): Promise<Comparison[]> {
  const own: number[] = [];
  // The array at index i belongs to the report at index i, both when the times are added and when
  // they are compared.
  const times = reports.map((): number[] => []);
  for (let round = 0; round < rounds; round++) {
    own.push(await fresh((page) => tableAlone(page, gallery)));
    for (const [i, report] of reports.entries()) times[i].push(await fresh((page) => search(page, portal, report)));
  }
  return reports.map(({ what }, i) => compareTimes(what, times[i], own, 1.5));
}

async function tableAlone(page: Page, gallery: StandIn): Promise<number> {
  await page.goto(`${gallery.url}/#/gallery/speed`);
  // The click runs its handlers before it returns, so the time is taken first. Reading it inside
  // the page also puts it on the page's clock and leaves out the test's own way to the button.
  const clicked = await page.getByRole('button', { name: '1,000 rows' }).evaluate((button: HTMLElement) => {
    const now = performance.now();
    button.click();
    return now;
  });
  return (await allFilled(page)) - clicked;
}

/** Returns the milliseconds from the end of the answer to the frame in which all rows have their cells. */
async function search(page: Page, standIn: StandIn, { address, entity }: (typeof reports)[number]): Promise<number> {
  await signIn(page, standIn, 'director');
  await page.goto(`${standIn.url}/#${address}`);
  // Without exact, the name would also match buttons that merely contain this word.
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  return (await allFilled(page)) - (await answeredAt(page, entity));
}
