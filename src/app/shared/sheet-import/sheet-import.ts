/*
 * Converts the rows of a workbook to nested records as sheet definitions describe them, and checks
 * the values on the way. `records` and `index` both go through `read`, which locates the columns,
 * stops at the first empty row and builds one record per row. A dependent sheet must be indexed
 * before the sheet that takes its rows. Taking a group deletes it from the index, so an index
 * serves one reading, and what is left is reported as orphaned. Broken rules don't throw but pile
 * up in `errors`; reading a sheet twice reports them twice.
 */
import { TextKey } from '@core/texts/dictionaries';
import { cellValue, isFormulaError } from './cell-values';
import { ConversionError, FieldDefinition, SheetDefinition, SheetRow, Workbook } from './sheet-definition';

type ValueField = Exclude<FieldDefinition, { type: 'child' }>;
type ChildField = Extract<FieldDefinition, { type: 'child' }>;
type Say = (key: TextKey, ...values: unknown[]) => string;

/**
 * The rows of a dependent sheet, grouped by their keys. Groups are removed when a row takes them, so those left over in the end
 * belong to no row.
 */
export interface SheetIndex<T = any> {
  sheet: string;
  groups: Map<string, { keys: readonly unknown[]; line: number; records: T[] }>;
}

const ERRORS = 'DOCUMENT.UPLOAD.ERRORS';
const isBlank = (cell: unknown): boolean => String(cell ?? '').trim() === '';
// Used as a key of a Map, not of an object, because the texts come from outside.
const groupKey = (keys: readonly unknown[]): string => JSON.stringify(keys.map(String));

/**
 * Converts the rows of a workbook to records, and collects all errors, so that the user can correct them at once:
 *
 *     const reading = sheetImport.start({ Company: definition }, await sheetImport.read(file));
 *     if (reading.isComplete()) send(reading.records('Company')) …; reading.errors
 */
export class SheetImport {
  readonly errors: ConversionError[] = [];

  constructor(
    private readonly sheets: Readonly<Record<string, SheetDefinition>>,
    private readonly workbook: Workbook,
    private readonly say: Say,
  ) {}

  /** Whether the file has all sheets, and each contains data. */
  isComplete(): boolean {
    // Looks only at the row at `startRow`. A sheet with headings alone has no such row, so the
    // chain gives undefined, which `every` takes as false.
    return Object.entries(this.sheets).every(([sheet, { startRow }]) =>
      this.workbook.get(sheet)?.[startRow]?.some((cell) => !isBlank(cell)),
    );
  }

  /** Reads the records of a sheet. `children` are the indexes of dependent sheets, by the field that takes their rows. */
  records<T = any>(sheet: string, children: Readonly<Record<string, SheetIndex>> = {}): T[] {
    const records = this.read(sheet, children).map(({ record }) => record as T);
    // Must follow the reading, because only then has each row taken its group.
    Object.values(children).forEach((index) => this.reportOrphans(index));
    return records;
  }

  /** Reads the records of a dependent sheet and groups them by their keys, for `children` of the sheet that takes them. */
  index<T = any>(sheet: string, children: Readonly<Record<string, SheetIndex>> = {}): SheetIndex<T> {
    // Without key fields, all rows would share the group of the empty key list.
    const keyFields = Object.entries(this.sheets[sheet].structure).filter(
      ([, field]) => 'isKey' in field && field.isKey,
    );
    const groups: SheetIndex<T>['groups'] = new Map();
    for (const { record, line } of this.read(sheet, children)) {
      // The keys must be read before the next step, which may remove them from the record.
      const keys = keyFields.map(([name]) => valueAt(record, name));
      keyFields.forEach(
        ([name, field]) => 'isAttribute' in field && field.isAttribute === false && remove(record, name),
      );
      const group = groups.get(groupKey(keys));
      // `line` is overwritten by each further row with these keys, so an orphaned group is
      // reported once, at its last row.
      groups.set(groupKey(keys), { keys, line, records: [...(group?.records ?? []), record as T] });
    }
    Object.values(children).forEach((index) => this.reportOrphans(index));
    return { sheet, groups };
  }

