import { computed, Signal } from '@angular/core';
import { cutPage, keepWithin, pageCount, PageRequest } from '../pagination/pages';
import { narrowRows, QuickFilterConfig, QuickFilterDefinition } from '../quick-filter/facets';
import { CellTexts } from './cell-texts.service';
import { matcher, rowWords } from './search';
import { sortRows } from './sort';
import { Column, columnOf, isDate, isNumber, sameKey, shownColumns, sortKey, SortOrder } from './table-column';
import { Facet, firstOrder, LoadedPage, PAGE_SIZES, TableSettings } from './table-settings';
import { TableState } from './table-state';

interface Sources<R> {
  rows: Signal<readonly R[]>;
  settings: Signal<TableSettings<R, any>>;
  state: Signal<TableState<R>>;
  loaded: Signal<LoadedPage | null | undefined>;
  asCards: Signal<boolean>;
}

/**
 * Works out which rows and columns a table shows, from its settings and the user's choices. The steps are always the same: all
 * rows, narrowed by the facets, sorted, cut into pages, narrowed by the search text.
 */
export class TableView<R extends object> {
  constructor(
    private readonly given: Sources<R>,
    private readonly texts: CellTexts,
  ) {}

  private readonly settings = computed(() => this.given.settings());
  private readonly state = computed(() => this.given.state());

  // Columns

  private readonly offered = computed(() => shownColumns(this.settings().columns));
  readonly chooser = computed(() => {
    const entries = this.offered()
      .filter(({ optional }) => optional)
      .map((column) => this.chooserEntry(column));
    return entries.filter(({ key }, i) => entries.findIndex((other) => other.key === key) === i);
  });
  readonly columns = computed(() =>
    this.offered().filter(
      (column) => !column.optional || this.state().chosenColumns().includes(this.chooserEntry(column).key),
    ),
  );

  // Facets

  readonly facets = computed((): QuickFilterConfig | null => {
    const { facets, facetMode } = this.settings();
    if (!facets?.length || !this.given.rows().length) return null;
    return { filters: facets.map((facet) => this.facet(facet)), logicalType: facetMode === 'or' ? 'or' : 'and' };
  });
  private readonly selections = computed(() => this.state().facets.selections(this.facets()));
  private readonly filtered = computed(() => narrowRows(this.given.rows(), this.selections()));
  /** The rows from which the facets take the values on offer. */
  readonly facetRows = computed(() =>
    (this.settings().facetMode ?? 'and') === 'and' ? this.filtered() : this.given.rows(),
  );

  // Order

  readonly serverSorts = computed(() => (this.settings().sort || {}).by === 'server');
  readonly sortable = computed(() => {
    if (this.settings().sort === false) return [];
    const hasOrder = (column: Column<R>) => sortKey(column) || (!this.serverSorts() && (column.value ?? column.sortBy));
    return this.columns().filter((column) => column.sortBy !== false && hasOrder(column));
  });
  /** The sorted column, whose heading shows the arrow. */
  readonly marked = computed((): { column: Column<R> | undefined; order: SortOrder } => {
    const chosen = this.state().order();
    if (chosen) return { column: this.settings().columns[chosen.column], order: chosen.order };
    const { sort, order } = (this.serverSorts() && this.given.loaded()) || firstOrder(this.settings());
    const column = this.sortable().find((each) => sameKey(sortKey(each), sort) || each.field === sort);
    return { column: sort ? column : undefined, order };
  });
  /** All rows that the facets leave, sorted. Until the user sorts, they keep the order in which they arrived. */
  readonly sorted = computed(() => {
    const chosen = this.state().order();
    const column = chosen && this.settings().columns[chosen.column];
    return column ? sortRows(this.filtered(), column, chosen.order, this.settings().naturalOrder) : this.filtered();
  });

  // Search

  private readonly search = computed(() => this.settings().search || {});
  private readonly term = computed(() => (this.settings().search === false ? '' : this.state().searchText()));
  /** Tells whether a row contains the search text; null while there is none. */
  readonly matches = computed((): ((row: R) => boolean) | null => {
    const term = this.term();
    if (!term) return null;
    const [holdsTerm, words] = [matcher(term, this.search().pattern), this.words()];
    return (row) => holdsTerm(words.get(row) ?? '');
  });
  /** The searchable words of each row. They are joined once, not again at each key press. */
  private readonly words = computed((): ReadonlyMap<R, string> => {
    const { columns, facets = [] } = this.settings();
    const { fields, allPages, pattern } = this.search();
    const searched = fields?.map((field) => (typeof field === 'string' ? columnOf(columns, field) : field)) ?? [
      ...new Set([...this.offered(), ...facets.map((facet) => this.facetColumn(facet))]),
    ];
    const markup = columns.filter(({ type }) => type === 'html').map(({ field }) => field as string);
    const isText = (field: string) => !markup.includes(field);
    // A pattern may rely on the position of each value, so an empty one still gets its blank. A plain text also finds what no
    // column shows, such as a number that stands in the row's details.
    const wordsOf = (row: R) => [
      ...searched.map((column) => this.texts.words(column, row)).filter((words) => words || pattern),
      ...(fields || pattern ? [] : [rowWords(row, Object.keys(row).filter(isText))]),
    ];
    return new Map((allPages ? this.given.rows() : this.pageRows()).map((row) => [row, wordsOf(row).join(' ')]));
  });
  /** The rows that are then cut into pages. */
  private readonly paged = computed((): readonly R[] => {
    const matches = this.search().allPages && this.matches();
    return matches ? this.sorted().filter(matches) : this.sorted();
  });

