import { DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';

/** Tells the width of an element's inside: `<div tesContentWidth #box="contentWidth">`. */
@Directive({ selector: '[tesContentWidth]', exportAs: 'contentWidth' })
export class ContentWidthDirective {
  private readonly measured = signal(Infinity);
  readonly width = this.measured.asReadonly();

  constructor() {
    const observer = new ResizeObserver(([{ contentRect }]) => this.measured.set(contentRect.width));
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
