/*
 * Checks what a visitor first meets: the sign-in form, the home screen once a user is signed in,
 * and an alert when the storage can't be read.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, test } from '../helpers/portal';

const home = ADDRESS.home;

test('the start page shows the sign-in form', async ({ portal, page }) => {
  await portal.open('/');
  await expect(page.getByLabel('Password')).toBeEditable();
});

test('a signed-in user can open the home screen by its address', async ({ portal, page }) => {
  await portal.signIn('customer');
  await portal.open(home);
  await expect(page.getByRole('button', { name: 'User' })).toBeVisible();
});

test('who comes with a browser that blocks the storage is told so', async ({ portal, page }) => {
  portal.expectError(/Access is denied/);
  // An init script runs before the scripts of the page, so even their first read of localStorage
  // throws.
  await page.addInitScript(() =>
    Object.defineProperty(window, 'localStorage', {
      get: () => {
        throw new Error('Access is denied for this document.');
      },
    }),
  );
  await portal.open('/');
  await expect(page.getByRole('alert')).toContainText('allow them for this page');
});
