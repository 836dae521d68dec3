/*
 * Drives the support dashboard and the consultants' indicators, and checks both what they ask the
 * backend for and what they show. Answers, faults and the clock are set before the action that
 * starts a read, because a read already under way would miss them. In the first test answerWith
 * also hands back the list of queries it has received, which is compared once the panels are
 * there. The other two tests work with the data that the portal fixture brings along.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith, filterIn, hold } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { download, rows } from '../helpers/steps';
import { onTenthOfMarch, panel, panels, searchButton } from './steps';

const RATINGS = 'Tickets Rating - Confirmed through App';

test('a customer with one contract reads its six months', async ({ portal, page }) => {
  await portal.signIn('customer');
  // The date decides which months can be chosen: of the four below, April is still to come and
  // must be missing from the list.
  await onTenthOfMarch(page);
  await answerWith(page, 'ReportContracts', [{ Lt_Contracts: [{ Contract_ID: '0000123', Title: 'Ours' }] }]);
  await answerWith(page, 'C_Year', [
    { C_Year_ID: 1, FiscalYear: '2017' },
    { C_Year_ID: 2, FiscalYear: '2026' },
  ]);
  // The ids run from 201 to 204, so choosing March must put 203 into the filters.
  await answerWith(
    page,
    'C_Period',
    ['Jan', 'Feb', 'Mar', 'Apr'].map((Name, i) => ({ C_Period_ID: 201 + i, Name })),
  );
  // The dates lie on both sides of a month's cut: the 25th still counts for January, while the
  // 26th to the 28th count for February. That gives the 1 and 3 in the chart.
  const incidents = [
    ['20260125', '10%'],
    ['20260126', '100%'],
    ['20260127', '50%'],
    ['20260128', '101%'],
  ].map(([ticketConfirmationDate, percSLA]) => ({
    icon: 6,
    ZDesc_Stat: 'Confirmado',
    priority: '2: Alta',
    ticketConfirmationDate,
    percSLA,
  }));
  // The screen reads this entity twice, and only the end of the filter tells the reads apart. The
  // one ending in true gets an empty list.
  const tickets = await answerWith(page, 'ReportAgingService', (query) =>
    filterIn(query).endsWith('false') ? incidents : [],
  );
  const consumption = await answerWith(page, 'SupportConsumptions', []);
  await answerWith(page, 'GroupTicket', [
    {
      Support_Rating_Count: [
        { Rating: 5, Qty: 8 },
        { Rating: 0, Qty: 2 },
      ],
    },
  ]);
  // The ratings are held back until ratings() is called, so the checks in between prove that the
  // other panels don't wait for them.
  const ratings = await hold(page, /GroupTicket/);
  await portal.open(ADDRESS.supportDashboard);

  await expect(page.locator('select#year option')).toHaveText(['Select', '2026']);
  await page.getByRole('button', { name: 'Clear' }).click();
  await page.locator('select#year').selectOption({ label: '2026' });
  await expect(page.locator('select#period option')).toHaveText(['Select', 'Jan', 'Feb', 'Mar']);
  await page.locator('select#period').selectOption({ label: 'Mar' });
  // Only year and period are left to choose: with a single contract there is no list for it.
  await expect(page.locator('filter-panel select')).toHaveCount(2);
  await searchButton(page).click();

  const sla = rows(panel(page, 'SLA (Last 6 Months)')).first();
  // Three of the four incidents have a percentage of at most 100, which makes 75. Measured against
  // 85 that is 88.2%, shown as 88% in the bar.
  await expect(sla.getByRole('cell')).toHaveText(['Incidents', '4', '75', '85', '']);
  await expect(sla.getByRole('progressbar', { name: '88%' })).toHaveCSS('background-color', 'rgb(241, 188, 50)');
  await expect(panel(page, 'Tickets').getByRole('img')).toHaveAccessibleName(
    /^Closed, January: 1; Closed, February: 3;/,
  );
  await expect(panel(page, 'Opened by Status (Last 6 Months)')).toHaveCount(0);
  // The two ticket reads may arrive in either order, so they are sorted first. The contract's
  // leading zeros must be gone: '0000123' is asked for as '123'.
  expect([...tickets.sort(), ...consumption].map(filterIn)).toEqual([
    "Filter_Contract_ID eq '123' and Filter_Period_ID eq 203 and createOrChange eq false",
    "Filter_Contract_ID eq '123' and Filter_Period_ID eq 203 and createOrChange eq true",
    "eIdcontrato eq '123' and eMonthyearEndda eq '203'",
  ]);
  ratings();
  // 8 of the 10 ratings have five stars, so the two with rating 0 count towards the 80%.
  await expect(panel(page, RATINGS)).toContainText(/Great \(5 stars\): 80%.*111\.11% Performance/);

  const { name, lines } = await download(page);
  // One heading line and four incidents make five lines; 20260125 is written as 25/01/2026.
  expect([name, lines().length, lines()[1].at(-1)]).toEqual(['support_dashboard.xlsx', 5, '25/01/2026']);
});

test('two reads that go wrong are both told, and a time without anything says so', async ({ portal, page }) => {
  await portal.signIn('customer');
  await portal.open(ADDRESS.supportDashboard);
  await page.locator('select#select-contract').selectOption({ index: 1 });
  // Index 0 is the "Select" entry, so index 1 is the first month.
  const chooseJanuary = async (yearsBack: number) => {
    await page.locator('select#year').selectOption({ label: String(new Date().getFullYear() - yearsBack) });
    await page.locator('select#period').selectOption({ index: 1 });
    await searchButton(page).click();
  };
  // Both faults apply once. The second read is slowed down, so its alert has to appear beside the
  // first one and not replace it.
  portal.disturb({ entity: 'SupportConsumptions', errors: 'No consumption', times: 1 });
  portal.disturb({ entity: 'ReportAgingService', status: 500, slow: 100, times: 1 });
  await chooseJanuary(0);
  await expect(page.getByRole('alert')).toHaveCount(2);
  await expect(page.getByText('No consumption')).toBeVisible();
  await expect(panels(page)).toHaveCount(0);

  // The same search again, now without faults: the choices must have survived the failure.
  await searchButton(page).click();
  await expect(panel(page, RATINGS).getByRole('listitem')).toHaveCount(6);
  expect(await portal.barriers('main')).toEqual([]);
  await chooseJanuary(4);
  await expect(page.getByText('No records found for the selected filters.')).toBeVisible();
  await expect(panels(page)).toHaveCount(0);
});

test("a consultant's indicators are asked for by his login; emptying the manager swaps ratings for consumption", async ({
  portal,
  page,
}) => {
  await portal.signIn('manager');
  await portal.open(ADDRESS.consultantIndicators);
  await searchButton(page).click();
  await expect(page.locator('.field-error')).toHaveText([
    'Period is required.',
    'Period is required.',
    'This field is required.',
  ]);

  const year = new Date().getFullYear() - 1;
  // The index equals the month because "Select" takes position 0. Last year is over, so August can
  // be chosen on whatever day the test runs.
  for (const [side, month] of [
    ['From', 3],
    ['To', 8],
  ] as const) {
    await page.getByLabel(`Year (${side})`).selectOption({ label: String(year) });
    await page.getByLabel(`Period (${side})`).selectOption({ index: month });
  }
  await page.getByLabel('Delivery Manager/Leader').selectOption({ label: 'Helena Castañeda Ruiz' });
  await page.locator('select#consultant').selectOption({ label: 'Nuno Figueiredo' });
  await searchButton(page).click();
  // For 2025 the bounds would be 1202503 and 1202508: a leading 1, the year and a month of two
  // digits.
  expect((await portal.nextRequest('ReportDashboardV2')).query['$filter']).toBe(
    `Filter_MonthYear eq 1${year}03 and Filter_MonthYear_High eq 1${year}08 and Filter_S_User_ID eq 'S202' and Filter_Type_S_User eq 'CS'`,
  );
  const titles = ['SLA', 'Ticket Productivity', 'SLA %', 'Productivity (h)'];
  const goals = ['Billability', 'Documentation', 'Note Taking'].flatMap((title) => [title, `${title}(%)`]);
  await expect(panels(page).getByRole('heading')).toHaveText([...titles, ...goals, RATINGS]);

  // Search isn't pressed after this, so emptying the fields must be enough to swap the panels.
  await page.getByRole('button', { name: 'Clear' }).click();
  await expect(panels(page).getByRole('heading')).toHaveText([...titles, 'Consumption', ...goals]);
});
