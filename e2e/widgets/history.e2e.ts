/*
 * Pages through a history of twelve entries and back, then opens a link from it. The steps build
 * on each other: 5 entries, 10, 12 and 10 again, with the number still hidden on the button.
 */
import { expect, test } from '../helpers/portal';

test.use({ gallery: true });

test('a history shows five entries more or less at a time, and opens links beside the page', async ({
  portal,
  page,
  context,
}) => {
  await portal.open('/gallery/history');
  const twelve = page.getByRole('region', { name: 'Twelve entries' });
  const [more, hide] = [
    twelve.getByRole('button', { name: /^Show More/ }),
    twelve.getByRole('button', { name: 'Hide' }),
  ];
  const shows = async (entries: number, label: string | null, canHide: boolean) => {
    await expect(twelve.getByRole('article')).toHaveCount(entries);
    // An empty list means that the button must not exist.
    await expect(more).toHaveText(label ? [label] : []);
    await expect(hide).toHaveCount(canHide ? 1 : 0);
  };
  await shows(5, 'Show More (7)', false);
  await more.click();
  await shows(10, 'Show More (2)', true);
  await more.click();
  await shows(12, null, true);
  await hide.click();
  await shows(10, 'Show More (2)', true);

  await context.route('https://example.com/**', (route) => route.fulfill({ body: 'Notes' }));
  // The wait has to begin before the click, or the popup could open unnoticed.
  const opened = page.waitForEvent('popup');
  await twelve.getByRole('link', { name: 'notes' }).first().click();
  await expect((await opened).getByText('Notes')).toBeVisible();
  await expect(more).toBeVisible();
  expect(await portal.barriers()).toEqual([]);
});
