/*
 * Checks what the portal does when the backend fails, stalls or ends a session: at the start,
 * while signing in, and while a ticket or a request is still unsent. A test first sets up the
 * fault, with `portal.disturb`, `page.route` or `expireTokens`, and then triggers the request that
 * meets it. Afterwards it compares the message on the page, the local storage and the requests
 * that were sent. Where recovery matters, the fault is lifted and the same step must succeed.
 * Faults have to be in place before the request leaves, and the page's clock before the page
 * opens.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import type { Disturbance } from '../../stand-in/server';
import { hold } from '../helpers/answers';
import { expect, type Portal } from '../helpers/portal';
import { test } from '../helpers/secrets';
import { button } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { CREATE } from '../requests/steps';
import { describeTicket, desks } from '../tickets/steps';
import { approveInBell, enter, form, leave, opened, user } from './steps';

const HOME = ADDRESS.home;
const late = 'Looks like the server is taking to long to respond';
const unconnected = 'No connection found';
const disturbed = 'The server is disturbed.';

/**
 * The password is derived from the name, so a test picks its user by name alone. This returns
 * right after the click; the caller has to wait for the outcome.
 */
async function signIn(page: Page, name = 'helena') {
  await page.locator('[name=username]').fill(name);
  await page.locator('[name=password]').fill(`${name}-2024`);
  await page.getByRole('button', { name: 'Sign In' }).click();
}

/**
 * The portal keeps its route in the fragment, so the comparison covers the whole hash, including a
 * query in it, and ignores the rest of the address.
 */
const opensHome = (page: Page) => expect(page).toHaveURL((url) => url.hash === `#${HOME}`);
/**
 * The entries are copied into a plain object, because `evaluate` hands back serialised data. The
 * result is a snapshot, so it has to be taken again after a further step.
 */
const stored = (page: Page): Promise<Record<string, string>> => page.evaluate(() => ({ ...localStorage }));

/** Waits until this request is the only unanswered one. Then moves the page's clock beyond the time that a request may take. */
async function outwait({ page, backend }: Portal, entity: string) {
  // The request must have reached the backend first. Otherwise the count of one below could stem
  // from an earlier request that is still open.
  await expect.poll(() => backend.requests.some((request) => request.entity === entity)).toBe(true);
  // Moving the clock would also time out other requests that are still running, so they have to
  // end before.
  await expect.poll(() => page.evaluate(() => window.calls.sent - window.calls.ended)).toBe(1);
  // This moves the page's timers by 30 seconds at once. The backend's delay of 60 seconds runs on
  // real time and is far from over, so the page gives up before an answer comes.
  await page.clock.fastForward(30_000);
}

// The faults provoked here leave such errors behind, so they are declared as expected before each
// test in this file.
test.beforeEach(({ portal }) => portal.expectError(/Failed to load resource|JSHandle|HttpFailure|TimeoutError/));

test.describe('a start', () => {
  for (const [fault, disturbance, message] of [
    ['a refused configuration request', { status: 500 }, disturbed],
    ['a configuration with errors', { errors: 'Closed until noon.' }, 'Closed until noon.'],
    ['a lost connection', { cut: 'at once' }, unconnected],
    ['a configuration that takes too long', { slow: 60_000 }, late],
  ] as [string, Disturbance, string][]) {
    test(`with ${fault} tells it once and lets the user in`, async ({ portal, page }) => {
      // The clock must be replaced before the page loads, or the page would set its timeouts on
      // the real one. The other cases run on real time.
      if (disturbance.slow) await page.clock.install();
      portal.disturb({ entity: 'AppInitialConfigurations', ...disturbance });
      await portal.open('/login');
      if (disturbance.slow) await outwait(portal, 'AppInitialConfigurations');
      // This assertion fails if two alerts are present, which is how the test notices a message
      // that is told twice.
      await expect(page.getByRole('alert')).toContainText(message);
      // Whether the user may choose the language is part of the configuration, which is missing here.
      await expect(page.locator('[name=language]')).toBeHidden();
      // The error is meant for this start alone, so nothing of it may stay in the storage and turn
      // up after the reload.
      expect(Object.keys(await stored(page)).filter((key) => key.startsWith('resConfigurationsError'))).toEqual([]);
      portal.backend.calm();
      await page.reload();
      // The language field depends on the configuration, so its appearance proves that the second
      // start has loaded it.
      await expect(page.locator('[name=language]')).toBeVisible();
      await expect(page.getByRole('alert')).toBeHidden();
      await signIn(page);
      await opensHome(page);
    });
  }

  test('without environment.json sends no password to anybody', async ({ portal, page }) => {
    const sent: string[] = [];
    page.on('request', (request) => sent.push(request.url()));
    await page.route('**/environment.json', (route) => route.fulfill({ status: 404 }));
    await portal.open('/login');
    await expect(page.getByRole('alert')).toContainText('could not read its configuration');
    await signIn(page);
    await expect(page.getByRole('alert')).toContainText('could not read its configuration');
    expect(sent.filter((url) => /oauth2|odata/.test(url))).toEqual([]);
    // There is no reload between this and the next try, so the portal has to read the file again
    // when somebody signs in.
    await page.unroute('**/environment.json');
    await signIn(page);
    await opensHome(page);
  });
});

