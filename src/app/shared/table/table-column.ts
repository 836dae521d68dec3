import type { TextKey } from '@core/texts/dictionaries';
import type { CellValue } from './cell';

/** A row is the screen's own record. The table only reads it. */
export type TableRow = Record<string, any>;
export type FieldOf<R> = keyof R & string;

export type SortOrder = 'asc' | 'desc';
/** A field, or several of them where the backend sorts by several. */
export type SortKey = string | readonly string[];
export type Side = 'top' | 'left' | 'right' | 'bottom';

/** The key of a text, or a function for one that is put together or comes from the backend. */
export type Caption = TextKey | '' | (() => string);

/** Where a value is shown. Search and facets go by "cell". */
export type Place = 'cell' | 'card' | 'detail' | 'sheet';

/** The formats of `dateFormat`: "date" has the year, "day" has it only in a sheet. */
export type DateType = 'day' | 'dayTime' | 'date' | 'dateTime' | 'dateTimeSeconds';
/** "amount" is money without its symbol. "number" is shown as it is. */
export type NumberType = 'money' | 'amount' | 'number';

export interface CellHelp {
  text: string;
  /** "Info" unless given. */
  title?: string;
  side?: Side;
}

/** A value of a row and how it reads, in a table, on a card, in a detail or in a sheet. Its functions may read signals. */
export interface Column<R> {
  /** None for a column of icons that speak for themselves. */
  caption?: Caption;
  /** The field that holds the value. */
  field?: FieldOf<R>;
  /** A value that is nested or worked out. It is formatted and sorted like a field's. */
  value?: (row: R) => unknown;
  /** Formats the value. Dates and numbers sort by value and never break. "html" shows markup, cleaned by the framework. */
  type?: DateType | NumberType | 'yes/no' | 'html';
  /** Of "money"; BRL unless given. */
  currency?: (row: R) => string | null | undefined;
  /** Dates read "Today" and "Yesterday" in cells and on cards. True: in a detail too; false: nowhere. */
  relative?: boolean;
  /** What is shown in place of the formatted value: a text, or parts such as icons and buttons. The order stays the value's. */
  text?: (row: R, place: Place) => CellValue;
  /** A sheet gets the value itself, to reckon with: as number, money, percentage or date. */
  sheetType?: 'N' | 'M' | 'P' | 'RD';
  /** What to sort by in place of the value; false for a heading that doesn't sort. */
  sortBy?: FieldOf<R> | FieldOf<R>[] | ((row: R) => unknown) | false;
  /** The backend's name for this order, where that is no field of the row. */
  sortKey?: string;
  /** A text styles the heading too; a function styles single cells. */
  class?: string | ((row: R) => string | false | null | undefined);
  /** Opens on a cell by hover, tap or keyboard. */
  help?: (row: R) => string | CellHelp | false | null | undefined;
  captionHelp?: Caption;
  /** Pixels: the least as long as the table has room for it, or exact with `fixedLayout`. */
  width?: number;
  /** Hidden until the user chooses it. Columns that name the same caption here are chosen together. */
  optional?: boolean | Caption;
  /** While false, the column is in neither table, chooser, search nor sheet. */
  shown?: () => boolean;
  /** The `tesCell` template that draws the cells; unless given, the one named like the field. */
  template?: string;
}

export const isDate = (type: Column<unknown>['type']): type is DateType => !!type && /^(day|date)/.test(type);
export const isNumber = (type: Column<unknown>['type']): type is NumberType =>
  type === 'money' || type === 'amount' || type === 'number';

export const valueOf = <R>({ field, value }: Column<R>, row: R): unknown => (value ? value(row) : field && row[field]);

export const shownColumns = <C extends Pick<Column<unknown>, 'shown'>>(columns: readonly C[]): C[] =>
  columns.filter(({ shown }) => shown?.() ?? true);

/** Cards, details and facets name a column by its field; a field without a column is shown as it is. */
export const columnOf = <R>(columns: readonly Column<R>[], field: FieldOf<R>): Column<R> =>
  columns.find((column) => column.field === field) ?? { field };

export const sameKey = (one: SortKey | null | undefined, other: SortKey | null | undefined): boolean =>
  String(one ?? '') === String(other ?? '');

/** What the backend or the arrow in the header knows a column by. */
export const sortKey = <R>({ sortKey: key, sortBy, field }: Column<R>): SortKey | undefined =>
  key ?? (sortBy && typeof sortBy !== 'function' ? sortBy : field);
