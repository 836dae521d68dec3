/*
 * Plays sign-in, sign-out and entry from another system against each other, in one tab or in
 * several, and then looks at the address, the stored values and the requests that reached the
 * backend. Further tabs come from the same context, because its pages share localStorage, while
 * each tab has a sessionStorage of its own. Where a test has to show that something did not
 * happen, it often awaits settled first, as a check made too early would pass without proving
 * anything.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { sampleSheet } from '../../stand-in/company-sheet';
import { expect } from '../helpers/portal';
import { test } from '../helpers/secrets';
import { button } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { describeTicket, desks, findTicket } from '../tickets/steps';
import { enter, entryOf, form, leave, opened, stored, tokenOf, user } from './steps';

// These tests are about two users of the same computer: what the first one leaves behind must not reach the second.

const HOME = ADDRESS.home;
/**
 * Lets requests reach the backend, but holds back the answers until the returned function is called. Its `count` tells how many
 * answers have come.
 */
async function answerLate(page: Page, url: RegExp) {
  let open!: () => void;
  // The promise runs its callback at once, so open is set before the returned function can be
  // called.
  const opened = new Promise<void>((resolve) => (open = resolve));
  const release = Object.assign(() => open(), { count: 0 });
  await page.route(url, async (route) => {
    const response = await route.fetch();
    // Counted before the wait, so a test can tell that the backend has answered while the page
    // still has nothing. Once the promise is resolved, later answers pass without delay.
    release.count++;
    await opened;
    await route.fulfill({ response });
  });
  return release;
}

test('an import ends with the session that began it', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.organizationImport);
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'a.xlsx', mimeType: 'application/octet-stream', buffer: sampleSheet() });
  await button(page, 'Next').click();
  await expect(page.getByText('The file has been read successfully.')).toBeVisible();
  const answer = await answerLate(page, /\/Organizations$/);
  await button(page, 'Next').click();
  // All three answers are held back now, so the import is certainly still running when the user
  // tries to leave.
  await expect.poll(() => answer.count).toBe(3);

  await leave(page);
  const question = page.getByRole('dialog');
  await expect(question).toContainText('Something is still being sent.');
  // The first attempt is declined, which must keep both the session and the import screen. The
  // second one goes through.
  await button(question, 'No').click();
  await expect(question).toBeHidden();
  await expect(page).toHaveURL((url) => url.hash.includes(ADDRESS.organizationImport));
  await leave(page);
  await button(question, 'Yes').click();
  await enter(page, 'carla');
  await expect(user(page)).toBeVisible();
  // The answers come only after Carla has signed in. An import that had outlived its session would
  // now go on under her name.
  answer();
  await settled(portal);
  // The companies were already sent when the session ended. Their branches must not follow.
  expect(portal.requests('Organizations')).toHaveLength(3);
  await expect(page.locator('.toast')).toHaveCount(0);
});

test('an address that signs somebody in is not shown as a link in a post', async ({ portal, page }) => {
  const [desk] = desks;
  const token = await tokenOf(portal, 'carla');
  const entry = `${portal.backend.url}/#${entryOf(token)}`;
  // The links are numbered by their place. 0 is the full entry address, 1 the same without the
  // host, and 2 writes the T of Transaction as %54 and drops the login route. 3 leads to an
  // ordinary screen, and 4 hides an entry address in the parameter of another screen.
  const links = [
    entry,
    entry.slice(portal.backend.url.length),
    entry.replace('login?Transaction', '?%54ransaction'),
    `/#${ADDRESS.about}`,
    // This screen goes on to the address in its parameter.
    `/#${ADDRESS.reload};url=${encodeURIComponent(entryOf(token).replace('Transaction', '%54ransaction'))}`,
  ];
  await portal.signIn('carla');
  await portal.open(desk.create);
  await describeTicket(page, desk);
  await page.getByLabel('Details').fill(links.map((link, i) => `<a href="${link}">look ${i}</a>`).join(' '));
  // Messages of the backend may quote what users have written, so a link in them must not work either.
  portal.disturb({ entity: desk.entity, method: 'POST', errors: `Refused: <a href="${entry}">look</a>`, times: 1 });
  await button(page, 'Save').click();
  const refusal = page.getByRole('alert').filter({ hasText: 'Refused: look' });
  await expect(refusal).toBeVisible();
  await expect(refusal.getByRole('link')).toHaveCount(0);
  // The disturbance holds for one request, so this second attempt saves the ticket.
  await button(page, 'Save').click();
  const number = /\d+/.exec((await page.locator('.toast').textContent())!)![0];

  // The links carry Carla's token, so a reader other than Carla is needed: if one of them signed
  // her in, the stored login would change.
  await portal.signIn('helena');
  await portal.open(desk.display);
  await findTicket(page, number);
  const post = page.getByRole('article').filter({ hasText: 'look 0' });
  await expect(post).toContainText('look 4');
  // Only the links that don't sign anybody in themselves stay links. The text of the other three
  // is still there, but can't be followed.
  expect(await post.getByRole('link').allInnerTexts()).toEqual(['look 3', 'look 4']);
  await post.getByText('look 0').click();
  await expect(user(page)).toBeVisible();
  // This link works as far as the screen it names, but the entry address behind it must not be
  // carried out. The tab ends at the home screen, still as Helena.
  await post.getByText('look 4').click();
  await opened(page);
  await expect(user(page)).toBeVisible();
  expect((await stored(page))['login']).toBe('helena');
});

