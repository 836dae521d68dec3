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

/** Formats a quantity of a contract that is counted either in hours or in tickets. */
export const formatQuantity = (value: unknown, inHours: boolean): string =>
  inHours ? formatDecimalComma(value) : formatGrouped(value);
