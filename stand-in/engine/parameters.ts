import type { Parameter } from './entity';

/** A parameter that lists values in one text, such as '10-20-30': the row's field has to be one of them. */
export const oneOf =
  (field: string, separator = '-'): Parameter =>
  (row, value) =>
    String(value).split(separator).includes(String(row[field]));
