/*
 * Tests the import from file bytes to checked records in three layers: the text of one cell, the
 * rows of sheets given as plain arrays, and xlsx and xls files written in memory and read back.
 * The middle layer goes through `reading`, which gives `SheetImport` a fake translator, so that
 * errors can be compared as keys, lines, columns and inserted values instead of sentences. Errors
 * are collected while rows are converted, so `records` has to run before `errors()` is called.
 */
import { utils, write } from '@e965/xlsx';
import { describe, expect, it } from 'vitest';
import { cellValue } from './cell-values';
import { readWorkbook } from './read-workbook';
import { FieldDefinition, SheetDefinition, SheetRow } from './sheet-definition';
import { SheetImport } from './sheet-import';

const sheet = (structure: Record<string, FieldDefinition>): SheetDefinition => ({
  headerRow: 0,
  startRow: 1,
  structure,
});
const text = (column: string, rules: Partial<FieldDefinition> = {}): FieldDefinition =>
  ({ column, type: 'string', ...rules }) as FieldDefinition;
/** Starts an import whose errors can be read as "key line column observation", without the common prefix of the keys. */
const reading = (sheets: Record<string, SheetDefinition>, rows: Record<string, readonly SheetRow[]>) => {
  // `SheetImport` asks for an observation as "RULE.OBSERVATION value value", so dropping the first
  // word in `errors` leaves the values, such as "5 10". Where the cell's own text is the
  // observation, such as "#REF!", only '' is left.
  const say = (key: string, ...values: unknown[]) => [key.replace('DOCUMENT.UPLOAD.ERRORS.', ''), ...values].join(' ');
  const started = new SheetImport(sheets, new Map(Object.entries(rows)), say);
  const errors = () =>
    started.errors.map(({ error, line, column, observation }) => [
      error,
      line,
      column,
      observation?.split(' ').slice(1).join(' '),
    ]);
  return { started, errors };
};

// `toBe` compares like `Object.is`, so NaN matches NaN. In "1.234.567" the separator occurs twice,
// so both points are dropped.
it.each([
  ['TRUE', 'boolean', true],
  ['Sim', 'boolean', true],
  ['Não', 'boolean', false],
  ['', 'boolean', false],
  ['exempt', 'boolean', NaN],
  ['1.234,56', 'float', 1234.56],
  ['1,234.56', 'float', 1234.56],
  ['12,5', 'float', 12.5],
  ['1.234.567', 'float', 1234567],
  ['', 'float', 0],
  ['12 years', 'int', 12],
  ['  ', 'string', null],
  [' a ', 'string', 'a'],
] as const)('a cell "%s" is as %s %s', (cell, type, value) => expect(cellValue(cell, type)).toBe(value));

