import type { TextKey } from '@core/texts/dictionaries';
import type { CellValue } from './cell';

/** A row is a record of the screen. The table never changes it. */
export type TableRow = Record<string, any>;
export type FieldOf<R> = keyof R & string;

export type SortOrder = 'asc' | 'desc';
/** A field to sort by, or several where the backend sorts by several. */
export type SortKey = string | readonly string[];
export type Side = 'top' | 'left' | 'right' | 'bottom';

/** Key of a text, or a function for a caption that is composed or comes from the backend. */
export type Caption = TextKey | '' | (() => string);

/** Where a value is shown; its text may differ. Search and facets use the text of "cell". */
export type Place = 'cell' | 'card' | 'detail' | 'sheet';

/** The formats of `dateFormat`. "date" shows the year; "day" leaves it out, except in a spreadsheet. */
export type DateType = 'day' | 'dayTime' | 'date' | 'dateTime' | 'dateTimeSeconds';
/** "amount" is money without the currency symbol. "number" is shown unformatted. */
export type NumberType = 'money' | 'amount' | 'number';

export interface CellHelp {
  text: string;
  /** Heading of the help; "Info" by default. */
  title?: string;
  side?: Side;
}

/**
 * Describes a value of a row and how it is formatted in a table, on a card, in a detail view or in a spreadsheet. Its functions
 * may read signals.
 */
export interface Column<R> {
  /** Heading of the column. Leave it out for icons that speak for themselves. */
  caption?: Caption;
  /** The field that holds the value. */
  field?: FieldOf<R>;
  /** Computes the value, for one that is nested or derived. It is formatted and sorted like that of a field. */
  value?: (row: R) => unknown;
  /**
   * How the value is formatted. Dates and numbers are sorted by value and never wrap. "html" renders markup, sanitised by
   * Angular.
   */
  type?: DateType | NumberType | 'yes/no' | 'html';
  /** Currency code for the type "money"; BRL by default. */
  currency?: (row: R) => string | null | undefined;
  /**
   * Whether dates read "Today" and "Yesterday". By default they do in cells and on cards; true adds details, false turns it off
   * everywhere.
   */
  relative?: boolean;
  /** Replaces the formatted value by a text, or by parts such as icons and buttons. Sorting still goes by the value. */
  text?: (row: R, place: Place) => CellValue;
  /** Exports the raw value, so that the spreadsheet can calculate with it: N number, M money, P percentage, RD date. */
  sheetType?: 'N' | 'M' | 'P' | 'RD';
  /** What to sort by instead of the value; false for a column that can't be sorted. */
  sortBy?: FieldOf<R> | FieldOf<R>[] | ((row: R) => unknown) | false;
  /** The backend's name for sorting by this column, where that isn't a field of the row. */
  sortKey?: string;
  /** CSS classes. A text applies to the heading too, a function to single cells. */
  class?: string | ((row: R) => string | false | null | undefined);
  /** Help text that opens on a cell by hover, tap or keyboard. */
  help?: (row: R) => string | CellHelp | false | null | undefined;
  captionHelp?: Caption;
  /** Width in pixels. It is a minimum that gives way when the table gets too wide, or exact with `fixedLayout`. */
  width?: number;
  /** Hides the column until the user chooses it. Optional columns with the same caption here are shown and hidden together. */
  optional?: boolean | Caption;
  /** While this returns false, the column is left out everywhere: table, column chooser, search and spreadsheet. */
  shown?: () => boolean;
  /** Name of the `tesCell` template that draws the cells; by default the column's field. */
  template?: string;
}

export const isDate = (type: Column<unknown>['type']): type is DateType => !!type && /^(day|date)/.test(type);
export const isNumber = (type: Column<unknown>['type']): type is NumberType =>
  type === 'money' || type === 'amount' || type === 'number';

export const valueOf = <R>({ field, value }: Column<R>, row: R): unknown => (value ? value(row) : field && row[field]);

export const shownColumns = <C extends Pick<Column<unknown>, 'shown'>>(columns: readonly C[]): C[] =>
  columns.filter(({ shown }) => shown?.() ?? true);

/** The column of a field. Cards, details and facets name columns this way; a field that has no column is shown unformatted. */
export const columnOf = <R>(columns: readonly Column<R>[], field: FieldOf<R>): Column<R> =>
  columns.find((column) => column.field === field) ?? { field };

export const sameKey = (one: SortKey | null | undefined, other: SortKey | null | undefined): boolean =>
  String(one ?? '') === String(other ?? '');

/** Identifies a column's order, for requests to the backend and for the arrow in the header. */
export const sortKey = <R>({ sortKey: key, sortBy, field }: Column<R>): SortKey | undefined =>
  key ?? (sortBy && typeof sortBy !== 'function' ? sortBy : field);
