/*
 * Takes user accounts through their whole life, for colleagues as well as for the users of a
 * partner: creating, correcting, giving roles and deleting. Many steps hold back an answer or let
 * a request fail, then go on typing, and finally compare the request body with what was typed. The
 * address gets the most attention, because its lists of countries, states and cities depend on
 * each other and load while the form is in use. The last test has two administrators edit one
 * record at the same time.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { hold } from '../helpers/answers';
import { colleague } from '../helpers/colleague';
import { expect, test } from '../helpers/portal';
import { button } from '../helpers/steps';
import { cell, choose, fill, press, tab, title, writes } from './steps';

// The zone matters for birthdays. A day stored as midnight UTC would fall on the evening before in
// São Paulo, three hours behind. The end of the day, 23:59:59Z, is 20:59:59 there and thus still
// the same date.
test.use({ timezoneId: 'America/Sao_Paulo' });

test('a new colleague is stored, given a role and an address, and deleted', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.internalUsers);
  await expect(cell(page, 'Ada Quintana')).toBeVisible();
  await press(page, 'Create');
  await press(page, 'Save');
  await expect(page.getByText('This field is required.')).toHaveCount(6);
  await expect(page.getByLabel('Organization')).toBeFocused();

  await choose(page, { 'user-organization': 'ZV Bogotá' });
  await fill(page, {
    'user-fullname': ' Abel de Lima ',
    'user-email': 'abel@zv.example.com ',
    'user-username': ' abel ',
  });
  await page.locator('#user-phone').pressSequentially('2');
  // Formatting the number while it is typed must not bring back what Backspace has just removed.
  await page.keyboard.press('Backspace');
  await expect(page.locator('#user-phone')).toHaveValue('');
  await page.locator('#user-phone').pressSequentially('2133334444');
  await page.locator('#user-cellphone').pressSequentially('21933334444');
  await expect(page.locator('#user-cellphone')).toHaveValue('(21) 93333-4444');
  await page.getByLabel('Birthday').fill('13/45/1990');
  await press(page, 'Save');
  // The two invalid values are the e-mail address, because of the space at its end, and the
  // birthday with its month 13. The spaces around the full name are simply cut off.
  await expect(page.getByText('Invalid value.')).toHaveCount(2);
  await expect(page.locator('#user-fullname')).toHaveValue('Abel de Lima');
  await fill(page, { 'user-email': 'abel@zv.example.com' });
  // The month comes first, and a year of two digits is completed: 05/10/65 is sent as 1965-05-10.
  await page.getByLabel('Birthday').fill('05/10/65');
  await expect(page.locator('#user-address-country option:checked')).toHaveText('United States');
  await press(page, 'Save');
  // The list shortens the name to Abel Lima, while the title of the form shows it in full.
  await expect(cell(page, 'Abel Lima')).toBeVisible();
  // The country was chosen by the form and not by the user. On its own it doesn't make an address,
  // so the location is sent as null.
  expect(writes(portal, 'InternalUsers').map(({ body }) => body)).toEqual([
    {
      ...{ AD_Org_ID: 1000001, C_Greeting_ID: null, Description: 'Abel de Lima', LDAPUser: 'abel', IsActive: true },
      ...{ EMail: 'abel@zv.example.com', Phone: '(21) 3333-4444', Phone2: '(21) 93333-4444' },
      ...{ Birthday: '1965-05-10T23:59:59Z', C_BPartner: { LBR_CPF: '' }, C_BPartner_Location: null },
    },
  ]);

  // The user can open another tab while the record is still loading. When he comes back, he must not find an empty form.
  const release = await hold(page, '**/InternalUsers(*');
  await cell(page, 'Abel Lima').click();
  await expect(title(page)).toHaveText('Changing Abel de Lima');
  await tab(page, 'Access Roles');
  await press(page, 'Add Auditor');
  await tab(page, 'User');
  // Saving now would send a form without the record's values, so the button must be missing until
  // the record arrives.
  await expect(button(page, 'Save')).toBeHidden();
  release();
  await expect(page.getByLabel('Birthday')).toHaveValue('05/10/1965');
  await choose(page, { 'user-address-state': 'Florida' });
  await page.locator('#user-address-city').fill('Mia');
  await page.getByRole('option', { name: 'Miami' }).click();
  // This saves the user but not the role added on the other tab, so the form stays open. It closes
  // only after the second Save.
  await press(page, 'Save');
  await expect(page.getByText('Record saved.').last()).toBeVisible();
  await tab(page, 'Access Roles');
  await press(page, 'Save');
  await expect(title(page)).toBeHidden();

  // If the list of cities fails to load, the form still shows the stored city, and the other tabs still work.
  // They are only loaded again if the form was drawn empty before the record arrives, which a busy machine may skip.
  portal.disturb({ entity: 'Cities', status: 500 });
  const releaseAgain = await hold(page, '**/InternalUsers(*');
  await cell(page, 'Abel Lima').click();
  await expect(title(page)).toBeVisible();
  releaseAgain();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(page.locator('tes-select:has(#user-address-city)')).toContainText('Miami');
  await tab(page, 'Access Roles');
  await expect(button(page, 'Remove Auditor')).toBeVisible();
  // The disturbance was set without a limit. Until it is lifted here, the cities would fail again,
  // and Orlando could not be found.
  portal.backend.calm();
  await tab(page, 'User');
  await page.locator('#user-address-city').fill('Orl');
  await page.getByRole('option', { name: 'Orlando' }).click();
  await press(page, 'Delete');
  await expect(page.getByRole('dialog')).toContainText('Abel Lima');
  await press(page, 'Yes');
  await expect(page.getByText('Record deleted.')).toBeVisible();
  await expect(cell(page, 'Abel Lima')).toBeHidden();
});

