import { holds } from './compare';
import type { Call, Page, Parameter, Row } from './entity';
import { spoken, type Texts } from './texts';

/** The value that the call's filter gives a name: `asked(call, 'Filter_Year')`. If it gives several, this is the first. */
export const asked = ({ named }: Call, name: string) => named[name]?.[0];

/** A parameter whose value is a list in one text, such as '10-20-30'. It finds the rows whose field has one of these values. */
export const oneOf =
  (field: string, separator = '-'): Parameter =>
  (row, value, _operator, { language }) =>
    String(value)
      .split(separator)
      .includes(String(spoken(row[field], language)));

/** A parameter that the filter repeats for each wanted value: "Status eq 1 and Status eq 2" finds the rows with either. */
export const anyOf =
  (field: string, name = field): Parameter =>
  (row, _value, _operator, { named, language }) =>
    named[name].some((value) => String(value) === String(spoken(row[field], language)));

/** Parameters for the bounds of a field: `{ DateFrom: from('Date'), DateTo: until('Date') }`. The last day is included. */
export const from =
  (field: string): Parameter =>
  (row, value) =>
    holds(row[field], 'ge', value);

export const until =
  (field: string): Parameter =>
  (row, value) =>
    holds(row[field], 'le', value);

/**
 * Returns the `value` of an entity that answers with a single record, in which one page of the rows stands. With
 * `inRecord('Visits')` the answer is `[{ Visits: […], Count, Skip, Pages }]`. `more` returns further members of the record.
 */
export const inRecord =
  (rowsField: string, more?: (page: Page, call: Call) => Row) =>
  (page: Page, call: Call): Row[] => [
    { [rowsField]: page.rows, Count: page.all.length, Skip: page.page, Pages: page.pages, ...more?.(page, call) },
  ];

/** A parameter that makes no difference to the rows found, such as the type of a file. */
export const ignored: Parameter = () => true;

/** Creates rows for `CReferenceLists`, which has the values that a column may take, with their texts. */
export const reference = (table: string, column: string, values: Record<string, string | Texts>): Row[] =>
  Object.entries(values).map(([Value, Name]) => ({
    TableName: table,
    ColumnName: column,
    Value,
    Name,
    IsActive: true,
  }));
