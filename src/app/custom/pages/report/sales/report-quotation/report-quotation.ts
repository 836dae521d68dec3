/*
 * Defines the list of quotations. Form and page run through `conditions` into a single filter that
 * the table and the file share, because paging and sorting travel as filter clauses here and not
 * as query options. The fiscal calendar tells how far the first search has come, which decides
 * whether the list counts as preparing or opens its panel. The table settings depend on the
 * device.
 */
import { effect } from '@angular/core';
import { each, filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { entityList } from '@forms/option-list';
import { Define } from '@lists/list';
import { Page, pageClauses, PageRecord, pageRecord } from '@lists/page';
import { FiscalCalendar } from '@lookups/fiscal-calendar';
import { salesTypes } from '@lookups/sales';
import { Column } from '@shared/table/table-column';
import { TableSettings } from '@shared/table/table-settings';
import { noSalesFilter, salesFields } from '../sales-filter';

interface Quotation {
  SalesRep_Name: string;
  ZV_BusinessUnit_Name: string;
  ZV_SalesType_Name: string;
  DatePromised: string | null;
  C_BPartner_Name: string;
  Description: string | null;
  ZV_Quoteamt: number | null;
  Probability: number | null;
  C_SalesStage_Name: string | null;
}

/**
 * The answer wraps the rows in a record, as in `{ Quotations: [...], Count: 1 }`. The name has to
 * match the one given to `pageRecord` below.
 */
type Quotations = PageRecord<'Quotations', Quotation>;

/**
 * `Filter` is derived from this value. Under strict checks a bare `[]` would be inferred as
 * `never[]` and accept no status, hence the cast.
 */
const start = { ...noSalesFilter, statuses: [] as string[] };
type Filter = typeof start;

/**
 * Ids are quoted here, unlike those of orders and goals: period 101 becomes `C_Period_ID eq
 * '101'`. `Skip` carries the page number counted from 1, not a number of rows: page 2 with 100
 * hits ends in `Top eq 100 and Skip eq 2`.
 */
const conditions = (form: Filter, page: Page, fileType?: string) =>
  filter(
    each(text, 'C_Period_ID', form.periods),
    each(text, 'ZV_BusinessUnit_ID', form.units),
    each(text, 'SalesRep_ID', form.sellers),
    each(text, 'ZV_SalesType_ID', form.types),
    each(text, 'DocStatus', form.statuses),
    text('FileType', fileType),
    text('SortField', page.sort),
    text('SortDir', page.order),
    pageClauses(page),
  );

export const getQuotations = (form: Filter, page: Page): Read<Quotations> => ({
  entity: 'QuotationReportService',
  query: conditions(form, page),
});

/**
 * Keeps filter and sort order but asks for page 1 with up to 1,000,000 hits, so the file is not
 * limited to the current page. It may take 120 seconds.
 */
export const getQuotationsDownload = (form: Filter, page: Page): Read => ({
  entity: 'QuotationDownloadService',
  query: conditions(form, { ...page, hits: 1_000_000, page: 1 }, 'XLS'),
  timeout: 120_000,
});

const QUOTATION = 'REPORT.SALE.QUOTATION';

const columns: Column<Quotation>[] = [
  { caption: 'REPORT.SALE.SALES_REPRESENTATIVE', field: 'SalesRep_Name' },
  { caption: 'APP.BUSINESS_UNIT', field: 'ZV_BusinessUnit_Name' },
  { caption: 'REPORT.SALE.TYPE', field: 'ZV_SalesType_Name' },
  { caption: `${QUOTATION}.PROMISED_DATE`, field: 'DatePromised', type: 'date' },
  { caption: 'REPORT.SALE.ORDER.PROBABLE_CUSTOMER', field: 'C_BPartner_Name' },
  { caption: `${QUOTATION}.NAME`, field: 'Description' },
  { caption: `${QUOTATION}.FINAL_INVESTMENT`, field: 'ZV_Quoteamt', type: 'money' },
  { caption: `${QUOTATION}.PROBABILITY`, field: 'Probability', type: 'number' },
  { caption: `${QUOTATION}.STATUS_REASON`, field: 'C_SalesStage_Name' },
];

/**
 * Takes the columns unchanged, so they lack the `sortBy: false` that the desktop adds.
 */
const onHandheld: TableSettings<Quotation, Filter> = { columns, pages: { by: 'server' } };

/** On a desktop the order is fixed, and search box and quick filters work on the rows of the current page. */
const onDesktop: TableSettings<Quotation, Filter> = {
  columns: columns.map((column) => ({ ...column, sortBy: false })),
  pages: { by: 'server', sizes: [1000, 500, 250, 100, 50, 25, 10] },
  facetMode: 'mixed',
  facetPanel: 'hidden',
  search: { pattern: true, fields: columns },
};

/**
 * Has to run in an Angular injection context, because `effect` is called without an injector. The
 * field initialiser of the component, where the list is built, is such a context.
 */
export const quotations: Define<Filter, Quotation, Quotations> = (list) => {
  const { screen } = list;
  const time = new FiscalCalendar(screen, () => list.panel, {
    firstYear: 'clock',
    begins: 'with periods',
    noPeriods: 'all ticked',
  });
  // Opens the panel if there is no default calendar or no current year, because the user has to choose then.
  effect(() => time.firstSearch() === 'waiting' && list.panel.collapsed.set(false));
  const statuses = entityList('StatusQuotationService', 'Id', 'Description')(screen);
  return {
    panel: 'collapsed',
    start,
    // Starts from `start` and not from `noSalesFilter`, so that the statuses are emptied too.
    cleared: () => ({ ...start, ...time.cleared() }),
    fields: [
      ...time.fields,
      ...salesFields(screen, salesTypes(screen)),
      { kind: 'multiple', of: 'statuses', id: 'select-docstatus', label: 'APP.STATUS', options: statuses },
    ],
    ready: time.ready,
    beforeSearch: time.beforeSearch,
    tooEarly: time.tooEarly,
    rules: time.rules,
    // The calendar starts the first search itself, as soon as it has the periods of this year.
    runs: 'on search',
    // The state 'waiting' does not count as preparing, since it is then up to the user to go on.
    preparing: () => time.firstSearch() === 'preparing',
    asked: time.asked,
    request: getQuotations,
    ...pageRecord('Quotations'),
    ...(isHandheld() ? onHandheld : onDesktop),
    facets: ['SalesRep_Name', 'ZV_BusinessUnit_Name', 'ZV_SalesType_Name'],
    sort: { field: 'DatePromised', order: 'desc', by: 'server' },
    keeps: ['search text'],
    file: { of: 'form', request: getQuotationsDownload },
  };
};
