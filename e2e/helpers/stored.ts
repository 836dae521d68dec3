import type { Page } from '@playwright/test';
import type { Disturbance } from '../../stand-in/server';
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, type Portal, test } from './portal';
import { settled } from './waiting';

/** Asks the firm's backend beside the screen, as the same user. */
export async function ask(page: Page, entity: string, { filter = '', body }: { filter?: string; body?: object } = {}) {
  const [origin, token, role] = await page.evaluate(() => [
    location.origin,
    localStorage.getItem('access_token')!,
    localStorage.getItem('roleID')!,
  ]);
  const answered = await fetch(
    `${origin}/api/odata/zv/v1/${entity}?${filter && `$filter=${encodeURIComponent(filter)}`}`,
    {
      method: body ? 'POST' : 'GET',
      headers: { Authorization: `Bearer ${token}`, RoleID: role, Language: 'en_US' },
      body: JSON.stringify(body),
    },
  );
  return (await answered.json()).value;
}

/** A step of the user whose outcome has to be told as it is. */
export interface Step {
  /** The entity that takes it. */
  entity: string;
  method?: 'GET' | 'POST' | 'PUT';
  /** Signs in and opens the screen up to the step. */
  open: () => Promise<void>;
  act: () => Promise<void>;
  isStored: () => Promise<boolean>;
  /** Whether the screen says that it is done; it may still be about to. */
  saysDone: () => Promise<boolean>;
}

const outcomes: Record<string, Omit<Disturbance, 'entity'>> = {
  accepted: {},
  refused: { errors: 'Not today.' },
  'cut before it was stored': { cut: 'at once' },
  'cut after it was stored': { cut: 'before the answer' },
  'left in between': { slow: 300 },
};

/** Takes a step with each outcome, and compares what the screen then says with what the backend holds. */
export async function walkOutcomes(
  portal: Portal,
  { entity, method = 'POST', open, act, isStored, saysDone }: Step,
): Promise<void> {
  test.slow();
  const { page, backend } = portal;
  const carriedOut = () =>
    backend.requests.filter((each) => each.entity === entity && each.method === method && each.status && !each.refused);
  for (const [outcome, disturbance] of Object.entries(outcomes)) {
    backend.reset();
    await open();
    portal.disturb({ entity, method, times: 1, ...disturbance });
    await act();
    if (outcome === 'left in between') {
      await portal.open(ADDRESS.help);
      await expect.poll(() => carriedOut().length, outcome).toBe(1);
      await open();
    }
    await settled(portal);
    const held = await isStored();
    // Before the screen is asked, which may take the user's way back, and the message with it.
    if (!held) await expect(page.getByRole('alert').first(), outcome).toBeVisible();
    await expect.poll(saysDone, `${outcome}; stored: ${held}`).toBe(held);
    if (held) continue;
    await act();
    await expect.poll(saysDone, `${outcome}, and taken again`).toBe(true);
    expect([await isStored(), carriedOut().length], outcome).toEqual([true, 1]);
  }
}
