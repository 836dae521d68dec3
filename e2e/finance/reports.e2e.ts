/*
 * Checks the financial reports: receivables, invoices, pending billing, goals and points. Each
 * test prepares the backend's answers, opens a screen and compares the rows with the recorded
 * queries, because a screen may show the right rows and still have asked for the wrong ones. The
 * position in the list of searches matters: it shows which actions sent a request and which worked
 * on rows already loaded. Two tests fix the clock, since a due date or the chosen year depends on
 * today.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith, hold } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { button, choose, download, openPanel, rows } from '../helpers/steps';

const TODAY = new Date(2026, 2, 10, 12);

test('receivables: companies follow the customers, and the sheet has nested rows and real dates', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await page.clock.setFixedTime(TODAY);
  // The quote in the second code must be doubled wherever the code enters a filter, or it would
  // end the text too early.
  await answerWith(page, 'FilterParentClients', [
    { CODE: 'C1', NAME: 'First' },
    { CODE: "D'2", NAME: 'Second' },
  ]);
  const children = await answerWith(page, 'FilterClientChildren', (query) =>
    query.includes('C1') ? [{ CardCode: 'K1', Name: 'Branch' }] : null,
  );
  const row = (NF: string, ...accountDaugthers: object[]) => ({
    NF,
    InvoiceValue: 1500,
    DueDate: '2026-03-10T00:00:00Z',
    accountDaugthers,
  });
  // Row 1 contains 2 and 4, and 2 contains 3. Read from the top, with children right after their
  // parent, the sheet must give 1,2,3,4,5.
  const Financials = [row('1', { ...row('2', row('3')), PaymentValue: 500 }, row('4')), row('5')];
  const searches = await answerWith(page, 'FinancialService', [{ Financials, PAGE: 1, Count: 2, Pages: 1 }]);
  await portal.open(ADDRESS.accountsReceivable);
  for (const list of ['FilterBusinessUnits', 'FilterStatusInvoice', 'FilterStatusCR']) await portal.nextRequest(list);

  await choose(page, 'select-customer', 'First', 'Second');
  await choose(page, 'select-company', 'Branch');
  await choose(page, 'select-invoice', 'Open');
  // The companies are asked for customer by customer. The capital D picks the query of the second
  // one, as "CardCode" has only a small d.
  expect(children.filter((query) => query.includes('D'))).toEqual(["$filter=CardCode eq 'D''2' and IsActive eq true"]);
  await button(page, 'Search').click();
  await expect(rows(page).first()).toContainText(/R\$1,500\.00.*Today/s);
  // Several customers share one quoted text, separated by a comma.
  expect(searches).toEqual([
    "$filter=Top eq 1000 and Skip eq 1 and CLIENT eq 'C1,D''2' and STATUSNF  eq '2' and company eq 'K1'",
  ]);

  const sheet = await download(page);
  expect(sheet.name).toBe('relatorio-contas-a-receber.xlsx');
  const [, ...lines] = sheet.lines();
  expect(lines.map((cells) => cells[4]).join()).toBe('1,2,3,4,5');
  // This is row 2: 1,500 less the payment of 500 leaves 1,000.
  expect([lines[1][3], lines[1][7]]).toEqual(['R$1,000.00', '03/10/2026']);

  // Choosing the same two again deselects them. Without a customer there are no companies to
  // choose, so the company must also disappear from the next filter.
  await choose(page, 'select-customer', 'First', 'Second');
  await expect(page.locator('input#select-company')).toBeDisabled();
  await button(page, 'Search').click();
  await expect.poll(() => searches[1]).toBe("$filter=Top eq 1000 and Skip eq 1 and STATUSNF  eq '2'");
});

test('invoices: pages, facets, search box and detail work without a request, and keep what was set', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  // Odd indexes are open (2) and even ones canceled (0); the last ten belong to South. Index 230,
  // which is N231, has the only different amount: 249 times 10 plus 1,234.50 makes 3,724.50.
  const Invoices = Array.from({ length: 250 }, (_, i) => ({
    NFNo: `N${i + 1}`,
    DocStatus: i % 2 ? 2 : 0,
    InvoiceBusinessUnitID: 1000301,
    InvoiceBusinessUnitName: i < 240 ? 'North' : 'South',
    OrderBusinessUnitID: 99,
    InvoicedValue: i === 230 ? 1234.5 : 10,
    TotalNF: 1,
    CurrencyNF: 'USD',
  }));
  const totals = { Invoice: 'Totals', InvoicedValue: 3724.5, TotalNF: 250 };
  // The totals arrive as one more entry of the list and mustn't be counted as an invoice: the
  // pager speaks of 250.
  const searches = await answerWith(page, 'InvoiceService', [
    { Invoices: [...Invoices, totals], TotalInvoicedValue: 3724.5, TotalNetValue: 250 },
  ]);
  await portal.open(ADDRESS.invoices);
  await button(page, 'Search').click();
  const sums = page.locator('tfoot').getByRole('row');
  await expect(sums).toHaveText([/Page Total\s*R\$1,000\.00\s*R\$100\.00/, /Total\s*R\$3,724\.50\s*R\$250\.00/]);

  await page.getByLabel('Show', { exact: false }).last().selectOption('200');
  await button(page, '2').click();
  // Page 2 holds invoices 201 to 250: 49 times 10 plus 1,234.50.
  await expect(sums.first()).toContainText('R$1,724.50');
  await rows(page).last().click();
  const box = page.locator('#table-search-input');
  // Upper and lower case don't matter. The space after N1 keeps N10 and the like out, and N1
  // itself isn't found because it is on page 1: the text searches the current page only.
  await box.fill('application.* 1234.5 |N1 ');
  await expect(rows(page)).toHaveText([/N231/]);
  // The page total ignores the search text.
  await expect(sums.first()).toContainText('R$1,724.50');

  await rows(page).click();
  // The detail uses the invoice's own currency, so there must be no R before the dollar sign,
  // unlike in the list.
  await expect(page.locator('list-detail')).toContainText(
    /Displaying N231.*Canceled.*Application Management.*99.*[^R]\$1,234\.50/s,
  );
  await button(page, 'Back').click();
  // Going back leads to page 1 with the text still set, and there its second half finds N1.
  await expect(rows(page)).toHaveText([/N1\D/]);
  await expect(page.getByText('1 to 200 of 250')).toBeVisible();

  await box.fill('');
  for (const value of [/^South/, /^Open/]) await page.locator('tes-quick-filter').getByLabel(value).check();
  // Facets look through all pages: of the ten South invoices, indexes 240 to 249, the five odd
  // ones are open.
  await expect(rows(page)).toHaveCount(5);
  await rows(page).first().click();
  await button(page, 'Back').click();
  await page
    .locator('tes-quick-filter')
    .getByLabel(/^Canceled/)
    .check();
  // The facets survived the detail, so adding the canceled ones gives all ten from South.
  await expect(rows(page)).toHaveCount(10);
  expect(searches).toHaveLength(1);

  // An open bracket alone isn't a valid pattern. The list must go on working and leave the text as
  // typed.
  await box.fill('N2(');
  await page.getByRole('columnheader').getByRole('button', { name: 'Sales Representative' }).click();
  await expect(page.getByText('1 to 200 of 250')).toBeVisible();
  await expect(box).toHaveValue('N2(');
  expect(searches[1]).toMatch(/OrderBy eq 'SalesRepID desc'$/);
});

test('pending billing: the pager and the download repeat the search of the rows shown', async ({ portal, page }) => {
  await portal.signIn('helena');
  const BILLS = [{ Installment: 2, TotalInstallment: 6, InstallmentId: 1041, InvoiceValue: 5 }];
  // The answer repeats the page number found in the query, so the pager shows the page that was
  // asked for.
  const searches = await answerWith(page, 'BillsReport', (query) => [
    { BILLS, PAGE: Number(/skip=(\d)/.exec(query)![1]), COUNT: 2500, PAGES: 3, CURRENCY: 'USD' },
  ]);
  // Registered after the general answer because Playwright tries the newest route first. Page 2
  // therefore fails and never enters the list of searches.
  await page.route('**/BillsReport?*skip=2*', (route) => route.fulfill({ json: { errors: [{ message: 'Not now' }] } }));
  await portal.open(ADDRESS.pendingBilling);
  await expect(rows(page)).toContainText([/2 \/ 6 \(1041\)\s*\$5\.00/]);
  expect(searches).toEqual(['$top=1000&$skip=1&$count=true&$orderby=Customer asc']);

  await button(page, '2').click();
  await expect(page.getByText('Not now')).toBeVisible();
  // A failed page leaves the pager where it was.
  await expect(page.getByText('1 to 1000 of 2500')).toBeVisible();

  await openPanel(page);
  // The date is entered but not searched for yet, so page 3 must still come with the filter of the
  // rows shown.
  await page.getByLabel('Order Date (To)').fill('05/31/2024');
  await button(page, '3').click();
  await expect(page.getByText('2001 to 2500 of 2500')).toBeVisible();
  expect(searches[1]).toBe('$top=1000&$skip=3&$count=true&$orderby=Customer asc');
  await button(page, 'Search').click();
  await expect(page.getByText('1 to 1000 of 2500')).toBeVisible();
  expect((await download(page)).name).toBe('pending_billing.csv');
  // The end date includes its whole day, up to the last second.
  expect((await portal.nextRequest('BillsDownloadService')).query).toEqual({
    $filter: "ORDER_ENDDATE eq 2024-05-31T23:59:59Z and OrderBy eq 'Customer asc' and FileType eq 'XLS'",
  });
});

