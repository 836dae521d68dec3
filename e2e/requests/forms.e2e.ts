/*
 * Fills in the request forms in a browser the way their users do, and compares what the page shows
 * with what is sent to the backend. Typically a test opens a form through openForm, answers its
 * fields by their ids, saves, and reads the calls with writes(portal). That reading also empties
 * the record: a second one in the same test lists just the calls made since the first. Faults are
 * arranged with portal.disturb or hold before the Save they are meant for, because a later one
 * would miss the call.
 */
import type { Locator, Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, type Portal, test } from '../helpers/portal';
import { hold } from '../helpers/answers';
import { button, choose, download } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import { CREATE, description, file, openForm, openRequest, post, rowOf, save, saved, unfold, writes } from './steps';

// The expected bodies carry the offset -03:00, as in 2024-02-05T00:00:00-03:00. Without a fixed
// time zone, midnight in the browser would depend on the machine that runs the tests.
test.use({ timezoneId: 'America/Sao_Paulo' });
/**
 * Freezes the date at Wednesday, 10 January 2024, while timers go on running. It has to come
 * before the form is opened, because the expected defaults, such as 01/29/2024 for the first day
 * of a vacation, hold for this day.
 */
const onWednesday = (page: Page) => page.clock.setFixedTime(new Date('2024-01-10T09:00:00-03:00'));

const select = (page: Page, id: string, label: string) => page.locator(`#${id}`).selectOption({ label });
const fact = (page: Page, label: string) =>
  page.locator('customdocumentform dl > div', { has: page.getByText(label, { exact: true }) }).locator('dd');

/**
 * Leaves the field after filling it, since fill alone keeps the focus there. A test that wants the
 * next press of the mouse to leave the field calls fill directly.
 */
async function enterDate(page: Page, id: string, text: string): Promise<void> {
  await page.locator(`#${id}`).fill(text);
  await page.locator(`#${id}`).blur();
}

async function fill(page: Page, entries: Record<string, string>): Promise<void> {
  for (const [id, text] of Object.entries(entries)) await page.locator(`#${id}`).fill(text);
}

async function saveWithoutAnswer(portal: Portal, page: Page, entity: string): Promise<void> {
  portal.disturb({ entity, cut: 'before the answer' });
  await save(page);
  // Waiting for the alert makes sure that the fault has struck before it is lifted.
  await expect(page.locator('tes-alert .alert-danger')).toBeVisible();
  portal.backend.calm();
  // Drops the calls recorded so far. A following writes(portal) then shows what the repeated Save
  // sends, without the insert whose answer was lost.
  portal.requests();
}

test('a vacation is worked out, refused on a Friday, and stored', async ({ portal, page }) => {
  await onWednesday(page);
  await openForm(portal, page, 'ZVX_Vacation');
  const [first, last] = [page.locator('#start-date'), page.locator('#final-date')];
  await expect(first).toHaveValue('01/29/2024');
  // The first day counts: three days in January and 27 in February make 30. In the same way 8 days
  // from 01/29 end on 02/05, and the end date must follow while the number is still being typed.
  await expect(last).toHaveValue('02/27/2024');
  await page.locator('#days-amount').selectText();
  await page.keyboard.type('8');
  await expect(last).toHaveValue('02/05/2024');
  // 2 February 2024 is a Friday, and the 5th is the Monday after it. The message must appear on
  // leaving the field, and the Save after it must lead back to the field.
  await enterDate(page, 'start-date', '02/02/2024');
  await expect(page.getByText('starting on thursdays and fridays')).toBeVisible();
  await save(page);
  await expect(first).toBeFocused();
  await enterDate(page, 'start-date', '02/05/2024');
  await save(page);
  await saved(page);
  // Calls of the refused Save would show up in the same list, so the empty rest proves that it
  // sent nothing. The insert comes first because the request refers to the stored vacation by
  // Record_ID.
  const [insert, request, ...more] = writes(portal);
  expect(insert).toMatchObject({
    call: 'POST ZVX_Vacation_Insert',
    body: {
      Qty: 8,
      DocStatus: 'IP',
      ZVX_InitialDate: '2024-02-05T00:00:00-03:00',
      ZVX_FinalDate: '2024-02-12T00:00:00-03:00',
    },
  });
  expect([request.call, request.body.Summary, request.body.Priority, more]).toEqual([
    'POST Request',
    'Vacations',
    '9',
    [],
  ]);
  expect(request.body.Record_ID).toBeGreaterThan(0);
});

