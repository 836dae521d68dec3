/*
 * Drives the request screens in a browser and checks what becomes of the documents behind the
 * requests when drafts are changed, posts are added, requests are closed, decisions are made or
 * edits are cancelled. Each test signs in, opens a list and finds its row by type and often by
 * state. The proof then comes from the screen, from the requests that `writes` reports, or from
 * the backend's own state as `held` reads it. The tests take the log of requests as starting anew
 * with each reading, so a bare `portal.requests()` drops earlier traffic.
 */
import { colleague } from '../helpers/colleague';
import { expect, test } from '../helpers/portal';
import { choose } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { CHANGE, close, file, held, INBOX, post, rowsOfType, save, unfold, writes } from './steps';

test('changes of the four kinds of drafts are stored', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(CHANGE);
  // The panel starts folded, so it has to be opened before the box of a row can be ticked. The
  // box's id is the prefix plus a row number, for example `#checkboxSkills1`.
  const dropFirst = async (panel: string, box: string) => {
    await unfold(page, panel);
    await page.locator(`#${box}1`).check();
    await page.getByRole('button', { name: 'Remove the selected rows' }).click();
  };
  // Each check runs only after the draft was left and opened again, so it sees stored values and
  // not what is still in the form. Expense fills in `#quantity` but checks `#value`, a figure that
  // the test never typed.
  const drafts: [type: string, change: () => Promise<unknown>, isChanged: () => Promise<unknown>][] = [
    [
      'Vacancy',
      () => dropFirst('Skills', 'checkboxSkills'),
      () => expect(page.locator('#collapseSkills tbody tr')).toHaveCount(2),
    ],
    [
      'Trip',
      () => page.locator('#flight-return-trip').fill('By Lima'),
      () => expect(page.locator('#flight-return-trip')).toHaveValue('By Lima'),
    ],
    [
      'Welcome kit',
      () => dropFirst('User', 'checkboxUsers'),
      () => expect(page.locator('#collapseUsers tbody tr')).toHaveCount(1),
    ],
    ['Expense', () => page.locator('#quantity').fill('4'), () => expect(page.locator('#value')).toHaveText('194.00')],
  ];
  for (const [type, change, isChanged] of drafts) {
    // A locator searches anew at every use, so the same constant also finds the row after the list
    // was drawn again. The click fails if two drafts of the type match.
    const row = rowsOfType(page, type).filter({ hasText: 'Draft' });
    await row.click();
    await change();
    // The wait has to start before the click, because a quick answer could otherwise arrive
    // unnoticed.
    const written = page.waitForResponse((answer) => answer.request().method() === 'PUT');
    await save(page);
    await written;
    // Messages of earlier rounds may still be on the screen, hence `last()`. Waiting for the PUT
    // first ties the check to this round.
    await expect(page.getByText('The document was saved.').last()).toBeVisible();
    await page.getByRole('button', { name: 'Back' }).click();
    await row.click();
    await isChanged();
    await page.getByRole('button', { name: 'Back' }).click();
  }
});

test('what a colleague has changed in a draft stays, also at the second save', async ({ portal, page }) => {
  await portal.signIn('nuno');
  const { page: other } = await colleague(portal, 'nuno');
  await other.goto(`/#${CHANGE}`);
  await portal.open(CHANGE);
  // Both windows load the draft before either changes it, so each starts with the same values and
  // knows nothing of the other's later save.
  for (const window of [page, other]) await rowsOfType(window, 'Vacancy').filter({ hasText: 'Draft' }).click();
  const change = async (window: typeof page, field: string, index: number) => {
    await window.locator(`#${field}`).selectOption({ index });
    const written = window.waitForResponse((answer) => answer.request().method() === 'PUT');
    await save(window);
    await written;
    await expect(window.locator('form.held')).toHaveCount(0);
  };
  await change(page, 'seniority', 1);
  await change(other, 'office', 3);
  // This second save is the critical one: the window loaded its office before the other window
  // stored a new one, and must not write the old one back.
  await change(page, 'seniority', 2);
  const stored = await other.locator('#office').inputValue();
  await expect(page.locator('#office')).toHaveValue(stored);
  // The value of a select is text, while an ID in a body may be a number, so both are compared as
  // text.
  expect(String(writes(portal).at(-1)?.body.ZV_Office_ID)).toBe(stored);
});

