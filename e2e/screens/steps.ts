import { expect, type Locator, type Page } from '@playwright/test';
import type { Portal } from '../helpers/portal';
import { day } from '../helpers/steps';
import { drawn, settled } from '../helpers/waiting';

// These steps go by ids and places, never by texts, so that they hold in every language and window.

/** Opens the filter panel if it is closed. */
export async function openPanel(page: Page): Promise<void> {
  const closed = page.locator('filter-panel tes-header [aria-expanded="false"]');
  if (await closed.count()) await closed.first().click();
}

/** Presses Search as soon as it may be pressed, and waits for the answer. */
export async function search(page: Page, portal: Portal): Promise<void> {
  await openPanel(page);
  await settled(portal);
  await page.locator('filter-panel [type="submit"]').click();
  await settled(portal);
}

/** Chooses in the select with this id, plain or searchable: by its place among the real options, or by a name. */
export async function choose(page: Page, id: string, option: number | string = 0): Promise<void> {
  await openPanel(page);
  const field = page.locator(`:is(select, input)[id="${id}"]`);
  const among = (options: Locator) =>
    typeof option === 'number' ? options.nth(option) : options.filter({ hasText: option }).first();

  if (await field.evaluate((element) => element instanceof HTMLSelectElement)) {
    await field.selectOption(await among(field.locator('option:not([value="null"])')).getAttribute('value'));
    return;
  }
  await field.click();
  if (typeof option === 'string' && (await field.isEditable())) await field.fill(option);
  // An entry moves when the list is narrowed, and would slip from under the click.
  await drawn(page);
  await among(
    page.getByRole('listbox').locator('[role="option"]:not(.ng-option-disabled, :has(.text-secondary))'),
  ).click();
  // The list of a select of several stays open.
  if (await page.locator('.ng-select-multiple').filter({ has: field }).count()) await page.keyboard.press('Escape');
}

/** Fills a pair of dates, the first unless told: from so many days ago until today. */
export async function enterDays(page: Page, { language }: Portal, back: number, pair = 0): Promise<void> {
  await openPanel(page);
  const dates = page.locator('tes-date-fields').nth(pair).locator('input');
  await dates.nth(0).fill(day(back, language));
  await dates.nth(1).fill(day(0, language));
  await dates.nth(1).blur();
}

/** A row of a table, or its card on a phone. */
export const ROW = ':is(tes-table, tes-figures) tbody tr';

/** Opens the first row that can be opened; by key, because a click may hit a link in it. */
export async function openRow(page: Page, portal: Portal): Promise<void> {
  await page.locator(`${ROW}.opens`).first().press('Enter');
  await settled(portal);
}

/**
 * Turns to page 2 of a list that the backend pages, and expects the rows there that follow those of page 1 in the whole list.
 * Entities differ in how they count pages.
 */
export async function turnPage(page: Page, portal: Portal): Promise<void> {
  const sizes = page.locator('tes-pager select');
  const size = Number(await sizes.locator('option').first().getAttribute('value'));
  await sizes.selectOption({ index: (await sizes.locator('option').count()) - 1 });
  await settled(portal);
  const all = await page.locator(ROW).allTextContents();
  await sizes.selectOption({ index: 0 });
  await settled(portal);
  await page.locator('tes-pager').getByRole('button', { name: '2', exact: true }).click();
  await settled(portal);
  expect(await page.locator(ROW).allTextContents()).toEqual(all.slice(size, 2 * size));
}

/** A `fill` that presses what these selectors find first, one after the other. */
export const pressing =
  (...selectors: string[]) =>
  async (page: Page, portal: Portal) => {
    for (const selector of selectors) {
      await page.locator(selector).filter({ visible: true }).first().click();
      await settled(portal);
    }
  };
