/*
 * Works the form widgets of the gallery as a user would, by keyboard, mouse and file picker, and
 * compares what the field shows with the value it reports. Gallery pages are divided into named
 * regions, and a region's output element holds the reported value, so most tests act inside a
 * region and then read its output. The cases dwell on moments when the two could drift apart:
 * leaving a field half typed, clearing it, rows that arrive late and input that is refused.
 */
import type { Page } from '@playwright/test';
import type { PhoneMedia } from '../../src/app/core/platform/phone-bridge.service';
import { expect, phone, test } from '../helpers/portal';

test.use({ gallery: true });

const state = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/** The output in which a page of the gallery shows the value that its widget has reported. */
const told = (page: Page, name: string) => state(page, name).locator('output');

test.describe('select', () => {
  test.beforeEach(({ portal }) => portal.open('/gallery/select'));

  test('a native list gives ids as text and has an entry for none', async ({ page }) => {
    const list = page.getByLabel('City', { exact: true });
    await expect(list).toHaveValue('2');
    await list.selectOption('Porto');
    await expect(told(page, 'Native')).toHaveText('"1"');
    await list.selectOption('Select');
    // The quotes belong to the output: the native list reports none as the text null, whereas the
    // searchable ones below report an empty text.
    await expect(told(page, 'Native')).toHaveText('"null"');
  });

  test('a native list opens when it is pressed', async ({ page }) => {
    const list = page.getByLabel('City', { exact: true });
    await list.click();
    await expect(list).toBeFocused();
  });

  test('5,000 entries are searched without accents, chosen by keyboard and cleared', async ({ page }) => {
    const people = state(page, 'Searchable, 5,000 entries');
    // Typing a plain u finds ü, and a part of the name together with the number is enough to
    // single out one entry.
    await people.getByLabel('Person').fill('muller 4997');
    await expect(people.getByRole('option')).toHaveText(['Carla Müller 4997']);
    await page.keyboard.press('Enter');
    await expect(told(page, 'Searchable, 5,000 entries')).toHaveText('"4997"');
    await people.getByRole('button', { name: 'Clear' }).click();
    await expect(told(page, 'Searchable, 5,000 entries')).toHaveText('""');
  });

  test('the entry for none leaves the prompt, whether something was chosen or not', async ({ page }) => {
    for (const [name, label] of [
      ['Searchable, 5,000 entries', 'Person'],
      ['One, or a new one', 'Birthplace'],
    ]) {
      const field = state(page, name);
      // Opens the list and takes the first entry that fits, since a pattern such as /^(Ana|Braga)/
      // can fit many of the 5,000.
      const choose = async (entry: RegExp) => {
        await field.getByLabel(label).click();
        await field.getByRole('option', { name: entry }).first().click();
      };
      // A null means that nothing is chosen first. The three passes pick the entry for none in an
      // untouched field, after a real choice, and once more when none is already set.
      for (const before of [null, /^(Ana|Braga)/, null]) {
        if (before) await choose(before);
        await choose(/^Select$/);
        await expect(field.locator('.ng-placeholder')).toBeVisible();
        await expect(field.getByRole('button', { name: 'Clear' })).toHaveCount(0);
        await expect(field.locator('output')).toHaveText('""');
      }
    }
  });

  test('several choices, with words that the list does not hold', async ({ page }) => {
    // Other listboxes may be on the page, so the last one is taken as the list that has just
    // opened.
    const entry = (name: string) => page.getByRole('listbox').last().getByRole('option', { name });
    await page.getByLabel('Cities').fill('reci');
    await entry('Recife').click();
    await expect(told(page, 'Several')).toHaveText(/"1",\s+"4",\s+"7"/);
    await page.getByLabel('Words').fill('Lima');
    // A word that the list lacks is offered as an entry of its own, and is reported as the bare
    // word.
    await entry('Add: "Lima"').click();
    await expect(told(page, 'Free entries, counted')).toHaveText('[ "Lima" ]');
  });

  test('long names leave room for the clearing cross, and no empty line', async ({ page }) => {
    const several = page.locator('ng-select', { has: page.getByLabel('Choice 9') });
    const box = async (part: string) => (await several.locator(part).last().boundingBox())!;
    // The boxes below are measured once, without retrying, so both values have to be drawn first.
    await expect(several.locator('.ng-value')).toHaveCount(2);
    const [long, cross, input] = [await box('.ng-value'), await box('.ng-clear-wrapper'), await box('input')];
    // More than 2 pixels must lie between the right edge of the last value and the cross.
    expect(cross.x).toBeGreaterThan(long.x + long.width + 2);
    // The input has to begin above the lower edge of the last value. Otherwise it would have
    // wrapped onto an empty line of its own.
    expect(input.y).toBeLessThan(long.y + long.height);
  });

  test('suggestions come with the third character; words in quotes are a phrase', async ({ page }) => {
    const field = state(page, 'Type-ahead').getByLabel('Person');
    const suggestions = page.locator('ngb-typeahead-window').getByRole('option');
    await field.pressSequentially('10');
    await expect(suggestions).toHaveCount(0);
    // Without quotes the order of the words is free, and other words may stand between them: this
    // finds Ana da Silva 4995.
    await field.fill('silva ana 4995');
    await expect(suggestions.first()).toHaveText('Ana da Silva 4995');
    // In quotes the words must follow each other as typed. The name has Ana before Silva, so
    // nothing fits, while the phrase "silva 4995" below stands in it just so.
    await field.fill('"silva ana" 4995');
    await expect(suggestions).toHaveCount(0);
    await field.fill('"silva 4995"');
    await suggestions.first().click();
    await expect(told(page, 'Type-ahead')).toHaveText('4995');
    // Emptying the text also drops the stored choice, without a new one being made.
    await field.fill('');
    await expect(told(page, 'Type-ahead')).toHaveText('');
  });

  test('a type-ahead shows its stored choice again when it is left', async ({ page }) => {
    const [field, held] = [state(page, 'Type-ahead').getByLabel('Person'), told(page, 'Type-ahead')];
    await field.click();
    await page.keyboard.type('silva 4995');
    await page.keyboard.press('Enter');
    await expect(held).toHaveText('4995');
    // Selecting the whole text first makes the typing replace it. Leaving the field then has to
    // discard the unknown name and bring back the text of the stored choice, with the value
    // untouched.
    await field.press('ControlOrMeta+a');
    await page.keyboard.type('Somebody else');
    await page.getByRole('heading', { name: 'Select box' }).click();
    await expect(field).toHaveValue('Ana da Silva 4995');
    await expect(held).toHaveText('4995');
    // This time the field is emptied before the typing, which drops the stored choice. Nothing is
    // left to bring back, so the unfinished xy gives way to an empty field.
    for (const key of ['ControlOrMeta+a', 'Delete']) await field.press(key);
    await page.keyboard.type('xy');
    await page.keyboard.press('Tab');
    await expect(field).toHaveValue('');
  });

  test('what is typed before the rows are there stays, and finds them', async ({ page }) => {
    const late = state(page, 'Type-ahead whose rows come late');
    const town = late.getByLabel('Town');
    await town.click();
    await page.keyboard.type('porto');
    await expect(late.getByText('No results found.')).toBeVisible();
    // A real click would take the focus away from the field.
    await late.getByRole('button', { name: 'Bring the rows' }).dispatchEvent('click');
    // The search has to run again by itself when the rows arrive, with the typed text kept. Porto
    // comes before Novo Porto.
    await expect(late.getByRole('option')).toHaveText(['Porto', 'Novo Porto']);
    await expect(town).toHaveValue('porto');
    await expect(late.getByText('No results found.')).toBeHidden();
    // Tab takes the first suggestion, which is why the field changes from porto to Porto, and it
    // still has to move the focus on to the button.
    await page.keyboard.press('Tab');
    await expect(town).toHaveValue('Porto');
    await expect(late.locator('output')).toHaveText('1');
    await expect(late.getByRole('button')).toBeFocused();
  });

  test('a searchable select takes what was typed when it is left', async ({ page }) => {
    // Stands for leaving by a click on the heading, as opposed to a key. Each case gives the
    // label, the text typed, the way of leaving and the output expected. The way matters: "muller
    // 4997" is only part of a name, so Tab takes the entry it finds but a click elsewhere takes
    // nothing, whereas the full "carla muller 4997" is taken either way.
    const away = 'away';
    const cases = [
      // Entries of the list, typed without accents and capital letters.
      ['Person', 'carla muller 4997', 'Tab', '"4997"'],
      ['Person', 'carla muller 4997', away, '"4997"'],
      ['Birthplace', 'sao paulo', 'Tab', '"4"'],
      ['Birthplace', 'lisbon', away, '"3"'],
      ['Birthplace', 'porto', 'Enter', '"1"'],
      // Phones add a blank behind a suggested word, and pasted texts bring theirs.
      ['Birthplace', 'Braga ', 'Enter', '"2"'],
      ['Birthplace', ' sao  paulo ', away, '"4"'],
      // Texts that aren't in the list, even if an entry begins with them.
      ['Birthplace', 'Port', 'Tab', '"Port"'],
      ['Birthplace', ' Lima ', away, '"Lima"'],
      // An entry that was chosen with the arrow keys.
      ['Birthplace', 'b ArrowDown', 'Tab', '"2"'],
      // A text that fits several entries, so that none can be chosen.
      ['Person', 'carla', away, '""'],
      // Somebody was only looked up.
      ['Person', 'muller 4997', away, '""'],
      ['Person', 'muller 4997', 'Tab', '"4997"'],
      ['Person', 'carla Escape', 'Tab', '""'],
    ];
    // The cases run one after another on the same page, so each has to clear what the one before
    // has left.
    for (const [label, typed, leave, expected] of cases) {
      // Person accepts only entries of its list. Birthplace also accepts new text, which it
      // reports with the outer blanks removed.
      const field = state(page, label === 'Person' ? 'Searchable, 5,000 entries' : 'One, or a new one');
      const clear = field.getByRole('button', { name: 'Clear' });
      // The button exists only while something is chosen, so an unconditional click would wait in
      // vain after a case that ended empty.
      if (await clear.count()) await clear.click();
      await field.getByLabel(label).click();
      // A key name at the end of a case is pressed, not typed: "b ArrowDown" types b and then
      // presses ArrowDown. Other blanks stay, so "Braga " is typed with the one at its end.
      await page.keyboard.type(typed.replace(/ (ArrowDown|Escape)$/, ''));
      const key = / (ArrowDown|Escape)$/.exec(typed)?.[1];
      if (key) await page.keyboard.press(key);
      if (leave === away) await page.getByRole('heading', { name: 'Select box' }).click();
      else await page.keyboard.press(leave);
      // A soft check lets the remaining cases run after a failure, and the message tells which
      // case it was.
      await expect.soft(field.locator('output'), `${typed}, ${leave}`).toHaveText(expected);
      // Tab has moved the focus on, so what is typed next goes into the next field.
      if (leave === 'Tab') await expect(page.getByLabel(label === 'Person' ? 'Birthplace' : 'Cities')).toBeFocused();
    }
  });

  test('a look-up opens its dialog only for a text that was typed', async ({ page }) => {
    const field = state(page, 'Look-up in a dialog').getByRole('textbox');
    const dialog = page.getByRole('dialog');
    await field.click();
    await page.keyboard.type('B');
    await page.keyboard.press('Enter');
    await dialog.getByRole('button', { name: 'Braga' }).click();
    await expect(dialog).toHaveCount(0);
    await expect(field).toHaveValue('Braga');
    // Tabbing through the field without typing opens no dialog.
    await field.focus();
    // The field still holds Braga from the dialog, but nothing has been typed since, so there is
    // nothing to look up.
    await page.keyboard.press('Tab');
    await expect(field).not.toBeFocused();
    await expect(dialog).toHaveCount(0);
    // The user types quickly and leaves the field at once.
    await field.press('End');
    await page.keyboard.type('ntia');
    await page.keyboard.press('Tab');
    // The field read Bragantia when the dialog opened. Cancelling has to restore the last
    // confirmed choice and not leave the typed text behind.
    await dialog.getByRole('button', { name: 'Cancel' }).click();
    await expect(field).toHaveValue('Braga');
  });
});

