/*
 * Answers read requests about the hours of a contract: what a month consumed, what the bank of
 * hours holds, and who looks after the contract. Every request first passes through `offered`,
 * which turns the filter into a contract that the caller may see. The two hour reports then have
 * `ledgerOf` work out the months afresh, and plain functions put the result under the field names
 * of the reports. Nothing is stored here, so the figures follow the closures and tickets at the
 * time of the call.
 */
import {
  ADDRESS,
  type Area,
  asked,
  type Call,
  customerRoles,
  dayText,
  ignored,
  isCustomer,
  leaders,
  noRight,
  personById,
  type RoleName,
  type Row,
  sum,
  t,
  userId,
} from '../../../area';
import { contractsOf } from '../../../tickets';
import { type Deposit, effortOf, hoursOf, isOutside, ledgerOf, type Month } from './ledger';
import { type Agreed, agreementOf } from './terms';

/**
 * Used for the read right of both hour reports and for their menu entries, so the two stay in
 * step.
 */
const readers: RoleName[] = [...customerRoles, ...leaders];

/**
 * Category code and request type by a ticket's process type. Plain tickets aren't listed: they get the remaining codes by
 * turns.
 */
const kinds: Partial<Record<string, [number, string]>> = {
  ZI01: [8, 'Notificação de Incidente'],
  ZR01: [3, 'Requisição de Serviço'],
  ZU01: [2, 'Requisição de Melhoria'],
  ZN04: [4, 'Requisição de Informação'],
  ZN01: [10, 'Problema'],
};

/** Returns the contract that a filter names, if `ReportContracts` offers it to the caller. Customers are refused any other. */
function offered(parameter: string, { named, user }: Call, endedToo = false): Agreed | undefined {
  // Only the first value counts if a filter repeats the parameter.
  const contract = agreementOf(named[parameter]?.[0]);
  // The contract has to be among the caller's own, so knowing a number isn't enough. Without a
  // contract the comparison matches nothing.
  if (contractsOf(user).some(({ id, active }) => id === contract?.id && (active || endedToo))) return contract;
  // Customers also get this error for a number that doesn't exist. Other users get undefined,
  // which the callers turn into an empty list.
  if (isCustomer(user)) throw noRight('read this contract');
  return undefined;
}

/**
 * Turns a ticket into a line of the consumption report. `Hours` is a text with the hours worked,
 * while the weighted hours are numbers: a ZR01 ticket with 3 hours shows "3.00" and 4.5. Tickets
 * outside the baseline stay in the list, but with an empty `Baseline`, so a reader can leave them
 * out of the total.
 */
function ticketRow(ticket: Row): Row {
  const serial = Number(ticket['Object_ID']);
  // A plain ticket whose number ends in 7 gives 7 % 5 = 2, and so code 5.
  const [code, type] = kinds[ticket['Process_Type']] ?? [[0, 1, 5, 6, 17][serial % 5], ''];
  const outside = isOutside(ticket);
  return {
    Call_Number: ticket['Object_ID'],
    Desc_Mens: ticket['Description'],
    Notifier: ticket['Created_By'].Name,
    Date: ticket['Created_At'],
    SLA: `${ticket['Sla_Percent'] ?? 0}%`,
    Request_Type: type,
    Ticket_Description: ticket['Process_Type_Description'],
    Category: code,
    CAT_DESC: ticket['Category_Description'],
    PRIORITY: ticket['Priority'],
    PRIORITY_DESCR: ticket['Priority_Description'],
    USR_STATUS_DESCR: ticket['User_Status_Description'],
    Process_Type: ticket['Process_Type'],
    Hours: hoursOf(ticket).toFixed(2),
    Ponderation_Hours: effortOf(ticket),
    Hours_Per: effortOf(ticket),
    Baseline: outside ? [] : ['X'],
    OutBaseline: outside ? effortOf(ticket) : null,
    External_ID: serial % 3 ? null : `INC${serial % 100_000}`,
  };
}

/** Formats a date like "Mon Mar 01 00:00:00 BRT 2021". */
function spelled(date: string): string {
  // The UTC text reads "Mon, 01 Mar 2021 …". Without its comma, the first four words are the parts
  // needed. BRT is fixed text, and no hours are converted.
  const [weekday, day, month, year] = new Date(date).toUTCString().replace(',', '').split(' ');
  return `${weekday} ${month} ${day} 00:00:00 BRT ${year}`;
}

/**
 * Both ticket lists together make up the month, so a check of the consumption has to read both.
 * For a contract without tickets they are empty, although `consumption` still has a figure.
 */
