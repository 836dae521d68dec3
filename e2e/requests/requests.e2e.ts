/*
 * Tests of the whole life of a request: filing it with or without a document of its own, finding
 * it, reading it, posting to it and closing it. Most tests sign in, open an address, act on the
 * form and then compare the recorded calls with what the screen shows. Reading the recorded calls
 * also clears them, so a bare call of portal.requests marks the point from which the next check
 * counts. Faults are set for a limited number of calls, which lets the same test go on to a
 * successful attempt.
 */
import type { Page } from '@playwright/test';
import { expect, phone, test, type Portal } from '../helpers/portal';
import { choose, download } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { CHANGE, chooseType, CREATE, description, DISPLAY, file, save } from './steps';

/**
 * Gives group and type in the address, which locks both selects. That is why fillSupplier leaves
 * them alone, while fillRequest has to choose them.
 */
const SUPPLIER = `${CREATE}?R_Group_ID=101&R_RequestType_ID=7`;

/**
 * The order matters: the types are loaded for the chosen group, so the group has to come first.
 * The defaults lead to a type without a document of its own.
 */
async function fillRequest(page: Page, group = 'IT', type = 'Access') {
  await page.locator('#group-select').selectOption({ label: group });
  await page.locator('#type-select').selectOption({ label: type });
  await page.locator('#priority-select').selectOption({ label: 'High' });
  await description(page).fill('Need a badge');
}

async function fillSupplier(page: Page) {
  await page.locator('#priority-select').selectOption({ label: 'High' });
  await description(page).fill('A new roof');
  await choose(page, 'org', 'ZV Bogotá');
  await choose(page, 'bu', 'Cloud');
  await page.locator('#justification').fill('Nobody here can do it');
  await page.locator('#dateFrom').fill('03/01/2027');
  await page.locator('#dateTo').fill('03/31/2027');
  await page.locator('#cost').fill('900');
  // The form works out the duration itself: from 03/01 to 03/31 it is 30, the difference between
  // the dates, not the 31 days counted with both ends. Waiting for it also makes sure that the
  // value is there before a test saves.
  await expect(page.locator('#duration')).toHaveValue('30');
}

/** Lets the next request with this method reach the backend, but cuts the connection before the answer arrives. */
async function loseAnswer(page: Page, portal: Portal, address: RegExp, method: string) {
  // The aborted call makes the browser log a failed resource, so this message is announced as
  // expected beforehand.
  portal.expectError(/^Failed to load resource/);
  let lost = false;
  await page.route(address, async (route) => {
    // Other methods at the same address pass without using up the one loss. Once an answer is
    // lost, the route stays in place but hands everything on, so the next attempt gets through.
    if (lost || route.request().method() !== method) return route.fallback();
    lost = true;
    // Waits for the backend's answer before the connection is cut. By then the request has been
    // handled, which is what tells this case from one that is cut off before it arrives.
    await route.fetch();
    await route.abort('connectionreset');
  });
}

/** The requests that have stored something in this entity since the last check. */
const stored = (portal: Portal, entity: string, method = 'POST') =>
  portal.requests(entity).filter((call) => call.method === method && call.status === 201);

test('files a plain request with a file and is ready for the next one', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(CREATE);
  await save(page);
  // These are the four values that fillRequest sets: group, type, priority and description. After
  // it no error may be left.
  await expect(page.locator('.field-error')).toHaveCount(4);
  await expect(page.locator('#group-select')).toBeFocused();
  await fillRequest(page);
  await expect(page.locator('.field-error')).toHaveCount(0);
  await expect(page.getByText('Never write a password.')).toBeVisible();
  await page.locator('input[type=file]').setInputFiles(file);
  // The second click comes while the first save may still be running. It must not file the request
  // twice, which the empty rest of the calls proves below.
  await page.getByRole('button', { name: 'Save' }).dblclick();
  await expect(page.getByText(/^Request \d+ was saved/)).toBeVisible();
  const [request, ...more] = portal.requests('Request');
  expect(more).toEqual([]);
  // Compares the whole body, so an additional field would fail too. The file travels inside the
  // request as base64 and not in a call of its own.
  expect(request.body).toEqual({
    R_Group_ID: 100,
    AD_Role_ID: 7,
    R_RequestType_ID: 5,
    Priority: '5',
    Summary: 'Need a badge',
    Files: [{ File_Name: file.name, File_Content: file.buffer.toString('base64') }],
  });
  await expect(description(page)).toHaveValue('');
  // The option for no choice has the text null as its value, so this means that the group was
  // reset.
  await expect(page.locator('#group-select')).toHaveValue('null');
  await expect(page.getByText(file.name)).toBeHidden();
  expect(await portal.barriers()).toEqual([]);
});

