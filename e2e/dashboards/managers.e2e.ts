/*
 * Checks the managers' indicators for the last quarter of the previous year, which
 * searchLastQuarter selects. The first test makes up employees, amounts and ratings, lets some
 * requests fail and works out what the head's row must add up to. The second one counts the
 * requests of a search and opens dialogs after the filter has changed, because they must keep the
 * quarter that was searched. The last one looks at the same panels on a narrow screen.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith, hold } from '../helpers/answers';
import { expect, phone, test } from '../helpers/portal';
import { download, rows } from '../helpers/steps';
import { overflow, panel, panels, searchButton } from './steps';

const BILLING = 'Billing by Delivery Manager';
const RATINGS = 'Evaluation of Calls - Confirmed by the APP';
/**
 * A past year, so its fourth quarter is complete on whatever day the tests run.
 */
const lastYear = new Date().getFullYear() - 1;

test.beforeEach(({ portal }) => portal.signIn('manager'));

async function searchLastQuarter(page: Page): Promise<void> {
  // Waits until the list of periods is filled before changing the year. The quarter of the new
  // year can be selected once its option appears.
  await expect(page.locator('select#period option')).toHaveCount(5);
  await page.locator('select#year').selectOption({ label: String(lastYear) });
  await page.locator('select#period').selectOption({ label: `Q4 ${lastYear}` });
  await searchButton(page).click();
}

test('the head carries the sums, and a failed picture or rating takes nothing else away', async ({ portal, page }) => {
  const [first, second, third] = [1000203, 1000202, 1000204];
  // The login comes from the number: 1000203 gives S203, which is the one whose rating request
  // fails below.
  const employee = (id: number, Name: string) => ({ Ad_User_ID: id, S_User_ID: `S${id - 1000000}`, Name });
  await answerWith(page, 'EmployeeList', [
    employee(first, 'First'),
    employee(second, 'Second'),
    { ...employee(third, 'No login'), S_User_ID: null },
    employee(1000005, 'Head'),
  ]);
  // Pairs the amounts with the three managers by position. A manager without an amount gets
  // undefined, so the single 9 further down is meant for the first entry alone, which is picked
  // with [0].
  const owned = (field: string, ...amounts: number[]) =>
    [first, second, third].map((id, i) => ({ ZVX_DeliveryManager_ID: id, IsActive: true, [field]: amounts[i] }));
  await answerWith(page, 'ZVX_ContractBudgeted', owned('Zvx_BudgetedAmount', 100, 300, 0));
  // The budgets add up to 400 and the active bills to 300, which makes 75%. The inactive 9 must
  // stay out, or the sum would be 309.
  await answerWith(page, 'ZVX_ContractBilling', [
    ...owned('ZVX_BilledAmount', 50, 250, 0),
    { ...owned('ZVX_BilledAmount', 9)[0], IsActive: false },
  ]);
  // Four of the five ratings are a 5, hence the 80% expected below. It is a share and not an
  // average, which would be 4.4 out of 5, or 88%.
  await answerWith(page, 'GroupTicket', [
    {
      Support_Rating_Count: [
        { Rating: 5, Qty: 4 },
        { Rating: 2, Qty: 1 },
      ],
    },
  ]);
  // Set after the general answer for GroupTicket, because Playwright tries the newest matching
  // route first. The other managers still get their ratings.
  await page.route(/GroupTicket.*S203/, (route) => route.fulfill({ status: 500, json: {} }));
  portal.disturb({ entity: 'Images', status: 500 });
  portal.expectError(/Images/); // The picture in the navbar fails too.
  portal.disturb({ entity: 'CostBilled', status: 500 });
  await portal.open(ADDRESS.managerIndicators);
  await searchLastQuarter(page);

  // The head comes last in the list of employees but has to lead the table.
  const head = rows(panel(page, BILLING)).first();
  await expect(head).toContainText(/Head\s*R\$400\.00\s*R\$300\.00/);
  await expect(head.getByText('Head', { exact: true }).last()).toHaveCSS('font-weight', '600');
  await expect(head.getByRole('progressbar', { name: '75%' })).toBeVisible();
  // Second alone has a rating of its own. The request for First fails and the third manager has no
  // login to ask with, yet their rows remain.
  await expect(rows(panel(page, RATINGS))).toHaveText([
    /Head\s*90%\s*$/,
    /First\s*90%\s*$/,
    /Second\s*90%\s*80%/,
    /No login\s*90%\s*$/,
  ]);
  // Pictures, a rating and the billed costs have failed, but the user is to see a single alert.
  await expect(page.getByRole('alert')).toHaveCount(1);
  // Each of the four employees falls back to the same avatar.
  await expect(panel(page, BILLING).locator('img[src$="avatar.png"]')).toHaveCount(4);
  await expect(panels(page)).toHaveCount(9);

  // With no bills at all the manager's dialog still opens, but it offers no download of an empty
  // table.
  await answerWith(page, 'ZVX_ContractBilling', []);
  await searchButton(page).click();
  await panel(page, BILLING).getByRole('button', { name: 'First' }).last().click();
  await expect(page.getByRole('dialog')).toContainText('No data found.');
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Download' })).toHaveCount(0);
});

