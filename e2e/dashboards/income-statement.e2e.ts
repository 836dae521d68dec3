/*
 * Searches the income statement and checks its preset filters, its amounts, its details and its
 * messages. One test supplies the filter lists and the statement itself, so that the query sent
 * can be compared word for word. Another takes a single amount from the tree and follows it
 * through the details, both downloads and the way back. The last one goes through filters and
 * answers that must end in a message.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith, filterIn } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { choose, download, rows } from '../helpers/steps';
import { cents, onTenthOfMarch, searchButton } from './steps';

test.beforeEach(({ portal }) => portal.signIn('director'));

/**
 * The name has to match exactly, since otherwise "Services" would also find "Services – South" and
 * the lines below it.
 */
const line = (page: Page, name: string) =>
  page
    .locator('dre-tree')
    .first()
    .getByRole('row')
    .filter({ has: page.getByRole('rowheader', { name, exact: true }) });

test.describe('in Spanish', () => {
  test.use({ language: 'es_CO' });

  test('the filters are preset, and the net margin is known by its English name', async ({ portal, page }) => {
    await onTenthOfMarch(page);
    // Builds a filter list whose entries differ in the name of their key field, so that one helper
    // serves four services.
    const named = (id: string, ...codes: unknown[]) => codes.map((code) => ({ [id]: code, Name: `Name ${code}` }));
    await answerWith(page, 'FinancialReportTemplateService', named('Id', 1, 2));
    await answerWith(page, 'FilterBusinessUnitsService', named('Value', 'UN00.000', 'UN01.001', 'UN02.001'));
    await answerWith(page, 'FilterCompanyService', named('Code', 'K1', 'K2'));
    await answerWith(page, 'IncomeStatementBudgetedVersionService', named('Code', 3, 4));
    const Accounts = JSON.stringify([
      { acctName: 'Sales', totalBalance: 1234.5 },
      { acctName: 'Net Margin', totalBalance: 12.5 },
    ]);
    // Accounts is text that holds JSON inside the JSON answer, which is why it was turned into a
    // string first. The returned list collects the searches for the comparison at the end.
    const searches = await answerWith(page, 'IncomeStatementService', [
      {
        businessUnits: [
          { Value: 'UN01.001', Name: 'One', Accounts: '' },
          { Value: 'UN02.001', Name: 'Two', Accounts },
        ],
      },
    ]);
    await portal.open(ADDRESS.secondIncomeStatement);
    await expect(searchButton(page)).toBeEnabled();
    await expect(page.getByText('Name UN01.001')).toBeVisible();
    // Adds to the unit that is already preset, so the search has to carry both UN01.001 and
    // UN02.001.
    await choose(page, 'bu', 'Name UN02.001');
    await searchButton(page).click();
    // Amounts follow the Spanish format, with a point for thousands and a comma for decimals. The
    // net margin is shown as a percentage instead, and with a decimal point.
    await expect(line(page, 'Sales')).toContainText('$1.234,50');
    await expect(line(page, 'Net Margin')).toContainText('12.50 %');
    await expect(page.locator('dre-tree').getByRole('button')).toHaveCount(1);
    // The clock stands in March, so the dates run from 1 January to the end of that month and not
    // to the tenth. This page takes template 2, while company and version are the first of their
    // lists. The language sent is English although the screen is Spanish, so the line arrives as
    // "Net Margin". A list with one entry also proves that there was a single search.
    expect(searches.map(filterIn)).toEqual([
      "InitialDate eq 2026-01-01T00:00:00Z and FinalDate eq 2026-03-31T00:00:00Z and BusinessUnit eq 'UN01.001,UN02.001' and Template eq 2 and Company eq 'K1' and Version eq 3 and Currency eq 'USD' and Language eq 'EN_US'",
    ]);
  });
});

