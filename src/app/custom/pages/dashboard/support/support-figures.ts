/*
 * Turns tickets and consumption rows that the caller passes in into monthly charts, pie slices,
 * SLA results and sheet columns. The functions keep no state between calls and leave their input
 * unchanged. The ticket charts get their months from monthsOf, which gives each month a test for
 * dates, so that labels and data line up by position. The slices pair fixed lists of statuses or
 * priorities with colours at the same index. Consumption goes its own way, because its rows
 * already stand for months.
 */
import { Translate } from '@core/texts/texts.service';
import { SUPPORT_COLOURS } from '@shared/chart/palettes';
import { SheetColumn } from '@shared/file-export/sheet-column';
import { toNumber } from '@shared/format/numbers';
import { AgingTicket } from '../../report/tickets/aging-report/aging-reads';
import { MonthChart, monthName, share, Slice, TEXT, twoDecimals, wholeOf } from '../parts/figures';
import { SLA_GOAL, TICKET_TYPES, TicketType, TypeResult } from '../parts/ticket-types';
import { Consumption } from './support-reads';

/** Status and priority are Portuguese texts in every language. */
export type Ticket = Partial<AgingTicket>;

const CONFIRMED = 'Confirmado';
/**
 * The statuses that count as open. Their order is the order of the slices in openByStatus and must
 * match SUPPORT_COLOURS.statuses, which is read by the same index.
 */
const OPEN_STATUSES = [
  ['Novo', `${TEXT}.NEW_TICKETS.NEW`],
  ['Em Processamento', `${TEXT}.NEW_TICKETS.PROCESSING`],
  ['Ação do Autor', `${TEXT}.NEW_TICKETS.AUTHOR_ACTION`],
  ['Proposta de Solução', `${TEXT}.NEW_TICKETS.SOLUTION_PROPOSAL`],
] as const;
/**
 * The texts must equal the ticket's priority exactly, including the digit. The order must match
 * SUPPORT_COLOURS.priorities.
 */
const PRIORITIES = [
  ['4: Baixo', `${TEXT}.LOW`],
  ['3: Médio', `${TEXT}.MEDIUM`],
  ['2: Alta', `${TEXT}.HIGH`],
  ['1: Muito Alta', `${TEXT}.VERY_HIGH`],
] as const;
/** The last day of a month of support; later days count in the next month. */
const CLOSING_DAY = 25;

/**
 * Splits a date such as "20240326" into ["2024", "03", "26"] and ignores what follows the eighth
 * digit. The check with Number rejects null, an empty string, a date of zeros and a date with
 * dashes, which all give undefined.
 */
const dayParts = (date: string | null | undefined) =>
  Number(date) ? /^(\d{4})(\d\d)(\d\d)/.exec(String(date))?.slice(1) : undefined;

/** The month of support in which a date counts, as the number of months since the year 0. */
function supportMonth(date: string | null | undefined): number | null {
  // The month is counted from 0, so that the remainder by 12 gives January as 0. 25 March 2024
  // gives 24290 (remainder 2, March) and 26 March gives 24291 (April). 26 December rolls over into
  // January of the next year without special treatment.
  const [year, month, day] = dayParts(date)?.map(Number) ?? [];
  return year ? year * 12 + month - (day > CLOSING_DAY ? 0 : 1) : null;
}

/**
 * The months of support that some dates count in, in chronological order. The charts show no years, so the same month of two
 * years counts as one.
 */
function monthsOf(dates: readonly (string | null | undefined)[], t: Translate) {
  // Maps a calendar month (0 to 11) to the first full month number met for it. That number decides
  // the place in the chart, so December 2023 stands before January 2024.
  const first = new Map<number, number>();
  for (const month of dates.map(supportMonth))
    if (month !== null && !first.has(month % 12)) first.set(month % 12, month);
  return [...first.values()]
    .sort((one, other) => one - other)
    .map((month) => ({
      name: monthName((month % 12) + 1, t),
      // A date without a month becomes -1, whose remainder is -1 and equals no calendar month, so
      // the date counts nowhere.
      holds: (date: string | null | undefined) => (supportMonth(date) ?? -1) % 12 === month % 12,
    }));
}

const ofType = (tickets: readonly Ticket[], { code }: TicketType) =>
  tickets.filter(({ icon }) => Number(icon) === code);
const inStatus = (tickets: readonly Ticket[], status: string) =>
  tickets.filter(({ ZDesc_Stat }) => ZDesc_Stat === status);
/**
 * A ticket without a usable percSLA counts as outside the SLA, but still belongs to the whole.
 * Exactly 100 is inside.
 */
const insideSla = (tickets: readonly Ticket[]) =>
  share(tickets.filter(({ percSLA }) => (wholeOf(percSLA) ?? Infinity) <= 100).length, tickets.length);

export function slaByType(changed: readonly Ticket[]): TypeResult[] {
  // One goal applies to every type: the last one in the list that is a number, or else SLA_GOAL.
  const goal = changed.map(({ slaGoal }) => toNumber(slaGoal)).findLast((each) => each !== null) ?? SLA_GOAL;
  return TICKET_TYPES.map((type) => {
    const tickets = ofType(changed, type);
    const reached = insideSla(tickets);
    // Performance relates the share reached to the goal. It is null if nothing was reached.
    return { type, tickets: tickets.length, reached, goal, performance: reached ? share(reached, goal) : null };
  });
}

/**
 * The months come from the tickets of all types together, so each series has a value for the same
 * labels. The status isn't checked here; the confirmation date alone decides the month.
 */
