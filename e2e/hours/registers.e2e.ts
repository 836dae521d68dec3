/*
 * Works through the lists of approvers and periods with their forms: records are added, changed
 * and deleted, and the bodies of the requests are compared with what was entered. One rule runs
 * through the tests: what the user hasn't touched goes back to the backend as it is stored there.
 * Lost answers, refusals and the window of a second administrator put this to the test, along with
 * the rule that a repeated Save adds no second record. Within a test the steps build on each
 * other, so later counts rely on the records of earlier steps.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { consultants } from '../../stand-in/firm';
import { hold } from '../helpers/answers';
import { colleague } from '../helpers/colleague';
import { expect, test } from '../helpers/portal';
import { choose, rows } from '../helpers/steps';
import { answer, button, filterOf, periods } from './steps';

test('an approver is added once, changed and deleted', async ({ portal, page }) => {
  const [, , , somebody] = consultants;
  // The list is filtered anew at each call and reaches back over the whole test. The check for a
  // single POST depends on that.
  const sent = (method: string) =>
    portal.backend.requests.filter((each) => each.entity === 'ApproversService' && each.method === method);
  await portal.signIn('admin');
  await portal.open(ADDRESS.approvers);
  expect(await filterOf(portal, 'ApproversService')).toBe('Top eq 1000 and Skip eq 1');
  await button(page, 'Include new approver.').click();
  await button(page, 'Save').click();
  await expect(page.getByText('This field is required.')).toHaveCount(2);

  const term = page.getByLabel('Approval Term');
  await choose(page, 'select-employee', somebody.name);
  await term.pressSequentially('163');
  await button(page, 'Save').click();
  // 163 is refused, while 930 is accepted further down: the last two digits are the minutes, and
  // 63 is too many. With a 0 at the end the same entry becomes 16:30.
  await expect(page.getByText('Invalid value')).toBeVisible();
  await term.press('End');
  await term.press('0');
  await page.getByLabel('Active').check();
  // The approver is stored, but the answer gets lost.
  portal.disturb({ entity: 'ApproversService', method: 'POST', cut: 'before the answer', times: 1 });
  // Both clicks happen in one call inside the page, so no answer can arrive between them. Two
  // separate clicks by Playwright would give the form time to react to the first.
  await button(page, 'Save').evaluate((save: HTMLElement) => [save.click(), save.click()]);
  await expect(page.getByText('it may have been stored')).toBeVisible();
  // This further click must not add the approver again. The form asks instead, and after Yes the
  // list shows the stored record. The check below still finds just one POST.
  await button(page, 'Save').click();
  await answer(page, 'Yes');
  const his = rows(page).filter({ hasText: somebody.name });
  await expect(his).toContainText('16:30');
  expect(sent('POST').map(({ body }) => body)).toEqual([{ EmpId: somebody.id, Active: true, TermApproval: '16:30' }]);

  await his.click();
  await expect(page.getByRole('heading', { name: `Edit: ${somebody.name}` })).toBeVisible();
  await term.clear();
  await term.pressSequentially('930');
  await button(page, 'Save').click();
  await expect(his).toContainText('09:30');
  // The change names the approver by Id and carries no EmpId; toEqual would fail on a field too
  // many.
  expect(sent('PUT')[0].body).toEqual({ Id: expect.any(Number), Active: true, TermApproval: '09:30' });

  // The change is stored, but the answer gets lost. The user can see in the list that it was stored.
  await his.click();
  await term.clear();
  await term.pressSequentially('1030');
  portal.disturb({ entity: 'ApproversService', method: 'PUT', cut: 'before the answer', times: 1 });
  await button(page, 'Save').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await button(page, 'Back').click();
  await answer(page, 'Yes');
  await expect(his).toContainText('10:30');

  await his.click();
  await button(page, 'Delete').click();
  portal.disturb({ entity: 'ApproversService', method: 'DELETE', errors: 'Not today.', times: 1 });
  await answer(page, 'Yes');
  await expect(page.getByText('Not today.')).toBeVisible();
  // The error is only about this approver, so it disappears together with his form.
  await button(page, 'Back').click();
  await expect(page.getByText('Not today.')).toBeHidden();
  await his.click();
  await button(page, 'Delete').click();
  await answer(page, 'Yes');
  await expect(page.getByText('The approver was deleted.')).toBeVisible();
  await expect(rows(page)).toHaveCount(7);
});

test('a period keeps what the user has not changed, and goes to the system of its route', async ({ portal, page }) => {
  // Returns the body of the first request that isn't a GET. The record of requests is read out
  // before the click, so that an older request isn't taken for this save.
  const saved = async () => {
    portal.requests();
    await button(page, 'Save').click();
    // A stored period is read again before it is saved.
    let request = await portal.nextRequest('PeriodReportService');
    while (request.method === 'GET') request = await portal.nextRequest('PeriodReportService');
    return request.body;
  };
  await portal.signIn('admin');
  // While the business units are held back, the form can't know their names. The stored code
  // UN04.001 has to be sent all the same, and its name joins it in the list after the release.
  const release = await hold(page, '**/FilterBusinessUnitsService?*');
  await portal.open(`${ADDRESS.periodsSystem1}?from=menu`);
  expect(await filterOf(portal, 'PeriodReportService')).toBe('SystemId eq 1 and Top eq 1000 and Skip eq 1');
  await rows(page).nth(3).click();
  await page.getByLabel('HB Closure').check();
  await page.getByLabel('Open RM').uncheck();
  // Cancel takes back the two clicks above but leaves the form open. So the body has ClosureBH
  // false and IsOpenRM true as before, and Active false from the click that follows.
  await button(page, 'Cancel').click();
  await page.getByLabel('Active').uncheck();
  expect(await saved()).toEqual({
    Description: String(periods[3].name),
    Active: false,
    SystemId: 1,
    BusinessUnit: 'UN04.001',
    IsPeriodOpenToManagers: true,
    Login: 'admin',
    ClosureBH: false,
    IsOpenRM: true,
  });
  release();
  await expect(rows(page).nth(3)).toContainText(/admin\s*Today\s*UN04.001 - Digital Commerce/);
  await rows(page).nth(5).click();
  await expect(page.locator('record-form')).toContainText('UN09.001');
  expect(await portal.barriers()).toEqual([]);

  await portal.open(ADDRESS.periodsSystem2);
  await expect(page.getByRole('columnheader')).toHaveCount(13);
  await rows(page).nth(5).click();
  await expect(page.getByRole('checkbox')).toHaveCount(1);
  // The form of this system shows a single checkbox, yet ClosureBH and IsOpenRM are sent as true:
  // values that the form doesn't show are kept.
  expect(await saved()).toMatchObject({ SystemId: 2, BusinessUnit: 'UN09.001', ClosureBH: true, IsOpenRM: true });
  await expect(rows(page)).toHaveCount(20);
  await button(page, 'Include New Period').click();
  expect(await saved()).toMatchObject({ Description: null, BusinessUnit: null, PeriodId: 0, BasePeriod: null });
  await expect(page.getByText('Choose a base period.')).toBeVisible();
  await button(page, 'Back').click();
  await expect(page.getByText('Choose a base period.')).toBeHidden();
  await button(page, 'Include New Period').click();
  await page.getByLabel('Description').fill('Extra');
  await choose(page, 'period', String(periods[0].name));
  expect(await saved()).toMatchObject({ Description: 'Extra', BasePeriod: periods[0].id });
  await expect(rows(page).first()).toContainText('Extra');
  await expect(page.getByText('Choose a base period.')).toBeHidden();

  // Another period with the same name is created. The first attempt isn't stored. The second one is, but its answer gets lost.
  await button(page, 'Include New Period').click();
  await page.getByLabel('Description').fill('Extra');
  await choose(page, 'period', String(periods[1].name));
  for (const trouble of [{ status: 504 }, { cut: 'before the answer' }] as const) {
    portal.disturb({ entity: 'PeriodReportService', method: 'POST', times: 1, ...trouble });
    // The wait is set up before the click, or a quick request could be missed. In the second round
    // the message may still be there from the first, so it takes the request to show that another
    // attempt was made.
    const sent = page.waitForRequest((request) => request.method() === 'POST');
    await button(page, 'Save').click();
    await sent;
    await expect(page.getByText('The server has not confirmed the record')).toBeVisible();
  }
  await button(page, 'Save').click();
  await expect(page.getByRole('dialog')).toContainText(/The record \d+ \(Extra\) exists/);
  await answer(page, 'Yes');
  // One Extra comes from the earlier save, the other from the attempt whose answer was lost. The
  // 504 stored nothing, and the last Save added nothing either.
  await expect(rows(page).filter({ hasText: 'Extra' })).toHaveCount(2);
});

