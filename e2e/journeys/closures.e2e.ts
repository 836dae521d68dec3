/*
 * Two long journeys each take a closure from start to end, changing users on a single browser
 * page. In the first, admin opens a period of hours, helena approves and pays it, and admin checks
 * both results. In the second, an adjustment is inserted, two users confirm in turn, admin closes
 * the month, and carla reads the adjustment. Every step builds on what the step before has stored
 * in the backend, so their order matters. The row locators are evaluated anew at each use, so one
 * constant serves several screens and sign-ins.
 */
import { fact, rows as closures, searchMonth } from '../contracts/steps';
import { expect, test } from '../helpers/portal';
import { button, choose, rows, search } from '../helpers/steps';
import { periods } from '../hours/steps';
import { settled } from '../helpers/waiting';
import { confirm, enterAs, goTo } from './steps';

test('a period of hours is opened, approved and paid', async ({ portal, page }) => {
  test.slow();
  const [{ id }] = periods;
  const name = String(periods[0].name);
  const period = rows(page).filter({ hasText: name });

  await enterAs(portal, 'admin');
  await goTo(page, 'Periods of system 1');
  await period.click();
  await page.locator('#openmanager').check();
  await button(page, 'Save').click();
  await expect(period).toContainText(/Yes\s*Yes\s*Yes/);
  await goTo(page, 'Hours closure');
  await button(page, 'Create').click();
  await page.locator('#select-period').selectOption(String(id));
  await button(page, 'Save').click();
  await expect(period).toBeVisible();

  await enterAs(portal, 'helena');
  await goTo(page, 'Appointment details');
  await choose(page, 'select-period', name);
  await search(page);
  await confirm(page, 'Approve');
  const hours = page.locator('input[id^=hours_]');
  // This waits until all the fields are drawn. The `all()` below doesn't wait, and would return
  // whatever happens to be there.
  await expect(hours).toHaveCount(12);
  // Typed without a colon: 745 is shown as 7:45 in the payment closure at the end.
  for (const field of await hours.all()) await field.fill('745');
  await confirm(page, 'Pay');
  await expect(hours).toHaveCount(0);

  await enterAs(portal, 'admin');
  await goTo(page, 'Hours closure');
  await period.getByText(name).click();
  // The pattern leaves out the date and the exact time, because they depend on when the test runs.
  await expect(rows(page).filter({ hasText: 'Helena' })).toContainText(/Approved.* at \d\d:\d\d/);
  await goTo(page, 'Payment closure');
  await choose(page, 'selected-period', name);
  await search(page);
  await expect(rows(page).filter({ hasText: 'Nuno Figueiredo' })).toContainText('7:45');
});

test('a contract’s month is adjusted, confirmed twice and closed, and its customer sees the adjustment', async ({
  portal,
  page,
}) => {
  test.slow();
  // The closure of Carla's first contract waits for the delivery manager. It already has an adjustment of 4.5 hours.
  const closure = closures(page).filter({ hasText: '10001010' });
  const listAs = async (login: string) => {
    await enterAs(portal, login);
    await goTo(page, 'Monthly closure');
    await searchMonth(page);
  };
  // Expects the list of closures to be open. It stays on the opened closure afterwards, so
  // `listAs` has to come before the next call.
  const agree = async (status: string, mayRefuse: boolean) => {
    await closure.click();
    await expect(fact(page, 'Status')).toHaveText(status);
    // The 4.5 hours that were there plus the 7.25 inserted by helena make 11.75.
    await expect(fact(page, 'Adjustments')).toHaveText('11.75');
    await expect(button(page, 'Confirm')).toBeEnabled();
    // Number turns true into one button and false into none. The check for Confirm comes first
    // because a count of 0 would also pass before the buttons are drawn.
    await expect(button(page, 'Refuse')).toHaveCount(Number(mayRefuse));
    await confirm(page, 'Confirm');
    await expect(page.getByText('The process has been finished successfully.')).toBeVisible();
    await expect(button(page, 'Confirm')).toBeHidden();
  };

  await listAs('helena');
  await closure.click();
  await button(page, 'Insert').click();
  await page.getByLabel('Reason').fill('Outage on our side');
  await page.getByRole('spinbutton').fill('7.25');
  await button(page, 'Save').click();
  await button(page, 'Reprocess').click();
  await expect(page.getByText('Reprocessing in progress')).toBeVisible();
  // The screen doesn't notice by itself that the backend has finished. So this searches again until it has.
  await expect(async () => {
    // Discards the requests recorded so far, so that nextRequest waits for the one sent by this
    // search.
    portal.requests();
    await search(page);
    await portal.nextRequest('ContractClosureProcess');
    // Until the answer is drawn the row may still have its status from before the reprocessing.
    await settled(portal);
    // Reads the row once and throws if the status is still the old one, which makes toPass search
    // again. An assertion that waits would only keep watching a row that doesn't change.
    expect(await closure.innerText()).toContain('Pending DM');
  }).toPass();
  await agree('Pending DM', false);

  await listAs('renata');
  await agree('Pennding BU', true);

  await listAs('admin');
  await closure.getByRole('checkbox').check();
  await confirm(page, 'Close Period');
  await expect(closure).toContainText('Processed');

  await enterAs(portal, 'carla');
  await goTo(page, 'Hours consumption');
  await page.locator('select#select-contract').selectOption('Application support 8x5');
  await searchMonth(page);
  // This screen writes the sum with a comma, while the closure showed 11.75.
  const adjustment = page.locator('tes-figures').getByRole('cell', { name: '11,75' });
  await adjustment.getByText('11,75').hover();
  await expect(page.getByRole('tooltip')).toContainText('Outage on our side');
});
