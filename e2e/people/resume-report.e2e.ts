/*
 * Checks the table of resumes: its download and edit buttons, the marking of old rows, and the
 * paging on a narrow and a wide screen. The first test follows the requests to the backend, and
 * the second replaces the answer with 25 rows of known age. Both sign in as helena, whose own
 * number is 1000203.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, phone, test } from '../helpers/portal';
import { button, download, rows, search } from '../helpers/steps';

// The backend sends dates in local time. These tests write them in UTC, so the browser has to be in that time zone.
test.use({ timezoneId: 'UTC' });

test('a row gives its PDF, and its pencil opens that resume in a window of its own', async ({
  portal,
  page,
  context,
}) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.resumes);
  await search(page);
  expect((await portal.nextRequest('ResumeService')).query['$filter']).toBe("Status eq '1'");
  await expect(button(page, 'English: Nuno Figueiredo')).toBeDisabled();
  const file = await download(page, button(page, 'Português: Nuno Figueiredo'));
  expect((await portal.nextRequest('ResumeDownloadService')).query['$filter']).toBe(
    "UserId eq 1000202 and LanguageId eq 1 and File_Type eq 'PDF'",
  );
  // In latin1 every byte becomes one character, so binary content can be searched. The s flag lets
  // the dot cross line breaks.
  expect(file.bytes.toString('latin1')).toMatch(/^%PDF.*Nuno Figueiredo/s);

  // The wait starts before the click, or the new window could open unnoticed.
  const opened = context.waitForEvent('page');
  await button(page, 'Edit Resume: Nuno Figueiredo').click();
  await expect(await opened).toHaveURL(new RegExp(`#${ADDRESS.resume}$`));
  const owner = async () => (await portal.nextRequest('ZVX_ResumeRead')).query['$filter'];
  expect(await owner()).toContain('AD_User_ID eq 1000202');
  // Opened in the first window, the same address still reads helena's own resume: the choice of
  // Nuno belongs to the new window.
  await portal.open(ADDRESS.resume);
  expect(await owner()).toContain('AD_User_ID eq 1000203');
});

test('old resumes are red in the table, and the pages follow a phone that is turned', async ({ portal, page }) => {
  // Row i was updated 240 + i days ago. Row 0, at 240 days, stays plain and row 1, at 241, is red,
  // which pins the limit.
  const value = Array.from({ length: 25 }, (_, i) => ({
    UserId: i,
    EmpId: i,
    Consultant: `Consultant ${i}`,
    Status: 'Active',
    Updated: new Date(Date.now() - (240 + i) * 86_400_000).toISOString(),
    Language: [
      { Id: 2, Name: 'English', HasLanguage: true },
      { Id: 1, Name: 'Português', HasLanguage: false },
    ],
  }));
  await page.route('**/ResumeService?*', (route) => route.fulfill({ json: { value } }));
  await page.setViewportSize(phone.viewport);
  await portal.signIn('helena');
  await portal.open(ADDRESS.resumes);
  await search(page);
  // Ten rows to a page on the phone make three pages of 25 rows.
  await expect(rows(page)).toHaveCount(10);
  await expect(page.locator('tes-pagination').getByRole('button', { name: /^\d$/ }).last()).toHaveText('3');
  await expect(rows(page).first().locator('.caption')).toHaveText([
    'Consultant',
    'Emp ID',
    'Consultant Status',
    'Last Update',
    'English',
    'Português',
    'Edit Resume',
  ]);
  await expect(page.locator('.danger-cell')).toHaveCount(0);

  await page.setViewportSize({ width: 800, height: 390 });
  await expect(rows(page)).toHaveCount(25);
  await expect(rows(page).first()).not.toHaveClass(/danger-cell/);
  await expect(rows(page).nth(1)).toHaveClass(/danger-cell/);
  expect(await portal.barriers('list-result')).toEqual([]);

  await page.setViewportSize(phone.viewport);
  await expect(rows(page)).toHaveCount(10);
  // A size chosen by the user outweighs the phone's ten rows.
  await page.locator('tes-pagination select').selectOption({ label: '100' });
  await expect(rows(page)).toHaveCount(25);
});
