/*
 * Tests in the light and the dark scheme, with forced colours on, that the state of a tick box, a
 * choice, a page button, a tab and a switch can still be seen. A picture of the mark is taken
 * before and after it is operated, and equal pictures mean that the state can't be told by
 * looking. The comparisons are soft, so a mark that fails doesn't keep the later ones from being
 * tested.
 */
import type { Locator } from '@playwright/test';
import { expect, test } from '../helpers/portal';
import { button } from '../helpers/steps';

test.use({ gallery: true });

for (const colorScheme of ['light', 'dark'] as const)
  test(`${colorScheme} forced colours show what is ticked, switched on and chosen`, async ({ portal, page }) => {
    await page.emulateMedia({ forcedColors: 'active', colorScheme });
    /** The focus and the pointer would change the picture too. */
    const pictureOf = async (mark: Locator) => {
      await mark.evaluate((element: HTMLElement) => element.blur());
      await page.mouse.move(0, 0);
      // As base64 text, two pictures can be compared by content with `toBe`; two buffers would
      // differ by identity alone.
      return (await mark.screenshot({ animations: 'disabled' })).toString('base64');
    };

    await portal.open('/gallery/form');
    for (const mark of [page.getByLabel('Urgent'), page.getByLabel('Yes', { exact: true })]) {
      const before = await pictureOf(mark);
      await mark.check();
      expect.soft(await pictureOf(mark)).not.toBe(before);
    }

    await portal.open('/gallery/table');
    const second = button(page, '2').first();
    const other = await pictureOf(second);
    await second.click();
    expect.soft(await pictureOf(second)).not.toBe(other);

    await portal.open('/gallery/tabs');
    const groups = page.getByRole('tab', { name: 'Groups' });
    const closed = await pictureOf(groups);
    await groups.click();
    expect.soft(await pictureOf(groups)).not.toBe(closed);
    const stored = page.getByRole('switch', { name: 'Stored' });
    const off = await pictureOf(stored);
    await stored.click();
    expect.soft(await pictureOf(stored)).not.toBe(off);
  });
