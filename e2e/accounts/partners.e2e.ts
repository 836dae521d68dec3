/*
 * Runs the screens for business partners in a browser, from sorting and searching the list to the
 * body that is sent to the backend. The first test takes one partner through a refused save, a
 * second try and a change that is cancelled, so its later steps build on what the earlier ones
 * stored. The second test creates a partner and then chooses it on the screen for partner users.
 * Requests that one check has read are no longer seen by the next, so the order of the checks
 * matters.
 */
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, tablet, test } from '../helpers/portal';
import { settled } from '../helpers/waiting';
import { cell, choose, fill, press, sortBy, title, writes } from './steps';

test.use(tablet);

test('partners are found, and saving one also saves the address that is open, once', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.businessPartners);
  const asked = async () => (await portal.nextRequest('BusinessPartners')).query;
  expect(await asked()).toEqual({ $count: 'true', $top: '100', $skip: '0', $orderby: 'Name asc' });
  await sortBy(page, 'Registration Number');
  // This column stands for two fields, and both change direction together. The first click sorts
  // downwards, the second upwards.
  expect((await asked())['$orderby']).toBe('LBR_CPF desc,LBR_CNPJ desc');
  await expect(page.locator('list-result tes-loading')).toBeHidden();
  await sortBy(page, 'Registration Number');
  expect((await asked())['$orderby']).toBe('LBR_CPF asc,LBR_CNPJ asc');
  await press(page, 'Filter');
  await fill(page, { 'code-filter': 'c0', 'registration-filter': '01.000.102' });
  await press(page, 'Search');
  await expect(page.locator('tbody tr')).toHaveText([/D'Ávila Transportes.*01\.000\.102\/0001-/]);

  await cell(page, 'C000102').click();
  await fill(page, { 'bpartner-code': 'C000102-A' });
  // The title keeps the stored code while the field already holds C000102-A.
  await expect(title(page)).toHaveText('Changing C000102');
  await expect(cell(page, 'Colombia')).toBeVisible();
  await press(page, 'Create');
  await choose(page, { 'bpartner-address-state': 'Texas' });
  await page.locator('#bpartner-address-city').fill('25 de Mayo');
  await page.getByRole('option', { name: 'Add: "25 de Mayo"' }).click();
  portal.disturb({ entity: 'BusinessPartners', method: 'PUT', errors: 'Not now', times: 1 });
  // The address is still open with a Save button of its own. This one belongs to the partner and
  // must take the address along.
  await press(page, 'Save');
  await expect(page.getByRole('alert')).toContainText('Not now');
  await press(page, 'Save');
  await expect(page.getByText('Record saved.')).toBeVisible();
  const [refused, { body }] = writes(portal, 'BusinessPartners');
  // If the refused save had left its address behind in the form, the second body would hold three
  // addresses. Equal bodies, and the match below with an array of exactly two, rule that out.
  expect(refused.body).toEqual(body);
  expect(body).toMatchObject({ C_BP_Group_ID: 1000000, C_BPartner_Locations: [{ IsBillTo: true }, {}] });
  // A city that was added by hand is sent with its name and a null ID.
  expect(body.C_BPartner_Locations[1]).toEqual({
    C_Location: {
      ...{ C_Country_ID: 102, C_Region_ID: 10202, C_City: { C_City_ID: null, Name: '25 de Mayo' } },
      ...{ Address1: '', Address2: '', Address3: '', Address4: '', Postal: '' },
    },
  });

  // If the countries fail to load, the addresses are shown without them. Opening an address loads the countries again.
  portal.disturb({ entity: 'Countries', status: 500, times: 1 });
  await cell(page, 'C000102-A').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await page.locator('register-form tbody tr').nth(1).click();
  await expect(page.locator('#bpartner-address-country option:checked')).toHaveText('United States');
  const city = page.locator('tes-select:has(#bpartner-address-city)');
  await expect(city).toContainText('25 de Mayo');
  await choose(page, { 'bpartner-address-country': 'Colombia' });
  // City and state belong to the old country, so choosing another one must empty both.
  await expect(city).not.toContainText('25 de Mayo');
  await expect(page.locator('#bpartner-address-state option:checked')).toHaveText('Select');
  // This button stores the address in the partner's form and sends nothing. The helper press won't
  // do here, as it clicks the last Save on the page.
  await page.locator('#address-buttons').getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('cell', { name: 'Colombia' })).toHaveCount(2);
  await press(page, 'Cancel');
  await expect(cell(page, 'United States')).toBeVisible();
  await settled(portal);
  // The partner was cancelled after the address had been changed, so no write may have followed
  // the two that were checked above.
  expect(writes(portal, 'BusinessPartners')).toEqual([]);
});

test('a new partner needs the numbers of its type, and can then have users', async ({ portal, page }) => {
  await portal.signIn('admin');
  await portal.open(ADDRESS.businessPartners);
  await expect(cell(page, 'Ada Quintana')).toBeVisible();
  await press(page, 'Create');
  await choose(page, { 'bpartner-organization': '*', 'bpartner-type': 'Natural person' });
  await fill(page, { 'bpartner-short-name': 'Abacus', 'bpartner-full-name': 'Abacus Ltda.' });
  const cpf = page.getByLabel('CPF');
  // Eleven equal digits pass the arithmetic of a CPF: with the weights 10 to 2 the sum is 54, and
  // 540 mod 11 gives the check digit 1. The form must refuse them all the same.
  await cpf.pressSequentially('11111111111');
  await expect(cpf).toHaveValue('111.111.111-11');
  await press(page, 'Save');
  await expect(page.locator('.field-error')).toHaveText(['Invalid value.', 'This field is required.']);
  await expect(cpf).toBeFocused();

  await choose(page, { 'bpartner-type': 'Legal person', 'bpartner-ie-type': 'Taxpayer' });
  await expect(page.getByLabel('Trading Name')).toHaveValue('Abacus Ltda.');
  await page.getByLabel('CNPJ').pressSequentially('11.222.333/0001-81');
  await press(page, 'Save');
  await expect(page.locator('#bpartner-ie')).toBeFocused();
  // The newline presses Enter, which must save the form just as the button does.
  await page.keyboard.type('77\n');
  await expect(cell(page, '11.222.333/0001-81')).toBeVisible();
  // The number is sent as bare digits, so 11.222.333/0001-81 becomes 11222333000181. The CPF that
  // was typed before the type changed must be sent empty.
  expect(writes(portal, 'BusinessPartners').map(({ body }) => body)).toMatchObject([
    {
      ...{ AD_Org_ID: 0, LBR_CPF: '', LBR_CNPJ: '11222333000181', LBR_IE: '77' },
      C_BPartner_Locations: [{ C_Location: { C_Country_ID: 102, C_City: { C_City_ID: null, Name: '' } } }],
    },
  ]);

  await portal.open(ADDRESS.partnerUsers);
  await expect(page.getByText('1 to 100 of 1200')).toBeVisible();
  // A new search returns to the default number of rows a page.
  await page.locator('tes-pagination select').selectOption('200');
  await expect(page.getByText('1 to 200 of 1200')).toBeVisible();
  await press(page, 'Filter');
  await press(page, 'Search');
  await expect(page.getByText('1 to 100 of 1200')).toBeVisible();
  await press(page, 'Create');
  await choose(page, { 'user-bpartner': 'Abacus' });
  // Choosing Abacus waits until the list of partners is there. Without that, this check would also
  // pass on a list that is still empty.
  await expect(page.locator('#user-bpartner')).not.toContainText('Ada Quintana');
});
