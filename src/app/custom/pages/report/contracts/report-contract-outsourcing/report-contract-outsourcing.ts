/*
 * Defines the outsourcing contract report: its filter fields, the list's columns and facets, the
 * exported file and the grouped detail. The column constants are shared by the file and the
 * detail, which spread them in their own order and add to them where they differ.
 * `outsourcingContracts` creates the option lists on the list's screen and hands `getProjectList`
 * over as the request. `surplusTable` is separate, because the component shows it in a modal for
 * the opened contract.
 */
import { inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { entityList } from '@forms/option-list';
import { Define } from '@lists/list';
import { Column, FieldOf } from '@shared/table/table-column';
import { TableSettings } from '@shared/table/table-settings';
import { codeColumn } from '../../code-column';
import { amountsIn } from '../contract-columns';
import { businessPartners, contractManagers, statusField, supplementStatuses } from '../contract-lists';
import {
  getProjectList,
  OutsourcingContractRow as Row,
  OutsourcingFilter,
  start,
  SurplusRateEntry,
} from './outsourcing-reads';

const CONTRACTS = 'REPORT.OUTSOURCING.CONTRACTS';

/**
 * A name of exactly 30 characters still counts as short; truncation starts at 31.
 */
const LONGEST_NAME = 30;
/**
 * A missing name counts as length 0, so a true result also guarantees that the name isn't null.
 * The help of the partner column relies on that.
 */
const hasLongName = ({ Business_Partner }: Row) => (Business_Partner?.length ?? 0) > LONGEST_NAME;
/**
 * Builds money columns that take their currency from the row itself, since contracts in one list
 * may differ in currency.
 */
const amount = amountsIn<Row>(({ currency }) => currency);

/**
 * Kept apart from `parties` because the list spreads it to add truncation and help, while the file
 * and the detail use it plain.
 */
const partner: Column<Row> = { caption: `${CONTRACTS}.BUSINESS_PARTNER`, field: 'Business_Partner' };
const parties: (FieldOf<Row> | Column<Row>)[] = [
  partner,
  'Contract_ID',
  'Contract_Type',
  'Delivery_Manager',
  { caption: `${CONTRACTS}.SUBSTITUTE_DM`, field: 'DMSubstituto' },
  'Account_Executive',
  { caption: `${CONTRACTS}.SPONSOR`, field: 'Sponsor_Name' },
  { caption: `${CONTRACTS}.RECEIVER`, field: 'Recebedor_Fatura' },
  { caption: `${CONTRACTS}.TECHNICAL_SPONSOR`, field: 'Responsavel_Tecnico' },
];
/**
 * Separate from `sale`, because the detail puts the observation between the two groups and the
 * file joins them directly.
 */
const supplement: (FieldOf<Row> | Column<Row>)[] = [
  { caption: `${CONTRACTS}.SUPPLEMENT_ID`, field: 'Supplement_ID' },
  'Supplement_Desc',
  { caption: `${CONTRACTS}.SUPPLEMENT_TYPE`, field: 'Supplement_Type' },
  'Doc_Status',
];
const sale: Column<Row>[] = [
  { caption: `${CONTRACTS}.SAP_REFERENCE`, field: 'Reference' },
  { caption: `${CONTRACTS}.SALES_TYPE`, field: 'Sales_Type' },
  { caption: `${CONTRACTS}.BASE_DATE`, field: 'Base_Date', type: 'date', relative: true },
];
/**
 * Has no date type here, so the file takes the field as it is. The detail spreads it and adds the
 * type and the relative display.
 */
const nextAdjustment: Column<Row> = { caption: `${CONTRACTS}.NEXT_ADJUSTMENT`, field: 'Next_Adjustment_Date' };
/**
 * Ends where the two uses differ: after the price the file continues with the quantity, and the
 * detail with the button for the surplus rates. Both then go on with `values`.
 */
const price: Column<Row>[] = [
  { caption: `${CONTRACTS}.CURRENCY`, field: 'currency' },
  amount(`${CONTRACTS}.VALUE`, 'Unit_Value'),
];
const values: Column<Row>[] = [
  { caption: `${CONTRACTS}.INDEX`, field: 'Indice' },
  amount(`${CONTRACTS}.EXCEED_VALUE`, 'ZV_SuplusValue'),
  { caption: `${CONTRACTS}.SURPLUS_PERCENTUAL`, field: 'Surplus_Percent' },
  amount(`${CONTRACTS}.TOTAL_VALUE`, 'Total_Value'),
];
/**
 * The file exports the field's code, while the detail overrides the text with a translated yes or
 * no.
 */
const prorated: Column<Row> = { caption: `${CONTRACTS}.PRORATED_BILLING`, field: 'Faturamento_Rateado' };
const baseline: Column<Row> = { caption: `${CONTRACTS}.BASELINE`, field: 'Contract_Baseline_QTY' };
/**
 * Not part of `terms`, because its place differs: the file puts it after the terms, the detail
 * before them.
 */
const unit: Column<Row> = { caption: `${CONTRACTS}.CONTRACT_UNIT_TYPE`, field: 'Contract_Unity_Type' };
const terms: Column<Row>[] = [
  { caption: `${CONTRACTS}.CLOSING_TYPE`, field: 'Additional_Closng_Type' },
  { caption: `${CONTRACTS}.MANAGEMENT`, field: 'Contract_Manage_Percent' },
  { caption: `${CONTRACTS}.BANK_LIMIT`, field: 'Hour_Bank_Limit' },
  { caption: `${CONTRACTS}.BANK_VALIDITY`, field: 'Bank_Hours_Expiration' },
];
const risk: Column<Row> = { caption: `${CONTRACTS}.CONTRACT_RISK`, field: 'Contract_Risck' };

/**
 * Calls `inject`, so it has to run in an injection context, such as while the component that
 * creates the list is being constructed. The functions inside it run later and read the list's
 * state at that time.
 */
export const outsourcingContracts: Define<OutsourcingFilter, Row> = (list) => {
  const { screen } = list;
  const texts = inject(TextsService);
  // The statuses serve twice, as options of the status filter and as the code list of the status
  // column, so both draw on one option list.
  const [partners, managers, statuses] = [
    businessPartners(screen),
    contractManagers(screen),
    supplementStatuses(screen),
  ];
  const executives = entityList('AccountExecutiveList', 'Ad_User_ID', 'Description')(screen);
  // Evaluated on call, so it follows the opened row. It gives false when no row is open or when
  // the list of rates is missing, null or empty, and then the detail leaves out the button that
  // would open an empty table.
  const hasSurpluses = () => !!(list.opened() as Row | null)?.Surplus_Value_List?.length;
  // Compares with 'N' alone: that code gives the text for no, and other values, null included,
  // give the text for yes.
  const isProrated = (row: Row) => texts.translateLabel(row.Faturamento_Rateado === 'N' ? 'SYSTEM.NO' : 'SYSTEM.YES');
  return {
    panel: 'collapsed',
    start,
    fields: [
      {
        kind: 'multiple',
        of: 'partners',
        id: 'select-partner',
        label: `${CONTRACTS}.BUSINESS_PARTNER`,
        options: partners,
      },
      { ...statusField(statuses), label: `${CONTRACTS}.STATUS` },
      { kind: 'native', of: 'manager', id: 'select-dm', label: `${CONTRACTS}.DELIVERY_MANAGER`, options: managers },
      {
        kind: 'native',
        of: 'executive',
        id: 'select-ae',
        label: `${CONTRACTS}.ACCOUNT_EXECUTIVE`,
        options: executives,
      },
      { kind: 'text', of: 'contract', id: 'contract-number', label: `${CONTRACTS}.CONTRACT_NUMBER` },
      { kind: 'text', of: 'reference', id: 'sap-reference', label: `${CONTRACTS}.SAP_REFERENCE` },
    ],
    runs: 'on open',
    request: getProjectList,
    columns: [
      {
        ...partner,
        // Gives false for a short name, so no class is set.
        class: (row) => hasLongName(row) && 'truncate',
        // Offers the whole name for a cell that is cut off. The test must stay the same as the one
        // for the class, or a truncated name would have no way to be read in full. The `!` holds
        // because a long name can't be null.
        help: (row) =>
          hasLongName(row) && {
            title: texts.translateLabel(`${CONTRACTS}.BUSINESS_PARTNER`),
            text: row.Business_Partner!,
          },
      },
      { caption: `${CONTRACTS}.CONTRACT_NUMBER`, field: 'Contract_ID' },
      { caption: `${CONTRACTS}.CONTRACT_TYPE`, field: 'Contract_Type' },
      { caption: `${CONTRACTS}.SUPPLEMENT`, field: 'Supplement_Desc' },
      codeColumn('APP.STATUS', 'Doc_Status', statuses),
      { caption: `${CONTRACTS}.DELIVERY_MANAGER`, field: 'Delivery_Manager' },
      { caption: `${CONTRACTS}.ACCOUNT_EXECUTIVE`, field: 'Account_Executive' },
    ],
    facets: [
      'Business_Partner',
      'Delivery_Manager',
      'Account_Executive',
      { caption: `${CONTRACTS}.SALES_TYPE`, id: 'Sales_Type' },
      'Contract_Type',
      { caption: `${CONTRACTS}.SUPPLEMENT_TYPE`, id: 'Supplement_Type' },
      'Doc_Status',
    ],
    pages: { hits: 100 },
    file: {
      name: 'contracts',
      columns: [
        ...parties,
        ...supplement,
        ...sale,
        nextAdjustment,
        ...price,
        { caption: `${CONTRACTS}.QTY`, field: 'Qty' },
        ...values,
        prorated,
        baseline,
        ...terms,
        unit,
        risk,
      ],
    },
    detail: {
      title: 'Contract_ID',
      abreast: true,
      groups: [
        { caption: `${CONTRACTS}.CONTRACT`, fields: parties },
        {
          caption: `${CONTRACTS}.SUPPLEMENT_GENERAL`,
          fields: [
            ...supplement,
            { caption: `${CONTRACTS}.OBSERVATION`, field: 'Supplement_observation', lines: 5 },
            ...sale,
            { ...nextAdjustment, type: 'date', relative: true },
          ],
        },
        {
          caption: `${CONTRACTS}.SUPPLEMENT_VALUES`,
          fields: [
            ...price,
            { template: 'surpluses', shown: hasSurpluses },
            ...values,
            { ...prorated, text: isProrated },
          ],
        },
        { caption: `${CONTRACTS}.SUPPLEMENT_AMS`, fields: [baseline, unit, ...terms, risk] },
      ],
    },
  };
};

/** The surplus rates of a contract, in the contract's currency. */
export const surplusTable = (contract: () => Row | null): TableSettings<SurplusRateEntry> => ({
  columns: [
    { caption: `${CONTRACTS}.SURPLUSES_NAME`, field: 'Name' },
    { caption: `${CONTRACTS}.SURPLUSES_DESCRIPTION`, field: 'Description' },
    { caption: `${CONTRACTS}.SURPLUSES_PERCENTUAL`, field: 'Surplus_Percent', type: 'number' },
    amountsIn<SurplusRateEntry>(() => contract()?.currency)(`${CONTRACTS}.SURPLUSES_VALUE`, 'Surplus_Value'),
  ],
  pages: false,
  search: false,
});
