import { expect, test } from '../helpers/portal';

const home = '/app/6e1962e3-cf80-4e52-99b4-58f6314b2138';

test('the start page asks who comes', async ({ portal, page }) => {
  await portal.open('/');
  await expect(page.getByLabel('Password')).toBeEditable();
});

test('who has signed in finds the home screen again by its address', async ({ portal, page }) => {
  await portal.signIn('customer');
  await portal.open(home);
  await expect(page.getByRole('button', { name: 'User' })).toBeVisible();
});