test('goals: without a default calendar the user chooses, and each goal keeps its currency', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await page.clock.setFixedTime(TODAY);
  const defaults = await answerWith(page, 'AppDefaultValues', []);
  // Id 19 stands for 2025 and id 20 for 2026, so the fixed date leads to the filter on 20.
  await answerWith(
    page,
    'C_Year',
    [19, 20].map((id) => ({ C_Year_ID: id, FiscalYear: String(2006 + id) })),
  );
  const searches = await answerWith(page, 'GoalsSalesRep', [
    { SALESREP_NAME: 'Ana', TYPE_NAME: 'Software', QUARTER: 'Q1', GOAL: 1000, CURRENCY: 'BRL' },
    { SALESREP_NAME: 'Bruno', TYPE_NAME: 'Software', QUARTER: 'Totais', GOAL: 200, CURRENCY: 'USD' },
  ]);
  // Never released: the goals must appear without waiting for the periods.
  await hold(page, '**/C_Period?*');
  await portal.open(ADDRESS.salesGoals);
  await expect.poll(() => defaults.length).toBe(1);
  await expect(page.locator('list-result tes-loading')).toHaveCount(0);

  // Choosing the calendar starts the search by itself; no button is pressed.
  await page.getByLabel('Calendar').selectOption('Months');
  await expect(rows(page)).toHaveText([/R\$1,000\.00/, /[^R]\$200\.00/]);
  await expect(rows(page).last().getByRole('cell').last()).toHaveCSS('font-weight', '600');
  expect(searches).toEqual(['$filter=C_Year_ID eq 20']);
  // Whichever of the two values comes first, it hides Bruno's row. The sheet below still contains
  // both rows, so the download ignores facets.
  await page
    .locator('tes-quick-filter')
    .getByLabel(/^Ana|^Q1/)
    .first()
    .check();
  const sheet = await download(page);
  expect(sheet.name).toBe('goal_report.xlsx');
  const [, ...lines] = sheet.lines();
  expect(lines.map((cells) => cells.slice(2))).toEqual([
    ['Software', 'Q1', 'R$1,000.00'],
    ['Software', 'Totais', '$200.00'],
  ]);
});

