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

/** Returns the contract that the filter names. It is refused unless `ReportContracts` offers it to the caller. */
export function ownContract(call: Call, name: string) {
  const contract = contractsOf(call.user).find(({ id, active }) => active && id === Number(asked(call, name)));
  if (!contract) throw noRight(`read the contract ${asked(call, name)}`);
  return contract;
}

/**
 * Returns the six months up to a period, each of which lasts from a 26th to a 25th. After the 25th the next period has begun,
 * but users can choose it only from the 1st. Until then the current one stands for it, otherwise the tickets of these days
 * would show nowhere.
 */
function halfYear(period: Period | undefined, today: Date): Period | undefined {
  if (!period) return undefined;
  const isRunning = period.year === today.getFullYear() && period.number === today.getMonth() + 1;
  const { year, number } = isRunning ? timesheetPeriods(today)[0] : period;
  return { ...period, from: dayText(year, number - 6, 26), to: dayText(year, number, 25) };
}

/**
 * The tickets of the requested contract that were confirmed in the six months up to the requested period. With `created`, it is
 * those that were created then.
 */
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

/**
 * The members that `ReportAgingService` has only when it is asked by period. Their texts are the ticket system's own, whatever
 * the user's language.
 */
export const periodMembers = (ticket: Row): Row => ({
  ZDesc_Stat: statuses[ticket['User_Status']],
  priority: priorityLabels[ticket['Priority']],
  catDesc: ticket['Category_Description'],
  slaGoal: Number(ticket['Contract_ID']) % 2 ? '70' : null,
});
