/*
 * These tests cover the home screen: its panels, the favourites within them, and messages left in
 * the session storage. They change something by mouse, key or touch, check the screen, and then
 * often reload to see whether the change was kept. Saved panel changes are read from the request
 * log through `nextSave`, which skips the requests that only load panels. Failures of the backend
 * are set up before the step that meets them, to tell a failed load from an empty one.
 */
import type { Locator, Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { hold } from '../helpers/answers';
import { HOME } from '../helpers/menu-fixture';
import { expect, phone, test } from '../helpers/portal';
import { settled } from '../helpers/waiting';

const panels = (page: Page) => page.locator('.widget-block h2');
const panel = (page: Page, name: string) => page.locator('.widget-block', { has: page.getByRole('heading', { name }) });
const tiles = (page: Page) => page.locator('.flex-favourite');

/** Drags one element onto the middle of another. */
async function drag(page: Page, what: Locator, onto: Locator): Promise<void> {
  const middle = async (locator: Locator) => {
    const { x, y, width, height } = (await locator.boundingBox())!;
    return [x + width / 2, y + height / 2] as const;
  };
  // Hovering may scroll the page, so the target is measured only afterwards.
  await what.hover();
  const target = await middle(onto);
  await page.mouse.down();
  // Moves in 12 small steps, so the page gets a series of move events as in a real drag, not a
  // single jump.
  await page.mouse.move(...target, { steps: 12 });
  await page.mouse.up();
}

test.describe('the panels of the home screen', () => {
  test('keep the order into which they were dragged', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(HOME);
    await expect(panels(page)).toHaveText(['Favourites', 'Welcome', 'News']);
    expect(await portal.barriers('main')).toEqual([]);
    await drag(page, panels(page).nth(2), panels(page).nth(0));
    await expect(panels(page)).toHaveText(['News', 'Favourites', 'Welcome']);
    const saved = [];
    // Moving one panel shifts the other two, so three saves are expected. They may come in any
    // order and are sorted below.
    for (let i = 0; i < 3; i++) saved.push(await nextSave(portal));
    // The last but one character of the path is the id, as in an ending like (2). That works for
    // ids of one digit. News has id 2 and goes to place 0, which pushes the other two to 1 and 2.
    expect(saved.map(({ path, body }) => [path.slice(-2, -1), body]).sort()).toEqual([
      ['0', { SeqNo: 1 }],
      ['1', { SeqNo: 2 }],
      ['2', { SeqNo: 0 }],
    ]);
    await page.reload();
    await expect(panels(page)).toHaveText(['News', 'Favourites', 'Welcome']);
  });

  test('and the favourites in them move with Shift and an arrow', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(HOME);
    const inbox = tiles(page).filter({ hasText: 'Inbox' });
    // Inbox is the first tile, so moving left changes nothing, and moving right puts it second.
    await inbox.press('Shift+ArrowLeft');
    await inbox.press('Shift+ArrowRight');
    await expect(tiles(page)).toHaveText(['New request', 'Inbox', 'Aging report', 'Support ratings']);
    await expect(inbox).toBeFocused();
    // The tiles lie inside a panel that moves with Shift and an arrow itself. The keys pressed on
    // a tile must not move the panel too.
    await expect(panels(page)).toHaveText(['Favourites', 'Welcome', 'News']);

    const news = panels(page).getByRole('button', { name: 'News' });
    await news.press('Shift+ArrowUp');
    await expect(panels(page)).toHaveText(['Favourites', 'News', 'Welcome']);
    await expect(news).toBeFocused();
  });

  test('stay folded, and closed unless the server keeps them', async ({ portal, page }) => {
    await portal.signIn('admin');
    await portal.open(HOME);
    const news = panel(page, 'News');
    const rules = panel(page, 'House rules');
    await expect(page.locator('.widget-block:visible')).toHaveCount(6);
    await expect(panel(page, 'Contact').locator('.controls')).toHaveCount(0);
    await expect(rules.locator('.widget-body')).toBeHidden();
    await rules.getByTitle('Expand').click();
    // The height is read once without waiting, so the unfolded body has to have its full 200
    // pixels right after the click.
    expect(await rules.locator('.widget-body').evaluate((body) => body.clientHeight)).toBe(200);
    await news.getByTitle('Collapse').click();
    // The saves are read in the order of the clicks: unfolding House rules gives false, folding
    // News gives true.
    expect((await nextSave(portal)).body).toEqual({ IsCollapsedByDefault: false });
    expect((await nextSave(portal)).body).toEqual({ IsCollapsedByDefault: true });

    await panel(page, 'Own panel').getByTitle('Close').click();
    await rules.getByTitle('Close').click();
    await expect(page.getByRole('alert')).toContainText('This panel always stays.');
    // The refused panel disappears all the same, and is back only after the reload below.
    await expect(rules).toHaveCount(0);
    await page.reload();
    await expect(panels(page)).toHaveText(['Favourites', 'Welcome', 'News', 'House rules', 'Contact']);
    await expect(news.locator('.widget-body')).toBeHidden();
  });

  test('are reported as missing only after an empty answer, not after a failure', async ({ portal, page }) => {
    await portal.signIn('helena');
    portal.disturb({ entity: 'AppWidgetUsers', status: 500, times: 1 });
    await portal.open(HOME);
    await expect(page.getByRole('alert')).toContainText('The server is disturbed.');
    const none = page.getByText('No home page widgets have been found.');
    // This comes after the alert, when the load has already failed. Earlier it would pass simply
    // because nothing had been drawn.
    await expect(none).toBeHidden();
    await page.route('**/AppWidgetUsers?*', (route) => route.fulfill({ json: { value: [] } }));
    await page.reload();
    await expect(none).toBeVisible();
  });
});

