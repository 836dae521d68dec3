import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { requestTypes } from '../../stand-in/areas/requests/catalogue';
import { expect, type Portal } from '../helpers/portal';

export const { requestCreate: CREATE, requestChange: CHANGE, requestDisplay: DISPLAY, inbox: INBOX } = ADDRESS;

export const file = { name: 'Plan #1 – 100%.txt', mimeType: 'text/plain', buffer: Buffer.from('Twelve') };

export const rowOf = (page: Page, text: string) => page.getByRole('row', { name: text }).first();
export const rowsOfType = (page: Page, type: string) =>
  page.getByRole('row').filter({ has: page.getByRole('cell', { name: type, exact: true }) });
export const description = (page: Page) => page.locator('#description-textarea');
export const post = (page: Page) => page.locator('#post-textarea');
export const save = (page: Page) => page.getByRole('button', { name: 'Save' }).click();
export const close = (page: Page) => page.locator('tes-actions').getByRole('button', { name: 'Close' }).click();

export const saved = (page: Page) => expect(page.getByText(/^Request \d+ was saved/)).toBeVisible();

/** The requests that were sent to change something since the last check. Their `call` is a text such as "POST Request". */
export const writes = (portal: Portal) =>
  portal
    .requests()
    .filter(({ method }) => method !== 'GET')
    .map(({ method, entity, path, body }) => ({ call: `${method} ${entity}`, path, body }));

/** Opens the form for a new request whose document is stored in this table. Fills in the request's own fields. */
export async function openForm(
  portal: Portal,
  page: Page,
  table: string,
  who: 'nuno' | 'helena' = 'nuno',
): Promise<void> {
  await portal.signIn(who);
  await portal.open(CREATE);
  await chooseType(page, table);
  portal.requests();
}

export async function chooseType(page: Page, table: string): Promise<void> {
  const { id, group } = requestTypes.find((type) => type.table === table)!;
  await page.locator('#group-select').selectOption(String(group.id));
  await page.locator('#type-select').selectOption(String(id));
  await expect(page.locator('customdocumentform legend').first()).toBeVisible();
  // Some types of requests fill in these two fields by themselves.
  if (await description(page).isEnabled()) {
    await page.locator('#priority-select').selectOption({ label: 'High' });
    await description(page).fill('As discussed');
  }
}

/** Opens the user's newest request of this type for changing. */
export async function openRequest(portal: Portal, page: Page, type: string): Promise<void> {
  await portal.open(CHANGE);
  await rowsOfType(page, type).first().click();
}

/** Clicks the header of a panel that holds rows of a document, such as "Skills". That opens the panel, or closes it again. */
export const unfold = (page: Page, panel: string) =>
  page
    .locator('row-panel')
    .getByRole('button', { name: new RegExp(`^${panel}`) })
    .first()
    .click();

/** Reads from the backend which documents of a table are in use, and which ones are named by a request. */
export async function held(page: Page, table: string): Promise<{ documents: number[]; requested: number[] }> {
  const [token, role] = await page.evaluate(() => [localStorage['access_token'], localStorage['roleID']]);
  const headers = { Authorization: `Bearer ${token}`, RoleID: role };
  const read = async (path: string) =>
    (await (await page.request.get(`/api/odata/zv/v1/${path}`, { headers })).json()).value;
  const entity = ['ZVX_Vacation', 'ZVX_TimesheetAdjustment'].includes(table) ? `${table}_Read` : table;
  const documents = ((await read(entity)) as Record<string, any>[]).filter(({ IsActive }) => IsActive);
  const requests = (await read('Request?$top=20')) as { R_Request_ID: number }[];
  const details = await Promise.all(requests.map(({ R_Request_ID }) => read(`Request(${R_Request_ID})`)));
  return {
    documents: documents.map((row) => row[`${table}_ID`]),
    requested: details.filter(({ TableName }) => TableName === table).map(({ Record_ID }) => Record_ID),
  };
}
