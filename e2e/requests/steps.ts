import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';

export const { requestCreate: CREATE, requestChange: CHANGE, requestDisplay: DISPLAY, inbox: INBOX } = ADDRESS;

export const file = { name: 'Plan #1 – 100%.txt', mimeType: 'text/plain', buffer: Buffer.from('Twelve') };

export const rowOf = (page: Page, text: string) => page.getByRole('row', { name: text }).first();
export const description = (page: Page) => page.locator('#description-textarea');
export const post = (page: Page) => page.locator('#post-textarea');
export const save = (page: Page) => page.getByRole('button', { name: 'Save' }).click();
export const close = (page: Page) => page.locator('tes-actions').getByRole('button', { name: 'Close' }).click();

/** Picks an entry of a searchable select. */
export async function choose(page: Page, id: string, text: string): Promise<void> {
  await page.locator(`#${id}`).click();
  await page.getByRole('option', { name: text }).first().click();
}

/** Keeps the calls to an address waiting until they are released. */
export async function hold(page: Page, address: RegExp): Promise<{ release: () => void }> {
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(address, (route) => released.then(() => route.fallback()));
  return { release };
}

/** Changes the value of the answers from an address. */
export async function rewrite<T>(page: Page, address: RegExp, change: (value: T) => unknown): Promise<void> {
  await page.route(address, async (route) => {
    const answer = await (await route.fetch()).json();
    await route.fulfill({ json: { ...answer, value: change(answer.value) } });
  });
}
