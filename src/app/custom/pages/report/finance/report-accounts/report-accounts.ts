/*
 * Defines the list of accounts receivable, with its search form, request, columns and paging. The
 * companies on offer depend on the chosen customers: a change of customers loads the companies of
 * the new ones into `known`, from which the offer is derived, and then removes chosen companies
 * that are no longer on offer. The backend delivers one page at a time within a single record, and
 * the rows of that page are sorted here.
 */
import { computed, signal } from '@angular/core';
import { ACTIVE, filter, text } from '@core/backend/query';
import { LONGEST_CALL } from '@core/backend/http-client.service';
import { mapRead, Read } from '@core/backend/read';
import { entityList, OptionList, someOf } from '@forms/option-list';
import { Define } from '@lists/list';
import { Page, pageClauses, PageRecord, pageRecord } from '@lists/page';
import { unitsByCode } from '@lookups/business-units';
import { parentClients } from '@lookups/customers';
import { sortRows } from '@shared/table/sort';
import { Column, columnOf, FieldOf } from '@shared/table/table-column';
import { withNested } from '../../nested-rows';

export interface Receivable {
  Customer: string;
  Company: string;
  InvoiceDate: string | null;
  InvoiceValue: number | null;
  PaymentValue: number | null;
  NF: string;
  FatherNum: string;
  Description: string | null;
  DueDate: string | null;
  DaysOverdue: number;
  BusinessUnit: string;
  PaymentStatus: string;
  /** Nested rows, which only the Excel sheet shows. */
  accountDaugthers?: Receivable[] | null;
}

type Receivables = PageRecord<'Financials', Receivable, { PAGE: number; Pages: number }>;

export const start = {
  units: [] as string[],
  customers: [] as string[],
  companies: [] as string[],
  invoiceStatuses: [] as string[],
  statuses: [] as string[],
};
type Filter = typeof start;

/**
 * Each list becomes one condition with its codes joined by commas, as in `BUSINESS_UNIT eq
 * 'U1,U2'`. An empty list gives an empty text, for which no condition is sent.
 */
export const getFinancials = (form: Filter, page: Page): Read<Receivables> => ({
  entity: 'FinancialService',
  timeout: LONGEST_CALL,
  query: filter(
    pageClauses(page),
    text('BUSINESS_UNIT', form.units.join()),
    text('CLIENT', form.customers.join()),
    // The backend expects this name with two blanks after it.
    text('STATUSNF ', form.invoiceStatuses.join()),
    text('company', form.companies.join()),
    text('STATUSCR', form.statuses.join()),
  ),
});

interface Company {
  CardCode: string;
  Name: string;
  /** Code of the customer to whom the company belongs. */
  customer: string;
}

/**
 * Makes one read per customer, because the rows don't say to whom they belong. The code is added
 * to each row here, while it is still known which request it came from.
 */
const getClientChildren = (customers: readonly string[]) =>
  customers.map((customer): Read<Company[]> => {
    const read: Read<Omit<Company, 'customer'>[]> = {
      entity: 'FilterClientChildren',
      query: filter(text('CardCode', customer), ACTIVE),
    };
    return mapRead(read, (rows) => rows.map((row) => ({ ...row, customer })));
  });

const RECEIVABLE = 'REPORT.FINANCIAL.ACCOUNTS_RECEIVABLE';

const columns: Column<Receivable>[] = [
  { caption: 'APP.CUSTOMER', field: 'Customer' },
  { caption: 'APP.COMPANY', field: 'Company' },
  { caption: 'REPORT.INVOICE_DATE', field: 'InvoiceDate', type: 'date' },
  {
    caption: `${RECEIVABLE}.VALUE_TO_RECEIVE`,
    field: 'InvoiceValue',
    // Missing amounts count as 0, so an invoice of 900 with 800 paid shows 100, and one of 50
    // without a payment shows 50. Sorting by this column uses the result too.
    value: ({ InvoiceValue, PaymentValue }) => Number(InvoiceValue ?? 0) - Number(PaymentValue ?? 0),
    type: 'money',
  },
  { caption: `${RECEIVABLE}.NF`, field: 'NF' },
  { caption: `${RECEIVABLE}.FATHER_REQUEST`, field: 'FatherNum' },
  { caption: 'REPORT.DESCRIPTION', field: 'Description', class: 'bold-cell' },
  { caption: 'REPORT.DUE_DATE', field: 'DueDate', type: 'date' },
  { caption: 'REPORT.DAYS_OVERDUE', field: 'DaysOverdue', type: 'number', class: () => 'danger-cell' },
  { caption: 'APP.BUSINESS_UNIT', field: 'BusinessUnit' },
  { caption: `${RECEIVABLE}.STATUS_CR`, field: 'PaymentStatus' },
];

