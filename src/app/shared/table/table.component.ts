import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChildren,
  ElementRef,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { Viewport } from '@core/platform/viewport.service';
import { currentUserId, local } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { focusAgain } from '@core/values/page';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { Subject } from 'rxjs';
import { DownloadComponent } from '../download/download.component';
import { FileExportService } from '../file-export/file-export.service';
import { HintDirective } from '../hint/hint.directive';
import { LabelComponent } from '../label/label.component';
import { PageRequest } from '../pagination/pages';
import { TablePaginationComponent } from '../pagination/pagination.component';
import { QuickFilterComponent } from '../quick-filter/quick-filter.component';
import { CellTexts } from './cell-texts.service';
import { cardColumns, drawColumns, Drawing, drawLines, drawTotals } from './drawing';
import { TableCardsComponent } from './table-cards.component';
import { TableCellDirective, templatesOf } from './table-cell.directive';
import { Column, sortKey, SortKey } from './table-column';
import { TableGridComponent } from './table-grid.component';
import { LoadedPage, TableSettings } from './table-settings';
import { TableState } from './table-state';
import { TableView } from './table-view';
import { Ticks } from './ticks';

/** Number of rows from which the widths of text columns are computed. More would hardly change the result. */
const SAMPLE = 100;

/**
 * The table for all lists of the portal. It gets all rows and sorts, filters and pages them itself; or the screen does the
 * sorting and paging by loading other rows. See `docs/table.md` for its settings.
 *
 *     <tes-table [data]="rows()" [settings]="table" (clickFunction)="open($event)">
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
export class TableComponent<R extends object> {
  readonly data = input<readonly R[] | null | undefined>([]);
  readonly settings = input.required<TableSettings<R, any>>();
  readonly state = input(new TableState<R>());
  readonly loaded = input<LoadedPage | null>();
  /** Whether new rows are being loaded that will replace these. */
  readonly busy = input(false);
  /** Whether rows can be clicked. By default they can when somebody listens to `clickFunction`. */
  readonly clickable = input<boolean | null>();
  /** Offers the rows as a spreadsheet: all that the quick filter leaves, or the current page where the backend pages. */
  readonly export = input(false);
  /** Cell templates that a component around this table passes on from its own content. */
  readonly cells = input<readonly TableCellDirective[]>([]);

  readonly backEndSortFunction = output<SortKey>();
  readonly backEndPaginationFunction = output<PageRequest>();
  private readonly clicks = new Subject<R>();
  readonly clickFunction = outputFromObservable(this.clicks);
  private readonly exports = new Subject<readonly R[]>();
  /** Emits the rows to export. The table makes the file itself only when nobody listens. */
  readonly exportFunction = outputFromObservable(this.exports);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly files = inject(FileExportService);
  private readonly texts = inject(CellTexts);
  private readonly viewport = inject(Viewport);
  private readonly ownCells = contentChildren(TableCellDirective);

  protected readonly all = computed(() => this.data() ?? []);
  protected readonly asCards = computed(() => this.settings().asCards?.() ?? this.viewport.isMobile());
  protected readonly view = new TableView<R>(
    { rows: this.all, settings: this.settings, state: this.state, loaded: this.loaded, asCards: this.asCards },
    this.texts,
  );
  /** A list that still waits for its first answer shows no tools. */
  protected readonly hasTools = computed(
    () => this.all().length > 0 || (!!this.settings().toolsWithoutRows && this.loaded() !== null),
  );
  /**
   * Whether there is a button that hides the quick filter. Phones have none: the filter is folded there anyway, and once closed
   * it comes back with the next search.
   */
  protected readonly hasToggle = computed(() => !this.viewport.isMobile() && this.settings().facetPanel !== 'fixed');
  private readonly hiddenAtFirst = computed(() => {
    const { facetPanel } = this.settings();
    return facetPanel ? facetPanel === 'hidden' : local.text(panelKey()) === 'true';
  });
  private readonly toggledOff = computed(() => this.state().facetsHidden() ?? this.hiddenAtFirst());
  protected readonly panelHidden = computed(
    () => this.state().facets.closed() || (this.hasToggle() && this.toggledOff()),
  );
  protected readonly ticks = computed(() => {
    const { ticks } = this.settings();
    return ticks ? new Ticks(this.state().ticked, ticks) : null;
  });

  private readonly place = computed(() => (this.asCards() ? 'card' : 'cell'));
  private readonly columns = computed(() => {
    const templates = templatesOf([...this.cells(), ...this.ownCells()]);
    return this.asCards()
      ? drawColumns(cardColumns(this.settings(), this.view.columns()), templates, this.texts)
      : drawColumns(this.view.columns(), templates, this.texts, this.settings().frozen);
  });
  protected readonly pageLines = computed(() => this.lines(this.view.pageRows()));
  protected readonly sample = computed(() => this.lines(this.all().slice(0, SAMPLE)));
  protected readonly drawing = computed((): Drawing<R> => {
    const matches = this.view.matches();
    const totals = this.settings().totals?.(this.view.sorted(), this.view.pageRows()) ?? [];
    return {
      columns: this.columns(),
      lines: matches ? this.pageLines().filter(({ row }) => matches(row)) : this.pageLines(),
      totals: drawTotals(totals, this.columns(), this.place(), this.texts),
    };
  });

  /**
   * Whether the table still has to scroll to the row that was opened last. A new table looks for it among its first rows, and
   * again after a load that is under way.
   */
  private returning = true;
  private position = '';

  constructor() {
    afterRenderEffect(() => {
      const moved = this.position !== this.view.position();
      this.position = this.view.position();
      if (!this.returning) {
        if (moved) showBeginning(this.element.querySelector('tes-table-grid, tes-table-cards'));
        return;
      }
      const { lines } = this.drawing();
      this.returning = this.busy();
      untracked(() => this.returnToPlace(lines.map(({ row }) => row)));
    });
  }

  protected sort(column: Column<R>): void {
    if (this.view.serverSorts()) this.backEndSortFunction.emit(sortKey(column)!);
    else this.view.sortBy(column);
  }

  protected turn(request: PageRequest): void {
    if (this.view.serverPages()) this.backEndPaginationFunction.emit(request);
    else this.view.turn(request);
  }

  protected exportRows(): void {
    const rows = this.view.sorted();
    if (this.exports.observed) return this.exports.next(rows);
    this.files.exportToExcel(this.texts.fileName(), rows, this.texts.sheetColumns(this.settings().columns));
  }

  protected toggleFilters(): void {
    this.state().facetsHidden.set(!this.panelHidden());
    this.state().facets.closed.set(false);
    if (!this.settings().facetPanel) local.set(panelKey(), this.toggledOff());
  }

  protected rowsOpen(): boolean {
    return this.clickable() ?? this.clicks.observed;
  }

  protected open(row: R): void {
    const index = this.drawing().lines.findIndex((line) => line.row === row);
    const top = this.rowAt(index)?.getBoundingClientRect().top ?? 0;
    this.state().place.set({ row, index, top });
    this.clicks.next(row);
  }

  protected choose(key: string, shown: boolean): void {
    this.state().chosenColumns.update((keys) => (shown ? [...keys, key] : keys.filter((other) => other !== key)));
  }

  private lines(rows: readonly R[]) {
    return drawLines(rows, this.columns(), this.settings(), this.place(), this.texts);
  }

  private returnToPlace(rows: readonly R[]): void {
    const [place, { rowKey }] = [this.state().place(), this.settings()];
    if (!this.returning) this.state().place.set(null);
    // Don't take the focus from somebody who has moved on to a field meanwhile.
    if (!place || document.activeElement?.matches('input, select, textarea')) return;
    const found = rows.findIndex((row) => (rowKey ? row[rowKey] === place.row[rowKey] : row === place.row));
    const index = found < 0 ? Math.min(place.index, rows.length - 1) : found;
    const element = this.rowAt(index);
    if (element) focusAgain(element, place.top);
  }

  private rowAt(index: number): HTMLElement | undefined {
    return this.element.querySelector('tbody')?.rows[index];
  }
}

/** Scrolls to the first row, for somebody who turns the page or sorts from far down in a long table. */
function showBeginning(rows: Element | null): void {
  const covered = Number.parseFloat(getComputedStyle(document.documentElement).scrollPaddingTop) || 0;
  if (rows && rows.getBoundingClientRect().top < covered) rows.scrollIntoView();
}

/** Storage key for whether the quick filter is hidden, one for each user and address. */
const panelKey = () => `${currentUserId()}@#@${location.href}` as const;
