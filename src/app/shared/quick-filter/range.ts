import { LogicalType, QuickFilterDefinition, QuickFilterSelection } from './facets';

/** The typed texts of a range. Dots between thousands are allowed. */
export interface RangeTexts {
  min: string;
  max: string;
}

/** Reads a whole number; null for any other text, and for an empty one. */
const boundOf = (text: string): number | null => {
  const digits = text.replaceAll('.', '');
  return /^\d+$/.test(digits) ? Number(digits) : null;
};

export function numbersOf({ min, max }: RangeTexts): RangeTexts {
  const kept = (text: string) => (boundOf(text) === null ? '' : text);
  return { min: kept(min), max: kept(max) };
}

export function rangeSelection(
  selector: string,
  logicalType: LogicalType,
  texts: RangeTexts | undefined,
): QuickFilterSelection[] {
  const [minValueSelected, maxValueSelected] = [boundOf(texts?.min ?? ''), boundOf(texts?.max ?? '')];
  if (!minValueSelected && !maxValueSelected) return [];
  return [{ type: 'range', selector, logicalType, minValueSelected, maxValueSelected }];
}

/** The text for a selected range, such as "Price from 1.000 to 5.000"; null if both ends are open. */
export function rangeChip(
  { filterName }: QuickFilterDefinition,
  texts: RangeTexts | undefined,
  word: (key: `APP.QUICK_FILTERS_RANGE_${'FROM' | 'TO' | 'UP_TO'}`) => string,
): string | null {
  const [min, max] = [boundOf(texts?.min ?? ''), boundOf(texts?.max ?? '')];
  if (min && max)
    return `${filterName} ${word('APP.QUICK_FILTERS_RANGE_FROM')} ${texts!.min} ${word('APP.QUICK_FILTERS_RANGE_TO')} ${texts!.max}`;
  if (min) return `${filterName} ${word('APP.QUICK_FILTERS_RANGE_FROM')} ${texts!.min}`;
  return max ? `${filterName} ${word('APP.QUICK_FILTERS_RANGE_UP_TO')} ${texts!.max}` : null;
}