describe('a sheet', () => {
  it('becomes records whose columns are found by their headings', () => {
    // The blank rows at the end are cut off first, so they become neither records nor an
    // EMPTY_LINES error.
    const { started, errors } = reading(
      { A: sheet({ name: text('Name'), 'address.city': text('City') }) },
      { A: [['City ', 'Name'], ['Recife', 'Ana'], ['', ' Bo '], [], ['', null]] },
    );
    expect(started.isComplete()).toBe(true);
    expect(started.records('A')).toEqual([
      { name: 'Ana', address: { city: 'Recife' } },
      { name: 'Bo', address: { city: null } },
    ]);
    expect(errors()).toEqual([]);
  });

  it('that lacks a column or holds an empty row is not read on', () => {
    // Headings are compared with their case, so "name" isn't "Name", and no row is read.
    const missing = reading({ A: sheet({ name: text('Name') }) }, { A: [['name'], ['x']] });
    expect([missing.started.records('A'), missing.errors()]).toEqual([
      [],
      [['MISSING_COLUMN', null, 'Name', undefined]],
    ]);
    const gap = reading({ A: sheet({ name: text('Name') }) }, { A: [['Name'], ['x'], [''], ['y']] });
    expect([gap.started.records('A').length, gap.errors()]).toEqual([1, [['EMPTY_LINES', 3, null, undefined]]]);
  });

  it.each<[string, Partial<FieldDefinition>, string | null, unknown]>([
    ['required', { required: true }, ' ', ['REQUIRED_FIELD_EMPTY', 2, 'V', undefined]],
    [
      'required by a rule',
      { required: (cell) => cell('other') === 'x' },
      '',
      ['REQUIRED_FIELD_EMPTY', 2, 'V', undefined],
    ],
    [
      'too short or long',
      { minlength: 5, maxlength: 10 },
      'abc',
      ['FIELD_OUTSIDE_NECESSARY_LENGTH.MESSAGE', 2, 'V', '5 10'],
    ],
    ['too long', { maxlength: 2 }, 'abc', ['VALUE_LENGTH_EXCEEDED.MESSAGE', 2, 'V', '2']],
    ['one of a few', { domain: ['a', 'b'] }, 'c', ['VALUE_OUTSIDE_DOMAIN.MESSAGE', 2, 'V', 'a, b']],
    ['of a form', { format: { regex: '^\\d+$', mask: '999' } }, 'c', ['VALUE_INVALID_FORMAT.MESSAGE', 2, 'V', '999']],
    ['a failed formula', {}, '#REF!', ['VALUE_INVALID_FORMAT.MESSAGE', 2, 'V', '']],
    ['no number', { type: 'int' }, 'abc', ['VALUE_INVALID_FORMAT.MESSAGE', 2, 'V', '']],
    ['neither yes nor no', { type: 'boolean' }, 'perhaps', ['VALUE_INVALID_FORMAT.MESSAGE', 2, 'V', '']],
  ])('reports a value: %s', (_, rules, value, error) => {
    const structure = { value: text('V', rules), other: text('Other') };
    const { started, errors } = reading(
      { A: sheet(structure) },
      {
        A: [
          ['V', 'Other'],
          [value, 'x'],
        ],
      },
    );
    started.records('A');
    expect(errors()).toEqual([error]);
  });

  it('takes the rows of another sheet by their keys, whatever these say', () => {
    const { started, errors } = reading(
      {
        Person: sheet({ id: text('Id'), phones: { type: 'child', foreignKeys: ['id'], required: true, maxlength: 1 } }),
        Phone: sheet({ person: text('Person', { isKey: true, isAttribute: false }), number: text('Number') }),
      },
      {
        Person: [['Id'], ['__proto__'], ['2'], ['3']],
        Phone: [
          ['Person', 'Number'],
          ['__proto__', '55'],
          ['2', '66'],
          ['2', '77'],
          ['9', '88'],
        ],
      },
    );
    // The index is built before `records` starts, as its argument. The phones lack `person`
    // because of `isAttribute: false`, and person 2 keeps both numbers in spite of the limit of 1.
    expect(started.records('Person', { phones: started.index('Phone') })).toEqual([
      { id: '__proto__', phones: [{ number: '55' }] },
      { id: '2', phones: [{ number: '66' }, { number: '77' }] },
      { id: '3', phones: [] },
    ]);
    expect(errors()).toEqual([
      ['MAX_CHILDREN_EXCEEDED.MESSAGE', 3, null, '1'],
      ['REQUIRED_CHILDREN_EMPTY.MESSAGE', 4, null, 'Phone'],
      ['ORPHAN_RECORD.MESSAGE', 5, null, '9'],
    ]);
  });
});

describe('a file', () => {
  it('gives texts as they are shown, with its blank rows, but not the many that some programs declare', () => {
    const book = utils.book_new();
    const filled = utils.aoa_to_sheet([['Name', 'Share'], [], ['Ana', 0.5]]);
    filled['B3'].z = '0%';
    // Declares 60000 rows, though the data ends in row 3, so the reader has to go by the filled
    // cells.
    filled['!ref'] = 'A1:C60000';
    utils.book_append_sheet(book, filled, 'Data');
    utils.book_append_sheet(book, utils.aoa_to_sheet([]), 'Empty');
    for (const bookType of ['xlsx', 'xls'] as const) {
      const workbook = readWorkbook(write(book, { type: 'array', bookType }));
      expect([...workbook.entries()]).toEqual([['Data', [['Name', 'Share'], [], ['Ana', '50%']]]]);
    }
  });
});

it.each(['xlsx', 'xls'] as const)('reads the digits of a whole number in %s, whatever its format', (bookType) => {
  const code = 12345678000195;
  // The third entry is the text expected back. The last three keep their format: 1.5 isn't whole,
  // and "100%" and "2023-03-15" don't read as the number in the cell.
  const cells = [
    [code, 'General', '12345678000195'],
    [code, '0.00', '12345678000195'],
    [code, '#,##0.00_);(#,##0.00)', '12345678000195'],
    [code, '0.00E+00', '12345678000195'],
    [1310100, '00000000', '01310100'],
    [1.5, '0.00', '1.50'],
    [1, '0%', '100%'],
    [45000, 'yyyy-mm-dd', '2023-03-15'],
  ];
  const sheet = utils.aoa_to_sheet([cells.map(([v, z]) => ({ t: 'n', v, z }))]);
  const workbook = readWorkbook(write(utils.book_new(sheet, 'Data'), { type: 'array', bookType }));
  expect(workbook.get('Data')![0].map((text) => text!.trim())).toEqual(cells.map(([, , text]) => text));
});
