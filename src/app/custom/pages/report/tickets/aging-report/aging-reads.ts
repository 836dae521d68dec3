import { bare, filter, given, text } from '@core/backend/query';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { Read } from '@core/backend/read';
import { withoutZeros } from '@lookups/ticket-lists';

/**
 * Filters by contract. The entity expects its number without leading zeros; a number of zeros only is sent as an empty string.
 */
const contractIs = (contract: string | null) =>
  text('Filter_Contract_ID', contract && withoutZeros(contract), (id) => id !== null && id !== undefined);

/** A ticket as the backend sends it, with more members than this report shows. */
export interface AgingTicket {
  objectID: string;
  description: string;
  processType: string;
  icon: number;
  cat01: string | null;
  notificador: string;
  ZDesc_Stat: string;
  ticketCreated: string | null;
  ticketConfirmationDate: string | null;
  zhrStatE0001?: number | null;
  zhrStatE0002?: number | null;
  zhrStatE0003?: number | null;
  zhrStatE0005?: number | null;
}

export interface AgingFilter {
  contract: string | null;
  from: Date | null;
  to: Date | null;
}

/** The tickets of a contract that were created between two days. */
export const getListReportAging = ({ contract, from, to }: AgingFilter): Read<AgingTicket[]> => ({
  entity: 'ReportAgingService',
  timeout: 180_000,
  query: filter(
    contractIs(contract),
    bare('Filter_Created_At_From', formatDateFilterDayBegin(from), given),
    bare('Filter_Created_At_To', formatDateFilterDayEnd(to), given),
  ),
});

/** The tickets of a contract that were created in a period (`createOrChange` is true) or changed in it (false). */
export const getListReportAgingPeriod = (
  contract: string,
  period: number | string,
  createOrChange: boolean,
): Read<AgingTicket[]> => ({
  entity: 'ReportAgingService',
  timeout: 120_000,
  query: filter(contractIs(contract), bare('Filter_Period_ID', period), bare('createOrChange', createOrChange)),
});
