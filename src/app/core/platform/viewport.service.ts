import { computed, DestroyRef, inject, Injectable, Signal, signal } from '@angular/core';
import { isHandheld } from './device';

const SETTLED_AFTER = 100;

/** The window's width. It is updated when the user has finished resizing. */
@Injectable({ providedIn: 'root' })
export class Viewport {
  private readonly current = signal(window.innerWidth);
  private readonly settled = signal(0);

  readonly width = this.current.asReadonly();
  /** Number of times the window was resized, including those that didn't change the width. */
  readonly resizes = this.settled.asReadonly();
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
      wait = setTimeout(() => {
        this.current.set(window.innerWidth);
        this.settled.update((count) => count + 1);
      }, SETTLED_AFTER);
    };
    window.addEventListener('resize', resized);
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(wait);
      window.removeEventListener('resize', resized);
    });
  }
}

/** For screens that always start in their phone layout on phones and tablets. After the first resize, only the width counts. */
export function injectPhoneLayout(): Signal<boolean> {
  const { isMobile, resizes } = inject(Viewport);
  const [handheld, atStart] = [isHandheld(), resizes()];
  return computed(() => isMobile() || (handheld && resizes() === atStart));
}
