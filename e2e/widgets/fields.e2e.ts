import type { Page } from '@playwright/test';
import type { PhoneMedia } from '../../src/app/core/platform/phone-bridge.service';
import { expect, phone, test } from '../helpers/portal';

test.use({ gallery: true });

const state = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/** What a gallery page says that its widget has told it. */
const told = (page: Page, name: string) => state(page, name).locator('output');

test.describe('select', () => {
  test.beforeEach(({ portal }) => portal.open('/gallery/select'));

  test('a native list gives ids as text and has an entry for none', async ({ page }) => {
    const list = page.getByLabel('City', { exact: true });
    await expect(list).toHaveValue('2');
    await list.selectOption('Porto');
    await expect(told(page, 'Native')).toHaveText('"1"');
    await list.selectOption('Select');
    await expect(told(page, 'Native')).toHaveText('"null"');
  });

  test('5,000 entries are searched without accents, chosen by keyboard and cleared', async ({ page }) => {
    const people = state(page, 'Searchable, 5,000 entries');
    await people.getByLabel('Person').fill('muller 4997');
    await expect(people.getByRole('option')).toHaveText(['Carla Müller 4997']);
    await page.keyboard.press('Enter');
    await expect(told(page, 'Searchable, 5,000 entries')).toHaveText('"4997"');
    await people.getByRole('button', { name: 'Clear' }).click();
    await expect(told(page, 'Searchable, 5,000 entries')).toHaveText('""');
  });

  test('several choices, with words that the list does not hold', async ({ page }) => {
    const entry = (name: string) => page.getByRole('listbox').last().getByRole('option', { name });
    await page.getByLabel('Cities').fill('reci');
    await entry('Recife').click();
    await expect(told(page, 'Several')).toHaveText(/"1",\s+"4",\s+"7"/);
    await page.getByLabel('Words').fill('Lima');
    await entry('Add: "Lima"').click();
    await expect(told(page, 'Free entries, counted')).toHaveText('[ "Lima" ]');
  });

  test('suggestions come with the third character; words in quotes are a phrase', async ({ page }) => {
    const field = state(page, 'Type-ahead').getByLabel('Person');
    const suggestions = page.locator('ngb-typeahead-window').getByRole('option');
    await field.pressSequentially('10');
    await expect(suggestions).toHaveCount(0);
    await field.fill('silva ana 4995');
    await expect(suggestions.first()).toHaveText('Ana da Silva 4995');
    await field.fill('"silva ana" 4995');
    await expect(suggestions).toHaveCount(0);
    await field.fill('"silva 4995"');
    await suggestions.first().click();
    await expect(told(page, 'Type-ahead')).toHaveText('4995');
    await field.fill('');
    await expect(told(page, 'Type-ahead')).toHaveText('');
  });

  test('a look-up shows its dialog until something was found there', async ({ page }) => {
    const field = state(page, 'Look-up in a dialog').getByRole('textbox');
    await field.fill('Bra');
    await field.press('Enter');
    await page.getByRole('dialog').getByRole('button', { name: 'Braga' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(field).toHaveValue('Braga');
  });
});

test.describe('date fields', () => {
  for (const [language, typed, other] of [
    ['pt_BR', '25/12/2023', '12/25/2023'],
    ['en_US', '12/25/2023', '25/12/2023'],
  ] as const)
    test.describe(language, () => {
      test.use({ language });

      test('dates are typed as the language writes them', async ({ portal, page }) => {
        await portal.open('/gallery/date-fields');
        const from = page.getByLabel('From');
        await from.fill(other);
        await from.blur();
        await expect(state(page, 'Range').getByRole('alert')).toBeVisible();
        await expect(from).toHaveValue(other);
        await from.fill(typed.replaceAll('/', '.'));
        await from.blur();
        await expect(from).toHaveValue(typed);
        await expect(told(page, 'Range')).toHaveText('Mon Dec 25 2023 00:00 to null');
        await expect(state(page, 'Range').getByRole('alert')).toHaveCount(0);
      });
    });

  test('the calendar is worked by keyboard and gives the focus back', async ({ portal, page }) => {
    await portal.open('/gallery/date-fields');
    const opener = state(page, 'Range').getByRole('button', { name: 'Choose date' }).first();
    await opener.press('Enter');
    await expect(page.getByRole('gridcell', { name: 'Saturday, March 9, 2024' })).toBeFocused();
    await page.keyboard.press('ArrowDown');
    await page.keyboard.press('Enter');
    await expect(page.getByLabel('From')).toHaveValue('03/16/2024');
    await expect(opener).toBeFocused();
  });

  test('a time changes the date that the screen holds, and can be put right', async ({ portal, page }) => {
    await portal.open('/gallery/date-fields');
    const fields = state(page, 'One date with its time');
    const time = fields.getByRole('textbox', { name: 'Set time' });
    for (const [typed, date] of [
      ['14:30', 'Sun Mar 10 2024 14:30'],
      ['25:00', 'Invalid Date'],
      ['9', 'Sun Mar 10 2024 09:00'],
    ]) {
      await time.fill(typed);
      // As slow as a hand: the message that comes or goes must not move the button from under it.
      await fields.getByRole('button', { name: 'Read' }).click({ delay: 150 });
      await expect(told(page, 'One date with its time')).toHaveText(date);
    }
  });
});

test.describe('file upload', () => {
  const file = (name: string, bytes = 3) => ({ name, mimeType: 'text/plain', buffer: Buffer.alloc(bytes, 'a') });

  test('gives the files that it took, and says why others are not', async ({ portal, page }) => {
    await portal.open('/gallery/file-upload');
    const upload = state(page, 'Attachments');
    await upload.getByRole('button', { name: 'Check' }).click();
    await expect(upload.getByRole('alert')).toHaveText('This field is required.');
    const dialog = upload.locator('input[type=file]');
    await dialog.setInputFiles([file('a.txt'), file('b.txt'), file('c.txt'), file('d.txt')]);
    await expect(upload.getByRole('alert')).toHaveText('Maximum of 3 files exceeded. File not included.');
    await expect(told(page, 'Attachments')).toContainText('valid: true');
    await expect(told(page, 'Attachments')).toContainText('"Attachment_Name": "c.txt", "Attachment_Data": "YWFh"');
    await upload.getByRole('button', { name: 'Remove file c.txt' }).click();
    await dialog.setInputFiles(file('large.txt', 5 * 1024 * 1024 + 1));
    await expect(told(page, 'Attachments')).toContainText('valid: false');
    await upload.getByRole('button', { name: 'Remove file large.txt' }).click();
    await expect(told(page, 'Attachments')).toContainText('valid: true');
    await upload.getByRole('button', { name: 'Clear' }).click();
    await expect(told(page, 'Attachments')).toHaveText('valid: true, []');
  });

  test.describe('on an Android phone', () => {
    test.use({ ...phone, userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/140 Mobile zvapp' });

    function bringPhone() {
      const media: PhoneMedia = {
        hasPermission: async () => false,
        requestPermissions: async () => false,
        takePicture: async () => btoa('picture'),
        recordVideo: async () => new File(['video'], 'clip.mp4'),
        pickFile: () => Promise.reject({ code: 1 }),
      };
      const nothing = () => undefined;
      Object.assign(window, {
        phoneApp: { media, hideSplashScreen: nothing, createShortcut: nothing, startPush: nothing },
      });
    }

    test('pictures and documents come through the phone', async ({ portal, page }) => {
      const script = `(${bringPhone})(); document.dispatchEvent(new Event('deviceready'))`;
      await page.route('**/phone-app.js', (route) => route.fulfill({ contentType: 'text/javascript', body: script }));
      await portal.open('/gallery/file-upload');
      await state(page, 'Attachments').getByRole('button', { name: 'Select or drop files' }).click();
      const sheet = page.getByRole('dialog', { name: 'Choose an action' });
      await expect(sheet.getByText('Check App permissions.')).toBeVisible();
      await sheet.getByRole('button', { name: 'Documents' }).click();
      await expect(sheet.getByText('File not found.')).toBeVisible();
      await sheet.getByRole('button', { name: 'Camera' }).click();
      await expect(sheet).toHaveCount(0);
      await expect(told(page, 'Attachments')).toContainText(/"\d{14}\.jpg",\s+"Attachment_Data": "cGljdHVyZQ=="/);
    });
  });
});

test('a mask forms what is typed and leaves alone what was stored otherwise', async ({ portal, page }) => {
  await portal.open('/gallery/mask');
  const field = page.getByLabel('Phone');
  await field.pressSequentially('11934567890');
  await expect(field).toHaveValue('(11) 93456-7890');
  await expect(told(page, 'Fields')).toHaveText('(11) 93456-7890');
  for (const key of ['Home', 'ArrowRight', 'ArrowRight', 'Delete', '2']) await field.press(key);
  await expect(field).toHaveValue('(12) 93456-7890');
  await page.getByLabel('Hours').pressSequentially('1630');
  await expect(page.getByLabel('Hours')).toHaveValue('16:30');
  const stored = page.getByLabel('Stored in another form');
  await stored.press('End');
  await stored.pressSequentially('!');
  await expect(stored).toHaveValue('+55 (11) 3456-7890, ask Ana!');
});
