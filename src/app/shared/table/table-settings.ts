import type { PageRequest } from '../pagination/pages';
import { Caption, Column, columnOf, FieldOf, SortKey, sortKey, SortOrder } from './table-column';

/** The default page sizes to choose from. */
export const PAGE_SIZES = [100, 200, 300, 500, 800, 1000];

/** A group of values in the quick filter: just a field, shown as in its column, or a field with a caption of its own. */
export type Facet<R> =
  | FieldOf<R>
  | {
      caption: Caption;
      id: FieldOf<R>;
      /** The text for a value; by default the text of the column of `id`. */
      name?: FieldOf<R> | ((row: R) => string);
      /** Kind of control; tick boxes by default. */
      kind?: 'radio' | 'range';
      collapsed?: boolean;
    };

/** A line of totals below the rows. Each value stands in the column of its field and is formatted like it. */
export interface TotalRow<R> {
  caption?: Caption;
  values: Partial<R>;
}

/** Describes a table of figures. Its functions may read signals, and so may members that are written as getters. */
export interface FigureSettings<R> {
  columns: readonly Column<R>[];
  /** The lines of a card, if they differ from the columns. A field stands for its column. */
  cards?: readonly (FieldOf<R> | Column<R>)[];
  /** Whether rows are drawn as cards; by default in windows below 576 px. */
  asCards?: () => boolean;
  rowClass?: (row: R, place: 'cell' | 'card') => string | false | null | undefined;
  /** Which rows open on a click; by default all. */
  opens?: (row: R) => boolean;
  /** Computes the totals from all rows that the facets leave, or from those of the current page. */
  totals?: (rows: readonly R[], page: readonly R[]) => readonly TotalRow<R>[];
}

/** Rows with a tick box, and rows that are folded away. */
interface RowSettings<R> {
  /** Gives all rows a tick box, or only those for which the function returns true. */
  ticks?: boolean | ((row: R) => boolean);
  /** Field that identifies a row. It finds the opened row again after the rows were reloaded. */
  rowKey?: FieldOf<R>;
  /** Rows that sum up others. The pager doesn't count them among those that the quick filter leaves. */
  isTotal?: (row: R) => boolean;
  /** Rows that are folded away for now. Tools and pager still count them, and stay visible even when all rows are folded. */
  folded?: (row: R) => boolean;
}

/** The table's measures, for wide or high tables. */
interface SizeSettings {
  /** Number of leading columns, at most three, that stay in view while the others scroll sideways. */
  frozen?: number;
  /** Lets the rows scroll under their header; the value is the table's greatest height, as a percentage of the window's. */
  height?: number;
  /**
   * Gives columns exactly their `width`, and shares the rest of the room equally among those without one. `height` is then 50
   * by default.
   */
  fixedLayout?: boolean;
}

/** How the tools around the table behave: quick filter, sorting, search box and download button. */
interface ToolSettings {
  /**
   * How ticked facet values combine. "and", the default: each tick narrows the rows, and with them the values on offer. "or": a
   * row needs just one of the ticked values. "mixed": a row needs one ticked value of each facet; all values stay on offer.
   */
  facetMode?: 'and' | 'or' | 'mixed';
  /**
   * State of the quick filter when the screen opens: "hidden" or "shown"; by default as the user last left it. "fixed" always
   * shows it, without the button that hides it.
   */
  facetPanel?: 'hidden' | 'shown' | 'fixed';
  /** Sorting on the device then starts ascending at the first click, ignores case, and keeps zero among the numbers. */
  naturalOrder?: boolean;
  /** Choices of the user that survive a new search. */
  keeps?: readonly ('search text' | 'page size')[];
  /** Shows the download button and the search box even when there are no rows. */
  toolsWithoutRows?: boolean;
  /** Captions are keys of labels, drawn by `tes-label` with their help. */
  useCustomLabels?: boolean;
}

/**
 * Everything that a screen says about its table. In a list, `A` is the type of the filter values that the rows were searched
 * with. Besides `columns`, most tables need only the members below.
 */
export interface TableSettings<R, A = void> extends FigureSettings<R>, RowSettings<R>, SizeSettings, ToolSettings {
  facets?: readonly Facet<R>[];
  /**
   * The order in which the rows arrive; the header marks its column. Use `key` instead of `field` where the backend's name for
   * the order isn't a field of the row. Without either, no column is marked at first. False turns sorting off.
   */
  sort?: false | { field?: FieldOf<R>; key?: string; order?: SortOrder; by?: 'device' | 'server' };
  /** Paging. False shows all rows without a pager. */
  pages?: false | Paging<A>;
  /** The search box looks for plain text in the rows of the current page. False removes it. */
  search?: false | RowSearch<R>;
}

interface Paging<A> {
  by?: 'device' | 'server';
  /** The initial number of rows a page. */
  hits?: number | ((asked: A) => number);
  sizes?: readonly number[];
  /**
   * Separate page sizes for cards, unless the backend pages. With `oneChoice`, a size that the user chooses applies to both
   * table and cards.
   */
  onCards?: { hits: number; sizes: readonly number[]; oneChoice?: boolean };
  /** Shows page links and sizes even when all rows fit on the smallest page. */
  alwaysShowControls?: boolean;
}

interface RowSearch<R> {
  /**
   * Searches only these, a field as its column shows it. By default the search looks at all columns and facets as they are shown
   * and, without a `pattern`, at all other fields of the row.
   */
  fields?: readonly (FieldOf<R> | Column<R>)[];
  /** The search text may be a regular expression, such as "12.3|open". */
  pattern?: boolean;
  /** Searches all pages, not just the current one; the pager then counts the rows found. */
  allPages?: boolean;
}

/**
 * Page and order with which the current rows were loaded. Where the backend pages or sorts, the pager and the header's arrow
 * show these.
 */
export interface LoadedPage extends PageRequest {
  sort: SortKey;
  order: SortOrder;
  /** Number of rows on all pages. */
  total: number;
  /** Whether there may be more rows than these, because only so many were asked for. */
  limited?: boolean;
  /** Number of pages, where the backend counts them itself. */
  pages?: number;
}

/** The order before the user chooses one; `sort` is empty if the settings name none. */
export function firstOrder<R>({ sort, columns }: TableSettings<R, never>): Pick<LoadedPage, 'sort' | 'order'> {
  const { field, key, order = 'asc' } = sort || {};
  return { sort: key ?? (field && sortKey(columnOf(columns, field))) ?? '', order };
}