test('picked files are still there after a type without files was looked at', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(CREATE);
  await fillRequest(page);
  await page.locator('input[type=file]').setInputFiles(file);
  // Switching to this type hides the files without dropping them. The second fillRequest has to
  // bring them back without picking them again.
  await chooseType(page, 'ZVX_Vacation');
  await expect(page.getByText(file.name).first()).toBeHidden();
  await fillRequest(page);
  await expect(page.getByText(file.name).first()).toBeVisible();
  // Clears the calls made so far, so that the first one for Request below is the save.
  portal.requests();
  await save(page);
  await expect(page.getByText(/^Request \d+ was saved/)).toBeVisible();
  expect(portal.requests('Request')[0].body).toMatchObject({ Files: [{ File_Name: file.name }] });
});

test('asks for the file that a type needs, and keeps files that are too large to itself', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(CREATE);
  await fillRequest(page, 'Purchasing & suppliers', 'Purchase with template');
  await expect(page.getByRole('link', { name: 'Download' })).toHaveAttribute('href', /purchase-template/);
  await save(page);
  await expect(page.locator('#attachments')).toContainText('This field is required.');
  // The link to the template has to stay, because the user needs the template to create the missing file.
  await expect(page.getByRole('link', { name: 'Download' })).toBeVisible();
  // One byte more than 5 MiB, that is 5,242,881 bytes, so the test fails if the limit is off by
  // that single byte.
  await page.locator('input[type=file]').setInputFiles({ ...file, buffer: Buffer.alloc(5 * 1024 * 1024 + 1) });
  await save(page);
  await expect(page.locator('#attachments')).toBeFocused();
  // A request sent by mistake could still be on its way, so an empty list proves something only
  // after the portal has settled.
  await settled(portal);
  expect(portal.requests('Request')).toEqual([]);
});

test.describe('a request that is refused or lost', () => {
  // Whether the backend refuses, fails or isn't reached, nothing has been stored. All three
  // therefore have to end alike: an alert, the entries and the file kept, and a second attempt
  // that simply sends again.
  for (const [fault, disturbance] of Object.entries({
    refused: { errors: 'The group is on holiday.' },
    failing: { status: 500 },
    'cut off before it arrives': { cut: 'at once' as const },
  })) {
    test(`keeps what was entered when it is ${fault}, and the next attempt stores it once`, async ({
      portal,
      page,
    }) => {
      await portal.signIn('nuno');
      await portal.open(CREATE);
      await fillRequest(page);
      await page.locator('input[type=file]').setInputFiles(file);
      // The fault is used up by the first attempt, so the second Save runs undisturbed.
      portal.disturb({ entity: 'Request', method: 'POST', times: 1, ...disturbance });
      await save(page);
      await expect(page.getByRole('alert').first()).toBeVisible();
      await expect(description(page)).toHaveValue('Need a badge');
      await expect(page.getByRole('button', { name: `Remove file ${file.name}` })).toBeVisible();
      portal.requests();
      await save(page);
      await expect(description(page)).toHaveValue('');
      expect(stored(portal, 'Request')).toHaveLength(1);
    });
  }

  test('is not sent again when only its answer was lost, and keeps what was changed since', async ({
    portal,
    page,
  }) => {
    await portal.signIn('nuno');
    // The first round changes nothing after the lost answer, the second appends to the
    // description. Each round adds its own route with its own loss; the older one has had its loss
    // and only hands calls on.
    for (const change of ['', ' for the gate']) {
      await portal.open(CREATE);
      await fillRequest(page);
      await loseAnswer(page, portal, /\/Request$/, 'POST');
      await save(page);
      await expect(page.getByText('it may have been stored')).toBeVisible();
      // The first attempt did store a request. It is cleared here, so that the check at the end of
      // the round counts only what the second Save sends.
      portal.requests();
      // Puts the cursor behind the text, so that the change is appended: Need a badge becomes Need
      // a badge for the gate.
      await description(page).press('End');
      await page.keyboard.type(change);
      await save(page);
      await expect(page.getByRole('dialog')).toContainText(/The record \d+ \(Need a badge\) exists/);
      await page.getByRole('button', { name: 'Yes' }).click();
      await expect(
        page.getByText(change ? 'was saved as you had sent it first' : /record .* was saved\.$/),
      ).toBeVisible();
      // An empty change gives an empty string, so the form must have been cleared. Otherwise the
      // longer text must still be there, because the stored request doesn't contain the addition.
      await expect(description(page)).toHaveValue(change && `Need a badge${change}`);
      await settled(portal);
      expect(stored(portal, 'Request')).toEqual([]);
    }
  });
});

