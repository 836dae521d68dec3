import { CellType } from './sheet-definition';

/** Whether a cell shows the error of a formula. */
export const isFormulaError = (text: string): boolean => /^#(REF!|N\/A|VALUE!|DIV\/0!|NAME\?|NULL!|NUM!)$/.test(text);

/** The words for yes and no in the portal's languages. A blank cell means no. */
const YES = /^(true|s|sim|sí|si|y|yes|1)$/i;
const NO = /^(false|n|não|nao|no|0|)$/i;

/** Converts a cell's text to its value; NaN if it should be a number or a yes or no, but isn't. */
export function cellValue(cell: string | null | undefined, type: CellType): string | number | boolean | null {
  const text = String(cell ?? '').trim();
  if (type === 'boolean') return YES.test(text) || (NO.test(text) ? false : NaN);
  if (type === 'float') return text ? Number.parseFloat(withDecimalPoint(text)) : 0;
  if (!text) return null;
  return type === 'int' ? Number.parseInt(text, 10) : text;
}

/**
 * Converts "1.234,56", "1,234.56" and "12,5" to a number with a decimal point. The last separator marks the decimals, unless it
 * occurs several times.
 */
function withDecimalPoint(text: string): string {
  const [comma, point] = [text.lastIndexOf(','), text.lastIndexOf('.')];
  const separator = comma > point ? ',' : '.';
  const parts = text.split(separator);
  if (parts.length !== 2) return text.replace(/[.,]/g, '');
  return parts.map((part) => part.replace(/[.,]/g, '')).join('.');
}
