/*
 * Checks the ways into the portal and out of it: the form in three languages, the choice of a
 * role, expired and forgotten passwords, kept sessions, a second tab, and entries from another
 * system. Most tests open the login address, fill in the form and wait with `opened` until the
 * route has changed. Only then do they read the requests or the storage, because those are read
 * once and not polled. Where a test alters an answer with `page.route`, it does so before the step
 * that asks for it.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { expect } from '../helpers/portal';
import { test } from '../helpers/secrets';
import { openSession } from '../helpers/session';
import { settled } from '../helpers/waiting';

const HOME = ADDRESS.home;

/**
 * Enter submits the form, as the password field has the focus after `fill`. Nothing waits for the
 * result here, because some callers expect a refusal.
 */
async function fillIn(page: Page, name: string, password: string) {
  await page.locator('[name=username]').fill(name);
  await page.locator('[name=password]').fill(password);
  await page.keyboard.press('Enter');
}

/**
 * Merges both storages into one snapshot. If a key is in both, the value from the session storage
 * wins.
 */
const stored = (page: Page): Promise<Record<string, string>> =>
  page.evaluate(() => ({ ...localStorage, ...sessionStorage }));
/**
 * Compares the whole fragment, so a query has to be passed as part of the route, as in `/login?…`.
 */
const opened = (page: Page, route = HOME) => expect(page).toHaveURL((url) => url.hash === `#${route}`);

for (const [language, button] of [
  ['en_US', 'Sign In'],
  ['pt_BR', 'Entrar'],
  ['es_CO', 'Ingresar'],
] as const) {
  test.describe(language, () => {
    // The setting applies to a whole describe block, hence one block per language.
    test.use({ language });

    test('opens the home screen for name and password', async ({ portal, page }) => {
      await page.goto('/');
      await opened(page, '/login');
      await expect(page.getByRole('button', { name: button, exact: true })).toBeVisible();
      await expect(page.locator('[name=username]')).toBeFocused();
      expect(await portal.barriers()).toEqual([]);
      // The spaces around the name are intended: the grant below must contain `helena` without
      // them.
      await fillIn(page, ' helena ', 'helena-2024');

      await opened(page);
      // The window's title begins with the number of unread notifications.
      await expect(page).toHaveTitle(/^\(\d+\+?\) ZV App/);
      // Relies on the order of sending: the configuration before anybody signs in, then the grant,
      // then the profile. That is why the first carries no token, and the third no role yet.
      const [configurations, grant, profile] = portal.requests();
      expect(configurations.headers['authorization']).toBeUndefined();
      expect(configurations.query).toEqual({ $filter: "ZV_App_Value eq 'APP1'" });
      expect(grant.query).toMatchObject({ username: 'helena', password: 'helena-2024', grant_type: 'password' });
      expect(grant.headers['language']).toBe(language);
      expect(profile.headers['roleid']).toBeUndefined();
      expect(await stored(page)).toMatchObject({ language, keepSignedIn: 'false', login: 'helena', logged: 'true' });
    });
  });
}

test('takes the language that is chosen in the form', async ({ portal, page }) => {
  await portal.open('/login');
  await page.locator('[name=language]').selectOption('Español');
  await expect(page.getByRole('button', { name: 'Ingresar', exact: true })).toBeVisible();
  await fillIn(page, 'carla', 'carla-2024');
  await opened(page);
  // The parameters are requested after the sign-in, so the header shows that the choice from the
  // form outlasts it.
  expect((await portal.nextRequest('AppParameters')).headers['language']).toBe('es_CO');
});

test('keeps the name and takes another try after a wrong password', async ({ portal, page }) => {
  portal.expectError(/401/);
  await portal.open('/login');
  await page.getByRole('button', { name: 'Sign In' }).click();
  // One message for the name and one for the password. The form must stop here by itself, without
  // asking the backend.
  await expect(page.getByText('This field is required.')).toHaveCount(2);
  await settled(portal);
  expect(portal.requests('token')).toEqual([]);

  // These characters have a meaning in a query. Sent as they are, `&` would end the value after
  // `p`, and `+` could be read as a space, so the password arrives whole only if it is encoded.
  await fillIn(page, 'carla', 'p&ss #1+');
  await expect(page.getByRole('alert')).toContainText('Invalid username or password.');
  expect((await portal.nextRequest('token')).query['password']).toBe('p&ss #1+');
  expect((await stored(page))['access_token']).toBeUndefined();
  await expect(page.locator('[name=username]')).toHaveValue('carla');
  // Focus and empty field matter together: the next password is typed on the keyboard without
  // choosing a field first.
  await expect(page.locator('[name=password]')).toBeFocused();
  await expect(page.locator('[name=password]')).toHaveValue('');
  await page.keyboard.type('carla-2024');
  await page.keyboard.press('Enter');
  await opened(page);
});

