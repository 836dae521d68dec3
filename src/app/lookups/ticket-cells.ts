import { CellPart } from '@shared/table/cell';
import { Column, FieldOf } from '@shared/table/table-column';
import { ticketKind } from './ticket-kinds';

/** Ticket rows carry a day as "20240131", or "0" for none. */
const dayParts = (day: unknown) => /^(\d{4})(\d\d)(\d\d)$/.exec(String(day))?.slice(1);

/** Such a day reads the same in every language. */
export const ticketDay = (day: unknown): string => dayParts(day)?.reverse().join('/') ?? '-';

export const dayColumn = <R>(caption: Column<R>['caption'], field: FieldOf<R>): Column<R> => ({
  caption,
  field,
  type: 'date',
  value: (row) => dayParts(row[field])?.join('-'),
  text: (row) => ticketDay(row[field]),
});

/** The icon of a ticket's kind, with the kind in words. */
export const kindCell = (
  kind: number,
  description: string | null | undefined,
  icon = ticketKind(kind)?.icon,
): CellPart | null => (icon ? { icon: `fas ${icon} fa-lg`, title: description } : null);

/** The column of such an icon; its help tells the words. */
export const kindColumnOf = <R>(caption: Column<R>['caption'], kindOf: (row: R) => CellPart | null): Column<R> => ({
  caption,
  value: kindOf,
  width: 60,
  help: (row) => kindOf(row)?.title,
});

/** The same for rows that hold their icon. */
export const kindColumn = <R extends { kind: CellPart | null }>(caption: Column<R>['caption']): Column<R> =>
  kindColumnOf(caption, ({ kind }) => kind);
