import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Sent } from './figures';
import { RatingsAnswer } from './ratings';
import { TicketType } from './ticket-types';

/** Whose indicators are asked for, and from which period to which. */
export interface IndicatorFilter {
  from: number | string | null;
  to: number | string | null;
  /** The person's `S_User_ID`. */
  login: string | null | undefined;
  /** His `Tipo_Lider`. */
  type: string | null | undefined;
}

/** One month of one person. */
export interface Indicators extends Partial<
  Record<TicketType['member'], { Qtd?: Sent; Sla?: Sent; Productivity?: Sent } | null>
> {
  /** The month, from 1; it comes under either name. */
  Data_Value?: Sent;
  Date_Value?: Sent;
  /** Above 0 when the contract is consumed in tickets; `Comsumption_HRS` then counts tickets too. */
  Consumption_Tkt?: Sent;
  Comsumption_HRS?: Sent;
  Baseline?: Sent;
  Sla_Bill_Ability?: Sent;
  Notes?: Sent;
  ZN01_Doc_OK?: Sent;
  // All three mark the record that is no month but a summary.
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
