/*
 * Exercises the bell's panel, with its unread notes and pending workflow activities, and the
 * dialogs that open from it. Most tests enter through `openPanel`, which leaves the first ten
 * notes loaded, and then look at both the page and the requests that the portal fixture recorded.
 * Failures are provoked with `disturb` or with routes that replace an answer, and `hold` delays
 * answers so that the user can act before they arrive. The last groups repeat parts of this on
 * touch screens, where layout and help texts behave differently.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { hold, rewrite } from '../helpers/answers';
import { colleague } from '../helpers/colleague';
import { HOME } from '../helpers/menu-fixture';
import { expect, phone, test, type Portal } from '../helpers/portal';
import { download } from '../helpers/steps';
import { settled } from '../helpers/waiting';

const notes = (page: Page) => page.locator('#notifications-list');
const activities = (page: Page) => page.locator('#workflow-list');
const noteDialog = (page: Page) => page.locator('#notification-modal').getByRole('dialog');
const decision = (page: Page) => page.locator('#workflow-modal').getByRole('dialog');

/** Opens the panel below the bell as Helena. She has 25 unread notes, and activities that wait for her decision. */
async function openPanel(portal: Portal, page: Page): Promise<void> {
  await portal.signIn('helena');
  await portal.open(HOME);
  await page.locator('#notifications-dropdown-toggle').click();
  // Ten is the first page of the 25 notes. Waiting for it ensures that the first request is over
  // before a test scrolls, disturbs or counts.
  await expect(notes(page).locator('.item')).toHaveCount(10);
}

/**
 * The first page is requested without `$skip`, so it shows up as undefined.
 */
const skips = (portal: Portal) => portal.requests('UnreadNotes').map(({ query }) => query['$skip']);
/**
 * Keeps only the PUT requests, each as a pair of key ending and body. The slice takes the two
 * characters before the closing bracket: a path that ends in `01)` gives `01`.
 */
const noteWrites = (portal: Portal) =>
  portal.requests('Notes').flatMap(({ method, path, body }) => (method === 'PUT' ? [[path.slice(-3, -1), body]] : []));

test('notes come in pages, are read in a dialog and can become unread again', async ({ portal, page }) => {
  await openPanel(portal, page);
  expect(await portal.barriers('#notification-div')).toEqual([]);
  await expect(page).toHaveTitle(/^\(\d+\) /);
  // Each scroll to the end fetches one more page: 10 + 10 = 20, and then the remaining 5 make 25.
  for (const count of [20, 25]) {
    await notes(page).evaluate((list) => list.scrollTo(0, list.scrollHeight));
    await expect(notes(page).locator('.item')).toHaveCount(count);
  }
  // With all 25 notes loaded, another scroll must not ask for a fourth page. The requests are read
  // only after things have settled, so that a surplus one would be in the list.
  await notes(page).evaluate((list) => list.scrollTo(0, list.scrollHeight));
  await settled(portal);
  expect(skips(portal)).toEqual([undefined, '10', '20']);

  await notes(page).getByText('What is new in the portal').first().click();
  const dialog = noteDialog(page);
  await expect(dialog.getByRole('link', { name: 'What is new' })).toHaveAttribute('rel', 'noopener');
  expect(await portal.barriers('#notification-modal')).toEqual([]);
  expect(noteWrites(portal)).toEqual([['01', { Processed: true }]]);
  await dialog.getByRole('button', { name: 'Mark as Unread' }).click();
  await expect(dialog).toBeHidden();
  // Only the second write is listed here, because reading the recorded requests also uses them up.
  expect(noteWrites(portal)).toEqual([['01', { Processed: false }]]);
});

