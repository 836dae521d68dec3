/*
 * Defines the report of contract supplements: filters, columns, facets, export and detail. Paging
 * and the initial sorting are left to the server, so the request receives the page along with the
 * form, and the rows come inside a page record under `Contracts`. The option lists are created
 * first, because filters, columns and the detail share them. One filter depends on another: the
 * supplement types are loaded for the chosen contract type.
 */
import { inject } from '@angular/core';
import { tidied } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { TextsService } from '@core/texts/texts.service';
import { lookup, OptionList } from '@forms/option-list';
import { DetailField } from '@lists/columns';
import { Define } from '@lists/list';
import { PageRecord, pageRecord } from '@lists/page';
import { codes } from '@lookups/references';
import { formatTaxNumber } from '@shared/format/formats';
import { Column, FieldOf } from '@shared/table/table-column';
import { codeColumn } from '../../code-column';
import { amountsIn } from '../contract-columns';
import { businessPartners, statusField, supplementStatuses } from '../contract-lists';
import {
  download,
  getBusinessUnitsContract,
  getContract,
  getSalesType,
  getSupplementType,
  start,
  Supplement,
  SupplementFilter,
} from './supplement-reads';

const CONTRACT = 'REPORT.JURIDICAL.CONTRACT';

/**
 * Takes the currency from each supplement, so amounts in different currencies can stand in one
 * column.
 */
const amount = amountsIn<Supplement>(({ Currency }) => Currency);

/**
 * A function and not a constant, because the maintenance type column needs option codes that exist
 * only once the list has a screen. The caller passes that column in, and the other fields don't
 * depend on the screen.
 */
const details = (maintenanceType: Column<Supplement>): (FieldOf<Supplement> | DetailField<Supplement>)[] => [
  { caption: 'APP.BUSINESS_UNIT', field: 'BusinessUnit' },
  { caption: `${CONTRACT}.CNPJ`, text: ({ Cnpj }) => formatTaxNumber(Cnpj, 'cnpj') },
  'ContractType',
  { caption: `${CONTRACT}.REFERENCE`, field: 'Reference' },
  { caption: `${CONTRACT}.SUPPLEMENT`, field: 'Supplement' },
  { caption: `${CONTRACT}.SUPPLEMENT_TYPE`, field: 'SupplementType' },
  { caption: `${CONTRACT}.SALES_TYPE`, field: 'SalesType' },
  { caption: `${CONTRACT}.DELIVERY_MANAGER`, field: 'DeliveryManager' },
  { caption: `${CONTRACT}.ACCOUNT_EXECUTIVE`, field: 'AccountExecutive' },
  { caption: `${CONTRACT}.SPONSOR`, field: 'Sponsor' },
  { caption: `${CONTRACT}.ADDITIVE`, field: 'Additive' },
  'DocStatus',
  { caption: `${CONTRACT}.CONTRACT_DATE_FROM`, field: 'ContractDateFrom', type: 'date' },
  { caption: `${CONTRACT}.CONTRACT_DATE_TO`, field: 'ContractDateTo', type: 'date' },
  'BaseDate',
  { caption: `${CONTRACT}.NEXT_READJUSTMENT_DATE`, field: 'NextReadjustmentDate', type: 'date' },
  { caption: `${CONTRACT}.READJUSTMENT_DATE`, field: 'ReadjustmentDate', type: 'date' },
  { caption: `${CONTRACT}.NOTE`, field: 'Note', lines: 6 },
  amount(`${CONTRACT}.UNIT_VALUE`, 'UnitValue'),
  { caption: `${CONTRACT}.QTY`, field: 'Qty' },
  { caption: `${CONTRACT}.SURPLUS_PERCENT`, field: 'SurplusPercent' },
  amount(`${CONTRACT}.SURPLUS_VALUE`, 'SurplusValue'),
  amount(`${CONTRACT}.CURRENT_VALUE`, 'CurrentValue'),
  { caption: `${CONTRACT}.CURRENCY`, field: 'Currency' },
  { caption: `${CONTRACT}.INDEX`, field: 'Index' },
  amount(`${CONTRACT}.BASE_RATE`, 'BaseRate'),
  amount(`${CONTRACT}.ACCUMULATED_RATE`, 'AccumulatedRate'),
  { caption: `${CONTRACT}.READJUSTMENT_INDEX`, field: 'ReadjustmentIndex' },
  amount(`${CONTRACT}.ADJUSTED_UNIT_VALUE`, 'AdjustedUnitValue'),
  amount(`${CONTRACT}.ADJUSTED_VALUE`, 'AdjustedValue'),
  maintenanceType,
  'TotalValue',
];

/**
 * The third type argument describes the answer, a record that holds the rows under `Contracts`. It
 * has to agree with `pageRecord('Contracts')` below and with the result type of `getContract`. The
 * call to `inject` requires an injection context.
 */
