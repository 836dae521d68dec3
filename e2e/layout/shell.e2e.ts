/*
 * Checks what surrounds the individual screens: the way through the sign-in, the right to open a
 * screen, the menu, refresh, sign-out, start-up messages and the chat. A typical test signs in,
 * arranges a fault or a delayed answer, and only then opens a route, since the portal sends its
 * first requests on opening. Outcomes are read from the hash of the address, from what is visible
 * and from the recorded requests. A check that something is absent usually follows a wait for
 * something else, as it could otherwise pass before the page has got that far.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { hold } from '../helpers/answers';
import { HELP, HOME } from '../helpers/menu-fixture';
import { expect, test } from '../helpers/portal';
import { settled } from '../helpers/waiting';

const AGING = ADDRESS.aging;
const EXTERNAL_SYSTEMS = ADDRESS.externalSystems;

/**
 * Compares the whole hash, parameters included, and keeps trying until it fits or the time is up.
 * A route with additional parameters therefore doesn't count as the plain route.
 */
const opened = (page: Page, route: string) => expect(page).toHaveURL((url) => url.hash === `#${route}`);
const userMenu = (page: Page) => page.getByRole('button', { name: 'User' });

test('a deep link leads through the sign-in, and then checks the right to the screen', async ({ portal, page }) => {
  await portal.open(`${AGING}?Mode=A&Id=7`);
  await page.locator('[name=username]').fill('helena');
  await page.locator('[name=password]').fill('helena-2024');
  // Up to here nobody is signed in, so the right to the screen must not have been asked for yet.
  expect(portal.requests('AppTransactions')).toEqual([]);
  await page.keyboard.press('Enter');
  await opened(page, `${AGING}?Mode=A&Id=7`);
  // The right belongs to the screen and not to one call of it: the filter has the route with "/#"
  // in front, but without Mode and Id, although the address keeps both.
  expect((await portal.nextRequest('AppTransactions')).query['$filter']).toBe(`URL eq '/#${AGING}'`);
});

test('opening a screen without the right to it ends the session', async ({ portal, page }) => {
  await portal.signIn('customer');
  await portal.open(EXTERNAL_SYSTEMS);
  await opened(page, '/login');
  await portal.nextRequest('revoke');
  expect(await page.evaluate(() => localStorage.getItem('access_token'))).toBeNull();
  await expect(page.getByRole('alert')).toContainText('does not have access to the requested page');

  // A screen that was remembered during the sign-in may be the previous user's. A user who can't open it comes to the home
  // screen.
  await portal.open(AGING);
  // The session has ended, so this route leads to the sign-in as well and is the one remembered
  // for the next user, Carla.
  await opened(page, '/login');
  portal.disturb({ entity: 'AppTransactions', errors: 'Not in your contract.' });
  await page.locator('[name=username]').fill('carla');
  await page.locator('[name=password]').fill('carla-2024');
  await page.keyboard.press('Enter');
  await opened(page, HOME);
  await expect(page.getByRole('alert')).toContainText('Not in your contract.');
});

test('a check that fails leads home and says why', async ({ portal, page }) => {
  await portal.signIn('manager');
  // Limited to one request, so the second attempt below gets a regular answer and reaches the
  // screen.
  portal.disturb({ entity: 'AppTransactions', status: 500, times: 1 });
  await portal.open(AGING);
  await opened(page, HOME);
  await expect(page.getByRole('alert')).toContainText('The server is disturbed.');
  await portal.open(AGING);
  await opened(page, AGING);
});

test('a loading sign is shown until a slow first screen appears', async ({ portal, page }) => {
  await portal.signIn('manager');
  const answer = await hold(page, /AppTransactions/);
  await portal.open(AGING);
  const starting = page.locator('.starting');
  // The held request shows that the portal is waiting for the check of the right. Only then is it
  // certain that the sign is seen during the wait.
  await expect.poll(() => answer.count).toBe(1);
  await expect(starting).toBeVisible();
  answer();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/Aging/);
  await expect(starting).toHaveCount(0);
});

