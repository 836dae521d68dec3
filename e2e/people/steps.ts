/*
 * Finds the column headings and presses Clear in the filter panel.
 */
import type { Page } from '@playwright/test';
import { button } from '../helpers/steps';

export const headings = (page: Page) => page.getByRole('columnheader');

export const clear = (page: Page) => button(page.locator('filter-panel .actions'), 'Clear').click();
