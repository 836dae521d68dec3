import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { injectTranslate } from '@core/texts/texts.service';
import { pageLinks, PageRequest, rangeText } from './pages';
import { PagerComponent } from './pager.component';

/**
 * The pager for a list whose rows are loaded or cut by its host. It emits the requested page and shows the one that the host
 * sets.
 */
@Component({
  selector: 'tes-pagination',
  imports: [PagerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-pager
      [range]="range()"
      [controls]="controls()"
      [links]="links()"
      [page]="page()"
      [pages]="pages()"
      [sizes]="sizes()"
      [hits]="selectedHits()"
      (request)="filter.emit($event)"
    />
  `,
})
export class TablePaginationComponent {
  private readonly word = injectTranslate();

  /** Number of rows in the whole list. */
  readonly countTotal = input<number | null>();
  /** Whether there may be more rows than `countTotal`; the range then says so. */
  readonly limited = input(false);
  /** Number of rows that the quick filter leaves, if one is active. */
  readonly filterCount = input<number | '' | null>();
  /** Whether search, quick filter or order only work on the current page; the range then says so. */
  readonly partial = input(false);
  /** Shows links and sizes even if all rows fit on the smallest page. */
  readonly alwaysShowControls = input<boolean | null>(false);
  /** The page sizes to choose from. */
  readonly hits = input.required<readonly number[]>();
  readonly selectedHits = input<number | null>();
  /** Number of pages; a fraction is rounded up. */
  readonly pageCount = input<number | null>();
  readonly selectedPage = input<number | null>();

  readonly filter = output<PageRequest>();

  protected readonly page = computed(() => this.selectedPage() ?? 1);
  protected readonly pages = computed(() => Math.ceil(this.pageCount() ?? 0));
  protected readonly links = computed(() => pageLinks(this.pages(), this.page(), 6));
  /** The current size is always offered too, so that a list that starts with few rows can be paged. */
  protected readonly sizes = computed(() => {
    const selected = this.selectedHits();
    const sizes = new Set([...this.hits(), ...(selected ? [selected] : [])]);
    return [...sizes].sort((one, other) => one - other);
  });
  protected readonly controls = computed(
    () => !!this.alwaysShowControls() || (this.countTotal() ?? 0) > (this.sizes()[0] ?? Infinity),
  );
  protected readonly range = computed(() => {
    const [total, filtered, hits] = [this.countTotal(), this.filterCount(), this.selectedHits()];
    const more = this.limited() ? this.word('SYSTEM.OR_MORE') : '';
    if (filtered !== null && filtered !== undefined && filtered !== '')
      return `${this.word('SYSTEM.FILTERED')} ${filtered}${this.word('SYSTEM.OF')}${total ?? ''}${more}`;
    if (total === null || total === undefined || !hits) return '';
    const range = rangeText({ hits, page: this.page() }, total, this.word) + more;
    return this.partial() ? `${range} ${this.word('SYSTEM.ON_THIS_PAGE')}` : range;
  });
}