test('a screen whose files cannot be fetched leaves the user where he is, and says so', async ({ portal, page }) => {
  // Finds the script by its content, because names of built files can change with each build.
  // Scripts without this text are passed on as they came, so only the screen behind the link fails
  // to load.
  await page.route('**/*.js', async (route) => {
    const answer = await route.fetch();
    if ((await answer.text()).includes('APP.HELP.VERSIONS')) await route.abort();
    else await route.fulfill({ response: answer });
  });
  portal.expectError(/Failed to (load resource|fetch dynamically imported module)/);
  await portal.signIn('manager');
  await portal.open(HOME);
  await userMenu(page).click();
  await page.getByRole('link', { name: 'About' }).click();
  await expect(page.getByRole('button', { name: 'Reload the page' })).toBeVisible();
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Helena');
});

test('a reload of the page requests everything only once', async ({ portal, page }) => {
  await portal.signIn('manager');
  await portal.open(HOME);
  await userMenu(page).click();
  // The name and the finished sidebar are awaited before counting, so that the requests behind
  // them are already on the record.
  await expect(page.getByText('Helena Ruiz')).toBeVisible();
  await expect(page.locator('#sidebar tes-loading')).toHaveCount(0);
  for (const entity of ['AppMenus', 'AppParameters', 'UserBasicProfiles', 'UserNotificationCounts']) {
    // The second argument puts the entity's name into the failure message, which would otherwise
    // not tell which round of the loop failed.
    expect(portal.requests(entity), entity).toHaveLength(1);
  }
  await expect(page.locator('#notifications-dropdown-toggle')).toHaveText(/\d/);
});

test('refresh builds the screen anew and leaves no trace in the history', async ({ portal, page }) => {
  await portal.signIn('manager');
  await portal.open(HOME);
  await userMenu(page).click();
  await page.getByRole('link', { name: 'Help' }).click();
  await opened(page, HELP);
  const heading = page.getByRole('main').getByRole('heading').first();
  // Marks the element itself. A screen that is built anew has a new heading without the mark,
  // while one that only reloaded its data would keep it.
  await heading.evaluate((element) => element.setAttribute('data-old', ''));
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.locator('[data-old]')).toHaveCount(0);
  await expect(heading).toBeVisible();
  await opened(page, HELP);
  // Going back once must be enough to reach the home screen. An entry left by the refresh would
  // lead to the help screen again.
  await page.goBack();
  await opened(page, HOME);
});

test('refresh opens the screen however often it is pressed', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(AGING);
  const heading = page.getByRole('heading', { level: 1 });
  await expect(heading).toBeVisible();
  const allow = await hold(page, '**/AppTransactions?*');
  // Each press waits until its own request is on the way, so three checks are open at the same
  // time when they are released. The screen has to appear although the earlier ones were
  // overtaken.
  for (let presses = 0; presses < 3; presses++) {
    const asked = page.waitForRequest('**/AppTransactions?*');
    await page.getByRole('button', { name: 'Refresh' }).click();
    await asked;
  }
  allow();
  await expect(heading).toBeVisible();
  await opened(page, AGING);
});

test('signing out ends the session here and at the backend', async ({ portal, page }) => {
  await portal.signIn('manager');
  await portal.open(HOME);
  // Read before signing out, because the token is needed for the comparison with the revoke
  // request and is no longer stored by then.
  const token = await page.evaluate(() => localStorage.getItem('access_token'));
  await userMenu(page).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  await opened(page, '/login');
  expect((await portal.nextRequest('revoke')).query['token']).toContain(token);
  expect(await page.evaluate(() => [localStorage.getItem('user_menu'), sessionStorage.length])).toEqual([null, 0]);
  await page.goBack();
  await opened(page, '/login');
});

