/*
 * Covers the sales and cost dashboards, from the search they run when opened to their panels,
 * filters and downloads. Fixed answers are used where the query or a figure has to be exact, and
 * the usual backend where counts and layout matter. Requests are held back to see what the page
 * shows while it waits, and are made to fail once to see that the next search recovers.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith, filterIn, hold } from '../helpers/answers';
import { expect, phone, test } from '../helpers/portal';
import { choose, download, rows } from '../helpers/steps';
import { onTenthOfMarch, overflow, panel, panels, searchButton } from './steps';

test.beforeEach(({ portal }) => portal.signIn('director'));

test('sales open with the year of the clock, and can be searched again after a failure', async ({ portal, page }) => {
  // The clock has to be set before the page opens, because it decides which of the two years is
  // preset: 2026, whose id is 12.
  await onTenthOfMarch(page);
  await answerWith(page, 'C_Calendar', [{ C_Calendar_ID: 5, Name: 'Fiscal' }]);
  // The default arrives as the text '5', while the calendar's id is the number 5. The two still
  // have to be matched.
  const defaults = await answerWith(page, 'AppDefaultValues', [{ Value: '5' }]);
  await answerWith(page, 'C_Year', [
    { C_Year_ID: 11, FiscalYear: '2025' },
    { C_Year_ID: 12, FiscalYear: '2026' },
  ]);
  await answerWith(page, 'C_Period', [
    { C_Period_ID: 31, Name: 'Jan' },
    { C_Period_ID: 32, Name: 'Feb' },
  ]);
  await answerWith(page, 'SalesRepresentative', [{ ID: 7, Name: 'Rita' }]);
  const searches = await answerWith(page, 'SalesService', [
    {
      currency: 'USD',
      salestotal: { total: 1234.5, goal: 2000, reach: 61.7 },
      salesbusinessunits: { salesbusinessunit: [{ name: 'Cloud', total: 1234.5 }] },
    },
  ]);
  await portal.open(ADDRESS.salesDashboard);
  const totals = panel(page, 'Sales');
  // Total, goal and reach are in the answer. The three values between them are not and stay blank
  // instead of showing a zero.
  await expect(totals.locator('dd')).toHaveText(['$1,234.50', '$2,000.00', '', '', '', '61.7%']);
  await expect(page.getByRole('img', { name: 'Cloud: $1,234.50' })).toBeAttached();
  expect(searches.map(filterIn)).toEqual(["calendarid eq 5 and yearid eq 12 and calculatebyfield eq 'V'"]);
  // The year has to come from the clock, so the page must not ask the backend for a default year.
  expect(defaults.join()).not.toContain('ZV_O_C_YEAR');

  await page.getByRole('button', { name: 'Filter' }).click();
  await choose(page, 'select-period', 'Jan', 'Feb');
  await choose(page, 'select-bu', 'Intercompany');
  await choose(page, 'select-sale', 'Rita');
  portal.expectError(/^Failed to load resource/);
  // Applies to one request. The search after it gets the earlier answer again, and the failed one
  // is not recorded, which is why searches[1] below is the repeated search.
  await page.route('**/SalesService?*', (route) => route.fulfill({ status: 500, json: {} }), { times: 1 });
  await searchButton(page).click();
  await expect(page.getByRole('alert')).toBeVisible();
  // The figures of the previous search must not remain next to the alert, because they do not fit
  // the new filters.
  await expect(panels(page)).toHaveCount(0);

  // Without the hold, the loading sign could be gone before it is looked for.
  const held = await hold(page, /SalesService/);
  await searchButton(page).click();
  await expect(page.locator('[sale] > tes-loading')).toBeVisible();
  held();
  await expect(panels(page)).toHaveCount(11);
  // The lists of periods and representatives end with a comma, while the business unit has none.
  // The comparison is exact, so these commas count.
  expect(filterIn(searches[1])).toBe(
    "calendarid eq 5 and yearid eq 12 and periods eq '31,32,' and businessunits eq 'UN09.999' and salesrepresentatives eq '7,' and calculatebyfield eq 'V'",
  );

  // The project type is applied to the data already loaded: the goal turns into a dash and the
  // percentage goes away, but the number of searches stays at two.
  await choose(page, 'select-projectType', 'Turn-key');
  await expect(totals.locator('dd')).toHaveText(['$1,234.50', '-', '', '', '']);
  expect(searches).toHaveLength(2);
});

