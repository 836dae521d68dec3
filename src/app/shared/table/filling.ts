import { afterNextRender, computed, signal, Signal } from '@angular/core';

/** More than the highest window shows. */
const FIRST_ROWS = 100;

/**
 * How many rows of a table have their cells. In a new table the first ones show without waiting for thousands of cells that
 * are out of view; those follow as soon as it is painted.
 */
export function filledRows(count: () => number, atOnce: () => boolean): Signal<number> {
  const whole = signal(false);
  afterNextRender(() => {
    if (atOnce() || count() <= FIRST_ROWS) whole.set(true);
    else requestAnimationFrame(() => setTimeout(() => whole.set(true)));
  });
  return computed(() => (whole() || atOnce() ? Infinity : FIRST_ROWS));
}
