/*
 * Drives the employees, bank of hours, benefits, time clock and adjustments screens as signed-in
 * users, and checks what the page shows as well as which queries reach the backend.
 * portal.nextRequest takes the next request to a service, and portal.requests hands over the
 * recorded ones and so empties the record, which makes the order of these calls matter. Where a
 * test needs data of a known shape, page.route answers in place of the backend. The login decides
 * which columns and fields there are and which rows open.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, phone, tablet, test } from '../helpers/portal';
import { button, choose, download, rows, search } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { clear, headings } from './steps';

test.use(tablet);

test('employees: filters, details, facets, order and file', async ({ portal, page }) => {
  await portal.signIn('renata');
  // With a single business unit in the answer, the screen takes it without being told: nobody
  // chooses UN01.001 below, yet both queries filter by it.
  await page.route('**/FilterBusinessUnitsService?*', (route) =>
    route.fulfill({ json: { value: [{ Value: 'UN01.001', Name: 'One' }] } }),
  );
  await portal.open(ADDRESS.employees);
  expect((await portal.nextRequest('FilterCollaboratorService')).query['$filter']).toBe(
    "Filter_BusinessUnit eq 'UN01.001'",
  );
  await page.getByLabel('Allocable').selectOption('Yes');
  await choose(page, 'status', 'Active', 'Left');
  // Dates are typed with the month first, so 01/02/2004 has to arrive as 2004-01-02, the second of
  // January.
  await page.getByLabel('Starting Date', { exact: true }).fill('01/02/2004');
  await page.getByLabel('Starting Date End').fill('01/31/2094');
  await page.keyboard.press('Enter');
  // The whole text is compared, including the order of the conditions and the two spaces before
  // 'UN01.001'. The two chosen states become two Filter_Status conditions, 1 and 3.
  expect((await portal.nextRequest('EmployeeService')).query['$filter']).toBe(
    "Filter_Allocable eq 1 and Filter_Status eq 1 and Filter_Status eq 3 and Filter_StartDate eq 2004-01-02T00:00:00Z and Filter_EndDate eq 2094-01-31T00:00:00Z and Filter_BusinessUnit eq  'UN01.001' and Filter_OrderBy eq 'Colaborador asc' and top eq 100 and skip eq 1",
  );
  await expect(headings(page)).toHaveCount(43);
  await expect(headings(page).getByRole('button')).toHaveText(['ID', 'Name']);

  // The details add six columns, from 43 to 49.
  await page.getByLabel('Show Details').check();
  await expect(headings(page)).toHaveCount(49);
  // A company and a city must both match, and no employee of ZV Colombia is in São Paulo, so the
  // table is empty. A second company widens the choice: with ZV Brasil checked too, rows from São
  // Paulo appear.
  await page.getByLabel(/^ZV Colombia \(/).check();
  await page.getByLabel(/^São Paulo \(/).check();
  await expect(rows(page)).toHaveCount(0);
  await page.getByLabel(/^ZV Brasil \(/).check();
  // The bar separates alternatives. A row from São Paulo is awaited first, so that the missing
  // 'Full' rows aren't just the result of an empty table.
  await page.getByRole('searchbox').fill('junior|senior');
  await expect(rows(page).first()).toContainText('São Paulo');
  await expect(rows(page).filter({ hasText: 'Full' })).toHaveCount(0);
  await rows(page).first().locator('.fa-circle').hover();
  await expect(page.getByRole('tooltip')).toContainText(/cost/i);
  // Hovering scrolls its target into view, which can move a wide table sideways. The second cell
  // has to stay visible all the same.
  await expect(rows(page).first().getByRole('cell').nth(1)).toBeInViewport();
  // Details, facets and text work on the rows already loaded, so none of these steps may have
  // asked the backend again.
  expect(portal.requests('EmployeeService')).toEqual([]);

  const facets = page.locator('tes-quick-filter');
  const toggle = page.locator('.table-toolbar [aria-expanded]');
  await toggle.click();
  // The search was sorted by name ascending, so the first click turns the order round. Sorting
  // asks the backend but keeps the details and the folded facets. The search after it resets both,
  // 49 columns to 43, and keeps the text in the search box.
  await button(headings(page), 'Name').click();
  expect((await portal.nextRequest('EmployeeService')).query['$filter']).toContain("'Colaborador desc'");
  await expect(headings(page).nth(1)).toHaveAttribute('aria-sort', 'descending');
  await expect(headings(page)).toHaveCount(49);
  await expect(facets).toBeHidden();
  await search(page);
  await expect(facets).toBeVisible();
  await expect(headings(page)).toHaveCount(43);
  await expect(page.getByRole('searchbox')).toHaveValue('junior|senior');
  expect((await download(page)).lines()[0]).toContain('salary');

  // This answer has no rows. The tools above the table must survive that, or the user couldn't
  // change the text or the details any more.
  await page.route('**/EmployeeService?*', (route) => route.fulfill({ json: { value: [] } }));
  await search(page);
  await expect(rows(page)).toHaveCount(0);
  for (const tool of [button(page, 'Download'), page.getByRole('searchbox'), page.getByLabel('Show Details'), toggle])
    await expect(tool).toBeVisible();
});

test('without access employees have no pay, and balances do not open', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.employees);
  await search(page);
  // Renata gets 43 columns for the same table, helena 29.
  await expect(headings(page)).toHaveCount(29);
  await page.setViewportSize(phone.viewport);
  await expect(rows(page).first().locator('td')).toHaveCount(27);

  await portal.open(ADDRESS.employeeBankHours);
  await page.locator('#period').selectOption({ index: 1 });
  await search(page);
  await rows(page).first().click();
  // The 14 periods are awaited so that the next click lands on one of them and not on a row of the
  // summary that is still shown.
  await expect(rows(page)).toHaveCount(14);
  await rows(page).first().click();
  await expect(page.locator('tr.opens, record-form')).toHaveCount(0);
});

