import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import { median, signIn, type Comparison, type Tools } from './tools';

export const name = '1,000 employees with 49 columns, compared with a plain loop over the same cells';

const rounds = 5;

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  return fresh(async (page) => {
    await signIn(page, portal, 'admin');
    await page.goto(`${portal.url}/#${ADDRESS.employees}`);
    const times: Record<'first' | 'details' | 'sorted' | 'plain', number[]> = {
      first: [],
      details: [],
      sorted: [],
      plain: [],
    };
    for (let round = 0; round < rounds; round++) {
      await page.reload();
      await page.locator('filter-panel [type=submit]:not(.disabled)').waitFor();
      times.first.push(await painted(page, 'filter-panel [type=submit]', 'answer'));
      await page.locator('tes-table').scrollIntoViewIfNeeded();
      times.details.push(await painted(page, '#showDetailsCheck', 'click'));
      times.sorted.push(await painted(page, 'thead button', 'answer'));
      times.plain.push(await plainLoop(page));
    }
    const compare = (what: string, ours: number[]) => ({
      what,
      unit: 'ms',
      portal: median(ours),
      other: median(times.plain),
    });
    return [
      compare('from the first answer to the painted table (43 columns)', times.first),
      compare('"Show Details" ticked', times.details),
      compare('from the answer in another order to the painted table', times.sorted),
    ];
  });
}

/** Milliseconds from a click, or from the answer that it asks for, to the frame that shows the changed table. */
const painted = (page: Page, control: string, since: 'click' | 'answer'): Promise<number> =>
  page.evaluate(
    async ([selector, since]) => {
      const table = document.querySelector('tes-table')!;
      const before = table.querySelector('tbody tr')?.textContent;
      performance.clearResourceTimings();
      const clicked = performance.now();
      document.querySelector<HTMLElement>(selector)!.click();
      while (table.querySelector('tbody tr')?.textContent === before) await new Promise(requestAnimationFrame);
      await new Promise((done) => setTimeout(done));
      const answer = performance.getEntriesByType('resource').find(({ name }) => name.includes('EmployeeService'));
      return performance.now() - (since === 'click' ? clicked : answer!.startTime + answer!.duration);
    },
    [control, since],
  );

const plainLoop = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const rows = [...document.querySelectorAll('tbody tr')].map((row) =>
      [...row.children].map((cell) => cell.textContent),
    );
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
  });
