/*
 * Builds the fields and rules with which a form asks for a start and an end, each made of a year
 * and a period. Both ends share one list of years, but each has its own list of periods, loaded
 * when its year changes. The rules then compare the two ends.
 */
import { Screen } from '@core/screen/screen';
import { Rule, SelectField } from '@forms/field';
import { FIRST_YEAR, MONTHS, periodOptions, yearOptions } from './calendars';

/** A range from one period to another. Both can be in different years. */
export interface PeriodRange {
  yearFrom: string | null;
  periodFrom: string | null;
  yearTo: string | null;
  periodTo: string | null;
}

export const noRange: PeriodRange = { yearFrom: null, periodFrom: null, yearTo: null, periodTo: null };

const TEXTS = 'DASHBOARD.OUTSOURCING.DASHBOARD';

/**
 * The values are texts, so they are compared as numbers: as texts, "10" would come before "9".
 * With either end missing the result is false, so an incomplete range causes no error about its
 * order.
 */
const after = (from: string | null, to: string | null) => !!from && !!to && Number(from) > Number(to);

/**
 * The four fields for a range of periods, and their rules. The dictionary has two versions of the messages; pass the part that
 * the screen uses.
 */
export function periodRange(screen: Screen, messages: typeof TEXTS | 'REPORT.OUTSOURCING.NOTES_AUDIT' = TEXTS) {
  const years = yearOptions(screen, MONTHS, FIRST_YEAR);
  const end = (side: 'From' | 'To'): SelectField<PeriodRange>[] => {
    const [year, period, caption] = [`year${side}`, `period${side}`, side === 'From' ? 'FROM' : 'TO'] as const;
    const periods = periodOptions(screen, years);
    return [
      {
        kind: 'native',
        of: year,
        id: `year-${side.toLowerCase()}`,
        name: 'year',
        label: `${TEXTS}.YEAR_${caption}`,
        options: years,
        // The chosen period belongs to the previous year, so it is cleared while the new year's
        // periods load.
        changed: (form) => {
          periods.loadFor(form[year]);
          return { [period]: null };
        },
      },
      {
        kind: 'native',
        of: period,
        id: `period-${side.toLowerCase()}`,
        name: 'period',
        label: `${TEXTS}.PERIOD_${caption}`,
        options: periods,
        unsorted: true,
        required: `${messages}.PERIOD_REQUIRED`,
        locked: (form) => !form[year],
        checkedWhenLocked: true,
      },
    ];
  };
  // Compares only the period values, not their years, so a later period must have a greater value
  // even across years. Used once for each end, it marks both fields.
  const periodsInOrder =
    (at: 'periodFrom' | 'periodTo'): Rule<PeriodRange> =>
    ({ periodFrom, periodTo }) =>
      after(periodFrom, periodTo) && { at, message: `${messages}.PERIOD_FROM_PERIOD_TO_ERROR` };
  const rules: Rule<PeriodRange>[] = [
    ({ yearFrom, yearTo }) =>
      after(yearFrom, yearTo) && { at: 'yearFrom', message: `${messages}.YEAR_FROM_YEAR_TO_ERROR` },
    periodsInOrder('periodFrom'),
    periodsInOrder('periodTo'),
  ];
  return { fields: [...end('From'), ...end('To')], rules };
}
