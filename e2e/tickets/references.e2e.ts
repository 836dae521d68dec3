/*
 * Drives the change screen of the second support desk in a browser and checks that work begun on
 * one ticket doesn't pass to the ticket linked to it. Before each test, two tickets are created
 * straight in the backend, one referring to the other, and the referring one is opened. The tests
 * then type, pick files, follow the link, leave or close, and compare the screen and the recorded
 * requests with the ticket that was meant. The record of requests is emptied after the
 * preparation, so what the tests read from it is their own.
 */
import type { Page, Route } from '@playwright/test';
import { expect, test } from '../helpers/portal';
import { backendOf, carlasFile, desks, findTicket, row, save, sentChanges, told } from './steps';

// The form of a ticket can go on to a linked ticket. What was typed, chosen, sent or rated must stay with the first one.

const [, desk] = desks;
const post = (page: Page) => page.getByPlaceholder('Post your comments');
const survey = (page: Page) => page.getByRole('dialog', { name: 'Satisfaction Survey' });

/** Catches the next post or status change, so that a test can decide when and how it ends. */
async function holdChange(page: Page): Promise<{ held: Promise<Route> }> {
  let hold: (route: Route) => void;
  // The executor runs at once, so hold is set before the route below can call it. A route that is
  // handed over but not yet answered keeps the page's request pending.
  const held = new Promise<Route>((resolve) => (hold = resolve));
  // The pattern ends with the closing parenthesis, so an address with a query string behind it
  // isn't caught.
  await page.route(`**/v1/${desk.entity}('*')`, (route) => hold(route), { times: 1 });
  // The promise is wrapped in an object because an async function that returned it bare would wait
  // for it. The caller would then wait for a request that it hasn't caused yet.
  return { held };
}

/**
 * The number of "First ticket", set anew before each test. The tests expect it in the list, in the
 * reference field and in the rating.
 */
let source: string;

// Opens "First ticket" for changing. It has a file, can be closed, and refers to "Linked ticket", which has a higher priority.
test.beforeEach(async ({ portal, page }) => {
  portal.expectError(/Failed to load resource/);
  await portal.signIn('carla');
  // This reads the token from the browser's storage, so it has to come after the sign-in.
  const call = await backendOf(page);
  const create = async (ticket: object) => {
    // The ticket is spread last, so its own Category and Priority win. "Linked ticket" gets 1 and
    // ZI01-1, "First ticket" keeps 4 and ZI01-4, and a mix-up of the two shows in a request.
    await call(desk.entity, { ...desk.opened, Category: 'ZI01-4', Priority: '4', ...ticket });
    // The new ticket is read back as the first entry of the list, which relies on the backend
    // listing the newest first. The calls must therefore run one after the other.
    return (await call(`${desk.entity}?$top=1`)).value[0];
  };
  const target = await create({ Description: 'Linked ticket', Priority: '1', Category: 'ZI01-1' });
  const File = [{ File_Name: 'log.txt', File_Content: '00' }];
  const { Guid, Object_ID } = await create({ Description: 'First ticket', Reference: target.Guid, File });
  source = Object_ID;
  // A ticket can be closed only after the support desk has answered a post.
  await call(`${desk.entity}('${Guid}')`, { Texto: 'Any news?' }, 'PUT');
  await portal.open(desk.change);
  await row(page, 'First ticket').click();
  await expect(post(page)).toBeVisible();
  // Reading the record also empties it. Without this, sentChanges would find the PUT made above
  // among the changes of a test.
  portal.requests();
});

for (const finish of ['Save', 'Close Ticket'])
  test(`${finish} sends the picked files with the post`, async ({ portal, page }) => {
    await post(page).fill('See the log');
    await page.locator('input[type=file]').setInputFiles(carlasFile);
    await page.getByRole('button', { name: finish, exact: true }).click();
    await told(page, 'was saved');
    const File = [{ File_Name: carlasFile.name, File_Content: '00FF0A' }];
    // An array in toMatchObject must have the same length, so this also proves that only one
    // change was sent. The bytes 0, 255 and 10 of the file arrive as the hexadecimal text 00FF0A.
    expect(sentChanges(portal)).toMatchObject([{ File }]);
  });

