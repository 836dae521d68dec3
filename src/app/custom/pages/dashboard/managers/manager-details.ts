/*
 * Defines how the two dialogs present bills and costs, and selects the records for them.
 * `billingOf` and `costsOf` filter by manager and then sort by the `order` of the same definition
 * that supplies the table's columns, so rows and table settings agree from the start.
 */
import { Column, FieldOf } from '@shared/table/table-column';
import { ALL_MANAGERS, DM, MarginLine } from './manager-figures';
import { Billing, CostDetail } from './manager-reads';

/** How a dialog shows one kind of record: name of the Excel file, columns of table and file, quick filter and order. */
export interface DetailKind<R> {
  file: string;
  columns: Column<R>[];
  facet: FieldOf<R>;
  /** The field by which the rows are sorted. */
  order: FieldOf<R>;
}

/**
 * A code that isn't listed here gives an empty cell, not the code itself.
 */
const PROJECT_TYPES: Record<string, string> = {
  ES: 'Enterprise Support',
  OT: 'Others',
  SD: 'Service-Desk',
  TC: 'Tax Compliance',
  TK: 'Turn-Key',
};

/**
 * Rearranges the characters of the text without creating a `Date`, so no time zone can shift the
 * day: "2019-03-15T00:00:00Z" becomes "15/03/2019". A missing date or one like "0" becomes "-".
 */
const invoiced = ({ DateInvoiced: day }: Billing) =>
  /^(\d{4})-(\d\d)-(\d\d)/
    .exec(day ?? '')
    ?.slice(1)
    .reverse()
    .join('/') ?? '-';

export const BILLING_DETAILS: DetailKind<Billing> = {
  file: 'details_report',
  facet: 'ZVX_ProjectType',
  order: 'Reference',
  columns: [
    { caption: `${DM}.CODE`, field: 'Reference' },
    { caption: `${DM}.ORDER`, field: 'ZVX_ProjectName' },
    { caption: `${DM}.OS`, field: 'ZVX_SONum' },
    { caption: `${DM}.NF`, field: 'Zvx_Fiscal_Number' },
    {
      caption: `${DM}.BILLING_DATE`,
      field: 'DateInvoiced',
      type: 'date',
      text: invoiced,
    },
    { caption: `${DM}.TYPE`, field: 'ZVX_ProjectType', text: (row) => PROJECT_TYPES[row.ZVX_ProjectType ?? ''] ?? '' },
    { caption: `${DM}.BILLED`, field: 'ZVX_BilledAmount', type: 'money' },
    { caption: `${DM}.WIP`, field: 'IsWip', text: ({ IsWip }) => (IsWip ? 'Y' : '') },
  ],
};

/**
 * Periods are sorted by id even when the user sorts the column with their names.
 */
export const MARGIN_DETAILS: DetailKind<CostDetail> = {
  file: 'margin_report',
  facet: 'cPeriodName',
  order: 'cPeriodID',
  columns: [
    { caption: `${DM}.PERIOD`, field: 'cPeriodName', sortBy: 'cPeriodID' },
    { caption: `${DM}.DELIVERY_MANAGER`, field: 'nameDM' },
    { caption: `${DM}.TYPE`, field: 'timeMaterial' },
    { caption: `${DM}.CODE`, field: 'reference' },
    { caption: `${DM}.CONTRACT`, field: 'zvxProjectName' },
    { caption: `${DM}.OS`, field: 'tallyonProjectNumber' },
    { caption: `${DM}.ORDER`, field: 'tallyonProject' },
    { caption: `${DM}.EXPENSE`, field: 'expense', type: 'money' },
    { caption: `${DM}.BILLED`, field: 'billedAmount', type: 'money' },
  ],
};

/** Sorts the rows by the kind's field. Digits in texts are compared as numbers, so that "P9" comes before "P10". */
const ordered = <R>(rows: R[], { order }: DetailKind<R>) =>
  rows.sort((one, other) =>
    String(one[order] ?? '').localeCompare(String(other[order] ?? ''), 'en', { numeric: true }),
  );

/**
 * For `ALL_MANAGERS` this keeps every bill whose owner isn't 0, not just those filed under that
 * id. `filter` returns a new array, so the sorting in place leaves the answer's list untouched.
 */
export const billingOf = (userId: number | null, billing: readonly Billing[]): Billing[] =>
  ordered(
    billing.filter(({ ZVX_DeliveryManager_ID: owner }) => (userId === ALL_MANAGERS ? owner !== 0 : owner === userId)),
    BILLING_DETAILS,
  );

/**
 * Here "all" selects everything, while `ALL_MANAGERS` selects only the costs filed under that id,
 * unlike in `billingOf`. Ids may come as texts and are converted before the comparison.
 */
export const costsOf = (whose: MarginLine['opens'], costs: readonly CostDetail[]): CostDetail[] =>
  ordered(
    costs.filter(({ zvxDeliveryManagerID }) => whose === 'all' || Number(zvxDeliveryManagerID) === whose),
    MARGIN_DETAILS,
  );
