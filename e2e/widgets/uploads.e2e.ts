import { expect, test } from '../helpers/portal';

// All screens upload files in the same way, so it is enough to test the gallery's upload.
test.use({ gallery: true });

test.beforeEach(async ({ portal }) => {
  await portal.signIn('carla');
  await portal.open('/gallery/progress');
});

for (const [what, cut, requests, told] of [
  ['that is cut on the way is sent once more', 'half way', ['Attachments', 'token', 'Attachments'], 'Stored.'],
  // The file may have been stored, and only the user can find out whether to send it again.
  ['that is cut at its end is not repeated', 'before the answer', ['Attachments'], 'taking to long to respond'],
] as const) {
  test(`an upload ${what}`, async ({ portal, page }) => {
    const upload = page.getByRole('region', { name: 'Upload' });
    await expect(upload.getByRole('button')).toBeVisible();
    portal.requests();
    portal.disturb({ entity: 'Attachments', cut, times: 1 });
    await upload.getByRole('button').click();
    await expect(upload).toContainText(told);
    expect(portal.requests().map(({ entity }) => entity)).toEqual(requests);
    await expect(upload.getByRole('button', { name: 'Send 10 MB' })).toBeEnabled();
  });
}

test('an upload with an expired token renews it and arrives', async ({ portal, page }) => {
  portal.expectError(/401/);
  const upload = page.getByRole('region', { name: 'Upload' });
  await expect(upload.getByRole('button')).toBeVisible();
  portal.backend.expireTokens();
  await upload.getByRole('button').click();
  await expect(upload).toContainText('Stored.');
  await expect(upload.getByRole('progressbar')).toHaveText('100%');
});
