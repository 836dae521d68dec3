/*
 * Defines the customer report, filtered by state and name. A search sends the form and the page to
 * `getReport`, and the download sends the same conditions to another entity with a translated file
 * name. The state is stored as a flag and turned into a translated label for the table.
 */
import { inject } from '@angular/core';
import { filter, text } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { TextsService } from '@core/texts/texts.service';
import { fixedOptions } from '@forms/option-list';
import { Define } from '@lists/list';
import { Page, pageClauses, PageRecord, pageRecord } from '@lists/page';
import { customersByName } from '@lookups/customers';

interface Customer {
  Codigo: string;
  Nome: string;
  ConsolidacaoCliente: string | null;
  CNPJ: string | null;
  DataCadastro: string | null;
  /** "Y" for an inactive customer. */
  Inativo: string | null;
}

type Customers = PageRecord<'Customers', Customer, { Skip: number }>;

/**
 * Both filters start as null, so no state is chosen beforehand.
 */
export const start = { inactive: null as string | null, name: null as string | null };
type Filter = typeof start;

/**
 * Shared by list and download, so that the file matches the filters of the form.
 */
const conditions = (form: Filter) => [text('Inativo', form.inactive), text('Nome', form.name)];

export const getReport = (form: Filter, page: Page): Read<Customers> => ({
  entity: 'CustomersReportService',
  query: filter(conditions(form), pageClauses(page)),
});

/**
 * No page is sent, unlike in `getReport`. The file's name is part of the query, so the caller must
 * translate it first.
 */
export const getDownloadReport = (form: Filter, fileName: string): Read => ({
  entity: 'CustomersDownloadService',
  query: filter(conditions(form), text('FileType', 'XLS'), text('FileName', fileName)),
});

const CUSTOMER = 'REPORT.SALE.CUSTOMER';

export const customers: Define<Filter, Customer, Customers> = ({ screen }) => {
  const texts = inject(TextsService);
  const names = customersByName(screen);
  // The field is labelled "Active" while the backend stores "inactive", so "Y" reads "No" here.
  const states = fixedOptions({ Y: `${CUSTOMER}.INACTIVE`, N: `${CUSTOMER}.ACTIVE` });
  // Only "Y" counts as inactive; "N", null and any other value read as active.
  const stateOf = ({ Inativo }: Customer) =>
    texts.translateLabel(Inativo === 'Y' ? `${CUSTOMER}.INACTIVE` : `${CUSTOMER}.ACTIVE`);
  return {
    panel: 'open',
    start,
    fields: [
      { kind: 'native', of: 'inactive', id: 'status', label: `${CUSTOMER}.STATUS`, options: states },
      { kind: 'single', of: 'name', id: 'customer', label: `${CUSTOMER}.CUSTOMER`, options: names },
    ],
    searchWhileLoading: true,
    runs: 'on search',
    request: getReport,
    ...pageRecord('Customers'),
    // The backend returns the number of the current page under the name `Skip`.
    pageNumber: ([record]) => record?.Skip,
    columns: [
      { caption: `${CUSTOMER}.CODE`, field: 'Codigo' },
      { caption: `${CUSTOMER}.NAME`, field: 'Nome' },
      { caption: `${CUSTOMER}.CUSTOMER_CONSOLIDATION`, field: 'ConsolidacaoCliente' },
      { caption: `${CUSTOMER}.CNPJ`, field: 'CNPJ' },
      { caption: `${CUSTOMER}.DATE_INSERT`, field: 'DataCadastro', type: 'date' },
      { caption: `${CUSTOMER}.STATUS`, field: 'Inativo', value: stateOf },
    ],
    pages: { by: 'server', hits: isHandheld() ? 100 : 200, sizes: [50, 100, 200, 500, 1000] },
    file: {
      of: 'form',
      // Translated when the file is requested, not when the list is defined.
      request: (form) => getDownloadReport(form, texts.translateLabel(`${CUSTOMER}.TITLE_DOWNLOAD`)),
    },
  };
};
