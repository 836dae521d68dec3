/*
 * Checks the report screens through their filters, tables and downloads, by comparing the queries
 * that reach the backend with what the page shows. Several tests keep the query of a first search
 * and expect the same one after opening a ticket and coming back. Taking a recorded request with
 * nextRequest matters to the later checks that nothing more was sent, and settled is awaited
 * before such a check so that a late request can't slip past it. Answers are replaced where a
 * figure must be known exactly.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith, hold } from '../helpers/answers';
import { expect, phone, test } from '../helpers/portal';
import { button, day, download, openPanel, rows, search } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { enterDays } from './steps';

const HELENA = 'Helena Castañeda Ruiz';

test('QAT tickets of 180 days at most, and the way back from one', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.qat);
  await page.getByLabel('Delivery Manager/Leader').selectOption(HELENA);
  // From 01/01/2023 to 06/30/2023 is exactly 180 days, the longest period that is accepted. Moving
  // the end to 07/01/2023 makes it 181.
  await page.getByLabel('Created (from)').fill('01/01/2023');
  await page.getByLabel('Created (to)').fill('06/30/2023');
  await search(page);
  const { query } = await portal.nextRequest('ReportAgingService');
  await expect(rows(page).first()).toBeVisible();

  await page.getByLabel('Created (to)').fill('07/01/2023');
  await search(page);
  await expect(page.getByText('Period between dates should not exceed 180 days.')).toBeVisible();
  await settled(portal);
  expect(portal.requests('ReportAgingService')).toEqual([]);

  // The rows of the accepted search are still there after the refused one. Back must therefore
  // repeat the accepted query and bring back 06/30/2023, not the refused date.
  await rows(page).first().click();
  await page.getByRole('button', { name: 'Back' }).click();
  expect((await portal.nextRequest('ReportAgingService')).query).toEqual(query);
  await expect(page.getByLabel('Delivery Manager/Leader').locator('option:checked')).toHaveText(HELENA);
  await expect(page.getByLabel('Created (to)')).toHaveValue('06/30/2023');
  await search(page);
  expect((await portal.nextRequest('ReportAgingService')).query).toEqual(query);
});

test('hours and costs over a range of periods, with numbers in their sheets', async ({ portal, page }) => {
  // Searches from the first to the second period of last year, a year in which both exist whatever
  // today's date is. The year is chosen before the period on each side, and the delivery manager
  // last.
  const searchRange = async () => {
    for (const [side, index] of [
      ['From', 1],
      ['To', 2],
    ] as const) {
      await page.getByLabel(`Year (${side})`).selectOption(String(new Date().getFullYear() - 1));
      await page.getByLabel(`Period (${side})`).selectOption({ index });
    }
    await page.getByLabel('Delivery Manager/Leader').selectOption(HELENA);
    await search(page);
    await expect(rows(page).first()).toBeVisible();
  };
  await portal.signIn('helena');
  await portal.open(ADDRESS.notesAudit);
  await search(page);
  // One message for each end of the range, as nothing has been chosen yet.
  await expect(page.getByText('Period is required.')).toHaveCount(2);
  await searchRange();
  await expect(page.getByRole('columnheader')).toHaveCount(15);
  // The sheet has 20 columns against 15 on the page. The manager's ID is compared as a number, so
  // a cell holding the text 1000203 would fail.
  const [captions, first] = (await download(page)).lines();
  expect(captions).toHaveLength(20);
  expect([first[7], first[9]]).toEqual([1000203, '168.00']);

  await portal.open(ADDRESS.costBilled);
  await expect(page.getByRole('heading', { name: 'Cost and billing by manager' })).toBeVisible();
  await searchRange();
  // The year part is left open as it depends on today, while the endings 01 and 02 follow from the
  // two periods picked in searchRange.
  expect((await portal.nextRequest('CostBilled')).query['$filter']).toMatch(
    /^sum eq false and cPeriodIDFrom eq \d+01 and cPeriodIDTo eq \d+02 and zvxDeliveryManagerID eq 1000203$/,
  );
  await expect(page.getByRole('group', { name: 'Period' }).locator('label')).toHaveText([/Jan/, /Feb/]);
  const costs = await download(page);
  expect(costs.name).toBe('cost_billed_dm_report.xlsx');
  // From the sixth column on there must be exactly two cells, both real numbers. Amounts written
  // as text would fail here.
  expect(costs.lines()[1].slice(5)).toEqual([expect.any(Number), expect.any(Number)]);
});

test('the metric of a ticket', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(ADDRESS.metricCalculator);
  const entry = page.getByLabel('Input 2');
  // The quote has to be doubled inside the filter's quoted text, so 4'7 is sent as '4''7'.
  // Otherwise it would end the text early. The decimal comma is sent as a point: 12,5 becomes
  // 12.5.
  await page.getByLabel('Input 1').fill("4'7");
  await entry.fill('12,5');
  await entry.press('Enter');
  expect((await portal.nextRequest('MetricColaborator')).query['$filter']).toBe(
    "Usuario eq 1000202 and Num_Chamado eq '4''7' and Entrada eq '12.5'",
  );
  await expect(page.getByText('There is no such ticket.')).toBeVisible();

  await answerWith(page, 'MetricColaborator', [{ Tipo_Mensagem_Retorno: 'Sucesso', Saida: 1234.5 }]);
  await entry.press('Enter');
  await expect(page.getByText('Exit: 1,234.50 Hours')).toBeVisible();

  // Removes the routes set on the page, so the replaced answer no longer applies. After the entry
  // with a point is cancelled, the field is empty, the earlier result is gone and no request has
  // been sent.
  await page.unrouteAll();
  await entry.fill('12.5');
  await entry.press('Enter');
  await button(page, 'Cancel').click();
  await expect(entry).toHaveValue('');
  await expect(page.getByText('Invalid input format (Ex. 1,23)')).toBeVisible();
  await expect(page.getByText('Exit:')).toBeHidden();
  await settled(portal);
  expect(portal.requests('MetricColaborator')).toEqual([]);
});

test('the consolidated report waits for its texts, and its PDF is named after the client on show', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.consolidatedTickets);
  await enterDays(page, 120);
  await expect(button(page, 'Search')).toBeDisabled();
  await page.locator('select#select-client').selectOption('Aurora Foods & Co.');
  // Holds back the texts while the tickets are requested. Taking the ticket request before the
  // release shows that it doesn't wait for the texts, and the report is looked for once both can
  // arrive.
  const release = await hold(page, '**/ZVX_ConsolidatedReport?*');
  await search(page);
  await portal.nextRequest('ConsolidatedTicketsReportService');
  release();
  await expect(page.getByText('the support given to Aurora Foods & Co. from')).toBeVisible();
  await expect(page.getByRole('row', { name: /First reaction time \d\d:\d\d:\d\d/ })).toBeVisible();

  // Another client is picked without a new search. The PDF must still carry the name of Aurora
  // Foods & Co., whose report is on the page.
  await page.locator('select#select-client').selectOption({ index: 2 });
  const { name, bytes } = await download(page);
  expect(name).toMatch(/^Aurora Foods & Co\. .+ consolidated_report\.pdf$/);
  // Latin-1 turns each byte into one character, so the binary file can be searched for a heading
  // as if it were text.
  expect(bytes.toString('latin1')).toContain('Average hours by priority');
});

