import { read, utils } from '@e965/xlsx';
import type { Locator, Page } from '@playwright/test';
import { readFileSync } from 'node:fs';

export const searchButton = (page: Page) => page.getByRole('button', { name: /^(Search|Buscar|Consultar|Pesquisar)$/ });
export const panel = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
export const panels = (page: Page) => page.locator('dashboard-panel');
export const rows = (within: Locator) => within.locator('tbody tr');

/** Adds entries to a select of several. */
export async function choose(page: Page, id: string, ...names: string[]): Promise<void> {
  for (const name of names) {
    await page.locator(`input#${id}`).focus();
    await page.keyboard.type(name);
    await page.getByRole('option', { name }).first().click();
    await page.keyboard.press('Escape');
  }
}

/** Answers the reads of an entity in place of the stand-in. The list that it returns fills with their filters. */
export async function answerWith(page: Page, entity: string, value: unknown): Promise<string[]> {
  const filters: string[] = [];
  await page.route(`**/v1/${entity}?*`, (route) => {
    const filter = new URL(route.request().url()).searchParams.get('$filter') ?? '';
    filters.push(filter);
    return route.fulfill({ json: { value: typeof value === 'function' ? value(filter) : value } });
  });
  return filters;
}

/** Holds back the requests that match until `release` is called. */
export async function holdBack(page: Page, url: RegExp) {
  const held = { count: 0, release: () => {} };
  const released = new Promise<void>((done) => (held.release = done));
  await page.route(url, async (route) => {
    held.count++;
    await released;
    await route.fallback();
  });
  return held;
}

/** The name and the lines of the spreadsheet that a button saves. */
export async function sheetFrom(page: Page, button: Locator) {
  const download = page.waitForEvent('download');
  await button.click();
  const file = await download;
  const lines = utils.sheet_to_json<unknown[]>(read(readFileSync(await file.path())).Sheets['data'], { header: 1 });
  return { name: file.suggestedFilename(), lines };
}

export const onTenthOfMarch = (page: Page) => page.clock.setFixedTime(new Date(2026, 2, 10, 12));

export const overflow = (page: Page) => page.evaluate(() => document.documentElement.scrollWidth - window.innerWidth);

/** "-$1,234.50" in cents. */
export const cents = (text: unknown) => Number(String(text).replace(/[^\d-]/g, ''));