test('all notes are listed, narrowed and read beside their list', async ({ portal, page }) => {
  await openPanel(portal, page);
  await page.locator('#notification-div').getByRole('button', { name: 'See All' }).click();
  const dialog = noteDialog(page);
  const rows = dialog.locator('.item');
  await expect(rows).toHaveCount(25);
  await expect(dialog).toContainText('Select a notification to view its content.');
  await dialog.getByLabel('Application').selectOption('Timesheets');
  await dialog.locator('#max-results').selectOption('100');
  // Changing the number of results must not reset the chosen application.
  await expect(dialog.getByLabel('Application')).toHaveValue('1000303');
  await settled(portal);
  // The last request has to carry both choices, the limit and the application, not just the one
  // that was changed last.
  const last = portal.requests('Notes').at(-1)!;
  expect([last.query['$top'], last.query['$filter']]).toEqual([
    '100',
    expect.stringMatching(/AD_Message_ID eq 1000303/),
  ]);

  await dialog.getByLabel('Application').selectOption('Select');
  // Only the application is cleared. The limit of 100 still holds, and all 48 notes fit below it.
  await expect(rows).toHaveCount(48);
  await rows.filter({ hasText: 'Ticket answered' }).first().click();
  // The name contains spaces, `#` and `&`, which have a meaning of their own in an address. A bare
  // `#`, for example, would cut off the rest.
  expect((await download(page, dialog.getByRole('button', { name: 'Download' }))).name).toBe('Plan #1 & costs.txt');

  await dialog.getByRole('button', { name: 'Mark All as Read' }).click();
  await expect(rows.locator('.title:not(.read)')).toHaveCount(0);
  await dialog.getByRole('button', { name: 'Close' }).last().click();
  await page.locator('#notifications-dropdown-toggle').click();
  // The panel's own list must follow what was done in the dialog, without a reload of the page.
  await expect(notes(page)).toHaveText('No unread Notification.');
});

test('notes that are opened quickly one after the other are both read, and the bell knows it at once', async ({
  portal,
  page,
}) => {
  await openPanel(portal, page);
  const bell = page.locator('#notifications-dropdown-toggle');
  // The number is read from the badge, so that the check at the end depends only on the
  // difference.
  const waiting = Number(await bell.locator('.badge').innerText());
  await page.locator('#notification-div').getByRole('button', { name: 'See All' }).click();
  const titles = noteDialog(page).locator('.title:not(.read)');
  await expect(titles).toHaveCount(25);
  // Keeps back the answers for single notes, so the second note is opened while the first is still
  // on its way.
  const release = await hold(page, /\/Notes\(/);
  // Handles stay with their elements. The locator is evaluated anew at each use and leaves out
  // read notes, so once the first is read, `nth(1)` would mean a different one.
  const [first, second] = [await titles.nth(0).elementHandle(), await titles.nth(1).elementHandle()];
  await first!.click();
  await second!.click();
  // Both requests must be under way before the answers are let go, or the two would not overlap.
  await expect.poll(() => release.count).toBe(2);
  release();
  // Both notes count as read: 25 - 2 = 23.
  await expect(titles).toHaveCount(23);
  await page.keyboard.press('Escape');
  await expect(bell.locator('.badge')).toHaveText(String(waiting - 2));
});

test("a link to the portal's own screens leaves the address alone if the user stays for what he has typed", async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.requestCreate);
  await page.locator('#description-textarea').pressSequentially('A second');
  // Only the text of the note is replaced, by a link to another screen of the portal. The other
  // fields stay as the server sent them.
  await rewrite<object>(page, /\/Notes\(/, (note) => ({ ...note, TextMsg: `<a href="#${ADDRESS.inbox}">Look</a>` }));
  await page.locator('#notifications-dropdown-toggle').click();
  await notes(page).locator('.title').first().click();
  await noteDialog(page).getByRole('link', { name: 'Look' }).click();
  // Without `exact`, the name would also match longer ones that contain it, such as that of the
  // Notification button.
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(page).toHaveURL(new RegExp(ADDRESS.requestCreate));
  await expect(page.locator('#description-textarea')).toHaveValue('A second');
});

