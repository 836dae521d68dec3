/*
 * Disturbs the traffic between the portal and the backend while tickets are saved, and checks that
 * nothing entered is lost and nothing is stored twice. A test fills in the form, makes a request
 * fail, stall or lose its answer, and saves again. The outcome is judged by the message in the
 * form, by what the fields still hold and by the number of tickets that the backend really has.
 * The faults have to be set up before the click that they are meant for, and most are limited to a
 * number of requests so that a later try gets through.
 */
import type { Page, Route } from '@playwright/test';
import type { Disturbance } from '../../stand-in/server';
import { holdReading } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { settled } from '../helpers/waiting';
import { backendOf, carlasFile, describeTicket, desks, findTicket, openTicket, save, sentChanges, told } from './steps';

const [desk] = desks;
/** Asks the backend how many tickets these tests have created. They all have the subject "Printer". */
const opened = async (page: Page) => {
  // The backend function is made anew for each count, so it uses the token that is stored at that
  // moment. One made before the tokens expired would still send the old token.
  const { value } = await (await backendOf(page))('Supports?$top=50');
  return value.filter(({ Description }: { Description: string }) => Description === 'Printer').length;
};
const messages = (page: Page) => page.locator('csform > tes-alert').first();

test.beforeEach(async ({ portal }) => {
  portal.expectError(/Failed to load resource|TimeoutError|JSHandle/);
  await portal.signIn('carla');
});

// In the third case the request is cut before the ticket is stored. The page can't know that, so
// it says only that the ticket may have been stored.
for (const [fault, disturbance, message] of [
  ['refused', { errors: 'The contract has ended.' }, 'The contract has ended.'],
  ['answered with a failure', { status: 500 }, 'The server is disturbed.'],
  ['cut off', { cut: 'at once' }, 'it may have been stored'],
] as [string, Disturbance, string][]) {
  test(`a new ticket that is ${fault} keeps all that was entered, and can be saved again`, async ({ portal, page }) => {
    await portal.open(desk.create);
    await describeTicket(page, desk);
    // The fault hits one POST only, so the second Save below reaches the backend undisturbed.
    portal.disturb({ entity: 'Supports', method: 'POST', times: 1, ...disturbance });
    await save(page).click();
    await expect(messages(page)).toContainText(message);

    await expect(page.getByLabel('Category (1)').locator('option:checked')).toHaveText('Infrastructure');
    await expect(page.getByLabel('Details')).toHaveValue('No paper');
    await expect(page.getByText(carlasFile.name).first()).toBeVisible();
    await save(page).click();
    await told(page, /Ticket \d+ was saved/);
    // Had the first try been stored as well, there would be two tickets with this subject.
    expect(await opened(page)).toBe(1);
  });
}

// Each fault strikes after the backend has stored the ticket. The last number moves the browser's
// clock ahead, so the stored ticket must be found even if the browser and the backend disagree
// about the date.
for (const [end, lose, daysAhead] of [
  ['its answer is lost', (route) => route.abort(), 0],
  ['a gateway gives up', (route) => route.fulfill({ status: 504, json: { message: 'Upstream timed out' } }), 0],
  ['its answer is lost where it is tomorrow already', (route) => route.abort(), 1],
] as [string, (route: Route) => Promise<void>, number][]) {
  test(`a ticket is not opened twice when ${end}`, async ({ portal, page }) => {
    // setDate carries over into the next month, so one day after the 31st is the 1st. With 0 the
    // clock is simply set to the present time.
    await page.clock.setSystemTime(new Date().setDate(new Date().getDate() + daysAhead));
    await portal.open(desk.create);
    await describeTicket(page, desk);
    // fetch passes the request on to the backend, and only then is the answer replaced or dropped.
    // The pattern has no place for a query string, so requests with one go through untouched.
    await page.route('**/v1/Supports', (route) => route.fetch().then(() => lose(route)), { times: 1 });
    await save(page).click();
    await expect(messages(page)).toContainText('it may have been stored');
    // This Save looks for the ticket before sending it again, and finds it. After Yes the form is
    // emptied, and the count stays at 1.
    await save(page).click();
    await expect(page.getByText(/The record \d+ \(Printer\) exists/)).toBeVisible();
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect(page.getByLabel('Subject')).toHaveValue('');
    expect(await opened(page)).toBe(1);
  });
}

test('what was changed after a lost answer stays in the form, beside the news that the ticket is stored', async ({
  portal,
  page,
}) => {
  await portal.open(desk.create);
  await describeTicket(page, desk);
  portal.disturb({ entity: 'Supports', method: 'POST', cut: 'before the answer', times: 1 });
  await save(page).click();
  await expect(messages(page)).toContainText('it may have been stored');
  // End puts the cursor behind the text, and the typing below goes to the field that has the
  // focus. That makes "No paper, nor ink", where fill would have replaced the text.
  await page.getByLabel('Details').press('End');
  await page.keyboard.type(', nor ink');
  await save(page).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  // The stored ticket lacks the later change. So the form isn't emptied here, unlike after a lost
  // answer to which nothing was added.
  await expect(messages(page)).toContainText('was saved as you had sent it first');
  await expect(page.getByLabel('Details')).toHaveValue('No paper, nor ink');
  await expect(page.getByText(carlasFile.name).first()).toBeVisible();
  expect(await opened(page)).toBe(1);
});

