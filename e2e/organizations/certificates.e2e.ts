/*
 * Takes the screen for digital certificates through registering, changing, deleting, exporting and
 * searching by company. Registering has two steps: the first sends file and password and gets back
 * an id with the dates of validity, the second saves company and description under that id.
 * Several tests cut the connection in between, to check that nothing is stored twice and no error
 * is swallowed. Reading the request log empties it, so each check covers only what was sent since
 * the one before.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { isoDay } from '../../src/app/core/values/dates';
import { expect, test } from '../helpers/portal';
import { download } from '../helpers/steps';

// The browser runs in another time zone than the machine may have, which brings out dates that are
// shifted by a day.
test.use({ timezoneId: 'America/Sao_Paulo' });

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const row = (page: Page, name: string) => page.getByRole('row', { name });

test.beforeEach(async ({ portal, page }) => {
  // The stand-in backend works with this machine's date, which differs from São Paulo's for some hours of each day. At noon
  // there, both are the same.
  await page.clock.setSystemTime(`${isoDay(new Date())}T12:00:00-03:00`);
  await portal.signIn('admin');
  await portal.open(ADDRESS.certificates);
  // Waits for the rows, so that the requests of the opening are complete before a test reads or
  // empties the log. 'Today' also depends on the clock set above.
  await expect(row(page, 'certificate-01')).toContainText('Today to');
});

test('a certificate is registered in two steps, and changed from its row', async ({ portal, page }) => {
  // Takes the whole log and keeps the three entities of this screen. A second call sees only newer
  // requests, so each result has to be used at once.
  const own = () =>
    portal.requests().filter(({ entity }) => /^(Organizations|CReferenceLists|Certificates)$/.test(entity));
  /** What was saved. Before that, the list is read again. */
  const sent = () => own().filter(({ method }) => method !== 'GET');
  // The order counts: companies and reference lists are read before the certificates.
  expect(own().map(({ entity }) => entity)).toEqual(['Organizations', 'CReferenceLists', 'Certificates']);
  await press(page, 'Create');
  await press(page, 'Next');
  await expect(page.locator('.field-error:not(:empty)')).toHaveText(['This field is required.']);
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'new.pfx', mimeType: 'text/plain', buffer: Buffer.from('A') });
  await page.locator('#file-password').fill('wrong');
  // The file must have been read before Next is pressed, so this waits for the loading sign to go.
  await expect(page.locator('tes-file-upload tes-loading')).toHaveCount(0);
  await press(page, 'Next');
  await expect(page.getByText('This password does not open the certificate.')).toBeVisible();
  // Only the attempt with the wrong password was sent. Pressing Next without a file sent nothing.
  expect(own()).toHaveLength(1);

  await page.locator('#file-password').fill(' p1 ');
  // The wait starts before the click. Started afterwards, it could miss an answer that is already
  // in.
  const answer = page.waitForResponse(/Certificates$/);
  await press(page, 'Next');
  const { LBR_DigitalCertificate_ID, ValidFrom, ValidTo } = (await (await answer).json()).value;
  // The blanks around the password are cut off: ' p1 ' is sent as 'p1'. The content 'A' is one
  // byte, 65, which is 'QQ==' in Base64.
  expect(own()[0].body).toEqual({
    Password: 'p1',
    Attachments: [{ Attachment_Name: 'new.pfx', Attachment_Data: 'QQ==' }],
  });
  // A description of blanks counts as empty. Together with the company that isn't chosen, this
  // makes two messages.
  await page.locator('#certificate-description').fill(' ');
  await press(page, 'Send');
  await expect(page.locator('.field-error')).toHaveCount(2);
  await page.locator('#certificate-organization').selectOption('*');
  await page.locator('#certificate-description').fill('For all');
  expect(await portal.barriers('certificate')).toEqual([]);
  await press(page, 'Send');
  await expect(row(page, 'new.pfx')).toContainText(/\*.*For all.*Yes/);
  const body = {
    LBR_DigitalCertificate_ID,
    AD_Org_ID: 0,
    Description: 'For all',
    LBR_CertType: 'PKCS12',
    ValidFrom,
    ValidTo,
  };
  expect(sent()[0].body).toEqual({ ...body, Password: 'p1', HasPassword: true });

  await row(page, 'new.pfx').getByText('For all').click();
  await expect(page.getByText('Changing new.pfx')).toBeVisible();
  await page.getByLabel('Delete password').check();
  await press(page, 'Save');
  await expect(row(page, 'new.pfx')).toContainText('No');
  // Deleting the password is sent as an empty Password, while HasPassword goes out as before. The
  // row, read again, then says No.
  expect(sent()[0].body).toEqual({ ...body, Password: '', HasPassword: true, Name: 'new.pfx' });
});