  private read(
    sheet: string,
    children: Readonly<Record<string, SheetIndex>>,
  ): { record: Record<string, unknown>; line: number }[] {
    const { headerRow, startRow, structure } = this.sheets[sheet];
    const rows = withoutBlankEnd(this.workbook.get(sheet) ?? []);
    const places = this.places(sheet, rows[headerRow] ?? []);
    if (!places) return [];
    const width = Object.keys(structure).length;
    // A row is empty if its first cells, as many as the structure has fields, are blank; cells
    // further right don't count. -1 means that there is no such row.
    const empty = rows.findIndex((row, i) => i >= startRow && row.slice(0, width).every(isBlank));
    const records = rows.slice(startRow, empty < 0 ? undefined : empty).map((row, i) => {
      const line = startRow + i + 1;
      return { line, record: this.record(row, { sheet, line, structure, places, children }) };
    });
    if (empty >= 0) this.report(`${ERRORS}.EMPTY_LINES`, { sheet, line: empty + 1 });
    return records;
  }

  /** Finds the column of each field by its heading; null if one is missing. */
  private places(sheet: string, header: SheetRow): Map<string, number> | null {
    const headings = Array.from(header, (heading) => String(heading ?? '').trim());
    const places = new Map<string, number>();
    let complete = true;
    for (const [name, field] of Object.entries(this.sheets[sheet].structure)) {
      if (field.type === 'child') continue;
      // If a heading occurs twice, the first column wins. The loop goes on after a miss, so that
      // all missing columns are reported at once.
      const place = headings.indexOf(field.column.trim());
      places.set(name, place);
      if (place >= 0) continue;
      complete = false;
      this.report(`${ERRORS}.MISSING_COLUMN`, { sheet, column: field.column });
    }
    return complete ? places : null;
  }

  private record(row: SheetRow, at: Place): Record<string, unknown> {
    const record = {};
    // A row can be shorter than the header; the cell is then undefined, which counts as blank.
    const cell = (name: string) => row[at.places.get(name)!];
    // Converts any value field of the row by its name, so foreign keys and `required` rules don't
    // depend on the order of the fields.
    const value = (name: string) => cellValue(cell(name), (at.structure[name] as ValueField).type);
    for (const [name, field] of Object.entries(at.structure)) {
      if (field.type === 'child') {
        set(record, name, this.take(field, at.children[name], field.foreignKeys.map(value), at));
        continue;
      }
      set(record, name, value(name));
      this.check(field, value(name), String(cell(name) ?? '').trim(), value, at);
    }
    return record;
  }

  /**
   * Keys are compared as texts, so an int 2 finds the group of a string "2". A second row with the
   * same keys gets an empty list, as the group is gone by then. Too many rows are reported, but
   * stay in the record.
   */
  private take(field: ChildField, index: SheetIndex | undefined, keys: readonly unknown[], at: Place): unknown[] {
    const records = index?.groups.get(groupKey(keys))?.records ?? [];
    index?.groups.delete(groupKey(keys));
    if (field.required && !records.length) this.explain('REQUIRED_CHILDREN_EMPTY', at, index?.sheet ?? '');
    if (field.maxlength && records.length > field.maxlength) this.explain('MAX_CHILDREN_EXCEEDED', at, field.maxlength);
    return records;
  }

