import type { Locator, Page } from '@playwright/test';
import { read, utils } from '@e965/xlsx';
import { readFileSync } from 'node:fs';
import { expect, phone, test } from '../helpers/portal';

test.use({ gallery: true });

const state = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/** The texts of a column, from the top. */
const column = (list: Locator, place: number) =>
  list.locator(`tbody [role="row"] > :nth-child(${place})`).allInnerTexts();

test('sorts, pages, searches and opens rows', async ({ portal, page }) => {
  await portal.open('/gallery/table');
  const list = state(page, 'Rows that open');
  await expect(list.getByText('1 to 10 of 250')).toBeVisible();

  await list.getByRole('button', { name: '25', exact: true }).click();
  await expect(list.getByText('241 to 250 of 250')).toBeVisible();
  await list.getByRole('button', { name: 'Ticket' }).click();
  await expect(list.getByRole('columnheader', { name: 'Ticket' })).toHaveAttribute('aria-sort', 'descending');
  expect((await column(list, 1)).slice(0, 2)).toEqual(['70249', '70248']);
  await list.getByRole('button', { name: 'Ticket' }).click();
  expect((await column(list, 1))[0]).toBe('70000');

  await list.getByRole('button', { name: 'Opened on' }).click();
  await list.getByRole('button', { name: 'Opened on' }).click();
  const days = (await column(list, 5)).map((day) => day.trim());
  expect(days).toEqual([...days].sort());
  expect(days[0]).not.toBe('');

  await list.getByLabel('Show').selectOption('50');
  await expect(list.getByText('1 to 50 of 250')).toBeVisible();
  await list.getByRole('searchbox').fill('(');
  await expect(list.getByText('No data found.')).toBeVisible();
  await list.getByRole('searchbox').fill('delta');
  const found = await column(list, 4);
  expect(new Set(found.map((text) => text.trim()))).toEqual(new Set(['Delta Logistics']));

  const second = list.getByRole('row').nth(2);
  const number = (await second.getByRole('cell').first().innerText()).trim();
  await list.getByRole('row').nth(1).focus();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(list.getByText(`Opened: ${number}`)).toBeVisible();

  await list.getByRole('button', { name: 'Columns' }).click();
  await list.getByLabel('Consultant').check();
  await expect(list.getByRole('columnheader', { name: 'Consultant' })).toBeVisible();
});

test('ticks stay with their rows', async ({ portal, page }) => {
  await portal.open('/gallery/table');
  const list = state(page, 'Tick boxes and totals');
  const all = list.getByRole('columnheader').getByRole('checkbox');
  const last = list.getByRole('row', { name: '70004' }).getByRole('checkbox');
  await last.check();
  await list.getByRole('button', { name: 'Ticket' }).click();
  await expect(list.getByRole('row').nth(1).getByRole('checkbox')).toBeChecked();
  await all.check();
  await expect(list.getByText('Ticked: 5')).toBeVisible();
  await last.uncheck();
  await expect(all).not.toBeChecked();
  await expect(list.getByText('Ticked: 4')).toBeVisible();
  await expect(list.getByRole('row').last()).toHaveText(/Total\s*65/);
});

test('facets, order and pages go together, also in the file', async ({ portal, page }) => {
  await portal.open('/gallery/quick-filter');
  const list = state(page, 'In a table');
  await list.getByLabel('Campo Verde (62)').check();
  await list.getByLabel('Ana Prado').check();
  await expect(list.getByText('Filtered 21 of 250')).toBeVisible();
  await list.getByRole('button', { name: 'Cost' }).click();
  await list.getByRole('button', { name: '2', exact: true }).click();
  await expect(list.getByRole('row')).toHaveCount(2);
  expect((await column(list, 4))[0].trim()).toBe('Campo Verde');

  const saving = page.waitForEvent('download');
  await list.getByRole('button', { name: 'Download' }).click();
  const file = await saving;
  expect(file.suggestedFilename()).toBe('export_data.xlsx');
  const rows = utils.sheet_to_json<any>(read(readFileSync(await file.path())).Sheets['data']);
  expect([rows.length, rows[0].Consultant, rows[0].Cost]).toEqual([21, 'Ana Prado', 'R$9,779.40']);

  await list.getByRole('button', { name: 'Close Campo Verde' }).click();
  await expect(list.getByText('Filtered 84 of 250')).toBeVisible();
  await list.getByRole('button', { name: 'Quick Filter' }).click();
  await page.reload();
  await expect(list.getByRole('row').first()).toBeVisible();
  await expect(list.getByRole('group', { name: 'Customer' })).toBeHidden();
});

test('a range counts when it is applied, and any choice is enough', async ({ portal, page }) => {
  await portal.open('/gallery/quick-filter');
  const panel = state(page, 'By itself, any of the choices');
  await panel.getByLabel('Cost Min').fill('9.000');
  await panel.getByLabel('Cost Max').fill('1,5');
  await expect(panel.getByText('Rows left: 250')).toBeVisible();
  await panel.getByRole('button', { name: 'Search' }).click();
  await expect(panel.getByText('Cost from 9.000')).toBeVisible();
  await expect(panel.getByLabel('Cost Max')).toHaveValue('');
  const expensive = Number((await panel.getByText('Rows left').innerText()).replace(/\D/g, ''));
  await panel.getByLabel('Closed (63)').check();
  await expect
    .poll(async () => Number((await panel.getByText('Rows left').innerText()).replace(/\D/g, '')))
    .toBeGreaterThan(63);
  expect(expensive).toBeLessThan(63);
});

for (const name of ['table', 'quick-filter']) {
  test(`the page "${name}" is open to all`, async ({ portal, page }) => {
    await portal.open(`/gallery/${name}`);
    await expect(page.getByRole('row').first()).toBeVisible();
    expect(await portal.barriers('main')).toEqual([]);
  });
}

test.describe('on a phone', () => {
  test.use(phone);

  test('rows are cards, and turning the phone keeps them', async ({ portal, page }) => {
    await portal.open('/gallery/table');
    const list = state(page, 'Rows that open');
    await list.getByRole('row', { name: /70001/ }).tap();
    await expect(list.getByText('Opened: 70001')).toBeVisible();
    await page.setViewportSize({ width: 844, height: 390 });
    await expect(list.getByRole('row', { name: /70001/ })).toBeVisible();
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBeLessThanOrEqual(844);
    expect(await portal.barriers('main')).toEqual([]);
  });
});
