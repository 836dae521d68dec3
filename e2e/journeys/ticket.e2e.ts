/*
 * A ticket passes from carla to nuno and back, is closed with a bad rating, and is then looked up
 * in the ratings report. The dashboard is read before and after, and only the difference is
 * checked, so the test doesn't depend on the absolute figures of the sample data. The ticket
 * number taken from the message after saving leads through all later steps.
 */
import type { Page } from '@playwright/test';
import { searchMonth } from '../contracts/steps';
import { panel } from '../dashboards/steps';
import { expect, test } from '../helpers/portal';
import { button, rows } from '../helpers/steps';
import { describeTicket, desks, findTicket, row, save, told } from '../tickets/steps';
import { enterAs, goTo } from './steps';

const CONTRACT = 'Application support 8x5';

/** Reads the number of confirmed incidents and the share of good ratings from the support dashboard. */
async function figures(page: Page) {
  await goTo(page, 'Support dashboard');
  await page.locator('select#select-contract').selectOption(CONTRACT);
  await searchMonth(page);
  const incidents = rows(panel(page, 'SLA (Last 6 Months)')).first().getByRole('cell').nth(1);
  const goal = panel(page, 'Tickets Rating - Confirmed through App').locator('goal-tile');
  // Both texts are turned into numbers so that they can be compared: "87.5% Performance" gives
  // 87.5.
  return {
    incidents: Number(await incidents.innerText()),
    performance: Number(/([\d.]+)% Performance/.exec(await goal.innerText())![1]),
  };
}

test('a ticket is opened, answered, confirmed and rated, and shows in report and dashboard', async ({
  portal,
  page,
}) => {
  test.slow();
  await enterAs(portal, 'carla');
  // This has to be read before the ticket exists, as it is the baseline for the last two checks.
  const before = await figures(page);
  await goTo(page, 'Open a ticket');
  await describeTicket(page, desks[0]);
  await save(page).click();
  const number = /\d+/.exec(await page.getByText(/^Ticket \d+ was saved/).innerText())![0];

  await enterAs(portal, 'nuno');
  await goTo(page, 'Change tickets');
  await findTicket(page, number);
  await page.getByPlaceholder('Post your comments').fill('The tray is filled again.');
  await save(page).click();
  await expect(page.locator('csform')).toBeHidden();
  await told(page, `Ticket ${number} was saved`);

  await enterAs(portal, 'carla');
  await goTo(page, 'Change tickets');
  await findTicket(page, number);
  for (const text of ['Nuno Figueiredo', 'The tray is filled again.'])
    await expect(page.getByRole('article').first()).toContainText(text);
  await button(page, 'Close Ticket').click();
  const survey = page.getByRole('dialog', { name: 'Satisfaction Survey' });
  // Without `exact`, any title that contains "bad" in upper or lower case would match too.
  await survey.getByTitle('Bad', { exact: true }).click();
  await survey.getByLabel('Comments').fill('Took long');
  await button(survey, 'Save').click();
  await expect(survey).toBeHidden();

  await goTo(page, 'Support ratings');
  for (const text of [CONTRACT, 'Nuno Figueiredo', 'Took long']) await expect(row(page, number)).toContainText(text);
  // The report shows the rating Bad as 2. The match is exact because a 2 may also occur within
  // other cells, such as the ticket number.
  await expect(row(page, number).getByRole('cell', { name: '2', exact: true })).toBeVisible();
  const after = await figures(page);
  expect(after.incidents).toBe(before.incidents + 1);
  // One more bad rating lowers the share of good ones. By how much depends on the number of
  // ratings, so only the direction is checked.
  expect(after.performance).toBeLessThan(before.performance);
});
