/*
 * Follows one chain of administration on a tablet: companies are imported from a file, a business
 * partner is created, a user is added for it, and a colleague gets a role and signs in with it.
 * The steps share one test because they build on each other. The partner user needs the partner
 * Abacus, and the colleague can choose the role only after it has been saved for him.
 */
import { cell, choose, fill, press, tab, title } from '../accounts/steps';
import { expect, tablet, test } from '../helpers/portal';
import { button, rows } from '../helpers/steps';
import { enterAs, goTo } from './steps';

test.use(tablet);

test('companies are imported, a partner gets a user, and a colleague signs in with a new role', async ({
  portal,
  page,
}) => {
  test.slow();
  const buffer = await (await page.request.get('/samples/companies.xlsx')).body();
  await enterAs(portal, 'admin');
  await goTo(page, 'Company import');
  await page.locator('input[type=file]').setInputFiles({ name: 'companies.xlsx', mimeType: '', buffer });
  await press(page, 'Next');
  // Of the 3 companies counted here the import goes on to register 2, while the 5 branches are all
  // registered.
  await expect(page.getByText('Registers: 3 companies and 5 branches')).toBeVisible();
  await press(page, 'Next');
  await expect(page.getByText('2 companies and 5 branches have been registered.')).toBeVisible();

  await goTo(page, 'Business partners');
  // Waits for a known partner, so that the list has loaded before Create is pressed.
  await expect(cell(page, 'Ada Quintana')).toBeVisible();
  await press(page, 'Create');
  await choose(page, { 'bpartner-organization': 'Litoral Software', 'bpartner-type': 'Legal person' });
  await choose(page, { 'bpartner-ie-type': 'Exempt' });
  await fill(page, { 'bpartner-short-name': 'Abacus', 'bpartner-full-name': 'Abacus Ltda.' });
  await page.getByLabel('CNPJ').fill('11.222.333/0001-81');
  await press(page, 'Save');
  await expect(cell(page, '11.222.333/0001-81')).toBeVisible();

  await goTo(page, 'Partner users');
  await expect(rows(page).first()).toBeVisible();
  await press(page, 'Create');
  await choose(page, { 'user-bpartner': 'Abacus', 'user-organization': 'Litoral Software Santos' });
  await fill(page, { 'user-fullname': 'Abel Lima', 'user-email': 'abel@abacus.example.com', 'user-username': 'abel' });
  await fill(page, { 'user-phone': '1155550000', 'user-cellphone': '11955550000' });
  await press(page, 'Save');
  await expect(rows(page).filter({ has: cell(page, 'abel') })).toContainText('Abacus');

  await goTo(page, 'Internal users');
  await cell(page, 'Tiago O’Farrell').click();
  await tab(page, 'Access Roles');
  await press(page, 'Add Delivery manager');
  await press(page, 'Save');
  // The title disappears when the save is through. Signing in as Tiago before that could miss the
  // new role.
  await expect(title(page)).toBeHidden();

  // Tiago has no default role, so he has to choose one. Only his new role can open the organizational structure.
  await enterAs(portal, 'tiago');
  await page.getByLabel('User Group').selectOption('ZV Company');
  await page.getByLabel('Access Role').selectOption('Delivery manager');
  await button(page, 'OK').click();
  await goTo(page, 'Organizational structure');
  await button(page, 'Expand Litoral Software').click();
  // The array is matched row by row, so there must be exactly these three branches, in this order.
  await expect(page.locator('tr.branch')).toHaveText([/Natal/, /Recife/, /Santos/]);
});