test('a registration whose answer got lost is found again, and not made twice', async ({ portal, page }) => {
  await press(page, 'Create');
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'lost.pfx', mimeType: 'text/plain', buffer: Buffer.from('A') });
  await page.locator('#file-password').fill('p1');
  await expect(page.locator('tes-file-upload tes-loading')).toHaveCount(0);
  // The backend stores the certificate, but the connection ends before it answers. The page can't
  // know which happened, so its message says only that it may have been stored.
  portal.disturb({ entity: 'Certificates', method: 'POST', cut: 'before the answer', times: 1 });
  await press(page, 'Next');
  await expect(page.getByText('it may have been stored')).toBeVisible();
  // The second attempt notices the certificate already stored under this file name and asks about
  // it. Yes goes on to the second step with that one.
  await press(page, 'Next');
  await expect(page.getByRole('dialog')).toContainText('lost.pfx');
  await press(page, 'Yes');
  await page.locator('#certificate-organization').selectOption('*');
  await page.locator('#certificate-description').fill('Found again');
  await press(page, 'Send');
  // A list with one pattern demands exactly one such row, so a duplicate would fail here.
  await expect(row(page, 'lost.pfx')).toHaveText([/Found again.*Yes/]);

  // One that is left after the first step is stored all the same.
  await press(page, 'Create');
  const file = { name: 'left.pfx', mimeType: 'text/plain', buffer: Buffer.from('B') };
  await page.locator('input[type=file]').setInputFiles(file);
  await page.locator('#file-password').fill('p1');
  await press(page, 'Next');
  await page.locator('#certificate-description').fill('Another');
  // Cancel leads back to the first step, for another file.
  await press(page, 'Cancel');
  // Both password and file must be gone, or the next registration would start with those of the
  // last one.
  await expect(page.locator('#file-password')).toHaveValue('');
  await expect(page.getByText('left.pfx')).toHaveCount(0);
  await press(page, 'Back');
  // The record of the first step exists without company or description of its own, and can be
  // ticked and deleted like others.
  await row(page, 'left.pfx').getByRole('checkbox').check();
  await press(page, 'Delete');
  await expect(page.getByRole('dialog')).toContainText('left.pfx');
});

test('a registration that is given up after a lost answer is listed, and the next file is another one', async ({
  portal,
  page,
}) => {
  const choose = async (name: string) => {
    await press(page, 'Create');
    // The name serves as content too, so the two files differ in their bytes as well.
    const file = { name, mimeType: 'text/plain', buffer: Buffer.from(name) };
    await page.locator('input[type=file]').setInputFiles(file);
    await page.locator('#file-password').fill('p1');
    await expect(page.locator('tes-file-upload tes-loading')).toHaveCount(0);
  };
  await choose('lost.pfx');
  portal.disturb({ entity: 'Certificates', method: 'POST', cut: 'before the answer', times: 1 });
  await press(page, 'Next');
  await expect(page.getByText('it may have been stored')).toBeVisible();
  await press(page, 'Back');
  // Leaving after a lost answer has to be confirmed. The list is then read again and shows the
  // certificate that was stored after all.
  await press(page, 'Yes');
  await expect(row(page, 'lost.pfx')).toBeVisible();
  await choose('next.pfx');
  await press(page, 'Next');
  // The second step opens without a question, so nothing of the lost registration was carried over
  // to the next file.
  await expect(page.locator('#certificate-description')).toBeVisible();
});

