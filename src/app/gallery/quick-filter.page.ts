/*
 * Shows the quick filter inside tables, where it comes from the facets of the settings, and by
 * itself, where it gets a config with filters and rows. By itself it emits its selections, which
 * land in a signal; a computed value then narrows the same rows and shows how many are left. The
 * fields build on each other, so their order matters.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { narrowRows, QuickFilterConfig, QuickFilterSelection } from '@shared/quick-filter/facets';
import { QuickFilterComponent } from '@shared/quick-filter/quick-filter.component';
import { TableComponent } from '@shared/table/table.component';
import { TableSettings } from '@shared/table/table-settings';
import { GalleryStateComponent } from './state.component';
import { said, Ticket, ticketColumns, tickets } from './table-rows';

@Component({
  imports: [GalleryStateComponent, QuickFilterComponent, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Quick filter</h1>
    <gallery-state name="In a table">
      <tes-table [data]="rows" [settings]="table" [export]="true" />
    </gallery-state>
    <gallery-state name="All values stay on offer">
      <tes-table [data]="rows" [settings]="mixed" />
    </gallery-state>
    <gallery-state name="By itself, any of the choices">
      <tes-quick-filter [dataInitialFilters]="either" (modifyData)="selections.set($event)" />
      <p class="mb-0">Rows left: {{ left() }}</p>
    </gallery-state>
    <gallery-state name="Many values, long names">
      <tes-quick-filter [dataInitialFilters]="many" />
    </gallery-state>
    <gallery-state name="No rows"><tes-quick-filter [dataInitialFilters]="none" /></gallery-state>
  `,
})
export default class QuickFilterPage {
  protected readonly rows = tickets(250);
  /**
   * A facet is either the name of a field or an object. State needs the object for its caption,
   * because its column in ticketColumns has none.
   */
  protected readonly table: TableSettings<Ticket> = {
    columns: ticketColumns,
    facets: [
      'Customer',
      'Consultant',
      { caption: said('State'), id: 'State' },
      { caption: said('Hours'), id: 'Hours', collapsed: true },
    ],
    pages: { hits: 20, onCards: { hits: 3, sizes: [10, 100] } },
  };
  protected readonly mixed: TableSettings<Ticket> = {
    columns: ticketColumns,
    facets: ['Customer', 'Consultant'],
    facetMode: 'mixed',
    pages: { hits: 5 },
    search: false,
  };
  /**
   * Reads this.rows while the class is being set up, so it must stay below that field.
   */
  protected readonly either: QuickFilterConfig = {
    filters: [
      { filterName: 'Status', filterId: 'Status', filterType: 'radio' },
      { filterName: 'Cost', filterId: 'Cost', filterType: 'range' },
    ],
    dataInitial: this.rows,
    logicalType: 'or',
  };
  /**
   * Each name starts with the number of its ticket, so the 12 names all differ although there are
   * only three subjects. The first begins with "70000 Invoice is not printed".
   */
  protected readonly many: QuickFilterConfig = {
    filters: [{ filterName: 'Number of the ticket and what it is about', filterId: 'name' }],
    dataInitial: tickets(12).map(({ Number, Subject }) => ({
      name: `${Number} ${Subject}, and once more: ${Subject}`,
    })),
  };
  /**
   * Borrows the filters of the config above and must therefore come after it.
   */
  protected readonly none: QuickFilterConfig = { filters: this.either.filters, dataInitial: [] };
  protected readonly selections = signal<readonly QuickFilterSelection[]>([]);
  /**
   * Counts again whenever modifyData brings new selections; rows itself never changes.
   */
  protected readonly left = computed(() => narrowRows(this.rows, this.selections()).length);
}
