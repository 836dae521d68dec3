import type { Answer } from '@core/backend/answer';
import type { Read } from '@core/backend/read';
import type { TextKey } from '@core/texts/dictionaries';
import type { OptionList } from '@forms/option-list';
import type { PanelDefinition } from './filter-panel';
import type { Found, List } from './list';
import type { Order, Page } from './page';
import type { StoredSearch } from './ticket-navigation';

/** The numbers of rows a page that lists offer when the backend pages them. */
export const PAGE_SIZES = [100, 200, 300, 500, 800, 1000];

type FieldOf<T> = keyof T & string;

/** R: a row. Its values are texts, numbers, or parts such as icons and links (`CellPart`); formatted ones sort by value. */
export interface Column<R> {
  /** Empty for a column of icons that speak for themselves. */
  caption: TextKey | '';
  field: FieldOf<R>;
  /**
   * "day", "money" and "amount" (money without its symbol) format what the backend sends. "number" only sorts by value. "date"
   * shows a text that is ready and sorts by the row's `…_Timestamp`.
   */
  type?: 'day' | 'money' | 'amount' | 'number' | 'date';
  /** The field to sort by, when it is another one. */
  sortBy?: FieldOf<R> | FieldOf<R>[];
  class?: string;
  width?: number;
  /** Hidden until the user chooses it. */
  optional?: boolean;
}

/** A group of the quick filter: a field under its column's caption, or one with a caption of its own. */
export type Facet<R> = FieldOf<R> | { caption: TextKey; id: FieldOf<R>; name?: FieldOf<R> };

/** The file of the download button: a sheet built here of all rows received, or of those that the quick filter leaves, or a file that the backend builds. */
export type ListFile<F, R> =
  /** Without columns of its own the sheet has those of the table. */
  | { name: string; columns?: Pick<Column<R>, 'caption' | 'field' | 'type'>[]; rows?: 'all' | 'shown' }
  | { of: 'form' | 'last search'; request: (form: F, page: Page) => Read };

/** A row's values, shown in place of the table. */
export interface Detail<R> {
  /** Stands behind "Displaying". */
  title: FieldOf<R>;
  groups: { caption?: TextKey; fields: DetailField<R>[] }[];
}

export interface DetailField<R> {
  caption: TextKey;
  field: FieldOf<R>;
  type?: 'day' | 'money' | 'amount';
  /** Of a text that may be long. */
  lines?: number;
}

/** F: the values of the filter panel. R: a row. A: the value of the answer, where that isn't the plain list of rows. */
export interface ListDefinition<F extends object, R extends object, A = R[]> extends PanelDefinition<F> {
  // The search

  runs: 'on open' | 'on search';
  /** The search "on open" waits until these lists have answered or failed. */
  waitsFor?: readonly Pick<OptionList<unknown>, 'whenEnded'>[];
  request: (form: F, page: Page) => Read<A>;
  /** The rows of an answer, as the table, its file and a click go by them; unless given, its value. */
  rows?: (value: A) => readonly R[] | null | undefined;
  /** All rows of the search, over all pages; unless given, the answer's `@odata.count`. */
  total?: (value: A, answer: Answer<A>) => number | undefined;
  /** After each sound answer, also one without rows. `list.search.later` asks for what belongs to it. */
  answered?: (found: Found<F, R, A>) => void;
  /** The text for an answer without rows, or the id of one that the backend keeps. */
  none?: TextKey | { message: string };

  // The table

  columns: Column<R>[];
  /** Each row has a box to tick. */
  ticks?: boolean;
  facets?: Facet<R>[];
  sort: { field: FieldOf<R>; order: Order; by?: 'device' | 'server' };
  pages?: { by?: 'device' | 'server'; hits?: number | ((form: F) => number) };
  file?: ListFile<F, R>;
  /** A clicked row opens its ticket, and the way back repeats the search. */
  tickets?: {
    number: FieldOf<R>;
    stored: StoredSearch<F>;
    key?: 'filters' | 'consumptionFilters';
    /** On the way back the form is filled again, too. */
    fillsForm: boolean;
    /** Loads the lists that the filled form needs. */
    loadLists?: (form: F) => void;
  };
  /** A clicked row is shown in place of the table. */
  detail?: Detail<R>;
  /** Any other use of a clicked row. */
  open?: (row: R) => void;
}

/** A list is defined by a function of its state, which the definition's lists and rules may use. */
export type Define<F extends object, R extends object, A = R[]> = (list: List<F, R, A>) => ListDefinition<F, R, A>;
