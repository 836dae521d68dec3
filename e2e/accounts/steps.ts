import type { Page } from '@playwright/test';
import type { Portal } from '../helpers/portal';
import { button } from '../helpers/steps';

export const press = (page: Page, name: string) => button(page, name).last().click();
export const cell = (page: Page, name: string) => page.getByRole('cell', { name, exact: true }).first();
export const sortBy = (page: Page, name: string) =>
  page.getByRole('columnheader').getByRole('button', { name }).click();
export const title = (page: Page) => page.locator('#record-title');
export const rowsOf = (page: Page, list: string) => page.locator(`#${list}`).getByRole('row');

/** Opens a tab and waits until it is drawn. Otherwise the next step might use the buttons of the previous tab. */
export async function tab(page: Page, name: string): Promise<void> {
  await page.getByRole('tab', { name, exact: true }).click();
  await page.getByRole('tab', { name, exact: true, selected: true }).waitFor();
}

/** Types into the fields with these ids. */
export async function fill(page: Page, texts: Record<string, string>): Promise<void> {
  for (const [id, text] of Object.entries(texts)) await page.locator(`#${id}`).fill(text);
}

export async function choose(page: Page, choices: Record<string, string>): Promise<void> {
  for (const [id, label] of Object.entries(choices)) await page.locator(`#${id}`).selectOption({ label });
}

/** The requests that were sent to change an entity since the last check. */
export const writes = (portal: Portal, entity: string) =>
  portal.requests(entity).filter(({ method }) => method !== 'GET');