test('a second press of Save files no vacation that nobody asked for', async ({ portal, page }) => {
  await portal.signIn('nuno');
  await portal.open(`${CREATE}?R_Group_ID=103&R_RequestType_ID=10`);
  // This button is a locator and hides the imported helper of the same name within the test.
  const [days, button] = [page.locator('#days-amount'), page.getByRole('button', { name: 'Save' })];
  await days.clear();
  await days.pressSequentially('10');
  // The position is taken once, because the presses below go to a point on the screen. A click on
  // the locator would wait until the button is enabled, and so would never press it too early.
  const { x, y, width, height } = (await button.boundingBox())!;
  // The presses fall at about 0, 150, 300, 450 and 750 milliseconds, so that some can meet the
  // save under way and others the form after it.
  for (const pause of [0, 150, 150, 150, 300]) {
    await page.waitForTimeout(pause);
    await page.mouse.click(x + width / 2, y + height / 2);
  }
  await saved(page);
  await expect(button).toBeDisabled();
  // The saved form starts afresh with 30 days. One more press on it must stay without effect until
  // something has been entered, or it would file a vacation with the default.
  await expect(days).toHaveValue('30');
  await page.mouse.click(x + width / 2, y + height / 2);
  await settled(portal);
  expect(writes(portal).map(({ call }) => call)).toEqual(['POST ZVX_Vacation_Insert', 'POST Request']);
  await days.clear();
  await days.pressSequentially('20');
  await button.click();
  expect((await portal.nextRequest('ZVX_Vacation_Insert')).body).toMatchObject({ Qty: 20 });
});

test.describe('in a window as low as the form', () => {
  // The low window matters: the message of the refusal must move the form so that an answer lies
  // where Save was.
  test.use({ viewport: { width: 1280, height: 800 } });

  test('who presses the same spot after a refusal chooses nothing that has come to lie there', async ({
    portal,
    page,
  }) => {
    await portal.signIn('nuno');
    await portal.open(`${CREATE}?R_Group_ID=103&R_RequestType_ID=10`);
    await settled(portal);
    const [button, sells] = [page.getByRole('button', { name: 'Save' }), page.locator('#pecuniary-allowance-yes')];
    const { x, y, width } = (await button.boundingBox())!;
    // The upper part of the button, because that is where the answer comes to lie.
    const spot = [x + width / 2, y + 6] as const;
    portal.disturb({ entity: 'ZVX_Vacation_Insert', errors: 'Not today.', times: 1 });
    await page.mouse.click(...spot);
    await expect(page.getByRole('alert')).toContainText('Not today.');
    const isBelow = (at: readonly number[]) => document.elementFromPoint(at[0], at[1])?.textContent?.trim();
    // Confirms that the answer really has come to lie under the spot. Without this the next check
    // would pass even if the press had hit empty ground.
    expect(await page.evaluate(isBelow, spot)).toBe('Yes');
    await page.mouse.click(...spot);
    await expect(sells).not.toBeChecked();
    // Who moves the pointer means what is there.
    await page.mouse.move(spot[0] + 30, spot[1]);
    await page.mouse.click(...spot);
    await expect(sells).toBeChecked();
  });
});

