/*
 * Searches the contract and meeting reports and checks three things against each other: the filter
 * sent to the backend, the rows on the screen and the downloaded sheet. The expected filters are
 * exact strings, so the order of their conditions counts as well. Where a case needs particular
 * values, a route replaces the backend's answer shortly before the search that uses it. The
 * requests are read through nextRequest, right after the action that causes them.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { periodsOf, QUARTERS } from '../../stand-in/firm';
import { hold } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { button, choose, download } from '../helpers/steps';
import { fact, header, rows } from './steps';

test('supplements are filtered, sorted, paged and saved by the backend', async ({ portal, page }) => {
  const asked = async (entity = 'ContractSupplementService') => (await portal.nextRequest(entity)).query['$filter'];
  await portal.signIn('helena');
  // Has to be in place before the page opens. While the names are held back, the table must
  // already show its rows with the bare code CO, and it turns into "In force" once sendNames lets
  // them through.
  const sendNames = await hold(page, '**/CReferenceLists?*');
  await portal.open(ADDRESS.contractSupplements);
  // The row numbers start at 1: skip eq 1 with top eq 100 is what the screen calls "1 to 100".
  expect(await asked()).toBe("top eq 100 and skip eq 1 and OrderBy eq 'BusinessPartner asc'");
  await expect(page.getByText(/^1 to 100 of 2\d\d$/)).toBeVisible();
  await expect(rows(page).first().getByRole('cell').nth(4)).toHaveText('CO');
  sendNames();
  await expect(rows(page).first().getByRole('cell').nth(4)).toHaveText('In force');

  await button(page, 'Filter').click();
  await choose(page, 'select-partner', 'C000101', 'C000102');
  // The supplement types depend on the contract type, so this list stays locked until one is
  // chosen. Type A then offers two of them.
  await expect(page.locator('select#select-supplement-type')).toBeDisabled();
  await page.locator('select#select-contract-type').selectOption('A');
  await expect(page.locator('select#select-supplement-type option')).toHaveText(['Select', 'Baseline', 'On call']);
  await button(page, 'Search').click();
  // The partners chosen as C000101 and C000102 are sent as 1000101 and 1000102. Both conditions
  // are joined with "and", yet rows come back, so the backend takes repeated conditions on this
  // field as alternatives.
  const chosen = "BusinessPartner eq 1000101 and BusinessPartner eq 1000102 and ContractType eq 'A'";
  expect(await asked()).toBe(`${chosen} and top eq 100 and skip eq 1 and OrderBy eq 'BusinessPartner asc'`);
  await expect(rows(page)).toHaveCount(12);
  // The list is already in ascending order of this column, so the first click asks for descending.
  // The order then goes by BPartner, while the condition on the partner keeps the name
  // BusinessPartner.
  await header(page, 'Business Partner').click();
  expect(await asked()).toBe(`${chosen} and top eq 100 and skip eq 1 and OrderBy eq 'BPartner desc'`);
  await expect(rows(page).first()).toContainText("D'Ávila");

  expect((await download(page)).records()).toHaveLength(12);
  // The download repeats the conditions and the order of the table but leaves out top and skip,
  // since the sheet is to hold the whole result and not one page.
  expect(await asked('ContractSupplementDownload')).toBe(
    `${chosen} and OrderBy eq 'BPartner desc' and FileType eq 'XLS'`,
  );

  // This is the supplement whose base date is today; the table writes "Today" for that.
  await rows(page).filter({ hasText: 'Today' }).click();
  await expect(page.getByRole('heading', { name: 'Supplement CT-101-1/2' })).toBeVisible();
  await expect(page.locator('list-detail li')).toHaveCount(3);
  // The opened record has to give the year, even for the date that the table shortens to "Today".
  await expect(fact(page, 'Base Date')).toHaveText(/\d{4}/);
  await expect(fact(page, 'CNPJ')).toHaveText(/^\d\d\.\d{3}\.\d{3}\/\d{4}-\d\d$/);
});

