import type { Answer } from '@core/backend/answer';
import type { Read } from '@core/backend/read';
import type { TextKey } from '@core/texts/dictionaries';
import type { OptionList } from '@forms/option-list';
import type { FieldOf } from '@shared/table/table-column';
import type { TableSettings } from '@shared/table/table-settings';
import type { Detail, Sheet } from './columns';
import type { PanelDefinition } from './filter-panel';
import type { Page } from './page';
import type { StoredSearch } from './ticket-navigation';

/** What a list asks for: paging, sorting and the way back from a ticket repeat it. */
export interface Question<F> {
  asked: F;
  page: Page;
}

/** Rows, and the search that brought them. */
export interface Found<F, R, A = unknown> extends Question<F> {
  rows: readonly R[];
  total: number;
  pageCount?: number;
  /** All of it, for totals and rights. */
  answer: Answer<A>;
}

/** The file of the download button: a sheet that is built here, or a file that the backend builds. */
export type ListFile<F, R> =
  | Sheet<R>
  | {
      of: 'form' | 'last search';
      request: (form: F, page: Page) => Read;
      /** A file of the form is asked for also while Search can't be pressed. */
      anyTime?: boolean;
      /** Dates of the form that end before they begin stop a search, but not the file. */
      anyOrder?: boolean;
    };

/** F: the values of the filter panel. R: a row. A: the value of the answer, where that isn't the plain list of rows. */
export interface ListDefinition<F extends object, R extends object, A = R[]>
  extends PanelDefinition<F>, TableSettings<R, F> {
  // The search

  runs: 'on open' | 'on search';
  /** The search "on open" waits until these lists have answered or failed. */
  waitsFor?: readonly Pick<OptionList<unknown>, 'whenEnded'>[];
  /** The screen is about to start the first search itself; the loading sign turns already. */
  preparing?: () => boolean;
  request: (form: F, page: Page) => Read<A>;
  /** The rows of an answer, as the table, its file and a click go by them; unless given, its value. */
  rows?: (value: A, page: Page) => readonly R[] | null | undefined;
  /** All rows of the search, over all pages; unless given, the answer's `@odata.count`. */
  total?: (value: A, answer: Answer<A>) => number | undefined;
  /** The number of pages, where the backend counts them itself. */
  pageCount?: (value: A) => number | undefined;
  /** The page that the rows belong to, where the backend says so; else it is the one asked for. */
  pageNumber?: (value: A) => number | undefined;
  /** After each sound answer, also one without rows. `list.search.later` asks for what belongs to it. */
  answered?: (found: Found<F, R, A>) => void;
  /** False: the messages of a sound answer are not shown. */
  messages?: boolean;
  /** The text for an answer without rows, or the id of one that the backend keeps. */
  none?: TextKey | { message: string };

  // Beside the table's own settings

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