test.describe('signing in', () => {
  for (const [fault, disturbance, message] of [
    ['a grant that fails', { entity: 'token', status: 500 }, disturbed],
    ['a grant that is cut off', { entity: 'token', cut: 'at once' }, unconnected],
    ['a grant that takes too long', { entity: 'token', slow: 60_000 }, late],
    ['a profile that fails', { entity: 'UserBasicProfiles', status: 500 }, disturbed],
    // This 401 means that a right is missing. New tokens wouldn't help, so none may be requested.
    ['a profile that is refused', { entity: 'UserBasicProfiles', status: 401 }, disturbed],
    ['a profile with errors', { entity: 'UserBasicProfiles', errors: 'Locked.' }, 'Locked.'],
    ['an app that takes too long', { entity: 'Apps', slow: 60_000 }, late],
    ['parameters with errors', { entity: 'AppParameters', errors: 'Locked.' }, 'Locked.'],
  ] as [string, Disturbance & { entity: string }, string][]) {
    test(`stops at ${fault}, and the next try succeeds`, async ({ portal, page }) => {
      if (disturbance.slow) await page.clock.install();
      await portal.open('/login');
      portal.disturb(disturbance);
      await signIn(page);
      if (disturbance.slow) await outwait(portal, disturbance.entity);
      await expect(page.getByRole('alert')).toContainText(message);
      await expect(page.locator('[name=username]')).toHaveValue('helena');
      // Exactly one request for the grant and one for the disturbed entity may have been sent, so
      // the portal must not repeat a failed one by itself. If the grant is the disturbed one, both
      // rounds of the loop check the same.
      const asked = portal.requests().map(({ entity }) => entity);
      for (const entity of ['token', disturbance.entity])
        expect(asked.filter((one) => one === entity)).toEqual([entity]);
      // A token is stored as soon as the grant succeeds. A failing profile leaves it in place,
      // whereas a failing grant leaves none.
      expect('access_token' in (await stored(page))).toBe(disturbance.entity !== 'token');
      portal.backend.calm();
      await signIn(page);
      await opensHome(page);
    });
  }

  test('succeeds even if notification counts, picture and server texts fail to load', async ({ portal, page }) => {
    // None of these three is needed for the home screen, so `calm` isn't called: the sign-in has
    // to get through while they fail.
    portal.disturb({ entity: 'UserNotificationCounts', errors: 'Not now.' });
    portal.disturb({ entity: 'Images', status: 500 });
    portal.disturb({ entity: 'App*Translations', status: 500 });
    await portal.open('/login');
    await signIn(page);
    await opensHome(page);
  });

  test('lets nobody in without a role', async ({ portal, page }) => {
    await page.route('**/UserBasicProfiles*', async (route) => {
      // The real answer is fetched and only its list of clients emptied, so the missing role is
      // the sole difference from a normal profile.
      const { value } = await (await route.fetch()).json();
      await route.fulfill({ json: { value: { ...value, Clients: [] } } });
    });
    await portal.open('/login');
    await signIn(page);
    await expect(page.getByRole('alert')).toContainText('User without role to access.');
    expect((await stored(page))['roleID']).toBeUndefined();
    // Without this wait a request for the app that is sent a little later would escape the check
    // for an empty list.
    await settled(portal);
    expect(portal.requests('Apps')).toEqual([]);
  });

  test('offers the roles again when the chosen one is refused', async ({ portal, page }) => {
    await portal.open('/login');
    // The profile is read as usual; the refusal hits the PUT that saves the chosen role. Because
    // of `times: 1` the second OK succeeds without `calm`.
    portal.disturb({ entity: 'UserBasicProfiles', method: 'PUT', status: 403, times: 1 });
    await signIn(page, 'tiago');
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(page.getByRole('alert')).toContainText(disturbed);
    expect((await stored(page))['roleID']).toBeUndefined();
    await settled(portal);
    expect(portal.requests('Apps')).toEqual([]);
    await page.getByRole('button', { name: 'OK' }).click();
    await opensHome(page);
  });

  test('names the parameter that the app lacks', async ({ portal, page }) => {
    await page.route('**/AppParameters?*', async (route) => {
      const { value } = await (await route.fetch()).json();
      // Drops the parameters whose names begin with ALLOWN or SHOWH and keeps the others as they
      // came, so the message has to name a missing one.
      await route.fulfill({ json: { value: value.filter((row: any) => !/^(ALLOWN|SHOWH)/.test(row.Value)) } });
    });
    await portal.open('/login');
    await signIn(page);
    await expect(page.getByRole('alert')).toContainText('ALLOWNOTIFICATION');
  });
});