test('the browser’s list of requests holds no password', async ({ portal, page }) => {
  portal.expectError(/401/);
  const listed = () =>
    page.evaluate(
      () => performance.getEntriesByType('resource').filter(({ name }) => name.includes('/oauth2/')).length,
    );
  // The clock has to be replaced before the page loads, so that the timers which the page starts
  // are under the control of the test.
  await page.clock.install();
  await portal.open('/login');
  await enter(page, 'nobody');
  await expect(page.getByRole('alert')).toBeVisible();
  expect(await listed()).toBe(0);
  for (const fault of [{ cut: 'at once' }, { slow: 60_000 }] as const) {
    portal.disturb({ entity: 'token', ...fault });
    await enter(page, 'carla');
    if ('slow' in fault) {
      // The alert of the round before must be gone first, or it would satisfy the check below
      // before this attempt has failed.
      await expect(page.getByRole('alert')).toBeHidden();
      // Moves the clock of the page on by 30 seconds without waiting for them, so that a time
      // limit of the page can run out while the answer is still due.
      await page.clock.fastForward(30_000);
    }
    await expect(page.getByRole('alert')).toBeVisible();
    // The browser adds a request that was cut off to its list only after a moment.
    await page.waitForTimeout(300);
    expect(await listed()).toBe(0);
    portal.backend.calm();
  }
  await enter(page, 'carla');
  await opened(page);
  expect(await listed()).toBe(0);
  await leave(page);
  await expect(form(page)).toBeVisible();
  // Signing out sends a request too, so the list is read only after that one has reached the
  // backend.
  await portal.nextRequest('revoke');
  await expect.poll(listed).toBe(0);
});

test('the sign-in form ends a session that another system has opened', async ({ portal, page }) => {
  await portal.open(entryOf(await tokenOf(portal, 'carla')));
  await opened(page);
  await portal.open('/login');
  await expect(form(page)).toBeVisible();
  expect((await stored(page))['access_token']).toBeUndefined();
  await portal.open(HOME);
  await opened(page, '/login');
  // The token belongs to the other system, which may still be using it. So the portal must not revoke it.
  await settled(portal);
  expect(portal.requests('revoke')).toEqual([]);
});

test('a session whose last tab was closed ends with the next visit to the sign-in form', async ({
  portal,
  page,
  context,
}) => {
  const first = await context.newPage();
  await first.goto('/');
  await enter(first, 'carla');
  await expect(user(first)).toBeVisible();
  await portal.open('/login');
  await expect(form(page)).toBeVisible();
  await settled(portal);
  // The sign-in form in the other tab must not have ended the session while this tab uses it. The
  // reload proves that, as a screen that merely stayed open would not.
  await first.reload();
  await expect(user(first)).toBeVisible();

  await first.close();
  // No tab uses the session any more, so the same form that left it alone before now has to end
  // it.
  await page.reload();
  await expect.poll(async () => (await stored(page))['access_token']).toBeUndefined();
  await portal.open(HOME);
  await opened(page, '/login');
});

test('a tab follows when another tab is entered from another system', async ({ portal, page, context }) => {
  await portal.open(entryOf(await tokenOf(portal, 'carla')));
  await opened(page);
  const other = await context.newPage();
  await other.goto(`/#${entryOf(await tokenOf(portal, 'omar'))}`);
  await opened(other);
  await expect(form(page)).toBeVisible();
  await expect(other.locator('layout')).toBeVisible();
});

test('a second screen that the same system opens for its user leaves the first one alone', async ({
  portal,
  page,
  context,
}) => {
  const token = await tokenOf(portal, 'carla');
  await portal.open(entryOf(token));
  await opened(page);
  const other = await context.newPage();
  await other.goto(`/#${entryOf(token, ADDRESS.about)}`);
  await opened(other, ADDRESS.about);
  // After a reload each tab has to rely on what is stored, so this shows that both sessions still
  // work and that neither tab took over the screen of the other.
  for (const [tab, route] of [
    [page, HOME],
    [other, ADDRESS.about],
  ] as const) {
    await tab.reload();
    await expect(tab.locator('layout')).toBeVisible();
    await opened(tab, route);
  }
});

