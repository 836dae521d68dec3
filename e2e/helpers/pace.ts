import type { Locator, Page } from '@playwright/test';

const ACTIONS = 'blur check clear click dblclick fill press pressSequentially selectOption setInputFiles tap uncheck';

let locatorsPaced = false;

/**
 * Makes each click and entry come back only when the page has drawn what follows from it at once. No user is quicker than
 * that, but a test now and then is: it would click the row that is about to move, or read the alert that is about to go.
 */
export function keepPace(page: Page): void {
  waitAfter(page.keyboard, 'press type', () => page);
  if (locatorsPaced) return;
  locatorsPaced = true;
  waitAfter(Object.getPrototypeOf(page.locator('body')), ACTIONS, (locator: Locator) => locator.page());
}

function waitAfter<T>(methods: any, actions: string, pageOf: (actor: T) => Page): void {
  for (const action of actions.split(' ')) {
    const act = methods[action];
    methods[action] = async function (this: T, ...given: unknown[]) {
      const result = await act.apply(this, given);
      await pageOf(this)
        // Angular has set a timer for its drawing, and timers run in turn.
        .evaluate(() => new Promise((done) => setTimeout(done)))
        // The action may have left or closed the page.
        .catch(() => undefined);
      return result;
    };
  }
}