test.describe('date fields', () => {
  // Each language gets the date in its own order and in the other's. Day 25 makes the wrong order
  // impossible to misread, as there is no month 25.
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
        // A refused text stays in the field, so that the user can correct it.
        await expect(from).toHaveValue(other);
        // Dots are accepted as separators, and the field rewrites them as slashes: 25.12.2023
        // becomes 25/12/2023 in Portuguese.
        await from.fill(typed.replaceAll('/', '.'));
        await from.blur();
        await expect(from).toHaveValue(typed);
        // Both languages must lead to the same day. The end of the range has not been filled in
        // and stays null.
        await expect(told(page, 'Range')).toHaveText('Mon Dec 25 2023 00:00 to null');
        await expect(state(page, 'Range').getByRole('alert')).toHaveCount(0);
      });
    });

  test('the calendar is worked by keyboard and gives the focus back', async ({ portal, page }) => {
    await portal.open('/gallery/date-fields');
    const opener = state(page, 'Range').getByRole('button', { name: 'Choose date' }).first();
    await opener.press('Enter');
    await expect(page.getByRole('gridcell', { name: 'Saturday, March 9, 2024' })).toBeFocused();
    // One step down is a week later, so March 9 becomes March 16.
    await page.keyboard.press('ArrowDown');
    await page.keyboard.press('Enter');
    await expect(page.getByLabel('From')).toHaveValue('03/16/2024');
    await expect(opener).toBeFocused();
    await opener.click();
    const other = page.getByLabel('To', { exact: true });
    // A click on another field closes the calendar too, but then the focus has to stay where the
    // user clicked and not return to the opener.
    await other.click();
    await expect(page.getByRole('gridcell')).toHaveCount(0);
    await expect(other).toBeFocused();
  });

  test('a time changes the date that the screen holds, and can be put right', async ({ portal, page }) => {
    await portal.open('/gallery/date-fields');
    const fields = state(page, 'One date with its time');
    const time = fields.getByRole('textbox', { name: 'Set time' });
    // The date that the screen has given ends with its day, at 59 seconds. Neither a typed nor a picked time keeps them.
    await fields.getByRole('button', { name: 'Set time' }).click();
    // One hour less than 23:59:59 gives 22:59:00: the picker drops the seconds.
    await page.getByRole('button', { name: 'Decrement hours' }).click();
    await page.keyboard.press('Escape');
    await fields.getByRole('button', { name: 'Read' }).click();
    await expect(told(page, 'One date with its time')).toHaveText('Sun Mar 10 2024 22:59:00');
    // Another page is opened in between, so that the fields are built afresh and the typed times
    // do not start from the picked one.
    await portal.open('/gallery/look');
    await portal.open('/gallery/date-fields');
    // The order matters. The 9 follows the invalid 25:00 and must still land on March 10, so the
    // day has to outlive a time that could not be read. A lone number counts as the hour.
    for (const [typed, date] of [
      ['14:30', 'Sun Mar 10 2024 14:30:00'],
      ['25:00', 'Invalid Date'],
      ['9', 'Sun Mar 10 2024 09:00:00'],
    ]) {
      await time.fill(typed);
      // The click takes as long as a real one. A message that comes or goes meanwhile must not move the button away.
      await fields.getByRole('button', { name: 'Read' }).click({ delay: 150 });
      await expect(told(page, 'One date with its time')).toHaveText(date);
    }
    // What is typed takes the place of midnight, which nobody has chosen, and of a time that was clicked twice.
    await time.fill('0');
    await time.press('Tab');
    await expect(time).toHaveValue('00:00');
    // The click lands near the left edge, on the text itself. Typing 1615 must replace 00:00 and
    // not be inserted into it.
    await time.click({ position: { x: 15, y: 15 } });
    await page.keyboard.type('1615');
    await time.press('Tab');
    await expect(time).toHaveValue('16:15');
    await time.dblclick({ position: { x: 15, y: 15 } });
    await page.keyboard.type('9');
    await time.press('Tab');
    await expect(time).toHaveValue('09:00');
  });
});

