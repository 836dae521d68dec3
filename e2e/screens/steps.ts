import { expect, type Locator, type Page } from '@playwright/test';
import type { Portal } from '../helpers/portal';
import { day } from '../helpers/steps';
import { drawn, settled } from '../helpers/waiting';

// These steps find elements by id or position, never by text, so that they work in every language and window size.

/** Opens the filter panel if it is closed. */
export async function openPanel(page: Page): Promise<void> {
  const closed = page.locator('filter-panel tes-header [aria-expanded="false"]');
  if (await closed.count()) await closed.first().click();
}

/** Clicks Search once the filter panel has loaded its options, and waits for the answer. */
export async function search(page: Page, portal: Portal): Promise<void> {
  await openPanel(page);
  await settled(portal);
  await page.locator('filter-panel [type="submit"]').click();
  await settled(portal);
}

/**
 * Chooses an option of the select with this id, be it a plain or a searchable one. `option` is a text, or the position among
 * the options, counted from 0 and without "Select".
 */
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
  // Typing shortens the list. Until that is drawn, an option could move away from under the click.
  await drawn(page);
  await among(
    page.getByRole('listbox').locator('[role="option"]:not(.ng-option-disabled, :has(.text-secondary))'),
  ).click();
  // When several options can be chosen, the list stays open after each.
  if (await page.locator('.ng-select-multiple').filter({ has: field }).count()) await page.keyboard.press('Escape');
}

/** Fills in a range of dates, from `back` days ago until today. `pair` chooses among several ranges, counted from 0. */
export async function enterDays(page: Page, { language }: Portal, back: number, pair = 0): Promise<void> {
  await openPanel(page);
  const dates = page.locator('tes-date-fields').nth(pair).locator('input');
  await dates.nth(0).fill(day(back, language));
  await dates.nth(1).fill(day(0, language));
  await dates.nth(1).blur();
}

/** A row of a table, or its card on a phone. */
export const ROW = ':is(tes-table, tes-figures) tbody tr';

/** Opens the first row that can be opened. This is done with Enter, because a click might hit a link in the row. */
export async function openRow(page: Page, portal: Portal): Promise<void> {
  await page.locator(`${ROW}.opens`).first().press('Enter');
  await settled(portal);
}

/**
 * Goes to page 2 of a list that the backend pages, and checks that its rows are those that follow page 1 in the whole list.
 * Entities count pages differently, so a list can easily request the wrong page.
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
  const shown = await page.locator(ROW).allTextContents();
  const hint =
    "The rows after page 1. If others are shown, compare `pageOptions` with `skip` of the stand-in's entity.";
  expect(shown, hint).toEqual(all.slice(size, 2 * size));
}

/** Creates a `fill` for a visit: it clicks the first element that each selector finds, one after the other. */
export const pressing =
  (...selectors: string[]) =>
  async (page: Page, portal: Portal) => {
    for (const selector of selectors) {
      await page.locator(selector).filter({ visible: true }).first().click();
      await settled(portal);
    }
  };
