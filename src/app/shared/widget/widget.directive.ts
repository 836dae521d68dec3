import { booleanAttribute, Directive, input, linkedSignal, output, signal } from '@angular/core';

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
  host: { class: 'widget', '[class.collapsed]': 'folded()', '[hidden]': 'gone()' },
})
export class WidgetDirective {
  readonly collapsed = input(false, { transform: booleanAttribute });
  /** The user folded or unfolded the panel. */
  readonly collapsedChange = output<boolean>();
  readonly closed = output<void>();

  protected readonly folded = linkedSignal(() => this.collapsed());
  readonly isCollapsed = this.folded.asReadonly();
  protected readonly gone = signal(false);

  toggle(): void {
    this.folded.update((folded) => !folded);
    this.collapsedChange.emit(this.folded());
  }

  /** Hides the panel. The styles of `.widget` also hide a page column whose last panel is closed. */
  close(): void {
    this.gone.set(true);
    this.closed.emit();
  }
}
