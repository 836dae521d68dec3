/*
 * Times the opening of a long select against three frames of the same screen, so that the goal
 * doesn't depend on the refresh rate. All 15 rounds use one page, so each call of open has to
 * leave the list closed for the next one.
 */
import type { Page } from '@playwright/test';
import { median, type Comparison, type Tools } from './tools';

export const name = 'Searchable select with 5,000 entries, compared with three frames of the screen';

export async function measure({ gallery, fresh }: Tools): Promise<Comparison[]> {
  const rounds = await fresh(async (page) => {
    await page.goto(`${gallery.url}/#/gallery/select`);
    await page.locator('#person').waitFor();
    const all = [];
    for (let round = 0; round < 15; round++) all.push(await open(page));
    return all;
  });
  return [
    {
      what: 'from the click to the list',
      unit: 'ms',
      portal: median(rounds.map(({ list }) => list)),
      other: median(rounds.map(({ frames }) => frames)),
      goal: { ratio: 1 },
    },
  ];
}

const open = (page: Page) =>
  page.evaluate(async () => {
    const field = document.querySelector('#person')!;
    // Four callbacks enclose three frames. At 60 Hz, that is about 50 ms between the first and the
    // last.
    const before = await new Promise<number>(requestAnimationFrame);
    await new Promise<number>(requestAnimationFrame);
    await new Promise<number>(requestAnimationFrame);
    const start = await new Promise<number>(requestAnimationFrame);
    // Both times are the time stamps of frames, so the result is a number of whole frames. A list
    // found after one frame and visible after another gives two, or about 33 ms at 60 Hz.
    field.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    let now = start;
    while (!document.querySelector('.ng-dropdown-panel .ng-option'))
      now = await new Promise<number>(requestAnimationFrame);
    // The list exists now. It takes one more frame until it is visible.
    now = await new Promise<number>(requestAnimationFrame);
    // If the list stayed open, the next round would find its entries at once and measure too
    // little.
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
    await new Promise<number>(requestAnimationFrame);
    return { list: now - start, frames: start - before };
  });
