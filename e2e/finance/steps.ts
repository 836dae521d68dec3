import { expect, type Page } from '@playwright/test';
import { readFileSync } from 'node:fs';

export { button, linesOf, openPanel, rows } from '../helpers/reports';

/** Ticks entries of a select of several. */
export async function choose(page: Page, id: string, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) {
    const option = page.locator('ng-dropdown-panel').getByRole('option', { name });
    if (!(await option.isVisible())) await page.locator(`input#${id}`).click();
    await option.click();
  }
  await page.keyboard.press('Escape');
}

/** Answers for an entity in place of the stand-in; the list that it gives fills with the decoded queries. */
export async function answerWith(page: Page, entity: string, value: (query: string) => unknown): Promise<string[]> {
  const queries: string[] = [];
  await page.route(`**/v1/${entity}?*`, (route) => {
    const query = decodeURIComponent(route.request().url().split('?')[1]);
    queries.push(query);
    return route.fulfill({ json: { value: value(query) } });
  });
  return queries;
}

/** The file behind a button. */
export async function download(page: Page, name: string, label = 'Download') {
  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: label }).click();
  const file = await started;
  expect(file.suggestedFilename()).toBe(name);
  await expect(page.getByText('Preparing the file')).toBeHidden();
  return readFileSync(await file.path());
}
