import { OptionList } from '@forms/option-list';
import { formatDecimalComma, formatGrouped } from '@shared/format/numbers';
import { Caption, Column, FieldOf } from '@shared/table/table-column';

/** Sent by the backend if a contract has no such amount. */
const NO_AMOUNT = -1;

/** Returns a function that creates columns of money. `currency` tells the currency of a row. */
export const amountsIn =
  <R>(currency: Column<R>['currency']) =>
  (caption: Caption, field: FieldOf<R>): Column<R> => ({
    caption,
    field,
    type: 'money',
    currency,
    value: (row) => (row[field] === NO_AMOUNT ? null : row[field]),
  });

/** A column that shows the name of a code, or the code itself until the list of names is loaded. */
export const codeColumn = <R>(
  caption: Caption,
  field: FieldOf<R>,
  names: Pick<OptionList<unknown>, 'textOf'>,
): Column<R> => ({
  caption,
  field,
  value: (row) => names.textOf(row[field]) ?? row[field],
});

/** Formats a quantity of a contract that is counted either in hours or in tickets. */
export const formatQuantity = (value: unknown, inHours: boolean): string =>
  inHours ? formatDecimalComma(value) : formatGrouped(value);
