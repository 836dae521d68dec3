import type { Page } from '@playwright/test';
import { sampleUsers } from '../../stand-in/firm';
import { expect, type Portal } from '../helpers/portal';
import { button } from '../helpers/steps';

// Journeys do only what a visitor can do after `npm start`: sign in through the form and use the menu, one user after another.

/** Signs out the current user, if there is one, and signs in as this sample user through the form. */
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

/** Opens a screen through the menu's search box. */
export async function goTo(page: Page, title: string): Promise<void> {
  await expect(page.locator('.sidebar-menu').first()).toBeAttached();
  await page.locator('#sidebar').hover();
  await page.locator('input#search-bar-desktop').fill(title);
  await page.getByRole('option').getByText(title, { exact: true }).first().click();
  // The sidebar covers the screen while the pointer is on it.
  await page.mouse.move(800, 0);
  await expect(page.getByRole('heading', { level: 1 })).toContainText(title);
}

/** Clicks a button, and answers its question with Yes. */
export async function confirm(page: Page, name: string): Promise<void> {
  await button(page, name).click();
  await button(page.getByRole('dialog'), 'Yes').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}
