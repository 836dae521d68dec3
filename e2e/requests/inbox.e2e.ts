/*
 * Lets Helena and others decide on the documents waiting in their inbox, and follows what comes of
 * it in the list, the bell and the applicant's view. Most tests start with openInbox, open a row
 * and call decide, which presses a button and returns before the backend has answered, so a caller
 * has to wait for a message, an alert or a changed list. A second session from colleague plays the
 * person who acts in the meantime, and hold fixes the order in which answers arrive.
 */
import type { Page } from '@playwright/test';
import { hold } from '../helpers/answers';
import { colleague } from '../helpers/colleague';
import { HOME } from '../helpers/menu-fixture';
import { expect, phone, test, type Portal } from '../helpers/portal';
import { download } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { CHANGE, CREATE, DISPLAY, INBOX, post, rowOf, rowsOfType, save } from './steps';

const observation = (page: Page) => page.locator('[workflow] #observation-textarea');
const decide = (page: Page, choice: 'Approve' | 'Reject') => page.getByRole('button', { name: choice }).click();

/** Opens Helena's inbox. It holds requests of Nuno and others that wait for her decision. */
async function openInbox(portal: Portal, page: Page): Promise<void> {
  await portal.signIn('helena');
  await portal.open(INBOX);
  // Waits for a third row, which an empty table with nothing but its heading can't satisfy.
  await expect(page.getByRole('row').nth(2)).toBeVisible();
}

async function fileRequests(portal: Portal, page: Page, ...texts: string[]): Promise<void> {
  await portal.signIn('nuno');
  await portal.open(CREATE);
  for (const text of texts) {
    await page.locator('#group-select').selectOption('100');
    await page.locator('#type-select').selectOption('5');
    await page.locator('#priority-select').selectOption('5');
    await page.locator('#description-textarea').fill(text);
    await page.getByRole('button', { name: 'Save' }).click();
    // The emptied text shows that the request was stored. Without this wait the next round would
    // write into a form that is still being saved. Nuno stays signed in afterwards, so the caller
    // has to change the user.
    await expect(page.locator('#description-textarea')).toHaveValue('');
  }
}

test('the applicant sees what was approved and what was refused, and why', async ({ portal, page }) => {
  await fileRequests(portal, page, 'Badge for Ada', 'Badge for everybody');
  await openInbox(portal, page);
  await rowOf(page, 'Badge for Ada').click();
  await observation(page).fill('Welcome');
  expect(await portal.barriers()).toEqual([]);
  portal.requests();
  await decide(page, 'Approve');
  await expect(page.getByText('The document was approved.')).toBeVisible();
  const { body } = await portal.nextRequest('WFActivityUserChoices');
  expect(body).toEqual({ User_Choice: 'Y', AD_User_ID: 1000203, Display_Type: 20, Text_Msg: 'Welcome' });

  await expect(rowOf(page, 'Badge for Ada')).toBeHidden();
  await rowOf(page, 'Badge for everybody').click();
  // The text of the first decision must not turn up in the next document.
  await expect(observation(page)).toHaveValue('');
  await observation(page).fill('Only <one>');
  await decide(page, 'Reject');
  await expect(page.getByText('The document was rejected.')).toBeVisible();

  await portal.signIn('nuno');
  await portal.open(DISPLAY);
  await expect(rowOf(page, 'Badge for Ada')).toContainText('Approved');
  await expect(rowOf(page, 'Badge for everybody')).toContainText('Rejected');
  await rowOf(page, 'Badge for everybody').click();
  await expect(page.locator('tes-timeline li').first()).toContainText('Rejected: Only');
  await page.locator('#notifications-dropdown-toggle').click();
  await expect(page.locator('#notifications-list')).toContainText('Your request was approved');
});

test('a decision that is refused or lost keeps its text and can be repeated', async ({ portal, page }) => {
  await openInbox(portal, page);
  await rowOf(page, 'Supplier service').click();
  await expect(page.getByText('Nobody here has done this before')).toBeVisible();
  await observation(page).fill('Too dear');
  // Three ways to fail: an error reported by the backend, a status of 500, and a connection cut at
  // once. Each hits one call, so the decision after the loop goes through. The const keeps the
  // literal type of the cut, which would otherwise widen to string.
  for (const fault of [{ errors: 'The document is locked.' }, { status: 500 }, { cut: 'at once' as const }]) {
    portal.disturb({ entity: 'WFActivityUserChoices', times: 1, ...fault });
    await decide(page, 'Reject');
    await expect(page.getByRole('alert').first()).toBeVisible();
    await expect(observation(page)).toHaveValue('Too dear');
  }
  await decide(page, 'Reject');
  await expect(page.getByText('The document was rejected.')).toBeVisible();
});

