import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';
import { LabelComponent } from '../label/label.component';
import { CellTexts } from './cell-texts.service';
import { columnRuns, Drawing, DrawnColumn, Line, takesFocus } from './drawing';
import { filledRows } from './filling';
import { measureColumns, tableLayout } from './layout';
import { PlainCellsDirective } from './plain-cells.directive';
import { RowClickDirective } from './row-click.directive';
import { placeRows, RowPlaces } from './row-places';
import { ScrollBoxDirective } from './scroll-box.directive';
import { TableCellComponent } from './table-cell.component';
import { Column, SortOrder } from './table-column';
import { TableSettings } from './table-settings';
import { TickBoxComponent } from './tick-box.component';
import { Ticks } from './ticks';

const sameRows = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((row, i) => row === other[i]);

/** The table on wide windows: its rows under their header. */
@Component({
  selector: 'tes-table-grid',
  imports: [
    HintDirective,
    LabelComponent,
    PlainCellsDirective,
    RowClickDirective,
    ScrollBoxDirective,
    TableCellComponent,
    TickBoxComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'table-edge' },
  templateUrl: './table-grid.component.html',
  styleUrl: './table-grid.component.scss',
})
export class TableGridComponent<R extends object> {
  readonly drawing = input.required<Drawing<R>>();
  /**
   * The lines that column widths are computed from: the whole page before the search narrows it, and a sample of all rows. This
   * keeps the widths stable while somebody searches.
   */
  readonly page = input.required<readonly Line<R>[]>();
  readonly sample = input.required<readonly Line<R>[]>();
  readonly settings = input.required<TableSettings<R, any>>();
  readonly sortable = input.required<readonly Column<R>[]>();
  readonly marked = input.required<{ column: Column<R> | undefined; order: SortOrder }>();
  readonly ticks = input.required<Ticks<R> | null>();
  readonly clickable = input.required<boolean>();
  /** Whether the user comes back to a row that was opened. Then all rows are drawn at once, as it may be any of them. */
  readonly returning = input.required<boolean>();

  readonly sort = output<Column<R>>();
  readonly open = output<R>();

  protected readonly texts = inject(CellTexts);
  private readonly box = viewChild(ScrollBoxDirective);
  private readonly room = computed(() => this.box()?.width() ?? Infinity);

  private readonly measures = computed(() => measureColumns(this.drawing(), this.page(), this.sample()));
  protected readonly layout = computed(() => tableLayout(this.measures(), this.settings(), this.room()));
  protected readonly height = computed(() => this.settings().height ?? (this.settings().fixedLayout ? 50 : null));
  protected readonly scrolls = computed(() => this.height() !== null || this.layout().width > this.room());
  protected readonly runs = computed(() => columnRuns(this.drawing()));
  protected readonly focusable = computed(() => takesFocus(this.drawing(), this.clickable()));
  protected readonly tickClass = computed(() => (this.settings().frozen ? 'checkbox-cell frozen' : 'checkbox-cell'));

  protected readonly rows = computed(() => this.drawing().lines.map(({ row }) => row), { equal: sameRows });
  private readonly placed = linkedSignal<readonly R[], RowPlaces>({
    source: this.rows,
    computation: (rows, before) => placeRows(rows, before?.value),
  });
  /**
   * Whether rows may reuse each other's elements. Not with templates of the screen, which can hold something that the user has
   * typed.
   */
  private readonly lent = computed(() => this.drawing().columns.every(({ template }) => !template));
  protected readonly filled = filledRows(() => this.rows().length, this.returning);
  protected readonly opens = (index: number): boolean => this.clickable() && this.drawing().lines[index].opens;
  protected readonly place = (row: R): unknown => (this.lent() ? this.placed().places.get(row) : row);

  /**
   * Whether the table was drawn before. A new one is at its top anyway, and setting `scrollTop` would force a costly layout.
   */
  private drawn = false;

  constructor() {
    // Another page or order is read from its top.
    effect(() => {
      this.rows();
      const box = this.box()?.element;
      if (box && this.drawn) box.scrollTop = 0;
      this.drawn = !!box;
    });
  }

  protected orderOf({ source }: DrawnColumn<R>): 'ascending' | 'descending' | null {
    const { column, order } = this.marked();
    if (column !== source) return null;
    return order === 'asc' ? 'ascending' : 'descending';
  }
}