test('every way to leave the form asks before an unsent post is lost', async ({ portal, page }) => {
  const dialog = page.getByRole('dialog');
  // Answers No to the question and checks that text and file are both still there. Each way of
  // leaving thus starts from the same filled form as the one before.
  const isKept = async () => {
    await expect(dialog).toContainText('has not been sent yet');
    await dialog.getByRole('button', { name: 'No' }).click();
    await expect(dialog).toBeHidden();
    await expect(post(page)).toHaveValue('For the source');
    await expect(page.getByText(carlasFile.name).first()).toBeVisible();
  };
  // The user has come from another screen of the portal, and the browser's Back button leads there.
  await portal.open(desk.display);
  // A locator is looked up again at each use. The same one leads from the display screen to the
  // change screen here, and is used on the change screen in the list below.
  const otherPage = page.locator('tes-page-title tes-title-icon button').last();
  await otherPage.click();
  await row(page, 'First ticket').click();
  await expect(page.getByRole('heading', { name: /^Changing/ })).toBeVisible();
  await post(page).fill('For the source');
  await page.locator('input[type=file]').setInputFiles(carlasFile);
  // history.back() stands here twice, so the question must also come after a Back that was refused
  // once already.
  const ways: (() => Promise<unknown>)[] = [
    () => page.getByRole('button', { name: 'Back' }).click(),
    () => page.getByRole('button', { name: 'Create Reference' }).click(),
    () => row(page, 'Linked ticket').click(),
    () => otherPage.click(),
    () => page.evaluate(() => history.back()),
    () => page.evaluate(() => history.back()),
    async () => {
      await page.getByRole('navigation', { name: 'Tools' }).getByRole('button', { name: 'User', exact: true }).click();
      await page.getByRole('button', { name: 'Log Out' }).click();
    },
  ];
  for (const leave of ways) {
    await leave();
    await isKept();
  }
  // When the page is reloaded or closed, the browser itself asks.
  const asked = page.waitForEvent('dialog');
  // The timeout lets evaluate return before the reload starts. Otherwise the call would still be
  // running when the browser's question stops the page.
  await page.evaluate(() => void setTimeout(() => location.reload()));
  const question = await asked;
  expect(question.type()).toBe('beforeunload');
  // Dismissing this question cancels the reload, so the form is still filled for the steps that
  // follow. Once a test listens for a dialog, Playwright leaves the answer to it.
  await question.dismiss();

  await page.getByRole('button', { name: 'Create Reference' }).click();
  await dialog.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByLabel('Reference')).toHaveValue(source);
  // The new ticket's form was filled in by the portal. The user hasn't typed anything, so he can leave it without a question.
  await portal.open(desk.change);
  await row(page, 'First ticket').click();
  await post(page).fill('Again');
  await page.getByRole('button', { name: 'Back' }).click();
  await dialog.getByRole('button', { name: 'Yes' }).click();
  await expect(row(page, 'First ticket')).toBeFocused();
});

test('a linked ticket takes over no text and no files, and the user is asked before they are dropped', async ({
  portal,
  page,
}) => {
  await post(page).fill('For the source');
  await page.locator('input[type=file]').setInputFiles(carlasFile);
  await row(page, 'Linked ticket').click();
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
  await expect(post(page)).toHaveValue('For the source');
  await expect(page.getByText(carlasFile.name).first()).toBeVisible();

  await row(page, 'Linked ticket').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByLabel('Subject')).toHaveValue('Linked ticket');
  await expect(post(page)).toHaveValue('');
  await post(page).fill('For the target');
  await save(page).click();
  await told(page, 'was saved');
  // The one change has the new text and an empty list of files, so neither the source's text nor
  // its file went along.
  expect(sentChanges(portal)).toMatchObject([{ Texto: 'For the target', File: [] }]);
});

test('a linked ticket begins at its title, which has the focus', async ({ page }) => {
  await row(page, 'Linked ticket').click();
  await expect(page.getByLabel('Subject')).toHaveValue('Linked ticket');
  const title = page.getByRole('heading', { name: 'Changing' });
  await expect(title).toBeFocused();
  await expect(title).toBeInViewport();
});

test('a linked ticket whose lists fail is posted to with its own category and priority', async ({ portal, page }) => {
  // Only the next request for these lists fails, which is the one made for the linked ticket. The
  // first ticket has loaded its lists by then.
  portal.disturb({ entity: 'SupportAuthorizationChecks', status: 500, times: 1 });
  await row(page, 'Linked ticket').click();
  await expect(page.getByLabel('Subject')).toHaveValue('Linked ticket');
  await post(page).fill('For the target');
  await save(page).click();
  await told(page, 'was saved');
  // These are the linked ticket's own values. If those of the ticket before it were left in the
  // form, 4 and ZI01-4 would be sent.
  expect(sentChanges(portal)).toMatchObject([{ Priority: '1', Category: 'ZI01-1' }]);
});

test('a post changes the priority that the list shows', async ({ page }) => {
  await page.locator('csform').getByLabel('Priority').selectOption('High');
  await post(page).fill('It gets worse');
  await save(page).click();
  await told(page, 'was saved');
  await findTicket(page, source);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(row(page, 'First ticket')).toContainText('2-High');
});

// In the first case the backend gets the request only when the test lets it go on. In the second
// it carries out the closing, but the page sees a failed request.
for (const [end, finish] of [
  ['comes late', (route) => route.continue()],
  ['is lost', (route) => route.fetch().then(() => route.abort())],
] as [string, (route: Route) => Promise<void>][]) {
  test(`the ticket that was closed is rated when the answer ${end}`, async ({ portal, page }) => {
    const { held } = await holdChange(page);
    await page.getByRole('button', { name: 'Close Ticket' }).click();
    // Waits until the closing is really under way, so that the checks below run while its answer
    // is pending.
    const route = await held;
    await expect(page.getByRole('button', { name: 'Back' })).toBeDisabled();
    // With force, Playwright clicks without first checking that the link can be clicked. The
    // attempt to change tickets is thus made even if the screen blocks it at this time.
    await page.locator('linked-tickets').getByText('Linked ticket').click({ force: true });
    await finish(route);
    await survey(page).getByTitle('Bad', { exact: true }).click();
    await survey(page).getByRole('button', { name: 'Save' }).click();
    expect((await portal.nextRequest('ZV_SupportRating')).body).toMatchObject({ DocumentNo: source });
    expect((await portal.nextRequest('NotifyTicketEvaluation')).body).toMatchObject({ Ticket_ID: source });
  });
}

test('an answer without the ticket says so', async ({ page }) => {
  // The last asterisk lets the pattern match with a query string too, so the reading of the linked
  // ticket gets the empty value.
  await page.route(`**/v1/${desk.entity}('*')*`, (route) => route.fulfill({ json: { value: null } }));
  await row(page, 'Linked ticket').click();
  await expect(page.locator('csform')).toContainText('No data found.');
});
