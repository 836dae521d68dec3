import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';
import { LabelComponent } from '../label/label.component';
import { CheckAllDirective } from './kit/check-all.directive';
import { ContentWidthDirective } from './content-width.directive';
import { cellClass, DrawnColumn } from './drawn-column';
import { tableLayout } from './layout';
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
      this.rows(),
      this.fixedHeight() !== null,
    ),
  );
  protected readonly cellClass = cellClass;

  protected isSorted({ key, property }: DrawnColumn): boolean {
    return sameKey(key, this.sortField()) || property === this.sortField();
  }

  protected allTicked(): boolean {
    return this.rows().length > 0 && this.rows().every(({ checked }) => checked);
  }
}
