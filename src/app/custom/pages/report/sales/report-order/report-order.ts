/*
 * Defines the list of sales orders, from the filter form through the request to the table, facets,
 * file and detail view. Paging and sorting are left to the server, so a search carries both, and
 * the number of all hits comes back inside the rows. The fiscal calendar provides the time fields,
 * the rules and the hooks around a search. `getSalesOrder` serves the table as well as the file.
 */
import { bare, each, filter, orderBy, text } from '@core/backend/query';
import { Define } from '@lists/list';
import { Page, pageOptions } from '@lists/page';
import { FiscalCalendar } from '@lookups/fiscal-calendar';
import { Read } from '@core/backend/read';
import { salesTypes } from '@lookups/sales';
import { noSalesFilter, salesFields, SalesFilter } from '../sales-filter';

interface Order {
  DocumentNo: string;
  /**
   * Serves as the `id` of a facet whose `name` is the field below; the representative and the
   * sales type are paired in the same way.
   */
  ZV_BusinessUnit_ID: number;
  ZV_BusinessUnit_Name: string;
  C_BPartner_Name: string;
  SalesRep_ID: number;
  SalesRep_Name: string;
  ZV_SalesType_ID: number;
  ZV_SalesType_Name: string;
  C_Order_Description: string | null;
  DateOrdered: string | null;
  BookingDate: string | null;
  ActivityPhase: string | null;
  Comments: string | null;
  Amt: number;
  NetAmtToInvoice: number;
  ReceivedAmt: number;
  OpenToReceive: number;
  GrossReceivedAmt: number;
  InvoicedAmt: number;
  OpenToInvoice: number;
  ExpenseAmt: number;
  BookingAmt: number;
  /** Number of all orders found. Each row repeats it. */
  TotalCount: number;
}

/**
 * The condition on the document type is always sent, while empty lists and a missing file type add
 * no clause. The year of the form is not sent, so only the periods limit the time. Pages count
 * from 0 here: page 1 gives `$skip=0`, page 3 gives `$skip=2`.
 */
export const getSalesOrder = (form: SalesFilter, page: Page, fileType?: string): Read<Order[]> => ({
  entity: 'SalesOrder',
  query: [
    ...pageOptions(page, 'pages from 0'),
    '$count=true',
    ...filter(
      'C_DocType_ID eq 1000071',
      each(bare, 'C_Period_ID', form.periods),
      each(bare, 'ZV_BusinessUnit_ID', form.units),
      each(bare, 'SalesRep_ID', form.sellers),
      each(bare, 'ZV_SalesType_ID', form.types),
      text('File_Type', fileType),
    ),
    ...orderBy(page.sort, page.order),
  ],
});

/**
 * The quotations spell out one key under this prefix, `REPORT.SALE.ORDER.PROBABLE_CUSTOMER`, so a
 * change here does not reach that caption.
 */
const ORDER = 'REPORT.SALE.ORDER';

