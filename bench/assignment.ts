/*
 * Compares the painting of two lists with 3,000 users against a bare table of the same rows. Both
 * are measured on the same page in each round, and the order matters: lists opens the screen with
 * prepared answers, and plainTable then replaces the content of an element that this screen has
 * drawn. Both times end in a timer that is set from a frame, so that they include the painting.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import type { StandIn } from '../stand-in/server';
import { median, signIn, type Comparison, type Tools } from './tools';

export const name = 'The users of a role with 3,000 to choose from, compared with a plain table of the same rows';

const rounds = 5;
/**
 * 7919 and 3,000 have no common factor, so all names differ but don't come in order: the first
 * three are User 0, User 1919 and User 838.
 */
const users = Array.from({ length: 3000 }, (_, i) => ({
  AD_User_ID: 5_000_000 + i,
  Name: `User ${(i * 7919) % 3000}`,
  BPartner_Name: `Partner ${i % 60}`,
}));

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  const times: { lists: number; plain: number }[] = [];
  for (let round = 0; round < rounds; round++)
    times.push(await fresh(async (page) => ({ lists: await lists(page, portal), plain: await plainTable(page) })));
  const [ours, other] = [median(times.map(({ lists }) => lists)), median(times.map(({ plain }) => plain))];
  return [{ what: 'from the last answer to the painted lists', unit: 'ms', portal: ours, other, goal: { ratio: 3 } }];
}

async function lists(page: Page, standIn: StandIn): Promise<number> {
  await signIn(page, standIn, 'admin');
  // The two answers share out the users without overlap: 100 here and the other 2,900 in the next
  // one.
  await page.route(/\/InternalUsers\?/, (route) => route.fulfill({ json: { value: users.slice(0, 100) } }));
  await page.route(/\/BusinessPartnerUsers\?/, (route) => route.fulfill({ json: { value: users.slice(100) } }));
  await page.goto(`${standIn.url}/#${ADDRESS.accessRoles}`);
  await page.getByRole('cell', { name: 'Auditor', exact: true }).click();
  // Checks once per frame and goes on while there is no button. The timer then moves the reading
  // of the clock out of the frame callback, which runs before the frame is painted.
  const painted = await page.waitForFunction(
    () =>
      document.querySelector('#available-users button') &&
      new Promise<number>((done) => setTimeout(() => done(performance.now()))),
    null,
    { polling: 'raf' },
  );
  // The lists need both answers, so the later end counts. With ends at 400 and 650 ms and the
  // lists painted at 900 ms, the result is 250 ms.
  const answered = await page.evaluate(() => {
    const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return Math.max(...requests.filter(({ name }) => /Users\?/.test(name)).map(({ responseEnd }) => responseEnd));
  });
  return (await painted.jsonValue())! - answered;
}

function plainTable(page: Page): Promise<number> {
  return page.evaluate(async (rows) => {
    const started = performance.now();
    const table = document.createElement('table');
    for (const { Name, BPartner_Name } of rows) {
      const row = table.appendChild(document.createElement('tr'));
      for (const text of [Name, BPartner_Name]) row.insertCell().textContent = text;
    }
    document.querySelector('assignment-lists')!.replaceChildren(table);
    // The callback runs before the paint and the timer after it, so the layout of the table is
    // measured too.
    await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    return performance.now() - started;
  }, users);
}
