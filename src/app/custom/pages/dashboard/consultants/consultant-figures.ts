import type { TextKey } from '@core/texts/dictionaries';
import { Translate } from '@core/texts/texts.service';
import { ChartSeries } from '@shared/chart/chart-data';
import { sum, toNumber } from '@shared/format/numbers';
import {
  aboveZero,
  Figure,
  GOAL,
  mean,
  MonthChart,
  monthName,
  share,
  TEXT,
  twoDecimals,
  wholeOf,
} from '../parts/figures';
import { Indicators } from '../parts/indicator-reads';
import { SLA_GOAL, TICKET_TYPES, TicketType, TypeResult } from '../parts/ticket-types';

/** The productivity goal: a ticket should take no more than this many hours. */
const HOURS_GOAL = 4;

/** Drops the summary record from an answer, which leaves one record for each month. */
export const monthsOf = (records: readonly Indicators[] | null | undefined): Indicators[] =>
  (records ?? []).filter((record) =>
    [record.Total_Not_Suppoted, record.Total_Ticket_Less, record.Total_Ticket_Plus].some(
      (total) => (total ?? null) === null,
    ),
  );

const ticketsIn = (month: Indicators, { member }: Pick<TicketType, 'member'>) => wholeOf(month[member]?.Qtd) ?? 0;
const tickets = (months: readonly Indicators[], type: TicketType) => sum(months.map((month) => ticketsIn(month, type)));

/** Months without tickets of the type are left out of the mean, whatever percentage the backend sends for them. */
function sla(months: readonly Indicators[], type: TicketType): TypeResult {
  const busy = months.filter((month) => ticketsIn(month, type) > 0);
  const reached = mean(busy.map((month) => wholeOf(month[type.member]?.Sla))) ?? 0;
  return { type, tickets: tickets(months, type), reached, goal: SLA_GOAL, performance: share(reached, SLA_GOAL) };
}

/** Hours per ticket. Fewer are better, so the performance is the goal divided by the hours and not the reverse. */
function productivity(months: readonly Indicators[], type: TicketType): TypeResult {
  const reached = mean(months.map((month) => month[type.member]?.Productivity).filter(aboveZero)) ?? 0;
  return { type, tickets: tickets(months, type), reached, goal: HOURS_GOAL, performance: share(HOURS_GOAL, reached) };
}

/** Only incidents, improvements and problems are documented. */
const needsDocuments = (month: Indicators) =>
  (['Incidents', 'Improvements', 'Problem'] as const).some((member) => ticketsIn(month, { member }) > 0);

type Value = (month: Indicators) => Figure;

/** Helpers that build charts over these months. */
function charting(months: readonly Indicators[], t: Translate) {
  const series = (key: TextKey, value: Value): ChartSeries => ({ label: t(key), data: months.map(value) });
  const goal = (value: number): ChartSeries => ({ ...series(`${TEXT}.GOAL`, () => value), type: 'line' });
  const chart = (...all: ChartSeries[]): MonthChart => ({
    labels: months.map((month) => monthName(month.Data_Value ?? month.Date_Value, t)),
    series: all,
  });
  return {
    series,
    chart,
    /** One series for each ticket type, and a line for the goal. A type has no bar in months without such tickets. */
    byType: (value: (figures: Indicators['Incidents']) => Figure, wanted: number) =>
      chart(
        ...TICKET_TYPES.map((type) =>
          series(type.title, (month) => (ticketsIn(month, type) > 0 ? value(month[type.member]) : null)),
        ),
        goal(wanted),
      ),
    againstGoal: (key: TextKey, value: Value) => chart(goal(GOAL), series(key, value)),
  };
}

/** A percentage with a goal: what was reached over all months, and a chart by month (null if there is only one month). */
export interface Indicator {
  title: TextKey;
  reached: Figure;
  /** False if no month needs this indicator, such as documentation when there were only service tickets. */
  applies: boolean;
  chart: MonthChart | null;
}

function indicator(
  title: TextKey,
  months: readonly Indicators[],
  value: Value,
  reached: Figure,
  t: Translate,
): Indicator {
  const chart = months.length === 1 ? null : charting(months, t).againstGoal(title, value);
  return { title, reached, applies: months.length > 0, chart };
}

/** All figures of the consultant dashboard. Needs at least one month. */
export function consultantFigures(months: readonly Indicators[], t: Translate) {
  const { series, chart, byType } = charting(months, t);
  const inTickets = aboveZero(wholeOf(months[0].Consumption_Tkt));
  const documented = months.filter(needsDocuments);
  const billability: Value = (month) => toNumber(month.Sla_Bill_Ability);
  const documentation: Value = (month) => toNumber(month.ZN01_Doc_OK);
  const notes: Value = (month) => wholeOf(month.Notes);
  return {
    sla: TICKET_TYPES.map((type) => sla(months, type)),
    /** Null for a contract that is consumed in tickets, whose hours don't matter. */
    productivity: inTickets ? null : TICKET_TYPES.map((type) => productivity(months, type)),
    trends:
      months.length === 1
        ? null
        : {
            sla: byType((figures) => toNumber(figures?.Sla), SLA_GOAL),
            productivity: byType((figures) => twoDecimals(toNumber(figures?.Productivity)), HOURS_GOAL),
            consumption: chart(
              series(inTickets ? `${TEXT}.CONSUMED_TICKETS` : `${TEXT}.HOURS_CONSUMED`, (month) =>
                toNumber(month.Comsumption_HRS),
              ),
              series(`${TEXT}.BASELINE`, (month) => toNumber(month.Baseline)),
            ),
          },
    indicators: [
      indicator(`${TEXT}.BILLABILITY`, months, billability, mean(months.map(billability).filter(aboveZero)), t),
      indicator(
        `${TEXT}.DOCUMENTATION`,
        documented,
        documentation,
        mean(documented.map(documentation).map(wholeOf)),
        t,
      ),
      indicator(`${TEXT}.NOTE_TAKING`, months, notes, mean(months.map(notes)), t),
    ],
  };
}
