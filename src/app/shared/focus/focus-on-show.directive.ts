import { afterNextRender, booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';

/** Takes the keyboard focus when it appears, so that typing goes on where a new step begins. */
@Directive({ selector: '[focusOnShow]' })
export class FocusOnShowDirective {
  readonly focusOnShow = input(true, { transform: booleanAttribute });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => this.focusOnShow() && element.focus());
  }
}