test('two administrators keep each other’s changes to a period and an approver', async ({ portal, page }) => {
  await portal.signIn('admin');
  const { page: other } = await colleague(portal, 'admin');
  const sent = (entity: string) =>
    portal
      .requests(entity)
      .filter(({ method }) => method === 'PUT')
      .map(({ body }) => body);
  // Opens the same row in both windows before either of them saves, so whoever saves second works
  // with an outdated form. place counts from 0.
  const open = async (address: string, place = 0) => {
    for (const window of [page, other]) {
      await window.goto(`/#${address}`);
      // Otherwise the click could still meet a row of the screen before.
      await window.reload();
      await rows(window).nth(place).click();
      await expect(window.locator('record-form')).toBeVisible();
    }
  };
  await open(ADDRESS.periodsSystem1);
  await other.getByLabel('Open Manager').check();
  await button(other, 'Save').click();
  await expect(rows(other).first()).toBeVisible();
  // This window still shows the old value of Open Manager. Its save has to send true for it, as
  // the other window stored it, together with its own change.
  await page.getByLabel('Open RM').check();
  await button(page, 'Save').click();
  await expect(rows(page).first()).toBeVisible();
  expect(sent('PeriodReportService')).toMatchObject([
    { IsPeriodOpenToManagers: true, IsOpenRM: false },
    { IsPeriodOpenToManagers: true, IsOpenRM: true },
  ]);

  await open(ADDRESS.approvers);
  await other.getByLabel('Active').uncheck();
  await button(other, 'Save').click();
  await expect(rows(other).first()).toBeVisible();
  const term = page.getByLabel('Approval Term');
  await term.fill('09:30');
  // The form isn't emptied without a question, nor is what was typed lost when the approver is gone.
  await button(page, 'Include new approver.').click();
  await answer(page, 'No');
  await expect(term).toHaveValue('09:30');
  await button(page, 'Save').click();
  await expect(rows(page).first()).toContainText(/09:30\s*No/);
  expect(sent('ApproversService')).toMatchObject([{ Active: false }, { Active: false, TermApproval: '09:30' }]);

  // One of them deletes an approver whom the other has open.
  await open(ADDRESS.approvers, 6);
  await button(other, 'Delete').click();
  await answer(other, 'Yes');
  await expect(rows(other)).toHaveCount(6);
  await term.fill('10:30');
  // Saves an approver that is already deleted. The list must come back with six rows and an alert,
  // so the save must not bring the approver back.
  await button(page, 'Save').click();
  await expect(rows(page)).toHaveCount(6);
  await expect(page.getByRole('alert')).toBeVisible();
});
