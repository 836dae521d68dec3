import { DestroyRef, Directive, inject, input, OnInit } from '@angular/core';
import { TableComponent } from '@shared/table/table.component';
import { List } from './list';

/** Opens clicked rows. A table whose rows nobody listens to doesn't offer to click them, so only lists with a use for it do. */
@Directive({ selector: 'tes-table[listRows]' })
export class ListRowsDirective implements OnInit {
  private readonly clicks = inject(TableComponent).clickFunction;
  private readonly destroyed = inject(DestroyRef);

  readonly listRows = input.required<List<any, any>>();

  ngOnInit(): void {
    const list = this.listRows();
    const { open, detail, tickets } = list.definition;
    if (!open && !detail && !tickets) return;
    const listening = this.clicks.subscribe((row) => list.open(row));
    this.destroyed.onDestroy(() => listening.unsubscribe());
  }
}