export function slaByMonth(changed: readonly Ticket[], t: Translate): MonthChart {
  const months = monthsOf(
    changed.map((ticket) => ticket.ticketConfirmationDate),
    t,
  );
  return {
    labels: months.map(({ name }) => name),
    series: TICKET_TYPES.map((type) => ({
      label: t(type.title),
      data: months.map(({ holds }) =>
        twoDecimals(insideSla(ofType(changed, type).filter((ticket) => holds(ticket.ticketConfirmationDate)))),
      ),
    })),
  };
}

export function ticketsByMonth(changed: readonly Ticket[], created: readonly Ticket[], t: Translate): MonthChart {
  const closed = inStatus(changed, CONFIRMED).map((ticket) => ticket.ticketConfirmationDate);
  const opened = created.map((ticket) => ticket.ticketCreated);
  // Both lists of dates make up the months, so a month with openings but no closures still
  // appears, with 0 closed.
  const months = monthsOf([...closed, ...opened], t);
  return {
    labels: months.map(({ name }) => name),
    series: [
      { label: t(`${TEXT}.CLOSED`), data: months.map(({ holds }) => closed.filter(holds).length) },
      { label: t(`${TEXT}.NEW`), data: months.map(({ holds }) => opened.filter(holds).length) },
    ],
  };
}

/** Confirmed incidents by priority, from low to very high; no slices if none has one of the four priorities. */
export function incidentsByPriority(changed: readonly Ticket[], t: Translate): Slice[] {
  // Relies on incidents being the first entry of TICKET_TYPES.
  const incidents = inStatus(ofType(changed, TICKET_TYPES[0]), CONFIRMED);
  // The shares refer to all confirmed incidents, also those whose priority isn't in the list. With
  // 10 incidents, 2 of them without a listed priority, the slices cover 8 of 10.
  const slices = PRIORITIES.map(([text, key], i) => {
    const count = incidents.filter(({ priority }) => priority === text).length;
    return {
      label: t(key),
      colour: SUPPORT_COLOURS.priorities[i],
      value: count,
      share: share(count, incidents.length),
    };
  });
  return slices.some(({ value }) => value) ? slices : [];
}

/**
 * The slice's value is the rounded share itself and not the count, unlike in incidentsByPriority.
 */
function shareSlice(label: string, colour: string, part: number, whole: number): Slice {
  const value = twoDecimals(share(part, whole));
  return { label, colour, value, share: value };
}

const countOpen = (tickets: readonly Ticket[]) => OPEN_STATUSES.flatMap(([status]) => inStatus(tickets, status)).length;

/** Open tickets compared with confirmed ones; no slices if there are neither. */
export function openAndConfirmed(created: readonly Ticket[], t: Translate): Slice[] {
  // Tickets in any other status are left out of the whole: 3 open and 1 confirmed are compared
  // with 4, however many tickets there are.
  const [open, confirmed] = [countOpen(created), inStatus(created, CONFIRMED).length];
  if (!open && !confirmed) return [];
  const colours = SUPPORT_COLOURS.openAndConfirmed;
  return [
    shareSlice(t(`${TEXT}.NEW_TICKETS.OPEN`), colours[0], open, open + confirmed),
    shareSlice(t(`${TEXT}.NEW_TICKETS.CONFIRMED`), colours[1], confirmed, open + confirmed),
  ];
}

/** Open tickets by status; no slices if there are none. */
export function openByStatus(created: readonly Ticket[], t: Translate): Slice[] {
  const open = countOpen(created);
  // A status without tickets keeps its slice as long as another status has some, which keeps the
  // colours in step with the statuses.
  return (open ? OPEN_STATUSES : []).map(([status, key], i) =>
    shareSlice(t(key), SUPPORT_COLOURS.statuses[i], inStatus(created, status).length, open),
  );
}

export function consumptionByMonth(rows: readonly Consumption[], t: Translate): MonthChart {
  // Cuts "2024-03-31" to "2024-03", which sorts by time when compared as text. A row without a
  // date gets an empty string and comes first.
  const yearAndMonth = ({ periodofin }: Consumption) => periodofin?.slice(0, 7) ?? '';
  // Sorts a copy, because sort would otherwise reorder the caller's rows.
  const months = [...rows].sort((one, other) => yearAndMonth(one).localeCompare(yearAndMonth(other)));
  return {
    labels: months.map((month) => monthName(yearAndMonth(month).slice(5), t)),
    series: [
      {
        label: t(`${TEXT}.HOURS_CONSUMED`),
        data: months.map(({ consumomes }) => toNumber(String(consumomes).replace('-', ''))),
      },
      { label: t(`${TEXT}.BASELINE`), data: months.map(({ bs }) => toNumber(bs)) },
    ],
  };
}

/**
 * Writes "20240326" as "26/03/2024". Reversing in place is harmless, since dayParts builds a new
 * array on each call.
 */
const dayMonthYear = (date: string | null | undefined) => dayParts(date)?.reverse().join('/');

export const ticketSheet = (t: Translate): SheetColumn<Ticket>[] => [
  { title: t('SUPPORT.TICKET_NUMBER'), property: 'objectID' },
  { title: t('SUPPORT.PROCESS_TYPE'), property: 'processType' },
  { title: t(`${TEXT}.SLA_TICKET_TYPE`), property: 'percSLA' },
  { title: t('SUPPORT.PRIORITY'), property: 'priority' },
  { title: t('SUPPORT.STATUS'), property: 'ZDesc_Stat' },
  { title: t('SUPPORT.CATEGORY'), property: 'catDesc' },
  { title: t('SUPPORT.DESCRIPTION'), property: 'description' },
  { title: t(`${TEXT}.NOTIFIER`), property: 'notificador' },
  { title: t(`${TEXT}.OPENING`), property: (ticket) => dayMonthYear(ticket.ticketCreated) },
  { title: t(`${TEXT}.CONFIRMATION`), property: (ticket) => dayMonthYear(ticket.ticketConfirmationDate) },
];
