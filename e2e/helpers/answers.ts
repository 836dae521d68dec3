import type { Page } from '@playwright/test';

/** Holds back all requests to an address until the returned function is called. Its `count` tells how many have come. */
export async function hold(page: Page, url: string | RegExp) {
  let open!: () => void;
  const opened = new Promise<void>((resolve) => (open = resolve));
  const release = Object.assign(() => open(), { count: 0 });
  await page.route(url, (route) => {
    release.count++;
    return opened.then(() => route.fallback());
  });
  return release;
}

/** Holds back the reading of files that are chosen from now on, like a slow device, until the returned function is called. */
export async function holdReading(page: Page): Promise<() => Promise<void>> {
  await page.evaluate(() => {
    const read = FileReader.prototype.readAsDataURL;
    FileReader.prototype.readAsDataURL = function (file) {
      addEventListener('release', () => read.call(this, file), { once: true });
    };
  });
  return () => page.evaluate(() => void dispatchEvent(new Event('release')));
}

/**
 * Answers the requests that read an entity, instead of the stand-in backend: with a fixed value, or with what a function
 * returns for the query. Returns a list to which the decoded query of each request is added.
 */
export async function answerWith(page: Page, entity: string, value: unknown[] | ((query: string) => unknown)) {
  const queries: string[] = [];
  await page.route(`**/v1/${entity}?*`, (route) => {
    const query = decodeURIComponent(route.request().url().split('?')[1]);
    queries.push(query);
    return route.fulfill({ json: { value: typeof value === 'function' ? value(query) : value } });
  });
  return queries;
}

export const filterIn = (query: string) => /\$filter=(.*?)(&\$|$)/.exec(query)?.[1] ?? '';

/** Changes the `value` in the stand-in backend's answers to requests for this address. */
export async function rewrite<T>(page: Page, url: string | RegExp, change: (value: T) => unknown): Promise<void> {
  await page.route(url, async (route) => {
    const answer = await (await route.fetch()).json();
    await route.fulfill({ json: { ...answer, value: change(answer.value) } });
  });
}
