import type { Page } from '@playwright/test';
import { expect, phone, test } from '../helpers/portal';
import type { Language } from '../helpers/session';
import { settled } from '../helpers/waiting';
import { menu, userOf, visits } from './visits';

/** SCREENSHOTS=en_US saves a picture of each screen in a desktop's window; with another language, in a phone's window. */
const photographed = process.env['SCREENSHOTS'] as Language | undefined;
if (photographed && photographed !== 'en_US') test.use({ ...phone, language: photographed });

/**
 * Texts that a user must never see: the key of a text, such as APP.SEARCH, or a value such as "undefined". "null" is allowed
 * before "values", because one text speaks of "null values".
 */
const slip =
  /\b[A-Z][A-Z_]+(\.[A-Z][A-Z0-9_]+)+\b|\b(undefined|NaN|null(?! values)|Infinity|Invalid Date)\b|\[object |\{\{/g;

/** All texts of the page, including those that only appear as a hint or that a screen reader reads aloud. */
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

/**
 * Removes all but the first 12 rows of each table, because checking a thousand rows for barriers takes minutes. They are all
 * built in the same way.
 */
const keepFirstRows = (page: Page) =>
  page.evaluate(() => document.querySelectorAll('tes-table tbody tr:nth-child(n + 13)').forEach((row) => row.remove()));

/** Style for pictures of a whole page. Without it, cards outside the window stay blank. */
const ALL_CARDS = ':root { --cards-visibility: visible }';

const widthOf = (page: Page) => page.evaluate(() => document.documentElement.scrollWidth);

test('every entry of the menu has a visit', () => {
  const unvisited = menu.filter(({ route }) => !visits.some((visit) => visit.route === route));
  expect(unvisited.map(({ folder, title }) => `${folder}: ${title}`)).toEqual([]);
});

for (const visit of visits) {
  const { name, route, fill, shows } = visit;
  test(`${name} shows its content, without slips or barriers`, async ({ portal, page }) => {
    // While a page is idle, the portal loads other screens in advance. That takes a fifth of the time, so no page gets idle
    // here.
    await page.addInitScript(() => void (window.requestIdleCallback = () => 0));
    const user = userOf(visit);
    if (user) await portal.signIn(user);
    await portal.open(route);
    await expect(page.getByRole('heading').first()).toBeVisible();
    await settled(portal);
    // A user without the right to this screen is led to another one, which has a heading too.
    expect(page.url(), "the user's menu has an entry for this address").toContain(route.split('?')[0]);

    await fill?.(page, portal);
    await expect(page.locator(shows).filter({ visible: true }).first()).toBeVisible();
    await settled(portal);
    expect.soft((await wordsOf(page)).match(slip)).toBeNull();
    await keepFirstRows(page);
    const { width } = page.viewportSize()!;
    if (photographed) {
      // Elements that stick to the edge of the window would otherwise appear in the middle of the picture.
      await page.evaluate(() => scrollTo(0, 0));
      await page.screenshot({
        path: `screenshots/${name}-${width}.png`,
        fullPage: true,
        animations: 'disabled',
        style: ALL_CARDS,
      });
    }

    expect.soft(portal.backend.requests.filter(({ refused }) => refused).map(({ path }) => path)).toEqual([]);
    expect.soft(await portal.barriers()).toEqual([]);
    expect.soft(await widthOf(page)).toBeLessThanOrEqual(width);
    await page.setViewportSize(phone.viewport);
    await expect.poll(() => widthOf(page)).toBeLessThanOrEqual(phone.viewport.width);
  });
}
