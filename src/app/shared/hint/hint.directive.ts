import { Directive, ElementRef, inject } from '@angular/core';
import { NgbPopover } from '@ng-bootstrap/ng-bootstrap/popover';

/** Long enough that a pointer on its way across the page opens nothing. */
const OPENS_AFTER = 300;

/**
 * A help text that opens on hover, tap or keyboard focus: `<button [tesHint]="text" hintTitle="Menu" placement="bottom">`.
 * Without text and title there is none.
 */
@Directive({
  selector: '[tesHint]',
  hostDirectives: [
    {
      directive: NgbPopover,
      inputs: ['ngbPopover: tesHint', 'popoverTitle: hintTitle', 'placement', 'popoverClass: hintClass'],
    },
  ],
  host: {
    '(focus)': 'focused($event)',
    '(blur)': 'popover.close()',
    '(keydown.escape)': 'popover.close()',
    '(click)': 'clicked($event)',
    '(mouseleave)': 'popover.disablePopover = false',
  },
})
export class HintDirective {
  protected readonly popover = inject(NgbPopover, { self: true });
  private tapped = false;

  constructor() {
    // With a mouse lying elsewhere, the browser reports it gone as soon as the text opens. What a tap on a text has opened
    // stays until the focus moves on.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const held = () => this.tapped && host.matches('span:focus');
    host.addEventListener('mouseleave', (event) => held() && event.stopImmediatePropagation(), true);
    // A tap enters too; a click trigger of its own would close at once what the tap has opened.
    this.popover.triggers = 'mouseenter:mouseleave';
    this.popover.autoClose = false;
    this.popover.openDelay = OPENS_AFTER;
    // Nothing around the element can cut it off there.
    this.popover.container = 'body';
  }

  protected focused({ target }: Event): void {
    if ((target as Element).matches(':focus-visible')) this.popover.open();
  }

  /**
   * Who has used the control needs no help with it until the pointer comes back. A tap asks for the text just so, except
   * on a link, which leads away while the text would stay behind, and on what opens a menu, which the text would cover.
   */
  protected clicked(event: Event): void {
    this.tapped = (event as PointerEvent).pointerType === 'touch';
    if (this.tapped && !(event.currentTarget as Element).matches('a, [aria-expanded]')) return;
    this.popover.close();
    this.popover.disablePopover = true;
  }
}
