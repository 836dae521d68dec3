import { SelectField } from '@forms/field';
import { OptionList, Options } from '@forms/option-list';
import { Period } from '@lookups/calendars';

export interface YearAndPeriod {
  year: string | null;
  period: string | null;
}

/** A year and one of its periods. Another year empties the period, and `yearChanged` is told of it. */
export const periodFields = (
  years: Options,
  periods: OptionList<Period, [string | number]>,
  yearChanged?: (year: string | null) => void,
): SelectField<YearAndPeriod>[] => [
  {
    kind: 'native',
    of: 'year',
    id: 'year',
    label: 'DASHBOARD.YEAR',
    options: years,
    required: true,
    changed: ({ year }) => {
      periods.loadFor(year);
      yearChanged?.(year);
      return { period: null };
    },
  },
  {
    kind: 'native',
    of: 'period',
    id: 'period',
    label: 'DASHBOARD.PERIOD',
    options: periods,
    unsorted: true,
    required: true,
    locked: ({ year }) => !year,
  },
];
