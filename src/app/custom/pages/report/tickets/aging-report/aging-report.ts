/*
 * Defines the list of a contract's tickets, with the hours spent at the provider and at the
 * customer. The form requires a contract and a range of days that is not too long. Its values go
 * to `getListReportAging`, and `toRow` adds the sums to each ticket before table and file read
 * them.
 */
import { tooLong } from '@lists/date-range';
import { Define } from '@lists/list';
import { dayColumn, kindColumn } from '@lookups/ticket-cells';
import { ownContracts } from '@lookups/ticket-lists';
import { dayBegin, dayEnd, filterList } from '@lists/ticket-navigation';
import { AgingFilter, AgingTicket, getListReportAging } from './aging-reads';

export const start: AgingFilter = { contract: null, from: null, to: null };

/**
 * Links the stored names to the fields of the form; `S_User_ID` has no field. A range read back
 * ends with the last second of its last day, which `tooLong` has to accept.
 */
const stored = filterList(start, {
  CONTRACT_ID: 'contract',
  S_User_ID: null,
  Filter_Created_At_From: dayBegin('from'),
  Filter_Created_At_To: dayEnd('to'),
});

/**
 * The total is added up from the unrounded hours, so it can differ from the sum of the two texts:
 * 0.004 and 0.004 show as 0.00 each, but their total as 0.01.
 */
export function toRow(ticket: AgingTicket) {
  // New and processing count for the provider, author action and solution proposal for the
  // customer. Hours that are null or missing count as 0.
  const provider = (ticket.zhrStatE0001 ?? 0) + (ticket.zhrStatE0002 ?? 0);
  const customer = (ticket.zhrStatE0003 ?? 0) + (ticket.zhrStatE0005 ?? 0);
  return {
    ...ticket,
    provider: provider.toFixed(2),
    customer: customer.toFixed(2),
    total: (provider + customer).toFixed(2),
  };
}

const AGING = 'REPORT.OUTSOURCING.AGING';

/**
 * The second type is a row after `toRow`, the third the answer as it arrives.
 */
export const aging: Define<AgingFilter, ReturnType<typeof toRow>, AgingTicket[]> = ({ screen }) => {
  const contracts = ownContracts(screen);
  return {
    panel: 'open',
    start,
    // Only the contract is emptied; the chosen days stay.
    cleared: (form) => ({ ...form, contract: null }),
    fields: [
      {
        kind: 'native',
        of: 'contract',
        id: 'select-contract',
        label: `${AGING}.CUSTOMER`,
        options: contracts,
        required: `${AGING}.MESSAGES.CONTRACT_REQUIRED`,
        onlyEntry: 'hidden',
      },
      {
        kind: 'dates',
        from: 'from',
        to: 'to',
        labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'],
        required: true,
      },
    ],
    rules: [(form) => tooLong(form) && { at: 'from', message: `${AGING}.DATE_DAYS` }],
    searchWhileLoading: true,
    runs: 'on search',
    request: getListReportAging,
    // `provider`, `customer` and `total` exist only after this step, and both the columns and the
    // file refer to them.
    rows: (tickets) => tickets.map(toRow),
    columns: [
      kindColumn(`${AGING}.TYPE`),
      { caption: `${AGING}.TICKET`, field: 'objectID' },
      { caption: `${AGING}.TITLE`, field: 'description' },
      { caption: `${AGING}.CATEGORY1`, field: 'cat01' },
      { caption: `${AGING}.NOTIFIER`, field: 'notificador' },
      { caption: `${AGING}.STATUS`, field: 'ZDesc_Stat' },
      { ...dayColumn(`${AGING}.OPENING`, 'ticketCreated'), optional: true },
      { ...dayColumn(`${AGING}.CLOSURE`, 'ticketConfirmationDate'), optional: true },
      { caption: `${AGING}.OUTSOURCING`, field: 'provider', type: 'number' },
      { caption: `${AGING}.CLIENT`, field: 'customer', type: 'number' },
      { caption: `${AGING}.TOTAL`, field: 'total', type: 'number' },
    ],
    facets: [{ caption: `${AGING}.PROCESS_TYPE`, id: 'processType' }, 'notificador', 'ZDesc_Stat', 'cat01'],
    sort: { field: 'objectID', order: 'asc' },
    file: {
      name: 'outsourcing_aging_report',
      columns: [
        'objectID',
        'description',
        'cat01',
        { caption: `${AGING}.PROCESS_TYPE`, field: 'processType' },
        'notificador',
        'ticketCreated',
        'ticketConfirmationDate',
        'provider',
        'customer',
        'total',
      ],
    },
    tickets: { number: 'objectID', stored },
  };
};