test('a draft takes a post with files, and a vacancy without skills takes new ones', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(CHANGE);
  const draft = rowsOfType(page, 'Vacancy').filter({ hasText: 'Draft' });
  await draft.click();
  await unfold(page, 'Skills');
  // Without a number at its end, this box stands for all rows: after the removal, only the skill
  // added below is left.
  await page.locator('#checkboxSkills').check();
  await page.getByRole('button', { name: 'Remove the selected rows' }).click();
  await choose(page, 'addSkills', 'Budget planning');
  await expect(page.locator('#collapseSkills tbody tr')).toHaveText([/Budget planning/]);
  await post(page).fill('For the new year');
  await page.locator('input[type=file]').setInputFiles(file);
  await save(page);
  // Unlike in the first test, no Back is needed after this save, which carries a post. The click
  // waits until the row can be clicked.
  await draft.click();
  await expect(page.locator('tes-timeline')).toContainText('For the new year');
  await expect(page.locator('#attachments')).toContainText(file.name);
  await expect(page.getByRole('button', { name: /^Skills \(1\)/ })).toBeVisible();
});

test('a document stays in use when its request could not be closed', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(CHANGE);
  await rowsOfType(page, 'Vacation').filter({ hasText: 'In progress' }).first().click();
  await post(page).fill('Not needed');
  // Taken before anything fails, this is the state that every failed attempt has to lead back to.
  const before = await held(page, 'ZVX_Vacation');
  portal.disturb({ entity: 'Request', method: 'PUT', errors: 'The request is locked.', times: 1 });
  await close(page);
  await expect(page.getByText('The request is locked.')).toBeVisible();
  // Closing takes the document out of use before it closes the request, so a refusal at the second
  // step means that the first has to be undone.
  expect(await held(page, 'ZVX_Vacation')).toEqual(before);
  // Its return is refused too, until the user gives up.
  await page.route(
    /\/ZVX_Vacation_Update\(/,
    (route) =>
      route.request().postDataJSON().IsActive
        ? route.fulfill({ json: { value: null, errors: [{ message: 'Not now.' }] } })
        : route.fallback(),
    { times: 2 },
  );
  // The route above lets a PUT through that takes the document out of use, and refuses one that
  // brings it back. Both count towards its two uses. This attempt spends them, so the return after
  // Cancel reaches the backend.
  portal.disturb({ entity: 'Request', method: 'PUT', errors: 'The request is locked.', times: 1 });
  await close(page);
  await expect(page.getByText(/The document of request \d+ is out of use/)).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  // The return of the document has to be finished before the backend is read, or the comparison
  // could see it still out of use.
  await settled(portal);
  expect(await held(page, 'ZVX_Vacation')).toEqual(before);
  await post(page).fill('Not needed');
  // This time only the answer gets lost. The backend has closed the request, and has taken its document out of use.
  portal.disturb({ entity: 'Request', method: 'PUT', cut: 'before the answer', times: 1 });
  await close(page);
  await expect(post(page)).toHaveCount(0);
  // Exactly one document fewer shows that the lost answer did not make the page bring the document
  // back.
  expect((await held(page, 'ZVX_Vacation')).documents).toHaveLength(before.documents.length - 1);
});

