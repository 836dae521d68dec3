import { formatGrouped } from '@shared/format/numbers';
import { CellPart } from '@shared/table/cell';
import { Caption, Column, FieldOf } from '@shared/table/table-column';
import { barColour, Figure, Limits } from './figures';

/** Height in pixels with which pictures are requested. */
export const PICTURE_HEIGHT = 80;
/** Width in pixels of a column with bars. */
export const BAR_WIDTH = 104;

/** Formats a percentage as "1,234.5%" in every language; null gives an empty string. `most` limits the decimals. */
export const percentText = (value: Figure, most = 2): string =>
  value === null ? '' : `${formatGrouped(value, { most })}%`;

/** A thin bar, coloured by how good the value is. It shows the value on hover or tap. */
export const verdictBar = (value: Figure, limits: Limits, decimals = 2): CellPart => ({
  thinBar: value,
  color: barColour(value, limits),
  hint: percentText(value, decimals),
});

/** Returns a function that creates columns of amounts in this currency, which may change later. */
export const amountsIn =
  (currency: () => string) =>
  <R>(caption: Caption, field: FieldOf<R>): Column<R> => ({ caption, field, type: 'money', currency });