test('the press of Search that ends the entry of the last date counts', async ({ portal, page }) => {
  await portal.signIn('carla');
  await portal.open(ADDRESS.consolidatedTickets);
  await settled(portal);
  // Types 90 days ago into the first field and today into the second. The last field is
  // deliberately not left, so its entry is still open when Search is pressed.
  for (const ago of [90, 0]) {
    await page
      .getByPlaceholder('Choose date')
      .nth(ago ? 0 : 1)
      .click();
    await page.keyboard.type(day(ago));
  }
  // Presses at the button's coordinates because a locator's click would first wait for the button
  // to be enabled, and would hide the case under test. Pressing the mouse takes the focus from the
  // date, and the 100 ms before its release give the page time to react. The press must still
  // count as a click.
  const { x, y, width, height } = (await button(page, 'Search').boundingBox())!;
  await page.mouse.click(x + width / 2, y + height / 2, { delay: 100 });
  await portal.nextRequest('ConsolidatedTicketsReportService');
});

test('a customer needs no choice of client, and gets the report also without its texts', async ({ portal, page }) => {
  await portal.signIn('carla');
  await portal.open(ADDRESS.consolidatedTickets);
  await portal.nextRequest('ClientsBrisvaleService');
  await button(page, 'Clear').click();
  await enterDays(page, 120);
  // The texts fail once. The customer gets an alert, but the report and its download have to
  // appear all the same.
  portal.disturb({ entity: 'ZVX_ConsolidatedReport', status: 500, times: 1 });
  await search(page);
  await expect(page.locator('tes-alert').getByRole('alert')).toBeVisible();
  await expect(button(page, 'Download')).toBeVisible();
  await expect(page.locator('select#select-client')).toHaveCount(0);

  await answerWith(page, 'ConsolidatedTicketsReportService', []);
  await search(page);
  await expect(page.getByText('No records found for the given filter.')).toBeVisible();
  await expect(button(page, 'Download')).toBeHidden();
});

// Runs the same check on both addresses. The route is part of the title, which keeps the two test
// names distinct.
for (const route of [ADDRESS.brisvaleRatings, ADDRESS.brisvaleKpis]) {
  test(`choosing another type clears the categories on ${route}`, async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(route);
    await portal.nextRequest('SupportRatingReportBrisvale');
    await expect(rows(page).first()).toBeVisible();
    await openPanel(page);
    await expect(page.getByLabel('Created (to)')).not.toHaveValue('');
    await page.getByLabel('Ticket Type').selectOption('Incidente');
    await page.getByLabel('Category (1)').selectOption('Finance');
    await page.getByLabel('Category (2)').selectOption('Invoices');
    // Changing the type has to drop Finance and Invoices. The pattern below ends right after the
    // type, so a category condition left at the end of the filter would fail it.
    await page.getByLabel('Ticket Type').selectOption('Ticket');
    await search(page);
    const { query, refused } = await portal.nextRequest('SupportRatingReportBrisvale');
    expect(query['$filter']).toMatch(/Z and Filter_Type eq ZT01$/);
    expect(refused).toBeFalsy();
  });
}

