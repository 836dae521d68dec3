/*
 * Compares two request forms by the time from the choice of their type until a field of the form
 * exists, while the backend is slow. The slowness is a state of the backend that all measurements
 * share. So open switches it on after its preparations and off at its end, and the calls have to
 * run one after the other.
 */
import type { Page } from '@playwright/test';
import { ADDRESS } from '../src/app/core/addresses';
import { requestTypes } from '../stand-in/areas/requests/catalogue';
import type { StandIn } from '../stand-in/server';
import { median, signIn, type Comparison, type Tools } from './tools';

export const name =
  'The movement form with its twelve lists, compared with the supplier form with two, while every answer is 300 ms late';

const rounds = 3;

export async function measure({ portal, fresh }: Tools): Promise<Comparison[]> {
  const movement: number[] = [];
  const supplier: number[] = [];
  for (let round = 0; round < rounds; round++) {
    movement.push(await fresh((page) => open(page, portal, 'ZVX_EmployeeMoviment')));
    supplier.push(await fresh((page) => open(page, portal, 'ZVX_ThirdPartyService')));
  }
  return [
    {
      what: 'from the choice of the type to the usable form',
      unit: 'ms',
      portal: median(movement),
      other: median(supplier),
      goal: { ratio: 4 },
    },
  ];
}

async function open(page: Page, standIn: StandIn, table: string): Promise<number> {
  const { id, group } = requestTypes.find((type) => type.table === table)!;
  await signIn(page, standIn, 'manager');
  await page.goto(`${standIn.url}/#${ADDRESS.requestCreate}`);
  await page.locator('#group-select').selectOption(String(group.id));
  await page.locator('#type-select:enabled').waitFor();
  // Comes after the sign-in and the choice of the group, which needn't be slow.
  standIn.disturb({ slow: 300 });
  // This promise must not be awaited yet, because it resolves only with the choice made below. The
  // listener captures at the document, so it notes the time before the handlers of the select
  // itself run.
  const start = page.evaluate(
    () =>
      new Promise<number>((resolve) =>
        document.addEventListener('change', () => resolve(performance.now()), { capture: true }),
      ),
  );
  // Gives the page's time at the first check that finds the field, on the same clock as the start.
  const shown = page.waitForFunction(() => document.querySelector('input#org') && performance.now());
  await page.locator('#type-select').selectOption(String(id));
  const time = Number(await (await shown).jsonValue()) - (await start);
  standIn.calm();
  return time;
}
