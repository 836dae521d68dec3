import type { Answer } from '@core/backend/answer';
import type { TextKey } from '@core/texts/dictionaries';
import type { SortKey } from '@shared/table/table-column';
import type { List } from './list';
import type { Options } from '@forms/option-list';
import type { Read } from '@core/backend/read';
import type { StoredSearch } from './ticket-navigation';

export type Order = 'asc' | 'desc';

/** Which page of the rows, and in which order. Only requests of lists that the backend pages or sorts use it. */
export interface Page {
  hits: number;
  /** From 1. */
  page: number;
  /** A field, or several where a column sorts by several. */
  sort: SortKey;
  order: Order;
}

/** The numbers of rows a page that lists offer when the backend pages them. */
export const PAGE_SIZES = [100, 200, 300, 500, 800, 1000];

type FieldOf<T> = keyof T & string;

/** What fields have in common. F: the form's values. */
interface AnyField<F> {
  /** The text for a missing value is "This field is required." or the given one. It holds while the field can be filled. */
  required?: boolean | TextKey | ((form: F) => boolean);
  shown?: (form: F) => boolean;
  disabled?: (form: F) => boolean;
  /** After the user's choice: loads what depends on it, and returns the values that change with it. */
  changed?: (form: F) => Partial<F> | void;
}

export interface SelectField<F> extends AnyField<F> {
  kind: 'native' | 'single' | 'multiple' | 'autocomplete';
  of: FieldOf<F>;
  /** The control's name in the page. */
  name: string;
  label: TextKey;
  /** Stands behind the label: " (1)". */
  suffix?: string;
  options: Options;
  /** The form holds the chosen row, not just its id. */
  whole?: boolean;
  /** In the order of the list, not by text. */
  unsorted?: boolean;
  /** Without an empty entry. */
  filled?: boolean;
  /** When the list has one entry only, it is chosen, and Clear keeps it. */
  presetOnly?: boolean;
}

export interface TextField<F> extends AnyField<F> {
  kind: 'text';
  of: FieldOf<F>;
  name: string;
  label: TextKey;
}

export interface DatesField<F> extends Omit<AnyField<F>, 'required'> {
  kind: 'dates';
  /** "from": the range has to begin somewhere, but may go on until today. */
  required?: AnyField<F>['required'] | 'from';
  from: FieldOf<F>;
  to: FieldOf<F>;
  labels: [from: TextKey, to: TextKey];
}

export type Field<F> = SelectField<F> | TextField<F> | DatesField<F>;

/** Texts under the fields, by the value that a field is for; the first one of a pair of dates. */
export type Messages<F> = { [name in FieldOf<F>]?: TextKey };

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

export interface ListDefinition<F extends object, R extends object> {
  // The filter panel

  panel: 'open' | 'collapsed';
  fields: Field<F>[];
  /** The values when the screen opens. */
  start: F;
  /** What Clear leaves; unless given, the values of the start. */
  cleared?: (form: F) => F;
  /** Search can be pressed while a slow one is under way; the newest answers. */
  overtakes?: boolean;
  /** Whether Search can be pressed. */
  ready?: (form: F) => boolean;
  /** Rules beyond required fields and the order of dates. Any message stops the search. */
  check?: (form: F) => Messages<F>;

  // The search

  runs: 'on open' | 'on search';
  /** The values that the search goes by, and with it paging and sorting; unless given, the form as it stands. */
  asked?: (form: F) => F;
  request: (form: F, page: Page) => Read;
  /** The rows of an answer; unless given, its value. */
  rows?: (answer: Answer) => any[] | null | undefined;
  /** What the table, its file and a click go by; unless given, the row as received. */
  toRow?: (received: any) => R;
  /** All rows of the search, over all pages; unless given, the answer's `@odata.count`. */
  total?: (answer: Answer) => number | undefined;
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
    kept: StoredSearch<F>;
    key?: 'filters' | 'consumptionFilters';
    /** On the way back the form is filled again, too. */
    fillsForm: boolean;
    /** Loads the lists that the filled form needs. */
    filled?: (form: F) => void;
  };
  /** A clicked row is shown in place of the table. */
  detail?: Detail<R>;
  /** Any other use of a clicked row. */
  open?: (row: R) => void;
}

/** A list is defined by a function of its state, which the definition's lists and rules may use. */
export type Define<F extends object, R extends object> = (list: List<F, R>) => ListDefinition<F, R>;