test('a decision whose answer got lost is found, and its activity closes', async ({ portal, page }) => {
  await openInbox(portal, page);
  // Each round loses the answer of an approval that was carried out. With null the page finds that
  // out by itself. In the others it can't read the state, so the user decides again: the same
  // choice counts as saved, the opposite one is told that the activity was decided already.
  for (const [document, next, told] of [
    ['H-1000001', null, 'Your entries were saved.'],
    ['CC-202403', 'Approve', 'Your entries were saved.'],
    ['H-1000002', 'Reject', 'This activity has been decided already.'],
  ] as const) {
    const row = rowOf(page, document);
    await row.click();
    await observation(page).fill('Fine with me');
    portal.disturb({ entity: 'WFActivityUserChoices', cut: 'before the answer', times: 1 });
    const reading = /\/WFActivities\?/;
    if (next) {
      // Of the two reads of this decision only the one before it works.
      let reads = 0;
      // reads++ is 0 for the first read, which passes, and counts up for later ones, which are
      // aborted. An aborted read makes the browser report ERR_FAILED, so that error is announced
      // next.
      await page.route(reading, (route) => (reads++ ? route.abort() : route.fallback()));
      portal.expectError(/ERR_FAILED/);
    }
    await decide(page, 'Approve');
    if (next) {
      await expect(page.getByText('it may have been carried out')).toBeVisible();
      // The reads must work again before the second decision, which has to find out what became of
      // the first.
      await page.unroute(reading);
      await decide(page, next);
    }
    // Takes the last match, because a message of an earlier round with the same words may still be
    // there.
    await expect(page.getByText(told).last()).toBeVisible();
    await expect(observation(page)).toHaveCount(0);
    await expect(row).toBeHidden();
  }
});

test('what its author has changed since is shown before it is approved', async ({ portal, page }) => {
  const type = 'Timesheet adjustment';
  await openInbox(portal, page);
  await rowsOfType(page, type).first().click();
  const document = page.locator('customdocumentform');
  await expect(document).toContainText('Exit 17:30');
  await observation(page).fill('Fine with me');

  // The change happens in a second session while Helena keeps the old version open. Its post field
  // must be gone before she approves, as only then is the change stored.
  const author = await colleague(portal, 'nuno');
  await author.open(CHANGE);
  await rowsOfType(author.page, type).filter({ hasText: 'In progress' }).click();
  await author.page.locator('#exit').fill('18:00');
  await post(author.page).fill('Half an hour was missing');
  await save(author.page);
  await expect(post(author.page)).toHaveCount(0);

  portal.requests();
  await decide(page, 'Approve');
  await expect(page.getByRole('alert')).toContainText('Nothing was sent, because this has changed');
  await expect(document).toContainText('Exit 18:00');
  // The first approval only brings the new version, with 18:00 instead of 17:30, and no decision
  // leaves the page. The second one sends it, with the observation written before the change.
  expect(portal.requests('WFActivityUserChoices')).toEqual([]);
  await decide(page, 'Approve');
  await expect(page.getByText('The document was approved.')).toBeVisible();
  expect((await portal.nextRequest('WFActivityUserChoices')).body.Text_Msg).toBe('Fine with me');
});

test('a part of the document that comes only while its approval is sent is no change', async ({ portal, page }) => {
  await openInbox(portal, page);
  // The customer's name is held from the start, so the approval begins with an incomplete
  // document. It is released while the reading of the consumption is still held, so it arrives in
  // the middle of the approval and must not pass for a change by the author.
  const name = await hold(page, '**/C_BPartner(*');
  await rowOf(page, 'CC-202403').click();
  await expect(page.getByText('03/2024')).toBeVisible();
  const rest = await hold(page, '**/ZV_ContractConsumption(*');
  await decide(page, 'Approve');
  name();
  await expect(page.getByText('Aurora Foods & Co.')).toBeVisible();
  rest();
  await expect(page.getByText('The document was approved.')).toBeVisible();
});

