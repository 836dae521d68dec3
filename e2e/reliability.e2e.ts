import type { Page } from '@playwright/test';
import type { Disturbance } from '../stand-in/server';
import { expect } from './portal';
import { test } from './secrets';

const HOME = '/app/6e1962e3-cf80-4e52-99b4-58f6314b2138';
const late = 'Looks like the server is taking to long to respond';
const unconnected = 'No connection found';
const disturbed = 'The server is disturbed.';

/**
 * Doesn't wait for the outcome, so it serves for attempts that must fail too. It fills both fields
 * again each time and can simply be repeated.
 */
async function signIn(page: Page) {
  await page.locator('[name=username]').fill('helena');
  await page.locator('[name=password]').fill('helena-2024');
  await page.getByRole('button', { name: 'Sign In' }).click();
}

/**
 * The screen's address is in the hash, and the rest of the URL doesn't matter here.
 */
const opensHome = (page: Page) => expect(page).toHaveURL((url) => url.hash === `#${HOME}`);

/** Lets calls run out of time sooner. */
async function hurry(page: Page) {
  // Changes nothing but the timeout in the real file. At 2000 ms, an answer delayed by 10,000 ms
  // is given up first. It has to be set before the page opens, because the app reads this file
  // when it starts.
  await page.route('**/environment.json', async (route) => {
    const values = await (await route.fetch()).json();
    await route.fulfill({ json: { ...values, timeout: '2000' } });
  });
}

test.beforeEach(({ portal }) => portal.expectError(/Failed to load resource|JSHandle|HttpFailure|TimeoutError/));

test.describe('a start', () => {
  for (const [fault, disturbance, message] of [
    ['a refused configuration request', { status: 500 }, disturbed],
    ['a configuration with errors', { errors: 'Closed until noon.' }, 'Closed until noon.'],
    ['a lost connection', { cut: 'at once' }, unconnected],
    ['a configuration that takes too long', { slow: 10_000 }, late],
  ] as [string, Disturbance, string][]) {
    test(`with ${fault} tells it once and lets the user in`, async ({ portal, page }) => {
      if (disturbance.slow) await hurry(page);
      portal.disturb({ entity: 'AppInitialConfigurations', ...disturbance });
      await portal.open('/login');
      await expect(page.getByRole('alert')).toContainText(message);
      // Nobody knows what else is configured.
      await expect(page.locator('[name=language]')).toBeHidden();
      // The disturbance has no limit of times, so without this the reload would meet it again.
      portal.backend.calm();
      await page.reload();
      await expect(page.locator('[name=language]')).toBeVisible();
      await expect(page.getByRole('alert')).toBeHidden();
      await signIn(page);
      await opensHome(page);
    });
  }

  test('without environment.json sends no password to anybody', async ({ portal, page }) => {
    const sent: string[] = [];
    // Listens before the page opens, so that no request of the start is missed.
    page.on('request', (request) => sent.push(request.url()));
    await page.route('**/environment.json', (route) => route.fulfill({ status: 404 }));
    await portal.open('/login');
    await expect(page.getByRole('alert')).toContainText('could not read its configuration');
    await signIn(page);
    await expect(page.getByRole('alert')).toContainText('could not read its configuration');
    expect(sent.filter((url) => /oauth2|odata/.test(url))).toEqual([]);
    // The file can be read again, and signing in works without a reload: the app must retry its
    // configuration rather than keep the failure.
    await page.unroute('**/environment.json');
    await signIn(page);
    await opensHome(page);
  });
});

