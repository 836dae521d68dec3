import { read, utils, type CellObject, type WorkSheet } from '@e965/xlsx';
import { Workbook } from './sheet-definition';

/** Reads the sheets of an .xls, .xlsx or .xlsm file. Blank rows in between are kept; empty sheets are left out. */
export function readWorkbook(file: ArrayBuffer): Workbook {
  const { SheetNames, Sheets } = read(file, { dense: true, cellNF: true });
  return new Map(
    SheetNames.flatMap((name) => {
      const rows = rowsOf(Sheets[name]);
      return rows.length ? [[name, rows] as const] : [];
    }),
  );
}

function rowsOf(sheet: WorkSheet): string[][] {
  const used = sheet['!ref'] && utils.decode_range(sheet['!ref']);
  // Some programs declare a million rows, though only a few are filled.
  const filled = (sheet['!data'] ?? []).findLastIndex((row) => row?.some((cell) => cell && cell.t !== 'z'));
  if (!used || filled < used.s.r) return [];
  sheet['!data']?.forEach((row) => row?.forEach(keepAllDigits));
  const range = { s: used.s, e: { c: used.e.c, r: Math.min(used.e.r, filled) } };
  return utils.sheet_to_json<string[]>(sheet, { header: 1, raw: false, blankrows: true, range });
}

/**
 * For long numbers without a format, such as codes, the library returns the text "1.23457E+13". This keeps all their digits.
 */
function keepAllDigits(cell: CellObject | undefined): void {
  if (cell?.t === 'n' && (cell.z ?? 'General') === 'General' && Number.isInteger(cell.v))
    cell.w = BigInt(cell.v as number).toString();
}
