import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  contentChildren,
  ElementRef,
  inject,
  input,
  TemplateRef,
} from '@angular/core';
import { LoadingComponent } from '@shared/loading/loading.component';
import { TableCellDirective } from '@shared/table/table-cell.directive';
import { LoadedPage } from '@shared/table/table-settings';
import { TableComponent } from '@shared/table/table.component';
import { List } from './list';
import { ListDetailComponent } from './list-detail.component';

/**
 * The result of a search: the table, or the opened row in its place. Content marked `toolbar` is shown above the rows, any
 * other content below. `tesCell` templates draw cells of the table and parts of the detail. `<ng-template #opened let-row>`
 * replaces the detail by a view of the screen's own.
 */
@Component({
  selector: 'list-result',
  imports: [ListDetailComponent, LoadingComponent, NgTemplateOutlet, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './list-result.component.html',
  styleUrl: './list-result.component.scss',
})
export class ListResultComponent<R extends object> {
  readonly list = input.required<List<any, R, any>>();

  protected readonly cells = contentChildren(TableCellDirective);
  protected readonly openedView = contentChild('opened', { read: TemplateRef });
  protected readonly rows = computed(() => this.list().found()?.rows ?? []);
  protected readonly loaded = computed((): LoadedPage | null => {
    const found = this.list().found();
    return found && { ...found.page, total: found.total, limited: found.limited, pages: found.pageCount };
  });

  constructor() {
    // While rows are being replaced, clicks and keys on them are ignored. The attribute `inert` would do that too, but it would
    // also take the focus away.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    for (const type of ['click', 'keydown']) host.addEventListener(type, (event) => this.hold(event), true);
  }

  private hold(event: Event): void {
    if (!this.list().changing() || this.list().opened()) return;
    const target = event.target as Element;
    // Enter is stopped here, and Space on a button or tick box by its click. Other keys only move the focus or type into the
    // search box. Selects react to keys at once, so all but Tab are stopped there.
    if (event instanceof KeyboardEvent && (event.key === 'Tab' || !(event.key === 'Enter' || target.matches('select'))))
      return;
    event.preventDefault();
    event.stopPropagation();
  }
}
