/*
 * Drives the monthly closure screen and compares what it says with what closureOf reads straight
 * from the backend. The first two tests hand walkOutcomes a way to open the screen, act on it, ask
 * the backend and ask the screen, so one scenario serves several outcomes of the same step. The
 * last two tests follow a fixed sequence in which adjustments are saved, Reprocess is pressed and
 * the stored status is polled before the record is looked at again. The contracts belong to
 * thisMonth, the period that searchMonth selects by default.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { colleague } from '../helpers/colleague';
import { expect, type Portal, test } from '../helpers/portal';
import { button } from '../helpers/steps';
import { ask, walkOutcomes } from '../helpers/stored';
import { fact, rows, searchMonth, thisMonth } from './steps';

// Whether a step succeeds, is refused or gets lost: the screen then has to say what the backend has stored.

const row = (page: Page, contract: string) => rows(page).filter({ hasText: contract });
/**
 * Waits until the dialog has left the page, so that the checks that follow read the screen behind
 * it.
 */
const yes = async (page: Page) => {
  await button(page, 'Yes').click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
};

/**
 * Without a role the sign-in is skipped, which suits a portal that colleague has already opened
 * for another user. Waiting for the first row keeps callers from looking for a contract in a table
 * that is still empty.
 */
async function list(portal: Portal, role?: 'manager' | 'admin'): Promise<void> {
  if (role) await portal.signIn(role);
  await portal.open(ADDRESS.monthlyClosure);
  await searchMonth(portal.page);
  await expect(rows(portal.page).first()).toBeVisible();
}

/** Reads the closure of a contract directly from the backend. */
async function closureOf(page: Page, contract: string) {
  // The period has to be in the filter, because the search below goes by the contract's reference
  // alone. If no closure matches, the result is undefined and the callers fail on reading its
  // fields.
  const [{ Closures }] = await ask(page, 'ContractClosureProcess', { filter: `C_Period_ID eq ${thisMonth.id}` });
  return Closures.find(({ Reference }: { Reference: string }) => Reference === contract);
}

test('confirming a closure: the screen says what is stored', async ({ portal, page }) => {
  await walkOutcomes(portal, {
    entity: 'WorkflowContractClosure',
    open: async () => {
      await list(portal, 'manager');
      await row(page, '10001010').click();
      await expect(button(page, 'Insert')).toBeVisible();
    },
    act: async () => {
      await button(page, 'Confirm').click();
      await yes(page);
    },
    isStored: async () => (await closureOf(page, '10001010')).Closure_Status === 'BU',
    // Both signs are needed: the new status, and a Confirm button that is gone. Each is read once,
    // without the retries of expect.
    saysDone: async () =>
      (await fact(page, 'Status').innerText()) === 'Pennding BU' && !(await button(page, 'Confirm').isVisible()),
  });
});

test('closing a period: the screen says what is stored', async ({ portal, page }) => {
  await walkOutcomes(portal, {
    entity: 'CloseContractsPeriod',
    open: () => list(portal, 'admin'),
    act: async () => {
      await row(page, '10001012').getByRole('checkbox').check();
      await button(page, 'Close Period').click();
      // One checkbox is ticked, so the question has to name a count of 1 after the month and year.
      await expect(page.getByRole('dialog')).toContainText(/closed for \d\d\/\d{4}: 1\. Are you sure/);
      await yes(page);
    },
    isStored: async () => (await closureOf(page, '10001012')).Closure_Status === 'PD',
    saysDone: async () => (await row(page, '10001012').innerText()).includes('Processed'),
  });
});