test('what was typed in the form of a document is not lost without a question', async ({ portal, page }) => {
  const elsewhere = page.locator('tes-page-title tes-title-icon button').last();
  const question = page.getByRole('dialog').getByText('has not been sent yet');
  await openForm(portal, page, 'ZVX_Vacation');
  await page.locator('#days-amount').selectText();
  await page.keyboard.type('12');
  await elsewhere.click();
  await expect(question).toBeVisible();
  await button(page, 'No').click();
  await expect(page.locator('#days-amount')).toHaveValue('12');

  // After Cancel the same way out must be free. No dialog is answered here, so a question would
  // keep the field on the page and fail the last check.
  await button(page, 'Cancel').click();
  await elsewhere.click();
  await expect(page.locator('#days-amount')).toHaveCount(0);
});

test('another type takes the place of a form only when its user agrees', async ({ portal, page }) => {
  await openForm(portal, page, 'ZVX_Vacation');
  const [type, calendar] = [page.locator('#type-select'), page.locator('customdocumentform tes-date-input')];
  const day = calendar.getByRole('textbox').first();
  // What is picked by mouse counts like what is typed.
  await calendar.getByRole('button').first().click();
  await page.locator('ngb-datepicker .ngb-dp-day:not(.hidden)').nth(20).click();
  // Both values are read after the day was picked, because they are what must still be there once
  // the change of type has been declined.
  const [chosenType, chosenDay] = [await type.inputValue(), await day.inputValue()];
  await type.selectOption({ index: 0 });
  await expect(page.getByRole('dialog')).toContainText('will be lost');
  await button(page, 'No').click();
  await expect(type).toHaveValue(chosenType);
  await expect(day).toHaveValue(chosenDay);
  await page.locator('#group-select').selectOption({ index: 0 });
  await button(page, 'Yes').click();
  await expect(day).toHaveCount(0);
  await expect(type).toBeDisabled();
});

test('a press beside an open calendar gives the focus back to its button', async ({ portal, page }) => {
  await openForm(portal, page, 'ZVX_Vacation');
  const opener = page.locator('customdocumentform tes-date-input').getByRole('button').first();
  await opener.click();
  await page.getByRole('heading', { level: 1 }).click();
  await expect(page.locator('ngb-datepicker')).toHaveCount(0);
  await expect(opener).toBeFocused();
});

test('what was typed for a new row is not lost either when another type is chosen', async ({ portal, page }) => {
  await openForm(portal, page, 'ZVX_WelcomeKit');
  await unfold(page, 'Environment');
  await page.locator('#sysId').fill('PRD');
  await page.locator('#type-select').selectOption({ index: 0 });
  await expect(page.getByRole('dialog')).toContainText('will be lost');
  await button(page, 'No').click();
  await expect(page.locator('#sysId')).toHaveValue('PRD');
});

test('a vacation whose answer got lost is taken out of use before a changed one is stored', async ({
  portal,
  page,
}) => {
  await openForm(portal, page, 'ZVX_Vacation');
  await saveWithoutAnswer(portal, page, 'ZVX_Vacation_Insert');
  // A changed number makes the stored vacation outdated. The insert had reached the backend
  // although its answer did not come back, so the form first deactivates that record and then
  // inserts a new one. With unchanged entries, as in the test of the timesheet adjustment, the
  // repeated Save only files the request.
  await page.locator('#days-amount').fill('10');
  await save(page);
  await saved(page);
  expect(writes(portal)).toMatchObject([
    { call: 'PUT ZVX_Vacation_Update', body: { IsActive: false } },
    { call: 'POST ZVX_Vacation_Insert', body: { Qty: 10 } },
    { call: 'POST Request' },
  ]);
});

