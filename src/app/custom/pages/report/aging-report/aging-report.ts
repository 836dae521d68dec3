/*
 * Defines a report that lists a contract's tickets created within a range of at most 180 days,
 * with figures for provider and customer. The form begins with the values of `start`, `check`
 * reports a range that is too long, and getListReportAging builds the request from the form. The
 * answer's tickets then go through toRow. Columns, facets, sorting and the exported file refer to
 * the resulting rows by field name, so a field renamed in toRow must be renamed there too.
 */
import { bare, filter, given, text } from '@core/backend/query';
import { Answer } from '@core/backend/answer';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { Define } from '@lists/definition';
import { Read } from '@lists/read';
import { dayCell, kindCell } from '@lists/ticket-cells';
import { ownContracts } from '@lists/ticket-lists';
import { dayBegin, dayEnd, filterList } from '@lists/ticket-way';

/** A ticket as the backend sends it, with more members than this report shows. */
interface Ticket {
  objectID: string;
  description: string;
  processType: string;
  icon: number;
  cat01: string | null;
  notificador: string;
  ZDesc_Stat: string;
  ticketCreated: string | null;
  ticketConfirmationDate: string | null;
  /**
   * The four zhrStat members must arrive as numbers, because toRow adds them with + and then calls
   * toFixed; two strings would be joined instead.
   */
  zhrStatE0001: number;
  zhrStatE0002: number;
  zhrStatE0003: number;
  zhrStatE0005: number;
}

/**
 * The casts widen the null values, so that the Filter type derived from this object also admits a
 * chosen contract and dates.
 */
export const start = { contract: null as string | null, from: null as Date | null, to: null as Date | null };
type Filter = typeof start;

export const kept = filterList(start, {
  CONTRACT_ID: 'contract',
  S_User_ID: null,
  Filter_Created_At_From: dayBegin('from'),
  Filter_Created_At_To: dayEnd('to'),
});

/**
 * The contract is sent without leading zeros: "0000123" becomes "123". Without a contract the
 * value is undefined, which the predicate beside it turns down.
 */
export const getListReportAging = ({ contract, from, to }: Filter): Read => ({
  entity: 'ReportAgingService',
  timeout: 180_000,
  query: filter(
    text('Filter_Contract_ID', contract?.replace(/^0+/, ''), (id) => id !== undefined),
    bare('Filter_Created_At_From', formatDateFilterDayBegin(from), given),
    bare('Filter_Created_At_To', formatDateFilterDayEnd(to), given),
  ),
});

const LONGEST = 180;
/** Calendar days between two dates, also when the clocks change in between. */
const days = (from: Date, to: Date): number =>
  (Date.UTC(to.getFullYear(), to.getMonth(), to.getDate()) -
    Date.UTC(from.getFullYear(), from.getMonth(), from.getDate())) /
  86_400_000;

/**
 * Exactly 180 days are allowed: 1 January to 30 June 2023 passes, 1 July is too long. A missing
 * date or a range that runs backwards isn't too long either.
 */
export const tooLong = ({ from, to }: Filter): boolean => !!from && !!to && days(from, to) > LONGEST;

/**
 * Combines the four figures into two sums and a total. The ticket is spread first, so the cells
 * made here win over members of the same name.
 */
export function toRow(ticket: Ticket) {
  // The sums stay unrounded until they are formatted. The total can therefore differ from the sum
  // of the two texts: 1.004 and 1.004 show as "1.00" each, but their total as "2.01".
  const provider = ticket.zhrStatE0001 + ticket.zhrStatE0002;
  const customer = ticket.zhrStatE0003 + ticket.zhrStatE0005;
  return {
    ...ticket,
    ...kindCell(ticket.icon, ticket.processType),
    ...dayCell('created', ticket.ticketCreated),
    ...dayCell('confirmed', ticket.ticketConfirmationDate),
    provider: provider.toFixed(2),
    customer: customer.toFixed(2),
    total: (provider + customer).toFixed(2),
  };
}

const AGING = 'REPORT.OUTSOURCING.AGING';

export const aging: Define<Filter, ReturnType<typeof toRow>> = ({ screen }) => {
  // The list of contracts is created once per definition, because the field's options and its
  // visibility must refer to the same list.
  const contracts = ownContracts(screen);
  return {
    panel: 'open',
    start,
    // Clearing the form drops the contract but keeps the dates.
    cleared: (form) => ({ ...form, contract: null }),
    fields: [
      {
        kind: 'native',
        of: 'contract',
        name: 'select-contract',
        label: `${AGING}.CUSTOMER`,
        options: contracts,
        required: `${AGING}.MESSAGES.CONTRACT_REQUIRED`,
        presetOnly: true,
        // With exactly one contract there is nothing to choose, so the field is hidden. It is
        // shown while the list is empty.
        shown: () => contracts.rows().length !== 1,
      },
      {
        kind: 'dates',
        from: 'from',
        to: 'to',
        labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'],
        required: true,
      },
    ],
    // The message is attached to the `from` field, although both dates decide the length.
    check: (form) => (tooLong(form) ? { from: `${AGING}.DATE_DAYS` } : {}),
    runs: 'on search',
    request: getListReportAging,
    rows: ({ value }: Answer<Ticket[]>) => value.map(toRow),
    columns: [
      { caption: `${AGING}.TYPE`, field: 'kind', class: 'small-column', width: 60 },
      { caption: `${AGING}.TICKET`, field: 'objectID' },
      { caption: `${AGING}.TITLE`, field: 'description' },
      { caption: `${AGING}.CATEGORY1`, field: 'cat01' },
      { caption: `${AGING}.NOTIFIER`, field: 'notificador' },
      { caption: `${AGING}.STATUS`, field: 'ZDesc_Stat' },
      { caption: `${AGING}.OPENING`, field: 'created', type: 'date', optional: true },
      { caption: `${AGING}.CLOSURE`, field: 'confirmed', type: 'date', optional: true },
      { caption: `${AGING}.OUTSOURCING`, field: 'provider', type: 'number', class: 'center-text' },
      { caption: `${AGING}.CLIENT`, field: 'customer', type: 'number', class: 'center-text' },
      { caption: `${AGING}.TOTAL`, field: 'total', type: 'number', class: 'center-text' },
    ],
    facets: [{ caption: `${AGING}.PROCESS_TYPE`, id: 'processType' }, 'notificador', 'ZDesc_Stat', 'cat01'],
    sort: { field: 'objectID', order: 'asc' },
    file: {
      name: 'outsourcing_aging_report',
      columns: [
        { caption: `${AGING}.TICKET`, field: 'objectID' },
        { caption: `${AGING}.TITLE`, field: 'description' },
        { caption: `${AGING}.CATEGORY1`, field: 'cat01' },
        { caption: `${AGING}.PROCESS_TYPE`, field: 'processType' },
        { caption: `${AGING}.NOTIFIER`, field: 'notificador' },
        { caption: `${AGING}.OPENING`, field: 'created' },
        { caption: `${AGING}.CLOSURE`, field: 'confirmed' },
        { caption: `${AGING}.OUTSOURCING`, field: 'provider' },
        { caption: `${AGING}.CLIENT`, field: 'customer' },
        { caption: `${AGING}.TOTAL`, field: 'total' },
      ],
    },
    tickets: { number: 'objectID', kept, fillsForm: true },
  };
};
