/*
 * Shows that a file rewritten on disk after it was picked is not sent in its old or its new form
 * until it is picked again. The tests pick files from disk, wait until the upload has stopped
 * loading, rewrite one under the same name and press the button that sends. A refusal has to name
 * the changed file. After the next pick, the request body must hold the new content.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { writeToDisk } from '../helpers/disk';
import { expect, test } from '../helpers/portal';
import { button } from '../helpers/steps';

// What a screen sends would otherwise be what the file held when it was picked, without the corrections made since.
const CHANGED = 'This file has been changed or moved since it was picked. Pick it again.';

test.beforeEach(({ portal }) => {
  // The browser writes this when it refuses to read the changed file.
  portal.expectError(/NotReadableError/);
});

test('a sheet that was corrected after it was picked is imported only when it is picked again', async ({
  portal,
  page,
}) => {
  const picker = page.locator('input[type=file]');
  await portal.signIn('renata');
  await portal.open(ADDRESS.goalImport);
  await picker.setInputFiles(writeToDisk('goals.xlsx', 'old'));
  await expect(page.locator('tes-file-upload tes-loading')).toHaveCount(0);
  // Rewriting has to come after the loading mark has gone, or the upload might read the corrected
  // content at the first pick.
  const corrected = writeToDisk('goals.xlsx', 'corrected');
  await button(page, 'Import').click();
  await expect(page.getByText(`goals.xlsx: ${CHANGED}`)).toBeVisible();
  // The refusal comes before any request is made.
  expect(portal.requests('ImportGoalSalesRepService')).toEqual([]);

  await picker.setInputFiles(corrected);
  await expect(page.getByText(CHANGED)).toHaveCount(1);
  await button(page, 'Import').click();
  const { body } = await portal.nextRequest('ImportGoalSalesRepService');
  expect(body).toEqual({ File_Content: Buffer.from('corrected').toString('base64') });
});

test('of several files, the one that was changed is named, and is replaced when it is picked again', async ({
  portal,
  page,
}) => {
  const picker = page.locator('input[type=file]');
  await portal.signIn('nuno');
  await portal.open(ADDRESS.feedback);
  await page.getByLabel('Feedback Type').selectOption({ index: 1 });
  await page.getByLabel('Message').fill('Slow');
  await picker.setInputFiles([writeToDisk('a.txt', 'a'), writeToDisk('b.txt', 'b')]);
  await expect(page.locator('tes-file-upload tes-loading')).toHaveCount(0);
  await picker.setInputFiles(writeToDisk('a.txt', 'A'));
  // A file picked again under a name already in the list replaces the earlier one and moves to the
  // end, so b.txt now stands first.
  await expect(page.locator('tes-file-upload li')).toHaveText([/b.txt/, /a.txt/]);
  await expect(page.locator('tes-file-upload tes-loading')).toHaveCount(0);
  // Only b.txt is rewritten after its last pick. The picked a.txt still matches the disk.
  const corrected = writeToDisk('b.txt', 'new');
  await button(page, 'Send').click();
  await expect(page.getByText(`b.txt: ${CHANGED}`)).toBeVisible();
  await picker.setInputFiles(corrected);
  await button(page, 'Send').click();
  const { body } = await portal.nextRequest('AppFeedbacks');
  const sent = body.Attachments.map((file: Record<string, string>) => [
    file['Attachment_Name'],
    Buffer.from(file['Attachment_Data'], 'base64').toString(),
  ]);
  expect(sent).toEqual([
    ['a.txt', 'A'],
    ['b.txt', 'new'],
  ]);
});