test.describe('an expired token', () => {
  test('is renewed only once, even if several requests were refused', async ({ portal, page }) => {
    await portal.open('/login');
    // The portal sends these three requests at the same time. The token expires before they reach the backend.
    let expired = false;
    await page.route(/App(Custom)?Translations|AppParameters/, async (route) => {
      // The repeated requests pass through this handler as well. Without the flag they would
      // expire the renewed token again, and the renewal would never come to an end.
      if (!expired) portal.backend.expireTokens();
      expired = true;
      await route.continue();
    });
    await signIn(page);
    await opensHome(page);
    // Three refusals may lead to one renewal. A second `refresh_token` here would mean that the
    // requests renewed the token separately.
    expect(portal.requests('token').map(({ query }) => query['grant_type'])).toEqual(['password', 'refresh_token']);
    for (const entity of ['AppTranslations', 'AppCustomTranslations', 'AppParameters']) {
      // Each entity is requested twice: first with the old token, answered with 401, then with the
      // new one, answered with 200. The second must carry the very token that is stored now.
      const [refused, repeated] = portal.requests(entity);
      expect([refused.status, repeated.status]).toEqual([401, 200]);
      expect(repeated.headers['authorization']).not.toBe(refused.headers['authorization']);
      expect(repeated.headers['authorization']).toBe(`Bearer ${(await stored(page))['access_token']}`);
    }
  });

  test('leads to the sign-in form when it cannot be renewed', async ({ portal, page }) => {
    await portal.signIn('helena');
    // With 'all' the refresh token is refused too, so the renewal fails and the session is lost.
    portal.backend.expireTokens('all');
    await portal.open(HOME);
    await expect(page.locator('[name=username]')).toBeVisible();
    await expect(page.getByRole('alert')).toContainText('Your session has ended.');
    const grants = portal.requests('token').map(({ query, status }) => `${query['grant_type']} ${status}`);
    // The set folds repeated attempts into one entry, so their number is left open. What it rules
    // out is another grant or one that succeeds.
    expect([...new Set(grants)]).toEqual(['refresh_token 401']);
    expect((await stored(page))['access_token']).toBeUndefined();
    await signIn(page);
    await opensHome(page);
  });

  test('of an old session does not keep anybody from a new password', async ({ portal, page }) => {
    await portal.signIn('nuno');
    portal.backend.expireTokens('all');
    await page.route('**/ForgotPasswordNotificationTypes?*', async (route) => {
      // `Bearer null` is what the page sends when no token is stored. As long as the old token is
      // sent, this handler refuses the request, so the second try succeeds only if the portal has
      // dropped that token after the first.
      const old = (await route.request().allHeaders())['authorization'] !== 'Bearer null';
      const errors = [{ type: 'com.zv.tessera.oauth2', message: 'Your session has expired.' }];
      return old ? route.fulfill({ status: 401, json: { errors } }) : route.continue();
    });
    await portal.open('/login?ChangePassword=1');
    await page.getByLabel('Inform your username').fill('nuno');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('alert')).toContainText('Your session has expired.');
    await page.getByRole('button', { name: 'Send' }).click();
    await expect(page.getByRole('radio', { name: /SMS/ })).toBeVisible();
  });
});