test('details and sheets belong to the statement shown, and Return finds it as it was', async ({ portal, page }) => {
  await portal.open(ADDRESS.incomeStatement);
  await expect(page.getByText('Corporate')).toBeVisible();
  await searchButton(page).click();
  await line(page, 'Gross Revenue').click();
  // The outer line has to be opened before the inner one, whose button appears below it. Pressing
  // Enter checks the keyboard as well.
  for (const name of ['Services', 'Services – South'])
    await page.getByRole('button', { name, exact: true }).press('Enter');
  await page.getByText('Show Last Fullfiled').click();
  const account = line(page, 'Services – South, industry');
  // Kept as the reference: the footer, the list of postings and the sum of the months must all
  // arrive at this amount.
  const fulfilled = await account.getByRole('cell').nth(2).innerText();
  expect(await portal.barriers('main')).toEqual([]);

  const statement = await download(page);
  expect([statement.name, statement.lines().length, statement.lines()[0].length]).toEqual([
    'Corporate_DRE.xlsx',
    153,
    6,
  ]);

  // Changes the filter without a new search. The details opened next must still belong to the
  // statement on the screen, so their total has to equal the amount read before.
  await page.getByLabel('Currency').selectOption({ label: '€' });
  // Fails once, so the first click ends in an alert and the second click on the same line must
  // succeed.
  portal.disturb({ entity: 'IncomeStatementMonthService', status: 500, times: 1 });
  await account.getByRole('button').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await account.getByRole('button').click();
  await expect(page.getByRole('heading', { name: 'Displaying Services – South, industry' })).toBeFocused();
  const details = page.locator('line-details');
  await expect(rows(details)).toHaveCount(100);
  await expect(details.locator('tfoot tr')).toContainText(['Page Total', fulfilled]);

  await details.getByRole('button', { name: '2', exact: true }).click();
  await expect(details.getByText('101 to 200 of 2500')).toBeAttached();
  // The paging buttons are below a hundred rows, so after a change of page the view has to return
  // to the first row.
  await expect(rows(details).first()).toBeInViewport();

  const postings = await download(page, details.getByRole('button', { name: 'Download' }).last());
  // The 2502 lines are 2500 postings, the captions and a closing line whose last cell is the
  // total. The table on the screen holds just 100 of them.
  expect([postings.lines().length, postings.lines().at(-1)!.at(-1)]).toEqual([2502, fulfilled]);
  const months = await download(page, details.getByRole('button', { name: 'Download' }).first());
  // The first line is left out because it holds the captions. The amounts are added in cents, so
  // that rounding of decimals cannot upset the comparison.
  expect(
    months
      .lines()
      .slice(1)
      .reduce((sum, [, amount]) => sum + cents(amount), 0),
  ).toBe(cents(fulfilled));

  await page.getByRole('button', { name: 'Return' }).click();
  // The focus has to come back to the button that opened the details, or keyboard users would lose
  // their place in the tree.
  await expect(account.getByRole('button')).toBeFocused();
});

test('what cannot be searched or read says so', async ({ portal, page }) => {
  await portal.open(ADDRESS.incomeStatement);
  await expect(page.getByText('Corporate')).toBeVisible();
  // "Corporate" is already selected, and "Consolidated" may not be combined with another unit.
  // Backspace takes away the unit added last, which makes the selection valid again.
  await choose(page, 'bu', 'Consolidated');
  await expect(page.getByText('Select only the Unit "Consolidated"')).toBeVisible();
  await expect(searchButton(page)).toBeDisabled();
  await page.locator('input#bu').press('Backspace');
  await expect(searchButton(page)).toBeEnabled();
  await page.keyboard.press('Escape');

  // Announced before the search, because the text of Accounts breaks off in the middle and reading
  // it raises an error about JSON.
  portal.expectError(/JSON/);
  await answerWith(page, 'IncomeStatementService', [{ businessUnits: [{ Name: 'One', Accounts: '[{"acct' }] }]);
  await searchButton(page).click();
  await expect(page.getByRole('alert')).toBeVisible();
  // An answer that cannot be read must not pass for an empty one, which would tell the user that
  // there is no data.
  await expect(page.getByText('No records found')).toHaveCount(0);
  await answerWith(page, 'IncomeStatementService', [{ businessUnits: [{ Name: 'One', Accounts: '' }] }]);
  await searchButton(page).click();
  await expect(page.getByText('No records found')).toBeVisible();

  // One day before the limit. Tab leaves the field, so that the entered date is taken over and
  // checked.
  await page.getByLabel('Date From').fill('12/31/2017');
  await page.keyboard.press('Tab');
  await expect(page.getByText('Initial date must be greater than 01/01/2018')).toBeVisible();
  await expect(searchButton(page)).toBeDisabled();

  // Clear also empties the filters that were preset when the page opened, so the search is locked
  // until they are filled again.
  await page.locator('#searchDiv').getByText('Clear').click();
  await expect(page.getByLabel('Currency')).toHaveValue('');
  await expect(searchButton(page)).toBeDisabled();
});
