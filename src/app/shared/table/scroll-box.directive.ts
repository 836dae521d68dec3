import { afterNextRender, DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';

/**
 * A box that scrolls sideways when its content is wider: `<div tesScrollBox #box="scrollBox">`. It tells its inner width, and
 * gives its parent the classes "more-before" and "more-after" while content is hidden on that side.
 */
@Directive({ selector: '[tesScrollBox]', exportAs: 'scrollBox' })
export class ScrollBoxDirective {
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly measured = signal(Infinity);
  readonly width = this.measured.asReadonly();

  constructor() {
    const observer = new ResizeObserver((entries) => {
      const own = entries.find(({ target }) => target === this.element)?.contentRect.width;
      // A hidden box has no width. The last one known is the best guess for when it is shown again.
      if (own) this.measured.set(own);
      this.markEdges();
    });
    observer.observe(this.element);
    afterNextRender(() => observer.observe(this.element.firstElementChild!));
    // Not a listener in the template: it would make Angular check thousands of cells at each step of scrolling.
    this.element.addEventListener('scroll', () => this.markEdges(), { passive: true });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  private markEdges(): void {
    const { scrollLeft, clientWidth, offsetWidth, parentElement: parent } = this.element;
    // Not the box's `scrollWidth`, because the arrow of the last heading sticks out a little beyond the table.
    const content = (this.element.firstElementChild as HTMLElement).offsetWidth;
    parent?.classList.toggle('more-before', scrollLeft > 0);
    parent?.classList.toggle('more-after', content - clientWidth - scrollLeft > 1);
    parent?.style.setProperty('--scroll-bar', `${offsetWidth - clientWidth}px`);
  }
}
