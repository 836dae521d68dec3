import type { Page } from '@playwright/test';
import type { StandIn } from '../../stand-in/server';
import { expect, test as base } from './portal';

/** Tests that also look whether a password, a token or the client's secret has turned up where it must not. */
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

/** Where the tokens of a session belong. */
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

  /** The addresses that analytics was told. */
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

  /** All that was sent in grants, as bearer and as a new password. */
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

/** An object as the browser's console shows it, with what JSON leaves out. */
function describe(value: unknown): string {
  return `${value} ${JSON.stringify(value)} ${value instanceof Error ? value.stack : ''}`;
}
