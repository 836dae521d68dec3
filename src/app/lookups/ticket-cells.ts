import { CellPart } from '@shared/table/cell';
import { Column, FieldOf } from '@shared/table/table-column';
import { ticketKind } from './ticket-kinds';

/** Splits a date of a ticket row, such as "20240131", into its parts; undefined for "0", which means no date. */
const dayParts = (day: unknown) => /^(\d{4})(\d\d)(\d\d)$/.exec(String(day))?.slice(1);

/** Formats a date of a ticket row as "31/01/2024", in every language. */
export const ticketDay = (day: unknown): string => dayParts(day)?.reverse().join('/') ?? '-';

export const dayColumn = <R>(caption: Column<R>['caption'], field: FieldOf<R>): Column<R> => ({
  caption,
  field,
  type: 'date',
  value: (row) => dayParts(row[field])?.join('-'),
  text: (row) => ticketDay(row[field]),
});

/** A cell with the icon of a ticket's kind, and the kind in words for screen readers and search. */
export const kindCell = (
  kind: number,
  description: string | null | undefined,
  icon = ticketKind(kind)?.icon,
): CellPart | null => (icon ? { icon: `fas ${icon} fa-lg`, title: description } : null);

/** A column with icons for the kind of ticket. The help of a cell explains its icon. */
export const kindColumn = <R extends { icon: number; processType: string | null }>(
  caption: Column<R>['caption'],
  kindOf = ({ icon, processType }: R) => kindCell(icon, processType),
): Column<R> => ({
  caption,
  value: kindOf,
  width: 60,
  help: (row) => kindOf(row)?.title,
});
