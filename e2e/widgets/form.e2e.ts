/*
 * Types, clicks and pastes into the form and the masked fields as a user would, and compares the
 * text in the field with what is expected. Where the form's own value matters too, `held` reads it
 * from the region that repeats the values. Several tests look at a field both while it is being
 * typed in and after it was left, because leaving it is the moment when text gets its final form
 * and faults are reported.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../helpers/portal';

test.use({ gallery: true });

const everyField = (page: Page) => page.getByRole('region', { name: 'Every kind of field' });
/** The value that the form holds for the field with this caption. */
const held = (page: Page, label: string) =>
  page.getByRole('region', { name: 'The same values to read' }).locator(`dt:text-is("${label}") + dd`);

async function press(page: Page, keys: string): Promise<void> {
  // The blank separates the keys, so it can't be typed this way itself. Names such as `Backspace`
  // or `Shift+Tab` count as one press.
  for (const key of keys.split(' ')) await page.keyboard.press(key);
}

test('a field is never rewritten while somebody types in it', async ({ portal, page }) => {
  await portal.open('/gallery/form');
  const form = everyField(page);
  // In the first case 12.5 loses its 5 and gets a 7. In the third, 1000 becomes 000 and then 2000,
  // which works only if the zeros are left alone in between. Likewise 500 in Days may stand until
  // Tab, and becomes 365 then. The case of Name shows that the caret keeps its place: "ac", back
  // by one, "b" in the middle.
  const cases = [
    ['Cost', '1 2 . 5 Backspace 7', '12.7'],
    ['Cost', '9 0 0 . 5 0 Backspace Backspace 7 5', '900.75'],
    ['Cost', '1 0 0 0 Home Delete 2', '2000'],
    ['Days', '5 0 0 Backspace', '50'],
    ['Days', '5 0 0 Tab', '365'],
    ['Days', 'Enter', '400'],
    ['Name', 'a c ArrowLeft b x Backspace', 'abc'],
    ['Phone', '2 1 9 3 3 3 3 4 4 4 4', '(21) 93333-4444'],
  ];
  for (const [label, keys, expected] of cases) {
    await form.getByRole('button', { name: 'Clear', exact: true }).click();
    const field = form.getByLabel(label);
    // Selecting the text also gives the field the focus, which the key presses below rely on.
    await field.selectText();
    await press(page, keys);
    await expect(field).toHaveValue(expected);
    await expect(held(page, label)).toHaveText(expected);
  }
});

test('what is typed takes the place of what was clicked', async ({ portal, page }) => {
  await portal.open('/gallery/form');
  const cost = everyField(page).getByLabel('Cost');
  for (const clicks of [1, 2]) {
    await cost.fill('0');
    // The field is left first, so that the clicks below enter it afresh.
    await page.keyboard.press('Tab');
    for (let click = 0; click < clicks; click++) await cost.click({ position: { x: 4, y: 15 } });
    // If the 0 stayed beside what is typed, the field would read 350 or 035.
    await page.keyboard.type('35');
    await expect.soft(cost, `${clicks} clicks`).toHaveValue('35');
  }

  await portal.open('/gallery/mask');
  const hours = page.getByLabel('Hours');
  // From the first digit of "10:00" to the last.
  for (let x = 14; x < 50; x += 4) {
    await hours.fill('10:00');
    // A browser's own double click takes the digits on one side of the colon, and the 9 would then
    // leave "9:00" or "10:9". The whole time has to be selected wherever the click lands.
    await hours.dblclick({ position: { x, y: 15 } });
    await page.keyboard.type('9');
    await expect.soft(hours, `${x} pixels from the left`).toHaveValue('9');
  }
});

