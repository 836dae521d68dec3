/*
 * Defines the invoice report: its filters, requests, columns, totals and detail. The form's values
 * and the sort order become one query, which serves both the list and the downloaded file. The
 * answer is an array whose first element holds all matching invoices and their sums, so sorting
 * goes to the server while pages are made from rows already received. Some of those rows are
 * totals themselves, marked by a text in `Invoice`, and counting, adding up and opening all have
 * to leave them out.
 */
import { bare, each, filter, text } from '@core/backend/query';
import { LONGEST_CALL } from '@core/backend/http-client.service';
import { Read } from '@core/backend/read';
import { formatDateFilter } from '@core/values/dates';
import { fixedOptions } from '@forms/option-list';
import { Define } from '@lists/list';
import { Page } from '@lists/page';
import { revenueUnits } from '@lookups/business-units';
import { parentClients } from '@lookups/customers';
import { companyNames } from '@lookups/staff';
import { TextKey } from '@core/texts/dictionaries';
import { sum } from '@shared/format/numbers';
import { Column } from '@shared/table/table-column';
import { TotalRow } from '@shared/table/table-settings';
import { codeColumn } from '../../code-column';

export interface Invoice {
  NFNo: string;
  FatherNum: string;
  DocStatus: number | null;
  InvoiceBusinessUnitID: number | null;
  InvoiceBusinessUnitName: string | null;
  /**
   * Has no column in the table; the detail turns it into text with the options of the order unit
   * filter.
   */
  OrderBusinessUnitID: number | null;
  BPartnerName: string;
  DocumentDateNF: string | null;
  InvoicedValue: number | null;
  TotalNF: number | null;
  SalesRepName: string;
  ProjectType: string;
  Quarter: string;
  Company: string;
  /** Only rows with totals have this text. */
  Invoice?: string | null;
  /**
   * This field and those after it are used only in the detail, `CurrencyNF` as the currency of its
   * amounts.
   */
  OrderNo: string;
  DocumentDate: string | null;
  OrderValue: number | null;
  ReceivedValueNF: number | null;
  DiscountValueNF: number | null;
  Tax: number | null;
  CurrencyNF: string | null;
}

/** All invoices that match the filters, and their sums. The backend doesn't divide them into pages. */
interface Selection {
  /**
   * Contains the rows with totals too, so its length is not the number of invoices.
   */
  Invoices?: Invoice[] | null;
  TotalInvoicedValue: number;
  TotalNetValue: number;
}

/** The values of a new form: invoices from 1 January of `year` until now. */
export const startFrom = (year = new Date().getFullYear()) => ({
  companies: [] as string[],
  invoiceUnit: null as string | null,
  orderUnit: null as string | null,
  customer: null as string | null,
  number: '',
  statuses: [] as string[],
  orderedFrom: new Date(2008, 0, 1) as Date | null,
  orderedTo: new Date() as Date | null,
  invoicedFrom: new Date(year, 0, 1) as Date | null,
  invoicedTo: new Date() as Date | null,
});
/**
 * Derived from the start values, so a new filter needs its start value there, with a cast if that
 * is null or an empty array.
 */
type Filter = ReturnType<typeof startFrom>;

/**
 * An empty date stays null and isn't formatted.
 */
const moment = (name: string, date: Date | null) => bare(name, date && formatDateFilter(date));

/**
 * Shared by the list and the download, so a condition added here applies to both. Of the page only
 * the sort is used, not its number or size: the first search orders by `InvoiceBusinessUnitID
 * asc`. `fileType` is undefined for the list.
 */
const request = (form: Filter, { sort, order }: Page, fileType?: string) => ({
  timeout: LONGEST_CALL,
  query: [
    '$count=true',
    ...filter(
      text('NFNo', form.number),
      bare('InvoiceBusinessUnitId', form.invoiceUnit),
      bare('OrderBusinessUnitId', form.orderUnit),
      text('BPartnerCode', form.customer),
      each(bare, 'Status', form.statuses),
      moment('InvoiceDateFrom', form.invoicedFrom),
      moment('InvoiceDateTo', form.invoicedTo),
      moment('OrderDateFrom', form.orderedFrom),
      moment('OrderDateTo', form.orderedTo),
      each(bare, 'Company', form.companies),
      text('FileType', fileType),
      text('OrderBy', `${sort} ${order}`),
    ),
  ],
});

export const getInvoice = (form: Filter, page: Page): Read<Selection[]> => ({
  entity: 'InvoiceService',
  ...request(form, page),
});

/**
 * Sends the same conditions and order as `getInvoice` does for the same form. Quick filters and
 * the search text are not in the request, so they don't narrow the file.
 */
