import { bare, Clause, filter, given, text } from '@core/backend/query';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { Read } from '@core/backend/read';
import { withoutZeros } from '@lookups/ticket-lists';

/**
 * Filters by contract. The entities expect its number without leading zeros; a number of zeros only is sent as an empty string.
 */
export const contractIs = (name: string, contract: string | null) =>
  text(name, contract && withoutZeros(contract), (id) => id !== null);

/** Fields with the hours that a ticket spent in a status: 1 is new, 2 processing, 3 author action, 5 solution proposal. */
export type HourField = `zhrStatE000${1 | 2 | 3 | 5}`;

/** A ticket as the backend sends it. Dates have eight digits, or are "0" if there is none. */
export interface AgingTicket extends Partial<Record<HourField, number | null>> {
  icon: number;
  processType: string | null;
  objectID: string;
  priority: string | null;
  description: string | null;
  ZDesc_Stat: string;
  processador: string;
  notificador: string;
  correlation: string | null;
  ticketCreated: string | null;
  ticketCreatedHr: string | null;
  ticketConfirmationDate: string | null;
  ticketConfirmationHr: string | null;
  confirmAt: string | null;
  confirmHr: string | null;
  /** Percentage of the agreed time that the ticket took, such as "85.5%". */
  percSLA: string | null;
  /** Percentage of the tickets that should be solved within their agreed time. */
  slaGoal?: number | string | null;
  hrsConvertidas: number | null;
  zhrLiq: number | null;
  zhrLiqNet: number | null;
  zhrTot: number | null;
  zTotalDias: number | null;
  cat01: string | null;
  cat02: string | null;
  cat03: string | null;
  cat04: string | null;
  cat05: string | null;
  cat06: string | null;
  cat07: string | null;
  catDesc?: string | null;
  ticketCustomer: string | null;
  hasDoc: string | null;
  processorName1: string | null;
  processorName2: string | null;
  mes: string | null;
  expSLA: string | null;
  expMotivo: string | null;
  destaque: string | null;
  destaqueMotivo: string | null;
  idContrato: string;
  tituloContrato: string;
  tipoContrato: string | null;
  nameDM: string | null;
  /** The code of the ticket's efficiency: "Z01" normal, "Z02" pro-active. */
  category: string | null;
}

export interface AgingFilter {
  contract: string | null;
  from: Date | null;
  to: Date | null;
}

export const getTickets = (...conditions: (Clause | Clause[])[]): Read<AgingTicket[]> => ({
  entity: 'ReportAgingService',
  timeout: 180_000,
  query: filter(...conditions),
});

/** The tickets of a contract that were created between two days. */
export const getListReportAging = ({ contract, from, to }: AgingFilter) =>
  getTickets(
    contractIs('Filter_Contract_ID', contract),
    bare('Filter_Created_At_From', formatDateFilterDayBegin(from), given),
    bare('Filter_Created_At_To', formatDateFilterDayEnd(to), given),
  );

/** The tickets of a contract that were created in a period (`createOrChange` is true) or changed in it (false). */
export const getListReportAgingPeriod = (contract: string, period: number | string, createOrChange: boolean) => ({
  ...getTickets(
    contractIs('Filter_Contract_ID', contract),
    bare('Filter_Period_ID', period),
    bare('createOrChange', createOrChange),
  ),
  timeout: 120_000,
});
