/*
 * Drives the side menu in a real browser with the pointer, the keyboard, the search field and
 * touch. The hook before each test installs the menu entries, signs in and opens the same screen,
 * so a test depends on nothing that another one left behind. From there the tests follow entries
 * down the levels. They judge the result from outside: by the hash of the address, by the class
 * that marks the layout as collapsed, and by where the focus is.
 */
import type { Page } from '@playwright/test';
import { HELP, HOME, useFullMenu } from '../helpers/menu-fixture';
import { expect, phone, test } from '../helpers/portal';

/**
 * The whole hash is compared, query included, because several entries lead to the same route and
 * differ only in `Show`. The check is repeated until it holds or times out.
 */
const opened = (page: Page, route: string) => expect(page).toHaveURL((url) => url.hash === `#${route}`);
/**
 * A pattern finds this class among others. A plain string would have to equal the whole class
 * attribute.
 */
const collapsed = /nav-collapsed/;

test.beforeEach(async ({ portal, page }) => {
  await useFullMenu(page);
  await portal.signIn('manager');
  await portal.open(HOME);
  // Being attached is enough: the menu starts collapsed, and on a phone its entries are hidden.
  await expect(page.locator('.sidebar-menu').first()).toBeAttached();
});

test('opens lists, levels and screens with the pointer', async ({ portal, page }) => {
  const menu = page.locator('#sidebar');
  const list = menu.getByRole('button', { name: 'List' });
  const layout = page.locator('layout');
  await expect(layout).toHaveClass(collapsed);
  await menu.hover();
  await expect(layout).not.toHaveClass(collapsed);
  expect(await portal.barriers('layout')).toEqual([]);

  await list.click();
  await menu.getByRole('button', { name: 'Inner' }).click();
  await menu.getByRole('link', { name: 'Deep' }).click();
  await opened(page, `${HELP}?Show=Deep&Id=7`);
  await expect(menu.locator('[aria-current]')).toHaveText('Deep');

  // Opening one list closes the other.
  await menu.getByRole('button', { name: 'Other' }).click();
  await expect(menu.getByRole('link', { name: 'Else' })).toBeVisible();
  await expect(menu.getByRole('link', { name: 'Deep' })).toBeHidden();

  // The list has to be opened again, since opening the other one closed it.
  await list.click();
  await menu.getByRole('button', { name: 'Desk' }).click();
  await menu.getByRole('button', { name: 'Room' }).click();
  await menu.getByRole('link', { name: 'Far' }).click();
  await opened(page, `${HELP}?Show=Far&Id=7`);
  // An entry that is moved out of the window still counts as visible, so only the viewport check
  // proves that this level was brought into sight.
  await expect(menu.getByRole('link', { name: 'Far' })).toBeInViewport();

  // On the home screen, the menu returns to its first level.
  await page.getByRole('link', { name: 'Home' }).click();
  await expect(menu.getByRole('link', { name: 'Plain' })).toBeInViewport();
  await expect(layout).toHaveClass(collapsed);
});

test('is used by keyboard alone', async ({ page }) => {
  const focused = page.locator(':focus');
  const menu = page.locator('#sidebar');
  await page.keyboard.press('Tab');
  await expect(focused).toHaveText('Skip to the content');
  await page.keyboard.press('Tab');
  // No pointer is involved: the focus alone must expand the menu.
  await expect(page.locator('layout')).not.toHaveClass(collapsed);

  await menu.getByRole('button', { name: 'List' }).focus();
  await page.keyboard.press('Enter');
  await menu.getByRole('button', { name: 'Desk' }).focus();
  await page.keyboard.press('Enter');
  await expect(focused).toHaveText('Desk');
  // The entry and the link back from its level have the same text, so only the class tells which
  // of them has the focus.
  await expect(focused).toHaveClass('back-link');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(focused).toHaveText('Room');

  // Each Escape goes back one step, and moves the focus to the entry that was chosen in that step.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  // The first Escape leaves the level of Room, the second leaves that of Desk. The focus is now on
  // the entry Desk, no longer on the link back.
  await expect(focused).toHaveText('Desk');
  await expect(focused).not.toHaveClass('back-link');
  await page.keyboard.press('Escape');
  await expect(focused).toHaveText('List');
  await expect(menu.getByRole('link', { name: 'Listed' })).toBeHidden();

  await menu.getByRole('link', { name: 'Plain' }).focus();
  await page.keyboard.press('Enter');
  await opened(page, `${HELP}?Show=Plain&Id=7`);
  await expect(page.locator('#content')).toBeFocused();
  await expect(page.locator('layout')).toHaveClass(collapsed);
});

