/*
 * Checks the monthly hours of a contract and its bank of hours, including what each screen
 * remembers when the user leaves for a ticket and returns. The expected query is built once and
 * compared again after Back, while search text, focus and filters are checked on the page. Real
 * answers are altered on their way where a known figure or an empty list is needed. Session
 * storage carries a contract from one screen to the next and must be empty again after use.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { hold } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { button, download } from '../helpers/steps';
import { fact, header, lastMonth, rows, searchMonth } from './steps';

test('the only contract is locked, and a ticket leads back to its month', async ({ portal, page }) => {
  await portal.signIn('omar');
  // Lets the request through and changes a single figure of the real answer to 1234.5. The table
  // must show it as 1234,50, while the rest of the report stays as the backend sent it.
  await page.route('**/ReportHourV2?*', async (route) => {
    const json = await (await route.fetch()).json();
    json.value[0].Wa_Cab_Close.Bs = 1234.5;
    await route.fulfill({ json });
  });
  await portal.open(ADDRESS.hoursConsumption);
  const contract = page.locator('select#select-contract');
  // With a single contract there is nothing to choose, so it is preset and locked. Search stays
  // disabled until a month is chosen too.
  await expect(contract).toHaveValue('0010001030');
  await expect(contract).toBeDisabled();
  await expect(button(page, 'Search')).toBeDisabled();
  await searchMonth(page, lastMonth);
  // The report takes the contract number with its leading zeros, the request for partners takes it
  // without them.
  const query = { $filter: `Filter_Contract eq '0010001030' and Filter_Period_ID eq ${lastMonth.id}` };
  expect((await portal.nextRequest('ReportHourV2')).query).toEqual(query);
  expect((await portal.nextRequest('Partners')).query).toEqual({ $filter: "Filter_Reference eq '10001030'" });
  await expect(page.getByRole('cell', { name: '1234,50' })).toBeVisible();
  await button(page, 'Helena Castañeda Ruiz').click();
  await expect(page.locator('#dmDetails img')).toHaveAttribute('src', /^data:image/);
  await page.getByLabel('Show External Ticket No.').check();
  await expect(header(page, 'External Ticket')).toBeVisible();
  expect(await portal.barriers()).toEqual([]);

  // The number of rows is noted before the search narrows them. It is needed for the download and
  // again at the end, when the search text is removed.
  const count = await rows(page).count();
  const number = (await rows(page).last().getByRole('cell').nth(2).textContent())!.trim();
  await page.getByRole('searchbox').fill(`^${number}`);
  await expect(rows(page)).toHaveCount(1);
  const sheet = await download(page);
  const [captions, ...lines] = sheet.lines();
  // The sheet must hold all rows of the month although the search leaves one on the page.
  expect([captions.length, lines.length]).toEqual([11, count]);

  // After Clear, the filter panel holds no period. So the way back from the ticket can't take the search from the panel.
  await button(page, 'Clear').click();
  await rows(page).getByRole('cell', { name: number }).click();
  await expect(page.getByRole('heading', { name: number })).toBeVisible();
  // The years are held back, so the panel can't be filled yet when Back repeats the report. The
  // same query must go out without waiting for them, and the year and period appear after the
  // release.
  const sendYears = await hold(page, '**/C_Year?*');
  await button(page, 'Back').click();
  expect((await portal.nextRequest('ReportHourV2')).query).toEqual(query);
  sendYears();
  await expect(page.locator('select#year option:checked')).toHaveText(String(lastMonth.year));
  await expect(page.locator('select#period')).toHaveValue(String(lastMonth.id));
  await expect(rows(page)).toHaveCount(1);
  // The narrowed row is back and has the focus, so a keyboard user goes on from the ticket just
  // left.
  await expect(rows(page)).toBeFocused();
  await page.getByRole('searchbox').fill('');
  await expect(rows(page)).toHaveCount(count);
  expect(await page.evaluate(() => sessionStorage.getItem('consumptionFilters'))).toBeNull();
});

test('back from a ticket, a search for another contract does not take over the old search text', async ({
  portal,
  page,
}) => {
  await portal.signIn('carla');
  await portal.open(ADDRESS.hoursConsumption);
  await page.locator('select#select-contract').selectOption('Projects "Phase 2"');
  await searchMonth(page, lastMonth);
  const number = (await rows(page).last().getByRole('cell').nth(2).textContent())!.trim();
  await page.getByRole('searchbox').fill(number);
  await expect(rows(page)).toHaveCount(1);
  await rows(page).getByRole('cell', { name: number }).click();
  await expect(page.getByRole('heading', { name: number })).toBeVisible();

  // The report fails on the way back, when the old search text is still waiting to be restored.
  // The next search is for another contract, and its searchbox must stay empty.
  portal.disturb({ entity: 'ReportHourV2', status: 500, times: 1 });
  await button(page, 'Back').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await page.locator('select#select-contract').selectOption('Database operation 24x7');
  await button(page, 'Search').click();
  await expect(page.getByRole('heading', { name: 'Summary: Database operation 24x7' })).toBeVisible();
  await expect(page.getByRole('searchbox')).toHaveValue('');
});