test('a trip is refused, breaks at its file, and is resumed', async ({ portal, page }) => {
  await onWednesday(page);
  await openForm(portal, page, 'ZV_Logistic');
  await expect(page.locator('#manager-select option:checked')).toHaveText(/Helena/);
  await expect(page.locator('#organization')).toHaveText('ZV São Paulo');
  await expect(page.locator('#charge-customer-yes')).toBeChecked();
  // One day for both dates gives the hotel the same check-in and check-out, which is refused. The
  // later time 18:00 resolves it further down without changing the day.
  await enterDate(page, 'date-from', '01/15/2024');
  await enterDate(page, 'date-to', '01/15/2024');
  await page.locator('#hotel-booking').check();
  await save(page);
  await expect(page.getByText('Hotel check-out must be after check-in.')).toBeVisible();
  await expect(page.locator('#hotel-location textarea')).toBeFocused();
  expect(await portal.barriers()).toEqual([]);
  const time = page
    .locator('tes-date-input', { has: page.locator('#date-hotel-checkout') })
    .getByRole('textbox')
    .last();
  await time.fill('18:00');
  await page.locator('#location').fill('Near the plant');
  await page.locator('input[type=file]').setInputFiles(file);
  await expect(page.getByText(file.name).first()).toBeVisible();
  portal.disturb({ entity: 'Attachments', errors: 'The disk is full.', times: 1 });
  await save(page);
  await expect(page.getByText('The disk is full.')).toBeVisible();
  // Trip first, then file: the trip already exists as DR when the upload fails, and neither the
  // change to IP nor the request is sent.
  expect(writes(portal)).toMatchObject([
    {
      call: 'POST ZV_Logistic',
      body: { DocStatus: 'DR', ZV_CheckOut: '2024-01-15T18:00:00-03:00', ZV_Manager_ID: 1000203 },
    },
    { call: 'POST Attachments' },
  ]);
  await save(page);
  await saved(page);
  // The second Save goes on where the first one broke off. It has no POST ZV_Logistic, as that
  // would store the trip twice.
  expect(writes(portal)).toMatchObject([
    { call: 'POST Attachments' },
    { call: 'PUT ZV_Logistic', body: { DocStatus: 'IP' } },
    { call: 'POST Request' },
  ]);
});

/** Presses the mouse button as long as a hand does. */
async function press(target: Locator): Promise<void> {
  const { mouse } = target.page();
  await target.hover();
  // Pressing down takes the focus from the field edited before, which can bring or remove a
  // message and shift the page. An element gets its click only if the button is also released over
  // it, so the pause below lets such a shift happen in between.
  await mouse.down();
  await target.page().waitForTimeout(100);
  await mouse.up();
}

test('an answer that is pressed counts, though a message comes or goes meanwhile', async ({ portal, page }) => {
  await onWednesday(page);
  await openForm(portal, page, 'ZVX_Vacation');
  const [start, thirteenth, allowance] = ['start-date', 'anticipation-thirteenth', 'pecuniary-allowance'].map((id) =>
    page.locator(`#${id}`),
  );
  // Fills without leaving, so that the press itself leaves the field. This date is a Friday and
  // brings the message; the Monday set later takes it away again.
  await start.fill('02/02/2024');
  await press(thirteenth.getByText('Yes'));
  await expect(thirteenth.getByLabel('Yes')).toBeChecked();
  await start.fill('02/05/2024');
  await press(allowance.getByLabel('Yes'));
  await expect(allowance.getByLabel('Yes')).toBeChecked();
});

test('Save that is pressed counts, though a message comes meanwhile', async ({ portal, page }) => {
  await openForm(portal, page, 'ZV_JobVacancy');
  await unfold(page, 'Skills');
  await page.locator('#addSkills').click();
  // Juggling names no skill, so its message appears when the press on Save takes the focus from
  // the field. The message about required fields then shows that Save itself was carried out too.
  await page.keyboard.type('Juggling');
  await press(button(page, 'Save'));
  await expect(page.getByText('This field is required').first()).toBeVisible();
});

