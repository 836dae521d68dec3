/*
 * Nuno writes a section of his English resume, then renata downloads it from the report and opens
 * it for editing. Both meet the same form, so one helper serves his page and the one that opens
 * for her.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../helpers/portal';
import { button, download, search } from '../helpers/steps';
import { enterAs, goTo } from './steps';

const EXPERIENCE = 'Professional Experience';
const TEXT = 'Nine years of warehouse systems';

/** Opens the first section of the English resume. Nuno has none in English when the test begins. */
async function experience(page: Page) {
  await expect(page.getByRole('heading', { name: /^Resume Nuno/ })).toBeVisible();
  await page.getByRole('combobox', { name: 'Language' }).selectOption('English');
  await button(page.locator('tes-header'), EXPERIENCE).click();
  return page.getByRole('textbox', { name: EXPERIENCE });
}

test('a resume that was saved is found in the report, and opened from there', async ({ portal, page, context }) => {
  await enterAs(portal, 'nuno');
  await goTo(page, 'My resume');
  await (await experience(page)).fill(TEXT);
  await button(page, 'Save').click();
  await expect(page.getByText('Resume saved.')).toBeVisible();

  await enterAs(portal, 'renata');
  await goTo(page, 'Resumes');
  await search(page);
  const file = await download(page, button(page, 'English: Nuno Figueiredo'));
  // Latin-1 turns each byte into one character, so a binary file can be searched for plain text.
  expect(file.bytes.toString('latin1')).toContain(TEXT);
  // The wait starts before the click, so a page that opens at once isn't missed.
  const opened = context.waitForEvent('page');
  await button(page, 'Edit Resume: Nuno Figueiredo').click();
  await expect(await experience(await opened)).toHaveValue(TEXT);
});
