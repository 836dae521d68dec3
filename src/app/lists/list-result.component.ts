import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { LoadingComponent } from '@shared/loading/loading.component';
import { TableComponent } from '@shared/table/table.component';
import { TableColumn } from '@shared/table/table-column';
import { quickFilter, tableColumn } from './columns';
import { PAGE_SIZES } from './definition';
import { List } from './list';
import { ListDetailComponent } from './list-detail.component';

const TICK_BOXES: TableColumn = { Property: 'checked', Type: 'checkbox' };

/**
 * What a search has found: the table, or the opened row in its place. Elements marked `toolbar` stand above the
 * rows, everything else below them.
 */
@Component({
  selector: 'list-result',
  imports: [ListDetailComponent, LoadingComponent, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './list-result.component.html',
  styleUrl: './list-result.component.scss',
})
export class ListResultComponent<R extends object> {
  private readonly texts = inject(TextsService);
  private readonly translate = (key: TextKey) => this.texts.translateLabel(key);

  readonly list = input.required<List<any, R, any>>();
  protected readonly definition = computed(() => this.list().definition);
  protected readonly pagedByServer = computed(() => this.definition().pages?.by === 'server');
  protected readonly sizes = PAGE_SIZES;
  /** One or none. */
  protected readonly answers = computed(() => [this.list().found()].filter((found) => found !== null));
  protected readonly columns = computed(() => {
    const { columns, ticks } = this.definition();
    return [...(ticks ? [TICK_BOXES] : []), ...columns.map(tableColumn(this.translate))];
  });
  protected readonly filters = computed(() => {
    const { columns, facets } = this.definition();
    return (
      facets && { filters: facets.map(quickFilter(columns, this.translate)), dataInitial: this.list().found()!.rows }
    );
  });
}
