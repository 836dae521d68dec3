import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Sent } from './figures';
import { RatingsAnswer } from './ratings';
import { TicketType } from './ticket-types';

/** The person whose indicators are requested, and the first and last period. */
export interface IndicatorFilter {
  from: number | string | null;
  to: number | string | null;
  /** The person's `S_User_ID`. */
  login: string | null | undefined;
  /** The person's `Tipo_Lider`. */
  type: string | null | undefined;
}

/** The indicators of one person in one month. */
export interface Indicators extends Partial<
  Record<TicketType['member'], { Qtd?: Sent; Sla?: Sent; Productivity?: Sent } | null>
> {
  /** The month, where 1 is January. The backend sends it under this name or as `Date_Value`. */
  Data_Value?: Sent;
  Date_Value?: Sent;
  /** Above 0 when the contract is consumed in tickets; `Comsumption_HRS` then counts tickets too. */
  Consumption_Tkt?: Sent;
  Comsumption_HRS?: Sent;
  Baseline?: Sent;
  Sla_Bill_Ability?: Sent;
  Notes?: Sent;
  ZN01_Doc_OK?: Sent;
  // A record that has all three totals isn't a month, but the summary.
  Total_Not_Suppoted?: Sent;
  Total_Ticket_Less?: Sent;
  Total_Ticket_Plus?: Sent;
}

const about = ({ from, to, login, type }: IndicatorFilter) => ({
  timeout: 180_000,
  query: filter(
    bare('Filter_MonthYear', from),
    bare('Filter_MonthYear_High', to),
    text('Filter_S_User_ID', login),
    text('Filter_Type_S_User', type),
  ),
});

export const getReportDashboard = (asked: IndicatorFilter): Read<Indicators[]> => ({
  entity: 'ReportDashboardV2',
  ...about(asked),
});

export const getTicketGroupRating = (asked: IndicatorFilter): Read<RatingsAnswer> => ({
  entity: 'GroupTicket',
  ...about(asked),
});
