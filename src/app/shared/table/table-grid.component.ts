import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';
import { LabelComponent } from '../label/label.component';
import { CheckAllDirective } from './kit/check-all.directive';
import { ContentWidthDirective } from './content-width.directive';
import { cellClass, columnRuns, DrawnColumn } from './drawn-column';
import { tableLayout } from './layout';
import { placeRows, RowPlaces } from './row-places';
import { RowClickDirective } from './row-click.directive';
import { TableCellComponent } from './table-cell.component';
import { sameKey, SortKey, SortOrder, TableColumn, TableRow } from './table-column';

/** The rows of a table under their header, on wide windows. */
@Component({
  selector: 'tes-table-grid',
  imports: [
    CheckAllDirective,
    ContentWidthDirective,
    HintDirective,
    LabelComponent,
    RowClickDirective,
    TableCellComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './table-grid.component.html',
  styleUrl: './table-grid.component.scss',
})
export class TableGridComponent {
  readonly columns = input.required<readonly DrawnColumn[]>();
  readonly rows = input.required<readonly TableRow[]>();
  /** Rows by whose texts the widths are chosen. They stay while the user searches and turns pages. */
  readonly sample = input.required<readonly TableRow[]>();
  /** Rows below all others. */
  readonly totals = input<readonly TableRow[]>([]);
  readonly sortField = input<SortKey | null>();
  readonly sortOrder = input<SortOrder>('asc');
  /** Columns keep their widths, and the rows scroll under the header within this part of the window's height. */
  readonly fixedHeight = input<number | null>(null);
  readonly clickable = input(false, { transform: booleanAttribute });
  /** Captions are the keys of labels. */
  readonly labels = input(false, { transform: booleanAttribute });

  readonly sort = output<TableColumn>();
  readonly open = output<TableRow>();
  readonly tick = output<{ row: TableRow; box: HTMLInputElement }>();

  protected readonly layout = computed(() =>
    tableLayout(
      this.columns().map(({ source }) => source),
      this.sample(),
      this.fixedHeight() !== null,
    ),
  );
  protected readonly runs = computed(() => columnRuns(this.columns()));
  protected readonly cellClass = cellClass;

  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  private readonly placed = linkedSignal<readonly TableRow[], RowPlaces>({
    source: this.rows,
    computation: (rows, before) => placeRows(rows, before?.value),
  });
  /** Templates of the screen can hold what a user has typed, so their rows never lend their elements to others. */
  private readonly lent = computed(() => this.columns().every(({ template }) => !template));
  protected readonly place = (row: TableRow): unknown => (this.lent() ? this.placed().places.get(row) : row);

  constructor() {
    // Another page or order begins at its top.
    effect(() => {
      this.rows();
      this.scroller().nativeElement.scrollTop = 0;
    });
  }

  protected isSorted({ key, property }: DrawnColumn): boolean {
    return sameKey(key, this.sortField()) || property === this.sortField();
  }

  protected allTicked(): boolean {
    return this.rows().length > 0 && this.rows().every(({ checked }) => checked);
  }
}