test('points: a single customer is searched at once, and the address decides between customers and representatives', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await answerWith(page, 'CustomersFromCrpService', [{ ZV_CRP_ID: 42, Description: 'Aurora' }]);
  await answerWith(
    page,
    'SalesRepresentative',
    [7, 8].map((ID) => ({ ID, Name: `Seller  ${ID}` })),
  );
  const searches = await answerWith(page, 'ZV_CRPActivityBalance_v', [{ DocumentNo: 'CRP-1', DocStatus: 'IP' }]);
  const filters = () => searches.map((query) => query.split('&')[0]);
  // While the names of the states are held back, the rows must already be there; the name for IP
  // follows after the release.
  const release = await hold(page, '**/CReferenceLists?*');
  await portal.open(ADDRESS.customerPoints);
  await expect(rows(page)).toContainText(['CRP-1']);
  release();
  await expect(rows(page)).toContainText(['In progress']);

  await openPanel(page);
  await expect(page.locator('select#customer')).toBeDisabled();
  // Clear can't remove the only customer, so the second search equals the first.
  await button(page, 'Clear').click();
  await button(page, 'Search').click();
  const ofCustomer = '$filter=ZV_CRP_ID eq 42 and (ZV_IncentivePoints gt 0 or ZV_RescuedPoints gt 0)';
  await expect.poll(filters).toEqual([ofCustomer, ofCustomer]);

  // The added query text mustn't keep the address from being recognised as that of the
  // representatives.
  await portal.open(`${ADDRESS.representativePoints}?from=menu`);
  await page.locator('select#salesRep').selectOption('Seller 7');
  await choose(page, 'status', 'Draft', 'In progress');
  await button(page, 'Search').click();
  // This is the third search, so opening the screen sent none by itself. Several states are joined
  // by "or" in brackets, and the points come from the fields for representatives.
  await expect
    .poll(() => filters()[2])
    .toBe(
      "$filter=(DocStatus eq 'DR' or DocStatus eq 'IP') and SalesRep_ID eq 7 and (ZV_AEIncentivePoints gt 0 or ZV_AERescuedPoints gt 0)",
    );
});
