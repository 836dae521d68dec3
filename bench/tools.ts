import type { Browser, Page } from '@playwright/test';
import { openSession } from '../e2e/helpers/session';
import type { RoleName } from '../stand-in/firm';
import type { StandIn } from '../stand-in/server';

/**
 * A figure is a file in this folder that exports `name` and `measure`. Seconds differ from machine to machine,
 * so each value comes with another one from the same run, and their ratio is what counts.
 */
export interface Figure {
  name: string;
  measure(tools: Tools): Promise<Comparison[]>;
}

export interface Comparison {
  what: string;
  unit: string;
  portal: number;
  /** The value of what the portal is compared with. */
  other: number;
}

export interface Tools {
  /** The built portal with its backend. */
  portal: StandIn;
  /** The build with the gallery of widgets. */
  gallery: StandIn;
  /** An Angular page that holds nothing but a password field. */
  empty: StandIn;
  browser: Browser;
  /** Runs the work in a window with nothing cached. */
  fresh<T>(work: (page: Page) => Promise<T>): Promise<T>;
}

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];

export async function signIn(page: Page, standIn: StandIn, role: RoleName): Promise<void> {
  const stored = await openSession(standIn, role, 'en_US');
  await page.goto(`${standIn.url}/environment.json`);
  await page.evaluate(({ local, session }) => {
    Object.assign(localStorage, local);
    Object.assign(sessionStorage, session);
  }, stored);
}
