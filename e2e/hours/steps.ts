import type { Page } from '@playwright/test';
import { timesheetPeriods } from '../../stand-in/firm';
import type { Portal } from '../helpers/portal';

/** The timesheet periods of the sample data, starting with the current one. */
export const periods = timesheetPeriods(new Date());

export const button = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).and(page.locator('button'));
export const filterOf = async (portal: Portal, entity: string) => (await portal.nextRequest(entity)).query['$filter'];

/** Answers the question in a dialog, and waits until the dialog has disappeared. */
export async function answer(page: Page, what: 'Yes' | 'No'): Promise<void> {
  await button(page, what).click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}