test('a refused decision keeps its text, an accepted one leaves the list', async ({ portal, page }) => {
  await openPanel(portal, page);
  await page.getByRole('button', { name: 'Workflow (' }).click();
  const rows = activities(page).locator('.item');
  await expect(rows.first()).toBeVisible();
  // Count and title are taken before the decision, because the row is expected to vanish
  // afterwards.
  const [count, title] = [await rows.count(), await rows.first().locator('.title').innerText()];
  await rows.first().getByRole('button', { name: 'Process' }).click();
  const dialog = decision(page);
  const text = dialog.getByRole('textbox');
  await text.fill('Only with a receipt');
  expect(await portal.barriers('#workflow-modal')).toEqual([]);

  // The decision is refused in two ways: first by an error message in the answer, then by a failed
  // status. Each applies once, so the third attempt gets through.
  portal.disturb({ entity: 'WFActivityUserChoices', errors: 'The document is locked.', times: 1 });
  await dialog.getByRole('button', { name: 'Reject' }).click();
  await expect(dialog.getByRole('alert')).toContainText('The document is locked.');
  portal.disturb({ entity: 'WFActivityUserChoices', status: 500, times: 1 });
  await dialog.getByRole('button', { name: 'Reject' }).click();
  await expect(dialog.getByRole('alert')).toContainText('The server is disturbed.');
  await page.keyboard.press('Escape');
  // Escape must not throw away the text of a decision that was refused.
  await expect(text).toHaveValue('Only with a receipt');
  // Discards the requests of the two refused attempts, so that the body checked below belongs to
  // the accepted one.
  portal.requests();

  await dialog.getByRole('button', { name: 'Reject' }).click();
  await expect(dialog).toBeHidden();
  const { body } = await portal.nextRequest('WFActivityUserChoices');
  expect(body).toEqual({ User_Choice: 'N', AD_User_ID: 1000203, Display_Type: 20, Text_Msg: 'Only with a receipt' });
  // The panel has stayed open for the next decision, and doesn't hide what is told about this one.
  await page.getByText('The document was rejected.').click({ trial: true });
  await expect(page.getByRole('button', { name: `Workflow (${count - 1})` })).toBeVisible();
  await expect(rows).toHaveCount(count - 1);
  await expect(activities(page)).not.toContainText(title);
  // The title leads to the document in the inbox, whereas the button Process opens the dialog.
  await rows.first().locator('.title').click();
  await expect(page).toHaveURL(new RegExp(ADDRESS.inbox));
});

test('what was told about a decision is gone with the next one', async ({ portal, page }) => {
  await openPanel(portal, page);
  await page.getByRole('button', { name: 'Workflow (' }).click();
  const process = (text: string) =>
    activities(page).locator('.item').filter({ hasText: text }).getByRole('button', { name: 'Process' }).click();
  // The dialog is opened before the colleague decides, so it still offers a decision that is no
  // longer possible.
  await process('H-1000001');
  // A second session of the same user, so that the same activity can be decided there.
  const other = await colleague(portal, 'helena');
  await other.open(ADDRESS.inbox);
  await other.page.getByRole('row', { name: 'H-1000001' }).click();
  await other.page.getByRole('button', { name: 'Approve' }).click();
  await expect(other.page.getByText('The document was approved.')).toBeVisible();

  const told = page.getByText('This activity has been decided already.');
  await decision(page).getByRole('button', { name: 'Approve' }).click();
  await expect(told).toBeVisible();
  await process('CC-202403');
  await decision(page).getByRole('button', { name: 'Approve' }).click();
  await expect(page.getByText('The document was approved.')).toBeVisible();
  // The earlier message must not remain beside the success of another document.
  await expect(told).toBeHidden();
});

test("the outcome of a decision whose dialog was closed is shown, and doesn't touch the next dialog", async ({
  portal,
  page,
}) => {
  await openPanel(portal, page);
  const [dialog, toasts] = [decision(page), page.locator('tes-toasts')];
  const process = async (row: number) => {
    // The bell toggles the panel, so a click while it is open would close it.
    if (await page.locator('#notification-div').isHidden())
      await page.locator('#notifications-dropdown-toggle').click();
    await page.getByRole('button', { name: 'Workflow (' }).click();
    await activities(page).getByRole('button', { name: 'Process' }).nth(row).click();
  };
  // Sends an approval and closes the dialog before the answer arrives. It returns the function
  // that lets the answer go, so the caller decides what happens in between.
  const approveAndClose = async () => {
    const answer = await hold(page, '**/WFActivityUserChoices*');
    // This is a slow click: the mouse button is held down while the dialog fades in.
    await dialog.getByRole('button', { name: 'Approve' }).click({ delay: 300 });
    // The request must have left before the dialog is closed, otherwise there would be no outcome
    // to wait for.
    await expect.poll(() => answer.count).toBe(1);
    await dialog.locator('.modal-header .btn-close').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    return answer;
  };
  await process(0);
  await dialog.getByRole('textbox').fill('Only with a receipt');
  portal.disturb({ entity: 'WFActivityUserChoices', errors: 'The document is locked.', times: 1 });
  // The answer is released at once, but only after the dialog has gone. The refusal therefore has
  // to appear as a toast.
  (await approveAndClose())();
  await expect(toasts).toContainText('The document is locked.');
  await toasts.getByRole('button').click();

  await process(0);
  // The same activity still has its text, although its dialog was closed before the refusal was
  // known.
  await expect(dialog.getByRole('textbox')).toHaveValue('Only with a receipt');
  const messages = [{ type: 'W', text: 'The budget is used up.' }];
  // Removes the first hold. Routes that are added later run first, so the new hold in
  // `approveAndClose` comes before the route with the warning.
  await page.unrouteAll();
  await page.route('**/WFActivityUserChoices*', (route) => route.fulfill({ json: { value: {}, messages } }));
  const answer = await approveAndClose();
  // Opens a different activity while the first decision is still unanswered.
  await process(1);
  await dialog.getByRole('textbox').click();
  await dialog.getByRole('textbox').fill('Another one');
  answer();
  await expect(toasts).toContainText('The budget is used up.');
  // The late answer belongs to the first activity, so it must neither close this dialog nor change
  // its text.
  await expect(dialog.getByRole('textbox')).toHaveValue('Another one');
  await expect(dialog.getByRole('button', { name: 'Approve' })).toBeVisible();
});

