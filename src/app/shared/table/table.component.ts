import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChildren,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { Viewport } from '@core/platform/viewport.service';
import { local } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { Subject } from 'rxjs';
import { DownloadComponent } from '../download/download.component';
import { FileExportService } from '../file-export/file-export.service';
import { HintDirective } from '../hint/hint.directive';
import { LabelComponent } from '../label/label.component';
import { TablePaginationComponent } from '../pagination/pagination.component';
import { cutPage, keepWithin, pageCount, PageRequest } from '../pagination/pages';
import { logicalType, narrowRows, QuickFilterConfig, QuickFilterSelection } from '../quick-filter/facets';
import { QuickFilterComponent } from '../quick-filter/quick-filter.component';
import { drawnColumns } from './drawn-column';
import { displayedColumns, optionalColumns } from './optional-columns';
import { sheetColumns } from './sheet-columns';
import { searchRows } from './search';
import { sortRows } from './sort';
import { TableCardsComponent } from './table-cards.component';
import { TableCellDirective } from './table-cell.directive';
import { sameKey, sortKey, SortKey, SortOrder, TableColumn, TableRow } from './table-column';
import { TableGridComponent } from './table-grid.component';

/**
 * The list of the portal. It takes all rows and sorts, filters and pages them itself, or leaves sorting and paging to its
 * screen, which loads. What is shown follows from the inputs and the user's choices in one order: all rows, those that the
 * quick filter leaves, sorted, the page, those that hold the search text.
 *
 *     <tes-table [data]="rows()" [columns]="columns" export (clickFunction)="open($event)">
 *       <button type="button" class="btn btn-primary btn-sm" (click)="create()">…</button>
 *     </tes-table>
 */
