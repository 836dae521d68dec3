import { signal } from '@angular/core';
import { FacetState } from '../quick-filter/facet-state';
import { SortOrder } from './table-column';
import { TableSettings } from './table-settings';

/**
 * What the user has set in a table. A table has its own; a host that holds one and hands it in finds the table as it was
 * left, also after it was taken off the page.
 */
export class TableState<R> {
  readonly searchText = signal('');
  /** Page, size and order count where the device pages and sorts. Null stands for what the settings say. */
  readonly page = signal(1);
  readonly size = signal<number | null>(null);
  readonly cardSize = signal<number | null>(null);
  readonly order = signal<{ column: number; order: SortOrder } | null>(null);
  readonly facets = new FacetState();
  /** Null until the user hides or shows the panel of the facets. */
  readonly facetsHidden = signal<boolean | null>(null);
  /** The entries of the column chooser that are ticked. */
  readonly chosenColumns = signal<readonly string[]>([]);
  readonly ticked = signal<readonly R[]>([]);
  /** The row that was opened last, and where it stood. A table that is drawn again goes back there. */
  readonly place = signal<{ row: R; index: number } | null>(null);

  /** The same search has brought other rows: another page or order, or the same ones read again. */
  rowsReplaced({ facetMode }: TableSettings<R, never>): void {
    this.page.set(1);
    this.ticked.set([]);
    if (facetMode === 'mixed') this.facets.clear();
  }

  /** Goes on where the table of an earlier visit to the screen was left. Its ticks stay behind with its rows. */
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

  /** A new search has brought rows. */
  restart(settings: TableSettings<R, never>): void {
    this.rowsReplaced(settings);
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