test.describe('a number', () => {
  test.use({ language: 'pt_BR' });

  test('is read as the portal’s language writes it, and the field then shows how it was read', async ({
    portal,
    page,
  }) => {
    await portal.open('/gallery/form');
    const cost = everyField(page).getByLabel('Cost');
    // Each row holds the keys, the text while typing and the text after leaving. A single comma or
    // point before exactly three digits is read as grouping, so "12,345" becomes 12345, while
    // "32.5" becomes "32,5". The arrow keys step by a hundredth: two presses take "0,1" to "0,12",
    // and a press down in an empty field gives 0.
    for (const [keys, typed, left] of [
      ['1 , 2 5 0 . 5 0', '1,250.50', '1250,50'],
      ['1 . 2 5 0', '1.250', '1250'],
      ['1 2 , 3 4 5', '12,345', '12345'],
      ['1 2 . 5 Home Delete 3', '32.5', '32,5'],
      ['0 , 1 ArrowUp ArrowUp', '0,12', '0,12'],
      ['ArrowDown', '0', '0'],
    ]) {
      await cost.selectText();
      // The leading Backspace empties the field, as the last row begins with an arrow key, which
      // wouldn't replace the selected text.
      await press(page, `Backspace ${keys}`);
      await expect(cost).toHaveValue(typed);
      await page.keyboard.press('Tab');
      await expect(cost).toHaveValue(left);
      // The value to read has no closing zero. "1250,50" is the one row that this changes, to
      // "1250,5".
      await expect(held(page, 'Cost')).toHaveText(left.replace(/,50$/, ',5'));
    }
    await cost.selectText();
    await press(page, '- 3 Tab');
    // The double click has to take the minus sign along with the 3, or the 8 would make -8.
    await cost.dblclick();
    await page.keyboard.type('8');
    await expect(cost).toHaveValue('8');
  });

  test('that cannot be read says so when it is left, and is refused', async ({ portal, page }) => {
    await portal.open('/gallery/form');
    const form = everyField(page);
    const message = form.getByRole('alert').getByText('Valor inválido.');
    await form.getByLabel('Cost').focus();
    await press(page, '5 k');
    await expect(form.getByLabel('Cost')).toHaveValue('5k');
    // The letter stays in the field, and nothing is reported as long as the user is still in it.
    await expect(message).toHaveCount(0);
    // The click takes as long as a real one. The message that appears meanwhile must not move the button away.
    await form.getByRole('button', { name: 'Check' }).click({ delay: 150 });
    await expect(message).toBeVisible();
    // Leaving Cost accounts for one alert. The others come from the check, so a count of four also
    // proves that the click reached its button.
    await expect(form.getByRole('alert')).toHaveCount(4);
    await form.getByLabel('Cost').focus();
    await press(page, 'End Backspace');
    // The message goes as soon as "5k" is mended to "5", before the field is left again.
    await expect(message).toHaveCount(0);
  });
});

