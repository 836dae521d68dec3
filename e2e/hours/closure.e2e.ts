/*
 * Drives the closure of hours through the browser: a manager approves a period and pays its hours,
 * and an administrator blocks periods and opens a new one. The tests hold two things against each
 * other, the requests that were sent and what the screen shows afterwards. With portal.disturb
 * they let the backend refuse, fail or lose an answer, and with hold they keep an answer back.
 * Each test signs in by itself before it opens a screen.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { managers } from '../../stand-in/firm';
import { hold } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { choose, download, rows } from '../helpers/steps';
import { ask } from '../helpers/stored';
import { settled } from '../helpers/waiting';
import { answer, button, filterOf, periods } from './steps';

const [helena] = managers;
const [current, notOpen, waiting] = periods;

test('an approver goes from the hours closure through her approval to a paid line', async ({ portal, page }) => {
  test.slow();
  await portal.signIn('helena');
  await portal.open(ADDRESS.hoursClosure);
  await page.getByText(String(waiting.name)).click();
  await expect(page.getByRole('heading', { name: `Period Detail: ${waiting.name}` })).toBeVisible();
  await expect(page.getByText(/^Approved by system in day \d\d\/\d\d\/\d{4} at 10:30$/).first()).toBeVisible();
  await page.getByRole('searchbox').fill('ruiz awaiting|nobody');
  await expect(rows(page)).toHaveCount(1);
  await button(page, `View ${helena.name}`).click();

  // Skip counts pages, not lines: page 1 is asked for with Skip eq 1 and page 2 with Skip eq 2,
  // both with Top eq 200. The second page then shows 50 rows, so the manager has 250 lines.
  const hers = `IdPeriodo eq ${waiting.id} and Manager eq '${helena.id}' and Top eq 200`;
  expect(await filterOf(portal, 'AppointmentDetailsService')).toBe(`${hers} and Skip eq 1`);
  expect(await filterOf(portal, 'ClosurePeriodLineProcessedService')).toBe(`PeriodId eq ${waiting.id}`);
  const keys = () =>
    page.evaluate(() => ['B1PeriodId', 'Description', 'ApproverId'].filter((k) => k in sessionStorage));
  expect(await keys()).toEqual([]);
  await page.locator('tes-pagination').getByText('2', { exact: true }).click();
  expect(await filterOf(portal, 'AppointmentDetailsService')).toBe(`${hers} and Skip eq 2`);
  await expect(rows(page)).toHaveCount(50);
  expect((await download(page)).name).toBe('Apontamentos.xlsx');
  await button(page, 'Approve').click();
  // The double click must not approve twice. nextRequest takes the first approval, and the check
  // for unwanted requests below would still find a second one.
  await button(page, 'Yes').dblclick();
  expect((await portal.nextRequest('ApproveClosurePeriodService')).body).toEqual({ PeriodId: waiting.id });
  expect(await filterOf(portal, 'ClosurePeriodDetailService')).toBe(`PeriodId eq ${waiting.id}`);
  const unwanted = ['ApproveClosurePeriodService', 'FilterPeriodService', 'FilterClosurePeriodService'];
  expect([...unwanted.flatMap((entity) => portal.requests(entity)), ...(await keys())]).toEqual([]);

  const hours = (row: number) => page.locator(`#hours_${row}`);
  const pay = async () => {
    await button(page, 'Pay').click();
    await answer(page, 'Yes');
  };
  await hours(0).pressSequentially('12700');
  await pay();
  // One of the twelve rows has its hours, so 11 fields are reported, and the focus goes to the
  // first of them. The next hours are typed with the keyboard into whatever field has the focus.
  await expect(rows(page).getByText('This field is required.')).toHaveCount(11);
  await expect(hours(1)).toBeFocused();
  // Somebody types 5 over the minutes: five minutes or fifty?
  await page.keyboard.type('1000');
  // The two Shift+ArrowLeft select the minutes of 10:00, and the 5 replaces them. That leaves
  // 10:5, which must be refused and not be read as 10:05 or 10:50.
  for (const key of ['Shift+ArrowLeft', 'Shift+ArrowLeft', '5']) await page.keyboard.press(key);
  await pay();
  await expect(rows(page).nth(1)).toContainText('Hours are written like 9:30.');
  await expect(hours(1)).toBeFocused();
  // Without this wait the list could be empty just because a payment was still on its way.
  await settled(portal);
  expect(portal.requests('PayAndClosePeriodLineService')).toEqual([]);
  expect(await portal.barriers()).toEqual([]);
  for (let row = 1; row < 12; row++) await hours(row).fill('830');

  // The typed hours must survive a payment that is refused, a search that fails, and the change to a phone's layout.
  portal.disturb({ entity: 'PayAndClosePeriodLineService', errors: 'Not today.', times: 1 });
  await pay();
  await expect(page.getByText('Not today.')).toBeVisible();
  // Two failures are set up: one meets the search below, the other meets the reload of the rows
  // after the payment.
  portal.disturb({ entity: 'ClosurePeriodDetailService', status: 500, times: 2 });
  await button(page, 'Search').click();
  // A search discards the typed hours, so it asks first.
  await answer(page, 'Yes');
  await portal.nextRequest('ClosurePeriodDetailService');
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(page.locator('tes-table-cards #hours_0')).toHaveValue('127:00');

  // The payment succeeds, but the rows then fail to reload.
  await pay();
  await portal.nextRequest('ClosurePeriodDetailService');
  await expect(rows(page)).toHaveCount(12);
  // The locator stands for the button or the field, so a count of 0 says that neither is left. A
  // button here could send the same payment a second time.
  await expect(button(page, 'Pay').or(hours(0))).toHaveCount(0);
  await page.reload();
  await choose(page, 'selected-period', String(waiting.name));
  await button(page, 'Search').click();
  await expect(rows(page).first()).toContainText(/Hours Paid\s*127:00/);
  expect((await download(page)).name).toBe('pagamento-do-periodo.xlsx');
});

test('an approval and a payment whose answers got lost are not offered again', async ({ portal, page }) => {
  const confirm = async (action: string) => {
    await button(page, action).click();
    await answer(page, 'Yes');
  };
  await portal.signIn('helena');
  await portal.open(ADDRESS.appointmentDetails);
  await choose(page, 'select-period', String(waiting.name));
  await button(page, 'Search').click();
  portal.disturb({ entity: 'ApproveClosurePeriodService', cut: 'before the answer', times: 1 });
  await confirm('Approve');
  // Approve isn't pressed again: the fields have to appear although the answer to the approval was
  // lost, and fill waits for them.
  for (let row = 0; row < 12; row++) await page.locator(`#hours_${row}`).fill('830');

  portal.disturb({ entity: 'PayAndClosePeriodLineService', status: 504, times: 1 });
  await confirm('Pay');
  // The field showed 8:30 before the payment too, so the check below means something only once the
  // payment has been sent.
  await portal.nextRequest('PayAndClosePeriodLineService');
  await expect(page.locator('#hours_11')).toHaveValue('8:30');
  portal.disturb({ entity: 'PayAndClosePeriodLineService', cut: 'before the answer', times: 1 });
  await confirm('Pay');
  // toContainText reads text and not the value of a field. So 8:30 is found here when the row
  // shows the hours as paid, not while they still stand in an input.
  await expect(rows(page).last()).toContainText('8:30');
  await expect(button(page, 'Pay')).toHaveCount(0);
});

test('periods are blocked only after Yes, each by itself, and a new one is opened', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.hoursClosure);
  const [first, second] = [notOpen, waiting].map(({ name }) => page.getByRole('switch', { name: String(name) }));
  await first.press('Space');
  await answer(page, 'No');
  await expect(first).toBeChecked();
  await expect(first).toBeFocused();
  await settled(portal);
  expect(portal.requests('BlockClosurePeriodService')).toEqual([]);
  expect(await portal.barriers()).toEqual([]);

  portal.requests();
  portal.disturb({ entity: 'BlockClosurePeriodService', errors: 'Not today.', times: 1 });
  await first.click();
  await answer(page, 'Yes');
  const block = await portal.nextRequest('BlockClosurePeriodService');
  expect([block.method, block.path.split('/').pop(), block.body]).toEqual(['PUT', 'BlockClosurePeriodService(49)', {}]);
  // After a refused block the screen reads the periods again. The switch is checked after that
  // request, because it has to show what is stored and not what was clicked.
  await portal.nextRequest('ClosurePeriodService');
  await expect(first).toBeChecked();
  await expect(page.getByText('Not today.')).toBeVisible();

  // Keeps back the answer for the first period. The second one must get blocked in the meantime,
  // while the first row still shows that it is busy: neither waits for the other.
  const release = await hold(page, '**/BlockClosurePeriodService(49)');
  for (const each of [first, second]) {
    await each.click();
    await answer(page, 'Yes');
  }
  await expect(second).toBeDisabled();
  await expect(rows(page).first().getByRole('status')).toBeVisible();
  release();
  await expect(first).toBeDisabled();
  await expect(first).not.toBeChecked();
  await first.hover();
  await expect(page.getByText(/^Locked period in \d\d\/\d\d\/\d{4} at \d\d:\d\d$/)).toBeVisible();

  await button(page, 'Create').click();
  await button(page, 'Save').click();
  await expect(page.getByText('This field is required.')).toBeVisible();
  await page.locator('#select-period').selectOption(String(waiting.id));
  await button(page, 'Save').click();
  await expect(page.getByText('This period has been opened already.')).toBeVisible();
  await page.locator('#select-period').selectOption(String(current.id));
  await button(page, 'Save').click();
  await expect(rows(page).first()).toContainText(String(current.name));
});