test('bank of hours: from the summary to a corrected balance, and back', async ({ portal, page }) => {
  await portal.signIn('renata');
  await portal.open(ADDRESS.employeeBankHours);
  await expect(button(page, 'Search')).toBeDisabled();
  await page.locator('#period').selectOption({ index: 1 });
  await choose(page, 'select-collaborator', 'Nuno Figueiredo', 'Helena Castañeda Ruiz');
  await search(page);
  // Unlike the states of the employees, several people go into one condition, with their numbers
  // joined by a comma.
  expect((await portal.nextRequest('BankOfHoursReportService')).query['$filter']).toMatch(
    /^Filter_Period eq \d+ and Filter_Employee eq '\d+,\d+' and Filter_OrderBy eq 'colaborador asc'$/,
  );
  // One line of headings and one for each of the two chosen people.
  expect((await download(page)).lines()).toHaveLength(3);
  await rows(page).filter({ hasText: 'Nuno' }).click();
  expect((await portal.nextRequest('BankOfHoursDetailsReportService')).query).toEqual({
    $filter: 'Filter_Employee eq 1000202',
  });
  await expect(page.getByText('Balance of activities pointed out by Nuno Figueiredo')).toBeVisible();
  await rows(page).nth(1).click();
  await expect(page.locator('filter-panel')).toHaveCount(0);

  const [balance, overtime] = [page.locator('#previousBalance'), page.locator('#overTime')];
  await expect(overtime).toHaveValue('123:45');
  // Real key presses, since fill would replace the text in one go. The two Backspaces remove 45
  // and the digits put 30 in its place: 123:45 becomes 123:30.
  for (const key of ['End', 'Backspace', 'Backspace', '3', '0']) await overtime.press(key);
  await expect(overtime).toHaveValue('123:30');
  await balance.clear();
  await overtime.clear();
  await button(page, 'Save').click();
  await expect(page.locator('.field-error')).toHaveText([
    'This field is required. Invalid time format',
    'This field is required. Invalid time format (HH:mm)',
  ]);
  // The field adds the colon itself, giving -19:30. Three steps left put the cursor right behind
  // the 9; Backspace removes it and 2 takes its place, hence -12:30.
  await balance.pressSequentially('-1930');
  for (const key of ['ArrowLeft', 'ArrowLeft', 'ArrowLeft', 'Backspace', '2']) await balance.press(key);
  await expect(balance).toHaveValue('-12:30');
  await overtime.pressSequentially('0500');
  await expect(overtime).toHaveValue('05:00');
  await button(page, 'Save').click();
  // Comparing the JSON text also fixes the order of the parameters and shows that both numbers are
  // sent without quotes.
  expect(JSON.stringify((await portal.nextRequest('BankOfHoursEditValuesServices')).body)).toMatch(
    /^{"Param_PreviousBalance":"-12:30","Param_OverTime":"05:00","Param_EmpId":1000202,"Param_PeriodId":\d+}$/,
  );
  // After saving, the periods are read again, so the balance expected next comes from the backend
  // and not from the form.
  await portal.nextRequest('BankOfHoursDetailsReportService');
  await expect(rows(page).nth(1)).toContainText('-12:30');
  await expect(page.getByText('Balance saved.')).toBeVisible();
  // It isn't true of the next balance, which the form refuses. Here it wouldn't go by itself.
  await page.addStyleTag({ content: 'tes-toasts .toast.passing { animation-play-state: paused !important }' });
  await rows(page).nth(1).click();
  // Changing a field leaves the old message alone. Pressing Save removes it, even though the form
  // then refuses the empty overtime.
  await overtime.clear();
  await expect(page.getByText('Balance saved.')).toBeVisible();
  await button(page, 'Save').click();
  await expect(page.locator('.field-error')).toHaveCount(1);
  await expect(page.getByText('Balance saved.')).toHaveCount(0);
  await button(page, 'Back').click();
  // The form has an unsaved change, the cleared overtime, so Back asks before it drops it.
  await button(page, 'Yes').click();

  const corrected = await rows(page).first().getByRole('cell').last().innerText();
  // Empties the record. The last check then covers what follows: going back, clearing the filters
  // and trying to download must not ask any of the BankOfHours services, so the summary has to
  // show the corrected balance without a new search.
  portal.requests();
  await button(page, 'Back').click();
  await expect(rows(page)).toHaveCount(2);
  await expect(rows(page).filter({ hasText: 'Nuno' })).toContainText(corrected);
  await clear(page);
  await button(page, 'Download').click();
  await expect(page.getByText('What is shown belongs to another search.')).toBeVisible();
  // A request that is sent late would escape the check if it ran at once.
  await settled(portal);
  expect(portal.requests().filter(({ entity }) => entity.startsWith('BankOfHours'))).toEqual([]);
});