test('a masked field leaves what is corrected or pasted as typed, and shows it in its form when it is left', async ({
  portal,
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await portal.open('/gallery/mask');
  // Each row holds the field, the pasted text, the keys that follow and the result. "16:30"
  // becomes "216:30" and then "26:30", which stays although no clock shows it. The mask is applied
  // on Tab or Enter, as for "130", which becomes "1:30"; "10:5" doesn't fit it and is left as it
  // is.
  for (const [label, pasted, keys, expected] of [
    ['Phone', '+55 11 95550-0101', 'End 2', '+55 11 95550-01012'],
    ['Phone', '+', '5 7 3 0 0', '+57300'],
    ['Phone', '0055 11 95550-0101', 'End', '0055 11 95550-0101'],
    ['Phone', '11 95550-0101', 'x ArrowLeft 7 Delete', '11 95550-01017'],
    ['Phone', '11 95550-0101', 'Tab', '(11) 95550-0101'],
    ['Hours', '12:59', 'Home Delete', '2:59'],
    ['Hours', '16:30', 'Home 2 Delete', '26:30'],
    ['Hours', '10:00', 'Shift+ArrowLeft Shift+ArrowLeft 5', '10:5'],
    ['Hours', '10:5', 'Tab', '10:5'],
    ['Hours', '12:30', 'Home ArrowRight ArrowRight Delete', '1230'],
    ['Hours', '130', 'Enter', '1:30'],
  ]) {
    await page.getByLabel(label).selectText();
    await page.evaluate((text) => navigator.clipboard.writeText(text), pasted);
    // A real paste runs the field's paste handling, which `fill` would pass by.
    await press(page, `ControlOrMeta+v ${keys}`);
    await expect(page.getByLabel(label)).toHaveValue(expected);
  }
});

test('a pasted text that is too long stays whole, and is refused with its limit', async ({ portal, page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await portal.open('/gallery/form');
  await everyField(page).getByLabel('Name').focus();
  await page.evaluate(() => navigator.clipboard.writeText('Ana Prado\n'));
  await press(page, 'ControlOrMeta+v ControlOrMeta+v');
  // What becomes of the pasted line break may differ, hence the optional blanks. Two pastes make
  // 18 to 20 characters, which still fit; the third goes over the limit of 20.
  await expect(everyField(page).getByLabel('Name')).toHaveValue(/^Ana Prado ?Ana Prado ?$/);
  await press(page, 'ControlOrMeta+v');
  await everyField(page).getByRole('button', { name: 'Check' }).click();
  const message = everyField(page).getByText('Only 20 characters fit into this field.');
  await expect(message).toBeVisible();
  await everyField(page).getByLabel('Name').fill('Ana Prado');
  await expect(message).toHaveCount(0);
});

test('a time can be typed before its date, and stays when another date takes its place', async ({ portal, page }) => {
  await portal.open('/gallery/form');
  const time = everyField(page).getByRole('textbox', { name: 'Set time' });
  await time.focus();
  await press(page, '0 8 : 3 0 Tab');
  await expect(time).toHaveValue('08:30');
  // The list has one entry, so the time without a date may cause this alert and no other.
  await expect(everyField(page).getByRole('alert')).toHaveText(['Choose date']);
  await everyField(page).getByLabel('Moment').focus();
  await press(page, '0 1 / 3 1 / 2 0 2 4 Tab');
  await expect(held(page, 'Moment')).toHaveText('01/31/2024 08:30');
  await expect(everyField(page).getByRole('alert')).toHaveCount(0);

  await everyField(page).getByLabel('Moment').selectText();
  await press(page, 'Backspace Tab');
  // Emptying the date must not take the time along. The next date is joined with it again.
  await expect(time).toHaveValue('08:30');
  await press(page, 'Shift+Tab 0 2 / 0 1 / 2 0 2 4 Tab');
  await expect(held(page, 'Moment')).toHaveText('02/01/2024 08:30');
  await everyField(page).getByLabel('Moment').selectText();
  await press(page, 'Backspace');
  await time.selectText();
  await press(page, 'Backspace Tab');
  // Once date and time are both empty, the form holds nothing and asks for nothing, whereas a time
  // alone asked for its date.
  await expect(held(page, 'Moment')).toHaveText('');
  await expect(everyField(page).getByRole('alert')).toHaveCount(0);
});

test('faults show once, take the focus and go when they are mended', async ({ portal, page }) => {
  await portal.open('/gallery/form');
  const form = page.getByRole('region', { name: 'Every kind of field' });
  await form.getByLabel('Moment').fill('01/31/2024');
  await form.getByLabel('Moment').press('Tab');
  const time = form.getByRole('textbox', { name: 'Set time' });
  await time.fill('25:00');
  await form.getByRole('button', { name: 'Check' }).click();
  // The list fixes number and order: three empty fields, and one fault for 25:00. Moment has a
  // date, so it must not be reported as missing as well.
  await expect(form.getByRole('alert')).toHaveText([...Array(3).fill('This field is required.'), 'Invalid value.']);
  await expect(form.getByLabel('City')).toBeFocused();
  expect(await portal.barriers()).toEqual([]);

  await form.getByLabel('City').selectOption('Lisbon');
  await form.getByLabel('Name').fill('Ana');
  await time.fill('9:30');
  await time.press('Tab');
  // City, Name and the time are mended, which takes three of the four alerts away.
  await expect(form.getByRole('alert')).toHaveCount(1);
  await expect(page.getByText('01/31/2024 09:30')).toBeVisible();
});

test('a typed text that chooses no option is reported when the field is left, and refused', async ({
  portal,
  page,
}) => {
  await portal.open('/gallery/form');
  const form = everyField(page);
  const message = form.getByRole('alert').getByText('"o"');
  for (const label of ['Stops', 'Office']) {
    const field = form.getByLabel(label);
    await field.click();
    await page.keyboard.type('o');
    // The click takes as long as a real one. The message that appears meanwhile must not move the button away.
    await form.getByRole('button', { name: 'Check' }).click({ delay: 150 });
    await expect(message).toBeVisible();
    await expect(form.getByText('This field is required.')).toHaveCount(3);
    // The first press is refused and leads back to the field, where the text can still be
    // corrected.
    await expect(field).toBeFocused();
    // If the user presses the button again, he goes on without a choice.
    await form.getByRole('button', { name: 'Check' }).click({ delay: 150 });
    await expect(message).toHaveCount(0);
    await expect(field).not.toBeFocused();
    await field.click();
    await page.keyboard.type('Nowhere');
    await page.keyboard.press('Tab');
    await expect(form.getByRole('alert').getByText('"Nowhere"')).toHaveCount(1);
    await expect(page.getByRole('listbox')).toHaveCount(0);
    await field.click();
    // Leaving the field again without typing gives the text up. A message kept from Stops would
    // make two of them in the round for Office.
    await page.keyboard.press('Tab');
  }
});
