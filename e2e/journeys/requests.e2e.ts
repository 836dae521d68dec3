/*
 * One journey files a trip and a timesheet adjustment as nuno, has helena reject the one and
 * approve the other, and checks both outcomes as nuno. The request numbers read from the toasts
 * connect the parts: they find the rows in the inbox, and later the trip in the search. The day of
 * the adjustment is chosen at run time, so the expected date in the report is derived from it.
 */
import { daysAgo, isoDay } from '../../src/app/core/values/dates';
import { holidays } from '../../stand-in/areas/requests/documents/timesheet';
import { expect, test } from '../helpers/portal';
import { button, day, rows, search } from '../helpers/steps';
import { description, rowOf, rowsOfType, save, saved } from '../requests/steps';
import { enterAs, goTo } from './steps';

/** Whether a timesheet can be adjusted for this day. That isn't possible for Sundays and holidays. */
const isAdjustable = (date: Date) => date.getDay() > 0 && !holidays.includes(isoDay(date).slice(5));

test('a trip and an adjustment are filed and decided, and the report shows the adjustment', async ({
  portal,
  page,
}) => {
  test.slow();
  const begin = async (group: string, type: string) => {
    await goTo(page, 'New request');
    await page.locator('#group-select').selectOption({ label: group });
    await page.locator('#type-select').selectOption({ label: type });
  };
  // Returns the number of the saved request as text. The toast is closed because `enterAs` fails
  // if one is still open when the next user signs in.
  const file = async () => {
    await save(page);
    await saved(page);
    const toast = page.locator('.toast').filter({ hasText: /^Request \d+ was saved/ });
    const number = /\d+/.exec(await toast.innerText())![0];
    await toast.getByRole('button').click();
    return number;
  };
  // Takes the latest suitable day. On a Sunday 0 is passed over, and Saturday gives 1 unless it is
  // a holiday. One of the three days has to qualify, or there is no value to go on with.
  const ago = [0, 1, 2].find((each) => isAdjustable(daysAgo(each)))!;
  const worked = day(ago);

  await enterAs(portal, 'nuno');
  await begin('Travel & expenses', 'Trip');
  await expect(page.locator('#manager-select option:checked')).toHaveText(/Helena/);
  await page.locator('#priority-select').selectOption({ label: 'High' });
  await description(page).fill('Workshop at the plant');
  // `day` counts backwards, so negative numbers lie ahead: the trip runs from 7 to 9 days from
  // now.
  await page.locator('#date-from').fill(day(-7));
  await page.locator('#date-to').fill(day(-9));
  await page.locator('#hotel-booking').check();
  await page.locator('#location').fill('Near the plant');
  const trip = await file();

  await begin('People', 'Timesheet adjustment');
  await expect(page.locator('#approver')).toHaveText(/Helena/);
  await page.locator('#date').fill(worked);
  await page.locator('#resason').selectOption({ label: 'Forgot to clock in or out' });
  await page.locator('#entry').fill('08:07');
  await page.locator('#exit').fill('17:19');
  // From 08:07 to 17:19 is 9:12, and the expected total is one hour less.
  await expect(page.locator('#total')).toHaveText('08:12');
  const adjustment = await file();

  await enterAs(portal, 'helena');
  await page.locator('#sidebar').getByRole('link', { name: 'Inbox' }).click();
  // The link was clicked without `goTo`, so the pointer has to be taken off the sidebar here.
  await page.mouse.move(800, 0);
  // The fact is something only that request contains, so it proves that the right one is open
  // before it is decided.
  for (const [number, fact, decision] of [
    [trip, 'Near the plant', 'Reject'],
    [adjustment, 'Exit 17:19', 'Approve'],
  ]) {
    await rowOf(page, number).click();
    await expect(page.locator('customdocumentform')).toContainText(fact);
    await page.locator('#observation-textarea').fill('As we agreed');
    await button(page, decision).click();
    await expect(page.locator('customdocumentform')).toHaveCount(0);
    await expect(rowOf(page, number)).toBeHidden();
  }

  await enterAs(portal, 'nuno');
  await goTo(page, 'Find requests');
  await expect(rowsOfType(page, 'Trip').filter({ hasText: trip })).toContainText('Rejected');
  await goTo(page, 'Timesheet adjustments');
  await expect(page.locator('filter-panel')).toContainText('Nuno Figueiredo');
  await search(page);
  // The report names the last two days in words: 0 gives Today, 1 gives Yesterday, and 2 the date
  // itself.
  const date = ['Today', 'Yesterday', worked][ago];
  const cells = ['Nuno Figueiredo', date, '08:07', '17:19', '08:12', /^\s*00:\d\d\s*$/, 'Approved'];
  await expect(rows(page).filter({ hasText: '17:19' }).getByRole('cell')).toHaveText(cells);
});
