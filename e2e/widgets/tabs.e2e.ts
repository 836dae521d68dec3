/*
 * Drives the tabs and switches of the gallery page in a real browser. The first test uses only the
 * keyboard once a field is filled, and the second compares switch states and tab counts after each
 * press.
 */
import { expect, test } from '../helpers/portal';

test.use({ gallery: true });

test('tabs work by keyboard and keep what was typed', async ({ portal, page }) => {
  await portal.open('/gallery/tabs');
  const name = page.getByLabel('Name', { exact: true });
  await name.fill('Ana');
  // Arrow keys move only the focus: the panel with the field stays visible until Enter or Space
  // picks the focused tab.
  for (const key of ['Shift+Tab', 'ArrowLeft', 'ArrowLeft']) await page.keyboard.press(key);
  await expect(page.getByRole('tab', { name: 'Groups' })).toBeFocused();
  await expect(name).toBeVisible();
  for (const key of ['Enter', 'Space']) await page.keyboard.press(key);
  await expect(page.getByRole('tabpanel', { name: 'Groups' })).toHaveText('Groups read: 2');
  await expect(name).toBeHidden();
  for (const key of ['Home', 'Enter']) await page.keyboard.press(key);
  await expect(name).toBeVisible();
  await expect(name).toHaveValue('Ana');
});

test('a switch shows what its screen says, and tabs can come later', async ({ portal, page }) => {
  await portal.open('/gallery/tabs');
  const refused = page.getByRole('switch', { name: 'Refused' });
  await refused.click();
  await page.getByRole('switch', { name: 'Locked on' }).press('Space');
  // Counted before "Stored" is pressed, so the step from three tabs to five is tied to that
  // switch.
  await expect(page.getByRole('tab')).toHaveCount(3);
  await page.getByRole('switch', { name: 'Stored' }).press('Space');
  await expect(page.getByRole('tab')).toHaveCount(5);
  await expect(page.getByRole('switch', { name: 'Stored' })).toBeChecked();
  await expect(page.getByText('Asked for false')).toBeVisible();
  await expect(refused).toBeChecked();
  expect(await portal.barriers()).toEqual([]);
});
