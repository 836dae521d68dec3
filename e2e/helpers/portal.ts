import AxeBuilder from '@axe-core/playwright';
import { test as base, type BrowserContext, expect, type Page } from '@playwright/test';
import { fileURLToPath } from 'node:url';
import type { RoleName } from '../../stand-in/firm';
import { startStandIn, type Disturbance, type LoggedRequest, type StandIn } from '../../stand-in/server';
import { clockAhead, shiftClock } from '../../tools/today';
import { lag, lagBehind } from './lag';
import { keepPace } from './pace';
import { PageErrors } from './page-errors';
import { openSession, type Language } from './session';
import { countCalls } from './waiting';

export { expect };

interface Options {
  /** Language of the portal and of the browser: `test.use({ language: 'pt_BR' })`. */
  language: Language;
}

interface WorkerOptions {
  /** Opens the build with the gallery of widgets instead of the portal: `test.use({ gallery: true })` at the top of a file. */
  gallery: boolean;
  standIn: StandIn;
}

/** A phone's window: `test.use(phone)`. */
export const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/**
 * A tablet's browser: `test.use(tablet)`. Lists then request 100 rows a page instead of 1000, which makes their tests faster.
 */
export const tablet = { userAgent: 'Mozilla/5.0 (iPad; CPU OS 17_0 like Mac OS X) Mobile/15E148' };

export const test = base.extend<Options & { portal: Portal }, WorkerOptions>({
  language: ['en_US', { option: true }],
  gallery: [false, { option: true, scope: 'worker' }],
  standIn: [
    async ({ gallery }, use) => {
      const standIn = await startStandIn({ dist: folder(gallery ? '.angular/gallery' : 'dist') });
      await use(standIn);
      await standIn.close();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ standIn }, use) => use(standIn.url),
  locale: ({ language }, use) => use(language.replace('_', '-')),
  // The gallery reads its language from the storage. For the portal none is stored, so that it determines the language itself.
  storageState: ({ standIn, gallery, language }, use) => {
    const localStorage = gallery ? [{ name: 'language', value: language }] : [];
    return use({ cookies: [], origins: [{ origin: standIn.url, localStorage }] });
  },
  portal: async ({ page, context, standIn, language }, use) => {
    standIn.reset();
    if (clockAhead) await context.addInitScript(shiftClock, clockAhead);
    if (lag) await context.addInitScript(lagBehind, lag);
    await context.addInitScript(countCalls);
    keepPace(page);
    const errors = new PageErrors(context);
    const portal = new Portal(page, standIn, language, errors);
    await use(portal);
    // A window that stays open goes on asking the backend, which by then belongs to the next test.
    await Promise.all(portal.others.map((other) => other.close()));
    errors.verify();
    // The page may still be loading when the test ends. A `page.route` that is interrupted by that must not make it fail.
    if (!page.isClosed()) await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
});

/** What a test does with the portal and its backend. Each test starts with the same sample data. */
export class Portal {
  /** The browser windows of others who have worked at the same time. */
  readonly others: BrowserContext[] = [];
  private readonly looked = new Set<LoggedRequest>();

  constructor(
    readonly page: Page,
    readonly backend: StandIn,
    readonly language: Language,
    private readonly errors: PageErrors,
  ) {}

  /**
   * Signs in without the sign-in screen, either by a login or by a role. For a role it chooses a sample user who has it. No
   * screen is shown until `open` is called.
   */
  async signIn(who: RoleName | 'carla' | 'nuno' | 'helena' | 'tiago' | 'renata' | 'omar'): Promise<void> {
    const stored = await openSession(this.backend, who, this.language);
    // The browser lets only a page of the portal's own address write the portal's storage.
    await this.page.goto(`${this.backend.url}/blank`);
    await this.page.evaluate(({ local, session }) => {
      Object.assign(localStorage, local);
      Object.assign(sessionStorage, session);
    }, stored);
    this.requests();
  }

  /** Opens a route such as "/app/6e1962e3-…" by its address. */
  async open(route: string): Promise<void> {
    await this.page.goto(`${this.backend.url}/#${route}`);
  }

  /**
   * Returns the requests that the backend has received since the last call, oldest first; with `entity`, only those for that
   * entity.
   */
  requests(entity?: string): LoggedRequest[] {
    const fresh = this.fresh(entity);
    fresh.forEach((request) => this.looked.add(request));
    return fresh;
  }

  /** Waits until the backend has answered a request for this entity that the test hasn't looked at yet, and returns it. */
  async nextRequest(entity: string, method?: 'POST' | 'PUT'): Promise<LoggedRequest> {
    const answered = () => this.fresh(entity).find((each) => each.status && (!method || each.method === method));
    await expect.poll(answered, `a request for ${entity}`).toBeDefined();
    const request = answered()!;
    this.looked.add(request);
    return request;
  }

  private fresh(entity?: string): LoggedRequest[] {
    return this.backend.requests.filter((each) => !this.looked.has(each) && (!entity || each.entity === entity));
  }

  /**
   * Makes the backend answer late, with errors or not at all, until `backend.calm()` is called. One failed search:
   * `portal.disturb({ entity: 'Supports', status: 500, times: 1 })`.
   */
  disturb(disturbance: Disturbance): void {
    // The browser reports every failed request as an error, and here that is intended.
    this.errors.expect(/^Failed to load resource/);
    this.backend.disturb(disturbance);
  }

  /** Lets the test pass although the page reports errors that match this pattern. */
  expectError(pattern: RegExp): void {
    this.errors.expect(pattern);
  }

  /**
   * Saves pictures of the whole page, as wide as a desktop's window and as a phone's: screenshots/NAME-1280.png and
   * NAME-390.png.
   */
  async screenshot(name: string): Promise<void> {
    const before = this.page.viewportSize()!;
    for (const size of [{ width: 1280, height: 800 }, phone.viewport]) {
      await this.page.setViewportSize(size);
      // The portal adapts to a new width only when resizing has stopped.
      await this.page.waitForTimeout(300);
      const path = folder(`screenshots/${name}-${size.width}.png`);
      await this.page.screenshot({ path, fullPage: true, animations: 'disabled' });
    }
    await this.page.setViewportSize(before);
  }

  /**
   * Checks whether people with impairments can use the page (WCAG 2.1 AA). Returns a line for each fault; empty when all is
   * well.
   */
  async barriers(within = 'body'): Promise<string[]> {
    const rules = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'];
    // What is just fading in or out, such as a dialog, has too little contrast.
    await this.page.evaluate(() => {
      const fading = document
        .getAnimations()
        .filter(({ playState, effect }) => playState === 'running' && effect?.getComputedTiming().endTime !== Infinity);
      return Promise.allSettled(fading.map(({ finished }) => finished)).then(() => undefined);
    });
    // Both settings save time: the check stays in this page, which has no frames, and passed rules aren't described.
    const axe = new AxeBuilder({ page: this.page }).setLegacyMode().options({ resultTypes: ['violations'] });
    const { violations } = await axe.include(within).withTags(rules).analyze();
    return violations.flatMap(({ help, nodes }) => nodes.map(({ target }) => `${help}: ${target}`));
  }
}

function folder(path: string): string {
  return fileURLToPath(new URL(`../../${path}`, import.meta.url));
}
