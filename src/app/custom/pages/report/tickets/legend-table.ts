import { Caption, Column } from '@shared/table/table-column';
import { TableSettings } from '@shared/table/table-settings';

/** A slice or series of a chart. It is also a row of the table below, which serves as the chart's legend. */
export interface Legend {
  label: string;
  colour?: string;
}

/** A small table below a chart. Its first column is the label, behind a square of the row's colour. */
export const legendTable = <R extends Legend>(caption: Caption, ...figures: Column<R>[]): TableSettings<R> => ({
  columns: [
    { caption, field: 'label', text: ({ label, colour }) => ({ text: label, color: colour }) },
    ...figures.map((column): Column<R> => ({ type: 'number', class: 'numeric-cell', ...column })),
  ],
  pages: false,
  search: false,
  // A table with few columns fits on a phone, so it doesn't need to become cards.
  ...(figures.length < 3 && { asCards: () => false }),
});
