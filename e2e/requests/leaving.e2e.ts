/*
 * Browser tests that press Save, go to the home address before the save can finish, and then check
 * which writes were sent. Each test first holds something back, either the answer of a list or the
 * reading of a file, so that the departure surely falls into the middle of the save. The held part
 * is released only after the screen has shown whether the form is gone. The writes are read last,
 * because an earlier look could miss a late one.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { hold, holdReading } from '../helpers/answers';
import { expect, type Portal, test } from '../helpers/portal';
import { button } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { CHANGE, file, openForm, post, rowsOfType, save, writes } from './steps';

// Whoever presses Save and goes on at once has sent everything that the form held, or is asked before it is lost.

const question = (page: Page) => page.getByRole('dialog').getByText('has not been sent yet');

/**
 * Answers no dialog, so it suits only a departure that happens unasked: if a question came up, the
 * form would stay and the count of 0 would fail.
 */
async function leave(portal: Portal, page: Page): Promise<void> {
  await portal.open(ADDRESS.home);
  await expect(page.locator('#formContent')).toHaveCount(0);
}

test('while a save waits for a list, leaving asks first, and whoever agrees has sent nothing', async ({
  portal,
  page,
}) => {
  // The number is checked twice, as the forms still on the screen and as the writes sent. With No
  // the form stays and the save goes on to 1 write once the list arrives; with Yes both are 0.
  for (const [answer, stored] of [
    ['No', 1],
    ['Yes', 0],
  ] as const) {
    await openForm(portal, page, 'ZVX_ReimbursableExpense');
    await page.locator('#expenseType-select').selectOption({ label: 'Kilometres by own car' });
    await page.locator('#quantity').fill('3');
    await settled(portal);
    // The portal has settled before this, so the count of 1 below belongs to the date that is
    // filled in next. Held any later, the answer could arrive before the user leaves.
    const unitValue = await hold(page, /\/ExpenseTypeValue\?/);
    await page.locator('#date-from').fill('01/09/2024');
    await save(page);
    await expect.poll(() => unitValue.count).toBe(1);
    await portal.open(ADDRESS.home);
    await expect(question(page)).toBeVisible();
    await button(page, answer).click();
    await expect(page.locator('#formContent')).toHaveCount(stored);
    unitValue();
    await settled(portal);
    expect(writes(portal)).toHaveLength(stored);
  }
});

test('a request is stored with its document although its user leaves while a file is being read', async ({
  portal,
  page,
}) => {
  await openForm(portal, page, 'ZV_Logistic');
  await page.locator('#date-from').fill('01/15/2030');
  await page.locator('#date-to').fill('01/16/2030');
  await page.locator('#date-to').blur();
  const letRead = await holdReading(page);
  await page.locator('input[type=file]').setInputFiles(file);
  await save(page);
  await leave(portal, page);
  await letRead();
  await expect(page.locator('.toast')).toContainText(/was saved/);
  // The third write is passed over unchecked; the request has to be the fourth, after the document
  // and the attachment.
  const [document, attachment, , request] = writes(portal);
  expect([document, attachment]).toMatchObject([{ call: 'POST ZV_Logistic' }, { call: 'POST Attachments' }]);
  expect(request).toMatchObject({ call: 'POST Request', body: { Record_ID: expect.any(Number) } });
});

test('a changed draft is saved with its post although its user leaves while a file is being read', async ({
  portal,
  page,
}) => {
  await portal.signIn('nuno');
  await portal.open(CHANGE);
  await rowsOfType(page, 'Trip').filter({ hasText: 'Draft' }).click();
  await page.locator('#flight-return-trip').fill('By Lima');
  await post(page).fill('As discussed');
  const letRead = await holdReading(page);
  await page.locator('input[type=file]').setInputFiles(file);
  // Reading the calls also clears them, so the comparison at the end starts with this save.
  portal.requests();
  await save(page);
  await leave(portal, page);
  await letRead();
  await expect(page.locator('.toast')).toContainText(/saved/);
  expect(writes(portal)).toMatchObject([
    { call: 'PUT ZV_Logistic', body: { ZV_ReturnTrip: 'By Lima' } },
    { call: 'PUT Request', body: { Result: 'As discussed', Files: [{ File_Name: file.name }] } },
  ]);
});