test('the summary of Brisvale ratings comes from the counts', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.brisvaleRatings);
  await portal.nextRequest('SupportRatingReportBrisvale');
  await openPanel(page);
  await page.getByLabel('Created (from)').fill(day(360));
  await page.getByLabel('Ticket Type').selectOption('Incidente');
  await page.getByLabel('Category (1)').selectOption('Finance');
  await search(page);
  const first = await portal.nextRequest('SupportRatingReportBrisvale');
  await expect(page.getByText('The download also has tickets with other categories')).toBeVisible();

  // Opening a ticket and going back must repeat the query and also refill the panel, including the
  // second category field, which depends on the first being chosen.
  await rows(page).first().click();
  await page.getByRole('button', { name: 'Back' }).click();
  expect((await portal.nextRequest('SupportRatingReportBrisvale')).query).toEqual(first.query);
  await openPanel(page);
  await expect(page.getByLabel('Created (from)')).toHaveValue(day(360));
  await expect(page.getByLabel('Category (1)').locator('option:checked')).toHaveText('Finance');
  await expect(page.getByLabel('Category (2)')).toBeVisible();

  await page.getByLabel('Maximum Results').selectOption('500');
  await search(page);
  // Raising the maximum may change $top and nothing else in the query.
  expect((await portal.nextRequest('SupportRatingReportBrisvale')).query).toEqual({ ...first.query, $top: '500' });

  await page.locator('select#select-status').selectOption('Not Rated');
  await expect(page.getByLabel('Grade (from)')).toBeDisabled();
  await button(page, 'Clear').click();
  await expect(page.getByLabel('Grade (from)')).toBeEnabled();

  // The average counts rated tickets only: (4 × 5 + 1 × 4) / 5 = 4.8. Including the 5 unrated ones
  // would give 2.4, and using the single listed item would give 1. The share in the tooltip has
  // the same base, 4 of 5 or 80.0%, not 4 of 10.
  const counts = { Rating5: 4, Rating4: 1, Rating3: 0, Rating2: 0, Rating1: 0, Rating0: 5 };
  await answerWith(page, 'SupportRatingReportBrisvale', [{ ...counts, Total_Records: 10, Itens: [{ Rating: 1 }] }]);
  await search(page);
  await expect(page.getByText('Average : 4.8')).toBeVisible();
  await page.locator('rating-summary').getByRole('progressbar').first().hover();
  await expect(page.getByRole('tooltip')).toHaveText('Great: 4 - 80.0%');
});

test.describe('on a phone', () => {
  // The user agent stands after the spread, so it replaces one that the phone settings might
  // bring.
  test.use({ ...phone, userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Mobile/15E148' });

  test('the ten ratings that are requested are not taken for all of them', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(ADDRESS.brisvaleRatings);
    expect((await portal.nextRequest('SupportRatingReportBrisvale')).query['$top']).toBe('10');
    // The total must be something other than 10. The lookahead includes the end of the text, so "1
    // to 10 of 100" passes and "1 to 10 of 10" does not.
    await expect(page.getByText(/^1 to 10 of (?!10$)/)).toBeVisible();
    await openPanel(page);
    await expect(page.getByLabel('Maximum Results').locator('option:checked')).toHaveText('10');
  });
});

test('each tile of the KPI board fills or fails by itself, and a refused search sends nothing', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  // Set up before the page opens, as the board sends its requests on opening. Two tiles fail once
  // and a third is held: the others fill 10 rows meanwhile, and the held one adds 3 after its
  // release.
  portal.disturb({ entity: 'SupportRatingReportBrisvale', errors: 'No ratings today.', times: 1 });
  portal.disturb({ entity: 'DashChamadosCliService', errors: 'No clients today.', times: 1 });
  const release = await hold(page, '**/DashTicketDevService?*');
  await portal.open(ADDRESS.brisvaleKpis);
  await expect(rows(page)).toHaveCount(10);
  await expect(page.getByText('No ratings today.')).toBeVisible();
  await expect(page.getByText('No clients today.')).toBeVisible();
  release();
  await expect(rows(page)).toHaveCount(13);
  await expect(page.locator('.kpis tes-loading')).toHaveCount(0);

  portal.requests();
  await openPanel(page);
  // A negative number of days lies in the future, so this start is five days from now and the
  // search is refused.
  await page.getByLabel('Created (from)').fill(day(-5));
  await search(page);
  await expect(page.locator('.field-error')).toBeVisible();
  await button(page, 'Clear').click();
  await search(page);
  expect((await portal.nextRequest('SupportRatingReportBrisvale')).query['$top']).toBe('100');
  await expect(page.getByText('Ticket numbers by client')).toBeVisible();
  // The record was emptied before the refused search. A single request here belongs to the search
  // after Clear, which shows that the refused one sent nothing.
  expect(portal.requests('DashChamadosCliService')).toHaveLength(1);
});
