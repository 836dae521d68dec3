import { ADDRESS } from '../../src/app/core/addresses';
import { expect, test } from '../helpers/portal';

const home = ADDRESS.home;

test('the start page asks who comes', async ({ portal, page }) => {
  await portal.open('/');
  await expect(page.getByLabel('Password')).toBeEditable();
});

test('who has signed in finds the home screen again by its address', async ({ portal, page }) => {
  await portal.signIn('customer');
  await portal.open(home);
  await expect(page.getByRole('button', { name: 'User' })).toBeVisible();
});
