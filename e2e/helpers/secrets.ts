import type { Page } from '@playwright/test';
import type { StandIn } from '../../stand-in/server';
import { expect, test as base } from './portal';

/**
 * A `test` that also fails when a password, a token or the client's secret turns up in the console, in the web analytics or in
 * the browser's storage.
 */
export const test = base.extend<{ secrets: Secrets }>({
  secrets: [
    async ({ page, portal }, use) => {
      const secrets = await Secrets.watch(page, portal.backend);
      await use(secrets);
      await secrets.verify();
    },
    { auto: true },
  ],
});

/** The only keys of the browser's storage that may hold tokens. */
const tokenKeys = ['access_token', 'refresh_token'];

class Secrets {
  private readonly written: string[] = [];

  private constructor(
    private readonly page: Page,
    private readonly backend: StandIn,
  ) {}

  static async watch(page: Page, backend: StandIn): Promise<Secrets> {
    const secrets = new Secrets(page, backend);
    page.on('console', async (message) => {
      const values = await Promise.all(message.args().map((value) => value.evaluate(describe).catch(() => '')));
      secrets.written.push(message.text(), ...values);
    });
    await page.exposeFunction('countedByAnalytics', (text: string) => secrets.written.push(text));
    await page.addInitScript(() => {
      const tell = (text: string) => (window as any).countedByAnalytics(text);
      (window as any).webAnalytics = { start: tell, pageView: tell };
    });
    return secrets;
  }

  /** The addresses that the portal has reported to the web analytics. */
  pageViews(): string[] {
    return this.written.filter((text) => text.startsWith('/'));
  }

  async verify(): Promise<void> {
    const stored = await this.page.evaluate(
      (keys) =>
        [localStorage, sessionStorage]
          .flatMap((store) => Object.entries({ ...store }))
          .filter(([key]) => !keys.includes(key))
          .map((entry) => entry.join('=')),
      tokenKeys,
    );
    const places = [...this.written, ...stored].join('\n');
    for (const secret of this.secrets()) expect(places).not.toContain(secret);
  }

  /** All secrets that the portal has sent: when signing in, in `Authorization` headers, and as new passwords. */
  private secrets(): Set<string> {
    const values = this.backend.requests.flatMap(({ query, headers, body }) => [
      query['password'],
      query['client_secret'],
      query['refresh_token'],
      ...(query['token'] ?? '').split(','),
      headers['authorization']?.replace('Bearer ', ''),
      body?.['New_Password'],
    ]);
    return new Set(values.filter((value): value is string => !!value && value !== 'null'));
  }
}

/** A logged value as text. An error's stack is added, because the console shows it too but JSON leaves it out. */
function describe(value: unknown): string {
  return `${value} ${JSON.stringify(value)} ${value instanceof Error ? value.stack : ''}`;
}