test('a summary names its contract, and goes when the search for another one fails', async ({ portal, page }) => {
  await portal.signIn('carla');
  await portal.open(ADDRESS.hoursConsumption);
  await page.locator('select#select-contract').selectOption('Projects "Phase 2"');
  await searchMonth(page, lastMonth);
  await expect(page.getByRole('heading', { name: 'Summary: Projects "Phase 2"' })).toBeVisible();
  await expect(page.locator('tes-figures person-card')).toHaveCount(1);

  // After a failed search the old table must go. Otherwise the figures of the first contract would
  // stand beside the choice of the second.
  portal.disturb({ entity: 'ReportHourV2', status: 500, times: 1 });
  await page.locator('select#select-contract').selectOption('Database operation 24x7');
  await button(page, 'Search').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(page.getByRole('table')).toHaveCount(0);

  await button(page, 'Search').click();
  await expect(page.getByRole('heading', { name: 'Summary: Database operation 24x7' })).toBeVisible();
  await expect(page.locator('tes-figures person-card')).toHaveCount(2);
  await expect(header(page, 'Effort (h)')).toBeHidden();

  // Empties two lists of the real answer and keeps the rest. The missing tickets are then
  // explained in the paragraph after the heading, not by an alert.
  await page.route('**/ReportHourV2?*', async (route) => {
    const json = await (await route.fetch()).json();
    Object.assign(json.value[0], { It_Month_Hour: [], It_Pc_Hour: [] });
    await route.fulfill({ json });
  });
  await button(page, 'Search').click();
  await expect(page.getByRole('heading', { name: 'Tickets Consolidation' }).locator('+ p')).toHaveText(/^No records/);
  await expect(page.locator('tes-alert .alert')).toHaveCount(0);
});

test('the bank opens on a contract that was handed over, and an entry on its movements', async ({ portal, page }) => {
  const entry = { Expiration_Period: '2021-03-01T00:00:00Z', Expired_Hours: 0 };
  // One quantity is a number and the other a text. The total must be 1.5 + 2 = 3.5, shown as
  // 3.500; joining them as text would give 1.52.
  const movements = [1.5, '2'].map((Qty_Movement_Hour) => ({ Period: '2021-02-01T00:00:00Z', Qty_Movement_Hour }));
  const Hour_Bank = [
    { ...entry, Reference_Month: '2021-01-01T00:00:00Z', Qty_Original_Hour: 10, Hour_Bank_Movement: movements },
    { ...entry, Reference_Month: '2020-12-01T00:00:00Z', Qty_Original_Hour: '9,0', Hour_Bank_Movement: [] },
  ];
  await portal.signIn('carla');
  // Stored after the sign-in, when the page belongs to the portal, and before the bank opens. The
  // bank then searches by itself for this contract and removes the entry, so a later visit doesn't
  // pick it up again.
  await page.evaluate(() => sessionStorage.setItem('bankHourContract', '0010001010'));
  await portal.open(ADDRESS.contractBankHours);
  expect((await portal.nextRequest('BankHour')).query).toEqual({ $filter: "Filter_Reference eq '0010001010'" });
  await expect(page.getByRole('cell', { name: 'Application support 8x5' })).toBeVisible();
  expect(await page.evaluate(() => sessionStorage.getItem('bankHourContract'))).toBeNull();

  await page.route('**/BankHour?*', (route) => route.fulfill({ json: { value: [{ Hour_Bank }] } }));
  await button(page, 'Search').click();
  await expect(rows(page)).toHaveCount(2);
  // The first click on either caption puts 12/2020 before 01/2021. The months must be ordered as
  // dates, since as text 01/2021 would come first.
  for (const caption of ['Reference Month', 'Accumulated balance']) {
    await header(page, caption).click();
    await expect(rows(page)).toContainText(['12/2020', '01/2021']);
  }
  // Relies on the sorted order: the first row is 12/2020, which has no movements and shows a
  // message, and the last is 01/2021 with two.
  await rows(page).first().click();
  await expect(page.getByText('There are no bank moves to be detailed.')).toBeVisible();
  await rows(page).last().click();
  await expect(page.getByRole('heading', { name: 'Expiring: 03/2021' })).toBeVisible();
  await expect(fact(page, 'Total')).toHaveText('3.500');
  await button(page, 'Back').click();
  // Back from the movements, the rows stand in the order of the answer again, so the sorting is
  // not kept.
  await expect(rows(page)).toContainText(['01/2021', '12/2020']);
});