test('messages about the start-up stay until the user opens another screen', async ({ portal, page }) => {
  await page.route('**/environment.json', async (route) => {
    // Takes title and timeout out of the real configuration and passes on the rest. The two
    // underscore names only receive the values that are dropped.
    const { title: _, timeout: __, ...rest } = await (await route.fetch()).json();
    await route.fulfill({ json: rest });
  });
  await portal.signIn('manager');
  await page.evaluate(() => sessionStorage.setItem('showUpdateMessage', 'true'));
  await portal.open(HOME);
  await expect(page.getByText('Missing environment variable: title')).toBeVisible();
  await expect(page.getByText('Missing environment variable: timeout')).toBeVisible();
  await userMenu(page).click();
  await page.getByRole('link', { name: 'About' }).click();
  await expect(page.getByText('Missing environment variable')).toHaveCount(0);
});

test('an entry from another system shows its screen alone', async ({ portal, page }) => {
  await portal.signIn('manager');
  // This entry has to be stored before the portal is opened, because the layout that is checked is
  // the one built on opening.
  await page.evaluate((route) => localStorage.setItem('access_url', route), HELP);
  await portal.open(HELP);
  await expect(page.locator('.content-wrap-transaction')).toBeVisible();
  await expect(page.locator('#sidebar, [navbar]')).toHaveCount(0);
  // A menu request could still come late, so its absence is checked only when the portal has
  // settled.
  await settled(portal);
  expect(portal.requests('AppMenus')).toEqual([]);
});

test('the shell stays usable without menu and parameters', async ({ portal, page }) => {
  await portal.signIn('manager');
  portal.disturb({ entity: 'AppMenus', status: 500 });
  // The two faults differ in kind: the menu fails with a status of 500, the parameters with an
  // error text. Only the first is announced as an expected browser error.
  portal.disturb({ entity: 'AppParameters', errors: 'No parameters today' });
  portal.expectError(/AppMenus/);
  await portal.open(HOME);
  await expect(page.getByRole('button', { name: 'No permission to view notifications.' })).toBeVisible();
  await expect(page.locator('#sidebar tes-loading')).toHaveCount(0);
  await userMenu(page).click();
  await expect(page.getByRole('link', { name: 'Help' })).toHaveCount(0);
  await page.getByRole('link', { name: 'Feedback' }).click();
  await expect(page.getByRole('main').getByRole('heading').first()).toBeVisible();
});

test('a menu that failed to load appears once another part of the page has loaded it', async ({ portal, page }) => {
  await portal.signIn('manager');
  // Only the first request for the menu fails. The sidebar must then show the result of a later
  // one.
  portal.disturb({ entity: 'AppMenus', status: 500, times: 1 });
  portal.expectError(/AppMenus/);
  await portal.open(HOME);
  await expect(page.locator('#sidebar')).toContainText('Find tickets');
});

test('the chat comes for those who have one and goes with the session', async ({ portal, page }) => {
  await portal.signIn('director');
  await portal.open(HOME);
  const launcher = page.locator('#mck-sidebox-launcher');
  await expect(launcher).toHaveText('Conversations');

  // On the way through the sign-in screen, the layout is created again, and with it the chat.
  const askedAgain = page.waitForResponse(/odata.*Chat/);
  await portal.open('/login');
  await askedAgain;
  await opened(page, HOME);

  // A message arrives while the user is in another window. Its conversation opens when he comes back.
  await page.evaluate(() => (window as any).chatCommand('receive', { from: '1000202', text: 'Are you there?' }));
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await expect(page.getByText('Are you there?')).toBeVisible();
  // The layout has been created twice by now, and its script must still be there only once.
  await expect(page.locator('script#chat-init')).toHaveCount(1);

  await userMenu(page).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(launcher).toHaveCount(0);
  // Either leftover makes this true: the settings on the window or the globals inside the widget.
  // The widget object itself may stay, and the second look even needs it, as "in" fails on
  // something undefined.
  expect(await page.evaluate(() => 'chatConfig' in window || '_globals' in (window as any).chatWidget)).toBe(false);
});