test('the loading signs end even if an answer lacks the note, a name or the list', async ({ portal, page }) => {
  await openPanel(portal, page);
  const answer = (url: string, value: unknown) => page.route(url, (route) => route.fulfill({ json: { value } }));
  await answer('**/Notes(*', null);
  await notes(page).locator('.item').first().click();
  await expect(noteDialog(page).getByRole('alert')).toContainText('No data found.');
  await expect(noteDialog(page).locator('tes-loading')).toBeHidden();
  await page.keyboard.press('Escape');

  await answer('**/UnreadNotes?*', null);
  await page.locator('#notifications-dropdown-toggle').click();
  await expect(notes(page)).toHaveText('No unread Notification.');
  const nameless = { AD_WF_Activity_ID: 1, Document_No: '4711', AD_User_Created: { Name: null } };
  // An empty answer must show the text for no activities, and a creator without a name must not
  // keep the document number from being shown.
  for (const [value, shown] of [
    [null, 'No Workflow pending'],
    [[{ Activities: [nameless] }], '4711'],
  ] as const) {
    // On the second pass this route is added on top of the first one and wins, because the latest
    // matching route is asked first.
    await answer('**/WFActivities?*', value);
    await page.getByRole('button', { name: 'Workflow (' }).click();
    await expect(activities(page)).toContainText(shown);
  }
});

test('when one note cannot be marked as read, the others are, and the reason is shown', async ({ portal, page }) => {
  await openPanel(portal, page);
  // Only one write fails; those for the other notes succeed.
  portal.disturb({ entity: 'Notes', status: 500, times: 1 });
  const panel = page.locator('#notification-div');
  await panel.getByRole('button', { name: 'Expand' }).click();
  await panel.getByRole('button', { name: 'Mark All as Read' }).click();
  await expect(panel.getByRole('alert')).toContainText('The server is disturbed.');
  // The panel has loaded 10 notes. One write fails and 9 succeed, so 25 - 9 = 16 stay unread.
  await expect(panel.getByRole('button', { name: 'Notification (16)' })).toBeVisible();
});

test('a document that is open in the inbox shows what was decided in the panel', async ({ portal, page }) => {
  await openPanel(portal, page);
  await page.getByRole('button', { name: 'Workflow (' }).click();
  await activities(page).locator('.title').first().click();
  const decisions = page.locator('[workflow] activity-decision');
  await expect(decisions).toBeVisible();

  await page.locator('#notifications-dropdown-toggle').click();
  await page.getByRole('button', { name: 'Workflow (' }).click();
  await activities(page).getByRole('button', { name: 'Process' }).first().click();
  await decision(page).getByRole('textbox').fill('Fine with me');
  await decision(page).getByRole('button', { name: 'Approve' }).click();
  await expect(decision(page)).toBeHidden();
  // The inbox was open before the decision was made in the panel. It must drop its own buttons and
  // show the new text without being opened again.
  await expect(decisions).toHaveCount(0);
  await expect(page.locator('[workflow] tes-facts').first()).toContainText('Fine with me');
});

test('Escape closes the menu in the panel first, then the panel', async ({ portal, page }) => {
  await openPanel(portal, page);
  const more = page.locator('#notification-div').getByRole('button', { name: 'Expand' });
  await more.press('Enter');
  await page.keyboard.press('ArrowDown');
  await expect(page.getByRole('button', { name: 'Mark All as Read' })).toBeFocused();
  await page.keyboard.press('Escape');
  // The first Escape closes only the small menu and returns the focus to its button, so the second
  // one still finds the panel open.
  await expect(more).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(page.locator('#notifications-dropdown-toggle')).toBeFocused();
  await expect(more).toBeHidden();
});

