import { ChangeDetectionStrategy, Component, computed, contentChildren, inject, input } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { Viewport } from '@core/platform/viewport.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Subject } from 'rxjs';
import { HintDirective } from '../hint/hint.directive';
import { CellTexts } from './cell-texts.service';
import { cardColumns, drawColumns, Drawing, drawLines, drawTotals } from './drawing';
import { RowClickDirective } from './row-click.directive';
import { ScrollBoxDirective } from './scroll-box.directive';
import { TableCardsComponent } from './table-cards.component';
import { TableCellComponent } from './table-cell.component';
import { TableCellDirective, templatesOf } from './table-cell.directive';
import { shownColumns } from './table-column';
import { FigureSettings } from './table-settings';

/**
 * A small table that neither sorts nor pages; on a phone, blocks of label and value.
 *
 *     <tes-figures [data]="rows()" [settings]="{ columns }" />
 */
@Component({
  selector: 'tes-figures',
  imports: [
    HintDirective,
    RowClickDirective,
    ScrollBoxDirective,
    TableCardsComponent,
    TableCellComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './figures.component.html',
  styleUrl: './figures.component.scss',
})
export class FiguresComponent<R extends object> {
  readonly data = input.required<readonly R[]>();
  readonly settings = input.required<FigureSettings<R>>();

  protected readonly clicks = new Subject<R>();
  /** Emits the clicked row. Rows are clickable only while somebody listens. */
  readonly clickFunction = outputFromObservable(this.clicks);

  protected readonly texts = inject(CellTexts);
  private readonly viewport = inject(Viewport);
  private readonly cells = contentChildren(TableCellDirective);

  protected readonly asCards = computed(() => this.settings().asCards?.() ?? this.viewport.isMobile());
  protected readonly drawing = computed((): Drawing<R> => {
    const [settings, rows, place] = [this.settings(), this.data(), this.asCards() ? 'card' : 'cell'] as const;
    const shown = shownColumns(settings.columns);
    const chosen = this.asCards() ? cardColumns(settings, shown) : shown;
    const columns = drawColumns(chosen, templatesOf(this.cells()), this.texts);
    return {
      columns,
      lines: drawLines(rows, columns, settings, place, this.texts),
      totals: drawTotals(settings.totals?.(rows, rows) ?? [], columns, place, this.texts),
    };
  });
  protected readonly opens = (index: number): boolean => this.clicks.observed && this.drawing().lines[index].opens;
}
