/*
 * Follows the gallery's links one after another, checking each widget for accessibility faults at
 * desk width and for sideways overflow at phone width; the soft checks let a single run report
 * faults of several widgets.
 */
import { expect, phone, test } from './portal';

test.use({ gallery: true });

test('every widget fits a desk and a phone, and keeps nobody out', async ({ portal, page }) => {
  test.slow();
  await portal.signIn('manager');
  await portal.open('/gallery');
  const links = page.getByRole('navigation').getByRole('listitem').getByRole('link');
  await expect(links.first()).toBeVisible();
  const names = await links.allTextContents();
  for (const name of names) {
    await links.getByText(name, { exact: true }).click();
    await expect(page.getByRole('region').first()).toBeVisible();
    expect.soft(await portal.barriers('main'), name).toEqual([]);
    await page.setViewportSize(phone.viewport);
    // Content 410 pixels wide in a window of 390 gives 20 and fails.
    const overflow = () => page.evaluate(() => document.documentElement.scrollWidth - window.innerWidth);
    await expect.soft.poll(overflow, `${name} is wider than a phone`).toBeLessThanOrEqual(0);
    await page.setViewportSize({ width: 1280, height: 800 });
  }
});
