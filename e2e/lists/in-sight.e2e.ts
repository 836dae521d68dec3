/*
 * Checks that what a user has just caused can be seen without scrolling: a failed opening, a new
 * record, a refused form. The small window heights make this matter, since a long list or form
 * leaves its outcome above or below the window. The tests sign in, act through the page and then
 * measure positions.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, phone, tablet, test } from '../helpers/portal';
import { button, rows } from '../helpers/steps';
import { openForm, save } from '../requests/steps';

test.use(tablet);

for (const width of [1280, 390])
  test(`what came of a click far down in a list is in view, at ${width} px`, async ({ portal, page }) => {
    await page.setViewportSize({ width, height: 800 });
    await portal.signIn('admin');
    await portal.open(ADDRESS.externalSystems);
    const row = rows(page).nth(80);
    await row.scrollIntoViewIfNeeded();
    // Set up before the click, so that exactly the read caused by opening the row fails. The alert
    // must be wholly in view while the row stays in view too.
    portal.disturb({ entity: 'ExternalSystems', status: 500, times: 1 });
    await row.getByRole('cell').nth(1).click();
    await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
    await expect(row).toBeInViewport();
  });

test('a new record is in view whatever was searched for, and its toast covers no menu', async ({ portal, page }) => {
  await page.setViewportSize({ width: 1280, height: 400 });
  await portal.signIn('admin');
  await portal.open(ADDRESS.externalSystems);
  await page.getByRole('searchbox').fill('no such system');
  await expect(page.getByText('No data found on this page.')).toBeVisible();
  await expect(page.getByText(/^1 to 100 of \d+ \(search, filter and order on this page only\)$/)).toBeVisible();
  await button(page, 'Create').click();
  await page.getByLabel('Name').fill('000 Scanner');
  await button(page, 'Send').click();
  await expect(page.getByRole('row', { name: '000 Scanner' })).toBeInViewport();
  // The new record doesn't match 'no such system', so it can only show once the search text is
  // emptied.
  await expect(page.getByRole('searchbox')).toHaveValue('');

  await expect(page.locator('tes-toasts .toast')).toBeVisible();
  await page.locator('.control.user').click();
  await button(page, 'My Account').click();
  await expect(page).toHaveURL(new RegExp(ADDRESS.profile));
});

test('a refused form scrolls to its first message, also where no field takes the focus', async ({ portal, page }) => {
  await page.setViewportSize(phone.viewport);
  for (const table of ['ZV_JobVacancy', 'ZVX_WelcomeKit']) {
    await openForm(portal, page, table);
    await save(page);
    await expect(page.locator('.field-error').first()).toBeInViewport();
  }
});
