/*
 * These tests open requests to change and activities in the inbox while answers are lost, late,
 * refused or incomplete. Faults come in two ways: the portal fixture disturbs the backend, while
 * hold and rewrite act on matching addresses in the page. Either has to be set up before the step
 * that sends the call. The checks then compare what the screen says with the calls that were made.
 */
import type { Page } from '@playwright/test';
import { hold, rewrite } from '../helpers/answers';
import { expect, test, type Portal } from '../helpers/portal';
import { CHANGE, CREATE, close, file, INBOX, post, rowOf, save } from './steps';

/**
 * Returns right after the click, without waiting for the document. A test that holds the document
 * back relies on this.
 */
async function openToChange(portal: Portal, page: Page, type: string): Promise<void> {
  await portal.signIn('nuno');
  await portal.open(CHANGE);
  await rowOf(page, type).click();
}

test('after a lost answer Close skips the post that has arrived, and sends the rest', async ({ portal, page }) => {
  await openToChange(portal, page, 'Access');
  await post(page).fill('No longer needed');
  // Without a number of times the fault lasts until calm is called, so a repeated PUT would lose
  // its answer too.
  portal.disturb({ entity: 'Request', method: 'PUT', cut: 'before the answer' });
  await save(page);
  await expect(page.getByText('press Save again')).toBeVisible();
  portal.backend.calm();
  await page.locator('input[type=file]').setInputFiles(file);
  await expect(page.getByText(file.name).first()).toBeVisible();
  portal.requests();
  await close(page);
  await expect(rowOf(page, 'Access')).toContainText('Closed');
  const changes = portal.requests('Request').filter(({ method }) => method === 'PUT');
  // The post arrived with the first save, so Result is empty now. The file was picked after that
  // save and therefore still has to go out together with the closing.
  expect(changes.map(({ body }) => body)).toMatchObject([
    { Result: '', Files: [{ File_Name: file.name }], CloseRequest: true },
  ]);
});

test('a post that had arrived without an answer is said to be saved', async ({ portal, page }) => {
  await openToChange(portal, page, 'Access');
  await post(page).fill('Any news?');
  // Limited to one time, so that the second Save gets its answers.
  portal.disturb({ entity: 'Request', method: 'PUT', cut: 'before the answer', times: 1 });
  await save(page);
  await expect(page.getByText('press Save again')).toBeVisible();
  await save(page);
  await expect(page.getByText(/The record \d+ was saved/)).toBeVisible();
  await expect(post(page)).toHaveCount(0);
});

test('an activity without a record shows no document at all', async ({ portal, page }) => {
  await portal.signIn('helena');
  // Keeps the activities but takes away their record numbers, so each row can still be opened
  // while there is nothing to load behind it.
  await rewrite<{ Activities: object[] }[]>(page, /\/WFActivities\?/, ([{ Activities }]) => [
    { Activities: Activities.map((activity) => ({ ...activity, AD_Record_ID: null })) },
  ]);
  await portal.open(INBOX);
  for (const row of ['Supplier service', 'CC-202403', 'H-1000001']) {
    await rowOf(page, row).click();
    await expect(page.getByText('The document was not found.')).toBeVisible();
    await page.getByRole('button', { name: 'Back' }).click();
  }
  // It isn't enough that the message appears: the portal must not even ask for a document when it
  // has no number for it.
  expect(portal.requests('ZVX_ThirdPartyService')).toEqual([]);
});

test('Save and Close appear with the document, and Back has to wait for the save', async ({ portal, page }) => {
  const document = await hold(page, /\/ZVX_ThirdPartyService\?/);
  await openToChange(portal, page, 'Supplier service');
  await post(page).fill('Any news?');
  await expect(page.getByRole('button', { name: 'Save' })).toBeHidden();
  document();
  portal.disturb({ entity: 'Request', method: 'PUT', errors: 'The request is locked.' });
  // The pattern ends right after the number, so it matches the change but not the reading of a
  // request, whose address goes on with a question mark.
  const change = await hold(page, /\/Request\(\d+\)$/);
  await save(page);
  await expect(page.getByRole('button', { name: 'Back' })).toBeDisabled();
  change();
  await expect(page.getByText('The request is locked.')).toBeVisible();
  // A refused save has to leave the text in place. It also counts as unsent, which is why Back
  // asks below: No keeps the text, Yes drops it.
  await expect(post(page)).toHaveValue('Any news?');
  await page.getByRole('button', { name: 'Back' }).click();
  const question = page.getByRole('dialog');
  await question.getByRole('button', { name: 'No' }).click();
  await expect(post(page)).toHaveValue('Any news?');
  await page.getByRole('button', { name: 'Back' }).click();
  await question.getByRole('button', { name: 'Yes' }).click();
  await expect(post(page)).toHaveCount(0);
});

test('Back waits for a decision', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(INBOX);
  await rowOf(page, 'CC-202403').click();
  const decision = await hold(page, /\/WFActivityUserChoices/);
  await page.getByRole('button', { name: 'Approve' }).click();
  await expect(page.getByRole('button', { name: 'Back' })).toBeDisabled();
  decision();
  await expect(page.getByText('The document was approved.')).toBeVisible();
});

test('a request can be read even if its answer lacks some values', async ({ portal, page }) => {
  await rewrite<object>(page, /\/Request\(\d+\)\?/, (request) => ({ ...request, Summary: null }));
  // The wait starts before the request is opened and is awaited only later; started afterwards, it
  // could miss a picture that was asked for at once.
  const picture = page.waitForRequest(/\/Images\(/);
  await openToChange(portal, page, 'Equipment');
  await expect(page.locator('tes-timeline li')).toHaveCount(5);
  expect((await picture).url()).toContain('Height=80');
  await page.getByRole('button', { name: 'Back' }).click();
  // From here the whole answer is null instead of one value in it, which has to end in a message
  // and not in a broken page.
  await rewrite(page, /\/Request\(\d+\)\?/, () => null);
  await rowOf(page, 'Access').click();
  await expect(page.getByText('The request was not found.')).toBeVisible();

  await portal.signIn('helena');
  await rewrite<object>(page, /\/ZV_ContractConsumption\(/, (month) => ({ ...month, CalendarYearMonth: null }));
  await portal.open(INBOX);
  await rowOf(page, 'CC-202403').click();
  await expect(page.getByText('55.5')).toBeVisible();
});

test('tells of a group without a role, also when the address gives the type', async ({ portal, page }) => {
  await portal.signIn('nuno');
  // A role of 0 stands for no role here, so the portal must not take it for a usable number.
  await rewrite<object[]>(page, /\/R_Group\?/, (groups) => groups.map((group) => ({ ...group, AD_Role_ID: 0 })));
  await portal.open(`${CREATE}?R_Group_ID=101&R_RequestType_ID=7`);
  await expect(page.getByText('No Role ID available for the selected Group')).toBeVisible();
});
