import { read, utils } from '@e965/xlsx';
import type { Locator, Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { expect } from '../helpers/portal';

/** On a tablet a page holds 100 rows, not 1000. */
export const tablet = { userAgent: 'Mozilla/5.0 (iPad; CPU OS 17_0 like Mac OS X) Mobile/15E148' };

export const rows = (page: Page) => page.locator('tbody tr');
export const headings = (page: Page) => page.getByRole('columnheader');
export const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });

/** Search is pressed as soon as it can be. */
export const search = (page: Page) => button(page, 'Search').click();

export const clear = (page: Page) => button(page.locator('filter-panel .actions'), 'Clear').click();

export async function choose(page: Page, id: string, ...names: string[]): Promise<void> {
  for (const name of names) {
    await page.locator(`#${id}`).click();
    await page.locator(`#${id}`).fill(name);
    await page.getByRole('listbox').getByRole('option', { name }).first().click();
  }
  await page.keyboard.press('Escape');
}

/** Presses a button that gives a file, and waits until its notice has gone. */
export async function fileOf(page: Page, control = button(page, 'Download')) {
  const saved = page.waitForEvent('download');
  await control.click();
  const file = await saved;
  await expect(page.getByText('Preparing the file')).toBeHidden();
  const bytes = readFileSync(await file.path());
  const lines = () => utils.sheet_to_json<unknown[]>(read(bytes).Sheets['data'], { header: 1 });
  return { name: file.suggestedFilename(), bytes, lines };
}