@Component({
  selector: 'tes-table',
  imports: [
    DownloadComponent,
    HintDirective,
    QuickFilterComponent,
    LabelComponent,
    NgbDropdownModule,
    TableCardsComponent,
    TableGridComponent,
    TablePaginationComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './table.component.html',
  styleUrl: './table.component.scss',
})
export class TableComponent<R extends TableRow = any> {
  readonly data = input<readonly R[] | null | undefined>([]);
  readonly columns = input<readonly TableColumn[] | null | undefined>([]);
  /** Rows shown below all others, from those that the filters leave and those of the page. */
  readonly totals = input<((rows: readonly R[], page: readonly R[]) => readonly TableRow[]) | null>();

  /** Marks the column by which the rows come sorted. */
  readonly sortField = input<SortKey | null>();
  readonly sortOrder = input<SortOrder | null>();
  /** The screen sorts: a click on a header is only told to it. */
  readonly backEndSort = input<boolean | null>(false);

  /** The screen loads the pages. It then tells the counts and the page, too. */
  readonly backEndPagination = input<boolean | null>(false);
  readonly countTotal = input<number | null>();
  readonly pageCount = input<number | null>();
  readonly page = input<number | null>();
  readonly hits = input<readonly number[] | null>();
  readonly selectedHits = input<number | null>();
  /** Rows per page on a phone. */
  readonly mobileSelectedHits = input<number | null>();
  readonly disablePagination = input<boolean | null>(false);
  readonly alwaysShowPaginationControls = input<boolean | null>(false);

  /** Offers the values of some fields beside the rows. */
  readonly filters = input<QuickFilterConfig | null>();
  readonly filtersHiddenInitialValue = input<boolean | null>(false);
  readonly hideToggleButton = input<boolean | null>(false);
  readonly disableSearch = input<boolean | null>(false);
  /** Whether rows can be clicked; they can while somebody listens, unless this says otherwise. */
  readonly clickable = input<boolean | null>();
  /** Offers the rows as a spreadsheet: all that the quick filter leaves, or the page where the screen pages. */
  readonly export = input<boolean | null>(false);
  /** Columns keep their widths, and the rows scroll under the header; not on phones. */
  readonly fixedLayout = input<boolean | null>(false);
  /** The height of those rows in percent of the window's. */
  readonly fixedHeight = input<number | null>();
  /** Captions are the keys of labels. */
  readonly useCustomLabels = input<boolean | null>(false);

  readonly backEndSortFunction = output<SortKey>();
  readonly backEndPaginationFunction = output<PageRequest>();
  private readonly clicks = new Subject<R>();
  readonly clickFunction = outputFromObservable(this.clicks);
  private readonly exports = new Subject<readonly R[]>();
  /** Whoever listens makes the file instead. */
  readonly exportFunction = outputFromObservable(this.exports);
  /** A tick box was used; the row's `checked` says how it stands. */
  readonly checkFunction = output<R>();

  private readonly files = inject(FileExportService);
  private readonly texts = inject(TextsService);
  /** Decided once: a phone that is turned keeps its cards. */
  protected readonly phone = inject(Viewport).isMobile();
  private readonly cells = contentChildren(TableCellDirective);
  private readonly templates = computed(() => new Map(this.cells().map((cell) => [cell.tesCell(), cell.template])));

  private readonly all = computed(() => this.data() ?? []);
  protected readonly panelOffered = computed(() => !!this.filters() && this.all().length > 0);
  /** Without the panel nothing stays chosen. */
  private readonly selections = linkedSignal<boolean, readonly QuickFilterSelection[]>({
    source: this.panelOffered,
    computation: () => [],
  });
  private readonly filtered = computed(() => narrowRows(this.all(), this.selections()));

  /** In "and" mode the values on offer follow the rows that are left. */
  protected readonly facetRows = computed(() => (logicalType(this.filters()) === 'and' ? this.filtered() : this.all()));
  protected readonly panelHidden = linkedSignal(() => storedPanelState() ?? !!this.filtersHiddenInitialValue());

  /** `by` is the column that the user has picked here; without one the rows stand as they came. */
  protected readonly sorting = linkedSignal(() => ({
    field: this.sortField(),
    order: this.sortOrder() ?? 'asc',
    by: null as TableColumn | null,
  }));
  /** Every row that the quick filter leaves, in the shown order. */
  private readonly sorted = computed(() => {
    const { by, order } = this.sorting();
    return by ? sortRows(this.filtered(), by, order) : this.filtered();
  });

  protected readonly pager = linkedSignal<PageRequest>(() => ({
    hits: (this.phone ? this.mobileSelectedHits() : this.selectedHits()) ?? (this.phone ? 100 : 1000),
    page: this.page() ?? 1,
  }));
  protected readonly total = computed(() => this.countTotal() ?? this.all().length);
  protected readonly pages = computed(() => {
    const { hits } = this.pager();
    if (!this.backEndPagination()) return pageCount(this.filtered().length, hits);
    return this.pageCount() ?? pageCount(this.total(), hits);
  });
  protected readonly currentPage = computed(() => keepWithin(this.pager().page, this.pages()));
  protected readonly filterCount = computed(() => (this.selections().length ? this.filtered().length : null));
  private readonly pageRows = computed(() => {
    const whole = this.backEndPagination() || this.disablePagination();
    return whole ? this.sorted() : cutPage(this.sorted(), { hits: this.pager().hits, page: this.currentPage() });
  });

  protected readonly searchText = signal('');
  protected readonly rows = computed(() => searchRows(this.pageRows(), this.searchText()));
  protected readonly totalRows = computed(() => this.totals()?.(this.sorted(), this.pageRows()) ?? []);

  private readonly picked = signal<ReadonlySet<string>>(new Set());
  protected readonly chooser = computed(() => optionalColumns(this.columns() ?? []));
  protected readonly drawn = computed(() =>
    drawnColumns(displayedColumns(this.columns() ?? [], this.picked()), this.pageRows(), this.templates()),
  );

  protected readonly sizes = computed(() => this.hits() ?? [1000, 800, 500, 300, 200, 100]);

  protected sort(column: TableColumn): void {
    const field = sortKey(column);
    if (this.backEndSort()) return this.backEndSortFunction.emit(field);
    this.sorting.update((now) => ({
      field,
      order: sameKey(field, now.field) && now.order === 'desc' ? 'asc' : 'desc',
      by: column,
    }));
    this.turnTo(1);
  }

  protected turn(request: PageRequest): void {
    if (this.backEndPagination()) this.backEndPaginationFunction.emit(request);
    else this.pager.set(request);
  }

  protected narrow(selections: readonly QuickFilterSelection[]): void {
    this.selections.set(selections);
    this.turnTo(1);
  }

  protected exportRows(): void {
    if (this.exports.observed) return this.exports.next(this.sorted());
    const name = this.texts.language() === 'en_US' ? 'export_data' : 'dados_exportados';
    this.files.exportToExcel(name, this.sorted(), sheetColumns(this.columns() ?? []));
  }

  protected toggleFilters(): void {
    this.panelHidden.update((hidden) => !hidden);
    local.set(panelKey(), this.panelHidden());
  }

  private turnTo(page: number): void {
    this.pager.update(({ hits }) => ({ hits, page }));
  }

  protected rowsOpen(): boolean {
    return this.clickable() ?? this.clicks.observed;
  }

  protected open(row: TableRow): void {
    this.clicks.next(row as R);
  }

  protected tick({ row, box }: { row: TableRow; box: HTMLInputElement }): void {
    row['checked'] = box.checked;
    this.checkFunction.emit(row as R);
    // The box shows what the row says, also when the screen refuses the tick.
    box.checked = !!row['checked'];
  }

  protected pick(key: string, shown: boolean): void {
    this.picked.update((picked) => new Set(shown ? [...picked, key] : [...picked].filter((other) => other !== key)));
  }

  protected isPicked(key: string): boolean {
    return this.picked().has(key);
  }
}

/** Whether the panel is hidden is remembered for each user and address. */
const panelKey = () => `${local.get('userID')}@#@${location.href}` as const;

function storedPanelState(): boolean | null {
  const stored = local.text(panelKey());
  return stored === null ? null : stored === 'true';
}
