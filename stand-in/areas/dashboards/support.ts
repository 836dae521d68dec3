import {
  ADDRESS,
  type Area,
  asked,
  type Call,
  cents,
  dayText,
  leaders,
  periodById,
  type RoleName,
  type Row,
  t,
} from '../../area';
import { ticketsOfPerson } from './consultants';
import { about } from './figures';
import { ownContract, ticketsOfPeriod } from './support-period';

const readers: readonly RoleName[] = ['customer', 'coordinator', ...leaders];

/**
 * Returns the hours that a contract consumed. They go back further than the tickets, so the earliest periods show nothing else.
 */
function consumption(call: Call): Row[] {
  const { id } = ownContract(call, 'eIdcontrato');
  const period = periodById(asked(call, 'eMonthyearEndda'));
  if (!period || period.year < call.store.today.getFullYear() - 2) return [];
  const baseline = 40 * Math.round(about(4, 12, id));
  // The newest month comes first. Used hours are negative, because they count against the balance.
  return Array.from({ length: 6 }, (_, back) => {
    const end = dayText(period.year, period.number - back + 1, 0);
    return { periodofin: end, consumomes: String(-cents(baseline * about(0.7, 1.25, id, end))), bs: String(baseline) };
  });
}

function ratings(call: Call): Row[] {
  const tickets = asked(call, 'Filter_S_User_ID') === undefined ? ticketsOfPeriod(call) : ticketsOfPerson(call);
  const counts = [0, 1, 2, 3, 4, 5].map((Rating) => ({
    Rating,
    Qty: tickets.filter((ticket) => (ticket['Rating'] ?? 0) === Rating).length,
  }));
  return [{ Support_Rating_Count: counts.filter(({ Qty }) => Qty) }];
}

export const area: Area = {
  zv: {
    SupportConsumptions: { read: readers, value: (_, call) => consumption(call) },
    /** How many tickets of a contract or of a person have which rating. */
    GroupTicket: { read: readers, value: (_, call) => ratings(call) },
  },
  menu: [
    {
      folder: 'Dashboards',
      place: -3,
      title: t('Support dashboard', 'Painel de suporte', 'Tablero de soporte'),
      route: ADDRESS.supportDashboard,
      icon: 'fas fa-chart-pie',
      roles: readers,
    },
  ],
};