test.describe('a request with a document of its own', () => {
  test.beforeEach(async ({ portal, page }) => {
    await portal.signIn('nuno');
    await portal.open(SUPPLIER);
    await expect(page.locator('#group-select')).toBeDisabled();
    await expect(page.locator('#type-select')).toBeDisabled();
    // The document's form loads on its own, so the tests may start only when one of its fields is
    // there.
    await expect(page.locator('#cost')).toBeVisible();
  });

  test('stores the document first, then the request with the files', async ({ portal, page }) => {
    await save(page);
    // The focus goes to the first faulty field of the request itself, not to one in its document.
    await expect(page.locator('#priority-select')).toBeFocused();
    // The eight are the values that fillSupplier enters: priority, description, organization,
    // unit, justification, two dates and cost. The duration isn't among them, since it follows
    // from the dates.
    await expect(page.locator('.field-error')).toHaveCount(8);
    await fillSupplier(page);
    await page.locator('input[type=file]').setInputFiles(file);
    portal.requests();
    await save(page);
    await expect(page.getByText(/^Request \d+ was saved/)).toBeVisible();
    // Reads are left out because they may come in between; the order of the two writes is what
    // counts. The request needs the number of the stored document as its Record_ID, so it can't go
    // first.
    const [service, request] = portal.requests().filter(({ method }) => method !== 'GET');
    expect([service.entity, request.entity]).toEqual(['ZVX_ThirdPartyService', 'Request']);
    expect(service.body).toMatchObject({ AD_Org_ID: 1000001, Description: 'A new roof', Duration: 30 });
    // The day must stay the one that was typed, at midnight; a shift between time zones would turn
    // it into the last day of February.
    expect(service.body.DateFrom).toMatch(/^2027-03-01T00:00:00/);
    expect(request.body.Record_ID).toBeGreaterThan(0);
    expect(request.body.Files).toHaveLength(1);
    await expect(page.locator('#justification')).toHaveValue('');
    // The address still gives group and type, so emptying the form after the save must not unlock
    // them.
    await expect(page.locator('#type-select')).toBeDisabled();
  });

  // The field must not tidy up a number while it is being typed. After Backspace, 12.5 is 12. for
  // a moment, and losing the point would make the next key give 127. In the last case 1000 becomes
  // 000 after Home and Delete; if that shrank to 0, the 2 could not lead to 2000.
  test('a cost can be corrected key by key', async ({ page }) => {
    const cost = page.locator('#cost');
    for (const [typed, keys, result] of [
      ['12.5', ['Backspace', '7'], '12.7'],
      ['900.50', ['Backspace', 'Backspace', '7', '5'], '900.75'],
      ['1000', ['Home', 'Delete', '2'], '2000'],
    ] as const) {
      await cost.clear();
      await cost.pressSequentially(typed);
      for (const key of keys) await cost.press(key);
      await expect(cost).toHaveValue(result);
    }
  });

  test('is saved again from where it failed; a document changed since then is replaced', async ({ portal, page }) => {
    await fillSupplier(page);
    portal.requests();
    // The first attempt fails at the document, so nothing is stored. The second stores the
    // document and fails at the request. The third sends only the request and fails again.
    for (const entity of ['ZVX_ThirdPartyService', 'Request', 'Request']) {
      portal.disturb({ entity, method: 'POST', status: 500, times: 1 });
      await save(page);
      // Without waiting, this could still find the alert of the previous attempt.
      await settled(portal);
      await expect(page.getByRole('alert').first()).toBeVisible();
      await expect(page.locator('#justification')).toHaveValue('Nobody here can do it');
    }
    // The second attempt has stored the document, so the third one didn't send it again.
    expect(stored(portal, 'ZVX_ThirdPartyService')).toHaveLength(1);
    // The stored document no longer matches the form. The next save therefore sets it inactive and
    // creates another one with the new cost, instead of filing the request with the old values.
    await page.locator('#cost').fill('1200');
    await save(page);
    await expect(page.locator('#justification')).toHaveValue('');
    // The check of the stored documents above has cleared the earlier calls, so these two belong
    // to the last save alone: first the withdrawal, then the new document.
    const [withdrawn, created] = portal.requests('ZVX_ThirdPartyService').filter(({ method }) => method !== 'GET');
    expect([withdrawn.method, withdrawn.body]).toEqual(['PUT', { IsActive: false }]);
    expect(created.body.Cost).toBe(1200);
    expect(stored(portal, 'Request')).toHaveLength(1);
  });
});

