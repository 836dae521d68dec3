import { afterRenderEffect, computed, signal, Signal } from '@angular/core';

/** More than the highest window shows. */
const FIRST_ROWS = 100;
const ROWS_PER_STEP = 300;

/**
 * How many rows of a new table have their cells. The first ones show without waiting for thousands of cells that are out of
 * view; those follow in the next frames. From then on every row has its cells, wherever it moves.
 */
export function filledRows(count: () => number, atOnce: () => boolean): Signal<number> {
  const reached = signal(FIRST_ROWS);
  const filled = computed(() => (atOnce() ? Infinity : reached()));
  afterRenderEffect((onCleanup) => {
    if (filled() >= count()) return reached.set(Infinity);
    let painted: ReturnType<typeof setTimeout> | undefined;
    const frame = requestAnimationFrame(() => {
      painted = setTimeout(() => reached.update((rows) => rows + ROWS_PER_STEP));
    });
    onCleanup(() => {
      cancelAnimationFrame(frame);
      clearTimeout(painted);
    });
  });
  return filled;
}
