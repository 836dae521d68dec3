import { ACTIVE, bare, filter, orderBy } from '@core/backend/query';
import { mapRead, Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { removeExtraWhiteSpaces, sortArray } from '@core/values/lists';
import { SelectField } from '@forms/field';
import { OptionList, Options } from '@forms/option-list';

/**
 * Ids of the calendars whose years have twelve periods (months) and four (quarters). Years of the two calendars can be matched
 * by `FiscalYear`.
 */
export const MONTHS = 1000000;
export const QUARTERS = 1000001;

/** The first year for which the backend has figures. */
export const FIRST_YEAR = 2018;

export interface Year {
  C_Year_ID: number;
  /** The year as four digits. */
  FiscalYear: string;
}

export interface Period {
  C_Period_ID: number;
  Name: string;
}

export const getCalendars = (): Read<{ C_Calendar_ID: number; Name: string }[]> => ({
  entity: 'C_Calendar',
  query: [...filter(ACTIVE), '$select=C_Calendar_ID,Name', ...orderBy('Name')],
});

export const getYears = (calendar: number | string): Read<Year[]> => ({
  entity: 'C_Year',
  query: [...filter(ACTIVE, bare('C_Calendar_ID', calendar)), '$select=C_Year_ID,FiscalYear', ...orderBy('FiscalYear')],
});

export const getPeriods = (
  year: number | string,
  order = 'C_Period_ID',
  fields = 'C_Period_ID,Name',
): Read<Period[]> => ({
  entity: 'C_Period',
  query: [...filter(ACTIVE, bare('C_Year_ID', year)), `$select=${fields}`, ...orderBy(order)],
});

/** Sorts the periods of a year. For the current year, only those up to this month are returned. */
export function untilNow(periods: readonly Period[], fiscalYear: string | undefined, today = new Date()): Period[] {
  const sorted = sortArray(removeExtraWhiteSpaces([...periods]), 'C_Period_ID', { numeric: true });
  return Number(fiscalYear) === today.getFullYear() ? sorted.slice(0, today.getMonth() + 1) : sorted;
}

/** The years of a calendar, optionally only those from `first` on. */
export function yearOptions(screen: Screen, calendar = MONTHS, first = 0, loaded?: (years: readonly Year[]) => void) {
  const read = () =>
    mapRead(getYears(calendar), (years) => years.filter(({ FiscalYear }) => Number(FiscalYear) >= first));
  return new OptionList(screen, read, { id: 'C_Year_ID', text: 'FiscalYear', loaded }).load();
}

/** The periods of a year that have begun. Load them with the id of the year. */
export function periodOptions(screen: Screen, years: OptionList<Year>) {
  const read = (year: number | string) =>
    mapRead(getPeriods(year), (rows) => untilNow(rows, years.find(year)?.FiscalYear));
  return new OptionList(screen, read, { id: 'C_Period_ID', text: 'Name' });
}

export interface YearAndPeriod {
  year: string | null;
  period: string | null;
}

interface YearAndPeriodSettings {
  /** The part of the dictionary that has the two captions. */
  texts?: 'REPORT' | 'DASHBOARD';
  onlyEntry?: 'free';
  yearChanged?: (year: string | null) => void;
}

/** Fields for a year and its period. Choosing another year clears the period and loads the new periods. */
export function yearAndPeriodFields(
  years: Options,
  periods: OptionList<Period, [string]>,
  { texts = 'REPORT', onlyEntry, yearChanged }: YearAndPeriodSettings = {},
): SelectField<YearAndPeriod>[] {
  return [
    {
      kind: 'native',
      of: 'year',
      id: 'year',
      label: `${texts}.YEAR`,
      options: years,
      required: true,
      onlyEntry,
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
      label: `${texts}.PERIOD`,
      options: periods,
      unsorted: true,
      required: true,
      onlyEntry,
      locked: ({ year }) => !year,
    },
  ];
}

/** Year and period for reports about a single month. Use `cleared` for the values after Clear. */
export function yearAndPeriod(screen: Screen) {
  const years: OptionList<Year> = yearOptions(screen, MONTHS, 0, (rows) => {
    if (rows.length === 1) periods.load(rows[0].C_Year_ID);
  });
  const periods = periodOptions(screen, years);
  return {
    fields: yearAndPeriodFields(years, periods, { onlyEntry: 'free' }),
    periods,
    /**
     * Loads the periods for a form that was filled in by the screen. It waits for the years, because they tell whether this is
     * the current one, whose periods end with this month.
     */
    loadPeriods(year: string): void {
      periods.expect();
      years.whenEnded(() => periods.load(year));
    },
    /** Returns the values after Clear. If there is only one year, it stays selected with its period. */
    cleared({ period }: YearAndPeriod): YearAndPeriod {
      if (years.rows().length === 1) {
        const year = String(years.rows()[0].C_Year_ID);
        periods.load(year);
        return { year, period };
      }
      periods.empty();
      return { year: null, period: null };
    },
  };
}