test('an activity that was decided elsewhere says so, and closes', async ({ portal, page }) => {
  await openInbox(portal, page);
  await rowOf(page, 'H-1000001').click();
  const other = await colleague(portal, 'helena');
  await other.open(INBOX);
  await rowOf(other.page, 'H-1000001').click();
  await decide(other.page, 'Reject');
  await expect(other.page.getByText('The document was rejected.')).toBeVisible();
  await observation(page).fill('Fine with me');
  await decide(page, 'Approve');
  await expect(page.getByRole('alert')).toContainText('This activity has been decided already.');
  await expect(observation(page)).toHaveCount(0);
  await expect(rowOf(page, 'H-1000001')).toBeHidden();
});

test('the bell counts a decision whose answer comes after its screen was left', async ({ portal, page }) => {
  await openInbox(portal, page);
  const badge = page.locator('#notifications-dropdown-toggle .badge');
  // Read before the decision, as the count to compare with. The answer is let go only after the
  // home page is shown, so the bell must count down although the inbox has been left.
  const waiting = Number(await badge.innerText());
  await rowOf(page, 'Supplier service').click();
  const answer = await hold(page, '**/WFActivityUserChoices*');
  await decide(page, 'Approve');
  await page.getByRole('link', { name: 'Home' }).first().click();
  await expect(page).toHaveURL(new RegExp(HOME));
  answer();
  await expect(badge).toHaveText(String(waiting - 1));
});

test('decided documents can be filtered by type and state', async ({ portal, page }) => {
  await openInbox(portal, page);
  const first = await portal.nextRequest('WFActivities');
  expect([first.query['$top'], first.query['$filter']]).toEqual(['1000', 'Processed eq false']);
  const wanted = page.getByRole('group', { name: 'Type' }).getByLabel(/^Access/);
  await wanted.check();
  const file = await download(page);
  // The export has as many lines as the table has rows, so it has to follow the filter that was
  // just set.
  expect([file.name, file.lines().length]).toEqual(['export_data.xlsx', await page.getByRole('row').count()]);
  await wanted.uncheck();
  await rowOf(page, 'Supplier service').click();
  await observation(page).fill('Fine with me');
  await decide(page, 'Approve');
  await expect(page.getByText('The document was approved.')).toBeVisible();

  await page.getByRole('button', { name: 'Filter' }).first().click();
  await page.locator('#processed').selectOption({ label: 'Yes' });
  for (const [select, option] of [
    ['select-type', 'Supplier service'],
    ['select-type', 'Hours of the team'],
    ['select-status', 'Completed'],
  ]) {
    await page.locator(`#${select}`).click();
    await page.getByRole('option', { name: option }).click();
    await page.keyboard.press('Escape');
  }
  portal.requests();
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  const { query } = await portal.nextRequest('WFActivities');
  // The two types are joined by or inside brackets. Without them, and would bind first, and the
  // second type would come back whatever its state.
  expect(query['$filter']).toBe(
    "Processed eq true and WF_State eq 'CC' and (AD_Table_Name eq 'ZVX_ThirdPartyService' or AD_Table_Name eq 'ZV_WFExternal')",
  );
  await rowOf(page, 'Supplier service').click();
  await expect(page.getByText('Fine with me')).toBeVisible();
  await expect(observation(page)).toBeHidden();
});

test('documents show what is to be decided, and a damaged one says so', async ({ portal, page }) => {
  await openInbox(portal, page);
  await rowOf(page, 'H-1000001').click();
  await expect(page.getByRole('cell', { name: 'Inês Junqueira' })).toBeVisible();
  // noopener keeps the opened page from reaching back to this one through window.opener.
  await expect(page.getByRole('link', { name: 'Click Here' })).toHaveAttribute('rel', /noopener/);
  await page.getByRole('button', { name: 'Back' }).click();
  await rowOf(page, 'CC-202403').click();
  await expect(page.getByText('03/2024')).toBeVisible();
  await expect(page.getByText('Aurora Foods & Co.')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await rowOf(page, 'H-1000002').click();
  await expect(page.getByRole('alert').first()).toBeVisible();
  await expect(page.getByRole('button', { name: 'Approve' })).toBeVisible();
});

test('a notification opens its activity, also when the inbox is open already', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(HOME);
  // The first round starts from the home page. The second finds the inbox open with the other
  // activity, so the display has to change in place.
  for (const number of ['CC-202403', 'H-1000001']) {
    await page.locator('#notifications-dropdown-toggle').click();
    await page.getByRole('button', { name: 'Workflow (' }).click();
    await page.locator('#workflow-list .item').filter({ hasText: number }).locator('.title').click();
    await expect(page.getByRole('heading', { name: `Displaying ${number}` })).toBeVisible();
  }
  await page.reload();
  await expect(rowOf(page, 'H-1000001')).toBeVisible();
});