test('Save asks again for the lists that failed, and sends no ticket without its categories', async ({
  portal,
  page,
}) => {
  portal.disturb({ entity: 'SupportAuthorizationChecks', status: 500, times: 1 });
  await portal.open(desk.create);
  await expect(messages(page)).toContainText('The server is disturbed.');
  await page.getByLabel('Subject').fill('Printer');
  await page.getByLabel('Details').fill('No paper');
  // The failure was set for one request, so this Save loads the lists, and the process type can be
  // chosen below.
  await save(page).click();

  const json = { value: null, errors: [{ message: 'No categories now.' }] };
  // Two answers are replaced: the one after the process type is chosen and the one after the next
  // Save. The Save after that gets the real categories. The answers have status 200, so the
  // failure shows only in their errors.
  await page.route(/SupportCategories/, (route) => route.fulfill({ json }), { times: 2 });
  await page.getByLabel('Process Type').selectOption('Incidente');
  await expect(messages(page)).toContainText('No categories now.');
  await expect(page.getByLabel('Priority')).toBeDisabled();
  await save(page).click();
  await expect(messages(page)).toContainText('No categories now.');
  await save(page).click();
  await page.getByLabel('Category (1)').selectOption('Infrastructure');
  await page.getByLabel('Priority').selectOption('Medium');
  // Three clicks on Save have gone by, and none of them has sent a request for a ticket.
  expect(portal.requests(desk.entity)).toEqual([]);
  await save(page).click();
  expect((await portal.nextRequest(desk.entity)).body).toMatchObject({ Category: 'ZI01-4', Text: 'No paper' });
});

test('a second click and an expired token open one ticket', async ({ portal, page }) => {
  await portal.open(desk.create);
  await describeTicket(page, desk);
  portal.backend.expireTokens();
  // No number of times is given, so a repeated POST is slowed down too. This leaves time for the
  // second click to fall into the first save.
  portal.disturb({ entity: 'Supports', method: 'POST', slow: 500 });
  await save(page).dblclick();
  await told(page, /Ticket \d+ was saved/);
  // A second ticket could still be on its way when the message appears. The count is meaningful
  // only after the traffic has come to rest.
  await settled(portal);
  expect(await opened(page)).toBe(1);
  // A click that comes too late finds an empty form, which isn't blamed for that.
  await save(page).click();
  await expect(page.locator('.field-error:not(:empty)')).toHaveCount(0);
});

test('Save waits for a file that is still being read', async ({ portal, page }) => {
  await portal.open(desk.create);
  // The hold must be in place before the form is filled in, because describeTicket picks the file
  // as its last step.
  const letRead = await holdReading(page);
  await describeTicket(page, desk);
  await save(page).click();
  // The button can't be found under its name while the file is being read, so the click has been
  // taken but the save isn't finished.
  await expect(save(page)).toBeHidden();
  await letRead();
  await told(page, /Ticket \d+ was saved/);
  const { body } = await portal.nextRequest(desk.entity);
  expect(body).toMatchObject({ File: [{ File_Name: carlasFile.name }] });
});

test('a file over the limit is named, and the rest stays', async ({ portal, page }) => {
  await portal.open(desk.create);
  await describeTicket(page, desk);
  // 10 * 1024 * 1024 is 10485760 bytes, so this file is a single byte over the limit.
  const huge = { name: 'huge.log', mimeType: 'text/plain', buffer: Buffer.alloc(10 * 1024 * 1024 + 1) };
  await page.locator('input[type=file]').setInputFiles(huge);
  await save(page).click();
  await expect(page.getByText('Maximum size of 10 MB exceeded.').first()).toBeVisible();
  expect(await opened(page)).toBe(0);
  await page.getByRole('button', { name: /Remove file huge.log/ }).click();
  await save(page).click();
  await told(page, /Ticket \d+ was saved/);
});

test('a post whose answer is lost is looked for before it is sent again', async ({ portal, page }) => {
  const number = await openTicket(portal, desk);
  await portal.open(desk.change);
  await findTicket(page, number);
  const post = page.getByPlaceholder('Post your comments');
  await post.fill('Any news?');
  portal.requests();
  // The post arrives, but neither its answer nor that to the look after it comes back.
  const cut = async (route: Route) => {
    // Only the PUT is passed on, so the post is stored. The reading that follows it is dropped
    // without reaching the backend.
    if (route.request().method() === 'PUT') await route.fetch();
    await route.abort();
  };
  const lose = async () => {
    // The two times are used up by the PUT and the look after it. The next Save is free of
    // disturbance.
    await page.route("**/v1/Supports('*')*", cut, { times: 2 });
    await save(page).click();
    await expect(messages(page)).toContainText('The server has not confirmed your change');
  };
  await lose();
  await post.press('End');
  await page.keyboard.type(' Please');
  // The look now finds "Any news?" stored, so nothing is sent. The longer text stays in the field
  // as a post of its own.
  await save(page).click();
  await expect(messages(page)).toContainText('was saved as you had sent it first');
  await expect(post).toHaveValue('Any news? Please');
  await lose();
  await expect(post).toHaveValue('Any news? Please');
  await save(page).click();
  await told(page, `The record ${number} was saved`);
  // Save was clicked four times, but each text was sent once. The second and the fourth click only
  // found what was stored already.
  expect(sentChanges(portal).map(({ Text }) => Text)).toEqual(['Any news?', 'Any news? Please']);
});
