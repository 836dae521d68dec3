import { formatGrouped } from '@shared/format/numbers';
import { CellPart } from '@shared/table/cell';
import { Caption, Column, FieldOf } from '@shared/table/table-column';
import { barColour, Figure, Limits } from './figures';

/** Pixels that pictures are asked for with. */
export const PICTURE_HEIGHT = 80;
/** Pixels. */
export const BAR_WIDTH = 104;

/** "1,234.5%" in every language; nothing where there is no figure. */
export const percentText = (value: Figure, most = 2): string =>
  value === null ? '' : `${formatGrouped(value, { most })}%`;

/** A bar in the colour of its verdict, which tells its value on hover or tap. */
export const verdictBar = (value: Figure, limits: Limits, decimals = 2): CellPart => ({
  thinBar: value,
  color: barColour(value, limits),
  hint: percentText(value, decimals),
});

/** Makes columns of amounts in a currency that may change. */
export const amountsIn =
  (currency: () => string) =>
  <R>(caption: Caption, field: FieldOf<R>): Column<R> => ({ caption, field, type: 'money', currency });
