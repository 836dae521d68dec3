import { afterNextRender, booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';

/** Takes the keyboard focus when the element appears, so that the user can type on in a new step. */
@Directive({ selector: '[focusOnShow]' })
export class FocusOnShowDirective {
  readonly focusOnShow = input(true, { transform: booleanAttribute });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => this.focusOnShow() && element.focus());
  }
}
