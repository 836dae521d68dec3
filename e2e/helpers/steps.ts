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

/** The day so many days ago, as a date field takes it. */
export const day = (ago: number, language: Language = 'en_US') =>
  daysAgo(ago).toLocaleDateString(language.replace('_', '-'), { day: '2-digit', month: '2-digit', year: 'numeric' });

/** Picks entries of the `tes-select` with this id. */
export async function choose(page: Page, id: string, ...names: string[]): Promise<void> {
  const field = page.locator(`input#${id}`);
  for (const [place, name] of names.entries()) {
    if (!place) await field.click();
    if (await field.isEditable()) await field.fill(name);
    // An entry moves when the list is narrowed, and would slip from under the click.
    await drawn(page);
    await page.getByRole('listbox').getByRole('option', { name }).first().click();
  }
  // The list of a select of several stays open.
  if (await page.locator('.ng-select-multiple').filter({ has: field }).count()) await page.keyboard.press('Escape');
}

/** Presses what gives a file, and waits until its notice has gone. */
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
    /** Of a spreadsheet, the captions first. */
    lines: () => utils.sheet_to_json<unknown[]>(sheet(), { header: 1 }),
    /** Of a spreadsheet, each line's cells by their captions. */
    records: () => utils.sheet_to_json<Record<string, unknown>>(sheet()),
  };
}
