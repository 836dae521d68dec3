/*
 * Tests the reports on hours: the project balance, time tracking, the apportionment of a period
 * and the payments to third partners. The tests follow a search from the panel to the filter that
 * is sent, and on to the rows, the pages and the name of the downloaded file. Two of them also
 * insert a period and check which one the request carries. Where a filter is compared, the request
 * has to be taken in the order in which it was sent.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, tablet, test } from '../helpers/portal';
import { choose, download, rows } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { button, filterOf, periods } from './steps';

const [current, , older] = periods;

test('the project balance marks its lines, and keeps the text that its page is searched for', async ({
  portal,
  page,
}) => {
  await portal.signIn('renata');
  await portal.open(ADDRESS.projectBalance);
  await page.locator('#project').pressSequentially('"north port"');
  const offered = page.getByRole('listbox').getByRole('option');
  await expect(offered.first()).toBeVisible();
  // Counts the offers that lack these words. The wait for a first offer comes before, because an
  // empty list would pass as well.
  await expect(offered.filter({ hasNotText: 'North Port' })).toHaveCount(0);
  await page.locator('#project').clear();
  await page.locator('#status').selectOption({ label: 'Active' });
  // The request may come a moment after the selection. Until there is one, pop gives undefined and
  // the check is tried again.
  await expect
    .poll(() => portal.requests('FilterCollaboratorService').pop()?.query['$filter'])
    .toBe('Filter_Status eq 1');
  await button(page, 'Clear').click();
  await button(page, 'Search').click();
  await expect(page.getByText('1 to 1000 of 2500')).toBeVisible();
  await expect(page.getByRole('columnheader').getByRole('button')).toHaveCount(0);

  // The pattern is anchored to a text that begins with red, while the row on the screen begins
  // with a sentence about the consultant. So the search looks at a text of its own and not just at
  // the visible one.
  await page.getByRole('searchbox').fill('^red 52500 1 ');
  await expect(rows(page)).toHaveText([/^\s*The consultant doesn't have hours to appoint.*-3,50/s]);
  await button(page, 'Search').click();
  expect((await download(page)).name).toBe('Saldo_Projetos.xlsx');
  // The report has been searched for again, and the words in the search box still cut it down to
  // one row.
  await expect(rows(page)).toHaveCount(1);
  await button(page, 'Clear').click();
  await expect(page.getByRole('searchbox').or(rows(page))).toHaveCount(0);
});

test('time tracking shows its totals whatever its page is searched for', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.timeTracking);
  await expect(page.getByText('This page can take up to 5 minutes to load.')).toBeVisible();
  expect(await filterOf(portal, 'ProjectService')).toBe("Filter_Manager eq 'helena'");
  await expect(page.locator('#select-project-manager')).toBeDisabled();
  await button(page, 'Search').click();
  const totals = page.locator('dl[summary]');
  await expect(totals).toHaveText(/^Total appointments on page\s*[\d.]+Hours\s*Total\s*[\d.]+Hours\s*$/);
  // Read after the pattern above has matched, so that the totals are there before they serve as
  // the comparison.
  const before = await totals.textContent();
  // The search box doesn't look at the costs, so it finds nothing here.
  await page.getByRole('searchbox').fill('\\d,50');
  await expect(page.getByText(/No data found/)).toBeVisible();
  await button(page, 'Clear').click();
  await expect(totals).toHaveText(before!);
  expect((await download(page)).name).toBe('Relatório_Apontamentos.xlsx');
});

test.describe('on a tablet', () => {
  test.use(tablet);

  test('the balance sorts on the backend, until the window is resized', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(ADDRESS.projectBalance);
    await button(page, 'Search').click();
    // Takes the request of the unsorted search, so that filterOf in the loop gets the sorted ones.
    await portal.nextRequest('BalanceReportService');
    // The first click on Status sorts downwards, the second upwards. Both ask for the first page,
    // skip eq 1.
    for (const order of ['desc', 'asc']) {
      await button(page, 'Status').click();
      expect(await filterOf(portal, 'BalanceReportService')).toMatch(
        new RegExp(
          `^Filter_Manager eq 'helena'.*SortField eq 'status' and SortDir eq '${order}' and top eq 100 and skip eq 1$`,
        ),
      );
    }
    await page.setViewportSize({ width: 1024, height: 768 });
    await expect(button(page, 'Status')).toHaveCount(0);
  });
});

test('a period is apportioned and listed from its first page', async ({ portal, page }) => {
  const turnTo = (number: string) => page.locator('tes-pagination').getByText(number, { exact: true }).click();
  await portal.signIn('renata');
  await portal.open(ADDRESS.apportionment);
  await choose(page, 'select-period', String(older.name));
  await button(page, 'Search').click();
  await turnTo('3');
  // With 200 lines a page, the third page begins at 2 × 200 + 1 = 401 and ends at 600.
  await expect(page.getByText(/^401 to 600 of/)).toBeVisible();
  expect((await download(page)).name).toBe('Rateio.xlsx');
  await button(page, 'Insert new period').click();
  await button(page, 'Save').click();
  await expect(page.getByText('This field is required.')).toBeVisible();
  await choose(page, 'select-period', String(current.name));
  portal.requests();
  await button(page, 'Save').click();
  expect((await portal.nextRequest('ApportionmentPeriodService')).body).toEqual({ Period: current.id });
  // The list stood on page 3 before. For the new period it has to start again with Skip eq 1.
  expect(await filterOf(portal, 'ApportionmentService')).toBe(`PeriodId eq ${current.id} and Top eq 200 and Skip eq 1`);
  await expect(rows(page)).toHaveCount(200);
  await expect(page.getByText('The period was apportioned.')).toBeVisible();

  await button(page, 'Clear').click();
  // Clear has emptied the panel, but the pages still belong to the last search, so the filter
  // keeps its period. A download is refused in this state, because the panel and the rows no
  // longer match.
  await turnTo('2');
  expect(await filterOf(portal, 'ApportionmentService')).toBe(`PeriodId eq ${current.id} and Top eq 200 and Skip eq 2`);
  await button(page, 'Download').click();
  await expect(page.getByText('What is shown belongs to another search.')).toBeVisible();
  await settled(portal);
  expect(portal.requests('ApportionmentDownloadService')).toEqual([]);
});

test('the form for a payment to third partners opens with the chosen period', async ({ portal, page }) => {
  await portal.signIn('renata');
  await portal.open(ADDRESS.thirdPartnerPayment);
  await choose(page, 'select-period', String(current.name));
  await button(page, 'Search').click();
  await expect(page.getByText('No records found for the selected filters.')).toBeVisible();
  await button(page, 'Insert new Payment.').click();
  portal.disturb({ entity: 'ThirdPartnerPaymentService', method: 'POST', errors: 'Not now.', times: 1 });
  await button(page, 'Save').click();
  await expect(page.getByText('Not now.')).toBeVisible();
  await button(page, 'Back').click();
  await expect(page.getByText('Not now.')).toBeHidden();
  await button(page, 'Insert new Payment.').click();
  portal.requests();
  // No period is picked in the form itself: it comes from the panel, and the body shows that it
  // was taken over.
  await button(page, 'Save').click();
  expect((await portal.nextRequest('ThirdPartnerPaymentService')).body).toEqual({ PeriodId: current.id });
  await expect(
    rows(page)
      .filter({ hasText: /\d,5\s*R\$/ })
      .first(),
  ).toBeVisible();
  expect((await download(page)).name).toBe('Pagamento_Terceiros.xlsx');
  await button(page, 'Insert new Payment.').click();
  await button(page, 'Back').click();
  await expect(button(page, 'Search')).toBeEnabled();
  await expect(rows(page)).toHaveCount(0);
});
