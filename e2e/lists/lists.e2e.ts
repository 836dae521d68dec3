/*
 * Drives the list and report screens from the search form through the table to the record and
 * back, and compares what the page shows with the requests that reached the backend. Reading
 * requests from the portal takes them out of its log, so the order of these reads matters: a later
 * check sees only what came after the last one. Where a test expects that nothing was sent, it
 * first waits until the page has settled. Some tests delay or break answers to show which rows
 * survive.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { userId } from '../../stand-in/firm';
import { hold } from '../helpers/answers';
import { expect, phone, tablet, test } from '../helpers/portal';
import { day, download, rows, search } from '../helpers/steps';
import { settled } from '../helpers/waiting';

const CERTIFICATIONS = ADDRESS.certifications;
const ORDERS = ADDRESS.salesOrders;
const AGING = ADDRESS.aging;
const STATUS = ADDRESS.ticketsStatus;
const RATINGS = ADDRESS.ratings;
const EXTERNAL_SYSTEMS = ADDRESS.externalSystems;

test.use(tablet);

/**
 * Sorting is a button inside the column heading. Looking there keeps it apart from other buttons
 * with the same words.
 */
const header = (page: Page, name: string) => page.getByRole('columnheader').getByRole('button', { name });

test('facets, order and pages work on all rows, and the file holds every row received', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(CERTIFICATIONS);
  await expect(page.getByText(/^1 to 1000 of \d+$/)).toBeVisible();
  await page
    .getByRole('group', { name: 'Seniority' })
    .getByLabel(/^Senior/)
    .check();
  await expect(page.getByText(/^Filtered \d+ of \d+$/)).toBeVisible();

  await header(page, 'Date').click();
  // Turns each date into text that sorts by time: '03/09/2026' becomes '20260309'. A cell without
  // slashes becomes 'today', which sorts after any digits, and an empty cell stays empty. In
  // descending order, today therefore comes first and rows without a date come last.
  const dates = await page.locator('tbody tr td:nth-child(8)').evaluateAll((cells) =>
    cells.map((cell) => {
      const text = cell.textContent!.trim();
      const [month, date, year] = text.split('/');
      return year ? `${year}${month}${date}` : text && 'today';
    }),
  );
  expect(dates).toEqual([...dates].sort().reverse());

  // The caption has two numbers, the filtered and the full count. From 'Filtered 12 of 345' this
  // takes 345, because the file must hold the rows that the facet hides as well.
  const total = Number((await page.getByText(/^Filtered/).textContent())!.match(/\d+/g)![1]);
  const sheet = await download(page);
  expect(sheet.name).toBe('certification_report.xlsx');
  const [captions, ...lines] = sheet.lines();
  expect(captions).toHaveLength(14);
  expect(lines).toHaveLength(total);
  // One request for the whole test: facet, order and download all worked on the rows already
  // received.
  expect(portal.requests('Certifications')).toHaveLength(1);
});

test('paging, sorting and the download repeat the search whose rows are shown', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ORDERS);
  // Kept as the yardstick: its filter, with twelve mentions of the period column, must come back
  // unchanged when the list is sorted.
  const first = await portal.nextRequest('SalesOrder');
  expect(first.query['$filter'].match(/C_Period_ID/g)).toHaveLength(12);
  await expect(rows(page).first()).toBeVisible();

  // The sales type is chosen but not searched for. Sorting must still send the old filter, or the
  // rows would change without a search.
  await page.getByLabel('Sales Type').click();
  await page.getByRole('option', { name: 'Renewal' }).click();
  await header(page, 'Invoiced Amount').click();
  const sorted = await portal.nextRequest('SalesOrder');
  expect(sorted.query).toMatchObject({ $filter: first.query['$filter'], $orderby: 'InvoicedAmt desc', $skip: '0' });

  // The form now differs from the rows shown, so the download is declined with a message until the
  // search is run.
  await page.getByRole('button', { name: 'Download' }).click();
  await expect(page.getByText('What is shown belongs to another search.')).toBeInViewport();
  await search(page);
  expect((await portal.nextRequest('SalesOrder')).query['$filter']).toContain('ZV_SalesType_ID eq 1000402');
  expect((await download(page)).name).toBe('sales_orders.csv');
  const file = await portal.nextRequest('SalesOrder');
  // The file is asked for with the filter of the search just made, and File_Type added at the end.
  // The order chosen before that search is kept too, and $top is raised to 1000000 so that the
  // file isn't cut to one page.
  expect(file.query['$filter']).toMatch(/ and ZV_SalesType_ID eq 1000402 and File_Type eq 'XLS'$/);
  expect(file.query).toMatchObject({ $top: '1000000', $skip: '0', $orderby: 'InvoicedAmt desc' });

  await rows(page).first().click();
  await expect(page.getByText(/^Displaying SO-\d+$/)).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(rows(page).first()).toBeVisible();
  // Coming back from a record must show the rows that were already there. Without waiting here, a
  // request that is still on its way would go unnoticed.
  await settled(portal);
  expect(portal.requests('SalesOrder')).toEqual([]);
});

