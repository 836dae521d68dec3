import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import type { Disturbance } from '../../stand-in/server';
import { expect, type Portal, test } from '../helpers/portal';
import { settled } from '../helpers/waiting';
import { chooseType, CREATE, description, file, held, save, unfold } from './steps';

// Whatever happens to a new request: its document may take effect only if the screen says that the request was stored.

const pick = (page: Page, id: string, label: string) => page.locator(`#${id}`).selectOption({ label });

/**
 * The documents that are stored and set in process before their request, so that they could take effect without it. Each has
 * the steps that fill in its form; the keys are the backend's tables.
 */
const documents: Record<string, (page: Page) => Promise<unknown>> = {
  ZVX_Vacation: (page) => page.locator('#days-amount').fill('10'),
  ZVX_TimesheetAdjustment: async (page) => {
    await page.locator('#date').fill('01/09/2024');
    await pick(page, 'resason', 'Work at the customer');
    await page.locator('#exit').fill('17:00');
  },
  ZV_JobVacancy: async (page) => {
    await page.locator('#prerequisites').fill('Patience');
    for (const id of 'organization business-unit department office seniority work-group appointment-group'.split(' '))
      await page.locator(`#${id}`).selectOption({ index: 1 });
    await pick(page, 'reason', 'Replacement');
    await page.locator('#collaborator').pressSequentially('Zanetti Pau');
    await page.getByRole('option', { name: 'Paulo Zanetti' }).first().click();
    await pick(page, 'assignment', 'Developer');
    await pick(page, 'module', 'Controlling');
  },
  ZV_Logistic: async (page) => {
    await page.locator('#date-from').fill('01/15/2024');
    await page.locator('#date-to').fill('01/16/2024');
    await page.locator('#date-to').blur();
    await page.locator('input[type=file]').setInputFiles(file);
  },
  ZVX_WelcomeKit: async (page) => {
    await unfold(page, 'Environment');
    await pick(page, 'environment', 'Test');
    for (const [id, text] of Object.entries({
      ip: '192.0.2.7',
      sysId: 'Q07',
      user: 'support',
      password: 'x',
      clientValue: '100',
    }))
      await page.locator(`#${id}`).fill(text);
    await page.getByRole('button', { name: 'Add environment' }).click();
  },
  ZV_CRPActivity: async (page) => {
    await pick(page, 'movement', 'Points Rescue');
    await page.locator('#customer').selectOption('1000502');
    await pick(page, 'activity-type', 'Discount on an invoice');
    await page.locator('#costHours').fill('1');
  },
};

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const cancel = ({ page }: Portal) => button(page, 'Cancel').click();
/** Closes the message too, so that it can't be taken for the next one. */
const toast =
  (hasText: RegExp) =>
  ({ page }: Portal) =>
    page.locator('.toast').filter({ hasText }).getByRole('button').click();
const hadArrived = toast(/Request \d+ had been stored all the same/);
const says = (text: string | RegExp) => (portal: Portal) => expect(portal.page.getByText(text).first()).toBeVisible();

/** Nobody is asked while something is being saved: the save goes on. */
async function leave(portal: Portal, asked = true) {
  await portal.open(ADDRESS.home);
  if (asked) await button(portal.page, 'Yes').click();
  await expect(portal.page.locator('#formContent')).toHaveCount(0);
}

/** Chooses another group or type, which replaces the form of the document. */
async function chooseOther(page: Page, id: string, label: string) {
  await pick(page, id, label);
  await button(page, 'Yes').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/** A request of another type is stored at once, whatever is in doubt about the first one. */
async function requestAccess({ page }: Portal) {
  await chooseOther(page, 'group-select', 'IT');
  await pick(page, 'type-select', 'Access');
  await pick(page, 'priority-select', 'High');
  await description(page).fill('For the new colleague');
  await save(page);
  await expect(description(page)).toHaveValue('');
}

interface Outcome {
  name: string;
  fault?: Disturbance;
  /**
   * What the user does after Save, step by step. With `hurried`, he doesn't wait for the end of the save before the first step.
   */
  then: ((portal: Portal) => Promise<unknown>)[];
  hurried?: boolean;
  /** Whether the request is stored in the end, together with its document. */
  stored?: boolean;
}

const refused: Disturbance = { entity: 'Request', method: 'POST', errors: 'The group is on holiday.' };
const walk = (table: string): Outcome[] => [
  { name: 'accepted', then: [says(/^Request \d+ was saved/)], stored: true },
  { name: 'refused, and cancelled', fault: refused, then: [cancel] },
  {
    name: 'refused, and another type chosen',
    fault: refused,
    then: [({ page }) => chooseOther(page, 'type-select', 'Select')],
  },
  { name: 'refused, and left', fault: refused, then: [leave] },
  {
    name: 'left while it is sent, and refused',
    fault: { ...refused, slow: 2000 },
    then: [(portal) => leave(portal, false)],
    hurried: true,
  },
  { name: 'cut off before it is stored, and cancelled', fault: { ...refused, cut: 'at once' }, then: [cancel] },
  {
    name: 'stored without an answer, and cancelled',
    fault: { entity: 'Request', method: 'POST', cut: 'before the answer' },
    then: [cancel, hadArrived],
    stored: true,
  },
  {
    name: 'stored without an answer, and saved again',
    fault: { entity: 'Request', method: 'POST', cut: 'before the answer', times: 1 },
    then: [({ page }) => save(page), toast(/The record .* was saved/), cancel],
    stored: true,
  },
  {
    name: 'stored without an answer, and something else requested',
    fault: { entity: 'Request', method: 'POST', cut: 'before the answer', times: 1 },
    then: [requestAccess, hadArrived],
    stored: true,
  },
  {
    name: 'its document stored without an answer, and cancelled',
    fault: { entity: `${table}*`, method: 'POST', cut: 'before the answer', times: 1 },
    then: [cancel],
  },
];

for (const [table, fill] of Object.entries(documents)) {
  test(`${table}: after each outcome the backend holds what the screen says`, async ({ portal, page }) => {
    test.slow();
    await page.clock.setFixedTime(new Date('2024-01-10T09:00:00'));
    await portal.signIn(table === 'ZV_CRPActivity' ? 'helena' : 'nuno');
    for (const { name, fault, then, hurried, stored } of walk(table))
      await test.step(name, async () => {
        await portal.open(CREATE);
        await chooseType(page, table);
        const before = await held(page, table);
        await fill(page);
        if (fault) portal.disturb(fault);
        await save(page);
        for (const step of then) {
          if (!hurried) await settled(portal);
          await step(portal);
        }
        await settled(portal);
        portal.backend.calm();
        const after = await held(page, table);
        const documents = after.documents.filter((id) => !before.documents.includes(id));
        const requested = after.requested.filter((id) => !before.requested.includes(id));
        expect([documents.length, requested], name).toEqual(stored ? [1, documents] : [0, []]);
      });
  });
}
