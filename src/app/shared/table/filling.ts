import { afterRenderEffect, linkedSignal, Signal } from '@angular/core';

/** More than the highest window shows. */
const FIRST_ROWS = 100;
const ROWS_PER_STEP = 300;

/**
 * How many of a table's rows have their cells. The first ones show without waiting for thousands of cells that are out of
 * view; those follow in the next frames. The number never falls, so rows that were filled stay so.
 */
export function filledRows(count: () => number, atOnce: () => boolean): Signal<number> {
  const filled = linkedSignal<number, number>({
    source: () => (atOnce() ? Math.max(count(), FIRST_ROWS) : FIRST_ROWS),
    computation: (least, before) => Math.max(least, before?.value ?? 0),
  });
  afterRenderEffect((onCleanup) => {
    if (filled() >= count()) return;
    let painted: ReturnType<typeof setTimeout> | undefined;
    const frame = requestAnimationFrame(() => {
      painted = setTimeout(() => filled.update((rows) => rows + ROWS_PER_STEP));
    });
    onCleanup(() => {
      cancelAnimationFrame(frame);
      clearTimeout(painted);
    });
  });
  return filled;
}