test('a vacancy takes the defaults of its position, and is stored with them', async ({ portal, page }) => {
  await openForm(portal, page, 'ZV_JobVacancy');
  await expect(page.getByLabel('Activities Description')).toBeVisible();
  await page.locator('#prerequisites').fill('Patience');
  for (const id of [
    'organization',
    'business-unit',
    'department',
    'office',
    'seniority',
    'work-group',
    'appointment-group',
  ])
    await page.locator(`#${id}`).selectOption({ index: 1 });
  await select(page, 'reason', 'Replacement');
  await page.locator('#collaborator').pressSequentially('Zanetti Pau');
  await page.getByRole('option', { name: 'Paulo Zanetti' }).first().click();
  await select(page, 'assignment', 'Developer');
  await select(page, 'module', 'Controlling');
  // The suggested skills depend on both choices, so the query must name the assignment and the
  // module.
  expect((await portal.nextRequest('JobSkill')).query['$filter']).toBe(
    'ZV_JobAssignment_ID eq 1000004 and ZV_Module_ID eq 1000002',
  );
  await unfold(page, 'Skills');
  // The backend suggests a third skill too, but that is no longer active.
  const skills = page.locator('#collapseSkills tbody tr');
  // An array demands exactly these rows in this order, so a third, inactive skill would fail here.
  await expect(skills).toHaveText([/Cost accounting/, /Web development/]);
  await choose(page, 'addSkills', 'Budget planning');
  await expect(skills).toHaveCount(3);
  await expect(page.locator('#collapseSkills tes-select')).not.toContainText('Budget planning');
  // A text that names no skill is told at the field, and refused once.
  await page.locator('#addSkills').click();
  await page.keyboard.type('Juggling');
  await save(page);
  const unchosen = page.locator('#collapseSkills').getByText('Nothing was chosen for "Juggling"');
  await expect(unchosen).toBeVisible();
  await expect(page.locator('#addSkills')).toBeFocused();
  // The refusal comes before the first call, so no half-stored vacancy is left behind.
  expect(writes(portal)).toEqual([]);
  expect(await portal.barriers()).toEqual([]);
  // Takes out one of the three rows. The two that remain make the two calls of POST
  // ZV_JobVacancySkill below.
  await page.locator('#checkboxSkills3').check();
  await page.getByRole('button', { name: 'Remove the selected rows' }).click();
  await save(page);
  await saved(page);
  // The vacancy is stored as DR before its skills and moved to IP after them, so it doesn't go on
  // while a skill is missing. The request comes last.
  expect(writes(portal)).toMatchObject([
    {
      call: 'POST ZV_JobVacancy',
      body: { DocStatus: 'DR', Comments: 'As discussed', ZV_ReplacedEmployee_ID: expect.any(Number) },
    },
    { call: 'POST ZV_JobVacancySkill' },
    { call: 'POST ZV_JobVacancySkill' },
    { call: 'PUT ZV_JobVacancy', body: { DocStatus: 'IP' } },
    { call: 'POST Request' },
  ]);
});