test('Escape and Back close a note that was opened from the panel', async ({ portal, page }) => {
  await openPanel(portal, page);
  await notes(page).getByText('What is new in the portal').first().click();
  await expect(noteDialog(page)).toContainText('Mark as Unread');
  await page.keyboard.press('Escape');
  await expect(noteDialog(page)).toBeHidden();
  // The focus goes to the bell, from which the panel was opened, so a keyboard user can go on from
  // there.
  await expect(page.locator('#notifications-dropdown-toggle')).toBeFocused();

  await portal.open(ADDRESS.inbox);
  await page.locator('#notifications-dropdown-toggle').click();
  await notes(page).getByText('Timesheet').first().click();
  await expect(noteDialog(page)).toContainText('Mark as Unread');
  await page.goBack();
  await expect(noteDialog(page)).toBeHidden();
});

test('a note leaves the page behind it where it was scrolled to', async ({ portal, page }) => {
  // A low window makes the page taller than the view, so that there is something to scroll.
  await page.setViewportSize({ width: 1280, height: 400 });
  await openPanel(portal, page);
  const note = (await notes(page).getByText('What is new in the portal').first().boundingBox())!;
  const scrolled = () => page.evaluate(() => window.scrollY);
  await page.evaluate(() => window.scrollTo(0, 100));
  // If the page could not scroll, the position would be 0 all along and the last check would prove
  // nothing.
  expect(await scrolled()).toBe(100);
  // The panel stays at the top of the window. The locator's own click would scroll the page.
  await page.mouse.click(note.x + 5, note.y + 5);
  await noteDialog(page).getByRole('button', { name: 'Close' }).first().click();
  await expect(noteDialog(page)).toBeHidden();
  await expect(page.locator('#notifications-dropdown-toggle')).toBeFocused();
  // Opening the dialog, closing it and focusing the bell could each move the page, so the position
  // is compared after all three.
  expect(await scrolled()).toBe(100);
});

test('a failed count is told, and the list comes all the same', async ({ portal, page }) => {
  await openPanel(portal, page);
  // Only the count fails. The list is a separate request and must not depend on it.
  portal.disturb({ entity: 'UserNotificationCounts', status: 500, times: 1 });
  await page.locator('#load-notifications-btn').click();
  await expect(page.locator('#notification-div')).toContainText('Error loading notification counter.');
  await expect(notes(page).locator('.item')).toHaveCount(10);
});

test('a list that fails says why and can be asked for again', async ({ portal, page }) => {
  await openPanel(portal, page);
  // Fails once, so the second click on the same button can show that the list recovers.
  portal.disturb({ entity: 'UnreadNotes', status: 500, times: 1 });
  await page.locator('#load-notifications-btn').click();
  await expect(page.locator('#notification-div').getByRole('alert')).toBeVisible();
  await expect(notes(page).locator('tes-loading')).toBeHidden();
  await page.locator('#load-notifications-btn').click();
  await expect(notes(page).locator('.item')).toHaveCount(10);
});

test.describe('on a tablet', () => {
  test.use({ viewport: { width: 820, height: 1180 }, hasTouch: true });

  test('a tap on the bell or the picture opens its menu alone', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(HOME);
    for (const [control, menu] of [
      ['#notifications-dropdown-toggle', '#notification-div'],
      ['.user', '.user-menu'],
    ]) {
      await page.locator(control).tap();
      await expect(page.locator(menu)).toBeVisible();
      // A help text takes a moment to open. This waits longer than that.
      await page.waitForTimeout(500);
      // A count of zero passes at the first look, so without the wait above, a help text that
      // opens late would go unnoticed.
      await expect(page.locator('.popover')).toHaveCount(0);
    }
  });
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the list gives way to the note and comes back', async ({ portal, page }) => {
    await openPanel(portal, page);
    await notes(page).getByText('Ticket answered').first().click();
    const dialog = noteDialog(page);
    await dialog.getByRole('button', { name: 'Mark as Unread' }).click();
    const rows = dialog.locator('.item');
    // On a phone, marking the note as unread leads to the list inside the same dialog. On a wide
    // screen, the same button closes the dialog.
    await expect(rows).toHaveCount(25);
    await rows.nth(2).click();
    await expect(dialog.getByRole('button', { name: 'Mark as Unread' })).toBeVisible();
    // There is no room for both, so the rows are gone while a note is shown.
    await expect(rows).toHaveCount(0);
  });
});
