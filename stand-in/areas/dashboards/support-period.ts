import {
  asked,
  type Call,
  dayText,
  isIn,
  noRight,
  type Period,
  periodById,
  type Row,
  timesheetPeriods,
} from '../../area';
import { contractsOf, priorityLabels, ticketsFor } from '../../tickets';

/** The contract that a filter names, if `ReportContracts` offers it to the caller. */
export function ownContract(call: Call, name: string) {
  const contract = contractsOf(call.user).find(({ id, active }) => active && id === Number(asked(call, name)));
  if (!contract) throw noRight(`read the contract ${asked(call, name)}`);
  return contract;
}

/**
 * The six months up to a period. A month of support ends on the 25th, but the next period can be chosen only from the 1st:
 * until then this one stands in for it, or the tickets of these days would show nowhere.
 */
function halfYear(period: Period | undefined, today: Date): Period | undefined {
  if (!period) return undefined;
  const isRunning = period.year === today.getFullYear() && period.number === today.getMonth() + 1;
  const { year, number } = isRunning ? timesheetPeriods(today)[0] : period;
  return { ...period, from: dayText(year, number - 6, 26), to: dayText(year, number, 25) };
}

/** The tickets of the contract that were created, or else confirmed, in the six months up to the period. */
export function ticketsOfPeriod(call: Call, created = false): Row[] {
  const { id } = ownContract(call, 'Filter_Contract_ID');
  const months = halfYear(periodById(asked(call, 'Filter_Period_ID')), call.store.today);
  return ticketsFor(call).filter(
    (ticket) => Number(ticket['Contract_ID']) === id && isIn(months, ticket[created ? 'Created_At' : 'Confirmed_At']),
  );
}

const statuses: Record<string, string> = {
  E0001: 'Novo',
  E0002: 'Em Processamento',
  E0003: 'Ação do Autor',
  E0005: 'Proposta de Solução',
  E0008: 'Confirmado',
  E0021: 'Cancelado',
};

/** Asked by period, `ReportAgingService` sends the ticket system's own texts, in every language. */
export const periodMembers = (ticket: Row): Row => ({
  ZDesc_Stat: statuses[ticket['User_Status']],
  priority: priorityLabels[ticket['Priority']],
  catDesc: ticket['Category_Description'],
  slaGoal: Number(ticket['Contract_ID']) % 2 ? '70' : null,
});
