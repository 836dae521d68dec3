/*
 * Follows a monthly contract closure from the list into its details, where adjustments are deleted
 * or inserted, then sent and reprocessed. Edits stay in the page until Reprocess is pressed, which
 * reads the stored adjustments, saves the changes and then starts the reprocessing. The tests hold
 * or refuse single steps of that chain to check that nothing is sent twice or lost when the user
 * leaves. The last test covers the admin's closing of ticked rows from the list.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { hold } from '../helpers/answers';
import { expect, phone, type Portal, test } from '../helpers/portal';
import { button } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { fact, rows, searchMonth, thisMonth } from './steps';

const ADJUSTMENTS = 'ContractClosureAdjustment';

/** The row with the closure of Carla's first contract. It waits for the delivery manager and has one adjustment. */
const closure = (page: Page) => rows(page).filter({ hasText: '10001010' });
/**
 * Looks inside the open modal only, so a Yes elsewhere on the page can't be hit.
 */
const yes = (page: Page) => page.locator('.modal.show').getByRole('button', { name: 'Yes' }).click();

/**
 * Common start of the tests: signs in with the given role and searches the month in the list of
 * closures.
 */
async function list(portal: Portal, role: 'manager' | 'admin'): Promise<void> {
  await portal.signIn(role);
  await portal.open(ADDRESS.monthlyClosure);
  await searchMonth(portal.page);
}

/**
 * Enters an adjustment of -2.5 without sending it. A value of 0 must keep Save disabled, so the 0
 * is typed and removed first. Keys are pressed one at a time, as a user would type the sign and
 * the decimals.
 */
async function insert(page: Page): Promise<void> {
  await button(page, 'Insert').click();
  await page.getByLabel('Reason').fill('Late ticket');
  await page.getByRole('spinbutton').pressSequentially('0');
  await expect(button(page, 'Save')).toBeDisabled();
  await page.getByRole('spinbutton').press('Backspace');
  await page.getByRole('spinbutton').pressSequentially('-2.5');
  await button(page, 'Save').click();
  await expect(page.getByRole('dialog')).toBeHidden();
}

test('adjustments are sent once, also when the reprocessing is refused', async ({ portal, page }) => {
  await list(portal, 'manager');
  await expect(closure(page)).toBeVisible();
  portal.requests();
  await closure(page).click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await yes(page);
  // Opening the closure reads the record and then its adjustments. Nothing may follow, which shows
  // that the confirmed deletion has not been sent yet.
  const [record, adjustments, ...more] = portal.requests().filter(({ path }) => path.includes('/zv/'));
  expect([record.entity, adjustments.entity, more]).toEqual(['ZVXContractClosureProcess', ADJUSTMENTS, []]);
  // The record's path ends in its ID in brackets, which the saved adjustments must carry as
  // Process_ID.
  const id = Number(/\((\d+)\)$/.exec(record.path)![1]);
  await insert(page);
  expect(await portal.barriers()).toEqual([]);

  // With unsent changes, Search has to ask first. Answering No keeps them for the steps below.
  await button(page, 'Search').click();
  await expect(page.getByRole('dialog')).toContainText('you will lose these changes');
  await button(page, 'No').click();

  portal.disturb({ entity: 'ReprocessContractClosure', errors: 'Not now.', times: 1 });
  await button(page, 'Reprocess').click();
  const saved = async () => {
    // What is stored is read first, as others may have changed it.
    expect((await portal.nextRequest(ADJUSTMENTS)).method).toBe('GET');
    return (await portal.nextRequest(ADJUSTMENTS)).body.Adjustments;
  };
  const ids = { Process_ID: id, Period_ID: thisMonth.id, Supplement_ID: 1000001, Contract_ID: 10001010 };
  expect(await saved()).toEqual([
    expect.objectContaining({ Action: 'E', Value: 4.5, Adjustment_ID: expect.any(Number) }),
    { Action: 'I', Type: 'M', Value: -2.5, Name: 'Late ticket', ...ids },
  ]);
  await expect(page.getByRole('alert')).toContainText('Not now.');
  expect((await portal.nextRequest(ADJUSTMENTS)).method).toBe('GET');
  await button(page, 'Reprocess').click();
  expect(await saved()).toMatchObject([{ Action: 'A', Value: -2.5 }]);
  await expect(page.getByText('Reprocessing in progress')).toBeVisible();
  await expect(fact(page, 'Adjustments')).toHaveText('-2.5');
  await expect(fact(page, 'Status')).toHaveText('Reprocessing');
  portal.requests();
  await button(page, 'Back').click();
  await expect(closure(page)).toContainText('-2,50');
  // The list shows the new sum after Back without asking for the closures again. Waiting until the
  // page has settled makes the empty result meaningful.
  await settled(portal);
  expect(portal.requests('ContractClosureProcess')).toEqual([]);
});

