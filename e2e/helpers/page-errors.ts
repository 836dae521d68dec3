import type { BrowserContext } from '@playwright/test';

/** Collects errors that a page reports only in the browser's console, so that they make the test fail. */
export class PageErrors {
  private readonly errors: string[] = [];
  private readonly expected: RegExp[] = [];

  constructor(context: BrowserContext) {
    context.on('weberror', (failure) => this.errors.push(failure.error().stack ?? String(failure.error())));
    context.on('console', (message) => {
      if (message.type() === 'error') this.errors.push(`${message.text()} (${message.location().url})`);
    });
  }

  expect(pattern: RegExp): void {
    this.expected.push(pattern);
  }

  verify(): void {
    const unexpected = this.errors.filter((error) => !this.expected.some((pattern) => pattern.test(error)));
    if (unexpected.length) throw new Error(`The page reported errors:\n${unexpected.join('\n')}`);
  }
}
