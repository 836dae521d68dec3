/*
 * Locators and a month search shared by the contract tests, with the two latest periods to search
 * for.
 */
import type { Page } from '@playwright/test';
import { MONTHS, periodsSoFar } from '../../stand-in/firm';
import { button } from '../helpers/steps';

/**
 * Worked out once when the module loads, so a test keeps the same months throughout. The order is
 * oldest first, hence slice(-2).
 */
export const [lastMonth, thisMonth] = periodsSoFar(MONTHS, new Date()).slice(-2);

export const rows = (page: Page) => page.locator('tes-table tbody').getByRole('row');
export const header = (page: Page, name: string) => page.getByRole('columnheader').getByRole('button', { name });
/** The value that an opened record shows below a caption. */
export const fact = (page: Page, caption: string) => page.locator(`dt:text-is("${caption}") + dd`);

/**
 * Selects the year first, because the period is picked from that year's list.
 */
export async function searchMonth(page: Page, { year, id } = thisMonth): Promise<void> {
  await page.locator('select#year').selectOption(String(year));
  await page.locator('select#period').selectOption(String(id));
  await button(page, 'Search').click();
}
