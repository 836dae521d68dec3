/*
 * Answers whether rows are ticked and changes that in the signal passed in, comparing rows by
 * object identity.
 */
import { computed, WritableSignal } from '@angular/core';

/** Which rows of a table are ticked, and which can be. */
export class Ticks<R = any> {
  private readonly set = computed(() => new Set(this.ticked()));

  constructor(
    private readonly ticked: WritableSignal<readonly R[]>,
    private readonly rule: true | ((row: R) => boolean),
  ) {}

  offered(row: R): boolean {
    return this.rule === true || this.rule(row);
  }

  hasAll(rows: readonly R[]): boolean {
    const offered = rows.filter((row) => this.offered(row));
    // Without this length check, `every` would report an empty list as ticked.
    return offered.length > 0 && offered.every((row) => this.set().has(row));
  }

  tick(rows: readonly R[], ticked: boolean): void {
    const changed = new Set(rows.filter((row) => this.offered(row)));
    // With [a, b] ticked, ticking [b, c] gives [a, b, c], and unticking them [a].
    this.ticked.update((before) => [...before.filter((row) => !changed.has(row)), ...(ticked ? changed : [])]);
  }
}