test('a welcome kit needs an environment, whose password never comes back', async ({ portal, page }) => {
  const answers: Promise<string>[] = [];
  // Listens before the form is opened, so that no answer is missed. The part WelcomeKit also
  // matches the entities of its environments and users. The texts are collected as promises and
  // awaited at the end.
  page.on('response', (answer) => answer.url().includes('WelcomeKit') && answers.push(answer.text()));
  await openForm(portal, page, 'ZVX_WelcomeKit');
  await save(page);
  await expect(page.locator('#collapseEnvironments').getByText('This field is required.')).toBeVisible();
  await select(page, 'environment', 'Development');
  await fill(page, { ip: '192.0.2.7', sysId: 'D07', user: ' support ', password: 'Tr0ub4dor' });
  // 1a00 ends up as 100: the letter is dropped, and the zeros typed after it still count.
  await page.locator('#clientValue').pressSequentially('1a00');
  // Enter only adds the row, with the number as the field would show it when left. It must not save the request.
  await page.locator('#sys').fill('12,7');
  // 12,7 becomes 12, cut and not rounded, as the stored ZVX_SysNo shows.
  await page.locator('#sys').press('Enter');
  await expect(page.locator('#collapseEnvironments tbody tr')).toContainText('100');
  await expect(page.locator('#password')).toHaveValue('');
  await unfold(page, 'User');
  await page.locator('#name').fill('Bo');
  await unfold(page, 'User');
  await save(page);
  // The user has typed a name but hasn't added the row. Without a message, the name would be missing in the request.
  await expect(page.locator('#collapseUsers')).toContainText('Add what you have entered here');
  await expect(page.locator('#name')).toHaveValue('Bo');
  // Ten digits become (11) 3456-7890 and eleven become (11) 93456-7890 in the stored user. The
  // name is filled again with the value that the refused Save has kept.
  await fill(page, {
    name: 'Bo',
    email: 'bo@example.com',
    phone: '1134567890',
    cellPhone: '11934567890',
    job: 'Analyst',
  });
  await page.getByRole('button', { name: 'Add user' }).click();
  expect(await portal.barriers()).toEqual([]);
  expect(writes(portal)).toEqual([]);
  await save(page);
  await saved(page);
  expect(writes(portal)).toMatchObject([
    { call: 'POST ZVX_WelcomeKit' },
    {
      call: 'POST ZVX_WelcomeKitEnv',
      body: { ZVX_Environment: 'D', ZVX_SysNo: 12, ClientValue: '100', UserName: 'support', Password: 'Tr0ub4dor' },
    },
    { call: 'POST ZVX_WelcomeKitUser', body: { Phone: '(11) 3456-7890', Phone2: '(11) 93456-7890' } },
    { call: 'PUT ZVX_WelcomeKit' },
    { call: 'POST Request' },
  ]);

  await openRequest(portal, page, 'Welcome kit');
  await unfold(page, 'Environment');
  // The row of the stored environment shows dots for the password, and the display has no field
  // for it. The check of the collected answers goes further: the password may not reach the
  // browser at all, not even unseen.
  await expect(page.locator('#collapseEnvironments tbody tr')).toHaveText(/Development.*D07.*••••••••/);
  await expect(page.locator('#password')).toHaveCount(0);
  expect((await portal.nextRequest('ZVX_WelcomeKitEnv')).query['$select']).toMatch(/IP_Address,UserName,/);
  expect((await Promise.all(answers)).join()).not.toContain('Tr0ub4dor');
});

test('a movement needs something new, and gives a PDF under the name of its employee', async ({ portal, page }) => {
  await openForm(portal, page, 'ZVX_EmployeeMoviment', 'helena');
  await choose(page, 'org', 'ZV Bogotá');
  await choose(page, 'employee', 'Ada Quintana');
  await choose(page, 'movementType', 'Promotion');
  await choose(page, 'movementForm', 'Permanent');
  await page.locator('#justificationid').fill('Deserved');
  await save(page);
  await expect(page.locator('#newfields')).toHaveText('You must fill in at least one of the fields below.');
  await expect(page.locator('#newfields')).toBeFocused();
  await page.locator('#salary').fill('-1');
  await expect(page.locator('#salary')).toHaveAttribute('aria-invalid', 'true');
  await fill(page, { salary: '0.01', profitSharing: '2', daily: '3' });
  await save(page);
  await saved(page);
  // The first write is the movement itself. A new module that was not chosen is sent as null
  // instead of being left out, and the typed amounts arrive as numbers.
  expect(writes(portal)[0].body).toMatchObject({
    AD_Org_ID: 1000001,
    AD_User_ID: 1000204,
    ZVX_EmployeeMovimentType: 'P',
    ZVX_NewSalary: 0.01,
    ZVX_ProfitSharing: 2,
    ZVX_Daily: 3,
    ZVX_NewModule_ID: null,
  });

  await openRequest(portal, page, 'Employee movement');
  await expect(fact(page, 'Salary')).toHaveText('0.01');
  expect((await download(page, page.getByRole('button', { name: 'Download', exact: true }).first())).name).toBe(
    'Ada Quintana.pdf',
  );
});

