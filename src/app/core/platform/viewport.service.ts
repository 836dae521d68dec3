import { computed, DestroyRef, inject, Injectable, Signal, signal } from '@angular/core';
import { isHandheld } from './device';

const SETTLED_AFTER = 100;

/** The window's width, read again when a resize has settled. */
@Injectable({ providedIn: 'root' })
export class Viewport {
  private readonly current = signal(window.innerWidth);
  private readonly settled = signal(0);

  readonly width = this.current.asReadonly();
  /** Counts the resizes, also those that leave the width as it was. */
  readonly resizes = this.settled.asReadonly();
  /** Screens show their phone layout below this width. */
  readonly isMobile = computed(() => this.current() < 576);
  /** The navbar and the menu show their phone layout already below this one. */
  readonly isPhone = computed(() => this.current() < 768);
  /** The side on which popovers have room. */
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

/** For a screen that starts in its phone layout on any phone or tablet. From the first resize on, the width alone decides. */
export function injectPhoneLayout(): Signal<boolean> {
  const { isMobile, resizes } = inject(Viewport);
  const [handheld, atStart] = [isHandheld(), resizes()];
  return computed(() => isMobile() || (handheld && resizes() === atStart));
}
