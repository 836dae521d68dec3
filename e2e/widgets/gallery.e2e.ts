/*
 * Follows the links of each gallery group and tests the page behind each one at two sizes: on a
 * desk for barriers, on a phone for content wider than the window. The soft checks carry the
 * link's name, so one run can report several widgets.
 */
import { expect, phone, test } from '../helpers/portal';

test.use({ gallery: true });

for (const group of ['Messages and dialogs', 'Form fields', 'Lists and charts', 'Files'])
  test(`${group}: every widget fits a desk and a phone, and keeps nobody out`, async ({ portal, page }) => {
    test.slow();
    await portal.signIn('manager');
    await portal.open('/gallery');
    const links = page.getByRole('list', { name: group }).getByRole('link');
    await expect(links.first()).toBeVisible();
    // This reads the list without waiting, so the first link must be visible by now.
    const names = await links.allTextContents();
    for (const name of names) {
      const link = links.getByText(name, { exact: true });
      await link.click();
      await expect(link).toHaveAttribute('aria-current', 'page');
      await expect(page.getByRole('region').first()).toBeVisible();
      expect.soft(await portal.barriers('main'), name).toEqual([]);
      await page.setViewportSize(phone.viewport);
      const overflow = () => page.evaluate(() => document.documentElement.scrollWidth - window.innerWidth);
      await expect.soft.poll(overflow, `${name} is wider than a phone`).toBeLessThanOrEqual(0);
      await page.setViewportSize({ width: 1280, height: 800 });
    }
  });
