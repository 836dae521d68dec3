import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { TextKey } from '@core/texts/dictionaries';
import { twoDigits } from '@core/values/dates';
import { StoredSearch } from '@lists/ticket-navigation';
import { sum, toNumber } from '@shared/format/numbers';

type Texts =
  | 'Desc_Mens'
  | 'Notifier'
  | 'Date'
  | 'SLA'
  | 'Request_Type'
  | 'Ticket_Description'
  | 'CAT_DESC'
  | 'PRIORITY'
  | 'PRIORITY_DESCR'
  | 'USR_STATUS_DESCR'
  | 'Process_Type';
type Figures = 'Category' | 'Hours' | 'Ponderation_Hours' | 'Hours_Per' | 'External_ID' | 'OutBaseline';

export type HourReportTicket = Partial<Record<Texts, string | null> & Record<Figures, number | string | null>> & {
  Call_Number: string;
  Baseline?: unknown[] | string | null;
};

export interface HourReport {
  Client?: string | null;
  /** First day of the month, such as "Mon Mar 01 00:00:00 BRT 2021". `Date_Pos` is the last day. */
  Date_Ant?: string | null;
  Date_Pos?: string | null;
  /** "T" for a contract that is counted in tickets. */
  E_Tp_Contract?: string | null;
  Wa_Cab_Close?: { Bs: number | null; Month_Consumption: number | null } | null;
  Wa_Z_Cont?: { Valid_Bank_Hours: number | null } | null;
  Previous_Balance?: number | null;
  Current_Balance?: number | null;
  Adjustment?: number | null;
  Nota_Exp?: string | null;
  It_Month_Hour?: HourReportTicket[] | null;
  It_Pc_Hour?: HourReportTicket[] | null;
}

export const start = { year: null as string | null, period: null as string | null, contract: null as string | null };
export type ConsumptionFilter = typeof start;

export const isComplete = ({ year, period, contract }: ConsumptionFilter): boolean => !!year && !!period && !!contract;

export const getReportHour = ({ contract, period }: ConsumptionFilter): Read<HourReport[] | null> => ({
  entity: 'ReportHourV2',
  query: filter(text('Filter_Contract', contract), bare('Filter_Period_ID', period)),
  timeout: 120_000,
});

/** The last search is stored as a list with one record, whose ids may be numbers or strings. */
export const stored: StoredSearch<ConsumptionFilter> = {
  write: ({ contract, period, year }) => [{ CONTRACT: contract, PERIOD: period, YEAR: year }],
  read: (left) => {
    const { CONTRACT, PERIOD, YEAR } = (Array.isArray(left) && left[0]) || {};
    const form = { contract: String(CONTRACT ?? ''), period: String(PERIOD ?? ''), year: String(YEAR ?? '') };
    return isComplete(form) ? form : null;
  },
};

const MONTHS = 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'.split(' ');

/** Converts a date of the backend to "2021-03-01". Browsers can't parse it, because it names its time zone. */
function convertDate(date: string | null | undefined): string | null {
  const [, name, day, , , year] = date?.split(' ') ?? [];
  const month = MONTHS.indexOf(name) + 1;
  return month && year ? `${year}-${twoDigits(month)}-${twoDigits(Number(day))}` : null;
}

/** True for a ticket outside the baseline, which is invoiced separately. */
export const isOutside = ({ Baseline }: Pick<HourReportTicket, 'Baseline'>): boolean => Baseline?.length === 0;

/** Converts the backend's report into the summary of a month, with its tickets. */
export function toConsumption(report: HourReport) {
  const received = [...(report.It_Month_Hour ?? []), ...(report.It_Pc_Hour ?? [])];
  const tickets = received.map((ticket): HourReportTicket => ({ ...ticket, Hours: toNumber(ticket.Hours) }));
  return {
    tickets,
    customer: report.Client,
    periodStart: convertDate(report.Date_Ant),
    periodEnd: convertDate(report.Date_Pos),
    inHours: report.E_Tp_Contract !== 'T',
    hasBank: (report.Wa_Z_Cont?.Valid_Bank_Hours ?? 0) > 0,
    baseline: report.Wa_Cab_Close?.Bs,
    consumption: report.Wa_Cab_Close?.Month_Consumption,
    previousBalance: report.Previous_Balance ?? 0,
    currentBalance: report.Current_Balance ?? 0,
    adjustment: report.Adjustment ?? 0,
    note: report.Nota_Exp,
    outBaseline: sum(tickets.filter(isOutside).map(({ Hours_Per }) => Hours_Per)),
  };
}
export type Consumption = ReturnType<typeof toConsumption>;

export function selectSlaFlag(sla: string | null | undefined): string {
  const percent = Number.parseInt(sla?.slice(0, -1) ?? '', 10);
  if (percent > 100) return 'fas fa-times-circle color-red';
  return percent > 85 ? 'fas fa-exclamation-triangle color-yellow' : 'fas fa-check color-green';
}

export interface TicketType {
  icon: string;
  caption: TextKey;
}

const TYPE = 'REPORT.OUTSOURCING.CONSUMPTION.REQUEST_TYPES';

/** The types of tickets. Their codes differ from those in the other ticket reports. */
const types: (TicketType & { codes: number[]; request?: string; description?: string })[] = [
  { icon: 'fas fa-tasks', caption: `${TYPE}.REQUEST`, codes: [1, 17], description: 'Requisição' },
  { icon: 'fas fa-lightbulb', caption: `${TYPE}.IMP_REQUEST`, codes: [2, 12], request: 'Requisição de Melhoria' },
  { icon: 'fas fa-wrench', caption: `${TYPE}.SERV_REQUEST`, codes: [3, 13], request: 'Requisição de Serviço' },
  { icon: 'fas fa-info', caption: `${TYPE}.INFO_REQUEST`, codes: [4, 14], request: 'Requisição de Informação' },
  { icon: 'fas fa-tasks', caption: `${TYPE}.PROJECT`, codes: [5], request: 'Projeto' },
  { icon: 'fas fa-life-ring', caption: `${TYPE}.ENT_SUPPORT`, codes: [6] },
  { icon: 'fas fa-bug', caption: `${TYPE}.INCIDENTS`, codes: [8, 18], request: 'Notificação de Incidente' },
  { icon: 'fas fa-medkit', caption: `${TYPE}.PROBLEM`, codes: [10], request: 'Problema' },
];
const plainRequest: TicketType = { icon: 'fas fa-ticket-alt', caption: `${TYPE}.REQUEST` };

/**
 * The types of a ticket. Its code and texts may match several: each of them gets an icon, and the first one names the ticket's
 * type.
 */
export function typesOf(
  ticket: Pick<HourReportTicket, 'Category' | 'Request_Type' | 'Ticket_Description'>,
): TicketType[] {
  const code = toNumber(ticket.Category) ?? NaN;
  const found = types.filter(
    ({ codes, request, description }) =>
      codes.includes(code) ||
      (!!request && request === ticket.Request_Type) ||
      (!!description && description === ticket.Ticket_Description),
  );
  return !found.length && code === 0 ? [plainRequest] : found;
}
