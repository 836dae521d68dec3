import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '@shared/hint/hint.directive';
import { CheckAllDirective } from '@shared/table/kit/check-all.directive';

export interface RowColumn<Row> {
  caption: TextKey;
  value: (row: Row) => string | number | boolean | null;
  /** A text behind a question mark, or a box that is ticked or not. */
  as?: 'help' | 'box';
  /** Left out on a narrow screen. */
  wideOnly?: boolean;
}

/** The few rows that belong to a document. Where they can be changed, they are ticked and taken away. */
@Component({
  selector: 'row-table',
  imports: [CheckAllDirective, HintDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './row-table.component.html',
  styleUrl: './row-table.component.scss',
})
export class RowTableComponent<Row> {
  protected readonly viewport = inject(Viewport);

  readonly columns = input.required<readonly RowColumn<Row>[]>();
  readonly rows = input.required<readonly Row[]>();
  /** The id of the box that ticks all rows; those of the rows add their position. Without it nothing can be taken away. */
  readonly boxId = input<string | null>(null);
  readonly disabled = input(false);
  /** The rows that are left. */
  readonly rowsChange = output<readonly Row[]>();

  protected readonly shownColumns = computed(() =>
    this.columns().filter(({ wideOnly }) => !wideOnly || !this.viewport.isMobile()),
  );
  protected readonly ticked = linkedSignal<readonly Row[], readonly Row[]>({
    source: this.rows,
    computation: (rows, before) => before?.value.filter((row) => rows.includes(row)) ?? [],
  });

  protected tick(row: Row, ticked: boolean): void {
    this.ticked.update((rows) => (ticked ? [...rows, row] : rows.filter((other) => other !== row)));
  }

  protected remove(): void {
    this.rowsChange.emit(this.rows().filter((row) => !this.ticked().includes(row)));
  }
}