export const receivables: Define<Filter, Receivable, Receivables> = (list) => {
  const { screen } = list;
  const [units, customers] = [unitsByCode(screen), parentClients(screen)];
  const invoiceStatuses = entityList('FilterStatusInvoice', 'ID', 'STATUS')(screen);
  const statuses = entityList('FilterStatusCR', 'Code', 'Name')(screen);

  /** The companies of all customers chosen so far. They are kept, so that each customer's companies are loaded only once. */
  const known = signal<ReadonlyMap<string, readonly Company[]>>(new Map());
  const children = new OptionList(screen, getClientChildren, {
    id: 'CardCode',
    text: 'Name',
    // `known` has to be updated before the form, as `offeredOf` checks the choice against the
    // companies derived from it.
    loaded: (rows, added) => {
      // A customer without companies gets an empty list. That marks him as loaded, so he isn't
      // requested again.
      const found = added.map((code) => [code, rows.filter(({ customer }) => customer === code)] as const);
      // Builds a new map, because a signal doesn't report a change if the same object is only
      // altered.
      known.update((before) => new Map([...before, ...found]));
      list.form.set(offeredOf(list.form.values()));
    },
  });
  // Computed, so that the form is read when the value is needed and not while the list is still
  // being defined.
  const chosenCustomers = computed((): string[] => list.form.values().customers);
  // When a customer is unselected, his companies leave the list at once, so that no search contains them.
  const companies = someOf(children, () => chosenCustomers().flatMap((customer) => known().get(customer) ?? []));
  // Keeps only the chosen companies that are on offer. The code is turned into text before the
  // comparison, since the form holds texts.
  const offeredOf = (form: Filter): Partial<Filter> => ({
    companies: form.companies.filter((code) => companies.rows().some(({ CardCode }) => String(CardCode) === code)),
  });

  return {
    panel: 'open',
    start,
    // `known` isn't emptied, so a customer chosen again later needs no new request.
    cleared: () => {
      children.empty();
      return start;
    },
    fields: [
      { kind: 'multiple', of: 'units', id: 'select-bu', label: 'APP.BUSINESS_UNIT', options: units },
      {
        kind: 'multiple',
        of: 'customers',
        id: 'select-customer',
        label: 'APP.CUSTOMER',
        options: customers,
        changed: (form) => {
          // With C1 loaded, a choice of C1 and C2 leaves only C2 here. A customer whose answer is
          // still awaited counts as new again.
          const added = form.customers.filter((customer) => !known().has(customer));
          // Null stands for nothing to load, as when a customer was only unselected.
          children.loadFor(added.length ? added : null);
          list.form.set(offeredOf(form));
        },
      },
      {
        kind: 'multiple',
        of: 'companies',
        id: 'select-company',
        label: 'APP.COMPANY',
        options: companies,
        // Without a customer there are no companies to offer.
        locked: (form) => !form.customers.length,
      },
      {
        kind: 'multiple',
        of: 'invoiceStatuses',
        id: 'select-invoice',
        label: `${RECEIVABLE}.INVOICE_STATUS`,
        options: invoiceStatuses,
      },
      { kind: 'multiple', of: 'statuses', id: 'select-status-cr', label: `${RECEIVABLE}.STATUS_CR`, options: statuses },
    ],
    runs: 'on search',
    request: getFinancials,
    ...pageRecord('Financials'),
    // The backend can't sort, so each page is sorted here by the column that is marked.
    rows: ([record], { sort, order }) =>
      sortRows(record?.Financials ?? [], columnOf(columns, sort as FieldOf<Receivable>), order),
    pageCount: ([record]) => record?.Pages,
    // The number comes from the answer, because the backend may return another page than the one
    // requested: asked for page 4 of 3, it can answer with 3. An answer without a record gives
    // undefined.
    pageNumber: ([record]) => record?.PAGE,
    columns,
    sort: { field: 'Customer', order: 'asc', by: 'server' },
    pages: { by: 'server' },
    file: { name: 'relatorio-contas-a-receber', rows: withNested },
  };
};
