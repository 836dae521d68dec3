/*
 * Follows tickets through the portal as a user would: opening, posting, deciding about estimates
 * and solutions, closing, rating, referring and searching. The main path runs for both support
 * desks, whose differences come from the desks table, and the other tests take one desk each. A
 * test mostly acts on the screen and then compares the recorded request with the exact values that
 * the backend needs. Where a test depends on tickets of a certain owner, status or contract, it
 * first asks the backend for them. Reading the recorded requests also clears them, so calls to
 * requests() without a use of the result mark where a check begins.
 */
import { hold } from '../helpers/answers';
import { expect, test } from '../helpers/portal';
import { download, openPanel, search } from '../helpers/steps';
import { settled } from '../helpers/waiting';
import {
  backendOf,
  carlasFile,
  describeTicket,
  desks,
  findTicket,
  openTicket,
  row,
  save,
  sentChanges,
  told,
} from './steps';

for (const desk of desks) {
  test(`the ${desk.name} desk takes a ticket with a file, and shows both`, async ({ portal, page }) => {
    await portal.signIn('carla');
    await portal.open(desk.create);
    await save(page).click();
    // The empty form shows 4 messages at the generic desk and 6 at Brisvale, one fewer than the
    // number of required fields.
    await expect(page.getByText('This field is required.')).toHaveCount(desk.required - 1);
    await expect(page.getByLabel('Process Type')).toBeFocused();

    await describeTicket(page, desk);
    // Clears what was recorded while the form loaded, so that nextRequest finds the save.
    portal.requests();
    await save(page).click();
    const { method, body } = await portal.nextRequest(desk.entity);
    expect(method).toBe('POST');
    const File = [{ File_Name: carlasFile.name, File_Content: '00FF0A' }];
    // Comparing the entries as lists checks the order of the properties as well, which toEqual
    // ignores for objects. For the generic desk the order is Category, Description, Priority,
    // Process_Type, Text, File.
    expect(Object.entries(body)).toEqual(
      Object.entries({ Category: 'ZI01-4', Description: 'Printer', Priority: '3', ...desk.opened, File }),
    );
    await told(page, /Ticket \d+ was saved/);
    await expect(page.getByLabel('Subject')).toHaveValue('');

    await portal.open(desk.display);
    await row(page, 'Printer').click();
    await expect(page.getByRole('heading', { name: /^Displaying \d+$/ })).toBeVisible();
    await expect(page.getByRole('article')).toContainText(['No paper']);
    await expect(save(page)).toBeHidden();
    // The file name has a space, an apostrophe, and the signs #, & and %, which mean something
    // else in an address. It comes back unchanged only if it is encoded on the whole way.
    expect((await download(page, row(page, carlasFile.name))).name).toBe(carlasFile.name);
    await page.getByRole('button', { name: 'Back' }).click();
    await expect(row(page, 'Printer')).toBeFocused();
  });

  test(`on the ${desk.name} desk the author posts, decides about the estimate, closes and rates`, async ({
    portal,
    page,
  }) => {
    // Triples the time limit, as this one test goes through the whole life of a ticket.
    test.slow();
    await portal.signIn('carla');
    const number = await openTicket(portal, desk);
    await portal.open(desk.change);
    const post = page.getByPlaceholder('Post your comments');

    await findTicket(page, number);
    await save(page).click();
    await expect(page.getByText('This field is required.')).toBeVisible();
    await expect(post).toBeFocused();
    // The two names only tell the rounds apart for the reader. The same post is sent and the same
    // body expected both times, and after the second round the ticket is open for the decision
    // about the estimate.
    for (const _ of ['processing', 'author action']) {
      await post.fill('Any news?');
      portal.requests();
      await save(page).click();
      const { body } = await portal.nextRequest(desk.entity, 'PUT');
      expect(Object.entries(body)).toEqual(Object.entries(desk.posted(number)));
      await told(page, `Ticket ${number} was saved`);
      // The ticket is searched for and opened again after each post, so the next step works with
      // what the backend has now.
      await findTicket(page, number);
    }

    const estimate = page.getByRole('group', { name: 'Estimate' });
    await estimate.getByRole('button', { name: 'Approve', exact: true }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
    await told(page, 'Processing approval');

    // The answer to the approval is in the ticket only after it is read again, and the Estimate
    // buttons are gone then.
    await findTicket(page, number);
    await expect(page.getByRole('article').first()).toContainText('please test it and close the ticket.');
    await expect(estimate).toBeHidden();
    await page.getByRole('button', { name: 'Close Ticket' }).click();
    const survey = page.getByRole('dialog', { name: 'Satisfaction Survey' });
    await expect(survey.getByRole('button', { name: 'Save' })).toBeDisabled();
    // Escape must leave the survey open, since the next step clicks in it.
    await page.keyboard.press('Escape');
    await survey.getByTitle('Bad', { exact: true }).click();
    await survey.getByLabel('Comments').fill('Took long');
    // Going back with a comment typed brings the question about unsent input. After No, the rating
    // and the comment must still be there to be saved.
    await page.goBack();
    const question = page.getByRole('dialog').filter({ hasText: 'has not been sent yet' });
    await question.getByRole('button', { name: 'No' }).click();
    await survey.getByRole('button', { name: 'Save' }).click();
    await expect(survey).toBeHidden();
    // The choice "Bad" is sent as the number 2 here, but as the text '2' in the notification
    // below. Both requests must name the ticket that was closed.
    const rating = { ZV_TicketRating: 2, Help: 'Took long', AD_User_ID: 1000201, DocumentNo: number };
    expect((await portal.nextRequest('ZV_SupportRating')).body).toMatchObject(rating);
    const evaluation = { Ticket_ID: number, Ticket_Rating: '2', Ticket_Comments: 'Took long' };
    expect((await portal.nextRequest('NotifyTicketEvaluation')).body).toMatchObject(evaluation);
  });
}

test('a ticket that refers to another takes over its category, and is linked to it', async ({ portal, page }) => {
  const [desk] = desks;
  await portal.signIn('carla');
  const number = await openTicket(portal, desk);
  await portal.open(desk.change);
  await findTicket(page, number);
  await page.getByRole('button', { name: 'Create Reference' }).click();

  await expect(page.getByLabel('Reference')).toHaveValue(number);
  await expect(page.getByLabel('Details')).toHaveValue(`Reference: ${number} - Printer`);
  // The pattern matches a value of at least one character, so this waits until the category has
  // been taken over. The field is locked then, while the priority is still the user's choice.
  await expect(page.getByLabel('Category (1)')).toHaveValue(/./);
  await expect(page.getByLabel('Category (1)')).toBeDisabled();
  await page.getByLabel('Priority').selectOption('Low');
  await page.getByLabel('Subject').fill('Second printer');
  portal.requests();
  await save(page).click();
  // The form shows the number of the first ticket, but the request has to carry its identifier.
  // For a number 123 that is ticket-123.
  expect((await portal.nextRequest(desk.entity)).body).toMatchObject({
    Reference: `ticket-${number}`,
    Category: 'ZI01-4',
  });
  // The ticket after that must not refer to the first one any more.
  await expect(page.getByLabel('Reference')).toBeHidden();
  // Runs only after the reference has disappeared. Before that, the category would still be locked
  // and couldn't be chosen.
  await describeTicket(page, desk, 'Third');
  await save(page).click();
  expect((await portal.nextRequest(desk.entity)).body).not.toHaveProperty('Reference');

  await portal.open(desk.display);
  await findTicket(page, number);
  const kinds = page.locator('linked-tickets').getByRole('columnheader').first();
  await kinds.getByRole('button', { name: 'Sort' }).click();
  await expect(kinds).toHaveAttribute('aria-sort', 'ascending');
  await row(page, 'Second printer').click();
  // The number must have changed with the linked ticket, not just the fields below the heading.
  await expect(page.getByRole('heading', { name: /^Displaying/ })).not.toContainText(number);
  await expect(page.getByLabel('Subject')).toHaveValue('Second printer');
});

test('somebody else’s ticket can be read but not changed, even when it is opened from an own one', async ({
  portal,
  page,
}) => {
  const [desk] = desks;
  const notice = page.getByText('You are not allowed to edit this ticket.');
  await portal.signIn('carla');
  const call = await backendOf(page);
  const { value } = await call('Supports?$top=50');
  // Takes the first ticket that somebody else has created. Without one among the 50 the test fails
  // when it reads the identifier below.
  const foreign = value.find((ticket: any) => ticket.Created_By.Name !== 'Carla Menezes');
  const own = { Category: 'ZI01-4', Description: 'Mine', Priority: '3', Process_Type: 'ZI01', Text: 'x' };
  await call('Supports', { ...own, Reference: foreign.Guid });

  await portal.open(desk.change);
  await row(page, 'Mine').click();
  await expect(save(page)).toBeVisible();
  await expect(notice).toBeHidden();
  // The linked ticket is opened inside the form of the own one, so the right to edit must be
  // worked out again for it.
  await row(page, foreign.Object_ID).click();
  await expect(notice).toBeVisible();
  await expect(page.getByRole('heading', { name: `Changing ${foreign.Object_ID}` })).toBeVisible();
  await expect(save(page)).toBeHidden();
  // The link works in the other direction too. Save comes back and the notice goes, so the ban
  // doesn't stick to the form.
  await row(page, 'Mine').click();
  await expect(save(page)).toBeVisible();
  await expect(notice).toBeHidden();
});

test('a refused decision about an estimate says why, and keeps the text that was typed', async ({ portal, page }) => {
  const [desk] = desks;
  await portal.signIn('carla');
  const call = await backendOf(page);
  // Only tickets in this status are asked for, as the test needs the Estimate buttons. Of these it
  // takes one that the signed-in user created.
  const { value } = await call("Supports?$filter=User_Status eq 'E0003'&$top=50");
  const { Object_ID: number } = value.find((ticket: any) => ticket.Created_By.Name === 'Carla Menezes');
  const disapprove = async () => {
    await page.getByRole('group', { name: 'Estimate' }).getByRole('button', { name: 'Disapprove' }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
  };
  // No number of times is given, so each decision is refused until calm() is called below.
  portal.disturb({ entity: 'PCAdmin', errors: 'The contract has ended.' });
  await portal.open(desk.change);
  await findTicket(page, number);
  await page.getByPlaceholder('Post your comments').fill('Too much');
  await disapprove();
  await expect(page.getByText('The contract has ended.')).toBeVisible();
  await expect(page.getByPlaceholder('Post your comments')).toHaveValue('Too much');

  await page.getByRole('button', { name: 'Cancel', exact: true }).click();
  // The second refusal must show both the general message and the reason that the backend gave.
  await disapprove();
  await expect(page.getByText('Error to perform disapproval')).toBeVisible();
  await expect(page.getByText('The contract has ended.')).toBeVisible();

  portal.backend.calm();
  await findTicket(page, number);
  await disapprove();
  await expect(page.getByText('Processing disapproval')).toBeVisible();
});

test('a ticket can be searched while the first list is loading, and that late answer changes nothing', async ({
  portal,
  page,
}) => {
  const [desk] = desks;
  await portal.signIn('carla');
  // Only the first list is slowed down. The search made meanwhile isn't, so its answer can come
  // before the older one.
  portal.disturb({ entity: desk.entity, slow: 5000, times: 1 });
  await portal.open(desk.display);
  const notice = page.getByText('This page can take up to 3 minutes to load.');
  await expect(notice).toBeVisible();
  const held = await hold(page, /Ticket_Number/);
  // Not awaited here, because findTicket ends with a click on the found row, and that row can't
  // appear before held() lets the answer through. Waiting at this point would block the test.
  const opened = findTicket(page, '7999990');
  // Makes sure that the search has been sent and is being held. The notice must then be gone
  // although no answer has come yet.
  await expect.poll(() => held.count).toBe(1);
  await expect(notice).toBeHidden();
  held();
  await opened;
  await page.getByRole('button', { name: 'Back' }).click();
  // The first request for this entity is the slow list. Only after its answer has been given can
  // the last two lines show that it didn't replace the result of the search.
  await expect.poll(() => portal.backend.requests.filter(({ entity }) => entity === desk.entity)[0].status).toBe(200);
  await settled(portal);
  await expect(row(page, '7999990')).toBeVisible();
  await expect(row(page, '7999981')).toBeHidden();
});

test('a ticket keeps the people of its contract while another contract is searched for', async ({ portal, page }) => {
  const [desk] = desks;
  await portal.signIn('consultant');
  const { value } = await (await backendOf(page))('Supports?$top=50');
  // The set drops repeated contracts and keeps their order, so these are the first two different
  // ones. The test needs at least two among the 50 tickets.
  const [first, second] = new Set<string>(value.map(({ Contract_ID }: any) => Contract_ID));
  await portal.open(desk.display);
  await openPanel(page);
  const searchFor = async (contract: string) => {
    await page.getByLabel('Contract').selectOption(contract);
    await search(page);
    // Without this wait, the check for missing requests at the end would pass before a request had
    // time to be sent.
    await settled(portal);
  };
  await searchFor(first);
  await page.locator('tbody tr').first().click();
  // Waits for the people of the opened ticket's contract and takes that request off the record.
  // Any request found at the end would therefore come from the search for the second contract.
  await portal.nextRequest('Partners');
  await searchFor(second);
  expect(portal.requests('Partners')).toEqual([]);
});

test('a post is written from a standard text, and a new standard text is kept', async ({ portal, page }) => {
  const desk = desks[1];
  await portal.signIn('carla');
  const number = await openTicket(portal, desk);
  await portal.open(desk.change);
  // The standard texts fail to load with the ticket. Opening the dialog loads them again.
  portal.disturb({ entity: 'ZVX_StandardTexts', status: 500, times: 1 });
  // The wait is set up before the ticket is opened, or a quick answer could be missed.
  const failed = page.waitForResponse(/ZVX_StandardTexts/);
  await findTicket(page, number);
  // The fault is meant for one request only. Once this answer is complete the fault is used up,
  // and the dialog gets the real list.
  await (await failed).finished();
  const post = page.getByPlaceholder('Post your comments');
  await post.fill('Typed');

  await page.getByRole('button', { name: 'Select standard text' }).click();
  const chooser = page.getByRole('dialog', { name: 'Select standard text' });
  await expect(chooser.getByRole('button', { name: 'ES text' })).toBeDisabled();
  await chooser.getByLabel('Text model').selectOption('Ask for a screenshot');
  await chooser.getByRole('button', { name: 'ES text' }).click();
  // The chosen text is put behind the typed one after an empty line. It doesn't replace it.
  await expect(post).toHaveValue('Typed\n\nPor favor, envíe una captura de pantalla.');

  await page.getByRole('button', { name: 'Create personalized text' }).click();
  const creator = page.getByRole('dialog', { name: 'Create personalized text' });
  // The new text starts from the model that was chosen last, so the English version is in its
  // field already and only the title is missing.
  await expect(creator.locator('textarea').last()).toHaveValue('Please send a screenshot.');
  await creator.getByRole('button', { name: 'Save' }).click();
  await expect(creator.getByText('This field is required.')).toBeVisible();
  await creator.getByLabel('Title').fill('Picture, please');
  portal.disturb({ entity: 'ZVX_StandardTexts', errors: 'Not now.', times: 1 });
  await creator.getByRole('button', { name: 'Save' }).click();
  await expect(creator.getByText('Not now.')).toBeVisible();
  // Drops the refused save from the record. Otherwise nextRequest could return that one in place
  // of the save that was accepted.
  portal.requests();
  await creator.getByRole('button', { name: 'Save' }).click();
  await expect(creator).toBeHidden();
  const kept = { Description: 'Picture, please', ZVX_Text_en_us: 'Please send a screenshot.' };
  expect((await portal.nextRequest('ZVX_StandardTexts')).body).toMatchObject(kept);
});

test('the details of a problem become its text, each under its caption', async ({ portal, page }) => {
  const [desk] = desks;
  await portal.signIn('carla');
  await portal.open(desk.create);
  // The refused save comes first on purpose: fields that appear later must not be marked because
  // of it.
  await save(page).click();
  await page.getByLabel('Process Type').selectOption('Problem');
  await page.getByLabel('Category (1)').selectOption('Infrastructure');
  await page.getByLabel('Priority').selectOption('Medium');
  await page.getByLabel('Subject').fill('Printer');
  // Fields that came after a refused save are marked only by the next one.
  const marks = page.locator('.field-error');
  // Waits for the added fields. The check for no marks would otherwise hold before they are on the
  // screen and prove nothing.
  await expect(page.locator('#cmb-environment')).toBeVisible();
  await expect(marks).toHaveCount(0);
  await save(page).click();
  // One mark for each of the six fields filled in below. The general fields are filled in already
  // and have none.
  await expect(marks).toHaveCount(6);
  await page.locator('#cmb-environment').selectOption('Production');
  await page.locator('#txt-transaction').fill('Orders');
  await page.locator('#txt-simulation-var').fill('Branch 7');
  await page.locator('#txt-desc-step').fill('Press Print');
  await page.locator('#txt-known-solution').selectOption('No');
  await page.locator('#txt-kUser').fill('Ana');
  await save(page).click();
  // The parts are joined by an empty line in HTML. Their order is fixed by the portal and not by
  // the order of typing: the steps come before the variant, though they were filled in after it.
  expect((await portal.nextRequest(desk.entity)).body.Text.split('<br><br>')).toEqual([
    'Environment: Production',
    'Transaction(s): Orders',
    'Description step by step: Press Print',
    'Variant:Branch 7',
    'Known solution: No',
    'Key User: Ana',
  ]);
});

test('a consultant approves and disapproves the solution of a customer’s ticket', async ({ portal, page }) => {
  const [desk] = desks;
  await portal.signIn('consultant');
  const { value } = await (await backendOf(page))("Supports?$filter=User_Status eq 'E0005'&$top=1");
  await portal.open(desk.change);
  for (const [name, User_Status] of [
    ['Approve', 'E0099'],
    ['Disapprove', 'E0098'],
  ]) {
    // Both rounds use the same ticket, whose number was read before the loop.
    await findTicket(page, value[0].Object_ID);
    await page.getByRole('button', { name, exact: true }).click();
    // sentChanges doesn't wait for a request. The form disappears when the decision is through, so
    // the change is on the record by then.
    await expect(page.locator('csform')).toBeHidden();
    expect(sentChanges(portal)).toMatchObject([{ User_Status }]);
  }
});

test('a customer’s text keeps its lines and pictures, and cannot cover the page', async ({ portal, page }) => {
  const [desk] = desks;
  await portal.signIn('carla');
  // Mixes words in angle brackets that aren't meant as tags, a real picture, two line breaks, and
  // a link whose classes would spread it over the page.
  const Text =
    'select * from <table>\nwhere <p>1</p>\n<img src="assets/img/avatar.png">' +
    '<a href="https://example.com" class="fixed-top h-100 bg-white p-5">Sign in again.</a>';
  const call = await backendOf(page);
  await call('Supports', { Category: 'ZI01-4', Description: 'Mine', Priority: '3', Process_Type: 'ZI01', Text });
  await portal.open(desk.display);
  await row(page, 'Mine').click();
  const text = page.getByRole('article').locator('.server-text');
  await expect(text).toContainText('select * from <table>');
  // Each of the two line feeds in the text becomes one line break.
  await expect(text.locator('br')).toHaveCount(2);
  await expect(text.locator('img')).toBeVisible();
  // The classes have been removed from the text, and with them the link's power to lie over the
  // page.
  await expect(text.locator('[class]')).toHaveCount(0);

  // In notes and on the home screen, texts may use CSS classes. There, only the box around the text stops such a link.
  await text.getByRole('link').evaluate((link) => link.setAttribute('class', 'fixed-top h-100 bg-white p-5'));
  // Playwright clicks only if the button itself would receive the click. If the link reached out
  // of its box and covered the button, this step would run into the time limit.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(row(page, 'Mine')).toBeVisible();
});
