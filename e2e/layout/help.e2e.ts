/*
 * These tests cover the help, about and feedback pages, with and without a sign-in. Most of them
 * deal with feedback: what happens to the typed text when sending is refused, fails, or gets no
 * answer. For this they make the backend fail a set number of times, replace its answers, or hold
 * one back until the page has reached a certain state. The request log is emptied by reading it,
 * so each check sees only what was sent since the last one.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { hold } from '../helpers/answers';
import { HELP } from '../helpers/menu-fixture';
import { expect, test } from '../helpers/portal';

const FEEDBACK = ADDRESS.feedback;
const ABOUT = ADDRESS.about;
const heading = (page: Page) => page.getByRole('heading', { level: 1 });

test('the help pages open without a sign-in, and ask the backend for nothing', async ({ portal, page }) => {
  for (const [route, title, content] of [
    [HELP, 'Application Help', 'support@zv.example.com'],
    [ABOUT, 'Application About', 'Tessera: '],
    [FEEDBACK, 'Application Feedback', 'Sign In'],
  ]) {
    await portal.open(route.replace('/app', ''));
    await expect(heading(page)).toHaveText(title);
    await expect(page.getByRole('main')).toContainText(content);
    expect(await portal.barriers()).toEqual([]);
  }
  await expect(page.locator('#sidebar')).toHaveCount(0);
  // These two checks come after all three pages, so they fail if any of the pages asks for the
  // profile or leaves the logout mark behind.
  expect(portal.requests().map(({ entity }) => entity)).not.toContain('UserBasicProfiles');
  expect(await page.evaluate(() => localStorage.getItem('unauthorized_logout'))).toBeNull();

  await page.getByRole('link', { name: 'Sign In' }).click();
  await page.locator('[name=username]').fill('nuno');
  await page.locator('[name=password]').fill('nuno-2024');
  await page.keyboard.press('Enter');
  // The feedback form shows that the sign-in has led back to the page it started from.
  await expect(page.getByLabel('Message')).toBeVisible();
});

test('feedback is sent with its files, and kept when it is refused', async ({ portal, page, context }) => {
  await portal.signIn('nuno');
  await portal.open(FEEDBACK);
  const [send, message] = [page.getByRole('button', { name: 'Send' }), page.getByLabel('Message')];
  await send.click();
  // One message belongs to the feedback type and one to the text, as both are still empty.
  await expect(page.getByText('This field is required.')).toHaveCount(2);
  expect(await portal.barriers('main')).toEqual([]);
  await page.getByLabel('Feedback Type').selectOption({ index: 1 });
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  // One character more than allowed. It is pasted because a length limit on the field itself would
  // cut a paste short but not `fill`. The text has to stay complete, with a message about its
  // length.
  await page.evaluate(() => navigator.clipboard.writeText('a'.repeat(2001)));
  await message.press('ControlOrMeta+v');
  await send.click();
  await expect(page.getByText('Only 2000 characters fit into this field.')).toBeVisible();
  await expect(message).toHaveValue('a'.repeat(2001));
  await message.fill('The export is "slow" & long');
  await page.locator('input[type=file]').setInputFiles({
    name: 'a.txt',
    mimeType: 'text/plain',
    buffer: Buffer.from('slow'),
  });
  await expect(page.getByRole('button', { name: 'Remove file a.txt' })).toBeVisible();

  portal.disturb({ entity: 'AppFeedbacks', errors: 'The mailbox is full.', times: 1 });
  await send.click();
  await expect(page.locator('#alertDiv')).toContainText('The mailbox is full.');
  await expect(message).toHaveValue('The export is "slow" & long');
  // The reason for a refusal may come as an object, as a list of objects or as a plain string, and
  // has to be shown in each case.
  for (const [error, reason] of [
    [{ message: 'Too long.' }, 'Too long.'],
    [[{ message: 'Too short.' }], 'Too short.'],
    ['Too late.', 'Too late.'],
  ] as const) {
    // Each replacement serves one request only, so the send after the loop reaches the backend
    // again.
    await page.route('**/AppFeedbacks*', (route) => route.fulfill({ json: { error } }), { times: 1 });
    await send.click();
    await expect(page.locator('#alertDiv')).toContainText(reason);
  }
  // Drops the refused attempts from the log. Otherwise nextRequest could return one of them.
  portal.requests();
  await send.click();
  const { body } = await portal.nextRequest('AppFeedbacks');
  expect(body).toMatchObject({ AD_User_ID: 1000202, Help: 'The export is "slow" & long' });
  // The file is sent as Base64, and c2xvdw== stands for its content "slow".
  expect(body.Attachments).toEqual([{ Attachment_Name: 'a.txt', Attachment_Data: 'c2xvdw==' }]);
  await expect(page.getByText('Thank you for your feedback.')).toBeVisible();
  await expect(message).toHaveValue('');
  await expect(page.getByRole('button', { name: 'Remove file a.txt' })).toHaveCount(0);
  await expect(page.locator('#alertDiv').getByRole('alert')).toHaveCount(0);

  // A user who has gone on to another screen is still told that his feedback failed.
  await page.getByLabel('Feedback Type').selectOption({ index: 1 });
  await message.fill('One more thing');
  portal.disturb({ entity: 'AppFeedbacks', status: 500 });
  // The failure is held back until the home screen is open, so it arrives when the form is no
  // longer shown.
  const answer = await hold(page, '**/AppFeedbacks*');
  await send.click();
  await portal.open(ADDRESS.home);
  await expect(message).toBeHidden();
  answer();
  await expect(page.locator('tes-toasts')).toContainText('The server is disturbed.');

  // That message must not be shown to whoever signs in after the session has expired.
  portal.expectError(/401|HttpFailure|JSHandle/);
  portal.backend.expireTokens('all');
  await portal.open(ADDRESS.feedback);
  await expect(page.locator('[name=username]')).toBeVisible();
  await expect(page.locator('tes-toasts')).toBeEmpty();
});