export const getInvoiceDownload = (form: Filter, page: Page): Read => ({
  entity: 'InvoiceDownloadService',
  ...request(form, page, 'XLS'),
});

const INVOICE = 'REPORT.FINANCIAL.INVOICE';

/**
 * The totals below the table: the sums of the current page, and those of all invoices found. The latter come from the backend,
 * so quick filters don't change them.
 */
export function totalsOf(selection: Selection | undefined, rows: readonly Invoice[], page: readonly Invoice[]) {
  // Rows that are totals count as 0, or their amounts would be added twice: invoices of 100 and
  // 250 with a total row of 350 give 350, not 700.
  const ofPage = (field: 'InvoicedValue' | 'TotalNF') => sum(page.map((row) => (row.Invoice ? 0 : row[field])));
  const lines: TotalRow<Invoice>[] = [
    {
      caption: `${INVOICE}.TOTAL_PAGE`,
      values: { InvoicedValue: ofPage('InvoicedValue'), TotalNF: ofPage('TotalNF') },
    },
    {
      caption: `${INVOICE}.TOTAL`,
      values: { InvoicedValue: selection?.TotalInvoicedValue, TotalNF: selection?.TotalNetValue },
    },
  ];
  // Several rows get both lines. A single row gets only the total of all invoices, because a page
  // sum would just repeat that row. Without rows there are no lines at all.
  return rows.length > 1 ? lines : rows.length ? lines.slice(1) : [];
}

/**
 * Compares with the exact English and Portuguese texts. A row with another text in `Invoice` still
 * counts as a total for `isTotal`, but its amounts aren't bold.
 */
const boldTotals = ({ Invoice }: Invoice) => (Invoice === 'Totals' || Invoice === 'Totais') && 'bold-cell';

/** The detail shows amounts in the invoice's own currency, unlike the list. */
const amount = (caption: TextKey, field: keyof Invoice): Column<Invoice> => ({
  caption,
  field,
  type: 'money',
  // Read from the row itself, since each invoice can have another currency.
  currency: (row) => row.CurrencyNF,
});