test('signing in ends the session that is still open', async ({ portal, page }) => {
  await portal.signIn('helena');
  // Read before Carla signs in, because her tokens take the place of these, and the last check
  // needs the old ones.
  const helena = await stored(page);
  await page.evaluate(() => {
    localStorage['keepSignedIn'] = 'false';
    sessionStorage['filters'] = '{"customer":"Aurora"}';
  });
  await portal.open('/login');
  await enter(page, 'carla');
  await opened(page);
  expect((await stored(page))['filters']).toBeUndefined();
  const { query } = await portal.nextRequest('revoke');
  // One request revokes both tokens, joined by a comma with the access token first.
  expect(query['token']).toBe(`${helena['access_token']},${helena['refresh_token']}`);
});

test('the last user’s screen leads the next one home, if he may not open it', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(HOME);
  await expect(user(page)).toBeVisible();
  await portal.open(ADDRESS.organizationImport);
  await expect(page.locator('tes-wizard')).toBeVisible();
  await leave(page);
  await expect(form(page)).toBeVisible();
  // Goes back to the address of the import screen, which shows the form while nobody is signed in.
  // Carla then signs in at that address and must land on the home screen.
  await page.goBack();
  await expect(form(page)).toBeVisible();
  await enter(page, 'carla');
  await expect(user(page)).toBeVisible();
  await opened(page);
});

test('a tab follows when its user takes another role in another tab', async ({ portal, page, context }) => {
  await portal.open('/login');
  await enter(page, 'tiago');
  await button(page, 'OK').click();
  await expect(user(page)).toBeVisible();
  const other = await context.newPage();
  await other.goto('/');
  await other.getByLabel('Select Role').check();
  await enter(other, 'tiago');
  await other.getByLabel('User Group').selectOption('Brisvale Services & Support');
  await button(other, 'OK').click();
  await expect(user(other)).toBeVisible();
  // The same user has signed in again with a role chosen anew, so the first tab must not go on
  // with the session it had.
  await expect(form(page)).toBeVisible();
});

test('a role that is changed elsewhere leaves the open tabs alone', async ({ portal, page, context }) => {
  await portal.signIn('tiago');
  const { roleID } = await stored(page);
  await portal.open(HOME);
  await expect(user(page)).toBeVisible();
  // Passes on the real profile, but names another of the user's own roles as the default. The
  // route is set on the context, so it applies to the second tab and to the reload of the first.
  await context.route('**/UserBasicProfiles*', async (route) => {
    const { value } = await (await route.fetch()).json();
    const roles = value.Clients.flatMap((client: any) => client.User_Roles);
    // Stored values are strings, so the ID is turned into one before it is compared.
    const other = roles.find((role: any) => String(role.AD_Role_ID) !== roleID);
    await route.fulfill({ json: { value: { ...value, Default_Role_ID: other.AD_Role_ID } } });
  });
  const second = await context.newPage();
  await second.goto('/');
  await expect(user(second)).toBeVisible();
  await page.reload();
  await expect(user(page)).toBeVisible();
  await settled(portal);
  expect((await stored(page))['roleID']).toBe(roleID);
});

test('Back doesn’t show the sign-in form of a session that goes on, or end it at the last user’s screens', async ({
  portal,
  page,
}) => {
  await portal.open('/login');
  await enter(page, 'helena');
  await expect(user(page)).toBeVisible();
  await portal.open(ADDRESS.employees);
  await expect(page.locator('filter-panel')).toBeVisible();
  await leave(page);
  await enter(page, 'carla');
  await opened(page);
  // First to the sign-in form, then to the report, which Carla may not open, and then to a screen that both may.
  for (let back = 0; back < 3; back++) {
    await page.goBack();
    await opened(page);
    await settled(portal);
  }
  await expect(user(page)).toBeVisible();
  expect((await stored(page))['login']).toBe('carla');

  await portal.open('/login');
  await expect(form(page)).toBeVisible();
  // Opening the form by its address had shown it, yet going back finds the session still alive.
  // Going forward to the form must then lead home instead of showing it again.
  await page.goBack();
  await opened(page);
  await page.goForward();
  await opened(page);
  // Opened by its address, the screen is refused with an alert, whereas going back to it led home
  // silently. This also confirms that Carla really has no access to it.
  await portal.open(ADDRESS.employees);
  await expect(page.getByRole('alert')).toContainText('does not have access to the requested page');
});