  // Pages

  private readonly paging = computed(() => this.settings().pages || {});
  readonly serverPages = computed(() => this.paging().by === 'server');
  private readonly cardPaging = computed(() => (this.given.asCards() ? this.paging().onCards : undefined));
  private readonly firstSize = computed(() => {
    const { hits } = this.paging();
    return this.cardPaging()?.hits ?? (typeof hits === 'function' ? this.given.loaded()?.hits : hits);
  });
  private readonly hits = computed(() => {
    const loaded = this.given.loaded()?.hits;
    if (this.serverPages() && loaded) return loaded;
    return this.chosenSize()() ?? this.firstSize() ?? (this.given.asCards() ? 100 : 1000);
  });
  readonly pager = computed(() => {
    const loaded = this.serverPages() ? this.given.loaded() : null;
    const [hits, left, first] = [this.hits(), this.paged().length, this.firstSize()];
    const pages = loaded ? (loaded.pages ?? pageCount(loaded.total, hits)) : pageCount(left, hits);
    const narrowed = this.selections().length > 0;
    const { isTotal = () => false } = this.settings();
    const searchedAll = this.search().allPages && !narrowed;
    // Where the backend pages, the facets, the order and any search only see the page that is here.
    const partial = loaded
      ? narrowed || !!this.state().order() || !!this.term()
      : !!this.term() && !this.search().allPages;
    return {
      hits,
      pages,
      page: loaded?.page ?? keepWithin(this.state().page(), pages),
      total: !loaded && searchedAll ? left : (this.given.loaded()?.total ?? this.given.rows().length),
      limited: !!this.given.loaded()?.limited,
      filterCount: narrowed && !(loaded && pages > 1) ? this.paged().filter((row) => !isTotal(row)).length : null,
      partial: partial && pages > 1,
      // The initial size stays on offer after the user has chosen another.
      sizes: [...(this.cardPaging()?.sizes ?? this.paging().sizes ?? PAGE_SIZES), ...(first ? [first] : [])],
      alwaysShowControls: !!this.paging().alwaysShowControls,
    };
  });
  /**
   * Changes when the user turns the page, changes its size or sorts, but not when the rows are narrowed or a phone is turned.
   */
  readonly position = computed((): string => {
    const { column, order } = this.marked();
    const size = this.serverPages() ? this.hits() : this.chosenSize()();
    return [size, this.pager().page, column && this.settings().columns.indexOf(column), order].join();
  });
  readonly pageRows = computed((): readonly R[] => {
    const { pages, folded } = this.settings();
    const rows = this.serverPages() || pages === false ? this.paged() : cutPage(this.paged(), this.pager());
    return folded ? rows.filter((row) => !folded(row)) : rows;
  });
  /** True when the page has rows, but all of them are folded away. */
  readonly allFolded = computed(() => this.paged().length > 0 && !this.pageRows().length);

  /**
   * Sorts on the device. The first click on a column sorts descending, or ascending with `naturalOrder`; each further click
   * turns the order round.
   */
  sortBy(column: Column<R>): void {
    const now = this.marked();
    const [first, second] = this.settings().naturalOrder ? (['asc', 'desc'] as const) : (['desc', 'asc'] as const);
    const order = now.column === column && now.order === first ? second : first;
    this.state().order.set({ column: this.settings().columns.indexOf(column), order });
    this.state().page.set(1);
  }

  turn({ hits, page }: PageRequest): void {
    if (hits !== this.hits()) this.chosenSize().set(hits);
    this.state().page.set(page);
  }

  searchFor(text: string): void {
    this.state().searchText.set(text);
    if (this.search().allPages) this.state().page.set(1);
  }

  private chosenSize() {
    const cards = this.cardPaging();
    return cards && !cards.oneChoice ? this.state().cardSize : this.state().size;
  }

  private chooserEntry(column: Column<R>): { key: string; name: string } {
    const group = typeof column.optional === 'boolean' ? '' : this.texts.caption(column.optional);
    if (group) return { key: `group ${group}`, name: group };
    return { key: `column ${this.settings().columns.indexOf(column)}`, name: this.texts.caption(column.caption) };
  }

  /** The column whose text names the values of a facet. */
  private facetColumn(facet: Facet<R>): Column<R> {
    const name = typeof facet === 'string' ? facet : (facet.name ?? facet.id);
    return typeof name === 'function' ? { text: name } : columnOf(this.settings().columns, name);
  }

  private facet(facet: Facet<R>): QuickFilterDefinition {
    const column = this.facetColumn(facet);
    const own: Exclude<Facet<R>, string> = typeof facet === 'string'
      ? { caption: column.caption ?? '', id: facet }
      : facet;
    return {
      filterName: this.texts.caption(own.caption),
      filterId: own.id,
      filterDescription: (row: R) =>
        column.type === 'html' ? this.texts.words(column, row) : this.texts.content(column, row, 'cell'),
      byValue: isDate(column.type) || isNumber(column.type),
      filterType: own.kind,
      filterCollapsed: own.collapsed,
    };
  }
}
