/*
 * Follows the forms that send something to the portal: the import of goals, the import of budgets
 * and the consent to the reference programme. The import tests download the template and upload
 * the same bytes, so the number of imported lines is that of the template. Much of the checking is
 * about imports whose end is unknown: a refusal allows another attempt at once, but a lost answer
 * must lead to a question before lines could be stored twice. Faults and holds are set up before
 * the click they are meant to affect.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith, hold, holdReading } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { button, download } from '../helpers/steps';

/**
 * The file is built in memory, so its name can be chosen freely for the same bytes. The general
 * MIME type tells the form nothing about the content.
 */
const attach = (page: Page, name: string, buffer: Buffer) =>
  page.locator('input[type=file]').setInputFiles({ name, buffer, mimeType: 'application/octet-stream' });

const importFile = (page: Page) => button(page, 'Import').click();

test('goals are imported from their template, once, and a refused file makes room for the next', async ({
  portal,
  page,
}) => {
  await portal.signIn('renata');
  await portal.open(ADDRESS.goalImport);
  await importFile(page);
  await expect(page.getByText('This field is required.')).toBeVisible();
  const { name, bytes: template } = await download(page, button(page, 'Template Download'));
  expect(name).toBe('METAS.xlsx');

  // The bytes are those of the template, only the ending of the name is different. This import
  // must send nothing: further down, exactly two requests are expected, the refused one and the
  // successful one.
  await attach(page, 'goals.csv', template);
  await importFile(page);
  await page
    .locator('tes-file-upload')
    .getByRole('button', { name: /Remove/ })
    .click();
  await attach(page, 'goals.xlsx', template);
  portal.disturb({ entity: 'ImportGoalSalesRepService', errors: 'Closed for today', times: 1 });
  await importFile(page);
  await expect(page.getByText('Closed for today')).toBeVisible();
  // A refused file leaves the form by itself, so the next one can be attached without removing it.
  await expect(page.getByText('goals.xlsx')).toHaveCount(0);

  // Two separate stages are held: the browser's reading of the file and then the request. The
  // button must stay hidden through both, or a second click could import the file twice.
  const [release, letRead] = [await hold(page, '**/ImportGoalSalesRepService*'), await holdReading(page)];
  await attach(page, 'goals.xlsx', template);
  await importFile(page);
  await expect(button(page, 'Import')).toBeHidden();
  await letRead();
  // Exactly one request has arrived after the reading, and it is still waiting for its answer.
  await expect.poll(() => release.count).toBe(1);
  await expect(button(page, 'Import')).toBeHidden();
  release();
  await expect(page.getByText('Lines imported: 4')).toBeVisible();
  await expect(page.getByText(/goals\.xlsx|This field is required|Closed for today/)).toHaveCount(0);
  const body = { File_Content: template.toString('base64') };
  expect(portal.requests('ImportGoalSalesRepService').map((request) => request.body)).toEqual([body, body]);

  await portal.open(ADDRESS.salesGoals);
  // One cell for each of the four imported lines.
  await expect(page.getByRole('cell', { name: 'R$333,000.00' })).toHaveCount(4);

  // A file that is still being read is sent even if the screen is left.
  await portal.open(ADDRESS.goalImport);
  await attach(page, 'goals.xlsx', template);
  await importFile(page);
  await portal.open(ADDRESS.home);
  await expect(page.locator('import-panel')).toHaveCount(0);
  // The result is dropped on purpose. The call clears what has been recorded so far, so that
  // nextRequest finds the request sent after the screen was left.
  portal.requests();
  await letRead();
  expect((await portal.nextRequest('ImportGoalSalesRepService')).body).toEqual(body);
});

test('a budget needs its scenario, which stays after a failure', async ({ portal, page }) => {
  await portal.signIn('renata');
  await portal.open(ADDRESS.budgetImport);
  await importFile(page);
  // The messages are for the file and the scenario. The year is filled in from the start, which is
  // why the next test chooses a scenario only.
  await expect(page.getByText('This field is required.')).toHaveCount(2);

  const year = new Date().getFullYear() - 1;
  const template = await download(page, button(page, 'Download Template'));
  expect(template.name).toBe('Budget_Template.xlsx');
  await attach(page, 'budget.xlsx', template.bytes);
  await page.getByLabel('Year').selectOption(String(year));
  await page.getByLabel('Scenary').selectOption(`Optimistic ${year}`);
  portal.disturb({ entity: 'ImportBudgetService', status: 500, times: 1 });
  await importFile(page);
  // Takes the failed request off the record, so that the later nextRequest returns the second
  // attempt.
  await portal.nextRequest('ImportBudgetService');
  // Nothing is entered again here. The import can only succeed if file, year and scenario are
  // still in the form after the failure.
  await importFile(page);
  await expect(page.getByText('Lines imported: 5')).toBeVisible();
  expect((await portal.nextRequest('ImportBudgetService')).body.Param_AbsId).toBe(5);
  // After a success the year stays, but the scenario has to be chosen anew.
  await expect(page.locator('select option:checked')).toHaveText([String(year), 'Select']);
  expect(await portal.barriers()).toEqual([]);

  // The template comes from this entity, so an empty answer leaves nothing to download and the
  // user is told so.
  await answerWith(page, 'AD_SysConfig', []);
  await button(page, 'Download Template').click();
  await expect(page.getByText('No data found.')).toBeVisible();
});

