/*
 * Shows a table whose markup stands in the page, while sorting, paging, search and the box for all
 * rows come from directives, components and a pipe. Rows enter through inputData, the body loops
 * over list.data(), and the search pipe filters what that returns. A second table gets null as its
 * data.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { CheckAllDirective } from '@shared/table/kit/check-all.directive';
import { SearchFilterPipe } from '@shared/table/kit/search-filter.pipe';
import { SortableTableDirective } from '@shared/table/kit/sortable-table.directive';
import { SorterComponent } from '@shared/table/kit/sorter.component';
import { TablePagerComponent } from '@shared/table/kit/table-pager.component';
import { GalleryStateComponent } from './state.component';
import { tickets } from './table-rows';

/**
 * #list="mf" refers to the directive exported under that name, not to the table element, which is
 * why the body can call list.data().
 */
@Component({
  imports: [
    CheckAllDirective,
    GalleryStateComponent,
    SearchFilterPipe,
    SortableTableDirective,
    SorterComponent,
    TablePagerComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Table that a screen writes itself</h1>
    <gallery-state name="Sorted, paged and searched">
      <input #text class="form-control mb-2" type="search" aria-label="Search" (input)="search.set(text.value)" />
      <table
        class="table table-sm"
        [inputData]="few() ? fewer : rows"
        [rowsOnPage]="10"
        (onPageChange)="page.set($event.activePage)"
        #list="mf"
      >
        <thead>
          <tr>
            <th><input type="checkbox" class="form-check-input" check-all aria-label="All" /></th>
            <th><tesSorter by="Number">Ticket</tesSorter></th>
            <th><tesSorter by="Customer">Customer</tesSorter></th>
            <th><tesSorter by="Hours">Hours</tesSorter></th>
          </tr>
        </thead>
        <tbody>
          @for (row of list.data() | searchFilter: search(); track row) {
            <tr>
              <td><input type="checkbox" class="form-check-input" [attr.aria-label]="row.Number" /></td>
              <td>{{ row.Number }}</td>
              <td>{{ row.Customer }}</td>
              <td>{{ row.Hours }}</td>
            </tr>
          }
        </tbody>
        <tfoot>
          <tr>
            <td colspan="4"><tesTablePager [rowsOnPageSet]="[10, 25, 50]" /></td>
          </tr>
        </tfoot>
      </table>
      <button type="button" class="btn btn-secondary" (click)="few.set(!few())">
        {{ few() ? 'All rows' : 'Fewer rows' }}
      </button>
      <p class="mt-2 mb-0">Announced: page {{ page() }}</p>
    </gallery-state>
    <gallery-state name="No rows">
      <table class="table table-sm mb-0" [inputData]="null">
        <thead>
          <tr>
            <th><tesSorter by="Number">Ticket</tesSorter></th>
          </tr>
        </thead>
        <tfoot>
          <tr>
            <td><tesTablePager [rowsOnPageSet]="[10, 25, 50]" /></td>
          </tr>
        </tfoot>
      </table>
    </gallery-state>
  `,
})
export default class OwnTablePage {
  /**
   * Sixty rows fill six pages of ten.
   */
  protected readonly rows = tickets(60);
  /**
   * Must follow rows, as fields are initialised in order. The slice holds the same ticket objects,
   * so the body, which tracks by object, can keep the elements of rows found in both lists.
   * Fifteen rows make two pages, so a switch from page five asks for a page that is gone.
   */
  protected readonly fewer = this.rows.slice(0, 15);
  protected readonly few = signal(false);
  /**
   * Only reports the page from the event; it does not steer the table.
   */
  protected readonly page = signal(1);
  /**
   * Follows each keystroke in the search box.
   */
  protected readonly search = signal('');
}