test.describe('a session that ends while somebody writes a ticket', () => {
  const [desk] = desks;
  const details = (page: Page) => page.getByLabel('Details');
  // Other alerts can be on the page at the same time, so the notice is found by its text.
  const notice = (page: Page) => page.getByRole('alert').filter({ hasText: 'nothing can be sent any more' });

  test.beforeEach(async ({ portal, page }) => {
    await portal.signIn('carla');
    await portal.open(desk.create);
    await describeTicket(page, desk);
    await details(page).fill('Half an hour of text');
  });

  test('leaves him the text, and sends nothing more', async ({ portal, page }) => {
    portal.backend.expireTokens('all');
    await button(page, 'Save').click();
    await expect(notice(page)).toBeVisible();
    await settled(portal);
    // Takes what has been sent up to here, so that the empty list below speaks of the second Save
    // alone.
    portal.requests();
    await button(page, 'Save').click();
    await settled(portal);
    expect(portal.requests()).toEqual([]);
    await expect(details(page)).toHaveValue('Half an hour of text');
    expect(await portal.barriers()).toEqual([]);
    await button(notice(page), 'Sign In').click();
    await expect(page.getByRole('alert')).toContainText('Your session has ended.');
    expect((await stored(page))['access_token']).toBeUndefined();
  });

  test('in another tab goes on when he signs in there, and gives way to somebody else', async ({ page, context }) => {
    const other = await context.newPage();
    await other.goto('/');
    // Local storage is shared between the tabs. When carla signs in again, the first tab can go on
    // with her session and the notice disappears; helena is somebody else, so the text stays but
    // can't be sent in her name.
    for (const next of ['carla', 'helena']) {
      await leave(other);
      await expect(notice(page)).toBeVisible();
      await enter(other, next);
      await expect(user(other)).toBeVisible();
      if (next === 'carla') await expect(notice(page)).toBeHidden();
    }
    await expect(details(page)).toHaveValue('Half an hour of text');
    await page.getByRole('link', { name: 'Home' }).click();
    await button(page.getByRole('dialog'), 'Yes').click();
    await expect(page.locator('[name=username]')).toBeVisible();
    // When the first tab gives up its old session it must not touch the new one, so helena is
    // still signed in here after a reload.
    await other.reload();
    await expect(user(other)).toBeVisible();
    expect((await stored(other))['login']).toBe('helena');
  });
});

test('a session that ends at the home screen while something is being sent gives way to the menu', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await portal.open(HOME);
  // The approval stays unanswered until `release`, so something is still being sent at the moment
  // when the session ends.
  const release = await hold(page, '**/WFActivityUserChoices*');
  await approveInBell(page);
  portal.backend.expireTokens('all');
  // The portal learns of the expired tokens only from a refused request, and Refresh causes one.
  await button(page, 'Refresh').first().click();
  await expect(page.getByRole('alert')).toContainText('nothing can be sent any more');
  await page.locator('#sidebar a[href*="/app/"]').last().click();
  await expect(page.locator('[name=username]')).toBeVisible();
  release();
});

// The unsent request belongs to nuno. The toast is still there (1) if he signs in again and gone
// (0) if carla does, who must not read about it.
for (const [next, told] of [
  ['nuno', 1],
  ['carla', 0],
] as const) {
  test(`what could not be sent when nuno's session ended is told over the sign-in form, and then ${told ? 'still to him' : 'no more to carla'}`, async ({
    portal,
    page,
  }) => {
    await portal.signIn('nuno');
    await portal.open(`${CREATE}?R_Group_ID=103&R_RequestType_ID=10`);
    const days = page.locator('#days-amount');
    // Changes the amount by keys: Home goes to the front, Delete removes the first character, and
    // 1 takes its place.
    await days.press('Home');
    await page.keyboard.press('Delete');
    await page.keyboard.type('1');
    // Must be in place before Save, so that the request is still under way when the user leaves
    // for the home screen.
    const release = await hold(page, '**/ZVX_Vacation_Insert*');
    await button(page, 'Save').click();
    await page.getByRole('link', { name: 'Home' }).click();
    await opened(page);
    // A late read of the home screen would end the session first, and the button then leads to the sign-in form.
    await expect(page.locator('tes-loading:visible')).toHaveCount(0);
    portal.backend.expireTokens('all');
    await button(page, 'Refresh').first().click();
    const notice = page.getByRole('alert').filter({ hasText: 'nothing can be sent any more' });
    await expect(notice).toBeVisible();
    // The held request goes on only after the notice is visible. It then fails because of the
    // ended session, and the toast tells so.
    release();
    const toast = page.locator('tes-toasts .toast');
    await expect(toast).toContainText(/Request a vacation.*was not sent/);
    // Neither covers the other.
    await button(toast, 'Close').click({ trial: true });
    await button(notice, 'Sign In').click();
    await expect(form(page)).toBeVisible();
    await button(toast, 'Close').click({ trial: true });
    await enter(page, next);
    await expect(user(page)).toBeVisible();
    await expect(toast).toHaveCount(told);
  });
}

test('a notice is shown as long as the device is offline', async ({ portal, page, context }) => {
  // The portal may still be loading other screens in the background.
  portal.expectError(/ERR_INTERNET_DISCONNECTED/);
  await portal.open('/login');
  // The form has to be there before the network is cut, since the page couldn't be loaded
  // afterwards.
  await expect(page.locator('[name=username]')).toBeVisible();
  await context.setOffline(true);
  await expect(page.getByText('Searching network...')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText('Searching network...')).toBeHidden();
});
