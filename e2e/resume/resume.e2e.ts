/*
 * Tests the resume screen from the first entry to edits by a leader, with most attention to saves
 * that succeed only in part. Projects are edited in a dialog and stay in the page until the
 * screen's own Save sends them after the resume they belong to. The tests therefore disturb, delay
 * or rewrite single answers, and then read the writes to see whether a record went out as new or
 * as a change. Each reading of the log is taken to start it anew, so the order of these readings
 * matters.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { people } from '../../stand-in/firm';
import { rewrite } from '../helpers/answers';
import { expect, type Portal, test } from '../helpers/portal';

// A zone behind UTC exposes dates that mix local time with UTC: midnight UTC on 18 February 2018
// is still 17 February in São Paulo.
test.use({ timezoneId: 'America/Sao_Paulo' });

const unfold = (page: Page, title: string) =>
  page.locator('tes-header').getByRole('button', { name: title, exact: true }).click();
const bar = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
/**
 * The project dialog has a Save button as well, so the search is limited to the actions of the
 * screen.
 */
const save = (page: Page) => page.locator('tes-actions').getByRole('button', { name: 'Save' }).click();
const project = (page: Page, client: string) => page.getByRole('article', { name: client });
const writes = (portal: Portal) => portal.requests().filter(({ method }) => method !== 'GET');
/**
 * Sorting makes the comparison independent of the order in which the requests were sent.
 */
const named = (requests: ReturnType<typeof writes>) =>
  requests.map(({ method, entity }) => `${method} ${entity}`).sort();

/**
 * Save in the dialog only adds the project to the page. Nothing of it is stored before `save` is
 * called.
 */