test('an address that is typed while its lists are loading stands in the right fields', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.internalUsers);
  await press(page, 'Create');
  await choose(page, { 'user-organization': '*' });
  await fill(page, { 'user-fullname': 'Abel', 'user-email': 'abel@zv.example.com', 'user-username': 'abel' });
  await fill(page, { 'user-phone': '1155550000', 'user-cellphone': '1155550000' });
  // Both holds must be in place before the country is chosen, because that choice asks for the
  // states. Each returns the function that lets its answer through.
  const [states, cities] = [await hold(page, '**/Regions?*'), await hold(page, '**/Cities?*')];
  const city = page.locator('tes-field', { has: page.locator('#user-address-city') });
  await choose(page, { 'user-address-country': 'Brazil' });
  await page.locator('#user-address-country').focus();
  await page.keyboard.press('Tab');
  // The list of states is still empty at this point. What is typed must be remembered and applied
  // once the states arrive, without moving on to the next field.
  await page.keyboard.type('para');
  states();
  await expect(page.locator('#user-address-state option:checked')).toHaveText('Paraná');
  await page.keyboard.press('Tab');
  await page.keyboard.type('londrina');
  await page.keyboard.press('Tab');
  await page.keyboard.type('Rua Nova');
  // This Save comes while the cities are still held. The form has to say that it is loading and
  // must not send a city without its ID.
  await press(page, 'Save');
  await expect(city).toContainText('Loading...');
  cities();
  await expect(city).toContainText('Londrina');
  await expect(city).not.toContainText('Loading...');
  await press(page, 'Save');
  await expect(cell(page, 'abel')).toBeVisible();
  // Takes the first write. Had the early Save been sent, its body would stand here, and the check
  // for a numeric city ID would have to hold for it as well.
  const [{ body }] = writes(portal, 'InternalUsers');
  expect(body.C_BPartner_Location.C_Location).toMatchObject({
    C_City: { C_City_ID: expect.any(Number), Name: 'Londrina' },
    Address1: 'Rua Nova',
  });
});

test('no address is stored without the country that the form is about to choose', async ({ portal, page }) => {
  await portal.signIn('admin');
  const countries = await hold(page, '**/Countries?*');
  await portal.open(ADDRESS.internalUsers);
  await press(page, 'Create');
  // The form is saved before the country could be chosen for the user. The field must ask for
  // patience and not accept an empty country.
  await press(page, 'Save');
  await expect(page.locator('tes-field', { has: page.locator('#user-address-country') })).toContainText('Loading...');
  countries();
  const country = page.locator('#user-address-country option:checked');
  await expect(country).toHaveText('United States');
  await page.locator('#user-address-street').fill('Rua Nova');
  await press(page, 'Cancel');
  // Cancel empties what was typed but has to choose the usual country again, although its list
  // isn't loaded a second time.
  await expect(page.locator('#user-address-street')).toHaveValue('');
  await expect(country).toHaveText('United States');
  await press(page, 'Back');

  // The next form has the list already.
  await hold(page, '**/Countries?*');
  // The answer is held and never released here, so the country can only come from the list that
  // was loaded before.
  await press(page, 'Create');
  await expect(country).toHaveText('United States');
});

