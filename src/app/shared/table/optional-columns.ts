import { TableColumn } from './table-column';

/** An entry of the column chooser: a single optional column, or a group of them. */
export interface OptionalColumnEntry {
  IsGroup: boolean;
  Name: string;
  /** What the entry is known by while the columns are replaced. */
  key: string;
}

const keyOf = ({ OptionalGroup, Property }: TableColumn): string =>
  OptionalGroup ? `group ${OptionalGroup}` : `column ${Property}`;

export function optionalColumns(columns: readonly TableColumn[]): OptionalColumnEntry[] {
  const entries = columns
    .filter(({ Optional }) => Optional)
    .map((column) => ({
      IsGroup: !!column.OptionalGroup,
      Name: column.OptionalGroup ?? column.Name ?? '',
      key: keyOf(column),
    }));
  return entries.filter(({ key }, i) => entries.findIndex((other) => other.key === key) === i);
}

export const displayedColumns = (columns: readonly TableColumn[], picked: ReadonlySet<string>): TableColumn[] =>
  columns.filter((column) => !column.Optional || picked.has(keyOf(column)));