test('each scenario takes a budget once, and its corrected file after a refusal', async ({ portal, page }) => {
  const entity = 'ImportBudgetService';
  await portal.signIn('renata');
  await portal.open(ADDRESS.budgetImport);
  const { bytes } = await download(page, button(page, 'Download Template'));
  const year = new Date().getFullYear();
  // The locator is evaluated at each use, so it finds the options that are in the list at that
  // moment.
  const scenarios = page.getByLabel('Scenary').locator('option', { hasText: String(year) });
  const importInto = async (scenario: number) => {
    await page.getByLabel('Scenary').selectOption(await scenarios.nth(scenario).textContent());
    await importFile(page);
  };

  // A refusal is a clear answer: nothing was stored. The same scenario therefore takes the next
  // file without a question.
  portal.disturb({ entity, errors: 'Column F is empty', times: 1 });
  await attach(page, 'faulty.xlsx', Buffer.from('faulty'));
  await importInto(0);
  await expect(page.getByText('Column F is empty')).toBeVisible();
  await attach(page, 'budget.xlsx', bytes);
  await expect(page.getByText('faulty.xlsx')).toHaveCount(0);

  // The request goes out, but the answer is lost. The page can't know whether the lines were
  // stored, so scenario 0 is in doubt from here on.
  portal.disturb({ entity, cut: 'before the answer', times: 1 });
  await importFile(page);
  await expect(page.getByText('the lines may have been stored')).toBeVisible();
  // The doubt belongs to one scenario only: another one takes the same file at once.
  await importInto(1);
  await expect(page.getByText('Lines imported: 5')).toBeVisible();
  await attach(page, 'corrected.xlsx', Buffer.from('corrected'));
  // Neither a different file nor the success in scenario 1 settles the doubt about scenario 0.
  await importInto(0);
  await expect(page.getByRole('dialog')).toContainText('would then be stored twice');
  // The refused, the unanswered and the confirmed import make three. The fourth isn't sent while
  // the question is open.
  expect(portal.requests(entity)).toHaveLength(3);
});

test('a file whose import was not confirmed is sent again only after a question', async ({ portal, page }) => {
  const entity = 'ImportGoalSalesRepService';
  // Counts on the backend's side, so an import whose answer never reached the page is included.
  const stored = () => portal.backend.requests.filter((each) => each.entity === entity && each.status === 201).length;
  const question = page.getByRole('dialog');
  await portal.signIn('renata');
  await portal.open(ADDRESS.goalImport);
  const { bytes } = await download(page, button(page, 'Template Download'));
  const importGoals = async () => {
    await attach(page, 'goals.xlsx', bytes);
    await importFile(page);
  };
  portal.disturb({ entity, cut: 'before the answer', times: 1 });
  await importGoals();
  await expect(page.getByText('the lines may have been stored')).toBeVisible();
  expect(await portal.barriers()).toEqual([]);
  await importFile(page);
  await expect(question).toContainText('would then be stored twice');
  // Declining sends nothing and leaves the warning in place.
  await button(page, 'No').click();
  await expect(page.getByText('the lines may have been stored')).toBeVisible();

  // The portal remembers that the first import may have been stored, even after the user has left the screen. It asks before
  // each further import until one has been confirmed.
  await portal.open(ADDRESS.salesGoals);
  // Waits until the other screen is really there, so that the import screen has been left before
  // it is opened again.
  await expect(page.getByLabel('Year')).toBeVisible();
  await portal.open(ADDRESS.goalImport);
  await importGoals();
  await expect(question).toBeVisible();
  // The import that the page couldn't confirm had in fact been stored; the one waiting behind the
  // question hasn't been sent.
  expect(stored()).toBe(1);
  await button(page, 'Yes').click();
  await expect(page.getByText('Lines imported: 4')).toBeVisible();
  expect(stored()).toBe(2);
  // The last import was confirmed, so this one goes out without a question.
  await importGoals();
  await expect.poll(stored).toBe(3);

  // If the user leaves the screen while a file is being sent, he doesn't see how that ends. So the next import asks first.
  const release = await hold(page, `**/${entity}*`);
  await importGoals();
  // The hidden button shows that the import has begun; leaving earlier would test something else.
  await expect(button(page, 'Import')).toBeHidden();
  await portal.open(ADDRESS.salesGoals);
  await expect(page.getByLabel('Year')).toBeVisible();
  await portal.open(ADDRESS.goalImport);
  await importGoals();
  await expect(question).toBeVisible();
  release();
});

test('a customer accepts the rules of the reference programme', async ({ portal, page }) => {
  await portal.signIn('carla');
  await portal.open(ADDRESS.programmeJoining);
  await expect(page.getByLabel('Telephone')).toHaveText('(11) 98765-4321');
  await expect(page.getByRole('link', { name: /regulation\.pdf/ })).toHaveAttribute('rel', 'noopener');
  await page.getByLabel('I Agree').check();
  // Cancel takes the tick back, which disables Send again.
  await button(page, 'Cancel').click();
  await expect(button(page, 'Send')).toBeDisabled();
  expect(await portal.barriers()).toEqual([]);

  await page.getByLabel('I Agree').check();
  await button(page, 'Send').click();
  await expect(page.getByLabel('Document Status')).toHaveText('In progress');
  await expect(button(page, 'Cancel')).toBeDisabled();

  // The regulation is normally a link. A value with the javascript scheme must appear as plain
  // text, so that no click can run it.
  await answerWith(page, 'CustomerReferences', [{ DocStatus: 'DR', Regulation: 'javascript:alert(1)' }]);
  // The answer was replaced after the page had read its data, so only a reload brings it in.
  await page.reload();
  await expect(page.getByText('javascript:alert(1)')).toBeVisible();
  await expect(page.locator('form a')).toHaveCount(0);
});
