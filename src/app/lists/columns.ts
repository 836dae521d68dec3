import { inject } from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { SheetColumn } from '@shared/file-export/sheet-column';
import { CurrencyFormatPipe } from '@shared/format/currency-format.pipe';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { TableColumn } from '@shared/table/table-column';
import { Column, Facet } from './definition';

type Type = Column<any>['type'];

/** The row member that shows a formatted value; the value itself stays beside it, to sort by. */
const shownIn = ({ field, type }: Pick<Column<any>, 'field' | 'type'>): string =>
  isFormatted(type) ? `${field}_text` : field;
const isFormatted = (type: Type) => type === 'day' || type === 'money' || type === 'amount';

const sorting: Record<NonNullable<Type>, TableColumn['Type']> = {
  day: 'date',
  date: 'date',
  money: 'number',
  amount: 'number',
  number: 'number',
};

export const tableColumn =
  (translate: (key: TextKey) => string) =>
  <R>(column: Column<R>): TableColumn => ({
    Name: column.caption && translate(column.caption),
    Property: shownIn(column),
    OriginalProperty: column.sortBy ?? (isFormatted(column.type) ? column.field : undefined),
    Type: column.type && sorting[column.type],
    Class: column.class,
    Width: column.width,
    Optional: column.optional,
  });

/** A sheet holds what the table shows, with dates in full. */
export const sheetColumn =
  (translate: (key: TextKey) => string, format: Format) =>
  <R>({ caption, field, type }: Pick<Column<R>, 'caption' | 'field' | 'type'>): SheetColumn<R> => ({
    title: caption && translate(caption),
    property: (row) => format(row[field], type, false),
  });

/** A facet names a column, or has a caption of its own. */
export const quickFilter =
  (columns: readonly Column<any>[], translate: (key: TextKey) => string) =>
  <R>(facet: Facet<R>) => {
    const {
      caption,
      id,
      name = id,
    } = typeof facet === 'string'
      ? { caption: columns.find(({ field }) => field === facet)!.caption, id: facet }
      : (facet as Exclude<Facet<R>, string>);
    return { filterName: caption && translate(caption), filterId: id, filterDescription: name };
  };

type Format = (value: unknown, type: Type, relative?: boolean) => unknown;

/** Texts for values that are none, in the user's language. */
export function injectFormats(): Format {
  const dates = inject(DateFormatPipe);
  const money = inject(CurrencyFormatPipe);
  return (value, type, relative = true) => {
    if (type === 'day') return dates.transform(value as string | null, 'date', { relative });
    return isFormatted(type) ? money.transform(value, 'BRL', type === 'money') : value;
  };
}

/** Writes the texts of formatted columns into the rows of an answer, in place: they are nobody else's. */
export function writeTexts<R extends object>(rows: R[], columns: readonly Column<R>[], format: Format): R[] {
  const formatted = columns.filter(({ type }) => isFormatted(type));
  for (const row of rows as Record<string, any>[]) {
    for (const column of formatted) {
      row[shownIn(column)] = format(row[column.field], column.type);
    }
  }
  return rows;
}
