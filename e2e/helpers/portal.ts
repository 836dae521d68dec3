import AxeBuilder from '@axe-core/playwright';
import { test as base, expect, type Page } from '@playwright/test';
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
  /** The portal's language and the browser's: `test.use({ language: 'pt_BR' })`. */
  language: Language;
}

interface WorkerOptions {
  /** Takes the build with the gallery of widgets: `test.use({ gallery: true })` at the top of a file. */
  gallery: boolean;
  standIn: StandIn;
}

/** A phone's window: `test.use(phone)`. */
export const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/** On a tablet a page holds 100 rows, not 1000: the same screens, and quick tests. */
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
  // Widgets take the stored language; the portal itself finds one out when none is stored.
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
    await use(new Portal(page, standIn, language, errors));
    errors.verify();
    // The page still loads things when a test is done; a route that is at work then must not fail the test.
    if (!page.isClosed()) await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
});

/** The portal as a test uses it, with a backend that begins each test with the first day's data. */
export class Portal {
  private readonly looked = new Set<LoggedRequest>();

  constructor(
    readonly page: Page,
    readonly backend: StandIn,
    readonly language: Language,
    private readonly errors: PageErrors,
  ) {}

  /**
   * Signs in without the sign-in screen, as the first sample user with that role or as the one with that login.
   * `open` then shows a screen.
   */
  async signIn(who: RoleName | 'carla' | 'nuno' | 'helena' | 'tiago' | 'renata' | 'omar'): Promise<void> {
    const stored = await openSession(this.backend, who, this.language);
    // Storage can be written only from a page of the same address.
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

  /** What the backend was asked for an entity, or at all, since the last look; decoded, oldest first. */
  requests(entity?: string): LoggedRequest[] {
    const fresh = this.fresh(entity);
    fresh.forEach((request) => this.looked.add(request));
    return fresh;
  }

  /** Waits for the next answered request for an entity that wasn't looked at yet. */
  async nextRequest(entity: string): Promise<LoggedRequest> {
    const answered = () => this.fresh(entity).find(({ status }) => status);
    await expect.poll(answered, `a request for ${entity}`).toBeDefined();
    const request = answered()!;
    this.looked.add(request);
    return request;
  }

  private fresh(entity?: string): LoggedRequest[] {
    return this.backend.requests.filter((each) => !this.looked.has(each) && (!entity || each.entity === entity));
  }

  /**
   * Makes the backend slow, failing or odd, until `backend.calm()`:
   * `portal.disturb({ entity: 'Supports', status: 500, times: 1 })`.
   */
  disturb(disturbance: Disturbance): void {
    // The browser itself reports each refused or cut request.
    this.errors.expect(/^Failed to load resource/);
    this.backend.disturb(disturbance);
  }

  /** Lets the test pass though the page reports errors that match. */
  expectError(pattern: RegExp): void {
    this.errors.expect(pattern);
  }

  /** Saves the whole page in the window of a desk and of a phone: screenshots/NAME-1280.png and NAME-390.png. */
  async screenshot(name: string): Promise<void> {
    const before = this.page.viewportSize()!;
    for (const size of [{ width: 1280, height: 800 }, phone.viewport]) {
      await this.page.setViewportSize(size);
      // The portal follows a new width only when the resizing has settled.
      await this.page.waitForTimeout(300);
      const path = folder(`screenshots/${name}-${size.width}.png`);
      await this.page.screenshot({ path, fullPage: true, animations: 'disabled' });
    }
    await this.page.setViewportSize(before);
  }

  /** What keeps people with impairments out (WCAG 2.1 AA), a line each; empty when all is well. */
  async barriers(within = 'body'): Promise<string[]> {
    const rules = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'];
    // It costs less when it stays in the page, which has no frames, and doesn't describe what has passed.
    const axe = new AxeBuilder({ page: this.page }).setLegacyMode().options({ resultTypes: ['violations'] });
    const { violations } = await axe.include(within).withTags(rules).analyze();
    return violations.flatMap(({ help, nodes }) => nodes.map(({ target }) => `${help}: ${target}`));
  }
}

function folder(path: string): string {
  return fileURLToPath(new URL(`../../${path}`, import.meta.url));
}
