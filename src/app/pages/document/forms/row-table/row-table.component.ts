import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { Viewport } from '@core/platform/viewport.service';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '@shared/hint/hint.directive';
import { CheckAllDirective } from '@shared/table/kit/check-all.directive';

export interface RowColumn<Row> {
  caption: TextKey;
  value: (row: Row) => string | number | boolean | null;
  /** Shows the value as a help text behind a question mark, or as a tick box that can't be changed. */
  as?: 'help' | 'box';
  /** Hides the column on phones. */
  wideOnly?: boolean;
}

/** A small table for the rows that belong to a document. If they can be changed, the user can tick and remove them. */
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
  /**
   * Id of the box that ticks all rows; the boxes of single rows get this id with their position. Without it, rows can't be
   * removed.
   */
  readonly boxId = input<string | null>(null);
  readonly disabled = input(false);
  /** Emits the remaining rows after some were removed. */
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
