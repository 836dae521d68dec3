/** The rows of each sheet by its name, from the first used one, as lists of the texts that the cells show. */
export type Workbook = ReadonlyMap<string, readonly SheetRow[]>;
export type SheetRow = readonly (string | null | undefined)[];

export type CellType = 'string' | 'boolean' | 'int' | 'float';

interface Field {
  /** The heading in the header row, exactly. */
  column: string;
  type: CellType;
  /** Whether a cell must be filled; a function where that depends on other cells of its row. */
  required?: boolean | ((cell: (field: string) => unknown) => boolean);
  minlength?: number;
  maxlength?: number;
  /** The accepted values. */
  domain?: readonly unknown[];
  format?: { regex: string; mask: string };
  /** Rows are looked up by the values of their key fields, in the order of the structure. */
  isKey?: boolean;
  /** False for a key that is no part of the record itself. */
  isAttribute?: boolean;
}

/** Takes the rows of another sheet that belong to this one. */
interface ChildField {
  type: 'child';
  required?: boolean;
  /** The most rows that one may have. */
  maxlength?: number;
  /** The fields of this sheet whose values are the keys of its dependent rows. */
  foreignKeys: readonly string[];
}

export type FieldDefinition = Field | ChildField;

export interface SheetDefinition {
  /** Positions count from 0. */
  headerRow: number;
  startRow: number;
  /** By name; "address.city" is a field of a nested record. */
  structure: Readonly<Record<string, FieldDefinition>>;
}

/** A broken rule, in the user's language. The line is the one that a spreadsheet program shows. */
export interface ConversionError {
  error: string;
  sheet: string;
  line: number | null;
  column: string | null;
  observation: string | null;
}