/**
 * Waits for the next saved panel and skips other requests for the same entity, such as those that
 * load the list. The tests above can use it because their bodies run only after the whole module
 * has been loaded.
 */
const nextSave = async (portal: { nextRequest(entity: string): Promise<any> }) => {
  for (;;) {
    const request = await portal.nextRequest('AppWidgetUsers');
    if (request.method === 'PUT') return request;
  }
};

test.describe('favourites', () => {
  test('can be opened, moved and removed', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(HOME);
    await expect(tiles(page)).toHaveText(['Inbox', 'New request', 'Aging report', 'Support ratings']);
    // The fourth tile is dropped on the third, so the two change places.
    await drag(page, tiles(page).nth(3), tiles(page).nth(2));
    await expect(tiles(page)).toHaveText(['Inbox', 'New request', 'Support ratings', 'Aging report']);
    // The reload could cut off the request that saves the new order, so this waits for it first.
    await settled(portal);
    await page.reload();
    await expect(tiles(page)).toHaveText(['Inbox', 'New request', 'Support ratings', 'Aging report']);

    await tiles(page).filter({ hasText: 'Aging report' }).click();
    await expect(page).toHaveURL(new RegExp(ADDRESS.aging));
    await page.goBack();

    for (const name of ['Inbox', 'New request', 'Support ratings', 'Aging report']) {
      const tile = page.locator('.tile', { hasText: name });
      // The button for removing belongs to the tile under the pointer, so each tile is hovered
      // first.
      await tile.hover();
      await tile.getByRole('button', { name: 'Click to remove' }).click();
      await expect(tile).toHaveCount(0);
    }
    await expect(page.getByText('No page has been added to favorites yet.')).toBeVisible();
  });

  test('that fail to load are not reported as missing', async ({ portal, page }) => {
    await portal.signIn('helena');
    // Without `times` every attempt fails, however often the favourites are requested.
    portal.disturb({ entity: 'AppUserFavourites', status: 500 });
    await portal.open(HOME);
    await expect(page.getByRole('alert')).toContainText('The server is disturbed.');
    await expect(page.getByText('No page has been added to favorites yet.')).toBeHidden();
  });

  test('are shown even if the app parameters fail, and that failure is shown once', async ({ portal, page }) => {
    await portal.signIn('helena');
    portal.disturb({ entity: 'AppParameters', errors: 'No parameters today' });
    await portal.open(HOME);
    await expect(tiles(page)).toHaveCount(4);
    // Counting instead of checking for visibility also catches a second copy of the message.
    await expect(page.getByText('No parameters today')).toHaveCount(1);
  });

  test('that cannot be removed stay, and say why', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(HOME);
    portal.disturb({ entity: 'AppUserFavourites', method: 'DELETE', errors: 'Favourites are locked.', times: 1 });
    await page.locator('.tile').first().hover();
    await page.getByRole('button', { name: 'Click to remove' }).first().click();
    await expect(page.getByRole('alert')).toContainText('Favourites are locked.');
    // A refused removal must leave all four tiles in place.
    await expect(tiles(page)).toHaveCount(4);

    // This one was removed in another tab.
    portal.disturb({ entity: 'AppUserFavourites', method: 'DELETE', status: 404, times: 1 });
    await page.locator('.tile').first().hover();
    await page.getByRole('button', { name: 'Click to remove' }).first().click();
    // A 404 means that the favourite is already gone, so the tile is removed as after a success.
    await expect(tiles(page)).toHaveCount(3);
    await panels(page).first().getByTitle('Collapse').click();
    await expect(page.getByRole('alert')).toHaveCount(0);
  });

  test('say that the menu is missing, and only the sidebar says why', async ({ portal, page }) => {
    await portal.signIn('helena');
    // Without the stored menu the page has to request it, and so runs into the failure set up
    // below.
    await page.evaluate(() => localStorage.removeItem('user_menu'));
    // Both answers are held so that their order is fixed: the menu fails first, and the favourites
    // arrive when there is no menu to match them with.
    const [favourites, menu] = [await hold(page, '**/AppUserFavourites*'), await hold(page, '**/AppMenus*')];
    portal.disturb({ entity: 'AppMenus', errors: 'No menu today' });
    await portal.open(HOME);
    await expect(panels(page).first()).toBeVisible();
    menu();
    await expect(page.getByText('No menu today')).toHaveCount(1);
    favourites();
    await expect(page.getByText('Unable to load your favorites')).toBeVisible();
    // Checked again because the favourites have reported their own problem by now, and must not
    // repeat the reason.
    await expect(page.getByText('No menu today')).toHaveCount(1);
  });

  for (const [device, viewport] of [
    ['a phone', phone.viewport],
    ['a tablet', { width: 820, height: 1180 }],
    ['a laptop with a touch screen', { width: 1280, height: 800 }],
  ] as const) {
    test.describe(`on ${device}`, () => {
      // The later entries override those of the phone. Widths of 820 and less count as mobile,
      // while the laptop with 1280 has touch but no mobile layout.
      test.use({ ...phone, viewport, isMobile: viewport.width < 1000 });

      test('a tap opens one, wherever it is tapped; only a long press shows how to remove it', async ({
        portal,
        page,
      }) => {
        await portal.signIn('helena');
        await portal.open(HOME);
        const tile = tiles(page).first();
        const remove = page.locator('.tile').first().getByRole('button', { name: 'Click to remove' });
        // The button is in the page but transparent, so its opacity is checked and not its
        // presence.
        await expect(remove).toHaveCSS('opacity', '0');
        const { x, y, width } = (await tile.boundingBox())!;
        // Taps 10 pixels from the top and right edges, as the whole tile has to react and not just
        // its middle.
        await page.touchscreen.tap(x + width - 10, y + 10);
        await expect(page).toHaveURL(new RegExp(ADDRESS.inbox));
        await page.goBack();

        // Playwright's touchscreen can only tap. A long press needs the start and the end of the
        // touch as separate events, which the DevTools protocol of Chromium offers.
        const finger = await page.context().newCDPSession(page);
        const touch = (type: 'touchStart' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
          finger.send('Input.dispatchTouchEvent', { type, touchPoints });
        await expect(tile).toBeVisible();
        await touch('touchStart', { x: x + width / 2, y: y + 50 });
        // The finger stays down while this waits, so the press lasts as long as the page needs to
        // show the button.
        await expect(remove).toHaveCSS('opacity', '1');
        await touch('touchEnd');
        // Lifting the finger after a long press must not count as a tap that opens the favourite.
        expect(new URL(page.url()).hash).toBe(`#${HOME}`);
        await remove.tap();
        await expect(tiles(page)).toHaveCount(3);
      });
    });
  }
});

test('messages that other parts of the page have stored are shown once', async ({ portal, page }) => {
  await portal.signIn('helena');
  // The entries have to be stored before the home screen opens, because it reads them then.
  await page.evaluate(() => {
    sessionStorage.setItem('guardTimeout', 'timeout');
    sessionStorage.setItem('UserDeviceRes', JSON.stringify({ errors: [{ message: 'Unknown device' }] }));
  });
  await portal.open(HOME);
  await expect(page.getByText('Unknown device')).toBeVisible();
  await expect(page.getByText('Looks like the server is taking to long to respond')).toBeVisible();
  // Session storage survives a reload, so the messages would come back if they hadn't been removed
  // after being shown.
  await page.reload();
  // Waits until the screen is drawn again. Without this, the check for no alerts could pass too
  // early.
  await expect(panels(page)).toHaveCount(3);
  await expect(page.getByRole('alert')).toHaveCount(0);
});
