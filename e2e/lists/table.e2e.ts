/*
 * Exercises the table's pager, quick filter and headings with the keyboard and the mouse, and
 * checks where the focus goes. One test holds the answers back to look at the table during a
 * search; the other opens a row and returns to it in two ways.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, tablet, test } from '../helpers/portal';
import { rows } from '../helpers/steps';

test.use(tablet);

test('the pager names the page that was loaded, and old rows do nothing during a search', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.salesOrders);
  await page.getByRole('button', { name: '2', exact: true }).click();
  // Enter on Previous leads back to page 1. The focus must then be on the button of that page and
  // not get lost.
  await page.getByRole('button', { name: 'Previous' }).press('Enter');
  await expect(page.getByRole('button', { name: '1', exact: true })).toBeFocused();
  await page.getByRole('button', { name: '3', exact: true }).click();
  // With 100 rows a page, page 3 starts at row (3 - 1) * 100 + 1 = 201. Setting and removing a
  // quick filter afterwards must not change this text.
  await expect(page.getByText(/^201 to 300 of/)).toBeVisible();
  await page.locator('tes-quick-filter').getByRole('checkbox').first().check();
  await page.locator('.chip').getByRole('button').click();
  await expect(page.locator('tes-quick-filter .caption').first()).toBeFocused();
  await expect(page.getByText(/^201 to 300 of/)).toBeVisible();

  // A promise runs its function at once, so `answer` is set before anything can call it; the `!`
  // tells TypeScript so.
  let answer!: () => void;
  const held = new Promise<void>((resolve) => (answer = resolve));
  const orders: (string | null)[] = [];
  await page.route('**/SalesOrder?*', async (route) => {
    // Noted before the wait, so a second request would be recorded even while the first is still
    // held.
    orders.push(new URL(route.request().url()).searchParams.get('$orderby'));
    await held;
    await route.continue();
  });
  const heading = page.getByRole('button', { name: 'Invoiced Amount' });
  await heading.press('Enter');
  await expect(page.locator('list-result [aria-busy="true"]')).toBeVisible();
  // Pressed while the table is busy, this must do nothing. Otherwise `orders` would get a second
  // entry.
  await heading.press('Enter');
  answer();
  await expect(page.getByText(/^1 to 100 of/)).toBeVisible();
  await expect(heading).toBeFocused();
  expect(orders).toEqual(['InvoicedAmt desc']);
});

test('Back and Save lead to the row that was opened', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.externalSystems);
  await page.getByRole('searchbox').fill('ext-');
  const row = rows(page).nth(60);
  for (const button of ['Back', 'Save']) {
    await row.getByRole('cell').nth(1).click();
    // Waits until the record has been loaded into the form. Save would otherwise act on an empty
    // name.
    await expect(page.getByLabel('Name')).not.toHaveValue('');
    await page.getByRole('button', { name: button }).click();
    await expect(page.locator('list-result [aria-busy="false"]')).toBeVisible();
    // The row is looked up again by its position among the rows matching 'ext-', so the search
    // text must have survived too.
    await expect(row).toBeFocused();
    await expect(row).toBeInViewport();
    await expect(page.getByRole('searchbox')).toHaveValue('ext-');
  }
});