test('the reprocessing starts after its save even if the screen is left', async ({ portal, page }) => {
  await list(portal, 'manager');
  await closure(page).click();
  await expect(button(page, 'Delete')).toBeVisible();
  // In a phone's window, the adjustments are shown as cards, which have no button to delete them.
  await page.setViewportSize(phone.viewport);
  await expect(page.locator('tes-figures tes-table-cards')).toContainText('Manual');
  await expect(button(page, 'Delete')).toBeHidden();
  await insert(page);
  // Keeps the save unfinished while the user moves to another screen. The reprocessing request
  // must still follow once the adjustments get their answer.
  const release = await hold(page, `**/${ADJUSTMENTS}*`);
  await button(page, 'Reprocess').click();
  await expect(button(page, 'Reprocess')).toBeDisabled();
  await portal.open(ADDRESS.teamMeetings);
  await expect(page.getByLabel('Planned Date (From)')).toBeVisible();
  release();
  expect((await portal.nextRequest('ReprocessContractClosure')).refused).toBeFalsy();
});

test('while adjustments are being sent none can be opened, and Back and Search wait for the outcome', async ({
  portal,
  page,
}) => {
  await list(portal, 'manager');
  await closure(page).click();
  await expect(button(page, 'Delete')).toBeVisible();
  // Nothing was edited here, but Reprocess still requests the adjustments, so the hold keeps the
  // page in its sending state for the checks below.
  const release = await hold(page, `**/${ADJUSTMENTS}*`);
  await button(page, 'Reprocess').click();
  await page.locator('tes-figures tbody').getByRole('row').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(button(page, 'Back')).toBeDisabled();
  await expect(button(page, 'Search')).toBeDisabled();
  release();
  await expect(page.getByText('Reprocessing in progress')).toBeVisible();
  await expect(button(page, 'Back')).toBeEnabled();
});

test('a ticked closure is closed even while facets and a search hide it', async ({ portal, page }) => {
  await list(portal, 'admin');
  await expect(button(page, 'Close Period')).toBeDisabled();
  // The locator is looked up anew at each use, so it finds the same closure again after the
  // filters have hidden it and it has been processed.
  const due = rows(page).filter({ hasText: '10001012' });
  await due.getByRole('checkbox').check();
  await page.getByRole('group', { name: 'Modality' }).getByLabel('Ticket').check();
  await page.getByRole('group', { name: 'Status' }).getByLabel('Pennding BU').check();
  // The search text works as a pattern. Together with the facets it leaves 10001011 and hides the
  // ticked 10001012, and this must survive opening a row and going back.
  await page.getByRole('searchbox').fill('aurora.* bu ');
  await expect(rows(page)).toContainText(['10001011']);
  await expect(rows(page)).toHaveCount(1);
  await rows(page).click();
  await button(page, 'Back').click();
  await expect(rows(page)).toHaveCount(1);

  // The tick counts although its row is hidden. Afterwards the button is disabled again, so the
  // closed contract doesn't stay selected.
  await button(page, 'Close Period').click();
  await yes(page);
  await expect(page.getByText('The selected Contract(s) have been successfully processed.')).toBeVisible();
  await page.getByRole('searchbox').fill('');
  await expect(due).toContainText('Processed');
  await expect(button(page, 'Close Period')).toBeDisabled();
});
