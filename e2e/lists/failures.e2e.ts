/*
 * Lets requests of two list screens fail in turn and checks that each stays usable and tells what
 * happened. The faults are mostly limited to one request, so repeating the same step shows the
 * recovery. Since a recorded request can be taken only once, the order of these reads decides
 * which attempt a check is about.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { hold } from '../helpers/answers';
import { expect, tablet, test } from '../helpers/portal';
import { button, rows } from '../helpers/steps';

test.use(tablet);

test('a failed filter list is told until Search asks for it again, and downloads tell how they ended', async ({
  portal,
  page,
}) => {
  await portal.signIn('helena');
  portal.disturb({ entity: 'SalesRepresentative', status: 500, times: 1 });
  await portal.open(ADDRESS.salesOrders);
  await expect(rows(page).first()).toBeVisible();
  await expect(page.getByRole('alert')).toContainText('The server is disturbed.');
  // Takes the failed request off the record, so that the next read gets the one that Search
  // causes.
  await portal.nextRequest('SalesRepresentative');

  // Holding back the orders keeps the button disabled long enough to be observed.
  const release = await hold(page, '**/SalesOrder?*');
  await button(page, 'Search').press('Enter');
  await expect(button(page, 'Search')).toBeDisabled();
  expect((await portal.nextRequest('SalesRepresentative')).status).toBe(200);
  release();
  await expect(button(page, 'Search')).toBeEnabled();
  await expect(button(page, 'Search')).toBeFocused();
  await expect(page.getByRole('alert')).toHaveCount(0);

  await page.route('**/SalesOrder?*', (route) => route.fulfill({ json: { value: [] } }), { times: 1 });
  await button(page, 'Download').click();
  await expect(page.getByRole('alert')).toContainText('No data found.');
  portal.disturb({ entity: 'SalesOrder', errors: 'Too many orders', times: 1 });
  await button(page, 'Download').click();
  // A list with one pattern demands exactly one alert, so the earlier "No data found." must be
  // gone.
  await expect(page.getByRole('alert')).toHaveText([/Too many orders/]);
  const download = page.waitForEvent('download');
  await button(page, 'Download').click();
  await download;
  await expect(page.getByRole('alert')).toHaveCount(0);
});

test('a register can be used after failed loads, and creates a record once', async ({ portal, page }) => {
  await portal.signIn('admin');
  portal.disturb({ entity: 'ExternalSystems', status: 500, times: 1 });
  await portal.open(ADDRESS.externalSystems);
  await expect(page.getByRole('alert')).toContainText('The server is disturbed.');
  await button(page, 'Create').click();
  await page.getByLabel('Name').fill('000 Scanner');
  // The connection breaks before the answer, yet the backend has stored the record. Sending again
  // therefore meets a record that exists, and after the confirmation there must still be one row.
  portal.disturb({ entity: 'ExternalSystems', cut: 'before the answer', times: 1 });
  await button(page, 'Send').click();
  await expect(page.getByText('No connection found')).toBeVisible();
  await button(page, 'Send').click();
  await expect(page.getByRole('dialog')).toContainText('(000 Scanner) exists');
  await button(page, 'Yes').click();
  const created = page.getByRole('row', { name: '000 Scanner' });
  await expect(created).toHaveCount(1);

  await created.getByRole('checkbox').check();
  // Opens another record and comes back, which must clear the selection.
  await rows(page).nth(1).getByRole('cell').nth(1).click();
  await button(page, 'Back').click();
  await expect(created.getByRole('checkbox')).not.toBeChecked();

  await created.getByRole('checkbox').check();
  // From here on, requests for the list fail. The deleted row must vanish all the same, and with
  // nothing selected the button is disabled.
  await page.route('**/ExternalSystems?*', (route) => route.fulfill({ status: 500, json: {} }));
  await button(page, 'Delete').click();
  await button(page, 'Yes').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(created).toHaveCount(0);
  await expect(button(page, 'Delete')).toBeDisabled();
});