async function addProject(page: Page, client: string) {
  await page.getByRole('button', { name: 'Add Project' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Client').fill(client);
  await dialog.locator('#project-start').fill('02/18/2018');
  await dialog.getByLabel('Currently').check();
  for (const label of ['Business Segment', 'Job Assignment', 'Project Description', 'Activities'])
    await dialog.getByLabel(label).fill(`My ${label}`);
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog).toHaveCount(0);
}

test('a first resume is saved in part, and the next Save sends only what is missing as new', async ({
  portal,
  page,
}) => {
  await portal.signIn('tiago');
  await portal.open(ADDRESS.resume);
  // The pattern includes the percent sign of the label, so that a figure such as 80% cannot pass
  // for 0%.
  await expect(bar(page, 'Resume %')).toHaveText(/%\s*0%/);
  for (const title of ['Professional Experience', 'Software', 'Processes']) {
    await unfold(page, title);
    await page.getByRole('textbox', { name: title }).pressSequentially('ok');
  }
  await unfold(page, 'Projects');
  const reminder = page.getByRole('status').filter({ hasText: 'You must click save' });
  await addProject(page, 'Aurora');
  // The reminder is closed here so that its return after the second project shows that a new
  // change brings it back.
  await reminder.getByRole('button', { name: 'Close' }).click();
  await unfold(page, 'Academic Background');
  for (const label of ['Education', 'Certificates', 'SAP Courses', 'Other Courses'])
    await page.getByLabel(label).fill('x');
  // Four of seven parts are complete: the three texts and Projects, and 4 / 7 is 57.14%. Academic
  // Background has four of its five fields, so it shows 80% but adds nothing yet. Languages
  // completes it, and 5 / 7 gives 71.43%.
  await expect(bar(page, 'Resume %')).toContainText('57.14%');
  await expect(bar(page, 'Academic Background %')).toContainText('80%');
  await page.getByLabel('Languages').fill('x');
  await expect(bar(page, 'Resume %')).toContainText('71.43%');
  // One character more than the limit of 60, so the backend refuses this project while the resume
  // and Aurora are stored.
  const long = 'B'.repeat(61);
  await addProject(page, long);
  await expect(reminder).toBeVisible();

  await save(page);
  await expect(page.getByText('The name of a client may have 60 characters.')).toBeVisible();
  await expect(project(page, long)).toBeVisible();
  // The resume has to come first, because each project carries its ID. The projects may follow in
  // either order, so Aurora is looked up by name.
  const [resume, ...projects] = writes(portal);
  expect([resume.entity, 'ZVX_Resume_ID' in resume.body]).toEqual(['ZVX_ResumeInsert', false]);
  expect(projects.map(({ body }) => body).find((body) => body.ZVX_ClientName === 'Aurora')).toEqual({
    Description: 'My Project Description',
    EndDate: null,
    ZVX_ActualProject: true,
    ZVX_ClientName: 'Aurora',
    ZVX_JobAssignment: 'My Job Assignment',
    ZVX_Resume_ID: expect.any(Number),
    ZVX_ProjectActivity: 'My Activities',
    ZVX_WorkField: 'My Business Segment',
    StartDate: '2018-02-18T00:00:00.000Z',
  });

  await project(page, long).getByRole('button', { name: 'Edit' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Client').fill('Brisa');
  // This is no date, so Update has to leave the dialog open with a message instead of taking the
  // value over.
  await dialog.locator('#project-start').fill('31/31');
  await dialog.getByRole('button', { name: 'Update' }).click();
  await expect(dialog).toContainText('Invalid value.');
  await dialog.locator('#project-start').fill('03/01/2020');
  await dialog.getByRole('button', { name: 'Update' }).click();
  // Once the dialog has faded out, the focus returns to Edit, and that scrolls the page. The next click has to wait for it.
  await expect(dialog).toHaveCount(0);
  await save(page);
  await expect(page.getByText('You must click save')).toHaveCount(0);
  await expect(project(page, 'Brisa')).toContainText('03/01/2020 - Currently');
  // The earlier reading emptied the log, so these are the writes of the second Save alone. Brisa,
  // refused before, goes out as new, while Aurora and the resume already exist and are only
  // changed.
  expect(named(writes(portal))).toEqual([
    'POST ZVX_ProfessionalProject',
    'PUT ZVX_ProfessionalProject',
    'PUT ZVX_ResumeUpdate',
  ]);
});

test('lost answers create nothing twice', async ({ portal, page }) => {
  await portal.signIn('tiago');
  await portal.open(ADDRESS.resume);
  await unfold(page, 'Projects');
  await addProject(page, 'Aurora');
  for (const entity of ['ZVX_ResumeInsert', 'ZVX_ProfessionalProject']) {
    // The backend has already stored the record when the answer is cut off, so the page sees a
    // failure although the record exists. The first round does this to the resume, the second to
    // the project.
    portal.disturb({ entity, cut: 'before the answer', times: 1 });
    await save(page);
    await portal.nextRequest(entity);
    await expect(page.getByText('No connection found')).toBeVisible();
  }
  await expect(project(page, 'Aurora')).toBeVisible();
  portal.requests();
  await save(page);
  await portal.nextRequest('AD_User');
  await expect(page.getByRole('article')).toHaveCount(1);
  // Two PUTs and no POST show that the page recognised both records as stored, although it never
  // got the answers that said so.
  expect(named(writes(portal))).toEqual(['PUT ZVX_ProfessionalProject', 'PUT ZVX_ResumeUpdate']);
});

test('a save comes to its end when the screen is left, and a toast tells what was refused', async ({
  portal,
  page,
}) => {
  let release = () => {};
  // The function given to a promise runs at once, so `release` is set before the route can need
  // it. Until it is called, the insert stays on its way.
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(/\/ZVX_ResumeInsert/, (route) => held.then(() => route.continue()));
  await portal.signIn('tiago');
  await portal.open(ADDRESS.resume);
  await unfold(page, 'Projects');
  for (const client of ['Aurora', 'B'.repeat(61)]) await addProject(page, client);
  await save(page);
  await portal.open(ADDRESS.home);
  // The screen must be gone before the insert is released, or the test would not show that the
  // save goes on without it.
  await expect(page.locator('[professional-profile]')).toHaveCount(0);
  release();
  await expect(page.locator('tes-toasts')).toContainText(/My resume\s*The name of a client may have 60 characters\./);
  await portal.open(ADDRESS.resume);
  // Only Aurora was stored. The name of 61 characters was refused, and the toast was the only
  // place left to say so.
  await expect(page.locator('aside.panel li')).toHaveText(['Aurora']);
});

test("a date that was put back leaves a colleague's date alone", async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(ADDRESS.resume);
  await unfold(page, 'Projects');
  const dialog = page.getByRole('dialog');
  const start = dialog.locator('#project-start');
  // The client is filled in every time, so the project still counts as changed after its date is
  // back at the old value, and Save has to send it.
  const edit = async (day: string) => {
    await dialog.getByLabel('Client').fill('Aurora');
    await start.fill(day);
    await dialog.getByRole('button', { name: 'Update' }).click();
    await expect(dialog).toHaveCount(0);
  };
  const open = () => page.getByRole('article').first().getByRole('button', { name: 'Edit' }).click();
  await open();
  const before = await start.inputValue();
  await edit('02/18/2018');
  await open();
  await edit(before);
  const StartDate = '2019-03-01T00:00:00Z';
  // Changing what the page reads from now on plays the part of a colleague who moved the date
  // after this page had loaded it.
  await rewrite<object[]>(page, /ZVX_ProfessionalProject\?/, (all) => all.map((each) => ({ ...each, StartDate })));
  portal.requests();
  await save(page);
  await expect(page.getByText('You must click save')).toHaveCount(0);
  // The first write is the resume, so the project is the second. It must carry the colleague's
  // date, since this user's two edits of the date cancel each other out.
  const [, { body }] = writes(portal);
  expect(body).toMatchObject({ ZVX_ClientName: 'Aurora', StartDate });
});

test("a leader edits a colleague's resume; another language asks first, a refused deletion stays", async ({
  portal,
  page,
}) => {
  const idOf = (who: string) => String(people.find(({ login }) => login === who)!.id);
  const openFor = async (who: string) => {
    // The screen takes the person whose resume it shows from the session storage, so the ID has to
    // be there before the address is opened. It also outlives a reload.
    await page.evaluate((id) => sessionStorage.setItem('Resume_AD_User_ID', id), idOf(who));
    await portal.open(ADDRESS.resume);
  };
  await portal.signIn('helena');
  await openFor('nuno');
  await expect(page.getByRole('heading', { name: /^Resume Nuno/ })).toBeVisible();
  expect(portal.requests().filter(({ path }) => path.includes('/zv/'))).toHaveLength(5);
  await page.reload();
  await expect(page.getByRole('heading', { name: /^Resume Nuno/ })).toBeVisible();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.getByRole('heading', { name: /^Resume Nuno/ })).toBeVisible();
  const language = page.getByRole('combobox', { name: 'Language' });
  await expect(language.getByRole('option')).toHaveText(['English', 'Español', 'Português']);
  await unfold(page, 'Software');
  await unfold(page, 'Projects');
  expect(await portal.barriers('[professional-profile]')).toEqual([]);

  const answer = async (name: string) => {
    await page.getByRole('dialog').getByRole('button', { name }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  portal.disturb({ entity: 'ZVX_ProfessionalProject', errors: 'Not today.', times: 1 });
  // `left` is the expected number of both messages and projects. The first deletion is refused, so
  // one of each remains. The second succeeds, and both have to be gone.
  for (const left of [1, 0]) {
    await page.getByRole('article').getByRole('button', { name: 'Delete' }).click();
    await answer('Yes');
    await expect(page.getByText('Not today.')).toHaveCount(left);
    await expect(page.getByRole('article')).toHaveCount(left);
  }

  const software = page.getByRole('textbox', { name: 'Software' });
  await software.fill('Typed');
  await language.selectOption('English');
  await answer('No');
  // After No, the choice itself has to go back too, or the list would name a language other than
  // that of the text below it.
  await expect(language.locator(':checked')).toHaveText('Português');
  await expect(software).toHaveValue('Typed');
  await language.selectOption('English');
  await answer('Yes');
  await expect(software).toHaveValue('');

  await portal.signIn('nuno');
  await openFor('helena');
  await expect(page.getByText('Unauthorized user')).toBeVisible();
  await expect(language).toHaveCount(0);
  await page.reload();
  // The refused ID must not stick: after a reload the user gets his own resume and not the refusal
  // again.
  await expect(page.getByRole('heading', { name: /^Resume Nuno/ })).toBeVisible();
});
