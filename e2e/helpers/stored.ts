import type { Page } from '@playwright/test';
import type { Disturbance } from '../../stand-in/server';
import { ADDRESS } from '../../src/app/core/addresses';
import { expect, type Portal, test } from './portal';
import { settled } from './waiting';

/** Sends a request straight to the firm's backend, not through the screen, but as the same user. With a `body` it is a POST. */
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

/** Something that a user saves or sends. Whether it succeeds or not, the screen has to say so truthfully. */
export interface Step {
  /** The entity to which the request is sent. */
  entity: string;
  method?: 'GET' | 'POST' | 'PUT';
  /** Signs in, opens the screen and fills it in, so that only `act` is left to do. */
  open: () => Promise<void>;
  act: () => Promise<void>;
  isStored: () => Promise<boolean>;
  /**
   * Whether the screen says that the step has succeeded. It is called again for a while, as the message may still be coming.
   */
  saysDone: () => Promise<boolean>;
}

const outcomes: Record<string, Omit<Disturbance, 'entity'>> = {
  accepted: {},
  refused: { errors: 'Not today.' },
  'cut before it was stored': { cut: 'at once' },
  'cut after it was stored': { cut: 'before the answer' },
  'left in between': { slow: 300 },
};

/**
 * Tries a step with each of these outcomes, and checks that what the screen says matches what the backend has stored. If the
 * step wasn't stored, it is repeated and has to succeed.
 */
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
    // This comes before `saysDone`, which may leave the screen to find out, and the alert would disappear.
    if (!held) await expect(page.getByRole('alert').first(), outcome).toBeVisible();
    await expect.poll(saysDone, `${outcome}; stored: ${held}`).toBe(held);
    if (held) continue;
    await act();
    await expect.poll(saysDone, `${outcome}, and taken again`).toBe(true);
    expect([await isStored(), carriedOut().length], outcome).toEqual([true, 1]);
  }
}