test('a search that is refused or fails leaves the rows in place', async ({ portal, page }) => {
  await portal.signIn('carla');
  await portal.open(AGING);
  await search(page);
  await expect(page.getByText('Contract is Required.')).toBeVisible();
  await expect(page.getByText('This field is required.')).toBeVisible();

  await page.getByLabel('Customer').selectOption('Application support 8x5');
  await page.getByLabel('Created (from)').fill('1 Mar 2026');
  await search(page);
  // Given as a list of one, the text also checks that there is exactly one alert, so the messages
  // of the earlier search are gone.
  await expect(page.getByRole('alert')).toHaveText(['Invalid value.']);
  await page.getByLabel('Created (from)').fill(day(90));
  await page.getByLabel('Created (to)').fill(day(0));
  // The click takes as long as a real one. Meanwhile the message disappears, and that must not move the button away.
  await page.getByRole('button', { name: 'Search', exact: true }).click({ delay: 150 });
  await portal.nextRequest('ReportAgingService');
  await expect(rows(page).first()).toBeVisible();
  // The number of rows for the last 90 days. The steps below use it to tell whether the table
  // still shows that search.
  const shown = await rows(page).count();
  expect(await portal.barriers()).toEqual([]);

  // From 181 days ago until today is one day more than the 180 allowed. The form itself must stop
  // this, so no request may follow.
  await page.getByLabel('Created (from)').fill(day(181));
  await search(page);
  await expect(page.getByText('Period between dates should not exceed 180 days.')).toBeVisible();
  await settled(portal);
  expect(portal.requests('ReportAgingService')).toEqual([]);

  portal.disturb({ entity: 'ReportAgingService', status: 500, times: 1 });
  await page.getByLabel('Created (from)').fill(day(10));
  await search(page);
  await expect(page.getByRole('alert')).toContainText('The server is disturbed.');
  await expect(rows(page)).toHaveCount(shown);
  // The same ten days now succeed and give another number of rows. That proves the count after the
  // failure belonged to the old search.
  await search(page);
  await expect(rows(page)).not.toHaveCount(shown);

  // The report can take minutes. Who has mistyped a date doesn't wait for it.
  const release = await hold(page, '**/ReportAgingService?*');
  await search(page);
  await expect.poll(() => release.count).toBe(1);
  // A second search while the first, for ten days, is still waiting. Both are let go together, and
  // the rows must be those of the later one, 90 days, which is the count noted above.
  await page.getByLabel('Created (from)').fill(day(90));
  await search(page);
  await expect.poll(() => release.count).toBe(2);
  release();
  await expect(rows(page)).toHaveCount(shown);
});

test('a ticket opened from a report leads back to the same search', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(STATUS);
  await page.getByLabel('Changed (from)').fill(day(5));
  await page.getByLabel('Changed (to)').fill(day(0));
  await page.getByLabel('Delivery Manager/Leader').selectOption('Helena Castañeda Ruiz');
  await expect(page.getByLabel('Customer', { exact: true })).toBeDisabled();
  await page.getByLabel('Consultant').selectOption('Nuno Figueiredo');
  await search(page);
  const asked = await portal.nextRequest('ReportAgingService');
  await page.getByRole('searchbox').fill('80');
  // A locator is looked up anew each time it's used. After the way back it finds the same row only
  // if the search text '80' has been restored as well.
  const opened = rows(page).last();
  await opened.getByRole('cell').nth(1).click();
  await expect(page).toHaveURL(new RegExp(`${ADDRESS.ticketDisplay}$`));

  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(new RegExp(`${STATUS}$`));
  // The whole query has to be equal, so each field of the form must have been restored before the
  // report is asked for again.
  expect((await portal.nextRequest('ReportAgingService')).query).toEqual(asked.query);
  await expect(page.getByLabel('Consultant')).toHaveValue('S202');
  await expect(opened).toBeFocused();
  await expect(opened).toBeInViewport();
  await expect(page.getByRole('searchbox')).toHaveValue('80');

  // The search is stored for the way back from the ticket. Another report must not use it.
  await rows(page).first().click();
  await portal.open(RATINGS);
  // Nothing but the default $top: no filter of the ticket report has slipped into this one.
  expect((await portal.nextRequest('SupportRatingReport')).query).toEqual({ $top: '10' });
});

