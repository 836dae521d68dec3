import { booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';
import { NgbPopover } from '@ng-bootstrap/ng-bootstrap/popover';

/** Delay in milliseconds, so that nothing opens while the pointer only crosses the page. */
const OPENS_AFTER = 300;

/**
 * Shows a help text on hover, tap or keyboard focus: `<button [tesHint]="text" hintTitle="Menu" placement="bottom">`. Without
 * text and title, nothing opens.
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
    '(keydown.escape)': 'dismissed($event)',
    '(pointerdown)': 'pointed($event)',
    '(click)': 'clicked($event)',
    '(mouseleave)': 'popover.disablePopover = false',
  },
})
export class HintDirective {
  /** Set this where a click does nothing else, as on a question mark. It then shows the help too. */
  readonly hintOnly = input(false, { transform: booleanAttribute });

  protected readonly popover = inject(NgbPopover, { self: true });
  private tapped = false;

  constructor() {
    // If the mouse lies elsewhere, the browser fires `mouseleave` as soon as a tap has opened the help. It is ignored, so that
    // the help stays until the focus moves on.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const held = () => this.tapped && host.matches('span:focus');
    host.addEventListener('mouseleave', (event) => held() && event.stopImmediatePropagation(), true);
    // A tap fires `mouseenter` too. With an additional trigger for clicks, the same tap would close the help again.
    this.popover.triggers = 'mouseenter:mouseleave';
    this.popover.autoClose = false;
    this.popover.openDelay = OPENS_AFTER;
    // In the body, no surrounding element can cut it off.
    this.popover.container = 'body';
  }

  /** Remembers whether a finger was used, as not every browser tells this with the click. */
  protected pointed({ pointerType }: PointerEvent): void {
    this.tapped = pointerType === 'touch';
  }

  protected focused({ target }: Event): void {
    if ((target as Element).matches(':focus-visible')) this.popover.open();
  }

  /** Escape also stops a help that the pointer is about to open, until that comes back. */
  protected dismissed({ currentTarget }: Event): void {
    this.popover.close();
    this.popover.disablePopover = (currentTarget as Element).matches(':hover');
  }

  /**
   * Closes the help when the control is used, until the pointer comes back. A tap is different, as it is the only way to open
   * the help on a phone. But on links and menu buttons it closes there too: the help would stay behind on another screen, or
   * cover the menu.
   */
  protected clicked(event: Event): void {
    // A question mark in a caption would pass the click on to the field.
    if (this.hintOnly()) event.preventDefault();
    if (this.tapped && !(event.currentTarget as Element).matches('a, [aria-expanded]')) return;
    this.popover.disablePopover = !this.hintOnly();
    if (this.hintOnly()) this.popover.open();
    else this.popover.close();
  }
}
