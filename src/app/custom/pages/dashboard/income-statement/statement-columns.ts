/*
 * Defines what the columns of the statement, of a line's months and of its postings contain, for
 * the screen as well as for saved sheets. The statement's columns take a ready money formatter,
 * while the other two take a function that returns the currency. A column's `text` can depend on
 * the place it is written to, which matters for the net margin. The helpers for postings add up
 * their balances.
 */
import type { TextKey } from '@core/texts/dictionaries';
import { Translate } from '@core/texts/texts.service';
import { twoDigits } from '@core/values/dates';
import { sum, toNumber } from '@shared/format/numbers';
import { Column, Place } from '@shared/table/table-column';
import { amountsIn } from '../parts/columns';
import { Money } from '../parts/figures';
import { ACCOUNTING, DreTreeRow } from './statement';
import { IncomeStatementDetailRow, IncomeStatementMonthRow } from './statement-reads';

/**
 * Makes `width` and `text` mandatory, which a plain column such as `accountColumn` may omit. Code
 * that copies `text` to another table relies on that.
 */
export interface AmountColumn extends Column<DreTreeRow> {
  caption: TextKey;
  width: number;
  text: (row: DreTreeRow, place: Place) => string;
  /** True if the magnifier that opens a row's details follows this column. */
  details?: boolean;
}

/**
 * Null, undefined and an empty text stay empty instead of leaving a lone sign; 0 is kept and gives
 * "0%".
 */
const followedBy = (text: string | number | null | undefined, sign: string) =>
  (text ?? '') === '' ? '' : `${text}${sign}`;

export const accountColumn: Column<DreTreeRow> = {
  caption: `${ACCOUNTING}.ACCOUNT`,
  value: ({ account }) => account.acctName,
  class: 'bold-cell',
};

/** All columns of a statement except the first, the account's name. */
export function amountColumns(money: Money, lastBalance: boolean): AmountColumn[] {
  /** A column that holds a percentage in the net margin's row, and amounts of money in all others. */
  const result = (field: 'totalBudget' | 'totalAnterior' | 'totalBalance', caption: TextKey, width: number) => ({
    caption,
    width,
    details: field === 'totalBalance',
    // A net margin of 12.5 reads "12.50 %" in a cell. In a sheet it goes through the money
    // formatter without its symbol, so it follows that formatter's number style, such as "12,50%"
    // for Brazilian Portuguese.
    text: ({ account, isNetMargin }: DreTreeRow, place: Place) => {
      if (!isNetMargin) return money(account[field]);
      return place === 'sheet'
        ? followedBy(money(account[field], false), '%')
        : followedBy(toNumber(account[field])?.toFixed(2), ' %');
    },
  });
  // There are four columns, or five with the last balance, which then stands between budget and
  // fulfilled.
  return [
    result('totalBudget', `${ACCOUNTING}.BUDGETED`, 150),
    ...(lastBalance ? [result('totalAnterior', `${ACCOUNTING}.LAST_BALANCE`, 160)] : []),
    result('totalBalance', `${ACCOUNTING}.FULFILLED`, 150),
    { caption: `${ACCOUNTING}.VARIATION`, width: 150, text: ({ account }) => money(account.variation) },
    {
      caption: `${ACCOUNTING}.PERCENT_VARIATION`,
      width: 100,
      // The sheet needs the bare number beside the text: 23.45 shows as "23.45%" in a cell but is
      // saved as the fraction 0.2345.
      value: ({ account }) => account.percentVariation,
      text: ({ account }) => followedBy(account.percentVariation, '%'),
      sheetType: 'P',
    },
  ];
}

export const monthColumns = (currency: () => string): Column<IncomeStatementMonthRow>[] => [
  { caption: `${ACCOUNTING}.MONTH`, text: ({ Month, Year }) => `${twoDigits(Month)}/${Year}` },
  amountsIn(currency)(`${ACCOUNTING}.FULFILLED`, 'CurrentBalance'),
  amountsIn(currency)(`${ACCOUNTING}.BUDGETED`, 'CurrentBudget'),
  amountsIn(currency)(`${ACCOUNTING}.LAST_BALANCE`, 'LastBalance'),
];

export const postingColumns = (currency: () => string): Column<IncomeStatementDetailRow>[] => [
  { caption: `${ACCOUNTING}.ACCOUNTING_ENTRY_NO`, field: 'AccountingEntryNumber', type: 'number' },
  { caption: `${ACCOUNTING}.DATE`, field: 'Date', type: 'date' },
  { caption: `${ACCOUNTING}.COMMENTS`, field: 'Comments', width: 180 },
  { caption: `${ACCOUNTING}.CLIENT`, field: 'Client' },
  { caption: `${ACCOUNTING}.PROJECT`, field: 'Project' },
  amountsIn(currency)(`${ACCOUNTING}.BALANCE`, 'Balance'),
];

/**
 * Page total, overall total and the sheet's last row are all added up here, so they follow the
 * same rule.
 */
export const balanceOf = (postings: readonly IncomeStatementDetailRow[]) => sum(postings.map(({ Balance }) => Balance));

/** The postings as a file lists them, with their total in the last row. */
export const withTotal = (postings: readonly IncomeStatementDetailRow[], t: Translate): IncomeStatementDetailRow[] => [
  ...postings,
  { AccountingEntryNumber: t(`${ACCOUNTING}.TOTAL`), Balance: balanceOf(postings) },
];