test('each kind of request takes a post, and Close takes a workflow document out of use', async ({ portal, page }) => {
  for (const [who, kinds] of [
    [
      'nuno',
      {
        Vacation: 'ZVX_Vacation_Update',
        'Timesheet adjustment': 'ZVX_TimesheetAdjustment_Update',
        Vacancy: 'ZV_JobVacancy',
        Dismissal: null,
        'Employee movement': null,
        Trip: 'ZV_Logistic',
        Expense: 'ReimbursableExpenses',
        'Welcome kit': 'ZVX_WelcomeKit',
      },
    ],
    ['admin', { 'Reference programme': 'ZV_CRPActivity' }],
  ] as const) {
    await portal.signIn(who);
    await portal.open(CHANGE);
    // A kind with `null` has no document to take out of use, so closing it is expected to change
    // the request alone.
    for (const [kind, entity] of Object.entries(kinds)) {
      // Save comes first because the request stays in progress after it, and Close can then use
      // the same row.
      for (const finish of [save, close]) {
        await rowsOfType(page, kind).filter({ hasText: 'In progress' }).click();
        await post(page).fill('Any news?');
        // Emptying the log before each finish leaves only the writes of Close for the check after
        // the loop.
        portal.requests();
        await finish(page);
        await expect(post(page)).toHaveCount(0);
        await expect(page.locator('list-result tes-loading')).toHaveCount(0);
      }
      // The order and number of the writes count here, while further fields in a body are ignored.
      // Vacation has to give two writes, document first, and Dismissal just one.
      expect(writes(portal), kind).toMatchObject([
        ...(entity ? [{ call: `PUT ${entity}`, body: { IsActive: false } }] : []),
        { call: 'PUT Request', body: { CloseRequest: true } },
      ]);
    }
  }
});

test('the inbox shows what each kind of document holds, and decides it', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(INBOX);
  const document = page.locator('customdocumentform');
  for (const [kind, ...texts] of [
    ['Vacation', 'Amount of Days 20', '13th Salary Anticipation Yes'],
    ['Timesheet adjustment', 'Nuno Figueiredo', 'Training', 'Exit 17:30', 'Total Working Day 08:30'],
    ['Vacancy', 'Intermediate', 'Replacement', 'Process analysis', 'University degree', 'closings of two customers'],
    ['Dismissal', 'By the firm', 'Worked', 'End of the project, Reorganization'],
    ['Employee movement', 'Promotion', 'Senior', '12,000.00', 'Architect'],
    [
      'Trip',
      'Helena',
      'São Paulo – Porto Alegre',
      '07:30',
      'Centro Histórico',
      'Terminal 2',
      'Pelotas – Porto Alegre',
      'Go-live',
    ],
    ['Expense', 'Kilometres by own car', 'Quantity 140'],
    ['Reference programme', 'Points Rescue', 'Discount on an invoice', 'R$/Hours 15', 'last meeting'],
    ['Welcome kit', '192.0.2.10', 'Development', '(11) 5550-0200'],
  ]) {
    await rowsOfType(page, kind).first().click();
    for (const text of texts) await expect(document).toContainText(text);
    // The document must be read-only in the inbox: inputs may exist if they are disabled, but no
    // select or textarea may be there at all.
    await expect(document.locator('input:enabled, select, textarea')).toHaveCount(0);
    await page.getByRole('button', { name: 'Approve' }).click();
    await expect(document).toHaveCount(0);
    await expect(page.getByText('The document was approved.').last()).toBeVisible();
    await expect(rowsOfType(page, kind)).toHaveCount(0);
  }
  expect(portal.requests('RequestHistoryService')).toEqual([]);
});

test('Cancel brings back the document as it is stored, and a post then leaves it so', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(CHANGE);
  await rowsOfType(page, 'Expense').filter({ hasText: 'Draft' }).click();
  const quantity = page.locator('#quantity');
  const stored = Number(await quantity.inputValue());
  // Adding to the stored number guarantees a different one: 2 would become 8. Otherwise Cancel
  // could seem to work without doing anything.
  await quantity.fill(String(stored + 6));
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(quantity).toHaveValue(String(stored));
  await save(page);
  await expect(page.getByText('The document was saved.')).toBeVisible();
  // Save still sends the document after Cancel, so its body has to carry the stored quantity and
  // not the typed one.
  expect(writes(portal)).toMatchObject([{ call: 'PUT ReimbursableExpenses', body: { Qty: stored } }]);
});