test('shows a picture that comes after the first screen', async ({ portal, page }) => {
  let send = () => {};
  // The promise runs its function at once, so `send` is already the real resolver when the first
  // picture is requested. Until it is called, the handler below holds those requests back.
  const asked = new Promise<void>((resolve) => (send = resolve));
  await page.route('**/Images(*', async (route) => {
    await asked;
    await route.continue();
  });
  await portal.open('/login');
  await fillIn(page, 'carla', 'carla-2024');
  await opened(page);
  const picture = page.getByRole('button', { name: 'User' }).locator('img');
  // Read while the picture is still held back, so this is the address of what is shown in its
  // place.
  const before = await picture.getAttribute('src');
  send();
  await expect(picture).not.toHaveAttribute('src', before!);
});

test('asks a user with several roles once', async ({ portal, page }) => {
  await portal.open('/login');
  await fillIn(page, 'tiago', 'tiago-2024');
  // Without a role no screen opens, although the password was right.
  await page.getByLabel('User Group').waitFor();
  // Sets the address by hand, as a user could. The dialog must still be there afterwards, or the
  // click on Cancel would find no button.
  await page.evaluate((home) => (location.hash = home), HOME);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.locator('[name=username]')).toBeVisible();
  expect((await stored(page))['access_token']).toBeUndefined();
  await fillIn(page, 'tiago', 'tiago-2024');
  await page.getByLabel('User Group').selectOption('Brisvale Services & Support');
  // The pattern matches any value that isn't empty: choosing the group must also bring a role.
  await expect(page.getByLabel('Access Role')).toHaveValue(/./);
  expect(await portal.barriers()).toEqual([]);
  // Enter confirms the choice, wherever the focus is on nothing that uses the key itself.
  await page.getByRole('heading').click();
  await page.keyboard.press('Enter');
  await opened(page);
  // The profile was read before, so the PUT with the chosen role is the last of these requests.
  // The number is sent as a number but stored as text.
  const choice = portal.requests('UserBasicProfiles').at(-1)!;
  expect(choice).toMatchObject({ method: 'PUT', body: { Default_Role_ID: 1000106 } });
  expect((await stored(page))['roleID']).toBe('1000106');

  // The PUT has made the role the user's default, so the second sign-in reaches the home screen
  // without the question.
  await portal.open('/login');
  await fillIn(page, 'tiago', 'tiago-2024');
  await opened(page);
});

test('goes to the address that was asked for before', async ({ portal, page }) => {
  await portal.open(`${HOME}?Mode=A`);
  await opened(page, '/login');
  await fillIn(page, 'carla', 'carla-2024');
  // The query has to survive the detour through the sign-in form, not just the path.
  await opened(page, `${HOME}?Mode=A`);
  expect(portal.requests('AppMenus').length).toBeGreaterThan(0);
  const { loginUrl, user_menu } = await stored(page);
  // The remembered address is used up by this sign-in. If it stayed, a later one could lead there
  // again.
  expect(loginUrl).toBeUndefined();
  expect(JSON.parse(user_menu).length).toBeGreaterThan(0);
});

test('opens the screen that the app names as its first', async ({ portal, page }) => {
  const about = ADDRESS.about;
  await page.route('**/AppParameters?*', async (route) => {
    const { value } = await (await route.fetch()).json();
    // Adds one parameter to the real ones. Its value begins with a space and `/#`, yet the plain
    // route has to open, so the portal must cope with that prefix.
    await route.fulfill({ json: { value: [...value, { Value: 'HOMETRANSACTION', DefaultValue: ` /#${about}` }] } });
  });
  await portal.open('/login');
  await fillIn(page, 'carla', 'carla-2024');
  await opened(page, about);
});

