import { Translate } from '@core/texts/texts.service';
import { HourField } from '../aging-report/aging-reads';
import { Figures, formatTime, MEASURES, PRIORITIES, REPORT, STATUSES } from './consolidated-figures';
import { ConsolidatedTicketRow, ReportTexts } from './consolidated-reads';

// The functions below build the JSON from which the backend makes the PDF. The backend relies on the names and the order of all
// members.

/** One member for each status, such as `zhrStatE0001Hour`. */
const ofStatuses = (ending: string, value: (at: number, field: HourField) => unknown) =>
  Object.fromEntries(STATUSES.map(({ field }, at) => [`${field}${ending}`, value(at, field)]));

/**
 * The item at index `at` holds two things at once: all measures of the priority at that index, and the measure at that index
 * for all priorities.
 */
const measureItem = ({ measures }: Figures, at: number, say: Translate) => ({
  ...ofStatuses('', (of) => measures[of][at]),
  ...ofStatuses('2', (of) => measures[at][of]),
  ...ofStatuses('Hour', (of) => formatTime(measures[at][of])),
  priorityVeryHigh: say(PRIORITIES[0].caption),
  priorityHigh: say(PRIORITIES[1].caption),
  priorityMedium: say(PRIORITIES[2].caption),
  priorityLow: say(PRIORITIES[3].caption),
  ...ofStatuses('Desc', (of) => say(MEASURES[of].caption)),
  zhrStatCur: say(MEASURES[at].caption),
  priority: say(PRIORITIES[at].caption),
  priorityDesc: say(`${REPORT}.PRIORITY.DESCRIPTION`),
});

const ticketItem = (ticket: ConsolidatedTicketRow, say: Translate) => ({
  id: ticket.objectID,
  type: ticket.cat02,
  notifier: ticket.ZDesc_Stat,
  description: ticket.description,
  priority: ticket.priority,
  createdAt: ticket.ticketCreated,
  modifiedAt: ticket.ticketConfirmationDate,
  ...ofStatuses('', (_, field) => ticket[field]),
  ...ofStatuses('Hour', (_, field) => ticket[`${field}Hours`]),
  typeDesc: say(`${REPORT}.TYPE`),
  descriptionDesc: say(`${REPORT}.DESCRIPTION`),
  notifierDesc: say(`${REPORT}.NOTIFICATOR`),
  priorityDesc: say(`${REPORT}.PRIORITY.DESCRIPTION`),
  createdAtDesc: say(`${REPORT}.CREATED_ON`),
  modifiedAtDesc: say(`${REPORT}.MODIFIED_ON`),
  ...ofStatuses('Desc', (at) => say(STATUSES[at].caption)),
});

/** The document as JSON, without members that are null or undefined. */
export function reportDocument(figures: Figures, { titles, texts, titlesGraphs }: ReportTexts, say: Translate): string {
  const section = (at: number, graphTitle?: string) => ({ title: titles[at], text: texts[at], graphTitle });
  const consolidatedReportData = {
    report1: MEASURES.map((_, at) => measureItem(figures, at, say)),
    report2: figures.statuses.map((average, at) => ({
      average,
      averageHours: formatTime(average),
      statusDesc: 'Status',
      averageDesc: say(`${REPORT}.AVERAGE`),
      status: say(STATUSES[at].caption),
    })),
    report3: figures.types.map(({ type, quantity }) => ({
      quantity,
      statusDesc: 'Status',
      quantityDesc: say(`${REPORT}.QUANTITY`),
      status: type,
    })),
    textReport1: [0, 1, 2].map((at) => section(at, titlesGraphs[0])),
    textReport2: [section(3, titlesGraphs[1])],
    textReport3: [section(4, titlesGraphs[2])],
    textReport4: [section(5)],
    tickets: figures.tickets.map((ticket) => ticketItem(ticket, say)),
  };
  return JSON.stringify({ data: { consolidatedReportData } }, (_, value) => value ?? undefined);
}

/** Number of bytes for one call of `String.fromCharCode`, because a function takes only a limited number of arguments. */
const PORTION = 8192;

/** Encodes a text in UTF-8 and the result in Base64. */
export function toBase64(text: string): string {
  const bytes = new TextEncoder().encode(text);
  let binary = '';
  for (let at = 0; at < bytes.length; at += PORTION) binary += String.fromCharCode(...bytes.subarray(at, at + PORTION));
  return btoa(binary);
}
