import type { Page } from '@playwright/test';

/** Keeps some requests back until the returned function is called; its `count` tells how many wait. */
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

/**
 * Answers the reads of an entity in place of the stand-in, with a value or with what a function makes of the query.
 * The list that it returns fills with the decoded queries.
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

/** Changes the value of the stand-in's answers from an address. */
export async function rewrite<T>(page: Page, url: string | RegExp, change: (value: T) => unknown): Promise<void> {
  await page.route(url, async (route) => {
    const answer = await (await route.fetch()).json();
    await route.fulfill({ json: { ...answer, value: change(answer.value) } });
  });
}
