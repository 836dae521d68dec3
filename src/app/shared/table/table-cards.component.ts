import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LabelComponent } from '../label/label.component';
import { isBlank } from './cell';
import { Drawing, takesFocus } from './drawing';
import { RowClickDirective } from './row-click.directive';
import { TableCellComponent } from './table-cell.component';
import { TickBoxComponent } from './tick-box.component';
import { Ticks } from './ticks';

/** The rows of a table on a phone: a card for each, with a line for each column. */
@Component({
  selector: 'tes-table-cards',
  imports: [LabelComponent, RowClickDirective, TableCellComponent, TickBoxComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './table-cards.component.html',
  styleUrl: './table-cards.component.scss',
})
export class TableCardsComponent<R> {
  readonly drawing = input.required<Drawing<R>>();
  readonly ticks = input<Ticks<R> | null>(null);
  readonly clickable = input(false);
  /** Whether captions are keys of labels, which `tes-label` draws with their help. */
  readonly labels = input(false);

  readonly open = output<R>();

  protected readonly rows = computed(() => this.drawing().lines.map(({ row }) => row));
  protected readonly focusable = computed(() => takesFocus(this.drawing(), this.clickable()));
  protected readonly opens = (index: number): boolean => this.clickable() && this.drawing().lines[index].opens;

  /** Blank cells are left out, as they would only make the card longer. */
  protected readonly isBlank = isBlank;
}
