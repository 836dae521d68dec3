import type { Page } from '@playwright/test';
import { day } from '../helpers/steps';

/** Fills in a range of dates, from `back` days ago until today. */
export async function enterDays(page: Page, back: number) {
  const dates = page.locator('tes-date-fields input');
  await dates.first().fill(day(back));
  await dates.last().fill(day(0));
  await dates.last().blur();
}