test('asks again for choices that failed, and keeps what was entered meanwhile', async ({ portal, page }) => {
  await portal.signIn('nuno');
  portal.disturb({ entity: 'R_Group', status: 500, times: 1 });
  portal.disturb({ entity: 'ZV_RequestGroupType', status: 500, times: 1 });
  await portal.open(CREATE);
  await expect(page.getByRole('alert').first()).toBeVisible();
  await page.locator('#priority-select').selectOption({ label: 'High' });
  await description(page).fill('Need a badge');
  // The groups are still missing, so this Save can't file anything; it makes the portal ask for
  // them again. The next line waits until the group can be chosen.
  await save(page);
  await page.locator('#group-select').selectOption({ label: 'IT' });
  await expect(page.getByRole('alert').first()).toBeVisible();
  // The same once more for the types, whose loading failed after the group was chosen. Only the
  // third Save files the request, with the priority and description entered at the start.
  await save(page);
  await page.locator('#type-select').selectOption({ label: 'Access' });
  await save(page);
  await expect(page.getByText(/^Request \d+ was saved/)).toBeVisible();
});

test('loads a document form that failed at first', async ({ portal, page }) => {
  await portal.signIn('nuno');
  portal.disturb({ entity: 'AD_Org', status: 500, times: 1 });
  await portal.open(SUPPLIER);
  await expect(page.getByRole('alert').first()).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('#cost')).toBeVisible();
  // An alert element may stay on the page without text, so only those with at least one character
  // count.
  await expect(page.getByRole('alert').filter({ hasText: /./ })).toHaveCount(0);
});

test('lists requests, opens one to read and goes on to change it', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(DISPLAY);
  const search = await portal.nextRequest('Request');
  expect(search.query['$filter']).toMatch(/^Filter_CreatedAt_From eq \d{4}-\d\d-\d\dT00:00:00Z$/);
  expect(search.query['$top']).toBe('100');
  // The second request has fourteen entries in its history.
  await page.getByRole('row').nth(2).click();
  const history = page.locator('tes-timeline li');
  // Of the fourteen entries five are shown at first, which leaves 9 for the button. One click adds
  // five more, not all the rest, hence 10.
  await expect(history).toHaveCount(5);
  await page.getByRole('button', { name: 'Show More (9)' }).click();
  await expect(history).toHaveCount(10);
  await expect(page.locator('#post-textarea')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Save' })).toBeHidden();
  // Keeps the number from the heading, so that the step to changing can be checked to stay with
  // the same request.
  const number = (await page.locator('h2', { hasText: 'Displaying' }).innerText()).replace('Displaying ', '');
  await page.getByRole('button', { name: 'Changing' }).click();
  await expect(page.locator('h2', { hasText: `Changing ${number}` })).toBeVisible();
  await expect(page.locator('#post-textarea')).toBeVisible();
  await page.reload();
  await expect(page.getByRole('row').nth(2)).toBeVisible();
});