test('finds screens by any of their words', async ({ page }) => {
  await page.locator('#sidebar').hover();
  const search = page.getByRole('combobox', { name: 'Search' });
  await search.fill('h');
  await page.getByRole('option', { name: 'Application Help' }).click();
  await opened(page, HELP);
  await expect(search).toHaveValue('');
  // The entries of this menu open the same route with a query. Without the query, none of them is
  // the current one.
  await expect(page.locator('#sidebar [aria-current]')).toHaveCount(0);

  await search.fill('nowhere');
  await expect(page.getByText('No results found.')).toBeVisible();
  await search.fill('screen far');
  // A single pattern demands exactly one option, so this also shows that both words together
  // narrow the result to Far.
  await expect(page.getByRole('option')).toHaveText(/List > Desk > Room > Far/);
  await page.keyboard.press('Enter');
  await opened(page, `${HELP}?Show=Far&Id=7`);
});

test('stays pinned after a reload of the page', async ({ page }) => {
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.reload();
  // The ratio of 1 demands the whole link, so a strip of a collapsed menu would not pass.
  await expect(page.getByRole('link', { name: 'Plain' })).toBeInViewport({ ratio: 1 });
  await page.getByRole('button', { name: 'Menu' }).click();
  await expect(page.locator('layout')).toHaveClass(collapsed);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('lies over the screen until an entry is chosen', async ({ portal, page }) => {
    const button = page.getByRole('button', { name: 'Menu' });
    const plain = page.getByRole('link', { name: 'Plain' });
    await expect(plain).toBeHidden();
    await button.tap();
    expect(await portal.barriers('layout')).toEqual([]);
    await page.keyboard.press('Escape');
    await expect(plain).toBeHidden();
    await expect(button).toBeFocused();

    await button.tap();
    await plain.tap();
    await opened(page, `${HELP}?Show=Plain&Id=7`);
    await expect(plain).toBeHidden();
    // Anything that stuck out to the right, such as a menu put away there, would make this width
    // larger than 390.
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390);
  });
});

test.describe('on a tablet held sideways', () => {
  // The viewport comes after the spread, so it replaces the one of the phone while the other phone
  // settings stay.
  test.use({ ...phone, viewport: { width: 1180, height: 820 } });

  test('lies over the screen until an entry is chosen; a tap beside it only puts it away', async ({ page }) => {
    const menu = page.locator('#sidebar');
    const layout = page.locator('layout');
    const icons = { position: { x: 20, y: 100 } };
    await menu.tap(icons);
    await menu.getByRole('link', { name: 'Plain' }).tap();
    await opened(page, `${HELP}?Show=Plain&Id=7`);
    await expect(layout).toHaveClass(collapsed);

    await menu.tap(icons);
    await expect(layout).not.toHaveClass(collapsed);
    const user = (await page.locator('.user').boundingBox())!;
    // A tap at bare coordinates skips the locator's check that the element itself receives it. The
    // tap may close the menu but must not reach the user's button below.
    await page.touchscreen.tap(user.x + 10, user.y + 10);
    await expect(layout).toHaveClass(collapsed);
    await expect(page.locator('.user-menu')).toBeHidden();
  });
});
