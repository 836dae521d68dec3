import { type Call, idOf, type Period, periodById, phrase, type Row, sum } from '../../../area';
import { contractReference } from '../../../tickets';
import type { Agreed } from './terms';

/** The calculation of a contract's hours. Closures, the consumption report and the bank of hours all use it. */

const serial = (ticket: Row) => Number(ticket['Object_ID']);

export const isOutside = (ticket: Row): boolean => serial(ticket) % 13 === 0;
export const hoursOf = (ticket: Row): number => Math.ceil((ticket['Hours']?.[1] ?? 0) * 0.8) / 4;
/** The hours that a ticket counts. For service requests they are one and a half times the hours worked. */
export const effortOf = (ticket: Row): number =>
  ticket['Process_Type'] === 'ZR01' ? Math.ceil(hoursOf(ticket) * 6) / 4 : hoursOf(ticket);

export const adjustmentsOf = (closure: Row, { store }: Call): Row[] =>
  store
    .rows('ContractClosureAdjustment')
    .filter((row) => row['Process_ID'] === closure['ZVX_ContractClosureProcess_ID']);

/** Returns the closures as they are now. A closure whose reprocessing is over gets its adjustments here. */
export function currentClosures(call: Call): Row[] {
  const closures = call.store.rows('ZVXContractClosureProcess');
  for (const closure of closures) {
    if (!closure['readyAt'] || closure['readyAt'] > Date.now()) continue;
    const adjustments = adjustmentsOf(closure, call);
    Object.assign(closure, { ZVX_ClosureStatus: 'DM', readyAt: null, ...processed(adjustments) });
  }
  return closures;
}

/** The sum and the note of adjustments, as a closure stores them once it has been processed. */
export const processed = (adjustments: Row[]) => ({
  adjusted: sum(adjustments.map((row) => row['Value'])),
  note: adjustments.reduce((note: unknown, { Name }) => (note ? phrase`${note}; ${Name}` : Name), null),
});

export interface Month {
  closure: Row;
  period: Period;
  tickets: Row[];
  previous: number;
  consumption: number;
  fromBank: number;
  result: number;
}

/** The unused hours of a month, which the bank keeps for later ones. */
export interface Deposit {
  period: Period;
  hours: number;
  left: number;
  expired: number;
  movements: { period: Period; hours: number }[];
}

function consumptionOf(contract: Agreed, period: Period, tickets: Row[]): number {
  const inside = tickets.filter((ticket) => !isOutside(ticket));
  if (contract.hasTickets) return contract.inHours ? sum(inside.map(effortOf)) : inside.length;
  return Math.round(contract.baseline * (0.7 + (idOf(`${contract.id} ${period.id}`) % 55) / 100));
}

/**
 * Takes hours out of the bank, the oldest first, and returns how many there were. What the bank can't cover is invoiced and not
 * carried over.
 */
function withdraw(deposits: Deposit[], period: Period, wanted: number): number {
  let drawn = 0;
  for (const deposit of deposits) {
    const hours = Math.min(deposit.left, wanted - drawn);
    if (hours <= 0) continue;
    deposit.left -= hours;
    deposit.movements.push({ period, hours });
    drawn += hours;
  }
  return drawn;
}

const monthsBetween = (earlier: Period, later: Period) =>
  (later.year - earlier.year) * 12 + later.number - earlier.number;

/** Works out a contract's months, oldest first, and what its bank holds after the latest. */
export function ledgerOf(contract: Agreed, call: Call, closures = currentClosures(call)) {
  const reference = contractReference(contract.id);
  const all = contract.hasTickets ? call.store.rows('Supports').filter((row) => row['Contract_ID'] === reference) : [];
  const deposits: Deposit[] = [];
  const months = closures
    .filter((closure) => closure['ZV_Contract_ID'] === contract.id)
    .map((closure): Month => {
      const period = periodById(closure['C_Period_ID'])!;
      for (const deposit of deposits) {
        if (deposit.left && monthsBetween(deposit.period, period) > contract.bankMonths)
          Object.assign(deposit, { expired: deposit.left, left: 0 });
      }
      const tickets = all.filter((ticket) => ticket['Created_At'].slice(0, 7) === period.from.slice(0, 7));
      const consumption = consumptionOf(contract, period, tickets);
      const previous = sum(deposits.map(({ left }) => left));
      const net = contract.baseline - consumption + closure['adjusted'];
      const fromBank = withdraw(deposits, period, -net);
      if (net > 0 && contract.bankMonths) deposits.push({ period, hours: net, left: net, expired: 0, movements: [] });
      return { closure, period, tickets, previous, consumption, fromBank, result: previous + net };
    });
  return { months, deposits };
}
