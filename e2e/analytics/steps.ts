import type { Page } from '@playwright/test';

/** The text that a date field takes. */
export const day = (ago: number) => new Date(Date.now() - ago * 86_400_000).toLocaleDateString('en-US');

/** Fills a pair of dates: from so many days ago until today. */
export async function enterDays(page: Page, back: number) {
  const dates = page.locator('tes-date-fields input');
  await dates.first().fill(day(back));
  await dates.last().fill(day(0));
  await dates.last().blur();
}
