/*
 * Derives what the tickets status report shows from the raw fields of a ticket, and lists the
 * columns of its table and of its Excel sheet. Plain columns name a field of the ticket; the
 * others go through factsOf, which calculates kind, times, SLA and efficiency together. Both
 * column lists are functions of the translator, because the kind and the efficiency are texts in
 * the user's language.
 */
import { TextKey } from '@core/texts/dictionaries';
import { Translate } from '@core/texts/texts.service';
import { Column } from '@shared/table/table-column';
import { dayColumn, kindCell, kindColumn, ticketDay } from '@lookups/ticket-cells';
import { ticketKind } from '@lookups/ticket-kinds';
import { AgingTicket as Ticket } from '../aging-report/aging-reads';

/**
 * Prefix of the label keys, shared with the definition of the report's form.
 */
export const STATUS = 'REPORT.OUTSOURCING.TICKET_STATUS';

/**
 * Without a time, the day is still followed by the blank.
 */
const withTime = (day: string | null, time: string | null) => `${ticketDay(day)} ${time ?? ''}`;

/**
 * Values derived from a ticket. They are calculated only for rows that are shown, because a search can find many thousands of
 * tickets.
 */
export function factsOf(ticket: Ticket, translate: Translate) {
  // Icon 0 gets a kind of its own here if ticketKind has none for it. For another icon without a
  // kind, the text and the icon stay undefined, and kindCell decides what is left to show.
  const kind =
    ticketKind(ticket.icon) ??
    (ticket.icon === 0 ? { icon: 'fa-paw fa-phone-volume', text: `${STATUS}.TICKET` as const } : undefined);
  // Only these two codes have a text. Another one, such as Z09, is shown as it is, and a ticket
  // without a category gives an empty text.
  const efficiency: Record<string, TextKey> = { Z01: `${STATUS}.PROACTIVE_NORMAL`, Z02: `${STATUS}.PROACTIVE_MAIN` };
  const code = ticket.category ?? '';
  // The process type of the ticket goes before the translated name of its kind. A confirmation
  // date of null leaves the time empty, but any other value is written: '0' at 10:00:00 becomes "-
  // 10:00:00". The SLA arrives as text: "85.5 %" loses its sign, and Number ignores the blank that
  // remains, which gives 85.5. A missing SLA stays null, so that it can't be mistaken for 0.
  return {
    kind: kindCell(ticket.icon, ticket.processType ?? (kind && translate(kind.text)), kind?.icon),
    createdTime: withTime(ticket.ticketCreated, ticket.ticketCreatedHr),
    updatedTime:
      ticket.ticketConfirmationDate === null
        ? ''
        : withTime(ticket.ticketConfirmationDate, ticket.ticketConfirmationHr),
    confirmedTime: ticket.confirmAt === null ? '' : withTime(ticket.confirmAt, ticket.confirmHr),
    sla: ticket.percSLA ? Number(ticket.percSLA.replace('%', '')) : null,
    efficiency: code in efficiency ? translate(efficiency[code]) : code,
  };
}

/**
 * Makes the value function of a column. Each call calculates all facts of the ticket and picks
 * one, so nothing is kept between cells, and a changed ticket can't show an old value.
 */
const fact = (name: keyof ReturnType<typeof factsOf>, translate: Translate) => (ticket: Ticket) =>
  factsOf(ticket, translate)[name];

/**
 * The table gives the three dates as days, while the sheet writes them with their times.
 */
export const columns = (translate: Translate): Column<Ticket>[] => [
  kindColumn(`${STATUS}.TYPE`, (ticket) => factsOf(ticket, translate).kind),
  { caption: `${STATUS}.TICKET`, field: 'objectID' },
  { caption: `${STATUS}.PRIORITY`, field: 'priority' },
  { caption: `${STATUS}.DESCRIPTION`, field: 'description' },
  { caption: `${STATUS}.STATUS`, field: 'ZDesc_Stat' },
  dayColumn(`${STATUS}.OPENING`, 'ticketCreated'),
  dayColumn(`${STATUS}.CLOSURE`, 'ticketConfirmationDate'),
  dayColumn(`${STATUS}.CONFIRMED`, 'confirmAt'),
  { caption: `${STATUS}.RESPONSIBLE`, field: 'processador' },
  { caption: `${STATUS}.CONTRACT`, field: 'tituloContrato' },
  { caption: `${STATUS}.NOTIFIER`, field: 'notificador' },
  { caption: `${STATUS}.PERCSLA`, value: fact('sla', translate), type: 'amount' },
  { caption: `${STATUS}.CONVERTED_HOURS`, field: 'hrsConvertidas', type: 'amount' },
  { caption: `${STATUS}.CATEGORY1`, field: 'cat01' },
  { caption: `${STATUS}.CATEGORY2`, field: 'cat02' },
  { caption: `${STATUS}.CATEGORY3`, field: 'cat03' },
  { caption: `${STATUS}.DELIVERY_MANAGER`, field: 'nameDM' },
];

