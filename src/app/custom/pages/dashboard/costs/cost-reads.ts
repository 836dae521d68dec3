import { HttpClientService } from '@core/backend/http-client.service';
import { bare, each, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Line, SalesFilter } from '../sales/sales-reads';

/** Unlike the sales, the costs identify business units by their ids. */
type CostFilter = Omit<SalesFilter, 'projectTypes'>;

export type CostLine = Line<'sales' | 'payroll' | 'bonus' | 'travell' | 'total' | 'performance'> & {
  ad_image_id?: number | null;
};
/** The cost of one month; `month` counts from 0. */
export type MonthCost = Line<'total'> & { month: number };

/** The part of the answer that fills one panel; `comment` is the panel's help text. */
type Block<T> = (T & { comment?: string | null }) | null;

export interface Costs {
  currency?: string | null;
  coststotal?: Block<Line<'total' | 'sales' | 'performance'>>;
  costsbytype?: Block<{ type?: Line<'total'>[] }>;
  costsbybusinessunits?: Block<{ costsbybusinessunit?: CostLine[] }>;
  costsbysalesrepresentatives?: Block<{ costsbysalesrepresentative?: CostLine[] }>;
  historyinternalcosts?: Block<{ typeofcost?: MonthCost[] }>;
  historysellercosts?: Block<{ typeofcost?: MonthCost[] }>;
}

const TIMEOUT = 240_000;

export const getCostDashboard = (form: CostFilter): Read<Costs[]> => ({
  entity: 'CostDashboardService',
  timeout: TIMEOUT,
  query: filter(
    bare('calendarid', form.calendar),
    bare('yearid', form.year),
    each(bare, 'periods', form.periods),
    each(bare, 'businessunits', form.units),
    each(bare, 'salesrepresentatives', form.representatives),
  ),
});

/**
 * The same request through the backend's REST interface. An empty list is left out, one missing from the form is sent as null.
 */
export function getSalesCostDashboard(http: HttpClientService, form: Partial<CostFilter>) {
  const list = (ids: string[] | undefined) => (ids?.length === 0 ? undefined : (ids ?? null));
  const body = {
    calendarid: form.calendar,
    yearid: form.year,
    periods: list(form.periods),
    businessunits: list(form.units),
    salesrepresentatives: list(form.representatives),
  };
  return http.postData('dashboards/sales/costs', body, { system: 'zv', module: 'sales', timeout: TIMEOUT });
}
