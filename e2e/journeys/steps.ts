import type { Page } from '@playwright/test';
import { sampleUsers } from '../../stand-in/firm';
import { expect, type Portal } from '../helpers/portal';
import { button } from '../helpers/steps';

// Journeys go only where a visitor can after `npm start`: through the sign-in form and the menu, one user after the other.

/** Signs out whoever is there, and sends the sign-in form with what the start prints for this sample user. */
export async function enterAs({ page }: Portal, login: string): Promise<void> {
  if (page.url() === 'about:blank') await page.goto('/');
  else {
    await button(page.getByRole('navigation', { name: 'Tools' }), 'User').click();
    await button(page, 'Log Out').click();
  }
  await page.locator('[name=username]').fill(login);
  expect(await page.locator('.toast').allInnerTexts(), 'what the user before was told').toEqual([]);
  await page.locator('[name=password]').fill(sampleUsers.find((user) => user.login === login)!.password);
  await button(page, 'Sign In').click();
}

/** Opens a screen by the search of the menu. */
export async function goTo(page: Page, title: string): Promise<void> {
  await expect(page.locator('.sidebar-menu').first()).toBeAttached();
  await page.locator('#sidebar').hover();
  await page.locator('input#search-bar-desktop').fill(title);
  await page.getByRole('option').getByText(title, { exact: true }).first().click();
  // The sidebar covers the screen while the pointer is on it.
  await page.mouse.move(800, 0);
  await expect(page.getByRole('heading', { level: 1 })).toContainText(title);
}

/** Presses a button and says Yes to its question. */
export async function confirm(page: Page, name: string): Promise<void> {
  await button(page, name).click();
  await button(page.getByRole('dialog'), 'Yes').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}
