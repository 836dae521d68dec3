/*
 * Checks that typed or chosen input isn't lost without a question, and that nobody is asked when
 * nothing would be lost. The first tests are derived from the shared `visits`: the name of a visit
 * decides whether it counts as a form, `userOf` tells who signs in, and its `fill` brings up the
 * form. The other tests cover single situations: leaving during a save, Escape, a reload, Log Out
 * and a form with several tabs. Where a request has to be under way, `hold` is set up before the
 * click that sends it, and `release` is called later.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { cell, press, tab, title } from '../accounts/steps';
import { hold } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { button } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { CREATE } from '../requests/steps';
import { approveInBell, form, leave, opened } from '../session/steps';
import { userOf, visits } from './visits';

/** The first field in which somebody can write, outside filter panels, search boxes and selects. */
const FIELD = [
  'main :is(textarea, input:not([type=checkbox], [type=radio], [type=file], [role=combobox], [role=spinbutton])):enabled:not([readonly])',
  ':not(filter-panel *, .table-toolbar *, .ng-select *, quick-filter *)',
].join('');

const question = (page: Page) => page.getByRole('dialog').filter({ hasText: 'has not been sent yet' });

/**
 * Picks the visits by the end of their names: "hours approvers form" is tested, and "hours closure
 * new" matches too but is taken out by WITHOUT_TEXTS. Renaming a visit can therefore drop its form
 * from these tests without any failure.
 */
const FORMS = / (form|new|draft|change|to decide|resume|feedback|to enter)$/;
/** Forms that consist of choices alone. */
const WITHOUT_TEXTS = /^hours (closure new|apportionment new|periods form)$/;

for (const visit of visits.filter(({ name }) => FORMS.test(name) && !WITHOUT_TEXTS.test(name))) {
  const { name, route, fill } = visit;
  test(`${name} asks before typed text is lost, and not when it was deleted again`, async ({ portal, page }) => {
    await portal.signIn(userOf(visit)!);
    await portal.open(route);
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    await settled(portal);
    await fill?.(page, portal);
    await settled(portal);

    const field = page.locator(FIELD).filter({ visible: true }).first();
    const home = page.locator(`[navbar] a[href$="${ADDRESS.home}"]`).first();
    // The field may already hold a value, so it is kept for later. End puts the caret behind it,
    // and the typed digit makes the form differ from its first state: "12" becomes "127".
    const before = await field.inputValue();
    await field.press('End');
    await page.keyboard.type('7');
    await home.click();
    await button(question(page), 'No').click();
    await expect(question(page)).toBeHidden();
    // Brings back the exact first value. The second click on the same link must now lead to the
    // home page, and a question would keep the address from changing.
    await field.fill(before);
    await home.click();
    await expect(page).toHaveURL(new RegExp(ADDRESS.home));
  });
}

test('nobody is asked while a vacation is being saved, and a toast tells that it was', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(`${CREATE}?R_Group_ID=103&R_RequestType_ID=10`);
  const days = page.locator('#days-amount');
  // Replaces only the first character, so that 20 would become 10.
  await days.press('Home');
  await page.keyboard.press('Delete');
  await page.keyboard.type('1');
  const release = await hold(page, '**/ZVX_Vacation_Insert*');
  await button(page, 'Save').click();
  await page.getByRole('link', { name: 'Home' }).click();
  await opened(page);
  release();
  await expect(page.locator('tes-toasts')).toContainText(/Request \d+ was saved/);
});

test('Escape keeps what was typed, and every browser asks before a reload', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.feedback);
  const text = page.locator('main textarea');
  await text.fill('Quick and clear');
  // Older browsers ask only if the event has a `returnValue`.
  const asked = await page.evaluate(() => {
    // A BeforeUnloadEvent can't be made with `new`. It has to be cancelable, the last argument of
    // `initEvent`, or `preventDefault` would have no effect. Dispatching it by hand runs the
    // page's listeners without a real reload.
    const event = document.createEvent('BeforeUnloadEvent') as BeforeUnloadEvent;
    event.initEvent('beforeunload', false, true);
    dispatchEvent(event);
    return String(event.returnValue);
  });
  // The `returnValue` of this event is a text, so a `true` that a listener assigns is read back as
  // "true".
  expect(asked).toBe('true');
  await page.getByRole('link', { name: 'Home' }).click();
  await expect(question(page)).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(question(page)).toHaveCount(0);
  await expect(text).toHaveValue('Quick and clear');
});

test('Log Out asks once about all that would be lost', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.feedback);
  const text = page.locator('main textarea');
  await text.pressSequentially('Quick and clear');
  // Keeps the approval from being answered, so that the first Log Out meets two reasons to ask:
  // the pending approval and the typed text. Both must appear in a single dialog.
  const release = await hold(page, '**/WFActivityUserChoices*');
  await approveInBell(page);
  await leave(page);
  const dialog = page.getByRole('dialog');
  await expect(dialog).toContainText(/Something is still being sent.*has not been sent yet/);
  await button(dialog, 'No').click();
  release();
  // The approval must be finished before the second Log Out, because that dialog may only speak of
  // the text.
  await settled(portal);
  await expect(text).toHaveValue('Quick and clear');
  await leave(page);
  await expect(dialog).toContainText('has not been sent yet');
  await expect(dialog).not.toContainText('Something is still being sent');
  await button(dialog, 'Yes').click();
  await expect(form(page)).toBeVisible();
});

test('a group that was chosen but not saved is marked at its tab, and not lost without a question', async ({
  portal,
  page,
}) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.internalUsers);
  await cell(page, 'Ada Quintana').click();
  await tab(page, 'Groups');
  await page
    .getByRole('tabpanel')
    .getByRole('button', { name: /^Add (?!all)/ })
    .first()
    .click();
  await tab(page, 'User');
  await page.locator('#user-fullname').press('End');
  // Changes the other tab as well, so that Save has something to store there while the chosen
  // group stays unsaved.
  await page.keyboard.type('n');
  await press(page, 'Save');
  await expect(page.getByText('Record saved.')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Groups' })).toHaveAttribute('title', 'Not saved yet');
  await press(page, 'Back');
  await button(question(page), 'No').click();
  await tab(page, 'Groups');
  await press(page, 'Save');
  await expect(title(page)).toBeHidden();
});