test('feedback whose answer got lost is sent again only when the user says so', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(FEEDBACK);
  const [send, message] = [page.getByRole('button', { name: 'Send' }), page.getByLabel('Message')];
  const answer = async (name: string) => {
    await page.getByRole('dialog').getByRole('button', { name }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  const write = async (text: string) => {
    await page.getByLabel('Feedback Type').selectOption({ index: 1 });
    await message.fill(text);
  };
  // Gives the texts sent since the last call. That is why the list holds a single One both before
  // and after the repeated sending.
  const sent = () => portal.requests('AppFeedbacks').map(({ body }) => body?.Help);
  await write('One');
  // The feedback reaches the backend and only the answer is lost. The page can't know this, so it
  // has to ask before sending a second time.
  portal.disturb({ entity: 'AppFeedbacks', cut: 'before the answer', times: 1 });
  await send.click();
  await expect(page.getByText('it may have arrived')).toBeVisible();
  await send.click();
  await answer('No');
  // Answering No sends nothing, so only the first attempt is in the list.
  expect(sent()).toEqual(['One']);
  await expect(message).toHaveValue('One');
  await send.click();
  await answer('Yes');
  await expect(message).toHaveValue('');
  expect(sent()).toEqual(['One']);

  // After Cancel, the next feedback is a new one, so it is sent without asking.
  await write('Two');
  portal.disturb({ entity: 'AppFeedbacks', cut: 'at once', times: 1 });
  await send.click();
  await expect(page.getByText('it may have arrived')).toBeVisible();
  // Keeps the request open, so that the typing below happens while the feedback is still being
  // sent.
  const release = await hold(page, '**/AppFeedbacks*');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await write('Three');
  await send.click();
  await message.press('End');
  await page.keyboard.type(' and more');
  // What is typed during sending has to be ignored. It would be missing from the feedback, and
  // lost when the field is emptied.
  await expect(message).toHaveValue('Three');
  release();
  await expect(message).toHaveValue('');
  // The attempt with Two may be in the log as well, so only the last entry counts.
  expect(sent().at(-1)).toBe('Three');
});

test('Send asks again for the types of feedback, and markup in a refusal stays in its box', async ({
  portal,
  page,
}) => {
  await portal.signIn('nuno');
  portal.disturb({ entity: 'CReferenceLists', status: 500, times: 1 });
  await portal.open(FEEDBACK);
  await expect(page.locator('#alertDiv')).toContainText('The server is disturbed.');
  const send = page.getByRole('button', { name: 'Send' });
  await page.getByLabel('Message').fill('Typed meanwhile');
  // The types failed to load, so this click fetches them again. The selection below waits until
  // they are there.
  await send.click();
  await page.getByLabel('Feedback Type').selectOption({ index: 1 });

  // If this link were inserted with its classes, it would cover the page and the next click on
  // Send couldn't get through.
  portal.disturb({ entity: 'AppFeedbacks', errors: '<a class="fixed-top h-100 bg-white">Not now.</a>', times: 1 });
  await send.click();
  await expect(page.locator('#alertDiv')).toContainText('Not now.');
  await send.click();
  await expect(page.getByText('Thank you for your feedback.')).toBeVisible();
});

test('the versions of the app unfold one at a time, the newest first', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(ABOUT);
  const versions = page.getByRole('button', { name: 'Version ' });
  await expect(versions).toHaveText(['Version 2.2.50', 'Version 2.1.0', 'Version 2.0.0']);
  await versions.nth(0).click();
  await versions.nth(1).click();
  // Combines both conditions, so it finds only unfolded versions. The first one has to fold when
  // the second opens.
  await expect(versions.and(page.locator('[aria-expanded=true]'))).toHaveText(['Version 2.1.0']);
});

test('a screen in maintenance says so, until a refresh finds it open again', async ({ portal, page }) => {
  // Read anew for each answer of the menu route, so setting it to null below ends the maintenance
  // with the next request.
  let ZV_TextMaintenance: string | null = 'Back at <b>noon</b>';
  const screen = () => ({ ZV_AppTrx_ID: 1, URL: `/#${HELP}`, ZV_TextMaintenance });
  const entry = () => ({ ZV_AppMenu_ID: 1, Description: 'Closed screen', Menu_Children: [], ZV_AppTrx: screen() });
  await page.route('**/AppMenus?*', (route) => route.fulfill({ json: { value: [{ Menu: entry() }] } }));
  await portal.signIn('helena');
  await portal.open(HELP);
  // The tags have to appear as typed, which shows that the text isn't rendered as HTML.
  await expect(page.getByText('Back at <b>noon</b>')).toBeVisible();
  await expect(heading(page)).toHaveText('Closed screen');
  // The address stays that of the requested screen, so Refresh can open it once the maintenance is
  // over.
  expect(new URL(page.url()).hash).toBe(`#${HELP}`);

  ZV_TextMaintenance = null;
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(heading(page)).toHaveText('Application Help');
});
