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
  sheet['!data']?.forEach((row) => row?.forEach(showDigits));
  const range = { s: used.s, e: { c: used.e.c, r: Math.min(used.e.r, filled) } };
  return utils.sheet_to_json<string[]>(sheet, { header: 1, raw: false, blankrows: true, range });
}

/**
 * Whole numbers are often codes, but their cells may show them as "1.23457E+13" or "12,345.00". This gives their digits alone,
 * with the leading zeros that a format such as "00000" adds. Dates and percentages stay as they are shown.
 */
function showDigits(cell: CellObject | undefined): void {
  if (cell?.t !== 'n' || !Number.isInteger(cell.v)) return;
  const plain = cell.w?.replaceAll(',', '').replace(/\.0+\s*$/, '');
  if (!plain || /\dE\+\d+\s*$/.test(plain)) cell.w = BigInt(cell.v as number).toString();
  else if (Number(plain) === cell.v) cell.w = plain;
}
