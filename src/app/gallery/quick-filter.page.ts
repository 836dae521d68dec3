import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { narrowRows, QuickFilterConfig, QuickFilterSelection } from '@shared/quick-filter/facets';
import { QuickFilterComponent } from '@shared/quick-filter/quick-filter.component';
import { TableComponent } from '@shared/table/table.component';
import { GalleryStateComponent } from './state.component';
import { ticketColumns, tickets } from './table-rows';

@Component({
  selector: 'gallery-quick-filter',
  imports: [GalleryStateComponent, QuickFilterComponent, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Quick filter</h1>
    <gallery-state name="In a table">
      <tes-table
        [data]="rows"
        [columns]="columns"
        [filters]="facets"
        [export]="true"
        [selectedHits]="20"
        [mobileSelectedHits]="3"
      />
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
  protected readonly columns = ticketColumns;
  protected readonly facets: QuickFilterConfig = {
    filters: [
      { filterName: 'Customer', filterId: 'Customer' },
      { filterName: 'Consultant', filterId: 'Consultant' },
      { filterName: 'State', filterId: 'State' },
      { filterName: 'Hours', filterId: 'Hours', filterCollapsed: true },
    ],
  };
  protected readonly either: QuickFilterConfig = {
    filters: [
      { filterName: 'Status', filterId: 'Status', filterType: 'radio' },
      { filterName: 'Cost', filterId: 'Cost_Value', filterType: 'range' },
    ],
    dataInitial: this.rows,
    logicalType: 'or',
  };
  protected readonly many: QuickFilterConfig = {
    filters: [{ filterName: 'Number of the ticket and what it is about', filterId: 'name' }],
    dataInitial: tickets(12).map(({ Number, Subject }) => ({
      name: `${Number} ${Subject}, and once more: ${Subject}`,
    })),
  };
  protected readonly none: QuickFilterConfig = { filters: this.facets.filters, dataInitial: [] };
  protected readonly selections = signal<readonly QuickFilterSelection[]>([]);
  protected readonly left = computed(() => narrowRows(this.rows, this.selections()).length);
}
