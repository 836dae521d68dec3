import { booleanAttribute, Directive, input, linkedSignal, output, signal } from '@angular/core';

/**
 * Makes a section a panel that can be collapsed by its `tes-header`. The element with the class `widget-body` is then hidden:
 *
 *     <section widget collapsed>
 *       <tes-header />
 *       <form class="widget-body">…</form>
 *     </section>
 */
@Directive({
  selector: '[widget]',
  host: { class: 'widget', '[class.collapsed]': 'folded()', '[hidden]': 'gone()' },
})
export class WidgetDirective {
  readonly collapsed = input(false, { transform: booleanAttribute });
  /** Emits when the user collapses or expands the panel. */
  readonly collapsedChange = output<boolean>();
  readonly closed = output<void>();

  protected readonly folded = linkedSignal(() => this.collapsed());
  readonly isCollapsed = this.folded.asReadonly();
  protected readonly gone = signal(false);

  toggle(): void {
    this.folded.update((folded) => !folded);
    this.collapsedChange.emit(this.folded());
  }

  /** Removes the panel from view. The styles of `.widget` also hide a column whose last panel is closed. */
  close(): void {
    this.gone.set(true);
    this.closed.emit();
  }
}