test('a dismissal with a refused reason files no request, and the next Save sends that reason alone', async ({
  portal,
  page,
}) => {
  await openForm(portal, page, 'ZVX_DismissalRequest', 'helena');
  await choose(page, 'employee', 'Ada Quintana');
  await expect(page.locator('#manager')).toHaveText(/Helena/);
  await enterDate(page, 'dismissalDate', '03/01/2027');
  await select(page, 'dismissalType', 'Resignation');
  await select(page, 'priorNoticeType', 'Paid out');
  for (const reason of ['Studies', 'A better offer']) {
    await choose(page, 'dismissalReason', reason);
    await page.keyboard.press('Escape');
  }
  await page.locator('#comment').fill('We wish her well');
  portal.disturb({ entity: 'ZVX_DismissalRequestReason', errors: 'The reason is locked.', times: 1 });
  // The pattern must match the whole address, so it holds the dismissal itself and lets the calls
  // for its reasons pass.
  const answer = await hold(page, '**/ZVX_DismissalRequest');
  await save(page);
  // Looked up anew at each use by the text Studies. If a cross pressed below removed that reason,
  // the locator would find nothing and the check for the other reason would fail.
  const chosen = page.locator('tes-select-search').filter({ hasText: 'Studies' });
  await expect(page.locator('form.held')).toBeVisible();
  // The form is held while its answer is outstanding. Force skips the checks that would wait for
  // the crosses to become clickable, so the presses really are attempted during that time.
  for (const cross of await chosen.locator('.ng-value-icon, .ng-clear-wrapper').all())
    await cross.click({ force: true });
  answer();
  await expect(page.getByText('The reason is locked.')).toBeVisible();
  await expect(chosen).toContainText('A better offer');
  // The dismissal and both reasons were sent, but no request. Reading them empties the list, so
  // the next reading shows the repeated Save alone: the refused reason and then the request.
  expect(writes(portal)).toHaveLength(3);
  await save(page);
  await saved(page);
  expect(writes(portal)).toMatchObject([{ call: 'POST ZVX_DismissalRequestReason' }, { call: 'POST Request' }]);
});

test('a timesheet adjustment is filed, and its hours are changed with a post', async ({ portal, page }) => {
  await onWednesday(page);
  await openForm(portal, page, 'ZVX_TimesheetAdjustment');
  await expect(page.locator('#approver')).toHaveText(/Helena/);
  // 7 January 2024 is a Sunday. The 9th, entered later, is a Tuesday.
  await enterDate(page, 'date', '01/07/2024');
  await expect(page.getByText('Adjustments for sundays are not allowed.')).toBeVisible();
  await select(page, 'resason', 'Work at the customer');
  await expect(page.locator('#total')).toHaveText('08:00');
  await page.locator('#exit').fill('19:01');
  await expect(page.getByText('A working day has at most')).toBeVisible();
  await enterDate(page, 'date', '01/09/2024');
  // An incomplete time must not be treated like an empty field.
  await page.locator('#exit').clear();
  await page.locator('#exit').pressSequentially('05');
  await save(page);
  await expect(page.locator('#exit')).toBeFocused();
  await page.locator('#exit').fill('17:00');
  // The adjustment is stored although its answer is lost. As nothing is changed before the next
  // Save, that one sends the request alone and no second adjustment.
  await saveWithoutAnswer(portal, page, 'ZVX_TimesheetAdjustment_Insert');
  await save(page);
  await saved(page);
  expect(writes(portal)).toMatchObject([{ call: 'POST Request' }]);

  await openRequest(portal, page, 'Timesheet adjustment');
  await expect(page.getByRole('group', { name: 'Request history' })).toContainText('Nuno Figueiredo');
  await page.locator('#exit').fill('18:30');
  await post(page).fill('It was later');
  await save(page);
  await expect(post(page)).toHaveCount(0);
  // Opening the row afresh shows what the backend holds, not what is left in the field.
  await rowOf(page, 'Timesheet adjustment').click();
  await expect(page.locator('#exit')).toHaveValue('18:30');
  await expect(page.locator('#date')).toHaveText('01/09/2024');
});

