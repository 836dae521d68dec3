import { read, utils } from '@e965/xlsx';
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { MONTHS, periodsSoFar } from '../../stand-in/firm';

export const [lastMonth, thisMonth] = periodsSoFar(MONTHS, new Date()).slice(-2);

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const rows = (page: Page) => page.locator('tes-table tbody').getByRole('row');
export const header = (page: Page, name: string) => page.getByRole('columnheader').getByRole('button', { name });
/** What a detail says under a caption. */
export const fact = (page: Page, caption: string) => page.locator(`dt:text-is("${caption}") + dd`);

export async function searchMonth(page: Page, { year, id } = thisMonth): Promise<void> {
  await page.locator('select#year').selectOption(String(year));
  await page.locator('select#period').selectOption(String(id));
  await button(page, 'Search').click();
}

/** Presses Download, and gives the file's name and lines. */
export async function downloadSheet(page: Page) {
  const download = page.waitForEvent('download');
  await button(page, 'Download').click();
  const file = await download;
  const sheet = read(readFileSync(await file.path())).Sheets['data'];
  const [captions, ...lines] = utils.sheet_to_json<unknown[]>(sheet, { header: 1 });
  return { name: file.suggestedFilename(), captions, lines };
}
