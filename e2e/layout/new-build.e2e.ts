/*
 * Simulates script files that have vanished from the server and checks that the portal offers a
 * reload. Routes answer the chosen files with 404; the tests then either accept the offer or close
 * it and go on working. A last test checks the font size of a field on a phone.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, phone, tablet, test } from '../helpers/portal';

const ORDERS = ADDRESS.salesOrders;
const CERTIFICATIONS = ADDRESS.certifications;

test.use(tablet);

const offer = (page: Page) => page.locator('reload-offer');

test('a select whose file is gone says so, and a reload mends it', async ({ portal, page }) => {
  portal.expectError(/Failed to load resource/);
  await page.route('**/chunk-*.js', async (route) => {
    const response = await route.fetch();
    // The file is recognised by its content. The other chunks pass through unchanged, so only the
    // select is missing.
    await route.fulfill((await response.text()).includes('[["tes-select-search"]]') ? { status: 404 } : { response });
  });
  await portal.signIn('helena');
  await portal.open(ORDERS);
  await expect(page.getByText('This part could not be loaded.').first()).toBeVisible();
  // Waits for handlers that are still running, so that the reload gets the real file.
  await page.unrouteAll({ behavior: 'wait' });
  await offer(page).getByRole('button', { name: 'Reload the page' }).click();
  await expect(page.locator('ng-select').first()).toBeVisible();
  await expect(offer(page)).toBeEmpty();
});

test('a download whose file is gone offers to reload, and leaves what was typed', async ({ portal, page, context }) => {
  portal.expectError(/Failed to load resource|MissingFile/);
  await context.route('**/worker-*.js', (route) => route.fulfill({ status: 404 }));
  await portal.signIn('helena');
  await portal.open(CERTIFICATIONS);
  const search = page.locator('tes-table').getByRole('searchbox').first();
  await search.fill('Senior');
  await page.getByRole('button', { name: 'Download' }).click();
  await expect(offer(page)).toContainText('Save or copy what you have typed');
  await offer(page).getByRole('button', { name: 'Close' }).click();
  await expect(offer(page)).toBeEmpty();
  await expect(page.locator('tes-toasts')).toBeEmpty();
  // Closing the offer must not reload the page, which would lose this text.
  await expect(search).toHaveValue('Senior');
});

test.describe('on a touch screen', () => {
  test.use(phone);

  test('fields are large enough not to make the page zoom', async ({ portal, page }) => {
    await portal.open('/');
    // Safari on iOS zooms into a focused field whose font is smaller than 16 pixels.
    await expect(page.getByLabel('Password')).toHaveCSS('font-size', '16px');
  });
});
