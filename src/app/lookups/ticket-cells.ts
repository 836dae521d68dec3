import { ticketKind } from './ticket-kinds';

/** Members of a row for a "date" column, from a day as ticket rows carry it: "20240131", or "0" for none. */
export function dayCell<N extends string>(name: N, day: string | null | undefined) {
  const [, year, month, date] = /^(\d{4})(\d\d)(\d\d)$/.exec(day ?? '') ?? [];
  const cell = year
    ? { text: `${date}/${month}/${year}`, time: new Date(+year, +month - 1, +date).getTime() }
    : { text: '-', time: null };
  return { [name]: cell.text, [`${name}_Timestamp`]: cell.time } as Record<N, string> &
    Record<`${N}_Timestamp`, number | null>;
}

/** Members of a row for a column with the icon of a ticket's kind; its popover tells the kind in words. */
export function kindCell(kind: number, description: string | null | undefined, icon = ticketKind(kind)?.icon) {
  return {
    kind: icon ? { icon: `fas ${icon} fa-lg`, title: description } : null,
    ...(description ? { kind_helpContent: description, kind_helpPlacement: 'top' } : {}),
  };
}