test.describe('the phone app in an old version', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Mobile zvapp' });

  for (const [works, message] of [
    [true, 'A new version of the app is available.'],
    [false, 'This version of the app is too old.'],
  ] as const) {
    test(`${works ? 'signs in, and offers the new one' : 'that has ended lets nobody in'}`, async ({
      portal,
      page,
    }) => {
      // The page looks for the phone app's script, which doesn't exist in a test.
      portal.expectError(/404|phone-app/);
      await page.route('**/Apps?*', async (route) => {
        const [app] = (await (await route.fetch()).json()).value;
        // Version 99.0 is offered as the newest in both cases. `IsActive` decides whether the
        // listed versions still work: true leads home, false leaves the user at the form.
        const Versions = app.Versions.map((version: object) => ({ ...version, IsActive: works }));
        await route.fulfill({ json: { value: [{ ...app, ZV_AppVersion: '99.0', Versions }] } });
      });
      await portal.open('/login');
      await fillIn(page, 'carla', 'carla-2024');
      await expect(page.getByText(message)).toBeVisible();
      await opened(page, works ? HOME : '/login');
    });
  }
});

test('replaces an expired password before signing in', async ({ portal, page }) => {
  portal.expectError(/401/);
  await portal.open('/login');
  // The right password is refused because it has expired, and the portal leads on to the form for
  // a new one, with the name filled in.
  await fillIn(page, 'paulo', 'paulo-2024');
  await expect(page.getByLabel('Username')).toHaveValue('paulo');
  await expect(page.getByLabel('Old Password')).toBeFocused();
  await page.keyboard.type('paulo-2024');
  await page.getByLabel('New Password', { exact: true }).fill('a new one');
  await page.getByLabel('Confirm New Password').fill('another one');
  await page.keyboard.press('Enter');
  await expect(page.getByText("Confirmation password doesn't match password.")).toBeVisible();
  // A request sent late would be missed without this wait. The differing confirmation must keep
  // the form from sending anything.
  await settled(portal);
  expect(portal.requests('Passwords')).toEqual([]);
  await page.getByLabel('Confirm New Password').fill('a new one');
  expect(await portal.barriers()).toEqual([]);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Your password was changed.')).toBeVisible();
  await fillIn(page, 'paulo', 'a new one');
  await opened(page);
});

test('tells after a lost answer that the new password may be valid already', async ({ portal, page }) => {
  portal.expectError(/401/);
  await portal.open('/login');
  await fillIn(page, 'paulo', 'paulo-2024');
  await page.getByLabel('Old Password').fill('paulo-2024');
  await page.getByLabel('New Password', { exact: true }).fill('a new one');
  await page.getByLabel('Confirm New Password').fill('a new one');
  // The backend has already changed the password when the connection is cut. The second try gets
  // an answer, but now the old password is no longer valid, so both errors must come with the same
  // hint.
  portal.disturb({ entity: 'Passwords', cut: 'before the answer', times: 1 });
  for (const error of ['No connection found', 'The old password is wrong.']) {
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(page.getByText(error)).toBeVisible();
    await expect(page.getByText('the new password may be valid already')).toBeVisible();
  }
});

test('sets a new password with a code', async ({ portal, page }) => {
  await portal.open('/login?ChangePassword=1');
  // Two spaces count as no name, so the form asks for one instead of looking for a user.
  await page.getByLabel('Inform your username').fill('  ');
  await page.keyboard.press('Enter');
  await expect(page.getByText('This field is required.')).toBeVisible();
  await page.getByLabel('Inform your username').fill('nobody');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toContainText('There is no such user.');
  await page.getByLabel('Inform your username').fill('nuno');
  await page.keyboard.press('Enter');
  await page.getByRole('radio', { name: /SMS/ }).check();
  // The click is handed over as a function, because listening for the code has to begin before it
  // is sent.
  const code = await codeSentBy(() => page.getByRole('button', { name: 'Send' }).click());
  await expect(page.getByLabel('Inform the received reset code')).toBeFocused();
  await page.keyboard.type('wrong');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toContainText('This code is wrong.');
  await page.getByLabel('Inform the received reset code').fill(code);
  await page.keyboard.press('Enter');
  // The code was issued for this name, so it can't be changed any more at this point.
  await expect(page.getByLabel('Username')).toBeDisabled();
  await page.getByLabel('New Password', { exact: true }).fill('a new one');
  await page.getByLabel('Confirm New Password').fill('a new one');
  await page.keyboard.press('Enter');
  // The name is carried over into the sign-in form, which leaves just the new password to enter.
  await expect(page.locator('[name=username]')).toHaveValue('nuno');
  await page.locator('[name=password]').fill('a new one');
  await page.keyboard.press('Enter');
  await opened(page);
});