test('a city that was being typed when Cancel was tapped stands in no further form', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.internalUsers);
  await press(page, 'Create');
  await choose(page, { 'user-address-country': 'Brazil', 'user-address-state': 'Paraná' });
  await page.locator('#user-address-city').pressSequentially('lond');
  // On phones, leaving the field and pressing the button are one act.
  await page
    .getByRole('button', { name: 'Cancel' })
    .evaluate((button: HTMLElement) => (button.focus(), button.click()));
  // The state's reset shows that Cancel has taken effect. Only then does it mean something that
  // the half-typed city is gone.
  await expect(page.locator('#user-address-state option:checked')).not.toHaveText('Paraná');
  await expect(page.locator('tes-field', { has: page.locator('#user-address-city') })).not.toContainText('lond');
});

test('a customer’s administrator manages only the accounts of his own partner', async ({ portal, page }) => {
  await portal.signIn('customerAdmin');
  await portal.open(ADDRESS.partnerUsers);
  await expect(cell(page, 'Aurora Foods & Co.')).toBeVisible();
  const partner = page.locator('#user-bpartner');

  // This administrator may create users only for his own partner, so the form first reads which one that is. If that fails, the
  // field stays disabled. Save reads the partner again and keeps what was typed.
  portal.disturb({ entity: 'InternalUsers', status: 500, times: 1 });
  await press(page, 'Create');
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(partner).toBeDisabled();
  await press(page, 'Save');
  await expect(partner.locator('option:checked')).toHaveText('Aurora Foods & Co.');
  // Cancel clears the form but leaves the partner that was read, so the field is still disabled
  // below and its ID is still sent.
  await press(page, 'Cancel');
  await choose(page, { 'user-organization': '*', 'user-greeting': 'Dr.' });
  await fill(page, { 'user-fullname': 'Abel Lima', 'user-email': 'abel@aurora.example.com', 'user-username': 'carla' });
  await fill(page, { 'user-phone': '11', 'user-cellphone': '1155550000' });
  await expect(partner).toBeDisabled();
  await press(page, 'Save');
  await expect(page.getByRole('alert')).toContainText('This login is taken.');
  await fill(page, { 'user-username': 'abel' });
  await press(page, 'Save');
  await expect(cell(page, 'abel')).toBeVisible();
  // The save that was refused for its login is a write as well, so the accepted one is found at
  // index 1. The organization "*" is sent as 0, and an empty birthday as null.
  expect(writes(portal, 'BusinessPartnerUsers')[1].body).toMatchObject({
    ...{ C_BPartner_ID: 1000101, AD_Org_ID: 0, C_Greeting_ID: 1000003, Birthday: null },
  });

  await cell(page, 'carla').click();
  // A stored number in another format must be shown and sent back unchanged, even though numbers
  // typed into the form are formatted differently.
  await expect(page.locator('#user-phone')).toHaveValue('+55 11 5550-0101');
  expect(await portal.barriers()).toEqual([]);
  await press(page, 'Save');
  await expect(title(page)).toBeHidden();
  const [{ body }] = writes(portal, 'BusinessPartnerUsers');
  // The last entry checks that the body has no field Name at all, which is not the same as an
  // empty one.
  expect([body.Phone, body.NotificationType, 'Name' in body]).toEqual(['+55 11 5550-0101', 'E', false]);

  for (const login of ['abel', 'marcos'])
    await page
      .getByRole('row')
      .filter({ has: cell(page, login) })
      .getByRole('checkbox')
      .check();
  await press(page, 'Delete');
  await press(page, 'Yes');
  await expect(page.getByRole('alert')).toContainText('your own account');
  // A refusal for one of the two accounts must not stop the other deletion, so abel is gone even
  // though the alert is shown.
  await expect(cell(page, 'abel')).toBeHidden();
});

test('two administrators who change the same colleague keep each other’s work', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.internalUsers);
  const { page: other } = await colleague(portal, 'admin');
  await other.goto(`/#${ADDRESS.internalUsers}`);
  // Both windows read the record while the account is active. The first therefore still shows a
  // ticked box when the second has already stored it as inactive.
  for (const window of [page, other]) {
    await cell(window, 'Ada Quintana').click();
    await expect(window.locator('#user-active')).toBeChecked();
  }
  await other.locator('#user-active').uncheck();
  await press(other, 'Save');
  await expect(other.getByText('Record saved.')).toBeVisible();

  await fill(page, { 'user-phone': '2133334444' });
  await press(page, 'Save');
  await expect(page.getByText('Record saved.')).toBeVisible();
  const [blocked, corrected] = writes(portal, 'InternalUsers').map(({ body }) => body);
  expect(blocked.IsActive).toBe(false);
  // The second write may differ from the first in the phone alone. If the form sent its outdated
  // tick, IsActive would be true here, and the colleague would be active again.
  expect(corrected).toEqual({ ...blocked, Phone: '(21) 3333-4444' });
});
