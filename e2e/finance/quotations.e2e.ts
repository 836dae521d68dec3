/*
 * Checks the list of quotations in its two forms. On a desktop all rows are loaded at once, and
 * facets and search box work on them without a request. On a tablet each page and each change of
 * order is a new search in the backend. The recorded queries show which of the two has happened.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith } from '../helpers/answers';
import { expect, tablet, test } from '../helpers/portal';
import { button, download, openPanel, rows } from '../helpers/steps';

const quotation = (SalesRep_Name: string, ZV_BusinessUnit_Name: string, ZV_Quoteamt: number) => ({
  SalesRep_Name,
  ZV_BusinessUnit_Name,
  ZV_SalesType_Name: 'New',
  ZV_Quoteamt,
});
const Quotations = [quotation('Ana', 'North', 1234.5), quotation('Bruno', 'North', 20), quotation('Caio', 'South', 30)];

test('quotations on a desktop: facets add up, the search box takes a pattern, and no heading sorts', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  const searches = await answerWith(page, 'QuotationReportService', [{ Quotations, Count: 3 }]);
  await portal.open(ADDRESS.quotations);
  await expect(rows(page)).toHaveCount(3);
  await expect(page.getByRole('columnheader').getByRole('button')).toHaveCount(0);

  const facets = page.locator('tes-quick-filter');
  await expect(facets).toBeHidden();
  await page.getByRole('button', { name: 'Quick Filter' }).click();
  // Values of one facet widen the result, while different facets narrow it: Ana or Caio gives two
  // rows, and adding South leaves Caio.
  for (const value of [/^Ana/, /^Caio/]) await facets.getByLabel(value).check();
  await expect(rows(page)).toHaveText([/Ana/, /Caio/]);
  await facets.getByLabel(/^South/).check();
  await expect(rows(page)).toHaveText([/Caio/]);

  // The bar separates alternatives. "uno nor" runs from Bruno's name into North in the next
  // column, and "1,234" finds Ana's amount as it is displayed.
  await page.locator('#table-search-input').fill('uno nor|1,234');
  await openPanel(page);
  await expect(page.getByText('12 items selected')).toBeVisible();
  await button(page, 'Search').click();
  // Ana and Bruno belong to North, so the new search has dropped the South facet but kept the
  // text.
  await expect(rows(page)).toHaveText([/Ana/, /Bruno/]);
  // One search on opening and one by the button; facets and text added none.
  expect(searches).toHaveLength(2);

  expect((await download(page)).name).toBe('quotations.csv');
  const { $filter } = (await portal.nextRequest('QuotationDownloadService')).query;
  expect($filter).toMatch(/^(C_Period_ID eq '\d+' and )+FileType eq 'XLS' and .* Top eq 1000000 and Skip eq 1$/);

  // The next visit starts without the facets and the search text that were chosen here.
  await page.reload();
  await expect(rows(page)).toHaveCount(3);
  await expect(facets).toBeHidden();
});

test.describe('on a tablet', () => {
  test.use(tablet);

  test('quotations come by the hundred, and the backend sorts them', async ({ portal, page }) => {
    await portal.signIn('helena');
    // Has to be stored before the screen opens, since the first search already asks for pages of
    // 100.
    await page.evaluate(() => localStorage.setItem('UserDeviceType', 'T'));
    const searches = await answerWith(page, 'QuotationReportService', [{ Quotations, Count: 250 }]);
    await portal.open(ADDRESS.quotations);
    await button(page, '2').click();
    await expect(page.getByText('101 to 200 of 250')).toBeVisible();
    await page.getByRole('columnheader').getByRole('button', { name: 'Final Investment' }).click();
    await expect(page.getByText('1 to 100 of 250')).toBeVisible();
    // Skip carries the number of the page, starting at 1, and not a count of rows. Sorting goes
    // back to page 1.
    expect(searches.map((query) => query.split('SortField eq ')[1])).toEqual([
      "'DatePromised' and SortDir eq 'desc' and Top eq 100 and Skip eq 1",
      "'DatePromised' and SortDir eq 'desc' and Top eq 100 and Skip eq 2",
      "'ZV_Quoteamt' and SortDir eq 'desc' and Top eq 100 and Skip eq 1",
    ]);
  });
});