test.describe('file upload', () => {
  // The content is the letter a repeated. The default of three bytes, aaa, is what appears as YWFh
  // in base64 in the output.
  const file = (name: string, bytes = 3) => ({ name, mimeType: 'text/plain', buffer: Buffer.alloc(bytes, 'a') });

  test('gives the files that it took, and says why others are not', async ({ portal, page }) => {
    await portal.open('/gallery/file-upload');
    const upload = state(page, 'Attachments');
    await upload.getByRole('button', { name: 'Check' }).click();
    await expect(upload.getByRole('alert')).toHaveText('This field is required.');
    const dialog = upload.locator('input[type=file]');
    // Four files meet a limit of three: the first three are kept and d.txt is left out. The field
    // stays valid, because what it holds is within the limit.
    await dialog.setInputFiles([file('a.txt'), file('b.txt'), file('c.txt'), file('d.txt')]);
    await expect(upload.getByRole('alert')).toHaveText('Maximum of 3 files exceeded. File not included.');
    await expect(told(page, 'Attachments')).toContainText('valid: true');
    await expect(told(page, 'Attachments')).toContainText('"Attachment_Name": "c.txt", "Attachment_Data": "YWFh"');
    // Taking one file out makes room, so that the next one is judged by its size and not by the
    // number of files.
    await upload.getByRole('button', { name: 'Remove file c.txt' }).click();
    // One byte more than 5 MiB. Such a file stays in the list and makes the field invalid until it
    // is removed.
    await dialog.setInputFiles(file('large.txt', 5 * 1024 * 1024 + 1));
    await expect(told(page, 'Attachments')).toContainText('valid: false');
    await upload.getByRole('button', { name: 'Remove file large.txt' }).click();
    await expect(told(page, 'Attachments')).toContainText('valid: true');
    await upload.getByRole('button', { name: 'Clear' }).click();
    await expect(told(page, 'Attachments')).toHaveText('valid: true, []');
  });

  test.describe('on an Android phone', () => {
    test.use({ ...phone, userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/140 Mobile zvapp' });

    // This function is turned into text and run inside the page, so it must not use anything
    // declared outside it in these tests. The type annotation is harmless, since it is gone by
    // then.
    function bringPhone() {
      const media: PhoneMedia = {
        // With both permission calls answering false, the dialog shows its hint about permissions,
        // yet its buttons can still be used.
        hasPermission: async () => false,
        requestPermissions: async () => false,
        takePicture: async () => btoa('picture'),
        recordVideo: async () => new File(['video'], 'clip.mp4'),
        // This rejection leads to the message that the file was not found.
        pickFile: () => Promise.reject({ code: 1 }),
      };
      const nothing = () => undefined;
      Object.assign(window, {
        phoneApp: { media, hideSplashScreen: nothing, createShortcut: nothing, startPush: nothing },
      });
    }

    test('pictures and documents come through the phone', async ({ portal, page }) => {
      const script = `(${bringPhone})(); document.dispatchEvent(new Event('deviceready'))`;
      // The route has to be in place before the page opens, or the page would load its own script.
      await page.route('**/phone-app.js', (route) => route.fulfill({ contentType: 'text/javascript', body: script }));
      await portal.open('/gallery/file-upload');
      await state(page, 'Attachments').getByRole('button', { name: 'Select or drop files' }).click();
      const sheet = page.getByRole('dialog', { name: 'Choose an action' });
      await expect(sheet.getByText('Check App permissions.')).toBeVisible();
      await sheet.getByRole('button', { name: 'Documents' }).click();
      await expect(sheet.getByText('File not found.')).toBeVisible();
      // The dialog is still open after the failed document, so another source can be tried. It
      // closes only when a picture has come.
      await sheet.getByRole('button', { name: 'Camera' }).click();
      await expect(sheet).toHaveCount(0);
      // The picture arrives under a name of 14 digits, and its data is the base64 text that
      // takePicture gave, not encoded a second time.
      await expect(told(page, 'Attachments')).toContainText(/"\d{14}\.jpg",\s+"Attachment_Data": "cGljdHVyZQ=="/);
    });
  });
});

test('a mask forms what is typed and leaves alone what was stored otherwise', async ({ portal, page }) => {
  await portal.open('/gallery/mask');
  const field = page.getByLabel('Phone');
  // Only digits are typed. The brackets, the blank and the hyphen come from the mask, and the
  // reported value includes them.
  await field.pressSequentially('11934567890');
  await expect(field).toHaveValue('(11) 93456-7890');
  await expect(told(page, 'Fields')).toHaveText('(11) 93456-7890');
  // Home and two steps to the right put the caret behind "(1". Delete removes the second 1 and the
  // 2 takes its place. This works only if the caret keeps its position while the mask forms the
  // remaining digits anew.
  for (const key of ['Home', 'ArrowRight', 'ArrowRight', 'Delete', '2']) await field.press(key);
  await expect(field).toHaveValue('(12) 93456-7890');
  await page.getByLabel('Hours').pressSequentially('1630');
  await expect(page.getByLabel('Hours')).toHaveValue('16:30');
  const stored = page.getByLabel('Stored in another form');
  // The stored text does not fit the mask. Adding a character at its end must not strip the +55 or
  // the words, so the whole text stays as it was, with the new character behind it.
  await stored.press('End');
  await stored.pressSequentially('!');
  await expect(stored).toHaveValue('+55 (11) 3456-7890, ask Ana!');
});