test('the list takes the focus after a decision, but not from a field in which somebody types', async ({
  portal,
  page,
}) => {
  await openInbox(portal, page);
  await rowOf(page, 'Supplier service').press('Enter');
  await decide(page, 'Approve');
  await expect(page.locator('tbody tr').first()).toBeFocused();

  await page.getByRole('button', { name: 'Filter', exact: true }).click();
  // Clears the record so that nextRequest below catches the read of this search, which is slowed
  // down to leave time for typing.
  portal.requests();
  portal.disturb({ entity: 'WFActivities', slow: 500 });
  await page.getByRole('button', { name: 'Search' }).click();
  const type = page.locator('#select-type');
  await type.click();
  await page.keyboard.type('Supp');
  await portal.nextRequest('WFActivities');
  await settled(portal);
  // The keyboard writes wherever the focus is. The word is complete only if the arriving list has
  // not taken the focus between its two halves.
  await page.keyboard.type('lier');
  await expect(type).toHaveValue('Supplier');
});

test('without the right to decide every way into the inbox ends the session', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(DISPLAY);
  await expect(page.getByRole('row').nth(1)).toBeVisible();
  // Set after the first screen has loaded, so the session starts with the right and loses it on
  // the next read of the parameters. The real answer is fetched and passed on without that one
  // entry.
  await page.route(/\/AppParameters/, async (route) => {
    const answer = await (await route.fetch()).json();
    answer.value = answer.value.filter(({ Value }: { Value: string }) => Value !== 'ALLOWWORKFLOW');
    await route.fulfill({ json: answer });
  });
  // The inbox belongs to the same module as the current screen. The right must be checked all the same.
  await page.evaluate((hash) => (location.hash = hash), INBOX);
  await expect(page).toHaveURL(/#\/login/);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('an activity is decided within the reach of the thumb', async ({ portal, page }) => {
    await openInbox(portal, page);
    await rowOf(page, 'Supplier service').tap();
    await expect(page.getByText('Justification')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Approve' })).toBeInViewport();
    await page.getByRole('button', { name: 'Approve' }).tap();
    await expect(page.getByText('The document was approved.')).toBeVisible();
  });

  test("the chat's button leaves the decision free, however short the document is", async ({ portal, page }) => {
    await portal.signIn('renata');
    await portal.open(INBOX);
    await rowOf(page, 'Equipment').tap();
    await expect(page.locator('#mck-sidebox-launcher')).toBeVisible();
    const approve = page.getByRole('button', { name: 'Approve' });
    // The tap goes five pixels from the right edge of the button. It needs the button to be on top
    // at that point, so a launcher covering this end would fail the test.
    const { width, height } = (await approve.boundingBox())!;
    await approve.tap({ position: { x: width - 5, y: height / 2 } });
    await expect(page.getByText('The document was approved.')).toBeVisible();
  });
});

test.describe('on a phone held sideways', () => {
  // The viewport comes after the spread, so it replaces one that phone may bring along.
  test.use({ ...phone, viewport: { width: 844, height: 390 } });

  test('the decision covers nothing of what is to be decided', async ({ portal, page }) => {
    await openInbox(portal, page);
    await rowOf(page, 'Supplier service').tap();
    await expect(page.getByRole('button', { name: 'Approve' })).toBeVisible();
    const [document, decision] = [page.locator('.activity > .panel').last(), page.locator('.decision')];
    const { y, height } = (await document.boundingBox())!;
    // Both positions are measured in the same window: the decision has to begin at or below the
    // lower edge of the document.
    expect((await decision.boundingBox())!.y).toBeGreaterThanOrEqual(y + height);
  });
});
