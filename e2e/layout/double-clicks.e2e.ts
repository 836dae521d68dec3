/*
 * These tests click and tap at fixed coordinates, because what matters is which element lies under
 * the pointer at the second click. A target is measured first and then pressed at its spot, even
 * if the view has changed in between. They show that a second press is ignored where the first has
 * brought up something new, while word selection, neighbouring controls and a deliberate third
 * click still work.
 */
import type { Locator, Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, phone, tablet, test } from '../helpers/portal';
import { button } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { cell } from '../accounts/steps';

// The mouse is moved to viewport coordinates and nothing is scrolled for it, so every target has
// to lie within this area.
test.use({ ...tablet, viewport: { width: 1280, height: 1300 } });

interface Spot {
  x: number;
  y: number;
}

/**
 * Returns the middle of an element: with x 100 and width 40 it is 120. The element has to be
 * visible, as it has no box otherwise.
 */
async function spotOf(target: Locator): Promise<Spot> {
  const { x, y, width, height } = (await target.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/**
 * Clicks several times on the same spot. Like a browser, it numbers the clicks: those that follow each other within half a
 * second count as a double or triple click.
 */
async function click(page: Page, { x, y }: Spot, { times = 2, pause = 150 } = {}): Promise<void> {
  await page.mouse.move(x, y);
  for (let clickCount = 1; clickCount <= times; clickCount++) {
    // The pause lies only between clicks, so a single click doesn't wait.
    if (clickCount > 1) await page.waitForTimeout(pause);
    await page.mouse.down({ clickCount });
    await page.mouse.up({ clickCount });
  }
}

test('the second click of a double click presses nothing in the view that the first one has opened', async ({
  portal,
  page,
}) => {
  const title = page.locator('#record-title');
  await portal.signIn('admin');
  await portal.open(ADDRESS.externalSystems);
  await settled(portal);
  // All three pauses are shorter than half a second, so each pair counts as a double click.
  for (const pause of [0, 100, 400]) {
    await click(page, await spotOf(button(page, 'Create')), { pause });
    await expect(title).toHaveText('New External System');
    await button(page, 'Back').click();
  }

  // The same for a row. The record that it opens has a tick box exactly where the row was clicked.
  const active = page.locator('#user-active');
  await portal.open(ADDRESS.internalUsers);
  await cell(page, 'Ada Quintana').click();
  await settled(portal);
  // The first visit only measures where the tick box appears. The double click then hits the list
  // at this spot.
  const box = await spotOf(active);
  await button(page, 'Back').click();
  await click(page, box);
  // A second click that got through would have cleared the box.
  await expect(active).toBeChecked();

  const [assigned, add] = [page.locator('#role-users').getByRole('row'), button(page, 'Add Ada Quintana')];
  await portal.open(ADDRESS.accessRoles);
  await cell(page, 'Auditor').click();
  const arrow = await spotOf(add);
  await button(page, 'Back').click();
  await click(page, arrow);
  // Ada can still be added, so the second click didn't reach the arrow.
  await expect(add).toBeVisible();

  // A double click on the arrow moves only one user, although the next one has moved under the pointer. A third click is
  // intentional and moves that one too.
  const before = await assigned.count();
  await click(page, arrow);
  await expect(assigned).toHaveCount(before + 1);
  // The first click moves one user, the second is ignored and the third moves another. With the
  // one from before that makes three.
  await click(page, arrow, { times: 3 });
  await expect(assigned).toHaveCount(before + 3);
});

test.describe('on a phone, which counts no taps', () => {
  test.use(phone);

  test('the second tap presses nothing in a new view, but two neighbours can be tapped at once', async ({
    portal,
    page,
  }) => {
    // Runs before the scripts of each page that is loaded, so the portal sees only the altered
    // events.
    await page.addInitScript(() => {
      const counted = Object.getOwnPropertyDescriptor(UIEvent.prototype, 'detail')!;
      const get = function (this: MouseEvent): number {
        // Caps the click count at 1: 2 becomes 1, and 0 stays 0. The portal then can't recognise
        // the second tap by its number.
        return Math.min(counted.get!.call(this), 1);
      };
      Object.defineProperty(MouseEvent.prototype, 'detail', { get });
    });
    const tap = ({ x, y }: Spot) => page.touchscreen.tap(x, y);
    await portal.open('/login');
    const [role, stay] = ['Select Role', 'Keep Me'].map((hasText) => page.locator('label', { hasText }));
    const [left, right] = [(await role.boundingBox())!, (await stay.boundingBox())!];
    // The taps land 3 pixels inside the facing edges of two labels. They are close in place and
    // time but hit different controls, so both have to count.
    await tap({ x: left.x + left.width - 3, y: left.y + 10 });
    await tap({ x: right.x + 3, y: right.y + 10 });
    await expect(role.getByRole('checkbox')).toBeChecked();
    await expect(stay.getByRole('checkbox')).toBeChecked();

    await portal.signIn('admin');
    await portal.open(ADDRESS.externalSystems);
    await settled(portal);
    // Measured once for both taps, because the button is gone after the first.
    const create = await spotOf(button(page, 'Create'));
    await tap(create);
    await tap(create);
    await expect(page.locator('#record-title')).toHaveText('New External System');
  });
});

test('a double click selects a word, and presses a button that is still there twice', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.internalUsers);
  await settled(portal);
  await button(page, 'Create').click();
  const name = page.locator('#user-fullname');
  await name.fill('AbelLima');
  const { x, y } = (await name.boundingBox())!;
  await click(page, { x: x + 25, y: y + 15 });
  // The name has no space, so the double click selects all of it.
  expect(await page.evaluate(() => getSelection()?.toString())).toBe('AbelLima');
  const active = page.getByText('Active', { exact: true }).last();
  await click(page, await spotOf(active));
  await expect(page.locator('#user-active')).toBeChecked();
  // This single press clears the box, which proves that clicks on this spot do reach it.
  await click(page, await spotOf(active), { times: 1 });
  await expect(page.locator('#user-active')).not.toBeChecked();
});
