import { read, utils } from '@e965/xlsx';
import { expect, type Locator, type Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { daysAgo } from '../../src/app/core/values/dates';
import type { Language } from './session';
import { drawn } from './waiting';

export const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
export const rows = (within: Page | Locator) => within.locator('tbody').getByRole('row');
export const search = (page: Page) => button(page, 'Search').click();
export const openPanel = (page: Page) => page.locator('filter-panel tes-header').getByRole('button').first().click();

/** The date of some days ago, written as a date field expects it; `day(0)` is today. */
export const day = (ago: number, language: Language = 'en_US') =>
  daysAgo(ago).toLocaleDateString(language.replace('_', '-'), { day: '2-digit', month: '2-digit', year: 'numeric' });

/** Chooses options of the `tes-select` with this id. */
export async function choose(page: Page, id: string, ...names: string[]): Promise<void> {
  const field = page.locator(`input#${id}`);
  for (const [place, name] of names.entries()) {
    if (!place) await field.click();
    if (await field.isEditable()) await field.fill(name);
    // Typing shortens the list. Until that is drawn, an option could move away from under the click.
    await drawn(page);
    await page.getByRole('listbox').getByRole('option', { name }).first().click();
  }
  // When several options can be chosen, the list stays open after each.
  if (await page.locator('.ng-select-multiple').filter({ has: field }).count()) await page.keyboard.press('Escape');
}

/** Clicks a download button, and waits until the notice about the file has disappeared. */
export async function download(page: Page, control = button(page, 'Download')) {
  const saved = page.waitForEvent('download');
  await control.click();
  const file = await saved;
  await expect(page.getByText('Preparing the file')).toBeHidden();
  const bytes = readFileSync(await file.path());
  const sheet = () => read(bytes).Sheets['data'];
  return {
    name: file.suggestedFilename(),
    bytes,
    /** All rows of a spreadsheet as lists of cells. The first row holds the captions. */
    lines: () => utils.sheet_to_json<unknown[]>(sheet(), { header: 1 }),
    /** The rows of a spreadsheet as objects, with the captions as keys. */
    records: () => utils.sheet_to_json<Record<string, unknown>>(sheet()),
  };
}
