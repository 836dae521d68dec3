/*
 * Drives the connection history, the web store monitor and the capacity screen in a browser
 * against a portal whose backend records the requests it gets. Each test signs in, opens an
 * address, works the filters and then checks both what is on screen and what was asked of the
 * backend. Answers are held back, replaced or made to fail at chosen moments, so the order of
 * those calls matters: a hold or a disturbance has to be in place before the click that triggers
 * the request.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { answerWith, hold } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { button, openPanel, rows, search } from '../helpers/steps';
import { settled } from '../helpers/waiting';

/**
 * Opens the field with this label and clicks the first option that matches. A plain string matches
 * part of a name, so patterns starting with ^ are used where a name could occur inside another.
 * The list is not closed here: callers press Escape where it would stay open over the next field.
 */
async function choose(page: Page, field: string, name: string | RegExp) {
  await page.getByLabel(field).first().click();
  await page.getByRole('listbox').getByRole('option', { name }).first().click();
}

test('connections: a marker for each user, a row for each position, and the people of the last manager chosen', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.connectionHistory);
  await expect(page.locator('.pin').first()).toBeVisible();
  await openPanel(page);

  // Holds back the people of the first manager alone, so that their answer can be made to arrive
  // after the choice of the second one.
  const release = await hold(page, '**/FilterCollaborator?*1000203');
  await choose(page, 'Manager', /^Helena Castañeda Ruiz/);
  await choose(page, 'Manager', /^Tiago/);
  await expect
    .poll(() => portal.backend.requests.some(({ query }) => query['$filter']?.endsWith('Manager eq 1000205')))
    .toBe(true);
  // Released once the request for the second manager is on record. The late answer for the first
  // must not replace the second's people, so the list below holds a single name besides Select.
  release();
  await settled(portal);
  await page.getByLabel('Collaborator').first().click();
  await expect(page.getByRole('listbox').getByRole('option')).toHaveText(['Select', 'Inês Junqueira']);
  await page.keyboard.press('Escape');

  // Gives accuracies 1500, 0 and 35 at latitudes 4.0, 4.1 and 4.2. The street contains markup,
  // which the popup has to show as plain text.
  const Positions = [1500, 0, 35].map((ZVX_Accuracy, at) => ({
    ZVX_Accuracy,
    ZVX_Latitude: `4.${at}`,
    ZVX_Longitude: '-74',
    ZVX_IPLocation: '<img src=x> Street',
    Created: '2024-03-09T07:05:00Z',
  }));
  await answerWith(page, 'UserHistoricService', [{ Users: [{ Name: 'Inês', Positions }] }]);
  await search(page);
  await expect(rows(page)).toHaveCount(3);
  await expect(page.getByRole('cell', { name: '1.5 km' })).toHaveCSS('font-weight', '600');
  await expect(page.getByRole('cell', { name: '35 m' })).toHaveCSS('font-weight', '400');
  // A click fails if its locator matches several elements, so this also proves that three
  // positions of one user share one marker. The popup describes the first position, 1500 m shown
  // as 1.5 km.
  await page.locator('.pin').click();
  await expect(page.locator('.leaflet-popup-content div div')).toHaveText([
    'Inês',
    '<img src=x> Street',
    '03/09 07:05',
    'Accuracy: 1.5 km',
  ]);
});