/** Returns the reset code that the stand-in backend sends. It writes such codes to its console. */
async function codeSentBy(send: () => Promise<void>): Promise<string> {
  const log = console.log;
  try {
    // The `await` is needed: without it `finally` would restore the console at once, before the
    // code is written. The first text that is logged settles the promise with the six digits at
    // its end, and a failing click rejects it instead of leaving the test waiting.
    return await new Promise((resolve, reject) => {
      console.log = (text: string) => resolve(/\d{6}$/.exec(text)![0]);
      send().catch(reject);
    });
  } finally {
    console.log = log;
  }
}

test('goes on with a kept session, and ends it on demand', async ({ portal, page }) => {
  await portal.signIn('carla');
  await portal.open('/login');
  await opened(page);
  // Read before the session ends, since the storage no longer holds the tokens when they are
  // compared with the revoked ones.
  const { access_token, refresh_token } = await stored(page);

  // The request for the profile is never answered, so the sign-in can't end by itself.
  await page.route('**/UserBasicProfiles*', () => undefined);
  await page.reload();
  await portal.open('/login');
  await expect(page.getByText('Signing in...')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.locator('[name=username]')).toBeVisible();
  expect((await portal.nextRequest('revoke')).query['token']).toBe(`${access_token},${refresh_token}`);
  // The exact list shows that nothing of the session is left: no token, name or role. What remains
  // describes the device, the app and its configuration. Sorting makes the comparison independent
  // of the order in which keys were stored.
  expect(Object.keys(await stored(page)).sort()).toEqual([
    'AppVersion',
    'DevicePlatform',
    'UserDeviceType',
    'UserIsBrowser',
    'ZV_AppVersion',
    'clientID',
    'resConfigurations',
    'showNotificationPermissionMessage',
  ]);
});

test('lets Back lead out of the portal though the session is kept', async ({ portal, page }) => {
  await portal.signIn('carla');
  const before = page.url();
  await portal.open('/login');
  await opened(page);
  // Back must reach the page before the login address. If the login address stayed in the history,
  // the kept session would lead straight home again, and the user could never get out.
  await page.goBack();
  await expect(page).toHaveURL(before);
});

test('starts anew when another tab signs somebody else in, or out', async ({ portal, page, context }) => {
  const user = (tab: Page) => tab.getByRole('button', { name: 'User' });
  await portal.open('/login');
  await fillIn(page, 'helena', 'helena-2024');
  await expect(user(page)).toBeVisible();
  const helena = (await stored(page))['access_token'];
  let reloads = 0;
  // Attached after the first sign-in, so it counts just the loads that the other tab causes.
  page.on('request', (request) => request.isNavigationRequest() && reloads++);
  const other = await context.newPage();
  await other.goto('/');
  await fillIn(other, 'carla', 'carla-2024');
  await expect(user(other)).toBeVisible();
  await expect(page.locator('[name=username]')).toBeVisible();
  await expect(page.getByRole('alert')).toContainText('Your session has ended.');
  expect(reloads).toBe(1);
  // Each session is ended only once: by the tab in which somebody signs out, or signs in as another user.
  const revoked = () =>
    portal.backend.requests.flatMap(({ entity, query }) => (entity === 'revoke' ? query['token'].split(',')[0] : []));
  await expect.poll(revoked).toEqual([helena]);

  // Both tabs share the storage, so the first one now opens with carla's session, without a form.
  await portal.open(HOME);
  const carla = (await stored(page))['access_token'];
  await user(page).click();
  await expect(page.locator('.user-menu')).toContainText('Carla');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(other.locator('[name=username]')).toBeVisible();
  await expect.poll(revoked).toEqual([helena, carla]);
});