export const invoices: Define<Filter, Invoice, Selection[]> = (list) => {
  const { screen } = list;
  const [invoiceUnits, orderUnits, customers] = [revenueUnits(screen), revenueUnits(screen), parentClients(screen)];
  const companies = companyNames(screen);
  // The keys are the codes found in `DocStatus`. The filter and the status column share these
  // options, so a new code needs to be added only here.
  const statuses = fixedOptions({
    0: `${INVOICE}.CANCEL`,
    1: `${INVOICE}.CLOSE`,
    2: `${INVOICE}.OPEN`,
    3: `${INVOICE}.RETURNED`,
  });
  // Not one of the table's columns, which show the unit's name from the row. The search box and
  // the detail use this one, which gets its text from the unit's ID and the options of the filter.
  const invoiceUnit = codeColumn<Invoice>(`${INVOICE}.INVOICE_BU`, 'InvoiceBusinessUnitID', invoiceUnits);

  return {
    panel: 'open',
    // Passed as a function, so that "now" and the current year are taken when the list asks for
    // them and not when the module is loaded.
    start: () => startFrom(),
    // Clearing gives a wider range than a new form does: invoices from 1 January 2018 instead of 1
    // January of the current year.
    cleared: () => startFrom(2018),
    fields: [
      { kind: 'multiple', of: 'companies', id: 'company', label: `${INVOICE}.COMPANY`, options: companies },
      { kind: 'native', of: 'invoiceUnit', id: 'invoiceBU', label: `${INVOICE}.INVOICE_BU`, options: invoiceUnits },
      { kind: 'native', of: 'orderUnit', id: 'orderBU', label: `${INVOICE}.ORDER_BU`, options: orderUnits },
      { kind: 'native', of: 'customer', id: 'bpartner', label: `${INVOICE}.BPARTNER_NAME`, options: customers },
      { kind: 'text', of: 'number', id: 'nfNo', label: `${INVOICE}.NF_NO` },
      { kind: 'multiple', of: 'statuses', id: 'status', label: `${INVOICE}.DOCSTATUS`, options: statuses },
      {
        kind: 'dates',
        from: 'orderedFrom',
        to: 'orderedTo',
        labels: [`${INVOICE}.DATEFROMORDER`, `${INVOICE}.DATETOORDER`],
      },
      {
        kind: 'dates',
        from: 'invoicedFrom',
        to: 'invoicedTo',
        labels: [`${INVOICE}.DATEFROMINVOICE`, `${INVOICE}.DATETOINVOICE`],
      },
    ],
    runs: 'on search',
    request: getInvoice,
    // An answer without a first element gives undefined here, not an error.
    rows: ([selection]) => selection?.Invoices,
    // Leaves out the rows with totals: 40 rows of which 2 are totals count as 38.
    total: ([selection]) => selection?.Invoices?.filter(({ Invoice }) => !Invoice).length,
    // Goes by whether there is a text, not by which one: null, undefined and an empty text all
    // mean a normal invoice.
    isTotal: ({ Invoice }) => !!Invoice,
    columns: [
      { caption: `${INVOICE}.NF_NO`, field: 'NFNo' },
      { caption: `${INVOICE}.FATHER_REQUEST`, field: 'FatherNum' },
      codeColumn(`${INVOICE}.DOCSTATUS`, 'DocStatus', statuses),
      {
        caption: `${INVOICE}.INVOICE_BU`,
        field: 'InvoiceBusinessUnitName',
        sortKey: 'InvoiceBusinessUnitID',
      },
      { caption: `${INVOICE}.BPARTNER_NAME`, field: 'BPartnerName' },
      { caption: `${INVOICE}.DOCUMENT_DATE_NF`, field: 'DocumentDateNF', type: 'date' },
      { caption: `${INVOICE}.INVOICED_VALUE`, field: 'InvoicedValue', type: 'money', class: boldTotals },
      { caption: `${INVOICE}.TOTAL_NF`, field: 'TotalNF', type: 'money', class: boldTotals },
      { caption: `${INVOICE}.SALESREP_NAME`, field: 'SalesRepName', sortKey: 'SalesRepID' },
      { caption: `${INVOICE}.PROJECT_TYPE`, field: 'ProjectType' },
      { caption: `${INVOICE}.QUARTER`, field: 'Quarter' },
      { caption: `${INVOICE}.COMPANY`, field: 'Company' },
    ],
    cards: [
      'NFNo',
      'DocStatus',
      'FatherNum',
      'InvoiceBusinessUnitName',
      'BPartnerName',
      'DocumentDateNF',
      'InvoicedValue',
      'TotalNF',
      'SalesRepName',
      'ProjectType',
      'Quarter',
    ],
    // The sums of all invoices are read from the answer last found, while `rows` and `page` come
    // from the table. Before an answer exists the selection is undefined, which `totalsOf`
    // accepts.
    totals: (rows, page) => totalsOf(list.found()?.answer.value?.[0], rows, page),
    facets: ['InvoiceBusinessUnitName', 'DocStatus'],
    facetMode: 'mixed',
    facetPanel: 'shown',
    sort: { key: 'InvoiceBusinessUnitID', order: 'asc', by: 'server' },
    pages: { hits: 100 },
    search: {
      pattern: true,
      // The search box finds amounts both by their plain digits and as they are formatted.
      fields: [
        'NFNo',
        'DocStatus',
        invoiceUnit,
        'BPartnerName',
        { field: 'InvoicedValue' },
        { field: 'TotalNF' },
        'SalesRepName',
        'DocumentDateNF',
        'InvoicedValue',
        'TotalNF',
      ],
    },
    keeps: ['search text', 'page size'],
    file: { of: 'form', request: getInvoiceDownload },
    // A row with totals is no invoice, so there is no detail to show for it.
    opens: (row) => !row.Invoice,
    // From the detail the user returns to page 1, so the place of a row on another page is forgotten.
    open: () => {
      // This check has to come before the page is set, because afterwards the page is 1 and the
      // condition could not hold. A row opened on page 3 loses its place; one opened on page 1
      // keeps it.
      if (list.table.page() > 1) list.table.place.set(null);
      list.table.page.set(1);
    },
    detail: {
      title: 'NFNo',
      groups: [
        {
          fields: [
            'FatherNum',
            'DocStatus',
            invoiceUnit,
            codeColumn(`${INVOICE}.ORDER_BU`, 'OrderBusinessUnitID', orderUnits),
            'BPartnerName',
            'SalesRepName',
            { caption: `${INVOICE}.ORDER_NO`, field: 'OrderNo' },
            { caption: `${INVOICE}.ORDER_DATE`, field: 'DocumentDate', type: 'date' },
            'DocumentDateNF',
            amount(`${INVOICE}.ORDER_VALUE`, 'OrderValue'),
            amount(`${INVOICE}.RECEIVED_VALUE_NF`, 'ReceivedValueNF'),
            amount(`${INVOICE}.DISCOUNT`, 'DiscountValueNF'),
            amount(`${INVOICE}.TAX`, 'Tax'),
            amount(`${INVOICE}.TOTAL_NF`, 'TotalNF'),
            amount(`${INVOICE}.INVOICED_VALUE`, 'InvoicedValue'),
          ],
        },
      ],
    },
  };
};