test('an expense asks for its receipt only while its type does, and is claimed once', async ({ portal, page }) => {
  await openForm(portal, page, 'ZVX_ReimbursableExpense');
  const mark = page.locator('#attachments').getByText('This field is required.');
  await select(page, 'expenseType-select', 'Toll');
  await page.locator('#quantity').fill('2');
  await expect(page.locator('#value')).toHaveText('20.67');
  await save(page);
  await expect(mark).toBeVisible();
  await select(page, 'expenseType-select', 'Public transport');
  await expect(mark).toBeHidden();
  await page.locator('#value').fill('12.4');
  portal.disturb({ entity: 'CreateReimbursableExpenseService', cut: 'before the answer' });
  await save(page);
  await expect(page.getByText('it may have been stored')).toBeVisible();
  portal.backend.calm();
  portal.requests();
  // The first claim may have gone through, so the repeated Save asks before anything else. After
  // Yes the form empties and no further write is made, so the expense isn't claimed twice.
  await save(page);
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click();
  await expect(description(page)).toHaveValue('');
  await settled(portal);
  expect(writes(portal)).toEqual([]);
});

test('somebody without access to expenses is told so, until he chooses another type', async ({ portal, page }) => {
  await portal.signIn('tiago');
  await portal.open(CREATE);
  await select(page, 'group-select', 'Travel & expenses');
  await select(page, 'type-select', 'Expense');
  const blocked = page.getByText('Your user does not have access to this request.');
  await expect(blocked).toBeVisible();
  await expect(page.getByRole('button', { name: 'Save' })).toBeHidden();
  // An absence proves something only after the page has come to rest. Without access, the types of
  // expenses must not even be asked for.
  await settled(portal);
  expect(portal.requests('ExpenseTypes')).toEqual([]);
  await select(page, 'type-select', 'Trip');
  await expect(page.getByRole('button', { name: 'Save' })).toBeVisible();
  await expect(blocked).toBeHidden();
});

test('a rescue is held against the balance, and lowers it', async ({ portal, page }) => {
  await openForm(portal, page, 'ZV_CRPActivity');
  await expect(page.getByText('No customers have been found for the current user.')).toBeVisible();
  await openForm(portal, page, 'ZV_CRPActivity', 'helena');
  const balance = page.locator('#balance');
  await select(page, 'movement', 'Points Rescue');
  await page.locator('#customer').selectOption('1000502');
  await select(page, 'activity-type', 'Discount on an invoice');
  // innerText reads once and doesn't wait for a value, so the balance must show a digit first.
  // Otherwise an empty text would become 0.
  await expect(balance).toHaveText(/\d/);
  const before = Number(await balance.innerText());
  // The comma separates the decimals: 10000,00 gives 30000 points, three for each unit. The 10
  // entered later therefore costs 30, which is what the balance must have lost at the end.
  await page.locator('#costHours').pressSequentially('10000,00');
  await expect(page.locator('#points')).toHaveText('30000');
  await save(page);
  await expect(page.getByText('is greater than the balance of points')).toBeVisible();
  await expect(page.locator('#costHours')).toBeFocused();
  await page.locator('#costHours').fill('10');
  await save(page);
  await saved(page);
  await select(page, 'group-select', 'Sales');
  await select(page, 'type-select', 'Reference programme');
  await page.locator('#customer').selectOption('1000502');
  await expect(balance).toHaveText(String(before - 30));
});

test('the welcome letter is saved under the name that the backend gives', async ({ portal, page }) => {
  await portal.signIn('helena');
  await portal.open(ADDRESS.welcomeLetter);
  const generate = page.getByRole('button', { name: 'Generate PDF' });
  await generate.click();
  await expect(page.getByText('This field is required.')).toBeVisible();
  await page.locator('#collaborator').fill('Ada Quin');
  await page.getByRole('option', { name: 'Ada Quintana' }).click();
  // The name comes from the backend, unlike the PDF of a movement, which is named after the
  // employee.
  expect((await download(page, generate)).name).toBe('welcome-admin.pdf');
  expect((await portal.nextRequest('GenerateWelcomePdfService')).query['$filter']).toBe(
    "EmpId eq 1000204 and FileType eq 'PDF'",
  );
  await page.getByRole('button', { name: 'Clean' }).click();
  await expect(page.locator('#collaborator')).toHaveValue('');
});
