/*
 * Compares the text of the requests that `getSalesOrder` builds, once for a page and once for a
 * file.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { noSalesFilter } from '../sales-filter';
import { getSalesOrder } from './report-order';

/**
 * The query counts pages from 0, so page 3 is expected as `$skip=2`.
 */
const page = { hits: 100, page: 3, sort: 'C_BPartner_Name', order: 'asc' as const };

// Filters left empty add no clause, and a file type adds `File_Type` as the last one.
it.each([
  [{ periods: ['1', '2'] }, page, undefined, '2', 'C_Period_ID eq 1 and C_Period_ID eq 2', 'C_BPartner_Name asc'],
  [
    { periods: ['1'], types: ['9'], sellers: ['7'], units: ['5', '6'] },
    { ...page, page: 1, sort: 'InvoicedAmt', order: 'desc' as const },
    'XLS',
    '0',
    "C_Period_ID eq 1 and ZV_BusinessUnit_ID eq 5 and ZV_BusinessUnit_ID eq 6 and SalesRep_ID eq 7 and ZV_SalesType_ID eq 9 and File_Type eq 'XLS'",
    'InvoicedAmt desc',
  ],
])('orders of %o on page %o', (chosen, asked, file, skip, conditions, order) =>
  expect(textOf(getSalesOrder({ ...noSalesFilter, ...chosen }, asked, file))).toBe(
    `SalesOrder?$top=100&$skip=${skip}&$count=true&$filter=C_DocType_ID eq 1000071 and ${conditions}&$orderby=${order}`,
  ),
);
