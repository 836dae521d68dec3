/*
 * Covers the company structure and the import of companies from a sheet. The structure reads
 * companies first and their branches only when a row is expanded. The import goes through picking
 * a file, checking it and dispatching its lines as one request each, and a repeated dispatch must
 * leave out what is already registered. The tests count requests for this, and also change the
 * file on disk or leave the screen between the steps.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { companyLine, companySheet, sampleSheet } from '../../stand-in/company-sheet';
import { writeToDisk } from '../helpers/disk';
import { expect, phone, test } from '../helpers/portal';

/**
 * Both reads of the structure, companies and branches, must ask for just these columns.
 */
const SELECT = 'AD_Org_ID,tradingName,identificationCode';

test('the structure lists companies by name, and opens branches and records apart', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.organizationalStructure);
  const details = page.locator('#company-details-form');
  const chevron = (name: string) => page.getByRole('button', { name: `Expand ${name}` });
  // A company is shown in the details from the start, before anything has been clicked.
  await expect(details).toContainText('Academia ZV');
  await expect(page.locator('tr.company').last()).toContainText('nuvem sul');
  // One request without a parent filter: the branches aren't read until they are wanted.
  expect(portal.requests('Companies').map(({ query }) => query)).toEqual([{ $select: SELECT }]);

  await chevron('Academia ZV').press('Enter');
  await expect(page.getByText('This company has no branches registered.')).toBeVisible();
  portal.disturb({ entity: 'Branches', errors: 'Not today.', times: 1 });
  await chevron('nuvem sul').click();
  await expect(page.getByText('Not today.')).toBeVisible();
  // After a failed read the row stays closed, so the same button tries again instead of closing an
  // empty row.
  await expect(chevron('nuvem sul')).toHaveAttribute('aria-expanded', 'false');
  portal.requests();
  await chevron('nuvem sul').click();
  await expect(page.locator('tr.branch')).toHaveText([/Campinas/, /Porto Alegre/]);
  // Expanding sends one request, for the branches of this parent alone. The companies aren't read
  // again.
  expect(portal.requests().map(({ query }) => query)).toEqual([
    { $filter: expect.stringMatching(/^AD_Org_Parent_ID eq \d+$/), $select: SELECT },
  ]);
  // Expanding a row is not the same as choosing it: the details still show the company from
  // before.
  await expect(details).toContainText('Academia ZV');
  await page.getByRole('button', { name: 'nuvem sul Campinas' }).press('Enter');
  await expect(details).toContainText(/nuvem sul Campinas.*\d\d\.\d{3}\.\d{3}\/0003-\d\d/);
  expect(await portal.barriers('[organizational-structure]')).toEqual([]);

  await page.setViewportSize(phone.viewport);
  await page.getByRole('button', { name: 'Andes Digital', exact: true }).click();
  await expect(details).toContainText('Andes Digital');
  // On a narrow window the details must come into view by themselves once a company is chosen.
  await expect(details.getByText('Email Address')).toBeInViewport();
});

test('the sample sheet is imported, each record once, and shows in the structure', async ({ portal, page }) => {
  const next = () => page.getByRole('button', { name: 'Next' }).click();
  const back = () => page.getByRole('button', { name: 'Back' }).click();
  const pick = async (name: string, buffer: Buffer) => {
    // Removes the file picked before, so that each call leaves only the new one. On the first call
    // there is none, and the loop does nothing.
    for (const remove of await page.getByRole('button', { name: 'Remove file' }).all()) await remove.click();
    await page.locator('input[type=file]').setInputFiles({ name, mimeType: 'application/octet-stream', buffer });
  };
  const sample = await (await page.request.get('/samples/companies.xlsx')).body();
  await portal.signIn('admin');
  await portal.open(ADDRESS.organizationImport);
  await next();
  await expect(page.getByText('This field is required.')).toBeVisible();
  // The content is the valid sample, so only the ending .txt can be the reason for the refusal.
  await pick('companies.txt', sample);
  await next();
  await expect(page.getByRole('button', { name: 'Dispatch' })).toBeDisabled();

  // A line without a name can be read but not registered. The error therefore shows after the file
  // has been picked, and Next is disabled.
  await pick('faulty.xlsx', companySheet([companyLine('', '1')]));
  await next();
  await expect(page.getByText('Required field is empty.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Next' })).toBeDisabled();
  await back();
  await pick('companies.xlsx', sample);
  // Picking another file doesn't open the last step. The new sheet has to be checked first.
  await expect(page.getByRole('button', { name: 'Dispatch' })).toBeDisabled();
  await next();
  await expect(page.getByText('Registers: 3 companies and 5 branches')).toBeVisible();
  await next();
  // Of 3 companies, one exists already, which leaves 2. The 5 branches are all new.
  await expect(page.getByText('2 companies and 5 branches have been registered.')).toBeVisible();
  await expect(page.getByRole('row', { name: 'ZV São Paulo' })).toContainText('exists already');
  // One line was refused, so the message of complete success must not appear.
  await expect(page.getByText('Data has been dispatched successfully.')).toHaveCount(0);
  // One request for each line, the refused one included: 3 + 5 = 8.
  expect(portal.requests('Organizations')).toHaveLength(8);

  await back();
  await next();
  // Only the line that was refused is sent again. The seven that were registered must not be, so
  // the log is empty after this one request.
  expect((await portal.nextRequest('Organizations')).body.tradingName).toBe('ZV São Paulo');
  // The counts still cover the whole import and not just the repeat, which registered nothing new.
  await expect(page.getByText('2 companies and 5 branches have been registered.')).toBeVisible();
  expect(portal.requests('Organizations')).toEqual([]);

  await portal.open(ADDRESS.organizationalStructure);
  await expect(page.getByRole('row', { name: 'Litoral Software' })).toContainText('12.345.678/0001-95');
  await page.getByRole('button', { name: 'Expand Litoral Software' }).click();
  await expect(page.locator('tr.branch')).toHaveCount(3);
});

