/*
 * Locates table rows, buttons and the filter panel, and turns a spreadsheet's bytes into lists of
 * cells.
 */
import { read, utils } from '@e965/xlsx';
import type { Page } from '@playwright/test';

export const rows = (page: Page) => page.locator('tbody').getByRole('row');
/**
 * Without `exact`, 'Search' would also match a button called 'Search again'.
 */
export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const openPanel = (page: Page) => page.locator('filter-panel tes-header').getByRole('button').first().click();

/** The lines of a spreadsheet that the portal has saved. */
export const linesOf = (file: Buffer) => utils.sheet_to_json<unknown[]>(read(file).Sheets['data'], { header: 1 });
