/*
 * Presses the star at a screen's title and checks that its caption follows what the backend has
 * stored. The first test goes from adding to removing. The other two make one request fail through
 * `portal.disturb`; `times: 1` lets later requests through again.
 */
import { expect, test } from '../helpers/portal';

test.use({ gallery: true });

test.beforeEach(async ({ portal }) => {
  await portal.signIn('manager');
  await portal.open('/gallery/page-title');
});

test('the star adds a screen to the favourites and takes it out again', async ({ portal, page }) => {
  const title = page.getByRole('region', { name: 'A screen of the menu' });
  await expect(title.getByRole('listitem').first()).toHaveText('YOU ARE HERE');
  await title.getByRole('button', { name: 'Click to add to your favourites.' }).click();
  const full = title.getByRole('button', { name: 'Click to remove from your favorites.' });
  await expect(full).toBeVisible();
  const [added] = portal.requests('AppUserFavourites').filter(({ method }) => method === 'POST');
  expect(added.body).toMatchObject({ SeqNo: 9999 });
  // After a reload the star can be full only if the favourite was really stored.
  await page.reload();
  await full.click();
  await expect(title.getByRole('button', { name: 'Click to add to your favourites.' })).toBeVisible();
});

test('a star that cannot be changed says so and stays as it was', async ({ portal, page }) => {
  const title = page.getByRole('region', { name: 'A screen of the menu' });
  const star = title.getByRole('button', { name: 'Click to add to your favourites.' });
  await expect(star).toBeVisible();
  // Set up once the star is visible: no method is given, so a request made while the page loads
  // could use up the one failure.
  portal.disturb({ entity: 'AppUserFavourites', status: 500, times: 1 });
  await star.click();
  await expect(title.getByRole('alert')).toBeVisible();
  await expect(star).toBeVisible();
});

test('the star is full if the screen turns out to be a favourite already', async ({ portal, page }) => {
  const title = page.getByRole('region', { name: 'A screen of the menu' });
  const star = title.getByRole('button', { name: 'Click to add to your favourites.' });
  // The favourite gets stored but its answer is lost, so the second click meets an entry that
  // exists already.
  portal.disturb({ entity: 'AppUserFavourites', method: 'POST', cut: 'before the answer', times: 1 });
  await star.click();
  await expect(title.getByRole('alert')).toBeVisible();
  await star.click();
  await expect(title.getByText('This is a favourite already.')).toBeVisible();
  await expect(title.getByRole('button', { name: 'Click to remove from your favorites.' })).toBeVisible();
});
