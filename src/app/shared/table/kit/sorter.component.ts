import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, input } from '@angular/core';
import { SortableTableDirective } from './sortable-table.directive';

/**
 * A caption that sorts its table by a field: ascending on the first click, then the other way round. Without a field it only
 * resets the order.
 */
@Component({
  selector: 'tesSorter',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" (click)="sort()">
      <ng-content />
      @if (order(); as order) {
        <i class="fas" [class]="order === 'asc' ? 'fa-caret-up' : 'fa-caret-down'" aria-hidden="true"></i>
      }
    </button>
  `,
  styles: `
    button {
      padding: 0;
      background: none;
      border: 0;
      color: inherit;
      font: inherit;
      text-align: inherit;
    }

    i {
      color: var(--zv-primary);
    }
  `,
})
export class SorterComponent {
  private readonly table = inject(SortableTableDirective);

  readonly by = input<string | null>();
  readonly sortBy = input<string | null>();

  private readonly field = computed(() => this.by() ?? this.sortBy() ?? null);
  protected readonly order = computed(() => {
    const { sortBy, sortOrder } = this.table.getSort();
    return this.field() && sortBy === this.field() ? sortOrder : null;
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const words = { asc: 'ascending', desc: 'descending' };
    effect(() => {
      const order = this.order();
      host.closest('th')?.setAttribute('aria-sort', order ? words[order] : 'none');
    });
  }

  protected sort(): void {
    this.table.setSort(this.field(), this.order() === 'asc' ? 'desc' : 'asc');
  }
}
