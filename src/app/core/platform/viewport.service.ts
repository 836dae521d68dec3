import { computed, inject, Injectable, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { debounceTime, fromEvent, map } from 'rxjs';
import { isHandheld } from './device';

const SETTLED_AFTER = 100;

/** The window's width. It is updated when the user has finished resizing. */
@Injectable({ providedIn: 'root' })
export class Viewport {
  private readonly resized = fromEvent(window, 'resize').pipe(
    debounceTime(SETTLED_AFTER),
    map(() => window.innerWidth),
  );

  readonly width = toSignal(this.resized, { initialValue: window.innerWidth });
  /** Whether screens show their phone layout. */
  readonly isMobile = computed(() => this.width() < 576);
  /** Whether navbar and menu show their phone layout; they need it earlier than the screens. */
  readonly isPhone = computed(() => this.width() < 768);
  /** The side on which popovers have enough room. */
  readonly placement = computed(() => (this.isMobile() ? 'left' : 'top'));
}

/**
 * For screens that start in their phone layout on all phones and tablets. It stays until the window gets another width; a
 * keyboard that makes the window lower changes nothing.
 */
export function injectPhoneLayout(): Signal<boolean> {
  const { isMobile, width } = inject(Viewport);
  const [handheld, atStart] = [isHandheld(), width()];
  return computed(() => isMobile() || (handheld && width() === atStart));
}
