import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { button } from '../helpers/reports';

export { button, linesOf, openPanel, rows } from '../helpers/reports';

export const search = (page: Page) => button(page, 'Search').click();

/** The text that a date field takes. */
export const day = (ago: number) => new Date(Date.now() - ago * 86_400_000).toLocaleDateString('en-US');

/** Answers for an entity in place of the stand-in. */
export const answerWith = (page: Page, entity: string, value: unknown) =>
  page.route(`**/${entity}?*`, (route) => route.fulfill({ json: { value } }));

export async function download(page: Page) {
  const saved = page.waitForEvent('download');
  await button(page, 'Download').click();
  const file = await saved;
  return { name: file.suggestedFilename(), content: readFileSync(await file.path()) };
}

/** Fills a pair of dates: from so many days ago until today. */
export async function enterDays(page: Page, back: number) {
  const dates = page.locator('tes-date-fields input');
  await dates.first().fill(day(back));
  await dates.last().fill(day(0));
  await dates.last().blur();
}
