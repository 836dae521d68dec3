import { Translate } from '@core/texts/texts.service';
import { Figures, formatTime, MEASURES, PRIORITIES, REPORT, STATUSES } from './consolidated-figures';
import { ConsolidatedTicketRow, ReportTexts } from './consolidated-reads';

// The functions below build the JSON from which the backend makes the PDF. The backend relies on the names and the order of all
// members.

/**
 * The item at index `at` holds two things at once: all measures of the priority at that index, and the measure at that index
 * for all priorities.
 */
const measureItem = ({ measures }: Figures, at: number, say: Translate) => ({
  zhrStatE0001: measures[0][at],
  zhrStatE0002: measures[1][at],
  zhrStatE0003: measures[2][at],
  zhrStatE0005: measures[3][at],
  zhrStatE00012: measures[at][0],
  zhrStatE00022: measures[at][1],
  zhrStatE00032: measures[at][2],
  zhrStatE00052: measures[at][3],
  zhrStatE0001Hour: formatTime(measures[at][0]),
  zhrStatE0002Hour: formatTime(measures[at][1]),
  zhrStatE0003Hour: formatTime(measures[at][2]),
  zhrStatE0005Hour: formatTime(measures[at][3]),
  priorityVeryHigh: say(PRIORITIES[0].caption),
  priorityHigh: say(PRIORITIES[1].caption),
  priorityMedium: say(PRIORITIES[2].caption),
  priorityLow: say(PRIORITIES[3].caption),
  zhrStatE0001Desc: say(MEASURES[0].caption),
  zhrStatE0002Desc: say(MEASURES[1].caption),
  zhrStatE0003Desc: say(MEASURES[2].caption),
  zhrStatE0005Desc: say(MEASURES[3].caption),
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
  zhrStatE0001: ticket.zhrStatE0001,
  zhrStatE0002: ticket.zhrStatE0002,
  zhrStatE0003: ticket.zhrStatE0003,
  zhrStatE0005: ticket.zhrStatE0005,
  zhrStatE0001Hour: ticket.zhrStatE0001Hours,
  zhrStatE0002Hour: ticket.zhrStatE0002Hours,
  zhrStatE0003Hour: ticket.zhrStatE0003Hours,
  zhrStatE0005Hour: ticket.zhrStatE0005Hours,
  typeDesc: say(`${REPORT}.TYPE`),
  descriptionDesc: say(`${REPORT}.DESCRIPTION`),
  notifierDesc: say(`${REPORT}.NOTIFICATOR`),
  priorityDesc: say(`${REPORT}.PRIORITY.DESCRIPTION`),
  createdAtDesc: say(`${REPORT}.CREATED_ON`),
  modifiedAtDesc: say(`${REPORT}.MODIFIED_ON`),
  zhrStatE0001Desc: say(STATUSES[0].caption),
  zhrStatE0002Desc: say(STATUSES[1].caption),
  zhrStatE0003Desc: say(STATUSES[2].caption),
  zhrStatE0005Desc: say(STATUSES[3].caption),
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
