import { booleanAttribute, Directive, ElementRef, inject, input, linkedSignal, output } from '@angular/core';

/**
 * Makes a section a panel that its `tes-header` folds and unfolds. What it hides is its element `widget-body`:
 *
 *     <section widget collapsed>
 *       <tes-header />
 *       <form class="widget-body">…</form>
 *     </section>
 */
@Directive({
  selector: '[widget]',
  host: { class: 'widget', '[class.collapsed]': 'folded()' },
})
export class WidgetDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly collapsed = input(false, { transform: booleanAttribute });
  /** The user folded or unfolded the panel. */
  readonly collapsedChange = output<boolean>();
  readonly closed = output<void>();

  protected readonly folded = linkedSignal(() => this.collapsed());
  readonly isCollapsed = this.folded.asReadonly();

  toggle(): void {
    this.folded.update((folded) => !folded);
    this.collapsedChange.emit(this.folded());
  }

  /** Takes the panel off the page, and its page column when it was the last one there. */
  close(): void {
    const column = this.host.closest('.content > .row > [class*="col-"]:not(.widget-container)');
    this.host.remove();
    if (column && !column.querySelector('.widget')) column.remove();
    this.closed.emit();
  }
}
