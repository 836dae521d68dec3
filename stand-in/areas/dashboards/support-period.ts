import { asked, type Call, dayText, isIn, noRight, type Period, periodById, type Row } from '../../area';
import { contractsOf, priorityLabels, ticketsFor } from '../../tickets';

/** The contract that a filter names, if `ReportContracts` offers it to the caller. */
export function ownContract(call: Call, name: string) {
  const contract = contractsOf(call.user).find(({ id, active }) => active && id === Number(asked(call, name)));
  if (!contract) throw noRight(`read the contract ${asked(call, name)}`);
  return contract;
}

/** The six months up to a period. A month of support ends on the 25th. */
const halfYear = (period: Period | undefined): Period | undefined =>
  period && {
    ...period,
    from: dayText(period.year, period.number - 6, 26),
    to: dayText(period.year, period.number, 25),
  };

/** The tickets of the contract that were created, or else confirmed, in the six months up to the period. */
export function ticketsOfPeriod(call: Call, created = false): Row[] {
  const { id } = ownContract(call, 'Filter_Contract_ID');
  const months = halfYear(periodById(asked(call, 'Filter_Period_ID')));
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