test('inactive representatives show on demand, a closed panel is back after a search, and the file comes', async ({
  portal,
  page,
}) => {
  await portal.open(ADDRESS.salesDashboard);
  const people = panel(page, 'Sales Representative');
  await expect(rows(people)).toHaveCount(6);
  await page.getByText('Show inactives').click();
  await expect(rows(people)).toHaveCount(8);
  await expect(people.locator('img[src^="data:"]')).toHaveCount(7);
  expect(await portal.barriers('main')).toEqual([]);

  // Measured before the panel next to it is closed. The remaining one must then take up the full
  // width, within half a pixel.
  const whole = (await people.boundingBox())!.width;
  await panel(page, 'Sales').getByRole('button', { name: 'Close' }).click();
  expect((await panel(page, 'Sales by Business Unit').boundingBox())!.width).toBeCloseTo(whole, 0);
  await page.getByRole('button', { name: 'Filter' }).click();
  await searchButton(page).click();
  // Reading this value also proves that the search has brought the closed panel back. The choice
  // to show inactive representatives, on the other hand, survives it.
  const total = await panel(page, 'Sales').locator('dd').first().innerText();
  await expect(rows(people)).toHaveCount(8);

  const { lines } = await download(page, page.locator('tes-page-title').getByRole('button', { name: 'Download' }));
  // The sheet holds a plain number, so the currency sign and the commas are removed before
  // comparing: $1,234.50 becomes 1234.5.
  expect(lines()[1].slice(0, 2)).toEqual(['Total', Number(total.replace(/[$,]/g, ''))]);
});

test('without a default calendar the filters open, and nothing turns', async ({ portal, page }) => {
  // With no default there is nothing to search for on opening. The page must then wait for the
  // user's choice instead of showing that it is loading.
  await answerWith(page, 'AppDefaultValues', []);
  await portal.open(ADDRESS.costDashboard);
  await page.getByLabel('Calendar').selectOption({ label: 'Months' });
  await page.getByLabel('Year').selectOption({ index: 5 });
  await expect(page.locator('[cost] > tes-loading')).toHaveCount(0);
  await searchButton(page).click();
  await expect(panels(page)).toHaveCount(7);
});

test('costs warn of the wait only while it lasts, and chart dollars as dollars', async ({ portal, page }) => {
  portal.disturb({ entity: 'CostDashboardService', errors: 'Not now', times: 1 });
  // Keeps the first request open, so that the notice can be seen. It has to go away even though
  // this request ends in an error.
  const held = await hold(page, /CostDashboardService/);
  await portal.open(ADDRESS.costDashboard);
  const notice = page.getByText('This page can take up to 2 minutes to load.');
  await expect(notice).toBeVisible();
  held();
  await expect(page.getByText('Not now')).toBeVisible();
  await expect(notice).toBeHidden();

  // The filter panel has opened by itself, because there is nothing else to show.
  await searchButton(page).click();
  await expect(panel(page, 'Sales Representative Costs').getByRole('img')).toHaveAccessibleName(
    /^Payroll.*: \$\d.*Travel.*: \$\d/,
  );
  const headings = panel(page, 'Business Unit').getByRole('columnheader');
  await expect(headings).toContainText(['Name', 'Sales', 'Payroll', 'Bonus', 'Travel', 'Total', 'Performance']);
  // At this width four of the seven columns are hidden. Hidden headings are not found by their
  // role, so exactly three remain.
  await page.setViewportSize({ width: 700, height: 800 });
  await expect(headings).toHaveText(['Name', 'Sales', 'Total']);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('sales are blocks of label and value', async ({ portal, page }) => {
    await portal.open(ADDRESS.salesDashboard);
    const people = rows(panel(page, 'Sales Representative'));
    await expect(people).toHaveCount(6);
    await expect(people.first()).toContainText(/Name.*Pipeline.*Total Orders.*Goal.*% Goal x Sale\s*[\d.]+%/);
    // The page must not become wider than the phone's screen, however long the names and amounts
    // in the blocks are.
    expect(await overflow(page)).toBe(0);
  });
});
