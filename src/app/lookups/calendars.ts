import { Answer } from '@core/backend/answer';
import { bare, filter } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { removeExtraWhiteSpaces, sortArray } from '@core/values/lists';
import { SelectField } from '@lists/definition';
import { OptionList } from '@forms/option-list';
import { Read } from '@core/backend/read';

/** The calendar whose years have twelve periods, and the one with four. Their years are matched by `FiscalYear`. */
export const MONTHS = 1000000;
export const QUARTERS = 1000001;

export interface Year {
  C_Year_ID: number;
  /** Its four digits. */
  FiscalYear: string;
}

export interface Period {
  C_Period_ID: number;
  Name: string;
}

const active = 'IsActive eq true';

export const getCalendars = (): Read => ({
  entity: 'C_Calendar',
  query: [...filter(active), '$select=C_Calendar_ID,Name', '$orderby=Name'],
});

export const getYears = (calendar: number | string): Read => ({
  entity: 'C_Year',
  query: [...filter(active, bare('C_Calendar_ID', calendar)), '$select=C_Year_ID,FiscalYear', '$orderby=FiscalYear'],
});

/** Some screens ask for other members or another order. */
export const getPeriods = (
  year: number | string,
  options = ['$select=C_Period_ID,Name', '$orderby=C_Period_ID'],
): Read => ({ entity: 'C_Period', query: [...filter(active, bare('C_Year_ID', year)), ...options] });

/** The periods in their order; of the current year only those up to this month. */
export function untilNow(periods: readonly Period[], fiscalYear: string | undefined, today = new Date()): Period[] {
  const sorted = sortArray(removeExtraWhiteSpaces([...periods]), 'C_Period_ID', { numeric: true });
  return Number(fiscalYear) === today.getFullYear() ? sorted.slice(0, today.getMonth() + 1) : sorted;
}

/** The years of a calendar, from one on when it is given. */
export const yearOptions = (screen: Screen, calendar = MONTHS, first = 0, loaded?: (years: readonly Year[]) => void) =>
  new OptionList<Year>(screen, () => getYears(calendar), {
    id: 'C_Year_ID',
    text: 'FiscalYear',
    rows: ({ value }: Answer<Year[]>) => value?.filter(({ FiscalYear }) => Number(FiscalYear) >= first),
    loaded,
  }).load();

/** The periods of one of these years that have begun: load them with its id. */
export const periodOptions = (screen: Screen, years: OptionList<Year>) =>
  new OptionList<Period, [number | string]>(screen, (year) => getPeriods(year), {
    id: 'C_Period_ID',
    text: 'Name',
    rows: ({ value }: Answer<Period[]>, year) => untilNow(value ?? [], years.find(year)?.FiscalYear),
  });

interface YearAndPeriod {
  year: string | null;
  period: string | null;
}

/** A year and one of its periods, as the reports over a month choose them. `cleared` tells what Clear leaves of them. */
export function yearAndPeriod(screen: Screen) {
  const years: OptionList<Year> = yearOptions(screen, MONTHS, 0, (rows) => {
    if (rows.length === 1) periods.load(rows[0].C_Year_ID);
  });
  const periods = periodOptions(screen, years);
  const fields: SelectField<YearAndPeriod>[] = [
    {
      kind: 'native',
      of: 'year',
      name: 'year',
      label: 'REPORT.YEAR',
      options: years,
      required: true,
      presetOnly: true,
      changed: ({ year }) => {
        if (year) periods.load(year);
        else periods.empty();
        return { period: null };
      },
    },
    {
      kind: 'native',
      of: 'period',
      name: 'period',
      label: 'REPORT.PERIOD',
      options: periods,
      unsorted: true,
      required: true,
      presetOnly: true,
      disabled: ({ year }) => !year,
    },
  ];
  return {
    fields,
    periods,
    /** The only year stays, and with it its period. */
    cleared({ year, period }: YearAndPeriod): YearAndPeriod {
      if (years.rows().length === 1) return { year, period };
      periods.empty();
      return { year: null, period: null };
    },
  };
}
