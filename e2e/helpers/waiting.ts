import { expect, type Page } from '@playwright/test';

declare global {
  interface Window {
    calls: { sent: number; ended: number };
  }
}

/**
 * Counts the requests that a page sends. It runs inside the page, because the backend hears of a request only after a while.
 */
export function countCalls(): void {
  window.calls = { sent: 0, ended: 0 };
  const { send } = XMLHttpRequest.prototype;
  XMLHttpRequest.prototype.send = function (body) {
    window.calls.sent++;
    this.addEventListener('loadend', () => window.calls.ended++);
    send.call(this, body);
  };
}

/** Waits until the page has drawn what the last step has changed. */
export const drawn = (page: Page) =>
  page.evaluate(() => new Promise<unknown>((done) => requestAnimationFrame(() => requestAnimationFrame(done))));

/** Waits until nothing is loading any more: all requests are answered, and the page has drawn the result. */
export async function settled({ page }: { page: Page }): Promise<void> {
  await expect(async () => {
    const ended = await page.evaluate(() => window.calls.ended);
    await drawn(page);
    expect(await page.locator('tes-loading:visible').count(), 'loading signs').toBe(0);
    expect(await page.evaluate(() => window.calls.sent), 'calls sent').toBe(ended);
  }).toPass({ intervals: [50, 100], timeout: 60_000 });
}
