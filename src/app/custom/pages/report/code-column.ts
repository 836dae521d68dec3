import { OptionList } from '@forms/option-list';
import { Caption, Column, FieldOf } from '@shared/table/table-column';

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
