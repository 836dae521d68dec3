import { OptionList } from '@forms/option-list';
import { formatDecimalComma, formatGrouped } from '@shared/format/numbers';
import { Caption, Column, FieldOf } from '@shared/table/table-column';

/** What the backend sends where a contract has no such amount. */
const NO_AMOUNT = -1;

/** Makes columns of money in the currency that a row names. */
export const amountsIn =
  <R>(currency: Column<R>['currency']) =>
  (caption: Caption, field: FieldOf<R>): Column<R> => ({
    caption,
    field,
    type: 'money',
    currency,
    value: (row) => (row[field] === NO_AMOUNT ? null : row[field]),
  });

/** A code reads as its name as soon as the list has it. */
export const codeColumn = <R>(
  caption: Caption,
  field: FieldOf<R>,
  names: Pick<OptionList<unknown>, 'textOf'>,
): Column<R> => ({
  caption,
  field,
  value: (row) => names.textOf(row[field]) ?? row[field],
});

/** A quantity of a contract that is counted in hours, or else in tickets. */
export const formatQuantity = (value: unknown, inHours: boolean): string =>
  inHours ? formatDecimalComma(value) : formatGrouped(value);
