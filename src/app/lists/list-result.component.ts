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
 * What a search has found: the table, or the opened row in its place. Elements marked `toolbar` stand above the rows,
 * everything else below them. `tesCell` templates draw cells and places of the detail, and `<ng-template #opened let-row>`
 * is a view of the screen's own for what `list.opened` holds.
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
    return found && { ...found.page, total: found.total, pages: found.pageCount };
  });

  constructor() {
    // Rows that are being replaced do nothing. The attribute `inert` would also take the focus from where the user left it.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    for (const type of ['click', 'keydown']) host.addEventListener(type, (event) => this.hold(event), true);
  }

  private hold(event: Event): void {
    if (!this.list().changing() || this.list().opened()) return;
    const target = event.target as Element;
    // Keys that press a button or tick a box end in a click; the others move about, or type into the search box.
    if (event instanceof KeyboardEvent && (event.key === 'Tab' || !(event.key === 'Enter' || target.matches('select'))))
      return;
    event.preventDefault();
    event.stopPropagation();
  }
}
