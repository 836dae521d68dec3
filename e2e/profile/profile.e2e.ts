import { hold, holdReading, rewrite } from '../helpers/answers';
import { expect, phone, test } from '../helpers/portal';
import { ADDRESS } from '../../src/app/core/addresses';

const png = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==',
  'base64',
);

test('a new picture reaches the navbar, and the role in use stays', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.profile);
  await expect(page.locator('social-profile')).toContainText('Helena');
  await expect(page.getByLabel('Old Password')).toBeVisible();
  // From here on, the backend reports another default role. Helena has to keep the role that she is using.
  await rewrite(page, /UserBasicProfiles/, (profile: object) => ({ ...profile, Default_Role_ID: 1000040 }));
  await page.getByRole('button', { name: 'Change Profile Picture' }).click();
  const dialog = page.getByRole('dialog');
  const send = dialog.getByRole('button', { name: 'Send' });
  await send.click();
  await expect(dialog).toContainText('Select an image.');
  // The same bytes pass here as a PDF, so name and type are all that tells the two files apart.
  // Send must not post this one.
  await dialog.locator('input').setInputFiles({ name: 'a.pdf', mimeType: 'application/pdf', buffer: png });
  await send.click();
  await dialog.getByRole('button', { name: 'Remove file' }).click();
  await dialog.locator('input').setInputFiles({ name: 'a.png', mimeType: 'image/png', buffer: png });
  // Built from the same bytes, this is the address that the preview, the navbar and the profile
  // must all show.
  const address = `data:image/png;base64,${png.toString('base64')}`;
  await expect(dialog.locator('img')).toHaveAttribute('src', address);
  // None of the earlier presses of Send may have posted anything. Reading the record also empties
  // it, so the list below starts with the real upload.
  expect(portal.requests().filter(({ method }) => method === 'POST')).toEqual([]);

  await send.click();
  await expect(page.locator('[navbar] img').first()).toHaveAttribute('src', address);
  await expect(page.locator('social-profile img')).toHaveAttribute('src', address);
  // Adds the height to the entity, as in 'ImagesHeight=80', to tell the two sizes of the picture
  // apart. Other requests keep the bare entity.
  const asked = portal.requests().map(({ entity, path }) => entity + (/Height=\d+/.exec(path)?.[0] ?? ''));
  // The upload has to come before the profile is read again. The two pictures may be asked for in
  // either order and are therefore sorted, as text, which puts 500 before 80.
  expect(asked.slice(0, 2)).toEqual(['ChangeProfilePictures', 'UserBasicProfiles']);
  expect(asked.slice(2).sort()).toEqual(['ImagesHeight=500', 'ImagesHeight=80']);
  await expect(page.locator('social-profile')).toContainText('Delivery manager –');
  await expect(dialog).toHaveCount(0);
  expect(await portal.barriers('[profile]')).toEqual([]);
});

test('a picture is sent even if Send is pressed while it is still being read', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.profile);
  await page.getByRole('button', { name: 'Change Profile Picture' }).click();
  const dialog = page.getByRole('dialog');
  // Has to be set up before the file is chosen, because choosing it starts the reading.
  const letRead = await holdReading(page);
  await dialog.locator('input').setInputFiles({ name: 'a.png', mimeType: 'image/png', buffer: png });
  await dialog.getByRole('button', { name: 'Send' }).click();
  // Send is gone while the reading is held, so the request that follows can only come from the
  // first press.
  await expect(dialog.getByRole('button', { name: 'Send' })).toHaveCount(0);
  await letRead();
  await portal.nextRequest('ChangeProfilePictures');
  await expect(dialog).toHaveCount(0);
});