test('a deletion that fails in part reloads the list and keeps its error; the file has all rows', async ({
  portal,
  page,
}) => {
  // The first line of the sheet holds the captions, the others one certificate each.
  const [captions, ...lines] = (await download(page)).lines();
  expect(captions.slice(0, 4)).toEqual(['Company/Branch', 'Description', 'Name', 'Validity (from)']);
  expect([lines.length, lines.find((line) => line[2] === 'certificate-08.pfx')?.[0]]).toEqual([40, '999999']);

  for (const number of [1, 2, 3]) await row(page, `certificate-0${number}`).getByRole('checkbox').check();
  await press(page, 'Delete');
  portal.requests();
  // Just one request to Certificates is cut, so of the three deletions one fails and two succeed.
  // One row must be left.
  portal.disturb({ entity: 'Certificates', cut: 'at once', times: 1 });
  await press(page, 'Yes');
  await expect(page.getByRole('row', { name: /certificate-0[123]/ })).toHaveCount(1);
  // The last request being a read shows that the list was loaded again after the deletions. The
  // error must outlive that reload.
  await expect.poll(() => portal.backend.requests.at(-1)?.method).toBe('GET');
  await expect(page.getByText('No connection found')).toBeVisible();
});

test('Search goes on with the company that is typed, and asks which one is meant', async ({ portal, page }) => {
  const input = page.locator('input[name=organization]');
  const dialog = page.getByRole('dialog');
  const search = () => page.locator('filter-panel').getByRole('button', { name: 'Search' }).last().click();
  // Selects the old text and types over it key by key, as a user does, so that the field sees real
  // key events.
  const type = async (text: string) => {
    await input.press('ControlOrMeta+a');
    await page.keyboard.type(text);
  };
  // Reads the company from the end of the filter: ' AD_Org_ID eq 42' gives 42. Without a company
  // the pattern finds nothing, and Number(undefined) is NaN.
  const companyOf = (filter: string) => Number(/ AD_Org_ID eq (\d+)$/.exec(filter)?.[1]);
  const searched = async () => companyOf((await portal.nextRequest('Certificates')).query['$filter']);
  await press(page, 'Filter');
  portal.requests();

  // A pasted name often ends with a blank.
  await type('academia zv ');
  await search();
  const academy = await searched();
  expect(academy).toBeGreaterThan(0);
  // A single match is taken without asking. The field then shows the company's full name instead
  // of the lower-case text with its blank.
  await expect(input).toHaveValue('Academia ZV');

  await type("sant'anna");
  await search();
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  // Cancel puts back the company chosen last and sends no search. The next Search therefore asks
  // for the same id as before.
  await expect(input).toHaveValue('Academia ZV');
  expect(portal.requests('Certificates')).toEqual([]);
  await search();
  expect(await searched()).toBe(academy);

  await type("sant'anna");
  await search();
  await expect(dialog.locator('tbody').getByRole('row')).toHaveCount(4);
  // The dialog doesn't search for the blanks around a text either.
  await dialog.locator('#nameFilter').fill(" sant'anna ");
  portal.requests();
  await dialog.getByRole('button', { name: 'Search' }).click();
  // OData writes a quote inside a text as two, so sant'anna becomes 'sant''anna'. The outer quotes
  // sit right against the name, which shows that the blanks were cut off.
  expect((await portal.nextRequest('Organizations')).query['$filter']).toContain("'sant''anna'");
  await dialog.getByText("Sant'Anna Data Center Curitiba").click();
  const found = await searched();
  expect([NaN, academy]).not.toContain(found);
  await expect(input).toHaveValue("Sant'Anna Data Center Curitiba");

  // When the look-up fails, the typed text stays, and the next Search tries again.
  portal.disturb({ entity: 'Organizations', errors: 'Not today.' });
  await type('academia');
  await search();
  await expect(page.getByText('Not today.')).toBeVisible();
  await expect(input).toHaveValue('academia');
  portal.backend.calm();
  await search();
  expect(await searched()).toBe(academy);

  await input.press('ControlOrMeta+a');
  await page.keyboard.press('Delete');
  await search();
  // An emptied field means all companies: the filter has no company at its end, and the one
  // searched for last must not linger.
  expect(await searched()).toBeNaN();
});

test('a failed read of the opening stops the rest, and Search catches up', async ({ portal, page }) => {
  portal.disturb({ entity: 'Organizations', errors: 'Not today.', times: 1 });
  portal.requests();
  await page.reload();
  await expect(page.getByText('Not today.')).toBeVisible();
  await press(page, 'Filter');
  await page.locator('filter-panel').getByRole('button', { name: 'Search' }).last().click();
  await expect(row(page, 'certificate-01')).toContainText('File (A1)');
  // The failed opening never got as far as the certificates, so the only request for them is the
  // one made by Search.
  expect(portal.requests('Certificates')).toHaveLength(1);
});
