import type { TextKey } from '@core/texts/dictionaries';
import { Translate } from '@core/texts/texts.service';
import { twoDigits } from '@core/values/dates';
import { SheetColumn } from '@shared/file-export/sheet-column';
import { sum, toNumber } from '@shared/format/numbers';
import { Money } from '../parts/figures';
import { ACCOUNTING, DreTreeRow, unfolded } from './statement';
import { IncomeStatementDetailRow, IncomeStatementMonthRow } from './statement-reads';

export interface AmountColumn {
  caption: TextKey;
  /** Width in pixels. */
  width: number;
  text: (row: DreTreeRow) => string;
  /** True if the magnifier that opens a row's details follows this column. */
  details?: boolean;
}

/** The columns that hold percentages in the net margin's row, and amounts of money in all others. */
const results = (lastBalance: boolean) =>
  (
    [
      { field: 'totalBudget', caption: `${ACCOUNTING}.BUDGETED`, width: 150 },
      { field: 'totalAnterior', caption: `${ACCOUNTING}.LAST_BALANCE`, width: 160 },
      { field: 'totalBalance', caption: `${ACCOUNTING}.FULFILLED`, width: 150 },
    ] as const
  ).filter(({ field }) => lastBalance || field !== 'totalAnterior');

const followedBy = (text: string | number | null | undefined, sign: string) =>
  (text ?? '') === '' ? '' : `${text}${sign}`;

/** All columns of the tree except the first, the account's name. */
export const amountColumns = (money: Money, lastBalance: boolean): AmountColumn[] => [
  ...results(lastBalance).map(({ field, caption, width }) => ({
    caption,
    width,
    details: field === 'totalBalance',
    text: ({ account, isNetMargin }: DreTreeRow) =>
      isNetMargin ? followedBy(toNumber(account[field])?.toFixed(2), ' %') : money(account[field]),
  })),
  { caption: `${ACCOUNTING}.VARIATION`, width: 150, text: ({ account }) => money(account.variation) },
  {
    caption: `${ACCOUNTING}.PERCENT_VARIATION`,
    width: 100,
    text: ({ account }) => followedBy(account.percentVariation, '%'),
  },
];

export interface Sheet<Row> {
  rows: readonly Row[];
  columns: SheetColumn<Row>[];
}

/** The Excel sheet of a unit's statement: all rows, including those of closed groups. */
export const statementSheet = (
  rows: readonly DreTreeRow[],
  lastBalance: boolean,
  money: Money,
  t: Translate,
): Sheet<DreTreeRow> => ({
  rows: unfolded(rows, () => true),
  columns: [
    { title: t(`${ACCOUNTING}.ACCOUNT`), property: ({ account }) => account.acctName },
    ...results(lastBalance).map(({ field, caption }) => ({
      title: t(caption),
      property: ({ account, isNetMargin }: DreTreeRow) =>
        isNetMargin ? followedBy(money(account[field], false), '%') : money(account[field]),
    })),
    { title: t(`${ACCOUNTING}.VARIATION`), property: ({ account }) => money(account.variation) },
    { title: t(`${ACCOUNTING}.PERCENT_VARIATION`), property: ({ account }) => account.percentVariation, type: 'P' },
  ],
});

export const monthsSheet = (
  rows: readonly IncomeStatementMonthRow[],
  money: Money,
  t: Translate,
): Sheet<IncomeStatementMonthRow> => ({
  rows,
  columns: [
    { title: t(`${ACCOUNTING}.MONTH`), property: ({ Month, Year }) => `${twoDigits(Month)}/${Year}` },
    { title: t(`${ACCOUNTING}.FULFILLED`), property: (month) => money(month.CurrentBalance) },
    { title: t(`${ACCOUNTING}.BUDGETED`), property: (month) => money(month.CurrentBudget) },
    { title: t(`${ACCOUNTING}.LAST_BALANCE`), property: (month) => money(month.LastBalance) },
  ],
});

export const balanceOf = (postings: readonly IncomeStatementDetailRow[]) => sum(postings.map(({ Balance }) => Balance));

export const postingsSheet = (
  postings: readonly IncomeStatementDetailRow[],
  money: Money,
  t: Translate,
): Sheet<IncomeStatementDetailRow> => ({
  rows: postings.length
    ? [...postings, { AccountingEntryNumber: t(`${ACCOUNTING}.TOTAL`), Balance: balanceOf(postings) }]
    : [],
  columns: [
    { title: t(`${ACCOUNTING}.ACCOUNTING_ENTRY_NO`), property: 'AccountingEntryNumber' },
    { title: t(`${ACCOUNTING}.DATE`), property: 'Date', type: 'D' },
    { title: t(`${ACCOUNTING}.COMMENTS`), property: 'Comments' },
    { title: t(`${ACCOUNTING}.CLIENT`), property: 'Client' },
    { title: t(`${ACCOUNTING}.PROJECT`), property: 'Project' },
    { title: t(`${ACCOUNTING}.BALANCE`), property: ({ Balance }) => money(Balance) },
  ],
});
