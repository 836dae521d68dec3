import type { PageRequest } from '../pagination/pages';
import { Caption, Column, columnOf, FieldOf, SortKey, sortKey, SortOrder } from './table-column';

/** The numbers of rows a page that are offered unless a screen has its own. */
export const PAGE_SIZES = [100, 200, 300, 500, 800, 1000];

/** A group of the quick filter: a field as its column shows it, or one with a caption of its own. */
export type Facet<R> =
  | FieldOf<R>
  | {
      caption: Caption;
      id: FieldOf<R>;
      /** What a value is called; unless given, the text of the column of `id`. */
      name?: FieldOf<R> | ((row: R) => string);
      /** Tick boxes unless given. */
      kind?: 'radio' | 'range';
      collapsed?: boolean;
    };

/** A line below the rows. Each value stands in the column of its field and is formatted by it. */
export interface TotalRow<R> {
  caption?: Caption;
  values: Partial<R>;
}

/** What a table of figures needs. Functions may read signals, and so may a member that is written as a getter. */
export interface FigureSettings<R> {
  columns: readonly Column<R>[];
  /** The lines of a card, where they aren't the columns. A field stands for its column. */
  cards?: readonly (FieldOf<R> | Column<R>)[];
  /** Whether rows are cards; unless given, in windows below 576 px. */
  asCards?: () => boolean;
  rowClass?: (row: R, place: 'cell' | 'card') => string | false | null | undefined;
  /** Which rows open on a click, where not all do. */
  opens?: (row: R) => boolean;
  /** From the rows that the facets leave, and those of the page. */
  totals?: (rows: readonly R[], page: readonly R[]) => readonly TotalRow<R>[];
}

/** All that a screen says about its table. A: what the rows were searched by, in a list. */
export interface TableSettings<R, A = void> extends FigureSettings<R> {
  /** Rows have a box to tick: all, or some. */
  ticks?: boolean | ((row: R) => boolean);
  /** Finds the opened row again among rows that were loaded anew. */
  rowKey?: FieldOf<R>;
  /** Rows of the page that are folded away for now. Tools and pager count them, and stay when no other row is left. */
  folded?: (row: R) => boolean;

  facets?: readonly Facet<R>[];
  /**
   * "and", the usual: a tick narrows the rows, and with them the values on offer. "or": one ticked value lets a row pass.
   * "mixed": all values stay on offer; those of one facet add up, and facets narrow each other.
   */
  facetMode?: 'and' | 'or' | 'mixed';
  /**
   * "hidden" or "shown": how each visit begins; unless given, as the user left it last time. "fixed": without the button that
   * hides it.
   */
  facetPanel?: 'hidden' | 'shown' | 'fixed';

  /**
   * The order in which the rows come; its column is marked. `key` stands for `field` where the backend's name is no field.
   * Without either no column is marked at first. False: no heading sorts.
   */
  sort?: false | { field?: FieldOf<R>; key?: string; order?: SortOrder; by?: 'device' | 'server' };
  /** As statements sort on the device: ascending at the first click, texts without regard to case, zero among the numbers. */
  naturalOrder?: boolean;

  /** False: all rows, and no pager. */
  pages?:
    | false
    | {
        by?: 'device' | 'server';
        /** Rows a page at first. */
        hits?: number | ((asked: A) => number);
        sizes?: readonly number[];
        /** Cards have sizes of their own; not where the backend pages. With `oneChoice` a chosen size holds for both. */
        onCards?: { hits: number; sizes: readonly number[]; oneChoice?: boolean };
        /** Links and sizes also where all rows fit on the smallest page. */
        alwaysShowControls?: boolean;
      };

  /** The search box looks for a plain text in the columns and facets of the page in view. False: no box. */
  search?:
    | false
    | {
        /** These in place of columns and facets; a field as its column shows it. */
        fields?: readonly (FieldOf<R> | Column<R>)[];
        /** The text may be a pattern, such as "12.3|open". */
        pattern?: boolean;
        /** Searches all rows; the pager counts what is left. */
        allPages?: boolean;
      };
  /** What the user has set and a new search leaves as it is. */
  keeps?: readonly ('search text' | 'page size')[];
  /** Download and the search box show also without rows. */
  toolsWithoutRows?: boolean;

  /** This many first columns, three at most, stay in view while the others scroll. */
  frozen?: number;
  /** The rows scroll under their header, within this percentage of the window's height. */
  height?: number;
  /** Columns keep their `width`, or share the room equally; `height` is 50 unless given. */
  fixedLayout?: boolean;
  /** Captions are the keys of labels, drawn by `tes-label` with their help. */
  useCustomLabels?: boolean;
}

/** What the rows in hand were loaded with. Where the backend pages or sorts, pager and arrow show just this. */
export interface LoadedPage extends PageRequest {
  sort: SortKey;
  order: SortOrder;
  /** Rows on all pages. */
  total: number;
  /** Pages, where the backend counts them itself. */
  pages?: number;
}

/** The order before the user has chosen one; without any, `sort` is empty. */
export function firstOrder<R>({ sort, columns }: TableSettings<R, never>): Pick<LoadedPage, 'sort' | 'order'> {
  const { field, key, order = 'asc' } = sort || {};
  return { sort: key ?? (field && sortKey(columnOf(columns, field))) ?? '', order };
}