test('an import holds its steps while it sends, and comes to its end when the screen is left', async ({
  portal,
  page,
}) => {
  // Starts as an empty function, because TypeScript can't see that the promise sets it at once.
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  // The pattern ends with the entity name, so requests with a query string pass. Those it matches
  // wait for the same promise and go straight through once it is resolved.
  await page.route(/\/Organizations$/, (route) => held.then(() => route.continue()));
  await portal.signIn('admin');
  await portal.open(ADDRESS.organizationImport);
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'a.xlsx', mimeType: 'application/octet-stream', buffer: sampleSheet() });
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('The file has been read successfully.')).toBeVisible();
  await page.getByRole('button', { name: 'Next' }).click();
  for (const name of ['Upload', 'Dispatch'])
    await expect(page.getByRole('button', { name, exact: true })).toBeDisabled();
  await portal.open(ADDRESS.home);
  // The wizard must be gone before the requests are let go. The rest of the import then runs
  // without its screen.
  await expect(page.locator('tes-wizard')).toHaveCount(0);
  release();
  // With the screen gone, a toast has to tell the result. All 8 lines are still sent, although the
  // first one was held back.
  await expect(page.locator('tes-toasts')).toContainText('could not be registered: 1.');
  expect(portal.requests('Organizations')).toHaveLength(8);
});

test('a sheet that is corrected between the steps is picked again, and only its new lines are registered', async ({
  portal,
  page,
}) => {
  // The browser gives this error when a picked file has changed on disk since. The test brings it
  // about on purpose, so it must not count as a failure.
  portal.expectError(/NotReadableError/);
  const picker = page.locator('input[type=file]');
  const next = () => page.getByRole('button', { name: 'Next' }).click();
  // Writes a real file and returns its path. Picking by path is needed here, since a buffer handed
  // to the page could not change later.
  const write = (name: string) => writeToDisk('companies.xlsx', companySheet([companyLine(name, '12345678000195')]));
  const changed = page.locator('tes-alert').getByText('companies.xlsx: This file has been changed');
  await portal.signIn('admin');
  await portal.open(ADDRESS.organizationImport);
  await picker.setInputFiles(write(''));
  await next();
  await expect(page.getByText('Required field is empty.')).toBeVisible();
  // Corrects the sheet while the page still refers to the earlier state of the file. Going back
  // and on again isn't enough; it has to be picked anew.
  const path = write('Litorall');
  await page.getByRole('button', { name: 'Back' }).click();
  await next();
  await expect(changed).toBeVisible();
  await picker.setInputFiles(path);
  await next();
  await expect(page.getByText('The file has been read successfully.')).toBeVisible();

  // Changed once more, this time after a successful check. Dispatching must stop, or 'Litorall'
  // would be registered although the file now says 'Litoral'.
  write('Litoral');
  await next();
  await expect(changed).toBeVisible();
  expect(portal.requests('Organizations')).toEqual([]);
  await picker.setInputFiles(path);
  await next();
  await expect(page.getByText('The file has been read successfully.')).toBeVisible();
  // The line reaches the backend and only its answer is lost. The page may therefore say that
  // lines may have been stored, but not that registering was impossible.
  portal.disturb({ entity: 'Organizations', cut: 'before the answer', times: 1 });
  await next();
  expect((await portal.nextRequest('Organizations')).body.tradingName).toBe('Litoral');
  await expect(page.getByText('the lines may have been stored')).toBeVisible();
  await expect(page.getByText('It was not possible to register')).toHaveCount(0);
  await page.getByRole('button', { name: 'Back' }).click();
  await next();
  // The repeat clears up the doubt: the line is counted as registered once and not reported as a
  // refused duplicate.
  await expect(page.getByText('1 companies and 0 branches have been registered.')).toBeVisible();
});