export const orders: Define<SalesFilter, Order> = (list) => {
  const { screen } = list;
  // One calendar object serves all the `time` entries below, so fields, rules and hooks refer to
  // the same instance. The panel is passed as a function and is read when the calendar calls it.
  const time = new FiscalCalendar(screen, () => list.panel, {
    firstYear: 'default',
    begins: 'with periods',
    noPeriods: 'all',
  });
  // Both `sort` and `pages` are set to the server, so order and paging reach the rows only through
  // the query that `getSalesOrder` builds.
  return {
    panel: 'open',
    start: noSalesFilter,
    // Empties the whole form first, then lets the calendar put its own values on top; the other
    // way round they would be lost.
    cleared: () => ({ ...noSalesFilter, ...time.cleared() }),
    fields: [...time.fields, ...salesFields(screen, salesTypes(screen), `${ORDER}.SALES_TYPE`)],
    ready: time.ready,
    beforeSearch: time.beforeSearch,
    tooEarly: time.tooEarly,
    rules: time.rules,
    // The calendar starts the first search itself, as soon as it has the periods of the default year.
    runs: 'on search',
    asked: time.asked,
    request: getSalesOrder,
    // An empty result has no first row, so this gives undefined rather than 0.
    total: ([first]) => first?.TotalCount,
    columns: [
      { caption: 'APP.BUSINESS_UNIT', field: 'ZV_BusinessUnit_Name' },
      { caption: `${ORDER}.PROBABLE_CUSTOMER`, field: 'C_BPartner_Name' },
      { caption: 'REPORT.SALE.SALES_REPRESENTATIVE', field: 'SalesRep_Name' },
      { caption: 'REPORT.SALE.TYPE', field: 'ZV_SalesType_Name' },
      { caption: `${ORDER}.DATE_ORDERED`, field: 'DateOrdered', type: 'date' },
      { caption: `${ORDER}.INVOICED_AMT`, field: 'InvoicedAmt', type: 'money' },
      { caption: `${ORDER}.OPEN_TO_INVOICE`, field: 'OpenToInvoice', type: 'money' },
    ],
    facets: [
      { caption: 'REPORT.SALE.SALES_REPRESENTATIVE', id: 'SalesRep_ID', name: 'SalesRep_Name' },
      { caption: 'APP.BUSINESS_UNIT', id: 'ZV_BusinessUnit_ID', name: 'ZV_BusinessUnit_Name' },
      { caption: 'REPORT.SALE.TYPE', id: 'ZV_SalesType_ID', name: 'ZV_SalesType_Name' },
    ],
    sort: { field: 'C_BPartner_Name', order: 'asc', by: 'server' },
    pages: { by: 'server' },
    file: {
      of: 'form',
      // Overrides size and number of the page but keeps its sort order, so the file has up to
      // 1,000,000 orders in the order of the table, not just the page on screen.
      request: (form, page) => getSalesOrder(form, { ...page, hits: 1_000_000, page: 1 }, 'XLS'),
    },
    detail: {
      title: 'DocumentNo',
      groups: [
        {
          fields: [
            { caption: 'APP.BUSINESS_UNIT', field: 'ZV_BusinessUnit_Name' },
            { caption: `${ORDER}.PROBABLE_CUSTOMER`, field: 'C_BPartner_Name' },
            { caption: 'REPORT.SALE.SALES_REPRESENTATIVE', field: 'SalesRep_Name' },
            { caption: `${ORDER}.DESCRIPTION`, field: 'C_Order_Description', lines: 2 },
            { caption: 'REPORT.SALE.TYPE', field: 'ZV_SalesType_Name' },
            { caption: `${ORDER}.DATE_ORDERED`, field: 'DateOrdered', type: 'date' },
            { caption: `${ORDER}.AMT`, field: 'Amt', type: 'money' },
            { caption: `${ORDER}.INVOICE_NET_AMT`, field: 'NetAmtToInvoice', type: 'money' },
            { caption: `${ORDER}.RECEIVED_AMT`, field: 'ReceivedAmt', type: 'money' },
            { caption: `${ORDER}.OPEN_TO_RECEIVE`, field: 'OpenToReceive', type: 'money' },
            { caption: `${ORDER}.GROSS_RECEIVED_AMT`, field: 'GrossReceivedAmt', type: 'money' },
            { caption: `${ORDER}.BOOKING_DATE`, field: 'BookingDate', type: 'date' },
            { caption: `${ORDER}.ACTIVITY_PHASE`, field: 'ActivityPhase' },
            { caption: `${ORDER}.INVOICED_AMT`, field: 'InvoicedAmt', type: 'money' },
            { caption: `${ORDER}.OPEN_TO_INVOICE`, field: 'OpenToInvoice', type: 'money' },
            { caption: `${ORDER}.EXPENSE_AMT`, field: 'ExpenseAmt', type: 'money' },
            { caption: `${ORDER}.BOOKING_AMT`, field: 'BookingAmt', type: 'money' },
            { caption: `${ORDER}.COMMENTS`, field: 'Comments', lines: 6 },
          ],
        },
      ],
    },
  };
};