function hourReport(contract: Agreed, { closure, period, tickets, previous, consumption, result }: Month): Row {
  // Splits by number, whether or not a ticket is in the baseline: 104 is divisible by 8 and by 13,
  // so it lands in the second list and counts as outside.
  const approved = (ticket: Row) => Number(ticket['Object_ID']) % 8 === 0;
  return {
    Client: contract.partner.name,
    Date_Ant: spelled(period.from),
    Date_Pos: spelled(period.to),
    E_Tp_Contract: contract.inHours ? 'H' : 'T',
    Wa_Cab_Close: { Bs: contract.baseline, Month_Consumption: consumption },
    Wa_Z_Cont: { Valid_Bank_Hours: contract.bankMonths },
    Previous_Balance: previous,
    Current_Balance: result,
    Adjustment: closure['adjusted'],
    Nota_Exp: closure['note'],
    It_Month_Hour: tickets.filter((ticket) => !approved(ticket)).map(ticketRow),
    It_Pc_Hour: tickets.filter(approved).map(ticketRow),
  };
}

/** Returns every other figure as a text with a comma, because the backend sends some of the bank's figures like that. */
const written = (hours: number, nth: number) => (nth % 2 ? String(hours).replace('.', ',') : hours);

/**
 * `Available_Hours` adds up what the deposits have left, so it stops at 0 even where the month's
 * balance is negative. Baseline and available hours are passed as odd, hence 12.5 becomes "12,5".
 * Among deposits and movements the form alternates, starting with a number.
 */
function bank(contract: Agreed, deposits: Deposit[]): Row {
  return {
    Baseline: written(contract.baseline, 1),
    Contract_Unit_Type: contract.inHours ? 'H' : 'T',
    Bank_Hour_Expiration_Days: contract.bankMonths * 30,
    Bank_Hour_Limit: contract.bankLimit,
    Available_Hours: written(sum(deposits.map(({ left }) => left)), 1),
    Hour_Bank: deposits.map(({ period, hours, expired, movements }, nth) => ({
      Reference_Month: period.from,
      Expiration_Period: dayText(period.year, period.number + contract.bankMonths, 1),
      Qty_Original_Hour: written(hours, nth),
      Expired_Hours: expired,
      Hour_Bank_Movement: movements.map((movement, at) => ({
        Period: movement.period.from,
        Qty_Movement_Hour: written(movement.hours, at),
      })),
    })),
  };
}

/**
 * The id must belong to a known person, since the result is taken apart without a check.
 */
function partner(id: number): Row {
  const { name, description, email, phone, phone2 } = personById(id)!;
  return { Short_Name: name, Full_Name: description, Email: email, Phone: phone, Phone2: phone2, Image_ID: id };
}

/** What customers and leaders can read about the months of a contract. */
export const area: Area = {
  zv: {
    ReportHourV2: {
      read: readers,
      params: { Filter_Contract: ignored, Filter_Period_ID: ignored },
      value: (_, call) => {
        const contract = offered('Filter_Contract', call);
        const wanted = Number(asked(call, 'Filter_Period_ID'));
        // The whole ledger is worked out even for one month, because each balance builds on the
        // months before it. A period that isn't a number becomes NaN and matches none.
        const month = contract && ledgerOf(contract, call).months.find(({ period }) => period.id === wanted);
        return month ? [hourReport(contract, month)] : [];
      },
    },
    BankHour: {
      read: readers,
      params: { Filter_Reference: ignored },
      value: (_, call) => {
        const contract = offered('Filter_Reference', call);
        // The deposits are those left after the latest month, so this report needs no period.
        return contract ? [bank(contract, ledgerOf(contract, call).deposits)] : [];
      },
    },
    Partners: {
      params: { Filter_Reference: ignored },
      value: (_, call) => {
        // Ended contracts count too, because their tickets still name the people.
        const contract = offered('Filter_Reference', call, true);
        // Reached by users other than customers, whom `offered` has already refused with an error.
        if (!contract) return [];
        // Carla's third contract has no quality manager.
        const quality = contract.index === 2 ? null : partner(contract.partner.representative);
        return [
          {
            Delivery_Manager: partner(contract.manager),
            Process_Quality_Manager: quality,
            Business_Unit: partner(userId('renata')),
          },
        ];
      },
    },
  },
  menu: [
    {
      folder: 'Reports/Contracts',
      title: t('Hours consumption', 'Consumo de horas', 'Consumo de horas'),
      route: ADDRESS.hoursConsumption,
      icon: 'fas fa-business-time',
      roles: readers,
    },
    {
      folder: 'Reports/Contracts',
      title: t('Bank hours', 'Banco de horas do contrato', 'Banco de horas del contrato'),
      route: ADDRESS.contractBankHours,
      icon: 'fas fa-piggy-bank',
      roles: readers,
    },
  ],
};
