import type { Locator, Page } from '@playwright/test';

const ACTIONS = 'blur check clear click dblclick fill press pressSequentially selectOption setInputFiles tap uncheck';

let locatorsPaced = false;

/**
 * Makes each click and each key press return only when the page has drawn its immediate effect. No user acts faster than that,
 * but a test sometimes does: it would click a row that is about to move, or read an alert that is about to disappear.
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
        // Angular draws in a timer that it has already set. Timers run in order, so this one runs after the drawing.
        .evaluate(() => new Promise((done) => setTimeout(done)))
        // If the action has left or closed the page, there is nothing to wait for.
        .catch(() => undefined);
      return result;
    };
  }
}
