import { expect, test } from '../helpers/portal';

test.use({ gallery: true });

test('a field is never rewritten while somebody types in it', async ({ portal, page }) => {
  await portal.open('/gallery/form');
  const form = page.getByRole('region', { name: 'Every kind of field' });
  const read = (label: string) =>
    page.getByRole('region', { name: 'The same values to read' }).locator(`dt:text-is("${label}") + dd`);
  const cases = [
    ['Cost', '1 2 . 5 Backspace 7', '12.7'],
    ['Cost', '9 0 0 . 5 0 Backspace Backspace 7 5', '900.75'],
    ['Cost', '1 0 0 0 Home Delete 2', '2000'],
    ['Days', '5 0 0 Backspace', '50'],
    ['Days', '5 0 0 Tab', '365'],
    ['Name', 'a c ArrowLeft b x Backspace', 'abc'],
    ['Phone', '2 1 9 3 3 3 3 4 4 4 4', '(21) 93333-4444'],
  ];
  for (const [label, keys, expected] of cases) {
    await form.getByRole('button', { name: 'Clear', exact: true }).click();
    const field = form.getByLabel(label);
    await field.selectText();
    for (const key of keys.split(' ')) await page.keyboard.press(key);
    await expect(field).toHaveValue(expected);
    await expect(read(label)).toHaveText(expected);
  }
});

test('faults show once, take the focus and go when they are mended', async ({ portal, page }) => {
  await portal.open('/gallery/form');
  const form = page.getByRole('region', { name: 'Every kind of field' });
  await form.getByLabel('Moment').fill('01/31/2024');
  await form.getByLabel('Moment').press('Tab');
  const time = form.getByRole('textbox', { name: 'Set time' });
  await time.fill('25:00');
  await form.getByRole('button', { name: 'Check' }).click();
  await expect(form.getByRole('alert')).toHaveText([...Array(3).fill('This field is required.'), 'Invalid value.']);
  await expect(form.getByLabel('City')).toBeFocused();
  expect(await portal.barriers()).toEqual([]);

  await form.getByLabel('City').selectOption('Lisbon');
  await form.getByLabel('Name').fill('Ana');
  await time.fill('9:30');
  await time.press('Tab');
  await expect(form.getByRole('alert')).toHaveCount(1);
  await expect(page.getByText('01/31/2024 09:30')).toBeVisible();
});