  private check(
    field: ValueField,
    value: ReturnType<typeof cellValue>,
    text: string,
    cell: (name: string) => unknown,
    { sheet, line }: Place,
  ): void {
    const { column, required, minlength: least, maxlength: most, domain, format } = field;
    const at = { sheet, line, column };
    // Only blank string and int cells are null. A blank float is 0 and a blank boolean false, so
    // `required` doesn't concern them.
    if (value === null) {
      if (typeof required === 'function' ? required(cell) : required) this.report(`${ERRORS}.REQUIRED_FIELD_EMPTY`, at);
      return;
    }
    // In a string column, a formula error isn't NaN, so it needs its own test. The further rules
    // would say nothing useful about such a value.
    if (isFormulaError(text) || Number.isNaN(value)) {
      this.report(`${ERRORS}.VALUE_INVALID_FORMAT.MESSAGE`, { ...at, observation: text });
      return;
    }
    const length = typeof value === 'string' ? value.length : null;
    if (length !== null) {
      const [short, long] = [!!least && length < least, !!most && length > most];
      if (least && most && (short || long)) this.explain('FIELD_OUTSIDE_NECESSARY_LENGTH', at, least, most);
      else if (short) this.explain('VALUE_LENGTH_NOT_REACHED', at, least);
      else if (long) this.explain('VALUE_LENGTH_EXCEEDED', at, most);
    }
    // Compares without conversion: the domain of an int field must hold numbers, not texts.
    if (domain && !domain.includes(value)) this.explain('VALUE_OUTSIDE_DOMAIN', at, domain.join(', '));
    // A float is tested with two decimals, so 12.5 must match as "12.50". The pattern may match
    // anywhere in the text unless it has its own anchors.
    const written = field.type === 'float' ? (value as number).toFixed(2) : String(value);
    if (format && !new RegExp(format.regex).test(written)) this.explain('VALUE_INVALID_FORMAT', at, format.mask);
  }

  private reportOrphans({ sheet, groups }: SheetIndex): void {
    for (const { keys, line } of groups.values()) this.explain('ORPHAN_RECORD', { sheet, line }, keys.join(' / '));
  }

  /**
   * Each rule has two texts: MESSAGE becomes the error, and OBSERVATION takes the values. Errors
   * about a whole row come without a column, which `report` turns into null.
   */
  private explain(rule: ExplainedRule, at: ErrorPlace, ...values: unknown[]): void {
    const { sheet, line, column } = at;
    const observation = this.say(`${ERRORS}.${rule}.OBSERVATION`, ...values);
    this.report(`${ERRORS}.${rule}.MESSAGE`, { sheet, line, column, observation });
  }

  private report(key: TextKey, { sheet, line = null, column = null, observation = null }: ErrorPlace): void {
    this.errors.push({ error: this.say(key), sheet, line, column, observation });
  }
}

type ErrorPlace = Pick<ConversionError, 'sheet'> & Partial<Omit<ConversionError, 'error' | 'sheet'>>;

interface Place {
  sheet: string;
  line: number;
  structure: SheetDefinition['structure'];
  places: ReadonlyMap<string, number>;
  children: Readonly<Record<string, SheetIndex>>;
}

type ExplainedRule =
  | 'REQUIRED_CHILDREN_EMPTY'
  | 'MAX_CHILDREN_EXCEEDED'
  | 'ORPHAN_RECORD'
  | 'FIELD_OUTSIDE_NECESSARY_LENGTH'
  | 'VALUE_LENGTH_NOT_REACHED'
  | 'VALUE_LENGTH_EXCEEDED'
  | 'VALUE_OUTSIDE_DOMAIN'
  | 'VALUE_INVALID_FORMAT';

/**
 * Leaves only gaps between filled rows to be reported as empty. If all rows are blank, the index
 * is -1 and the result is empty.
 */
const withoutBlankEnd = (rows: readonly SheetRow[]): readonly SheetRow[] =>
  rows.slice(0, rows.findLastIndex((row) => row.some((cell) => !isBlank(cell))) + 1);

const valueAt = (record: object, path: string): unknown =>
  path.split('.').reduce<any>((nested, name) => nested?.[name], record);

/**
 * Creates the records on the way: "address.city" on an empty record gives an `address` that holds
 * `city`, and a later "address.street" joins it there.
 */
function set(record: any, path: string, value: unknown): void {
  const names = path.split('.');
  const last = names.pop()!;
  for (const name of names) record = record[name] ??= {};
  record[last] = value;
}

/**
 * The path must exist, as it does once `record` has set the field. A nested record stays, even if
 * it is empty afterwards.
 */
function remove(record: any, path: string): void {
  const names = path.split('.');
  const last = names.pop()!;
  delete names.reduce((nested, name) => nested[name], record)[last];
}
