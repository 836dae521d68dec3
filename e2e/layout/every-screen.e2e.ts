import type { Page } from '@playwright/test';
import { areas } from '../../stand-in/areas';
import { menuEntries } from '../../stand-in/engine/menu';
import { expect, test } from '../helpers/portal';

/** Such as APP.SEARCH: what the portal shows when it has no text for a key. */
const rawKey = /\b[A-Z][A-Z_]+(\.[A-Z][A-Z0-9_]+)+\b/g;

/** What is read or read aloud. */
const wordsOf = (page: Page) =>
  page.evaluate(() => {
    const valuesOf = (name: string, among = '') =>
      [...document.querySelectorAll(`${among}[${name}]`)].map((element) => element.getAttribute(name));
    const hints = [
      valuesOf('aria-label'),
      valuesOf('title'),
      valuesOf('alt'),
      valuesOf('placeholder', ':is(input, textarea)'),
    ];
    return [document.body.innerText, ...hints.flat()].join('\n');
  });

for (const { folder, title, route, roles, parameters, hidden } of menuEntries(Object.values(areas))) {
  if (hidden) continue;

  test(`${folder}/${title} opens`, async ({ portal, page }) => {
    await portal.signIn(roles?.[0] ?? 'customer');
    await portal.open(parameters ? `${route}?${new URLSearchParams(parameters)}` : route);
    await expect(page.locator('#pagetitle')).toHaveText(/\S/);
    await page.waitForLoadState('networkidle');
    await expect.poll(() => portal.backend.requests.filter(({ status }) => !status)).toEqual([]);

    // A guard that turns the visitor away leads to a page with a title too.
    expect(page.url()).toContain(route);
    expect(portal.backend.requests.filter(({ refused }) => refused).map(({ path }) => path)).toEqual([]);
    expect((await wordsOf(page)).match(rawKey)).toBeNull();
  });
}
