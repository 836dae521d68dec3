import {
  ADDRESS,
  type Area,
  asked,
  type Call,
  cents,
  consultants,
  head,
  isIn,
  leaders,
  managerOf,
  managers,
  MONTHS,
  noRight,
  periodById,
  periodsSoFar,
  type Row,
  t,
} from '../../area';
import { about } from './figures';

/** The usual billability of each manager's team, in percent. */
const billabilities = [96, 85, 72, 93, 87, 50];
const [paidByTicket, withoutIncidents] = managers[1].consultants;

/**
 * Returns the person whom the filter names, and the team whose work counts as his. Anybody whom `EmployeeList` doesn't offer is
 * refused.
 */
function personAsked(call: Call) {
  const code = asked(call, 'Filter_S_User_ID');
  const person = [head, ...managers, ...consultants].find((each) => each.code === code);
  if (!person || !leaders.includes(call.role.name)) throw noRight(`read the indicators of ${code}`);
  const manager = managers.find(({ id }) => id === person.id);
  return { person, team: manager?.consultants ?? [person], manager: manager ?? managerOf(person.id) };
}

/** Returns the requested time, from the first day of one month or quarter to the last day of another. */
function timeAsked(call: Call) {
  const [first, last] = ['Filter_MonthYear', 'Filter_MonthYear_High'].map((name) => periodById(asked(call, name)));
  return first && last && { ...first, to: last.to };
}

/** The tickets on which a person or his team worked, and which were confirmed in the requested time. */
export function ticketsOfPerson(call: Call): Row[] {
  const [{ team }, time] = [personAsked(call), timeAsked(call)];
  return call.store
    .rows('Supports')
    .filter(({ Processor_ID, Confirmed_At }) => team.some(({ id }) => id === Processor_ID) && isIn(time, Confirmed_At));
}

/** Returns a record for each month and then the summary. Numbers are sent as texts. */
function indicators(call: Call): Row[] {
  const [{ person, team, manager }, time] = [personAsked(call), timeAsked(call)];
  const level = manager ? billabilities[managers.indexOf(manager)] : 90;
  const months = periodsSoFar(MONTHS, call.store.today).filter(({ from }) => isIn(time, from));
  const records = months.map(({ id, number }) => {
    const figure = (name: string, low: number, high: number) => cents(about(low, high, person.id, id, name));
    const tickets = (type: string, most: number) => {
      const count = Math.floor(figure(type, 0, most) * team.length);
      const hours = count ? figure(`${type} hours`, 2, 8) : 0;
      return {
        Qtd: String(count),
        Sla: String(count ? figure(`${type} SLA`, level - 25, 100) : 100),
        Productivity: String(hours),
      };
    };
    const documented = person === withoutIncidents ? 0 : 1;
    const baseline = (person === paidByTicket ? 30 : 160) * team.length;
    const consumed = String(Math.round(baseline * figure('consumed', 0.7, 1.2)));
    return {
      Data_Value: String(number),
      Incidents: tickets('incidents', 14 * documented),
      Problem: tickets('problems', 3 * documented),
      Service: tickets('services', 10),
      Information: tickets('questions', 6),
      Improvements: tickets('improvements', 4 * documented),
      Consumption_Tkt: person === paidByTicket ? consumed : '0',
      Comsumption_HRS: consumed,
      Baseline: String(baseline),
      Sla_Bill_Ability: String(figure('billability', level - 2.5, level + 2.5)),
      Notes: String(figure('notes', 85, 100)),
      ZN01_Doc_OK: String(documented * figure('documents', 40, 100)),
    };
  });
  return [...records, { Total_Not_Suppoted: '0', Total_Ticket_Less: '0', Total_Ticket_Plus: '0' }];
}

export const area: Area = {
  zv: { ReportDashboardV2: { read: leaders, value: (_, call) => indicators(call) } },
  menu: [
    {
      folder: 'Dashboards',
      place: -2,
      title: t('Consultant indicators', 'Indicadores de consultores', 'Indicadores de consultores'),
      route: ADDRESS.consultantIndicators,
      icon: 'fas fa-user-check',
      roles: leaders,
    },
  ],
};
