import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { contractIs } from '../../report/tickets/aging-report/aging-reads';
import { Sent } from '../parts/figures';
import { RatingsAnswer } from '../parts/ratings';

export interface Consumption {
  /** Last day of the month, as an ISO date. */
  periodofin?: string | null;
  /** Hours consumed. The backend may send them with a minus sign. */
  consumomes?: Sent;
  /** Hours that the contract includes. */
  bs?: Sent;
}

/** A contract's consumption in the months up to a period. */
export const getSupportConsumptions = (contract: string, period: string): Read<Consumption[]> => ({
  entity: 'SupportConsumptions',
  query: filter(contractIs('eIdcontrato', contract), text('eMonthyearEndda', period)),
});

export const getTicketGroupRatingSupport = (contract: string, period: string): Read<RatingsAnswer> => ({
  entity: 'GroupTicket',
  timeout: 180_000,
  query: filter(contractIs('Filter_Contract_ID', contract), bare('Filter_Period_ID', period)),
});
