import { twoDigits } from '@core/values/dates';
import { sum } from '@shared/format/numbers';
import { HourField } from '../aging-report/aging-reads';
import { ConsolidatedTicketRow } from './consolidated-reads';

export const REPORT = 'REPORT.SOFTWARE.CONSOLIDATED_TICKETS_REPORT';

// The backend sends these texts in Portuguese, whatever the user's language.

export const PRIORITIES = [
  { text: '1: Muito Alta', caption: `${REPORT}.PRIORITY.VERY_HIGH` },
  { text: '2: Alta', caption: `${REPORT}.PRIORITY.HIGH` },
  { text: '3: Médio', caption: `${REPORT}.PRIORITY.MEDIUM` },
  { text: '4: Baixo', caption: `${REPORT}.PRIORITY.LOW` },
] as const;

export const STATUSES = [
  { field: 'zhrStatE0001', caption: `${REPORT}.NEW` },
  { field: 'zhrStatE0002', caption: `${REPORT}.PROCESSING` },
  { field: 'zhrStatE0003', caption: `${REPORT}.AUTHOR_ACTION` },
  { field: 'zhrStatE0005', caption: `${REPORT}.SOLUTION_PROPOSITION` },
] as const;

/** Each measure is the time that a ticket spent in some of the statuses. */
export const MEASURES = [
  { fields: ['zhrStatE0001'], caption: `${REPORT}.FIRST_REACTION_TIME` },
  { fields: ['zhrStatE0001', 'zhrStatE0002'], caption: `${REPORT}.NET_RESOLUTION_TIME` },
  {
    fields: ['zhrStatE0001', 'zhrStatE0002', 'zhrStatE0003', 'zhrStatE0005'],
    caption: `${REPORT}.GROSS_RESOLUTION_TIME`,
  },
  { fields: ['zhrStatE0003', 'zhrStatE0005'], caption: `${REPORT}.CLIENT_TIME` },
] as const;

const PRODUCT_LINES = ['BRISVALE', 'QXR'];
/** Tickets of these types are listed and counted, but their times aren't measured. */
const UNMEASURED = [
  '',
  'EVOLUÇÃO',
  'ATUALIZAÇÃO BRISVALE',
  'DESENVOLVIMENTO',
  'FORA DE ESCOPO',
  'SOLICITAÇÃO DE SERVIÇO',
];

const PARTS = 10_000;
/**
 * Hours in whole ten-thousandths; halves are rounded up. `toPrecision` first removes floating-point noise, which would round
 * some halves the wrong way.
 */
const inParts = (hours: number) => Math.round(Number((hours * PARTS).toPrecision(14)));

export const rounding = (hours: number): number => (hours > 0 ? inParts(hours) / PARTS : hours);

/** Formats hours as "26:00:45". Seconds that would round up to 60 stay 59. */
export function formatTime(hours: number): string {
  if (!(hours > 0)) return '00:00:00';
  const parts = inParts(hours);
  const minutes = (parts % PARTS) * 60;
  const seconds = Math.min(59, Math.round(((minutes % PARTS) * 60) / PARTS));
  return [Math.floor(parts / PARTS), Math.floor(minutes / PARTS), seconds].map(twoDigits).join(':');
}

export interface Figures {
  tickets: ConsolidatedTicketRow[];
  /** Average hours, as one list for each measure with one number for each priority. */
  measures: number[][];
  /** The average hours in each status. */
  statuses: number[];
  types: { type: string; quantity: number }[];
}

function average(
  tickets: readonly ConsolidatedTicketRow[],
  fields: readonly HourField[],
  count = tickets.length,
): number {
  const hours = tickets.flatMap((ticket) => fields.map((field) => Number(ticket[field]) || 0));
  return count ? rounding(sum(hours) / count) : 0;
}

/** The figures of the report, or null if it has no ticket whose times are measured. */
export function figuresOf(rows: readonly ConsolidatedTicketRow[]): Figures | null {
  const tickets = rows.filter(
    ({ ZDesc_Stat, cat01 }) => ZDesc_Stat === 'Confirmado' && PRODUCT_LINES.includes(cat01?.toUpperCase() ?? ''),
  );
  const measured = tickets.filter(({ cat02 }) => !UNMEASURED.includes(cat02?.toUpperCase() ?? ''));
  if (!measured.length) return null;
  const byPriority = PRIORITIES.map(({ text }) => measured.filter(({ priority }) => priority === text));
  const types = new Map<string, number>();
  for (const { cat02 } of tickets) types.set(cat02 ?? '', (types.get(cat02 ?? '') ?? 0) + 1);
  return {
    tickets,
    measures: MEASURES.map(({ fields }) => byPriority.map((group) => average(group, fields))),
    // Tickets without a known priority add no hours, but count when the average is taken.
    statuses: STATUSES.map(({ field }) => average(byPriority.flat(), [field], measured.length)),
    types: [...types].map(([type, quantity]) => ({ type, quantity })),
  };
}