test("a late answer doesn't replace the list of a later choice", async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(STATUS);
  const manager = page.getByLabel('Delivery Manager/Leader');
  await expect(manager).toBeEnabled();
  // Only the list of Helena's employees is held, since the pattern contains her user id. The list
  // for the second choice passes at once and so overtakes it.
  const release = await hold(page, new RegExp(`/EmployeeList\\?.*${userId('helena')}`));
  await manager.selectOption('Helena Castañeda Ruiz');
  await expect.poll(() => release.count).toBe(1);
  // Empties the log, so that the next EmployeeList found there belongs to the second choice and
  // not to the opening of the screen.
  portal.requests();
  await manager.selectOption('Delivery Management');
  await portal.nextRequest('EmployeeList');
  release();
  await settled(portal);
  // The later choice has no consultants to offer. If the late answer were used, Helena's would
  // appear beside 'Select'.
  await expect(page.getByLabel('Consultant').getByRole('option')).toHaveText(['Select']);
});

test('records are changed, and deleted as far as the backend allows', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(EXTERNAL_SYSTEMS);
  expect((await portal.nextRequest('ExternalSystems')).query).toEqual({
    $top: '100',
    $skip: '0',
    $count: 'true',
    $filter: 'AD_Client_ID ne 0',
    $orderby: 'Name asc',
  });
  // Page 3 with 100 rows a page skips (3 - 1) * 100 = 200 rows.
  await page.getByRole('button', { name: '3', exact: true }).click();
  expect((await portal.nextRequest('ExternalSystems')).query).toMatchObject({ $top: '100', $skip: '200' });
  await header(page, 'Code').click();
  // A new order starts again at the first page, so $skip falls from 200 to 0.
  expect((await portal.nextRequest('ExternalSystems')).query).toMatchObject({ $orderby: 'Value desc', $skip: '0' });
  // The first click sorted the codes downwards. Clicking again turns them round, so that low codes
  // such as EXT-0003 are on the first page.
  await header(page, 'Code').click();

  await page.getByRole('cell', { name: 'EXT-0003' }).click();
  const name = page.getByLabel('Name');
  // Cancel has to bring this value back into the field, although an empty name was refused in
  // between.
  const before = await name.inputValue();
  await name.fill('');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('This field is required.')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(name).toHaveValue(before);
  // A curly apostrophe, an ampersand and double quotes must come back from saving as they were
  // typed, without being escaped or cut.
  await name.fill('Driver’s app & "more"');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('cell', { name: 'Driver’s app & "more"' })).toBeVisible();

  // The backend refuses to delete EXT-0010, because it is still in use.
  for (const code of ['EXT-0008', 'EXT-0010'])
    await page.getByRole('row', { name: code }).getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('dialog')).toContainText('EXT-0008, EXT-0010');
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByRole('alert')).toContainText('still calls the interface');
  // One refusal doesn't undo the other deletion: EXT-0008 is gone while EXT-0010 stays.
  await expect(page.getByRole('cell', { name: 'EXT-0008' })).toBeHidden();
  // So the user can see which one is left.
  await expect(page.getByRole('row', { name: 'EXT-0010' }).getByRole('checkbox')).toBeChecked();
  await expect(page.getByRole('button', { name: 'Delete' })).toBeEnabled();
});

test.describe('on a phone', () => {
  // The user agent comes after the spread, so it replaces one that the phone settings may bring.
  test.use({ ...phone, userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Mobile/15E148' });

  test('a list fits the window and can be used by everybody', async ({ portal, page }) => {
    await portal.signIn('carla');
    await portal.open(RATINGS);
    expect((await portal.nextRequest('SupportRatingReport')).query).toEqual({ $top: '10' });
    await expect(rows(page)).toHaveCount(10);
    await page.getByRole('button', { name: 'Filter', exact: true }).click();
    // The document may not be wider than 390 px, even with the filter open. Otherwise the whole
    // page would scroll sideways.
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBeLessThanOrEqual(390);
    expect(await portal.barriers()).toEqual([]);
  });

  test('what a search says and finds comes into view', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(STATUS);
    const number = page.getByLabel('Ticket Customer No.');
    // Three outcomes of one form follow: a number that finds nothing, an empty one that is
    // refused, and one that finds rows. Each has to scroll its own result into view.
    await number.fill('none');
    await search(page);
    await expect(page.getByText('No records found for the selected filters.')).toBeInViewport();
    await number.fill('');
    await search(page);
    await expect(page.getByText('This field is required.')).toBeInViewport();
    await number.fill('8000000');
    await search(page);
    await expect(rows(page).first()).toBeInViewport();
  });
});
