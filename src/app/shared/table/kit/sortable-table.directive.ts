import { computed, Directive, effect, input, linkedSignal, output, untracked } from '@angular/core';
import { cutPage, keepWithin, pageCount } from '../../pagination/pages';
import { sortByPath } from '../sort';
import { SortOrder, TableRow } from '../table-column';

export interface SortState {
  sortBy: string | null;
  sortOrder: SortOrder;
}

export interface PageState {
  activePage: number;
  rowsOnPage: number;
  dataLength: number;
}

/**
 * Sorts and pages the rows of a table that a screen writes itself:
 *
 *     <table class="table" [inputData]="rows()" [rowsOnPage]="100" #list="mf">
 *       <thead><tr><th><tesSorter by="Name">Name</tesSorter></th></tr></thead>
 *       <tbody>@for (row of list.data(); track row) { <tr><td>{{ row.Name }}</td></tr> }</tbody>
 *       <tfoot><tr><td><tesTablePager [rowsOnPageSet]="[50, 100]" /></td></tr></tfoot>
 *     </table>
 */
@Directive({ selector: 'table[inputData]', exportAs: 'mf' })
export class SortableTableDirective<R extends TableRow = any> {
  /** Hand over a new array when rows are added or removed: changes inside the same array go unnoticed. */
  readonly inputData = input.required<readonly R[] | null | undefined>();
  readonly rowsOnPage = input(1000);
  /** A field, or a dotted path into nested records. By default the rows keep their order. */
  readonly sortBy = input<string | null>();
  readonly sortOrder = input<SortOrder>('asc');

  readonly sortByChange = output<string | null>();
  readonly sortOrderChange = output<SortOrder>();
  readonly onPageChange = output<PageState>();

  private readonly rows = computed(() => this.inputData() ?? []);
  private readonly sorting = linkedSignal<SortState>(() => ({
    sortBy: this.sortBy() ?? null,
    sortOrder: this.sortOrder(),
  }));
  private readonly paging = linkedSignal<number, { page: number; size: number }>({
    source: this.rowsOnPage,
    computation: (size, before) => ({ size, page: before ? pageOfFirstRow(before.value, size) : 1 }),
  });

  readonly getSort = this.sorting.asReadonly();
  readonly getPage = computed((): PageState => {
    const { page, size } = this.paging();
    const dataLength = this.rows().length;
    return { activePage: keepWithin(page, pageCount(dataLength, size)), rowsOnPage: size, dataLength };
  });

  private readonly sorted = computed(() => sortByPath(this.rows(), this.sorting().sortBy, this.sorting().sortOrder));
  /** The sorted rows of the current page. */
  readonly data = computed(() =>
    cutPage(this.sorted(), { hits: this.getPage().rowsOnPage, page: this.getPage().activePage }),
  );

  constructor() {
    // When the list shrinks, the user lands on its new last page and stays there: the table doesn't jump back when rows are
    // added again.
    effect(() => {
      const state = this.getPage();
      if (state.activePage === this.paging().page) return;
      this.paging.set({ page: state.activePage, size: state.rowsOnPage });
      untracked(() => this.onPageChange.emit(state));
    });
  }

  setSort(sortBy: string | null, sortOrder: SortOrder): void {
    this.sorting.set({ sortBy, sortOrder });
    this.sortByChange.emit(sortBy);
    this.sortOrderChange.emit(sortOrder);
  }

  /** When only the size changes, the table turns to the page that holds the first row of the old one. */
  setPage(page: number, size: number): void {
    const before = { page: this.getPage().activePage, size: this.getPage().rowsOnPage };
    this.paging.set({ size, page: page === before.page ? pageOfFirstRow(before, size) : page });
    this.onPageChange.emit(this.getPage());
  }
}

const pageOfFirstRow = ({ page, size }: { page: number; size: number }, newSize: number): number =>
  Math.ceil(((page - 1) * size + 1) / newSize);
