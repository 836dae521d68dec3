import { holds } from './compare';
import type { Call, Page, Parameter, Row } from './entity';
import { spoken, type Texts } from './texts';

/** The value that the call's filter gives a name; the first, if it gives several. */
export const asked = ({ named }: Call, name: string) => named[name]?.[0];

/** A parameter that lists values in one text, such as '10-20-30': the row's field has to be one of them. */
export const oneOf =
  (field: string, separator = '-'): Parameter =>
  (row, value, _operator, { language }) =>
    String(value)
      .split(separator)
      .includes(String(spoken(row[field], language)));

/** A parameter that a filter repeats for each value wanted: "Status eq 1 and Status eq 2" keeps both. */
export const anyOf =
  (field: string, name = field): Parameter =>
  (row, _value, _operator, { named, language }) =>
    named[name].some((value) => String(value) === String(spoken(row[field], language)));

/** Parameters that bound a field: `{ DateFrom: from('Date'), DateTo: until('Date') }`. The last day counts whole. */
export const from =
  (field: string): Parameter =>
  (row, value) =>
    holds(row[field], 'ge', value);

export const until =
  (field: string): Parameter =>
  (row, value) =>
    holds(row[field], 'le', value);

/** An entity's `value` for a page that comes wrapped in one record, with the members that `more` adds. */
export const inRecord =
  (rowsField: string, more?: (page: Page, call: Call) => Row) =>
  (page: Page, call: Call): Row[] => [
    { [rowsField]: page.rows, Count: page.all.length, Skip: page.page, Pages: page.pages, ...more?.(page, call) },
  ];

/** A parameter that chooses no rows, such as the type of a file. */
export const ignored: Parameter = () => true;

/** Rows for `CReferenceLists`: the values that a column may take, with their texts. */
export const reference = (table: string, column: string, values: Record<string, string | Texts>): Row[] =>
  Object.entries(values).map(([Value, Name]) => ({
    TableName: table,
    ColumnName: column,
    Value,
    Name,
    IsActive: true,
  }));