test('a search is one round of requests, and its dialogs keep its quarter', async ({ portal, page }) => {
  await portal.open(ADDRESS.managerIndicators);
  const held = await hold(page, /ZVX_|CostBilled|MeetingDM|EmployeeList/);
  await searchLastQuarter(page);
  // The requests are held and counted before one of them is answered. If one waited for the result
  // of another, the count would stop short of 10.
  await expect.poll(() => held.count).toBe(10);
  held();
  await expect(panel(page, 'Billability').getByRole('progressbar')).toHaveCount(7);
  // The months are written as a 1, the year and the month: for 2025 the quarter runs from 1202510
  // to 1202512.
  expect((await portal.nextRequest('ReportDashboardV2')).query['$filter']).toContain(
    `Filter_MonthYear eq 1${lastYear}10 and Filter_MonthYear_High eq 1${lastYear}12`,
  );
  expect(await portal.barriers('main')).toEqual([]);

  // The filter now differs from the search on the screen. The dialogs opened next must still name
  // and show the quarter that was searched.
  await page.locator('select#year').selectOption({ label: String(lastYear - 1) });
  await expect(searchButton(page)).toBeDisabled();
  await panel(page, BILLING).getByRole('button', { name: 'Helena Castañeda Ruiz' }).last().click();
  const dialog = page.getByRole('dialog', { name: `Q4 ${lastYear} - Helena Castañeda Ruiz` });
  await expect(rows(dialog)).toHaveCount(33);
  // Narrows the rows in the dialog but not the download, which still has 34 lines: the captions
  // and the original 33 rows.
  await dialog.getByLabel(/^Service-Desk/).check();
  await expect(rows(dialog)).not.toHaveCount(33);
  const billing = await download(page, dialog.getByRole('button', { name: 'Download' }));
  expect([billing.name, billing.lines().length]).toEqual(['details_report.xlsx', 34]);
  await dialog.getByRole('button', { name: 'OK' }).click();

  await panel(page, 'Operating Margin').getByRole('button', { name: 'Internal/Without DM' }).last().click();
  const margin = page.getByRole('dialog', { name: /Without DM$/ });
  await expect(rows(margin)).toHaveCount(6);
  expect((await download(page, margin.getByRole('button', { name: 'Download' }))).name).toBe('margin_report.xlsx');
  await margin.getByRole('button', { name: 'OK' }).click();

  // Helena's contracts have the longest names. They must not push the column with the costs out of the window.
  await panel(page, 'Operating Margin').getByRole('button', { name: 'Helena Castañeda Ruiz' }).last().click();
  const hers = page.getByRole('dialog', { name: /Helena/ });
  // At least nine tenths of the heading must be inside the window, so a column that is cut off at
  // the edge fails too.
  await expect(hers.getByRole('columnheader', { name: 'Cost' })).toBeInViewport({ ratio: 0.9 });
});

test.describe('on a phone', () => {
  test.use(phone);

  test('managers are blocks of label and value', async ({ portal, page }) => {
    await portal.open(ADDRESS.managerIndicators);
    await searchLastQuarter(page);
    // The s flag lets the pattern run across line breaks, since label and value stand on separate
    // lines here.
    await expect(rows(panel(page, BILLING)).first()).toContainText(/Delivery Manager.*Goal\s*R\$.*Billed\s*R\$/s);
    await expect(panels(page).locator('img')).toHaveCount(0);
    expect(await overflow(page)).toBe(0);
  });
});
