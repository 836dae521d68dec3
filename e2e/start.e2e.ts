/*
 * Checks no more than that the app element gets attached.
 */
import { expect, test } from './portal';

test('the start page loads', async ({ portal, page }) => {
  await portal.open('/');
  await expect(page.locator('app')).toBeAttached();
});
