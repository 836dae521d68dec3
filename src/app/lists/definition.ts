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

/** What a list was searched for. Paging, sorting and the way back from a ticket repeat it. */
export interface Question<F> {
  asked: F;
  page: Page;
}

/** The rows of a search, together with what was searched for. */
export interface Found<F, R, A = unknown> extends Question<F> {
  rows: readonly R[];
  total: number;
  /** Whether there may be more rows than `total`: as many arrived as the request allowed, and nobody has counted the others. */
  limited: boolean;
  pageCount?: number;
  /** The whole answer, for totals and rights. */
  answer: Answer<A>;
}

/** The file behind the download button: a spreadsheet created here, or a file that the backend creates. */
export type ListFile<F, R> = Sheet<R> | { of: 'form' | 'last search'; request: (form: F, page: Page) => Read };

/** What to take from an answer, where it isn't simply an array of rows with its `@odata.count`. `A` is the answer's value. */
interface AnswerReading<F, R, A> {
  /** Extracts the rows; by default the value itself. */
  rows?: (value: A, page: Page) => readonly R[] | null | undefined;
  /** Extracts the number of rows on all pages. */
  total?: (value: A, answer: Answer<A>) => number | undefined;
  /** Extracts the number of pages, where the backend counts them itself. */
  pageCount?: (value: A) => number | undefined;
  /** Extracts the number of the delivered page, where the backend tells it; by default it is the requested one. */
  pageNumber?: (value: A) => number | undefined;
  /**
   * Called after each successful answer, even one without rows. Further requests for these rows go through `list.search.later`.
   */
  answered?: (found: Found<F, R, A>) => void;
  /** False hides the messages that come with a successful answer. */
  messages?: boolean;
  /** The message when nothing was found: the key of a text, or the id of one that the backend keeps. */
  none?: TextKey | { message: string };
}

/** What a click on a row does. Most lists need one of these, or none. */
interface RowClick<F, R> {
  /** Shows the row's values instead of the table. */
  detail?: Detail<R>;
  /** Opens the row's ticket. On the way back from there, the filter panel is filled in again and the search is repeated. */
  tickets?: {
    number: FieldOf<R>;
    stored: StoredSearch<F>;
    key?: 'filters' | 'consumptionFilters';
    /** Loads the lists of options that the filter panel needs when it is filled in again on the way back. */
    loadLists?: (form: F) => void;
  };
  /** Does anything else. */
  open?: (row: R) => void;
}

/**
 * Describes a whole list screen. `F` is the type of the filter panel's values, `R` that of a row, and `A` that of the answer's
 * value, where that isn't simply the array of rows.
 *
 * A plain report has `panel`, `start` and `fields` for its filters, the members below, `columns`, and perhaps `facets` and
 * `sort`. The rest is for screens that need more.
 */
export interface ListDefinition<F extends object, R extends object, A = R[]>
  extends PanelDefinition<F>, TableSettings<R, F>, AnswerReading<F, R, A>, RowClick<F, R> {
  runs: 'on open' | 'on search';
  /** With `runs: 'on open'`, waits with the first search until these lists of options have loaded or failed. */
  waitsFor?: readonly Pick<OptionList<unknown>, 'whenEnded'>[];
  /** Return true while the screen prepares the first search itself: the loading sign is then shown already. */
  preparing?: () => boolean;
  request: (form: F, page: Page) => Read<A>;
  file?: ListFile<F, R>;
}
