import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { pageLinks, PageRequest, rangeText } from './pages';
import { PagerComponent } from './pager.component';

/** The pager of a list whose rows its host holds or loads: it asks for a page, and shows the one it is told. */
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
  private readonly texts = inject(TextsService);

  /** Rows of the whole list. */
  readonly countTotal = input<number | null>();
  /** Rows that a quick filter has left; absent without one. */
  readonly filterCount = input<number | '' | null>();
  /** Links and sizes also where every row fits on the smallest page. */
  readonly alwaysShowControls = input<boolean | null>(false);
  /** The page sizes on offer. */
  readonly hits = input.required<readonly number[]>();
  readonly selectedHits = input<number | null>();
  /** Whole pages; a fraction counts as one more. */
  readonly pageCount = input<number | null>();
  readonly selectedPage = input<number | null>();

  readonly filter = output<PageRequest>();

  protected readonly page = computed(() => this.selectedPage() ?? 1);
  protected readonly pages = computed(() => Math.ceil(this.pageCount() ?? 0));
  protected readonly links = computed(() => pageLinks(this.pages(), this.page(), 6));
  /** The size in force is always on offer, so that a list that starts with few rows can be paged. */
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
    if (filtered !== null && filtered !== undefined && filtered !== '')
      return `${this.texts.translateLabel('SYSTEM.FILTERED')} ${filtered}${this.texts.translateLabel('SYSTEM.OF')}${total ?? ''}`;
    if (total === null || total === undefined || !hits) return '';
    return rangeText({ hits, page: this.page() }, total, (key) => this.texts.translateLabel(key));
  });
}
