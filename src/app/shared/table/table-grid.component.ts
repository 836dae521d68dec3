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

/** The rows of a table under their header, on wide windows. */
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
  /** The page before the search narrows it, and the first rows of all: widths go by these, so that they stay put. */
  readonly page = input.required<readonly Line<R>[]>();
  readonly sample = input.required<readonly Line<R>[]>();
  readonly settings = input.required<TableSettings<R, any>>();
  readonly sortable = input.required<readonly Column<R>[]>();
  readonly marked = input.required<{ column: Column<R> | undefined; order: SortOrder }>();
  readonly ticks = input.required<Ticks<R> | null>();
  readonly clickable = input.required<boolean>();
  /** The user comes back to a row, which may be any. */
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
  /** Templates of the screen can hold what a user has typed, so their rows never lend their elements to others. */
  private readonly lent = computed(() => this.drawing().columns.every(({ template }) => !template));
  protected readonly filled = filledRows(() => this.rows().length, this.returning);
  protected readonly opens = (index: number): boolean => this.clickable() && this.drawing().lines[index].opens;
  protected readonly place = (row: R): unknown => (this.lent() ? this.placed().places.get(row) : row);

  /** A table that is drawn for the first time stands at its top, and asking the browser would cost it a layout. */
  private drawn = false;

  constructor() {
    // Another page or order begins at its top.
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
