import { afterNextRender, computed, signal, Signal } from '@angular/core';

/** More rows than the highest window can show. */
const FIRST_ROWS = 100;

/**
 * How many rows of a table are drawn with their cells. A new table first draws only those that can be in view, so that the user
 * doesn't wait for thousands of others; these follow as soon as the first are painted.
 */
export function filledRows(count: () => number, atOnce: () => boolean): Signal<number> {
  const whole = signal(false);
  afterNextRender(() => {
    if (atOnce() || count() <= FIRST_ROWS) whole.set(true);
    else requestAnimationFrame(() => setTimeout(() => whole.set(true)));
  });
  return computed(() => (whole() || atOnce() ? Infinity : FIRST_ROWS));
}