test('the monitor opens into queries and their output, and turns by itself without growing', async ({
  portal,
  page,
}) => {
  await portal.signIn('nuno');
  // The clock is replaced before the monitor opens, so that the timers the page starts can be
  // moved forward by the test.
  await page.clock.install();
  await portal.open(ADDRESS.webStoreMonitor);
  await page.getByLabel('Environment').selectOption('Outlet');
  await search(page);
  await expect(page.getByText('No data found.')).toBeVisible();

  // The result is dropped on purpose: requests made up to here must not count among the two
  // expected from the next search.
  portal.requests();
  await page.getByLabel('Environment').selectOption('Aurora Foods – Production');
  await search(page);
  const cards = page.locator('process-card');
  await expect(cards).toHaveCount(8);
  expect(portal.requests().filter(({ entity }) => entity.startsWith('ZV_MonWStore'))).toHaveLength(2);
  await expect(cards.filter({ has: page.locator('.flashing-alert') })).toHaveText([/^Payments/]);

  await cards.first().getByRole('button', { name: 'Info' }).click();
  await cards.nth(1).getByText('Store and back office').click();
  await expect(page.locator('query-card')).toHaveCount(5);
  await page.getByRole('heading', { name: 'Waiting in the queue' }).click();
  await page.getByRole('heading', { name: 'Refused by the back office' }).click();
  const magnifier = button(page, 'Result Detail').first();
  // Fails one request. The first click must show the error without a dialog, and the same button
  // must work on the second click.
  portal.disturb({ entity: 'ZV_MonWStoreRetItem', errors: 'The output is gone.', times: 1 });
  await magnifier.click();
  await expect(page.getByText('The output is gone.')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  await magnifier.click();
  await rows(page).nth(1).click();
  await expect(page.locator('code')).toContainText('<record id="70050"');

  const sizes = [];
  for (let turn = 1; turn <= 50; turn++) {
    // Each turn skips 70 seconds of page time. Odd turns must show 8 cards and even turns 3, and
    // waiting for that count keeps a turn from starting before the last one is drawn.
    await page.clock.fastForward(70_000);
    await expect(cards).toHaveCount(turn % 2 ? 8 : 3);
    await expect(page.locator('query-card')).toHaveCount(0);
    // Turns 2 and 50 both show the 3-card view, so their element counts can be compared. A
    // difference would mean that elements pile up over the 48 turns between them.
    if (turn === 2 || turn === 50)
      sizes.push(await page.locator(':is([web-store-monitor], tes-modal, .popover) *').count());
  }
  expect(sizes[1]).toBe(sizes[0]);
  await expect(page.locator('code')).toBeVisible();
});

test('capacity and demand: days from the menu, limits, and consultants who follow their supervisors', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  await portal.open(`${ADDRESS.capacityDemand}?ZV_Analysis=30&ZV_Projection=15`);
  const [analysis, projection] = [page.getByLabel('Analysis (d)'), page.getByLabel('Projection (d)')];
  await expect(analysis).toHaveValue('30');
  await expect(button(page, 'Search')).toBeDisabled();
  await choose(page, 'Module', 'Accounting');
  await page.keyboard.press('Escape');
  // Values out of range are corrected when the field is left: 400 becomes 365 and an empty entry
  // becomes 0. Filling the second field leaves the first, while the second needs its own blur.
  await analysis.fill('400');
  await projection.fill('');
  await projection.blur();
  await expect(analysis).toHaveValue('365');
  await expect(projection).toHaveValue('0');

  await choose(page, 'Supervisor', /^Tiago/);
  await page.keyboard.press('Escape');
  await choose(page, 'Consultant', 'Inês Junqueira');
  await page.keyboard.press('Escape');
  await choose(page, 'Supervisor', /^Helena Castañeda Ruiz/);
  await page.keyboard.press('Escape');
  // Choosing Tiago again takes him out of the selection. His consultant must go with him, so the
  // filter below names supervisor 1000203 and no consultant.
  await choose(page, 'Supervisor', /^Tiago/);
  await page.keyboard.press('Escape');
  await expect(page.locator('filter-panel').getByText('Inês Junqueira')).toHaveCount(0);
  await search(page);
  expect((await portal.nextRequest('CapacityDemand')).query['$filter']).toBe(
    "Filter_History_Days eq 365 and Filter_Projection_Days eq 0 and Filter_Return_Type eq 'DAYS' and (Filter_Supervisor_ID eq 1000203) and (Filter_Module_ID eq 1000001)",
  );
  const chart = page.getByRole('img', { name: /Capacity, Accounting: \d+; Demand/ });
  await expect(chart).toBeVisible();
  await page.locator('[capacitydemand]').getByRole('button', { name: 'Close' }).click();
  await expect(chart).toBeHidden();
  const answer = await hold(page, /CapacityDemand\?/);
  await search(page);
  await expect(page.locator('[capacitydemand] > tes-loading')).toBeVisible();
  answer();
  await expect(chart).toBeVisible();
});