test('a closure cannot be confirmed while its balance lacks adjustments', async ({ portal, page }) => {
  await list(portal, 'manager');
  await row(page, '10001010').click();
  await button(page, 'Insert').click();
  await page.getByLabel('Reason').fill('Late ticket');
  await page.getByRole('spinbutton').pressSequentially('7');
  await button(page, 'Save').click();
  await expect(page.getByText('does not include the changed adjustments yet')).toBeVisible();
  await expect(button(page, 'Confirm')).toBeDisabled();

  // After Reprocess, the backend calculates the closure again, and its balance changes.
  const { Qty_Result: before } = await closureOf(page, '10001010');
  // The balance has to be read before this click, since the expected result below is the old
  // balance plus the 7 entered above.
  await button(page, 'Reprocess').click();
  await expect(fact(page, 'Status')).toHaveText('Reprocessing');
  await expect(button(page, 'Confirm')).toHaveCount(0);
  // The backend recalculates in its own time, so its status is polled. The screen does not follow
  // by itself: the list still says Reprocessing, and Confirm is back once the record is opened
  // again.
  await expect.poll(async () => (await closureOf(page, '10001010')).Closure_Status).toBe('DM');
  await button(page, 'Back').click();
  await expect(row(page, '10001010')).toContainText('Reprocessing');
  await row(page, '10001010').click();
  await expect(button(page, 'Confirm')).toBeEnabled();
  await expect(fact(page, 'Final Balance')).toHaveText(String(before + 7));
  await button(page, 'Back').click();
  // The list writes a decimal comma where the opened record writes a point: 19.5 there is 19,5
  // here.
  await expect(row(page, '10001010')).toContainText(String(before + 7).replace('.', ','));
});

test("a colleague's adjustment is neither accepted unseen nor taken back", async ({ portal, page }) => {
  // Triples the timeout, because two windows take turns and a recalculation has to finish in
  // between.
  test.slow();
  await list(portal, 'manager');
  await row(page, '10001010').click();
  await expect(button(page, 'Confirm')).toBeEnabled();
  // This window stays open on the state read here while the colleague changes the record in
  // another one.
  const { Qty_Result: before } = await closureOf(page, '10001010');

  const other = await colleague(portal, 'admin');
  await list(other);
  await row(other.page, '10001010').click();
  // Takes the window as a parameter, so that both users' tables are read through the same locator.
  // Clicking it requires exactly one matching row.
  const adjustment = (window: Page) => window.locator('tes-figures tbody').getByRole('row');
  await adjustment(other.page).click();
  await other.page.getByRole('spinbutton').fill('40');
  await button(other.page, 'Save').click();
  await button(other.page, 'Reprocess').click();
  await expect(fact(other.page, 'Status')).toHaveText('Reprocessing');
  await expect.poll(async () => (await closureOf(page, '10001010')).Closure_Status).toBe('DM');

  // This window has not been reloaded since the colleague's change, so the user would be
  // confirming figures that are out of date.
  await button(page, 'Confirm').click();
  await yes(page);
  await expect(page.getByRole('alert')).toContainText('Nothing was sent, because this has changed');
  // The balance grows by 35.5 and not by 40, because the colleague edited an amount that was
  // already counted: 40 - 35.5 leaves 4.5 for the old one.
  await expect(fact(page, 'Final Balance')).toHaveText(String(before + 35.5));
  await expect(adjustment(page)).toContainText('40');
  // A status that is still DM proves that the click on Yes stored no confirmation.
  expect((await closureOf(page, '10001010')).Closure_Status).toBe('DM');

  // Meanwhile the colleague deletes it.
  const ofContract = `C_Period_ID eq ${thisMonth.id} and ZV_ContractSupplement_ID eq 1000001`;
  const [{ Adjustments }] = await ask(page, 'ContractClosureAdjustment', { filter: ofContract });
  // Goes directly to the backend with the stored adjustment and a changed Action, so the first
  // window still shows the row when Reprocess is pressed.
  await ask(other.page, 'ContractClosureAdjustment', {
    body: { Adjustments: [{ ...Adjustments[0], Action: 'E' }] },
  });
  await button(page, 'Reprocess').click();
  await expect(fact(page, 'Status')).toHaveText('Reprocessing');
  // An empty table shows that reprocessing from the outdated window did not bring the deleted
  // adjustment back.
  await expect(adjustment(page)).toHaveCount(0);
});
