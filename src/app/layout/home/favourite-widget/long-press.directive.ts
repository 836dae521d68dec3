/*
 * Turns pointer events into a long press with a single timer. A primary pointerdown starts it;
 * release, cancel, leaving the element or moving too far stop it through end().
 */
import { DestroyRef, Directive, inject, output } from '@angular/core';

const HELD_FOR = 1000;
/**
 * CSS pixels from the start of the press; 12 across and 16 down is exactly 20 and still allowed.
 */
const MAY_MOVE = 20;

/** Emits when one finger or mouse button is held down without moving. */
@Directive({
  selector: '[longPress]',
  host: {
    '(pointerdown)': 'pressed($event)',
    '(pointermove)': 'moved($event)',
    '(pointerup)': 'end()',
    '(pointercancel)': 'end()',
    '(pointerleave)': 'end()',
  },
})
export class LongPressDirective {
  readonly longPress = output<PointerEvent>();
  private start: PointerEvent | null = null;
  private wait?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.end());
  }

  protected pressed(event: PointerEvent): void {
    // Comes before the isPrimary check, so that a second finger also stops the wait of the first.
    this.end();
    // A second finger starts another gesture, such as zooming.
    if (!event.isPrimary) return;
    this.start = event;
    this.wait = setTimeout(() => this.longPress.emit(event), HELD_FOR);
  }

  protected moved({ clientX, clientY }: PointerEvent): void {
    if (this.start && Math.hypot(clientX - this.start.clientX, clientY - this.start.clientY) > MAY_MOVE) this.end();
  }

  protected end(): void {
    clearTimeout(this.wait);
    this.start = null;
  }
}
