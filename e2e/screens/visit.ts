import type { Page } from '@playwright/test';
import type { Portal } from '../helpers/portal';

/** Describes how to open one screen and bring up its content, so that every-screen.e2e.ts can check it. */
export interface Visit {
  /** The name of the test and of the screenshot. */
  name: string;
  /** The route of the screen, including its query parameters. */
  route: string;
  /**
   * The role or login to sign in with. By default it is the first role that finds this screen in its menu. With `null`, nobody
   * signs in.
   */
  who?: Parameters<Portal['signIn']>[0] | null;
  /** Brings up the content, for example by a search, or by opening a row. It has to work in every language and window size. */
  fill?(page: Page, portal: Portal): Promise<void>;
  /** A selector for the content that the visit is about. The test fails if it isn't visible in the end. */
  shows: string;
}