/** Columns of the Excel sheet, which has more of them than the table. */
export const sheet = (translate: Translate): Column<Ticket>[] => [
  { caption: `${STATUS}.TICKET`, field: 'objectID' },
  { caption: `${STATUS}.PRIORITY`, field: 'priority' },
  { caption: `${STATUS}.DESCRIPTION`, field: 'description' },
  { caption: `${STATUS}.STATUS`, field: 'ZDesc_Stat' },
  { caption: `${STATUS}.OPENING`, value: fact('createdTime', translate) },
  { caption: `${STATUS}.CLOSURE`, value: fact('updatedTime', translate) },
  { caption: `${STATUS}.CONFIRMED`, value: fact('confirmedTime', translate) },
  { caption: `${STATUS}.RESPONSIBLE`, field: 'processador' },
  { caption: `${STATUS}.NOTIFIER`, field: 'notificador' },
  { caption: `${STATUS}.PERCSLA`, value: fact('sla', translate), type: 'amount' },
  { caption: `${STATUS}.CONVERTED_HOURS`, field: 'hrsConvertidas', type: 'amount' },
  { caption: `${STATUS}.LIQ_HOURS`, field: 'zhrLiq', type: 'amount' },
  { caption: `${STATUS}.LIQ_NET_HOURS`, field: 'zhrLiqNet', type: 'amount' },
  { caption: `${STATUS}.TOTAL_HOURS`, field: 'zhrTot', type: 'amount' },
  { caption: `${STATUS}.TOTAL_DAYS`, field: 'zTotalDias', type: 'amount' },
  { caption: `${STATUS}.CORRELATION`, field: 'correlation' },
  { caption: `${STATUS}.TICKET_CUSTOMER`, field: 'ticketCustomer' },
  { caption: `${STATUS}.HAS_DOCUMENT`, field: 'hasDoc' },
  { caption: `${STATUS}.PROCESSOR_NAME1`, field: 'processorName1' },
  { caption: `${STATUS}.PROCESSOR_NAME2`, field: 'processorName2' },
  { caption: `${STATUS}.MONTH`, field: 'mes' },
  { caption: `${STATUS}.CATEGORY1`, field: 'cat01' },
  { caption: `${STATUS}.CATEGORY2`, field: 'cat02' },
  { caption: `${STATUS}.CATEGORY3`, field: 'cat03' },
  { caption: `${STATUS}.CATEGORY4`, field: 'cat04' },
  { caption: `${STATUS}.CATEGORY5`, field: 'cat05' },
  { caption: `${STATUS}.CATEGORY6`, field: 'cat06' },
  { caption: `${STATUS}.CATEGORY7`, field: 'cat07' },
  { caption: `${STATUS}.PURGE_SLA`, field: 'expSLA' },
  { caption: `${STATUS}.EXPURGE_REASON`, field: 'expMotivo' },
  { caption: `${STATUS}.HIGHLIGHT`, field: 'destaque' },
  { caption: `${STATUS}.HIGHLIGHT_REASON`, field: 'destaqueMotivo' },
  { caption: `${STATUS}.ID_CONTRACT`, field: 'idContrato' },
  { caption: `${STATUS}.TITLE_CONTRACT`, field: 'tituloContrato' },
  { caption: `${STATUS}.TYPE_CONTRACT`, field: 'tipoContrato' },
  { caption: `${STATUS}.DELIVERY_MANAGER`, field: 'nameDM' },
  { caption: `${STATUS}.EFFICIENCY`, value: fact('efficiency', translate) },
];
