/*
 * Works alert panels, dialogs, a wizard, closable panels and help texts by mouse and keyboard, and
 * looks at what stays open, what goes and where the focus ends up. `state` picks one example on a
 * gallery page by the exact name of its region. Several tests depend on timing: a late answer that
 * meets a typing user, a dialog that is still fading, a help text that opens after a delay. Their
 * steps must therefore keep their order.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../helpers/portal';

test.use({ gallery: true });

const state = (page: Page, name: string) => page.getByRole('region', { name, exact: true });

test.describe('alert panel', () => {
  test.beforeEach(({ portal }) => portal.open('/gallery/alert'));

  test('each error opens its own details, whatever was closed before it', async ({ page }) => {
    const panel = state(page, "A screen's state");
    await panel.getByRole('button', { name: 'Answer with errors' }).click();
    await expect(page.locator('#pagetitle')).toBeFocused();
    await panel.getByRole('button', { name: 'Answer with errors' }).click();
    const boxes = panel.getByRole('alert');
    await expect(boxes).toHaveCount(4);
    await boxes.first().getByRole('button', { name: 'Close' }).click();
    // Locators are resolved anew at each use. Once the first box is gone, `nth(1)` is the one that
    // was third, and its details must open there and not in a neighbour.
    await boxes.nth(1).getByRole('button', { name: 'Detail' }).click();
    await expect(boxes.nth(1)).toContainText('03/09/2024 07:05:31com.zv.contract-017');
    await expect(boxes.nth(1).getByRole('link', { name: 'click here' })).toHaveAttribute('rel', 'noopener');
    await expect(boxes.first()).not.toContainText('com.zv');
  });

  test('takes the focus after an answer, unless the user has begun to type', async ({ page }) => {
    const panel = state(page, "A screen's state");
    const remark = panel.getByLabel('Remark');
    await panel.getByRole('button', { name: 'Late errors' }).click();
    await expect(page.locator('#pagetitle')).toBeFocused();
    await panel.getByRole('button', { name: 'Clear' }).click();
    await panel.getByRole('button', { name: 'Late errors' }).click();
    await remark.click();
    // Typing goes on until the alert is there, so the answer arrives between two keys. How many
    // times "a" gets typed depends on the timing, hence the pattern below; "bc" shows that keys
    // pressed after the alert still reach the field.
    while (!(await panel.getByRole('alert').count())) await page.keyboard.press('a');
    await page.keyboard.type('bc');
    await expect(remark).toHaveValue(/^a*bc$/);
    await expect(remark).toBeFocused();

    // However far the page is scrolled, the message is in view, and so is the field.
    await panel.getByRole('button', { name: 'Clear' }).click();
    // The low window makes it hard to show both: the page has to scroll to the message without
    // losing the field.
    await page.setViewportSize({ width: 1280, height: 300 });
    await panel.getByRole('button', { name: 'Late errors' }).click();
    await remark.click();
    await expect(panel.getByRole('alert').first()).toBeInViewport({ ratio: 0.9 });
    await expect(remark).toBeInViewport();
    await expect(remark).toBeFocused();
  });

  test('a success goes to a toast, a warning stays in the panel', async ({ page }) => {
    const panel = state(page, "A screen's state");
    await panel.getByRole('button', { name: 'Success' }).click();
    // The panel may show one status, the warning. The success must not appear here as well as in
    // the toast.
    await expect(panel.getByRole('status')).toHaveText(['Warning: Nobody is on duty before Monday.']);
    const toast = page.locator('tes-toasts').getByText('The ticket was saved.');
    await expect(toast).toHaveCount(1);
    await page.locator('tes-toasts').getByRole('button', { name: 'Close' }).click();
    await expect(toast).toHaveCount(0);
  });

  test('a time-out is told, but not that of a read whose token was renewed on the way', async ({ page }) => {
    const panel = state(page, "A screen's state");
    await page.evaluate(() => sessionStorage.setItem('AppMenus', '401'));
    await panel.getByRole('button', { name: 'Time-out' }).click();
    // The entry makes the first press the case of the renewed token. Waiting until it is gone
    // gives the count of 0 its meaning: tested straight after the click, it would pass before
    // anything had happened. The second press finds no entry, and its time-out is reported.
    await expect.poll(() => page.evaluate(() => sessionStorage.getItem('AppMenus'))).toBeNull();
    await expect(panel.getByRole('alert')).toHaveCount(0);
    await panel.getByRole('button', { name: 'Time-out' }).click();
    await expect(panel.getByRole('alert')).toContainText('the server is taking to long to respond');
  });
});

test.describe('dialog', () => {
  test.beforeEach(({ portal }) => portal.open('/gallery/modal'));

  test('is worked by keyboard: Escape closes an open list first, and the focus returns', async ({ page }) => {
    const opener = page.getByRole('button', { name: 'With a form' });
    await opener.click();
    const dialog = page.getByRole('dialog', { name: 'General' });
    await dialog.getByLabel('Subject').fill('Printer');
    await dialog.getByLabel('Kind').press('ArrowDown');
    await expect(dialog.getByRole('option', { name: 'Fault' })).toBeVisible();
    // The first Escape belongs to the list alone. If it reached the dialog too, both would be gone
    // at once.
    await page.keyboard.press('Escape');
    await expect(dialog.getByRole('option')).toHaveCount(0);
    await expect(dialog).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(dialog).toHaveCount(0);
    await expect(opener).toBeFocused();
    await opener.click();
    // What was typed outlives the dialog: it is still there after closing and opening again.
    await expect(dialog.getByLabel('Subject')).toHaveValue('Printer');
  });

  test('leaves the focus alone once it has given it back', async ({ page }) => {
    const [opener, next] = ['With a form', 'That stays'].map((name) => page.getByRole('button', { name }));
    await opener.click();
    const dialog = page.getByRole('dialog', { name: 'General' });
    await expect(dialog.getByLabel('Subject')).toBeVisible();
    await dialog.getByRole('button', { name: 'Cancel' }).click();
    // The user presses Tab while the dialog is still fading out.
    await page.keyboard.press('Tab');
    await expect(next).toBeFocused();
    await expect(dialog).toHaveCount(0);
    // Tested again after the fade, because a dialog that hands the focus back when it is finally
    // removed would take it from the button the user has moved on to.
    await expect(next).toBeFocused();
  });

  test('closes by a click beside it, but not when a text was selected up to there', async ({ page }) => {
    await page.getByRole('button', { name: 'With a form' }).click();
    const dialog = page.getByRole('dialog', { name: 'General' });
    // Pressing the button inside the dialog and letting it go outside makes the browser send a
    // click to an element around both places. That looks like a click beside the dialog and must
    // not count as one.
    await dialog.getByLabel('Subject').hover();
    await page.mouse.down();
    await page.mouse.move(20, 700);
    await page.mouse.up();
    // A closing dialog stays in the page while it fades, so the class tells more here than mere
    // presence.
    await expect(dialog).toHaveClass(/show/);
    await page.mouse.click(20, 700);
    await expect(dialog).toHaveCount(0);
  });

  test('a question that can be put off closes without an answer, and is answered only once', async ({
    portal,
    page,
  }) => {
    await portal.open('/gallery/confirmation');
    const dialog = page.getByRole('dialog', { name: 'Confirmation' });
    // Both clicks run in one call inside the page, with no time for it to redraw in between. Two
    // clicks sent from the test could find the dialog gone after the first.
    const clickTwice = (button: HTMLElement) => [button.click(), button.click()];
    for (const close of [
      () => page.keyboard.press('Escape'),
      () => page.mouse.click(20, 700),
      () => dialog.getByRole('button', { name: 'Yes' }).evaluate(clickTwice),
    ]) {
      await page.getByRole('button', { name: 'Without records' }).click();
      // Escape or a click sent before the dialog is open could go to the page beneath it.
      await expect(dialog).toHaveClass(/show/);
      await close();
      await expect(dialog).toBeHidden();
    }
    await expect(page.locator('output')).toHaveText('Closed');
  });

  test('a question that needs a decision stays until it is answered', async ({ portal, page }) => {
    await portal.open('/gallery/confirmation');
    await page.getByRole('button', { name: 'With three records' }).click();
    const dialog = page.getByRole('dialog', { name: 'Confirmation' });
    await expect(dialog).toHaveClass(/show/);
    await page.keyboard.press('Escape');
    await page.mouse.click(20, 700);
    // The question is read after Escape and the click outside, which shows that neither of them
    // closed it.
    await expect(dialog).toContainText('Excluding 3 objects');
    await expect(dialog).toContainText('Contract 4711, Contract 4712, Contract 4713');
    await dialog.getByRole('button', { name: 'Yes' }).click();
    await expect(page.getByText('Deleted')).toBeVisible();
    await expect(dialog).toHaveCount(0);
  });
});

test('a wizard goes on when its step allows, and back to steps that were reached', async ({ portal, page }) => {
  await portal.open('/gallery/wizard');
  const wizard = state(page, 'All steps in the header');
  const next = wizard.getByRole('button', { name: 'Next' });
  await expect(wizard.getByRole('button', { name: 'Conclusion' })).toBeDisabled();
  await next.hover();
  await expect(page.getByText('Tick the box first.')).toBeVisible();
  // `force` skips the wait for a button that can be used. The click must have no effect, as the
  // next line still needs the tick box of this step.
  await next.click({ force: true });
  await wizard.getByRole('checkbox').check();
  await next.click();
  await next.click();
  await wizard.getByRole('button', { name: 'It was sent' }).click();
  await expect(wizard.getByText('All done.')).toBeVisible();
  await wizard.getByRole('button', { name: 'File' }).click();
  // The step keeps its tick when the user comes back to it.
  await expect(wizard.getByRole('checkbox')).toBeChecked();
  // This button was disabled at the start. It works now because the step was reached in the
  // meantime.
  await wizard.getByRole('button', { name: 'Conclusion' }).click();
  await wizard.getByRole('button', { name: 'Finish' }).click();
  await expect(wizard.getByRole('button', { name: 'Back' })).toHaveCount(0);
});

test('closing the last panel of a column takes the column away', async ({ portal, page }) => {
  await portal.open('/gallery/panel');
  // Hidden columns don't count, so it makes no difference whether a column is removed or just not
  // shown.
  const columns = page.locator('main .row > *').filter({ visible: true });
  await state(page, 'Folded').getByRole('button', { name: 'General' }).click();
  await expect(page.getByText('What the header hides at first.')).toBeVisible();
  await state(page, 'Folded').getByRole('button', { name: 'Close' }).click();
  await expect(columns).toHaveCount(2);
  await state(page, 'Alone in its column').getByRole('button', { name: 'Close' }).click();
  await expect(columns).toHaveCount(1);
});

test('a click shows the help of a question mark, and closes that of a button which does something', async ({
  portal,
  page,
}) => {
  await portal.open('/gallery/hint');
  const [mark, other] = ['Info', 'Refresh'].map((name) => page.getByRole('button', { name, exact: true }));
  const help = page.locator('.popover');
  await mark.click();
  await expect(help).toHaveText(/It does nothing else/);
  await mark.click();
  // A second click on the question mark leaves its help open instead of switching it off.
  await expect(help).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(help).toHaveCount(0);
  // Escape also stops the help that the pointer would open a moment later.
  await page.mouse.move(0, 0);
  await mark.hover();
  await page.keyboard.press('Escape');
  // Nothing marks the moment at which a help text fails to come, so a fixed wait is needed. It has
  // to be longer than the delay before the pointer opens the help.
  await page.waitForTimeout(500);
  await expect(help).toHaveCount(0);
  // The mark still has the focus from the clicks, so Enter goes to it.
  await page.keyboard.press('Enter');
  await expect(help).toBeVisible();
  await other.hover();
  // `help` has to match a single element here, so the first text must have made room for the
  // second.
  await expect(help).toHaveText(/Refresh the current page/);
  await other.click();
  await expect(help).toHaveCount(0);

  // In a caption, the click isn't passed on to the field.
  await portal.open('/gallery/field');
  // A browser passes a click on a caption on to its field, which would take the focus away from
  // the help.
  await page.locator('label[for=explained] span').click();
  await expect(help).toBeVisible();
  await expect(page.locator('#explained')).not.toBeFocused();
});
