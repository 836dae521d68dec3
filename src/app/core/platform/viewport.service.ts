import { computed, DestroyRef, inject, Injectable, Signal, signal } from '@angular/core';
import { isHandheld } from './device';

const SETTLED_AFTER = 100;

/** The window's width. It is updated when the user has finished resizing. */
@Injectable({ providedIn: 'root' })
export class Viewport {
  private readonly current = signal(window.innerWidth);

  readonly width = this.current.asReadonly();
  /** Whether screens show their phone layout. */
  readonly isMobile = computed(() => this.current() < 576);
  /** Whether navbar and menu show their phone layout; they need it earlier than the screens. */
  readonly isPhone = computed(() => this.current() < 768);
  /** The side on which popovers have enough room. */
  readonly placement = computed(() => (this.isMobile() ? 'left' : 'top'));

  constructor() {
    let wait: ReturnType<typeof setTimeout>;
    const resized = () => {
      clearTimeout(wait);
      wait = setTimeout(() => this.current.set(window.innerWidth), SETTLED_AFTER);
    };
    window.addEventListener('resize', resized);
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(wait);
      window.removeEventListener('resize', resized);
    });
  }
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
