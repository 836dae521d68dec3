import { expect, type Page } from '@playwright/test';

declare global {
  interface Window {
    calls: { sent: number; ended: number };
  }
}

/** Runs in every page of a test: the backend learns of a call only some time after it was sent. */
export function countCalls(): void {
  window.calls = { sent: 0, ended: 0 };
  const { send } = XMLHttpRequest.prototype;
  XMLHttpRequest.prototype.send = function (body) {
    window.calls.sent++;
    this.addEventListener('loadend', () => window.calls.ended++);
    send.call(this, body);
  };
}

/** Waits until what the last step has changed is drawn. */
export const drawn = (page: Page) =>
  page.evaluate(() => new Promise<unknown>((done) => requestAnimationFrame(() => requestAnimationFrame(done))));

/** Waits until all that was asked for has come and is drawn. */
export async function settled({ page }: { page: Page }): Promise<void> {
  await expect(async () => {
    const ended = await page.evaluate(() => window.calls.ended);
    await drawn(page);
    expect(await page.locator('tes-loading:visible').count(), 'loading signs').toBe(0);
    expect(await page.evaluate(() => window.calls.sent), 'calls sent').toBe(ended);
  }).toPass({ intervals: [50, 100], timeout: 60_000 });
}
