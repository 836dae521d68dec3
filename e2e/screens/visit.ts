import type { Page } from '@playwright/test';
import type { Portal } from '../helpers/portal';

/** A look at one screen with its rows, charts or form filled. */
export interface Visit {
  /** Names the test and the screenshot. */
  name: string;
  /** With its query, if it has one. */
  route: string;
  /** A role or a login; for an entry of the menu, the first role that has it. `null` stays signed out. */
  who?: Parameters<Portal['signIn']>[0] | null;
  /** The first sensible search, or the way on from the route. It works in every language and window. */
  fill?(page: Page, portal: Portal): Promise<void>;
  /** A selector for what makes the screen worth seeing. */
  shows: string;
}