test('a password is checked, refused and at last changed, which signs out', async ({ portal, page }) => {
  const old = portal.backend.people.find(({ login }) => login === 'nuno')!.password;
  await portal.signIn('nuno');
  await portal.open(ADDRESS.home);
  await page.getByRole('button', { name: 'User' }).click();
  await page.getByText('Change Password').click();
  const [current, next, again] = ['oldPassword', 'newPassword', 'confirmNewPassword'].map((id) =>
    page.locator(`#${id}`),
  );
  await expect(current).toBeFocused();
  await next.fill('new-secret');
  await again.fill('New-secret');
  // The repetition differs in its capital N, but while the old password is empty, that alone is
  // reported. The difference comes up once 'guess' is filled in.
  await again.press('Enter');
  await expect(page.locator('.field-error')).toHaveText(['This field is required.']);
  await current.fill('guess');
  await current.press('Enter');
  await expect(page.locator('.field-error')).toHaveText(["Confirmation password doesn't match password."]);
  await page.locator('password-form').getByRole('button', { name: 'Clear' }).click();
  await expect(current).toHaveValue('');
  await expect(page.locator('.field-error')).toHaveText(["Confirmation password doesn't match password."]);
  await current.fill('guess');
  await next.fill('new-secret');
  await again.fill('new-secret');
  await expect(page.locator('.field-error')).toHaveCount(0);
  // The form itself has nothing against 'guess', so this refusal comes from the backend. It leaves
  // the new password in its field.
  await again.press('Enter');
  await expect(page.getByText('The old password is wrong.')).toBeVisible();
  await expect(next).toHaveValue('new-secret');

  // Drops the refused attempt from the record. Otherwise the check of the body below would get the
  // request with 'guess'.
  portal.requests();
  // The spaces stay in the field but are missing from the body that is sent.
  await current.fill(` ${old} `);
  const release = await hold(page, '**/Passwords(*');
  await current.press('Enter');
  await expect(page.locator('form.held')).toBeVisible();
  // While the answer is awaited, typing must not change the field.
  await page.keyboard.type('x');
  await expect(current).toHaveValue(` ${old} `);
  // This also works for a user who goes on to another screen before the answer arrives.
  await portal.open(ADDRESS.home);
  await expect(current).toBeHidden();
  release();
  expect((await portal.nextRequest('Passwords')).body).toEqual({ Old_Password: old, New_Password: 'new-secret' });
  await expect(page).toHaveURL(/#\/login/);
  await expect(page.locator('tes-toasts')).toContainText('Your password was changed.');
});

test('after a lost answer the user learns that the new password may be valid already', async ({ portal, page }) => {
  const old = portal.backend.people.find(({ login }) => login === 'nuno')!.password;
  await portal.signIn('nuno');
  await portal.open(ADDRESS.profile);
  const fields = page.locator('password-form input');
  for (const [at, text] of [old, 'new-secret', 'new-secret'].entries()) await fields.nth(at).fill(text);
  // The connection breaks after the backend has done its work, so the new password is already
  // stored. That is why the same entries are refused on the second try, and why the hint has to
  // stay beside that refusal.
  portal.disturb({ entity: 'Passwords', cut: 'before the answer', times: 1 });
  await fields.last().press('Enter');
  await expect(page.getByRole('alert').first()).toContainText('No connection found');
  await expect(page.getByText('the new password may be valid already')).toBeVisible();
  await fields.last().press('Enter');
  await expect(page.getByText('The old password is wrong.')).toBeVisible();
  await expect(page.getByText('the new password may be valid already')).toBeVisible();
});

test('only a success signs out; an error message empties the fields, a warning keeps them', async ({
  portal,
  page,
}) => {
  await portal.signIn('nuno');
  await portal.open(ADDRESS.profile);
  const fields = page.locator('password-form input');
  // Each row has the type of the message, the errors of the answer and what the fields hold
  // afterwards.
  for (const [type, errors, left] of [
    ['W', [], 'secret'],
    ['E', [], ''],
    ['E', [{ message: 'Refused.' }], ''],
  ] as const) {
    // The text differs in each round ('Answer W 0', 'Answer E 0', 'Answer E 1'), so a message left
    // from an earlier one can't satisfy the check. The route added last is the one that answers.
    const text = `Answer ${type} ${errors.length}`;
    await page.route(/\/Passwords/, (route) => route.fulfill({ json: { errors, messages: [{ type, text }] } }));
    for (const at of [0, 1, 2]) await fields.nth(at).fill('secret');
    await fields.last().press('Enter');
    await expect(page.getByText(text)).toBeVisible();
    for (const at of [0, 1, 2]) await expect(fields.nth(at)).toHaveValue(left);
    await expect(page.locator('.field-error')).toHaveCount(0);
  }
});

test('late parameters leave the user on his tab, and without them there are the widgets', async ({ portal, page }) => {
  // The promise runs its function at once, so release is the real one before any request can
  // arrive. The empty function is there for the compiler, which can't see that.
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(/\/AppParameters/, (route) => held.then(() => route.continue()));
  await portal.signIn('nuno');
  await portal.open(ADDRESS.profile);
  await page.getByRole('tab', { name: 'Widget' }).click();
  release();
  // Waiting for all three tabs proves that the parameters have arrived before the selected tab is
  // checked.
  await expect(page.getByRole('tab')).toHaveCount(3);
  await expect(page.getByRole('tab', { selected: true })).toHaveText('Widget');

  // With the parameters refused, the error is shown and the widgets are the one tab left.
  portal.disturb({ entity: 'AppParameters', errors: 'Not today.' });
  await page.reload();
  await expect(page.locator('[profile]').getByText('Not today.')).toBeVisible();
  await expect(page.getByRole('switch', { name: 'Tips' })).toBeVisible();
  await expect(page.getByRole('tab')).toHaveText(['Widget']);
});

// Runs the same test in both windows. The empty settings of the desk keep the configured defaults.
for (const [where, window] of Object.entries({ desk: {}, phone }))
  test.describe(`on a ${where}`, () => {
    test.use(window);

    test('switches hold when the tab is opened again, and a refused one goes back', async ({ portal, page }) => {
      const tab = (name: string) => page.getByRole('tab', { name }).click();
      const toggle = (name: string) => page.getByRole('switch', { name, exact: true });
      // Waits until the backend has answered that many PUTs to the entity. The count runs from the
      // start of the test, and a request without a status is still open.
      const stored = async (entity: string, count: number) => {
        const answered = () =>
          portal.backend.requests.filter((r) => r.entity === entity && r.method === 'PUT' && r.status);
        await expect.poll(() => answered().length).toBe(count);
      };
      await portal.signIn('carla');
      await page.evaluate(() => localStorage.setItem('notificationConfig', 'true'));
      await portal.open(ADDRESS.profile);
      const summary = toggle('Support, E-mail');
      const before = await summary.isChecked();
      await summary.click();
      // One click on the summary stores three settings.
      await stored('NotificationUserConfigurations', 3);
      await expect(toggle('Support, Reminders, E-mail')).toBeHidden();
      await expect(toggle('Timesheets, Push')).toBeDisabled();

      await tab('Widget');
      await expect(toggle('Favourites')).toBeDisabled();
      await toggle('Tips').click();
      await stored('AppWidgetUsers', 1);
      // Refuses just the next change, that of News, whose switch then has to return to on.
      portal.disturb({ entity: 'AppWidgetUsers', errors: 'Not today.', times: 1 });
      await toggle('News').click();
      await expect(page.getByText('Not today.')).toBeVisible();
      await expect(toggle('News')).toBeChecked();

      await tab('Notification');
      // The single switches are hidden until the message is unfolded. They must agree with the
      // summary, which is compared with its first state because the test doesn't assume what that
      // was.
      await page.locator('#message-1000301').getByRole('button').click();
      await expect(toggle('Support, Reminders, E-mail')).toBeChecked({ checked: !before });
      await expect(summary).toBeChecked({ checked: !before });
      expect(await portal.barriers('[profile]')).toEqual([]);
      await tab('Widget');
      await expect(toggle('Tips')).toBeChecked();
    });
  });