export const supplements: Define<SupplementFilter, Supplement, PageRecord<'Contracts', Supplement>> = ({ screen }) => {
  const texts = inject(TextsService);
  const units = lookup(() => tidied(getBusinessUnitsContract()), { id: 'ZV_BusinessUnit_ID', text: 'Name' })(screen);
  const partners = businessPartners(screen);
  const statuses = supplementStatuses(screen);
  // Used by the filter and also by the list's column, which turns the code of a row into its text.
  const contractTypes = codes('ZV_Contract', 'ZV_ContractType')(screen);
  const salesTypes = lookup(() => tidied(getSalesType()), { id: 'ZV_SalesType_ID', text: 'Name' })(screen);
  const maintenanceTypes = codes('ZV_ContractSupplement', 'ZV_MaintenanceType')(screen);
  // Built directly from `OptionList`, since its request needs a contract type as argument. It has
  // nothing to ask for until the contract type filter changes and calls `loadFor`.
  const supplementTypes = new OptionList(screen, (type: string) => tidied(getSupplementType(type)), {
    id: 'ZV_ContractSupplementType_ID',
    text: 'Name',
  });
  // Chooses other caption keys on a handheld, for example `APP.BUSINESS_UNIT_MOBILE` instead of
  // `APP.BUSINESS_UNIT`. A caption that appends it therefore needs a text under both keys. The
  // device is checked once, when the list is defined.
  const short = isHandheld() ? '_MOBILE' : '';
  return {
    panel: 'collapsed',
    start,
    fields: [
      { kind: 'native', of: 'unit', id: 'select-bu', label: 'APP.BUSINESS_UNIT', options: units },
      {
        kind: 'multiple',
        of: 'partners',
        id: 'select-partner',
        label: `${CONTRACT}.BUSINESS_PARTNER`,
        options: partners,
      },
      {
        kind: 'native',
        of: 'contractType',
        id: 'select-contract-type',
        label: `${CONTRACT}.CONTRACT_TYPE`,
        options: contractTypes,
        // Loads the supplement types that belong to the new contract type and clears the chosen
        // one. Without the reset, the form could keep a supplement type of the previous contract
        // type and filter by a pair that doesn't fit.
        changed: ({ contractType }) => {
          supplementTypes.loadFor(contractType);
          return { supplementType: null };
        },
      },
      {
        kind: 'native',
        of: 'supplementType',
        id: 'select-supplement-type',
        label: `${CONTRACT}.SUPPLEMENT_TYPE`,
        options: supplementTypes,
        // Stays locked until a contract type is chosen, because the options depend on it.
        locked: ({ contractType }) => !contractType,
      },
      statusField(statuses),
      {
        kind: 'native',
        of: 'salesType',
        id: 'select-sales-type',
        label: `${CONTRACT}.SALES_TYPE`,
        options: salesTypes,
      },
      {
        kind: 'dates',
        from: 'from',
        to: 'to',
        labels: [`${CONTRACT}.DATE_FROM`, `${CONTRACT}.DATE_TO`],
        anyOrder: true,
      },
    ],
    runs: 'on open',
    request: getContract,
    ...pageRecord('Contracts'),
    columns: [
      { caption: `APP.BUSINESS_UNIT${short}`, field: 'BusinessUnit' },
      {
        caption: `${CONTRACT}.BUSINESS_PARTNER${short}`,
        // Shows the first partner only; the detail lists them all. A null or empty list gives
        // undefined, so the cell has no name. The value is computed and not a field, which is why
        // the column names its sort key itself.
        value: ({ BusinessPartner }) => BusinessPartner?.[0]?.Name,
        sortKey: 'BPartner',
      },
      codeColumn(`${CONTRACT}.CONTRACT_TYPE`, 'ContractType', contractTypes),
      { caption: `${CONTRACT}.SUPPLEMENT_TYPE${short}`, field: 'SupplementType' },
      codeColumn('APP.STATUS', 'DocStatus', statuses),
      { caption: `${CONTRACT}.BASE_DATE`, field: 'BaseDate', type: 'date' },
      amount(`${CONTRACT}.TOTAL_VALUE`, 'TotalValue'),
    ],
    facets: [
      { caption: 'APP.BUSINESS_UNIT', id: 'BusinessUnit' },
      'ContractType',
      { caption: `${CONTRACT}.SUPPLEMENT_TYPE`, id: 'SupplementType' },
      'DocStatus',
    ],
    sort: { key: 'BusinessPartner', order: 'asc', by: 'server' },
    pages: { by: 'server', hits: 100 },
    file: { of: 'form', request: download },
    detail: {
      // Puts the translated word before the document number, so number 123 gives that word, a
      // space and 123. A null number leaves just the word instead of printing "null".
      title: ({ DocumentNo }) => `${texts.translateLabel(`${CONTRACT}.SUPPLEMENT`)} ${DocumentNo ?? ''}`,
      groups: [
        { fields: [{ caption: `${CONTRACT}.CONTRACT_DOCUMENT_NO`, field: 'ContractDocumentNO' }] },
        { caption: `${CONTRACT}.CONTRACT_ORGANIZATIONS`, template: 'organizations' },
        { caption: `${CONTRACT}.CONTRACT_BPARTNERS`, template: 'partners' },
        {
          caption: `${CONTRACT}.CONTRACT_DETAILS`,
          fields: details(codeColumn(`${CONTRACT}.MAINTENANCE_TYPE`, 'MaintenanceType', maintenanceTypes)),
        },
      ],
    },
  };
};
