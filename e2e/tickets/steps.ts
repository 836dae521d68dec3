import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, type Portal } from '../helpers/portal';
import { drawn } from '../helpers/waiting';

/** The two support desks: the addresses of their screens, the number of required fields, and the values that they send. */
export const desks = [
  {
    name: 'generic',
    entity: 'Supports',
    create: ADDRESS.ticketCreate,
    display: ADDRESS.ticketDisplay,
    change: ADDRESS.ticketChange,
    required: 5,
    opened: { Process_Type: 'ZI01', Text: 'No paper' },
    posted: (Object_ID: string) => ({ Object_ID, Text: 'Any news?', File: [], User_Status: 'E0002' }),
  },
  {
    name: 'Brisvale',
    entity: 'SupportsBrisvale',
    create: ADDRESS.brisvaleTicketCreate,
    display: ADDRESS.brisvaleTicketDisplay,
    change: ADDRESS.brisvaleTicketChange,
    required: 7,
    opened: { Bu_Partner: '1000101', User: '0001000201', Process_Type: 'ZI01', Texto: 'No paper' },
    posted: (Object_ID: string) => ({ Object_ID, Texto: 'Any news?', File: [], Priority: '3', Category: 'ZI01-4' }),
  },
] as const;
export type Desk = (typeof desks)[number];

export const carlasFile = {
  name: "Carla's #1 & 100%.txt",
  mimeType: 'text/plain',
  buffer: Buffer.from([0, 255, 10]),
};

export const save = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });
export const told = (page: Page, text: string | RegExp) => expect(page.locator('tes-toasts')).toContainText(text);
export const row = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text });

/** Fills in the form of a new ticket, but doesn't save it. */
export async function describeTicket(page: Page, { name }: Desk, subject = 'Printer'): Promise<void> {
  await page.getByLabel('Process Type').selectOption('Incidente');
  await page.getByLabel('Category (1)').selectOption('Infrastructure');
  await page.getByLabel('Priority').selectOption('Medium');
  if (name === 'Brisvale') {
    await page.getByLabel('Client').selectOption('Aurora Foods & Co.');
    await page.getByLabel('Notificator').selectOption('Carla Menezes');
  }
  await page.getByLabel('Subject').fill(subject);
  await page.getByLabel('Details').fill('No paper');
  await page.locator('input[type=file]').setInputFiles(carlasFile);
}

/** Creates a ticket as the signed-in user, and returns its number. */
export async function openTicket(portal: Portal, desk: Desk, subject = 'Printer'): Promise<string> {
  await portal.open(desk.create);
  await describeTicket(portal.page, desk, subject);
  await save(portal.page).click();
  const toast = portal.page.locator('.toast').filter({ hasText: /^Ticket \d+ was saved/ });
  const number = /\d+/.exec((await toast.last().textContent())!)![0];
  await toast.last().getByRole('button').click();
  return number;
}

/** Searches for a ticket by its number, and opens it. */
export async function findTicket(page: Page, number: string): Promise<void> {
  const panel = page.getByRole('button', { name: 'Filter', exact: true });
  await drawn(page);
  if ((await panel.getAttribute('aria-expanded')) === 'false') await panel.click();
  await page.getByLabel('Ticket Number').fill(number);
  await page.getByRole('button', { name: 'Search', exact: true }).click();
  await row(page, number).click();
}

/** Returns a function that sends requests straight to the backend, with the rights of the signed-in user. */
export async function backendOf(page: Page) {
  const [token, role] = await page.evaluate(() => [localStorage['access_token'], localStorage['roleID']]);
  const headers = { Authorization: `Bearer ${token}`, RoleID: role, 'Content-Type': 'application/json' };
  return async (path: string, data?: object, method = data ? 'POST' : 'GET') => {
    const url = `/api/odata/system/v1/${path}`;
    const answer = await page.request.fetch(url, { method, headers, data });
    return answer.json();
  };
}

/** The bodies of the posts and status changes that were sent since the last check. */
export const sentChanges = (portal: Portal) =>
  portal
    .requests()
    .filter(({ method, entity }) => method === 'PUT' && entity.startsWith('Supports'))
    .map(({ body }) => body);
