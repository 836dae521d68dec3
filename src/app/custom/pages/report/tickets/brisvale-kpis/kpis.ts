/*
 * Describes the backend reads of four dashboard tiles and turns their answers into rows for
 * charts. The reads share one builder and send nothing themselves; the caller runs the description
 * it gets. `byStatus` and `topTen` accept missing answers and pass each count through `whole`, so
 * charts get numbers only. `tickSize` chooses the step of an axis from its largest value.
 */
import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { formatDateFilterDayBegin } from '@core/values/dates';
import { DeskFilter } from '../ratings/desk-ratings';

export const KPIS = 'REPORT.SOFTWARE.BRISVALE_KPIS';

/** A number, which may arrive as a string. */
type Count = number | string;
type StatusCounts = Record<'E_PROCESSAMENTO' | 'E_CONFIRMADO' | 'E_PROPOSTA', Count>;
/**
 * The type argument names the column that holds the label, so that `topTen` can rank rows of
 * different entities.
 */
type Counted<Name extends string> = Record<Name, string> & { COUNT: Count };

/**
 * Both limits are the beginning of a day: a period up to 15 May ends with `2024-05-15T00:00:00Z`.
 * Without a user, the condition on the user is left out of the query.
 */
function inPeriod<T>(entity: string, { from, to }: DeskFilter, user?: string): Read<T[] | null> {
  const [start, end] = [formatDateFilterDayBegin(from), formatDateFilterDayBegin(to)];
  const query = filter(bare('Filter_User', user), bare('Filter_Start', start), bare('Filter_End', end));
  return { entity, timeout: 120_000, query };
}

export const getDashTeamDev = (form: DeskFilter) =>
  inPeriod<StatusCounts>('DashTicketDevService', form, form.processor?.SUSER_RESPONSAVEL);
export const getCountChamados = (form: DeskFilter) =>
  inPeriod<StatusCounts>('DashCountChamadosService', form, form.processor?.SUSER_RESPONSAVEL);
/**
 * The processor isn't passed on, so choosing one leaves this read and the next unchanged.
 */
export const getObrigacoes = (form: DeskFilter) => inPeriod<Counted<'CAT'>>('DashObrigacaoService', form);
export const getChamadosCli = (form: DeskFilter) =>
  inPeriod<Counted<'SOLD_TO_PART_LIS'>>('DashChamadosCliService', form);

/**
 * Cuts off decimals, so "12.7" gives 12. A missing count becomes the text "undefined", then NaN
 * and finally 0.
 */
const whole = (count: Count | undefined) => Number.parseInt(String(count), 10) || 0;

/**
 * The order here is the order of the rows, and so of the categories in the chart.
 */
const STATUSES = [
  ['E_PROCESSAMENTO', `${KPIS}.PROCESSING`],
  ['E_CONFIRMADO', `${KPIS}.CONFIRMED`],
  ['E_PROPOSTA', `${KPIS}.SOLUTION_PROPOSAL`],
] as const;

/**
 * Gives one row for each status even if both answers are missing; their counts are then 0.
 */
export const byStatus = (developments?: StatusCounts, incidents?: StatusCounts) =>
  STATUSES.map(([field, key]) => ({
    key,
    developments: whole(developments?.[field]),
    incidents: whole(incidents?.[field]),
  }));

/**
 * Pairs of an exclusive upper limit and a step. They must stay in ascending order, because the
 * first match wins: 1999 gives 200, while 2000 gives 400. `Infinity` catches all larger finite
 * numbers.
 */
const STEPS = [
  [50, 10],
  [200, 25],
  [500, 50],
  [1000, 100],
  [2000, 200],
  [4000, 400],
  [6000, 600],
  [10_000, 1000],
  [Infinity, 2000],
];

/** Distance between the ticks of an axis that reaches up to `largest`. */
export const tickSize = (largest: number): number | undefined =>
  largest >= 0 ? STEPS.find(([below]) => largest < below)?.[1] : undefined;

export interface Ranked {
  label: string;
  data: number;
  /**
   * Chosen by rank, the largest entry getting the first colour. A palette with fewer than ten
   * colours can leave the last rows with undefined.
   */
  colour: string;
}

/** The ten entries with the most tickets. Entries with equal counts keep their order. */
export const topTen = <Name extends string>(
  entries: readonly Counted<NoInfer<Name>>[] | null,
  name: Name,
  colours: readonly string[],
): Ranked[] =>
  (entries ?? [])
    .map((entry) => ({ label: entry[name], data: whole(entry.COUNT) }))
    .sort((one, other) => other.data - one.data)
    .slice(0, 10)
    .map((row, at) => ({ ...row, colour: colours[at] }));