test('an outsourcing contract shows its amounts and rates in its own currency', async ({ portal, page }) => {
  // The values sit on the edges of what is displayed: a partner name of 31 characters, a total of
  // -1, which the record leaves blank, and a surplus of 0, which is still written as $0.00.
  const contract = {
    Business_Partner: 'x'.repeat(31),
    Contract_ID: 'C-1',
    currency: 'USD',
    Unit_Value: 1234.5,
    Total_Value: -1,
    ZV_SuplusValue: 0,
    Doc_Status: 'CO',
    Next_Adjustment_Date: '2021-03-01T00:00:00Z',
  };
  // The second name has 30 characters, 3 for the tag and 27 for the letters, and is not truncated,
  // while the first one with 31 is. The tag also has to count as plain text. Just the first
  // contract has a list of surpluses, and just the second says N for prorated billing.
  const value = [
    { ...contract, Surplus_Value_List: [{ Name: 'Night', Surplus_Value: 10 }] },
    { ...contract, Business_Partner: `<b>${'y'.repeat(27)}`, Faturamento_Rateado: 'N' },
  ];
  await portal.signIn('helena');
  await portal.open(ADDRESS.outsourcingContracts);
  await expect(rows(page)).toHaveCount(100);
  // Registered after the first 100 rows have arrived, so the opening list comes from the usual
  // backend and the two contracts appear with the next search.
  await page.route('**/ReportContractOutsourcing?*', (route) => route.fulfill({ json: { value } }));
  await button(page, 'Filter').click();
  await button(page, 'Search').click();
  await expect(rows(page)).toHaveCount(2);
  await expect(page.locator('td.truncate')).toHaveText([contract.Business_Partner]);

  const sheet = await download(page);
  const [captions, ...lines] = sheet.lines();
  expect([sheet.name, captions.length]).toEqual(['contracts.xlsx', 32]);
  // With the captions split off, lines[1] is the second contract. Cells missing from the sheet are
  // read as empty text. The date stays as the backend sent it, while the status and the amounts
  // are written out.
  expect([12, 16, 18, 21, 23, 24].map((column) => lines[1][column] ?? '')).toEqual([
    'In force',
    contract.Next_Adjustment_Date,
    '$1,234.50',
    '$0.00',
    '',
    'N',
  ]);

  await rows(page).first().click();
  // This contract has no value for prorated billing, and that counts as Yes. The second one says N
  // and shows No further down.
  await expect(fact(page, 'Prorated Billing')).toHaveText('Yes');
  await expect(fact(page, 'Total Value')).toHaveText('');
  await button(page, 'View Rates from Surpluses').click();
  await expect(page.getByRole('dialog').getByRole('cell', { name: '$10.00', exact: true })).toBeVisible();
  await button(page, 'Close').last().click();
  await button(page, 'Back').click();
  await rows(page).last().click();
  await expect(fact(page, 'Prorated Billing')).toHaveText('No');
  await expect(button(page, 'View Rates from Surpluses')).toBeHidden();
});

test('meetings need a quarter, or a manager and dates that fit', async ({ portal, page }) => {
  const year = new Date().getFullYear();
  const [quarter] = periodsOf(QUARTERS, year);
  await portal.signIn('helena');
  await portal.open(ADDRESS.managerMeetings);
  await expect(page.locator('select#year option:checked')).toHaveText(String(year));
  await expect(button(page, 'Search')).toBeDisabled();
  await page.locator('select#period').selectOption(String(quarter.id));
  await button(page, 'Search').click();
  // Comparing the whole query makes sure that no further parameter goes along with the quarter.
  expect((await portal.nextRequest('MeetingDM')).query).toEqual({
    $filter: `indicador eq 'N' and periodo eq ${quarter.id}`,
  });
  await rows(page).first().click();
  await expect(page.getByRole('heading', { name: ` - Q1 ${year}` })).toBeVisible();

  // The answer has an entry, but its inner list is empty. The screen must treat that as no records
  // and show its own sentence instead of the text in messages.
  const json = { value: [{ meetingDmList: [] }], messages: [{ type: 'I', text: 'Nothing.' }] };
  await page.route('**/MeetingDM?*', (route) => route.fulfill({ json }));
  await button(page, 'Clear').click();
  await button(page, 'Search').click();
  await expect(page.locator('list-page > tes-alert')).toHaveText('Info: No records found for the given filter.');
  // The periods belong to a year, so changing the year drops the chosen quarter and locks the
  // search again.
  await page.locator('select#year').selectOption(String(year - 1));
  await expect(page.locator('select#period option:checked')).toHaveText('Select');
  await expect(button(page, 'Search')).toBeDisabled();

  await portal.open(ADDRESS.teamMeetings);
  await page.getByLabel('Planned Date (From)').fill('7/1/2023');
  await page.getByLabel('Planned Date (To)').fill('1/1/2023');
  // Dates without a manager are not enough for a search.
  await expect(button(page, 'Search')).toBeDisabled();
  await page.locator('select#select-dm').selectOption('Helena Castañeda Ruiz');
  // With a manager the button works, but the dates are refused: 1 January and 1 July 2023 lie 181
  // days apart, one more than allowed, and they are entered in reverse.
  await button(page, 'Search').click();
  await expect(page.getByText('Period between dates should not exceed 180 days.')).toBeVisible();
  await button(page, 'Clear').click();
  // Clear has removed the manager along with the dates, so the name has to be chosen again. A
  // manager without dates is enough for a search.
  await page.locator('select#select-dm').selectOption('Helena Castañeda Ruiz');
  await button(page, 'Search').click();
  await expect(page.getByText('1 to 100 of 150')).toBeVisible();
  const sheet = await download(page);
  const [captions, ...lines] = sheet.lines();
  // The sheet has all 150 meetings, although the table shows the first 100.
  expect([sheet.name, captions.length, lines.length]).toEqual(['team_meetings.xlsx', 6, 150]);
  await rows(page).filter({ hasText: 'Today' }).click();
  await expect(page.getByRole('heading', { name: /^Displaying .+ - Today \d\d:00$/ })).toBeVisible();
});
