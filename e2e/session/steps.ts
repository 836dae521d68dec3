/*
 * Holds the locators and steps that session tests share: signing in and out, entering from another
 * system, and reading what the browser has stored. enter and leave return once the key or button
 * is pressed, so a caller must wait for the outcome itself, for example with opened.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, type Portal } from '../helpers/portal';
import { openSession } from '../helpers/session';
import { button } from '../helpers/steps';

export const user = (page: Page) => button(page.getByRole('navigation', { name: 'Tools' }), 'User');
export const form = (page: Page) => page.locator('[name=username]');
/**
 * The whole hash must match, so an address with further parameters after the route doesn't count
 * as opened.
 */
export const opened = (page: Page, route: string = ADDRESS.home) =>
  expect(page).toHaveURL((url) => url.hash === `#${route}`);
/**
 * If both storages hold the same key, the value of sessionStorage wins, as it is spread last.
 */
export const stored = (page: Page): Promise<Record<string, string>> =>
  page.evaluate(() => ({ ...localStorage, ...sessionStorage }));

export async function enter(page: Page, login: string) {
  await form(page).fill(login);
  await page.locator('[name=password]').fill(`${login}-2024`);
  await page.keyboard.press('Enter');
}

export async function leave(page: Page) {
  await user(page).click();
  await button(page, 'Log Out').click();
}

/** The address with which another system opens a screen for one of its users. */
export function entryOf(token: string, screen: string = ADDRESS.home) {
  const url = screen.replace('/app/', '');
  const parts = `Token=${token}&RoleID=1000067&URL=${url}&SourceApplication=Desk&TokenType=Bearer&ShowTitle=1`;
  // Base64 can contain +, / and =, which have a meaning of their own in an address, so the text is
  // escaped once more.
  return `/login?Transaction=${encodeURIComponent(Buffer.from(parts).toString('base64'))}`;
}

export const tokenOf = async (portal: Portal, login: string) =>
  (await openSession(portal.backend, login, 'en_US')).local['access_token'];

/** Approves the first activity below the bell, and closes the dialog without waiting for the answer. */
export async function approveInBell(page: Page) {
  await page.locator('#notifications-dropdown-toggle').click();
  await page.getByRole('button', { name: 'Workflow (' }).click();
  await button(page, 'Process').first().click();
  const dialog = page.getByRole('dialog');
  await button(dialog, 'Approve').click();
  await dialog.locator('.btn-close').click();
  await expect(dialog).toHaveCount(0);
}
