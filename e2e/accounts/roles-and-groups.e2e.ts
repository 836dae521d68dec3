/*
 * Checks how users are put into groups and roles, on the screens of the group, the role and the
 * user. Users are moved between a list of available ones and a list of chosen ones, by button,
 * mouse or keyboard, and nothing is stored until Save. The tests then compare the requests with
 * the moves, and look at what the form keeps after a tab change, a refusal or a cancel. The last
 * test uses a second window, in which a colleague deletes the group that is open in the first.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { colleague } from '../helpers/colleague';
import { expect, test } from '../helpers/portal';
import { button } from '../helpers/steps';
import { cell, choose, fill, press, rowsOf, sortBy, tab, title, writes } from './steps';

test('a group is created, and its tabs keep what was typed and moved', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.userGroups);
  await expect(page.getByRole('row', { name: 'GRP-03' })).toContainText(/Mailing list\s*Administrators\s*Yes/);
  // Opening the screen asks twice: once for the active groups, and once for up to 1000 groups by
  // name. The second request has no filter on IsActive, so its answer can also hold inactive
  // groups, which the test after this one looks for.
  expect(portal.requests('UserGroups').map(({ query }) => query)).toEqual([
    { $count: 'true', $filter: 'IsActive eq true' },
    { $count: 'true', $top: '1000', $skip: '0', $orderby: 'Name asc' },
  ]);

  await press(page, 'Create');
  await fill(page, { 'group-name': 'Night shift', 'group-description': 'Works at night' });
  await press(page, 'Save');
  await expect(page.getByText('This field is required.')).toHaveCount(2);
  await expect(page.locator('#user-group-type')).toBeFocused();
  await choose(page, { 'user-group-type': 'Approvers', 'group-admin': 'Administrators' });
  await press(page, 'Save');
  await expect(page.getByText('Record saved.')).toBeVisible();
  // A single body is expected, so the Save with two empty fields must not have sent anything.
  expect(writes(portal, 'UserGroups').map(({ body }) => body)).toEqual([
    {
      ...{ Value: '', Name: 'Night shift', Description: 'Works at night', Help: '', IsActive: true },
      ...{ UserGroupType_ID: 1000002, UserGroupAdmin_ID: 1000801 },
    },
  ]);

  await cell(page, 'Night shift').click();
  // The group becomes its own administrator. This change stays unsaved on its tab while the users
  // are edited and saved on the other.
  await choose(page, { 'group-admin': 'Night shift' });
  // Called only to discard the requests so far, so that the count below starts here.
  portal.requests();
  await tab(page, 'Users');
  await page.locator('#available-users-search').fill('ada q');
  // The button must add just the rows that the search left, which is Ada alone, and not the whole
  // list.
  await press(page, 'Add all');
  await expect(rowsOf(page, 'group-users')).toHaveText([/Ada Quintana/]);
  await tab(page, 'Group');
  await tab(page, 'Users');
  // Three requests cover both visits to the tab. Reading the lists again on the second visit would
  // raise the count and could undo the move that isn't saved yet.
  expect(portal.requests().filter(({ entity }) => /Users$/.test(entity))).toHaveLength(3);

  // The other tab holds a change that isn't saved yet, so the form stays open after this save.
  await press(page, 'Save');
  expect(await portal.nextRequest('UserGroupUsers')).toMatchObject({ method: 'POST', body: { AD_User_ID: 1000204 } });
  expect(await portal.nextRequest('UserGroupUsers')).toMatchObject({ method: 'GET' });
  await expect(button(page, 'Remove Ada Quintana')).toBeVisible();
  await tab(page, 'Group');
  await expect(page.locator('#group-admin option:checked')).toHaveText('Night shift');
  await press(page, 'Save');
  await expect(page.getByRole('row', { name: 'Works at night' })).toContainText(/Approvers\s*Night shift/);
});

test('a group shows the group that administers it, also when that is inactive', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.userGroups);
  const admin = page.locator('#group-admin option:checked');
  // GRP-06 comes first because its administrator is the inactive one. GRP-03 then shows that the
  // field follows the record and doesn't keep the previous name.
  for (const [code, name] of [
    ['GRP-06', 'Former administrators'],
    ['GRP-03', 'Administrators'],
  ]) {
    await cell(page, code).click();
    await expect(admin).toHaveText(name);
    await press(page, 'Back');
  }
});

test('a role loses a user by dragging and gets one by keyboard', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.accessRoles);
  const asked = async () => (await portal.nextRequest('Roles')).query;
  expect(await asked()).toEqual({ $count: 'true', $top: '5', $skip: '0', $orderby: 'Name asc' });
  await press(page, '3');
  // Page 3 with 5 rows a page skips (3 - 1) * 5 = 10 rows. Sorting afterwards must go back to the
  // first page.
  expect(await asked()).toMatchObject({ $top: '5', $skip: '10' });
  await sortBy(page, 'Active');
  expect(await asked()).toMatchObject({ $skip: '0', $orderby: 'IsActive desc' });

  await cell(page, 'Consultant').click();
  await expect(title(page)).toHaveText('Changing Consultant');
  const nuno = rowsOf(page, 'role-users').filter({ hasText: 'Nuno Figueiredo' });
  await nuno.hover();
  await page.mouse.down();
  const target = (await page.locator('#available-users').boundingBox())!;
  // The pointer travels in eight moves instead of one jump, so the page gets mouse events on the
  // way, as with a real drag.
  await page.mouse.move(target.x + 100, target.y + 100, { steps: 8 });
  await page.mouse.up();
  await expect(nuno).toHaveCount(0);
  expect(await portal.barriers()).toEqual([]);
  await press(page, 'Save');
  expect(await asked()).toMatchObject({ $skip: '0', $orderby: 'IsActive desc' });
  // Only the difference is sent: one DELETE for the user who left, and no write for those who
  // stay.
  expect(writes(portal, 'RoleUsers').map(({ method, path }) => `${method} ${path}`)).toEqual([
    'DELETE /api/odata/system/v1/RoleUsers(AD_User_ID=1000202,AD_Role_ID=1000013)',
  ]);

  await cell(page, 'Consultant').click();
  await expect(rowsOf(page, 'role-users')).toHaveCount(3);
  await rowsOf(page, 'available-users').last().scrollIntoViewIfNeeded();
  await expect(rowsOf(page, 'available-users')).toHaveCount(200);
  // Each user has a hidden flag that tells in which of the two lists he stands. The search must not look at its value.
  await page.locator('#available-users-search').fill('false');
  await expect(rowsOf(page, 'available-users')).toHaveCount(0);
  await page.locator('#available-users-search').fill('aurora');
  await expect(rowsOf(page, 'available-users').first()).toContainText('Aurora');
  const buttons = page.locator('#available-users button');
  for (const key of ['Tab', 'ArrowDown', 'Enter']) await page.keyboard.press(key);
  await expect(rowsOf(page, 'role-users')).toHaveCount(4);
  // The pressed button disappears together with its row. The focus must land on the button that
  // now stands in its place, or a keyboard user would lose his position. One Tab then leaves the
  // list, because the arrow keys move within it.
  await expect(buttons.nth(1)).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(button(page, 'Add all')).toBeFocused();
  await press(page, 'Cancel');
  await expect(rowsOf(page, 'role-users')).toHaveCount(3);
});

test('a customer’s administrator assigns his own users, as far as the backend lets him', async ({ portal, page }) => {
  await portal.signIn('customerAdmin');
  // The browser logs a failed request as an error of its own. The refusal and the disturbance
  // below cause such errors on purpose.
  portal.expectError(/^Failed to load resource/);
  await portal.open(ADDRESS.accessRoles);
  await cell(page, 'Auditor').click();
  await press(page, 'Add Carla Menezes');
  // Carla has just been added from this list, so it is loaded, and finding no foreign row means
  // something.
  await expect(rowsOf(page, 'available-users').filter({ hasNotText: 'Aurora Foods' })).toHaveCount(0);
  await press(page, 'Save');
  await expect(page.getByRole('alert')).toContainText('may not grant a role of the staff');
  await expect(button(page, 'Remove Carla Menezes')).toBeVisible();

  // The groups are loaded even if their types fail to load, and the error about the types stays visible.
  portal.disturb({ entity: 'UserGroupTypes', errors: 'No types today' });
  await portal.open(ADDRESS.userGroups);
  // The refused user is still an unsaved change, so leaving the screen asks for confirmation
  // first.
  await press(page, 'Yes');
  await expect(cell(page, 'Pilot users')).toBeVisible();
  await expect(page.getByRole('alert')).toContainText('No types today');
  portal.backend.calm();
  await cell(page, 'Pilot users').click();
  await tab(page, 'Users');
  await press(page, 'Add Carla Menezes');
  await press(page, 'Save');
  await expect(page.getByText('Record saved.')).toBeVisible();

  await portal.open(ADDRESS.partnerUsers);
  await cell(page, 'Carla Menezes').click();
  await tab(page, 'Groups');
  await expect(button(page, 'Remove Pilot users')).toBeVisible();
});

test('who changes or deletes a group that a colleague has deleted is told once, and sees the list', async ({
  portal,
  page,
}) => {
  portal.expectError(/404/);
  await portal.signIn('admin');
  await portal.open(ADDRESS.userGroups);
  const { page: other } = await colleague(portal, 'admin');
  await other.goto(`/#${ADDRESS.userGroups}`);
  const remove = async (window: Page) => {
    await press(window, 'Delete');
    await press(window, 'Yes');
  };
  const save = () => press(page, 'Save');
  // Each case names a group, what the first window does after the colleague has deleted it, and,
  // if needed, what it does before that. With GRP-06 the tab with the users is first opened when
  // the group is already gone. With GRP-07 it was opened in time, and only the save comes too
  // late.
  for (const [group, act, prepare] of [
    ['GRP-03', save],
    ['GRP-04', () => remove(page)],
    [
      'GRP-06',
      async () => {
        await tab(page, 'Users');
        await press(page, 'Add Ada Quintana');
        await save();
      },
    ],
    [
      'GRP-07',
      save,
      async () => {
        await tab(page, 'Users');
        await page.getByRole('table').last().getByRole('button').first().click();
      },
    ],
  ] as const) {
    // Both windows must show the record before the colleague deletes it. Otherwise the first
    // window might never open it, and the late change couldn't be tried.
    for (const window of [page, other]) {
      await cell(window, group).click();
      await expect(window.locator('#group-code')).toHaveValue(group);
    }
    await fill(page, { 'group-description': 'Changed' });
    await prepare?.();
    await remove(other);
    // No case deletes GRP-05, so its cell tells in each round that the window is back at the list.
    await expect(cell(other, 'GRP-05')).toBeVisible();
    await act();
    await expect(cell(page, 'GRP-05')).toBeVisible();
    await expect(cell(page, group)).toBeHidden();
    await expect(page.locator('tes-alert .alert')).toHaveText(/(doesn't exist|no longer exists)/);
    // The line above looks inside the alert. This one counts over the whole page, so that a second
    // message elsewhere is noticed too.
    await expect(page.getByText(/(doesn't exist|no longer exists)/)).toHaveCount(1);
  }
});