test.describe('signing in', () => {
  for (const [fault, disturbance, message] of [
    ['a grant that fails', { entity: 'token', status: 500 }, disturbed],
    ['a grant that is cut off', { entity: 'token', cut: 'at once' }, unconnected],
    ['a grant that takes too long', { entity: 'token', slow: 10_000 }, late],
    ['a profile that fails', { entity: 'UserBasicProfiles', status: 500 }, disturbed],
    ['a profile that is refused', { entity: 'UserBasicProfiles', status: 401 }, disturbed],
    ['a profile with errors', { entity: 'UserBasicProfiles', errors: 'Locked.' }, 'Locked.'],
    ['an app that takes too long', { entity: 'Apps', slow: 10_000 }, late],
    ['parameters with errors', { entity: 'AppParameters', errors: 'Locked.' }, 'Locked.'],
  ] as [string, Disturbance, string][]) {
    test(`stops at ${fault}, and the next try succeeds`, async ({ portal, page }) => {
      if (disturbance.slow) await hurry(page);
      await portal.open('/login');
      // Comes after the form has opened, so that it strikes the sign-in and not the opening of the
      // page.
      portal.disturb(disturbance);
      await signIn(page);
      await expect(page.getByRole('alert')).toContainText(message);
      await expect(page.locator('[name=username]')).toHaveValue('helena');
      portal.backend.calm();
      await signIn(page);
      await opensHome(page);
    });
  }

  test('does without counts, picture and server texts', async ({ portal, page }) => {
    portal.disturb({ entity: 'UserNotificationCounts', errors: 'Not now.' });
    portal.disturb({ entity: 'Images', status: 500 });
    // The star covers both AppTranslations and AppCustomTranslations.
    portal.disturb({ entity: 'App*Translations', status: 500 });
    await portal.open('/login');
    await signIn(page);
    await opensHome(page);
  });

  test('names the parameter that the app lacks', async ({ portal, page }) => {
    await page.route('**/AppParameters?*', async (route) => {
      const { value } = await (await route.fetch()).json();
      // Removes the rows whose value starts with ALLOWN or SHOWH and passes the rest on unchanged.
      await route.fulfill({ json: { value: value.filter((row: any) => !/^(ALLOWN|SHOWH)/.test(row.Value)) } });
    });
    await portal.open('/login');
    await signIn(page);
    await expect(page.getByRole('alert')).toContainText('ALLOWNOTIFICATION');
  });
});

test.describe('an expired token', () => {
  test('is renewed once for all reads that meet it', async ({ portal, page }) => {
    await portal.open('/login');
    // These three leave together; the token expires while they are on their way.
    let expired = false;
    await page.route(/App(Custom)?Translations|AppParameters/, async (route) => {
      // The first of the three to get here expires the tokens before it goes on, so all three
      // arrive with an old one. The flag keeps this to one time: the repeated requests pass here
      // too, and expiring again would spoil the renewed token.
      if (!expired) portal.backend.expireTokens();
      expired = true;
      await route.continue();
    });
    await signIn(page);
    await opensHome(page);
    // Three refusals, but one renewal: the reads have to share it.
    expect(portal.requests('token').map(({ query }) => query['grant_type'])).toEqual(['password', 'refresh_token']);
    for (const entity of ['AppTranslations', 'AppCustomTranslations', 'AppParameters']) {
      const [refused, repeated] = portal.requests(entity);
      // Each read is refused with 401 and then repeated with another token, which gives 200.
      expect([refused.status, repeated.status]).toEqual([401, 200]);
      expect(repeated.headers['authorization']).not.toBe(refused.headers['authorization']);
    }
  });

  test('leads to the sign-in form when it cannot be renewed', async ({ portal, page }) => {
    await portal.signIn('helena');
    // With 'all', renewing fails as well, so the app has to drop the stored token and ask for the
    // password.
    portal.backend.expireTokens('all');
    await portal.open(HOME);
    await expect(page.locator('[name=username]')).toBeVisible();
    // The spread makes a plain object of the storage, which can be passed from the browser to the
    // test.
    const stored = await page.evaluate(() => ({ ...localStorage }) as Record<string, string>);
    expect(stored['access_token']).toBeUndefined();
    await signIn(page);
    await opensHome(page);
  });
});

test('tells that the device is offline for as long as it is', async ({ portal, page, context }) => {
  // Other screens may be on their way in the background.
  portal.expectError(/ERR_INTERNET_DISCONNECTED/);
  await portal.open('/login');
  await expect(page.locator('[name=username]')).toBeVisible();
  await context.setOffline(true);
  await expect(page.getByText('Searching network...')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText('Searching network...')).toBeHidden();
});
