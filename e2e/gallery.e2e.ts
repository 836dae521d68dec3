import { expect, test } from './portal';

test.use({ gallery: true, language: 'pt_BR' });

test('the gallery shows the states of a widget', async ({ portal, page }) => {
  await portal.open('/gallery/look');
  await expect(page.getByRole('region', { name: 'Buttons' }).getByRole('button', { name: 'danger' })).toHaveCount(2);
  await portal.screenshot('gallery');
  expect(await portal.barriers('section')).toEqual([]);
});
