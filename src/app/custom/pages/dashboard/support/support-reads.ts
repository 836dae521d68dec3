import { bare, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { withoutZeros } from '@lookups/ticket-lists';
import { Sent } from '../parts/figures';
import { RatingsAnswer } from '../parts/ratings';

export interface Consumption {
  /** The last day of its month, as an ISO date. */
  periodofin?: string | null;
  /** Hours, which may come with a minus sign. */
  consumomes?: Sent;
  /** The hours that the contract includes. */
  bs?: Sent;
}

/** These entities know contracts without the zeros that they begin with elsewhere. One of zeros alone is the empty text. */
const contractIs = (name: string, contract: string) => text(name, withoutZeros(contract), () => true);

/** The months of a contract up to a period. */
export const getSupportConsumptions = (contract: string, period: string): Read<Consumption[]> => ({
  entity: 'SupportConsumptions',
  query: filter(contractIs('eIdcontrato', contract), text('eMonthyearEndda', period)),
});

export const getTicketGroupRatingSupport = (contract: string, period: string): Read<RatingsAnswer> => ({
  entity: 'GroupTicket',
  timeout: 180_000,
  query: filter(contractIs('Filter_Contract_ID', contract), bare('Filter_Period_ID', period)),
});
