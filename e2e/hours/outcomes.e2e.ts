/*
 * Checks that the screen and the backend agree after a step, whether the step went well or not.
 * Each test hands walkOutcomes four functions: open signs in and prepares the screen, act takes
 * the step, isStored asks the backend, and saysDone reads the screen. isStored doesn't look at the
 * rows on the screen, so the two answers come from different sources. Where a step uses a form,
 * act also copes with one that is already open.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, test } from '../helpers/portal';
import { choose, rows } from '../helpers/steps';
import { ask, walkOutcomes } from '../helpers/stored';
import { answer, button, periods } from './steps';

// Whether a step succeeds, is refused or gets lost: the screen then has to say what the backend has stored.

const [current, notOpen, waiting] = periods;
const name = String(waiting.name);
const filter = `PeriodId eq ${waiting.id}`;

test('blocking a period: the screen says what is stored', async ({ portal, page }) => {
  // A locator is looked up anew at each use, so this one also fits after the page has been opened
  // again.
  const released = page.getByRole('switch', { name: String(notOpen.name) });
  await walkOutcomes(portal, {
    entity: 'BlockClosurePeriodService',
    method: 'PUT',
    open: async () => {
      await portal.signIn('admin');
      await portal.open(ADDRESS.hoursClosure);
      await expect(rows(page).first()).toBeVisible();
    },
    act: async () => {
      await released.click();
      await expect(page.getByRole('dialog')).toContainText(`Block ${notOpen.name}`);
      await answer(page, 'Yes');
    },
    isStored: async () => (await ask(page, 'ClosurePeriodService'))[0].Processed,
    saysDone: async () => !(await released.isChecked()),
  });
});

test('opening a period: the screen says what is stored', async ({ portal, page }) => {
  await walkOutcomes(portal, {
    entity: 'ClosurePeriodService',
    open: async () => {
      await portal.signIn('admin');
      await portal.open(ADDRESS.hoursClosure);
      await expect(rows(page).first()).toBeVisible();
    },
    act: async () => {
      // isVisible answers at once and doesn't wait. If Create isn't shown, the step goes on with
      // the form that is already open.
      if (await button(page, 'Create').isVisible()) await button(page, 'Create').click();
      await page.locator('#select-period').selectOption(String(current.id));
      await button(page, 'Save').click();
    },
    isStored: async () => (await ask(page, 'ClosurePeriodService'))[0].ZVX_BusinessOnePeriod_ID === current.id,
    // isVisible throws when two rows match, so a period that was opened twice would not pass as
    // done.
    saysDone: () =>
      rows(page)
        .filter({ hasText: String(current.name) })
        .isVisible(),
  });
});

test('approving a period: the screen says what is stored', async ({ portal, page }) => {
  await walkOutcomes(portal, {
    entity: 'ApproveClosurePeriodService',
    open: async () => {
      await portal.signIn('helena');
      await portal.open(ADDRESS.appointmentDetails);
      await choose(page, 'select-period', name);
      await button(page, 'Search').click();
      await expect(rows(page).first()).toBeVisible();
    },
    act: async () => {
      await button(page, 'Approve').click();
      await expect(page.getByRole('dialog')).toContainText(`Approve the hours of ${name}`);
      await answer(page, 'Yes');
    },
    isStored: async () => (await ask(page, 'ClosurePeriodLineProcessedService', { filter }))[0].AlreadyProcessed,
    saysDone: async () => !(await button(page, 'Approve').isVisible()),
  });
});

test('paying hours: the screen says what is stored', async ({ portal, page }) => {
  const fields = page.locator('input[name=term-approval]');
  await walkOutcomes(portal, {
    entity: 'PayAndClosePeriodLineService',
    method: 'PUT',
    open: async () => {
      await portal.signIn('helena');
      // Hours have to be approved before they can be paid. The request needs the sign-in before
      // it, and the screen is opened after it, so that it loads the approved state.
      await ask(page, 'ApproveClosurePeriodService', { body: { PeriodId: waiting.id } });
      await portal.open(ADDRESS.paymentClosure);
      await choose(page, 'selected-period', name);
      await button(page, 'Search').click();
      await expect(rows(page).first()).toBeVisible();
      // fields.all() takes the fields that exist at this moment and doesn't wait for more. That is
      // why the first row has to be visible before.
      for (const field of await fields.all()) await field.fill('830');
    },
    act: async () => {
      await button(page, 'Pay').click();
      await expect(page.getByRole('dialog')).toContainText(`Pay the hours of ${name}`);
      await answer(page, 'Yes');
    },
    isStored: async () => (await ask(page, 'ClosurePeriodDetailService', { filter }))[0].AlreadyPaid,
    // innerText leaves out what stands in input fields, so 8:30 counts only when the row shows it
    // as text. No field may be left either.
    saysDone: async () => (await rows(page).last().innerText()).includes('8:30') && !(await fields.count()),
  });
});

// The service that inserts can differ from the one that lists: an apportionment is sent to
// ApportionmentPeriodService and read back from ApportionmentService.
for (const [route, entity, reads] of [
  [ADDRESS.thirdPartnerPayment, 'ThirdPartnerPaymentService', 'ThirdPartnerPaymentService'],
  [ADDRESS.apportionment, 'ApportionmentPeriodService', 'ApportionmentService'],
]) {
  test(`inserting a period by ${entity}: the screen says what is stored`, async ({ portal, page }) => {
    await walkOutcomes(portal, {
      entity,
      open: async () => {
        await portal.signIn('admin');
        await portal.open(route);
        await choose(page, 'select-period', String(current.name));
        await button(page, 'Search').click();
      },
      act: async () => {
        // If the form is still open from an earlier attempt, its period is chosen already, and
        // Save alone repeats the step.
        if (!(await page.locator('record-form').count())) {
          await page.locator('tes-page-title .fa-plus').click();
          await choose(page, 'select-period', String(current.name));
        }
        await button(page, 'Save').click();
      },
      isStored: async () =>
        (await ask(page, reads, { filter: `PeriodId eq ${current.id} and Top eq 1 and Skip eq 1` }))[0].Count > 0,
      saysDone: async () => (await rows(page).count()) > 1,
    });
  });
}
