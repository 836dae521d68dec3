/*
 * Checks the dialog in which a user writes a standard text of his own, from the form of an opened
 * ticket. Two rounds break the connection at different moments and count how often the text is
 * sent. The rest follows a refused text through the question about unsent input and into the
 * dialogs opened after it.
 */
import { expect, test } from '../helpers/portal';
import { desks, findTicket, openTicket, told } from './steps';

test('a standard text is kept once, whatever becomes of the answer to its first save', async ({ portal, page }) => {
  const [, desk] = desks;
  await portal.signIn('carla');
  const number = await openTicket(portal, desk);
  await portal.open(desk.change);
  await findTicket(page, number);
  const dialog = page.getByRole('dialog');
  const save = dialog.getByRole('button', { name: 'Save' });
  // Counts the POSTs since the last call, because reading the record empties it. The filter is
  // needed since the list of texts is read under the same name.
  const stored = () => portal.requests('ZVX_StandardTexts').filter(({ method }) => method === 'POST').length;
  for (const [title, cut, message] of [
    ['Lost on its way', 'at once', 'Text saved.'],
    ['Lost on its way back', 'before the answer', 'The record Lost on its way back was saved.'],
  ] as const) {
    await page.getByRole('button', { name: 'Create personalized text' }).click();
    await dialog.getByLabel('Title').fill(title);
    // all() takes the fields that exist at this moment and doesn't wait for them. Filling in the
    // title first makes sure that the dialog is there.
    for (const field of await dialog.locator('textarea').all()) await field.fill(`${title}.`);
    portal.disturb({ entity: 'ZVX_StandardTexts', method: 'POST', cut, times: 1 });
    await save.click();
    await expect(dialog.getByText('it may have been stored')).toBeVisible();
    await save.click();
    await told(page, message);
    await expect(dialog).toHaveCount(0);
    // Cut at once, the text was never stored and had to be sent again, which makes 2. Cut before
    // the answer, it was stored, and the second Save found it, which leaves 1.
    expect(stored()).toBe(cut === 'at once' ? 2 : 1);
  }
  // What the backend says against one text doesn't stand over the next.
  await page.getByRole('button', { name: 'Create personalized text' }).click();
  await dialog.getByLabel('Title').fill('Refused');
  portal.disturb({ entity: 'ZVX_StandardTexts', method: 'POST', errors: 'Not today.', times: 1 });
  await save.click();
  await expect(dialog.getByText('Not today.')).toBeVisible();
  // The question opens over the dialog, so two dialogs are present. The text tells them apart.
  const question = dialog.filter({ hasText: 'has not been sent yet' });
  await page.keyboard.press('Escape');
  await expect(question).toBeVisible();
  // The second Escape closes the question only. The dialog under it stays, with its title.
  await page.keyboard.press('Escape');
  await expect(question).toHaveCount(0);
  await expect(dialog.getByLabel('Title')).toHaveValue('Refused');
  for (const name of ['Select standard text', 'Create personalized text']) {
    await dialog.getByRole('button', { name: 'Cancel' }).click();
    // The name is that of the dialog opened next, not of the one being closed. In the first round
    // the refused text is given up, which brings the question. In the second the chooser is
    // closed, where nothing was typed.
    if (name.startsWith('Select')) await question.getByRole('button', { name: 'Yes' }).click();
    await expect(dialog).toHaveCount(0);
    await page.getByRole('button', { name }).click();
    await expect(dialog.getByRole('button', { name: 'Cancel' })).toBeVisible();
    await expect(dialog.getByText('Not today.')).toHaveCount(0);
  }
});