test('posts to a request with a file, downloads it and closes the request', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(CHANGE);
  await page.getByRole('row').nth(1).click();
  // Neither a text nor a file has been entered, so this Save must stop at the form.
  await save(page);
  await expect(page.getByText('This field is required.')).toBeVisible();
  await page.locator('#post-textarea').fill('Here is the plan');
  await page.locator('input[type=file]').setInputFiles(file);
  // Set up only now, after the request has been opened. It concerns the PUT alone, so the reads
  // that follow get through.
  await loseAnswer(page, portal, /\/Request\(\d+\)$/, 'PUT');
  await save(page);
  await expect(page.getByText('press Save again')).toBeVisible();
  await expect(page.locator('#post-textarea')).toHaveValue('Here is the plan');
  portal.requests();
  await save(page);
  // The first attempt has already stored the post, so it isn't sent again.
  await expect(page.getByRole('row').nth(1)).toBeVisible();
  await settled(portal);
  // Only reads, no PUT: the portal has found out by looking that the post is there. Another PUT
  // would put the same text into the history twice.
  expect(portal.requests('Request').map(({ method }) => method)).toEqual(['GET', 'GET']);

  await page.getByRole('row').nth(1).click();
  await expect(page.locator('tes-timeline li').first()).toContainText('Here is the plan');
  expect((await download(page, page.getByRole('row', { name: file.name }))).name).toBe(file.name);

  await page.locator('#post-textarea').fill('Done');
  portal.requests();
  // The search is limited to the actions of the request, so that a button of the same name
  // elsewhere on the page can't be hit.
  await page.locator('tes-actions').getByRole('button', { name: 'Close' }).click();
  const { body } = await portal.nextRequest('Request');
  // The file was stored with the earlier post and must not go along again, so the list is empty.
  // Text and closing travel in one call.
  expect(body).toEqual({ Result: 'Done', Files: [], CloseRequest: true });
  await expect(page.getByText(/^Request \d+ was saved/)).toBeVisible();
  await expect(page.getByRole('row').nth(1)).toContainText('Closed');
  await page.getByRole('row').nth(1).click();
  await expect(page.locator('tes-actions').getByRole('button', { name: 'Close' })).toBeDisabled();
});

test('tells when no request was found', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(DISPLAY);
  // Waits for the first search to show its rows, so that the message below can only come from the
  // new filters.
  await expect(page.getByRole('row').nth(1)).toBeVisible();
  await page.getByRole('button', { name: 'Filter' }).first().click();
  const [from, to] = [page.getByLabel('Created (from)'), page.getByLabel('Created (to)')];
  // The start of the period is required, so without it the search must not run.
  await from.fill('');
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(page.getByText('This field is required.')).toBeVisible();
  await from.fill('01/01/2001');
  await to.fill('01/01/2001');
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await expect(page.getByText('Nothing was found for these filters.')).toBeVisible();
});

// The two words are what the portal has to show in each language: the label of the group and a
// part of the message after saving.
for (const [language, title, saved] of [
  ['pt_BR', 'Grupo', 'foi salva'],
  ['es_CO', 'Grupo', 'fue guardada'],
] as const) {
  test.describe(`on a phone in ${language}`, () => {
    test.use({ ...phone, language });
    test('files a request', async ({ portal, page }) => {
      await portal.signIn('nuno');
      await portal.open(CREATE);
      await expect(page.getByText(title).first()).toBeVisible();
      // Chooses by value, because the labels change with the language. 100 and 5 are the same
      // group and type that the first test files as IT and Access.
      await page.locator('#group-select').selectOption('100');
      await page.locator('#type-select').selectOption('5');
      await page.locator('#priority-select').selectOption('9');
      await description(page).fill('Preciso');
      // Found by its type, as its name is translated too. A tap needs a page with touch, which the
      // phone settings have to provide.
      await page.locator('button[type=submit]').tap();
      await expect(page.getByText(saved)).toBeVisible();
    });
  });
}
