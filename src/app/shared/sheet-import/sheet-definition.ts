/** The rows of each sheet, by the sheet's name. A row holds the texts that its cells show. */
export type Workbook = ReadonlyMap<string, readonly SheetRow[]>;
export type SheetRow = readonly (string | null | undefined)[];

export type CellType = 'string' | 'boolean' | 'int' | 'float';

interface Field {
  /** The column's heading; it must match exactly. */
  column: string;
  type: CellType;
  /** Whether the cell must be filled. A function can decide by other cells of the row. */
  required?: boolean | ((cell: (field: string) => unknown) => boolean);
  minlength?: number;
  maxlength?: number;
  /** The allowed values. */
  domain?: readonly unknown[];
  format?: { regex: string; mask: string };
  /** Marks a key field. Other sheets refer to a row by the values of its key fields, in the order of `structure`. */
  isKey?: boolean;
  /** False removes a key from the record, if it is only needed to find the row. */
  isAttribute?: boolean;
}

/** A field that holds the matching rows of another sheet. */
interface ChildField {
  type: 'child';
  required?: boolean;
  /** Greatest number of matching rows. */
  maxlength?: number;
  /** The fields of this sheet whose values are the keys of the other sheet's rows. */
  foreignKeys: readonly string[];
}

export type FieldDefinition = Field | ChildField;

export interface SheetDefinition {
  /** Position of the row with the headings, counted from 0; `startRow` is that of the first data row. */
  headerRow: number;
  startRow: number;
  /** The fields by name. "address.city" becomes a field of a nested record. */
  structure: Readonly<Record<string, FieldDefinition>>;
}

/** A broken rule, in the user's language. `line` is the row number as spreadsheet programs show it. */
export interface ConversionError {
  error: string;
  sheet: string;
  line: number | null;
  column: string | null;
  observation: string | null;
}
