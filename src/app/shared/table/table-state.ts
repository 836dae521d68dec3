import { signal } from '@angular/core';
import { FacetState } from '../quick-filter/facet-state';
import { SortOrder } from './table-column';
import { TableSettings } from './table-settings';

/**
 * What the user has set in a table. By default each table creates its own. A screen that keeps one and passes it in finds the
 * table as the user left it, even after the table was removed from the page.
 */
export class TableState<R> {
  readonly searchText = signal('');
  /** Page, size and order only apply where the device pages and sorts. Null means the settings' default. */
  readonly page = signal(1);
  readonly size = signal<number | null>(null);
  readonly cardSize = signal<number | null>(null);
  readonly order = signal<{ column: number; order: SortOrder } | null>(null);
  readonly facets = new FacetState();
  /** Null until the user hides or shows the quick filter. */
  readonly facetsHidden = signal<boolean | null>(null);
  /** Keys of the ticked entries in the column chooser. */
  readonly chosenColumns = signal<readonly string[]>([]);
  readonly ticked = signal<readonly R[]>([]);
  /**
   * The row that was opened last, its position among the rows, and its distance in pixels from the top of the window. A table that
   * is drawn again scrolls back to it.
   */
  readonly place = signal<{ row: R; index: number; top: number } | null>(null);

  /** Call this when the same search has brought other rows: another page or order, or a reload. */
  rowsReplaced({ facetMode, rowKey }: TableSettings<R, never>, rows: readonly R[]): void {
    this.page.set(1);
    const ticked = new Set(rowKey && this.ticked().map((row) => row[rowKey]));
    this.ticked.set(rows.filter((row) => rowKey && ticked.has(row[rowKey])));
    if (facetMode === 'mixed') this.facets.clear();
  }

  /** Continues with the state of a table from an earlier visit to the screen. Ticks are left out, as their rows are gone. */
  takeOver(left: TableState<R>): void {
    this.searchText.set(left.searchText());
    this.page.set(left.page());
    this.size.set(left.size());
    this.cardSize.set(left.cardSize());
    this.order.set(left.order());
    this.facets.takeOver(left.facets);
    this.facetsHidden.set(left.facetsHidden());
    this.chosenColumns.set(left.chosenColumns());
    this.place.set(left.place());
  }

  /** Call this when a new search has brought rows. */
  restart(settings: TableSettings<R, never>): void {
    this.rowsReplaced(settings, []);
    this.order.set(null);
    this.facets.clear();
    this.facets.closed.set(false);
    this.chosenColumns.set([]);
    this.place.set(null);
    if (!settings.keeps?.includes('search text')) this.searchText.set('');
    if (settings.keeps?.includes('page size')) return;
    this.size.set(null);
    this.cardSize.set(null);
  }
}
