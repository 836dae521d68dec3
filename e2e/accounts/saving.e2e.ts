/*
 * Checks what a form does between pressing Save and the answer, and after a save that failed.
 * Answers are held back until the test releases them, which leaves time to type, click and try to
 * leave. The second part repeats one test for three kinds of failure and then counts the stored
 * addresses, since a second try must not add another.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { hold } from '../helpers/answers';
import { expect, tablet, test } from '../helpers/portal';
import { button, rows } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { cell, press, tab, title, writes } from './steps';

test.use(tablet);

test('a form can be neither changed nor left while it is saved, and a refused save leaves it as it was', async ({
  portal,
  page,
}) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.externalSystems);
  // The pattern ends right after the entity's name, so requests with a query string, such as those
  // for lists, are not held.
  const refuse = await hold(page, /ExternalSystems$/);
  await press(page, 'Create');
  const [name, help] = [page.locator('#name'), page.locator('#help')];
  await name.click();
  await page.keyboard.type('Shop');
  portal.disturb({ entity: 'ExternalSystems', method: 'POST', errors: 'Not now.', times: 1 });
  await page.keyboard.press('Enter');
  await expect(page.locator('form.held')).toBeVisible();
  await page.keyboard.type(' and more');
  await page.keyboard.press('Backspace');
  await expect(name).toBeFocused();
  const at = (await help.boundingBox())!;
  // A plain mouse click at a position, because a click through the locator would wait until the
  // field can be clicked.
  await page.mouse.click(at.x + 20, at.y + 20);
  // This inserts text without any key events, as some input methods do, so blocking keys alone
  // would not be enough to pass.
  await page.keyboard.insertText('Lost');
  await expect(name).toBeFocused();
  await expect(button(page, 'Back')).toBeDisabled();
  refuse();
  await expect(page.getByText('Not now.')).toBeVisible();
  await expect(name).toHaveValue('Shop');
  await expect(help).toHaveValue('');
  await name.click();
  await page.keyboard.press('End');
  await page.keyboard.type('s');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Record saved.')).toBeVisible();
  // Neither the text typed during the save nor the Backspace has left a trace. The second name is
  // the first one plus the single letter typed afterwards.
  expect(writes(portal, 'ExternalSystems').map(({ body }) => body.Name)).toEqual(['Shop', 'Shops']);

  // The same must hold on screens where users are moved between two lists.
  await portal.open(ADDRESS.accessRoles);
  for (const open of [
    async () => cell(page, 'Auditor').click(),
    async () => {
      await portal.open(ADDRESS.userGroups);
      await cell(page, 'Pilot users').click();
      await tab(page, 'Users');
    },
  ]) {
    await open();
    await press(page, 'Add Ada Quintana');
    const answer = await hold(page, /(RoleUsers|UserGroupUsers)/);
    // The pattern covers RoleUsers and UserGroupUsers, so one line serves both screens.
    portal.disturb({ entity: '*Users', method: 'POST', errors: 'Not today.', times: 1 });
    await press(page, 'Save');
    await expect(button(page, 'Back')).toBeDisabled();
    answer();
    await expect(page.getByText('Not today.')).toBeVisible();
    await settled(portal);
    await expect(button(page, 'Remove Ada Quintana')).toBeVisible();
    // Ada is still chosen, but not stored.
    await press(page, 'Back');
    await press(page, 'Yes');
    await expect(title(page)).toBeHidden();
    await expect(page.getByText('Not today.')).toBeHidden();
  }
});

for (const [outcome, trouble] of [
  ['is refused', { errors: 'Not now.' }],
  ['gets lost on its way', { cut: 'at once' }],
  ['is stored, but its answer gets lost', { cut: 'before the answer' }],
] as const)
  test(`a new address is stored only once when its first save ${outcome}`, async ({ portal, page }) => {
    const street = page.locator('#bpartner-address-street');
    const open = () => cell(page, 'C000102').click();
    const addresses = rows(page.locator('register-form'));
    await portal.signIn('admin');
    await portal.open(ADDRESS.businessPartners);
    await open();
    // The addresses must be there before they are counted, or the number compared at the end would
    // be too low.
    await expect(addresses.first()).toContainText('Colombia');
    const before = await addresses.count();
    await press(page, 'Create');
    await street.click();
    await page.keyboard.type('Second');
    portal.disturb({ entity: 'BusinessPartners', method: 'PUT', times: 1, ...trouble });
    await press(page, 'Save');
    await expect(page.getByRole('alert')).toBeVisible();
    // The text changes between the two saves. If the backend already holds "Second", the next save
    // must turn that address into "Second Street" and not add a new one beside it, so the count
    // grows by exactly one in all three cases.
    await street.press('End');
    await page.keyboard.type(' Street');
    await press(page, 'Save');
    await expect(title(page)).toBeHidden();
    await open();
    await expect(addresses.last()).toContainText('Second Street');
    await expect(addresses).toHaveCount(before + 1);
  });
