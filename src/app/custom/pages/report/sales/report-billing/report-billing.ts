/*
 * Defines the report of instalments still to be invoiced, with its filters, columns, paging and
 * download. The list runs as soon as it opens, with the empty form of `start`, and sends form,
 * page and sorting to `getBills`. The answer wraps the rows in a single record, from which the
 * definition picks rows, totals and currency. `getBillsDownload` uses the same conditions for the
 * file, but no paging.
 */
import { bare, each, filter, orderBy, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { formatDateFilterDayBegin, formatDateFilterDayEnd } from '@core/values/dates';
import { joined } from '@core/values/lists';
import { entityList } from '@forms/option-list';
import { Define } from '@lists/list';
import { Page, pageOptions } from '@lists/page';
import { unitsByCode } from '@lookups/business-units';
import { parentClients } from '@lookups/customers';

/** An instalment of an order that is still to be invoiced. */
interface Bill {
  Customer: string;
  Company: string;
  Installment: number;
  TotalInstallment: number;
  InstallmentId: number;
  InstallmentDueDate: string | null;
  /** The date of the order. */
  InvoiceDate: string | null;
  InvoiceValue: number | null;
  Order: string;
  ProductType: string;
  Description: string | null;
  /**
   * Above zero the cell is highlighted.
   */
  DaysOverdue: number;
  BusinessUnitName: string;
}

/**
 * The outer array is read only at its first record. That record describes the page, and `BILLS`
 * holds its rows or null.
 */
type Bills = { PAGE: number; COUNT: number; PAGES: number; CURRENCY: string | null; BILLS: Bill[] | null }[];

export const start = {
  units: [] as string[],
  customers: [] as string[],
  types: [] as string[],
  statuses: [] as string[],
  orderedFrom: null as Date | null,
  orderedTo: null as Date | null,
  billedFrom: null as Date | null,
  billedTo: null as Date | null,
};
type Filter = typeof start;

/**
 * The first day of a range is sent with its beginning and the last day with its end, so that the
 * last day counts in full. Choosing the same day twice therefore covers that whole day.
 */
const conditions = (form: Filter) => [
  ...each(text, 'BUSINESS_UNIT', form.units),
  ...each(text, 'CLIENT', form.customers),
  ...each(text, 'PRODUCTTYPE', form.types),
  ...each(text, 'STATUSORDERS', form.statuses),
  bare('ORDER_STARTDATE', formatDateFilterDayBegin(form.orderedFrom)),
  bare('ORDER_ENDDATE', formatDateFilterDayEnd(form.orderedTo)),
  bare('BILL_STARTDATE', formatDateFilterDayBegin(form.billedFrom)),
  bare('BILL_ENDDATE', formatDateFilterDayEnd(form.billedTo)),
];

/**
 * Sorting is left to the server because the client holds just one page; sorting that page alone
 * would give a wrong order across pages.
 */
export const getBills = (form: Filter, page: Page): Read<Bills> => ({
  entity: 'BillsReport',
  query: [
    ...pageOptions(page, 'pages from 1'),
    '$count=true',
    ...filter(conditions(form)),
    ...orderBy(page.sort, page.order),
  ],
});

/**
 * The order is sent as a text among the conditions, for example "Customer asc", so the file
 * follows the sorting of the list. Of the page only sorting is used, hence the file isn't limited
 * to the page on the screen.
 */
export const getBillsDownload = (form: Filter, { sort, order }: Page): Read => ({
  entity: 'BillsDownloadService',
  query: filter(conditions(form), text('OrderBy', `${sort} ${order}`), text('FileType', 'XLS')),
});

const BILLING = 'REPORT.SALE.PENDING_BILLING';

export const pendingBilling: Define<Filter, Bill, Bills> = (list) => {
  const { screen } = list;
  const [units, customers] = [unitsByCode(screen), parentClients(screen)];
  const types = entityList('FilterProductTypes', 'ID', 'DESCRIPTION')(screen);
  const statuses = entityList('FilterStatusBills', 'ID', 'STATUS')(screen);
  return {
    panel: 'collapsed',
    start,
    fields: [
      { kind: 'multiple', of: 'units', id: 'select-bu', label: 'APP.BUSINESS_UNIT', options: units },
      { kind: 'multiple', of: 'customers', id: 'select-customer', label: 'APP.CUSTOMER', options: customers },
      { kind: 'multiple', of: 'types', id: 'select-prodtype', label: `${BILLING}.PRODUCT_TYPE`, options: types },
      { kind: 'multiple', of: 'statuses', id: 'select-billstatus', label: `${BILLING}.BILL_STATUS`, options: statuses },
      { kind: 'dates', from: 'orderedFrom', to: 'orderedTo', labels: [`${BILLING}.ORDER_FROM`, `${BILLING}.ORDER_TO`] },
      { kind: 'dates', from: 'billedFrom', to: 'billedTo', labels: [`${BILLING}.BILL_FROM`, `${BILLING}.BILL_TO`] },
    ],
    runs: 'on open',
    request: getBills,
    // This and the three functions below take the first record. If the answer is empty they give
    // undefined and don't fail.
    rows: ([record]) => record?.BILLS,
    total: ([record]) => record?.COUNT,
    pageCount: ([record]) => record?.PAGES,
    pageNumber: ([record]) => record?.PAGE,
    columns: [
      { caption: 'APP.CUSTOMER', field: 'Customer' },
      { caption: 'APP.COMPANY', field: 'Company' },
      {
        caption: `${BILLING}.INSTALLMENT`,
        field: 'Installment',
        // Instalment 2 of 12 with the id 345 reads "2 / 12 (345)". The inner call joins the
        // numbers first, so that the slash doesn't end up before the id.
        text: (bill) =>
          joined(
            ' ',
            joined(' / ', bill.Installment, bill.TotalInstallment),
            bill.InstallmentId && `(${bill.InstallmentId})`,
          ),
        class: 'figure-cell',
      },
      { caption: 'REPORT.DUE_DATE', field: 'InstallmentDueDate', type: 'date' },
      { caption: `${BILLING}.ORDER_DATE`, field: 'InvoiceDate', type: 'date' },
      {
        caption: `${BILLING}.BILLED_VALUE`,
        field: 'InvoiceValue',
        type: 'money',
        // The currency belongs to the whole answer and not to a row. It is read from the current
        // result when needed, and is undefined before the first answer.
        currency: () => list.found()?.answer.value?.[0]?.CURRENCY,
      },
      { caption: `${BILLING}.ORDER`, field: 'Order' },
      { caption: `${BILLING}.PRODUCT_TYPE`, field: 'ProductType' },
      { caption: 'REPORT.DESCRIPTION', field: 'Description', class: 'bold-cell' },
      {
        caption: 'REPORT.DAYS_OVERDUE',
        field: 'DaysOverdue',
        type: 'number',
        // An instalment with 0 days isn't highlighted yet; with 1 day it is.
        class: ({ DaysOverdue }) => DaysOverdue > 0 && 'danger-cell',
      },
      { caption: 'APP.BUSINESS_UNIT', field: 'BusinessUnitName' },
    ],
    sort: { field: 'Customer', order: 'asc', by: 'server' },
    pages: { by: 'server' },
    file: { of: 'form', request: getBillsDownload },
  };
};
