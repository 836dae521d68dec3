import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { injectTranslate } from '@core/texts/texts.service';
import { PagerComponent } from '../../pagination/pager.component';
import { pageCount, pageLinks, rangeText } from '../../pagination/pages';
import { SortableTableDirective } from './sortable-table.directive';

/** The pager in the foot of a hand-written table. It is hidden while there are no rows. */
@Component({
  selector: 'tesTablePager',
  imports: [PagerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (state().dataLength) {
      <tes-pager
        [range]="range()"
        [links]="links()"
        [page]="state().activePage"
        [pages]="pages()"
        [sizes]="rowsOnPageSet()"
        [hits]="state().rowsOnPage"
        (request)="table.setPage($event.page, $event.hits)"
      />
    }
  `,
})
export class TablePagerComponent {
  protected readonly table = inject(SortableTableDirective);
  private readonly word = injectTranslate();

  /** The page sizes to choose from. */
  readonly rowsOnPageSet = input<readonly number[]>([]);

  protected readonly state = this.table.getPage;
  protected readonly pages = computed(() => pageCount(this.state().dataLength, this.state().rowsOnPage));
  protected readonly links = computed(() => pageLinks(this.pages(), this.state().activePage, 5));
  protected readonly range = computed(() => {
    const { activePage: page, rowsOnPage: hits, dataLength } = this.state();
    return rangeText({ page, hits }, dataLength, this.word);
  });
}