test.describe('an entry from another system', () => {
  // The home address is passed without its first five characters. The portal has to put them back,
  // because the tests expect the full address to open. The values are joined like a query and then
  // encoded as one Base64 text.
  const entry = (token: string, url = HOME.slice(5)) =>
    Buffer.from(
      `Token=${token}&RoleID=1000067&URL=${url}&SourceApplication=Desk&TokenType=Bearer&ShowTitle=1`,
    ).toString('base64');

  test("opens the caller's screen and ends the session before", async ({ portal, page, secrets }) => {
    await portal.signIn('helena');
    const { local } = await openSession(portal.backend, 'carla', 'en_US');
    portal.requests();
    await portal.open(`/login?Transaction=${entry(local['access_token'])}`);
    await opened(page);
    const kept = await stored(page);
    expect(kept).toMatchObject({ access_token: local['access_token'], roleID: '1000067', access_source: 'Desk' });
    // These keys belonged to helena's session. Should one of them stay, carla's token would be
    // used together with another user's data.
    for (const key of ['refresh_token', 'user_id', 'userName', 'login', 'user_menu']) expect(kept[key]).toBeUndefined();
    await settled(portal);
    // Token and role both come with the entry, so the portal has no need to ask for the profile.
    expect(portal.requests('UserBasicProfiles')).toEqual([]);
    await expect.poll(() => secrets.pageViews()).toContain(HOME);
    // The address that contains the token must not stay in the browser's history.
    await page.goBack();
    expect(page.url()).not.toContain('Transaction');
  });

  for (const [fault, transaction, message] of [
    ['an expired token', entry('old'), 'Access Token expired.'],
    ['no target', entry('any', ''), 'Missing value: URL.'],
    ['a text that is none', 'nonsense', 'Error parsing access values or missing value.'],
  ]) {
    test(`with ${fault} says so and leads on`, async ({ portal, page }) => {
      portal.expectError(/401/);
      await portal.signIn('helena');
      await portal.open(`/login?Transaction=${encodeURIComponent(transaction)}`);
      await expect(page.getByRole('alert')).toContainText(message);
      await expect(page.locator('[name=username]')).toBeHidden();
      // The session that existed before is gone even though the entry failed. The user gets to the
      // form by the button, not by himself.
      expect((await stored(page))['access_token']).toBeUndefined();
      await page.getByRole('button', { name: 'Sign In' }).click();
      await opened(page, '/login');
      await fillIn(page, 'carla', 'carla-2024');
      await opened(page);
    });
  }

  test('ends with its token, and the sign-in screen says so', async ({ portal, page }) => {
    portal.expectError(/401|HttpFailure|JSHandle/);
    const { local } = await openSession(portal.backend, 'carla', 'en_US');
    await portal.open(`/login?Transaction=${entry(local['access_token'])}`);
    await opened(page);
    // An entry brings no refresh token, so the session can't be renewed once its token has
    // expired.
    portal.backend.expireTokens('all');
    await page.reload();
    await expect(page.getByRole('alert')).toContainText('Access Token expired.');
    await page.getByRole('button', { name: 'Sign In' }).click();
    await expect(page.locator('[name=username]')).toBeFocused();
  });

  test('that has failed does not keep the next address from opening', async ({ portal, page }) => {
    // The first address fails and leaves its message on the page. The second is opened in the same
    // tab, so what is left of the failure must not get in its way.
    await portal.open('/login?Transaction=nonsense');
    await expect(page.getByRole('alert')).toBeVisible();
    await portal.open('/login?ChangePassword=1');
    await expect(page.getByLabel('Inform your username')).toBeFocused();
  });
});

test('tells that an address leads nowhere, and whom to ask', async ({ portal, page }) => {
  await portal.open('/foo');
  await expect(page.getByRole('heading', { name: '404' })).toBeVisible();
  await page.getByRole('button', { name: 'Need help?' }).click();
  await expect(page.getByRole('link', { name: 'support@zv.example.com' })).toBeVisible();
  expect(await portal.barriers()).toEqual([]);
  // Back leads from the help to the notice about the missing page, not out of the portal.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('This page does not exist.')).toBeVisible();
});
