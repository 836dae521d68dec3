import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';

const SETTLED_AFTER = 100;

/** The window's width, read again when a resize has settled. */
@Injectable({ providedIn: 'root' })
export class Viewport {
  private readonly current = signal(window.innerWidth);

  readonly width = this.current.asReadonly();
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
      wait = setTimeout(() => this.current.set(window.innerWidth), SETTLED_AFTER);
    };
    window.addEventListener('resize', resized);
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(wait);
      window.removeEventListener('resize', resized);
    });
  }
}