test('benefits: the people follow the companies, the backend sorts, the sheet has the nested rows', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.benefits);
  // Takes the request made before a company is chosen. Choosing two may cause several more, of
  // which the last has to name both.
  await portal.nextRequest('FilterEmployeeService');
  await choose(page, 'select-company', 'ZV Brasil', 'ZV Colombia');
  await search(page);
  const companies = 'Filter_Company eq 1 and Filter_Company eq 2';
  const asked = async () => (await portal.nextRequest('BenefitReportService')).query['$filter'];
  expect(await asked()).toBe(`${companies} and Filter_OrderBy eq 'consultant asc'`);
  expect(portal.requests('FilterEmployeeService').at(-1)!.query['$filter']).toBe(companies);
  for (const order of ['desc', 'asc']) {
    await button(headings(page), 'Total Benefits').click();
    expect(await asked()).toContain(`'totalBenefitsAmount ${order}'`);
    await expect(headings(page).last()).toHaveAttribute('aria-sort', `${order}ending`);
  }
  // The third number is the total: '1 to 100 of 250' gives 1, 100 and 250.
  const total = Number((await page.getByText(/^1 to \d+ of/).textContent())!.match(/\d+/g)![2]);
  const file = await download(page);
  const lines = file.lines();
  // Nested rows make the file longer than one line per person plus the headings: for a total of
  // 250 it needs more than 251 lines.
  expect([file.name, lines[0].length, lines.length > total + 1]).toEqual(['relatorio-beneficios.xlsx', 35, true]);
});

test('time clock: days fold under their subtotals, and the file is that of the rows', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.timeClock);
  await page.getByLabel('Date From').fill('01/01/2020');
  await expect(button(page, 'Search')).toBeDisabled();
  await page.getByLabel('Date To').fill('12/31/2099');
  await page.keyboard.press('Tab');
  await search(page);
  await expect(rows(page).first()).toHaveClass(/bold-cell/);
  await expect(rows(page).first()).toContainText(/UN0\d\.001 - \w/);
  // While the details are off, the bold subtotals are the only rows.
  await expect(page.locator('tbody tr:not(.bold-cell)')).toHaveCount(0);
  await page.getByLabel('Show details').check();
  await expect(rows(page)).toHaveCount(100);
  await button(page, '2').click();
  await expect(page.getByText(/^101 to 200 of/)).toBeVisible();
  await expect(page.getByLabel('Show details')).toBeChecked();
  // The file isn't limited to the page on screen, which has 100 rows.
  expect((await download(page)).lines().length).toBeGreaterThan(1000);

  // A page may hold days without any subtotal. As the new search switches the details off, no row
  // is left to show, but the count of 300 stays and the table must not claim that there are no
  // rows. The answer is used once.
  const onlyDays = { Count: 300, PointControl: [{ Consultant: 'Ana', SubTotal: false }] };
  await page.route('**/PointControl?*', (route) => route.fulfill({ json: { value: [onlyDays] } }), { times: 1 });
  await search(page);
  await expect(page.getByText('1 to 100 of 300')).toBeVisible();
  await expect(page.getByLabel('Show details')).not.toBeChecked();
  await expect(page.locator('tbody tr, tes-table .no-rows')).toHaveCount(0);

  portal.requests();
  await clear(page);
  await button(page, 'Download').click();
  await expect(page.getByText('What is shown belongs to another search.')).toBeVisible();
  await settled(portal);
  expect(portal.requests('PointControl')).toEqual([]);
});

test('adjustments: fields and columns follow the access, and the file has all pages', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(ADDRESS.timesheetAdjustments);
  await expect(page.locator('filter-panel')).toContainText('Nuno Figueiredo');
  await portal.nextRequest('TimesheetAjustmentApprovers');
  // Clear can't take away the user's own name: the query below still has nuno's number, 1000202.
  await clear(page);
  await search(page);
  await expect(headings(page)).toHaveCount(7);
  await expect(page.getByLabel('Approver')).toHaveCount(0);
  expect((await portal.nextRequest('TimesheetAdjustmentReportService')).query['$filter']).toBe(
    'UserId eq 1000202 and ManagerId eq 1000203 and Top eq 100 and Skip eq 1',
  );

  await portal.signIn('renata');
  await portal.open(ADDRESS.timesheetAdjustments);
  await choose(page, 'select-status', 'Approved');
  await search(page);
  await expect(headings(page)).toHaveCount(9);
  const total = Number((await page.getByText(/^1 to 100 of/).textContent())!.match(/\d+/g)![2]);
  // All pages are in the file, plus the line of headings: 251 lines for a total of 250.
  expect((await download(page)).lines()).toHaveLength(total + 1);
});