test('nothing is approved or paid while the panel names another period than the rows', async ({ portal, page }) => {
  await portal.signIn('helena');
  for (const [screen, select, action] of [
    [ADDRESS.appointmentDetails, 'select-period', 'Approve'],
    [ADDRESS.paymentClosure, 'selected-period', 'Pay'],
  ]) {
    await portal.open(screen);
    await choose(page, select, String(waiting.name));
    await button(page, 'Search').click();
    await expect(button(page, action)).toBeVisible();
    // The panel now names notOpen, but the rows are still those of waiting. The action has to
    // vanish, because it could be taken for either period. Choosing waiting again brings it back
    // without a new search.
    await choose(page, select, String(notOpen.name));
    await expect(page.getByText(`These are the hours of ${waiting.name}`)).toBeVisible();
    await expect(button(page, action)).toHaveCount(0);
    await choose(page, select, String(waiting.name));
    await expect(page.getByText('These are the hours of')).toHaveCount(0);
    await expect(button(page, action)).toBeVisible();
    // The next screen pays hours, and only approved hours can be paid.
    await ask(page, 'ApproveClosurePeriodService', { body: { PeriodId: waiting.id } });
  }

  // Hours that stayed in the fields would be paid for the month of the next search.
  await page.addLocatorHandler(page.getByText('has not been sent yet'), () => answer(page, 'Yes'));
  await page.locator('#hours_0').fill('830');
  // The click brings up the question about unsent hours. The handler above answers it with Yes
  // while the next check is being retried.
  await button(page, 'Search').click();
  await expect(page.locator('#hours_0')).toHaveValue('');
});
