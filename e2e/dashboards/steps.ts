/*
 * Gives the dashboard tests their shared locators, a fixed clock and small readings; nothing is
 * kept between calls.
 */
import type { Page } from '@playwright/test';

export const searchButton = (page: Page) => page.getByRole('button', { name: /^(Search|Buscar|Consultar|Pesquisar)$/ });
export const panel = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
export const panels = (page: Page) => page.locator('dashboard-panel');

/**
 * Months count from zero, so 2 gives March; the clock then stands still at noon of that day.
 */
export const onTenthOfMarch = (page: Page) => page.clock.setFixedTime(new Date(2026, 2, 10, 12));

export const overflow = (page: Page) => page.evaluate(() => document.documentElement.scrollWidth - window.innerWidth);

/** Converts an amount to cents: "-$1,234.50" becomes -123450. */
export const cents = (text: unknown) => Number(String(text).replace(/[^\d-]/g, ''));
