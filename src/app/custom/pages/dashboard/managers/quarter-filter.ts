import { inject, Injector, runInInjectionContext } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { removeExtraWhiteSpaces } from '@core/values/lists';
import { mapRead } from '@core/backend/read';
import { OptionList } from '@forms/option-list';
import { FilterPanel, Searchable } from '@lists/filter-panel';
import {
  getPeriods,
  MONTHS,
  Period,
  QUARTERS,
  YearAndPeriod,
  yearAndPeriodFields,
  yearOptions,
} from '@lookups/calendars';
import { monthsOfQuarter } from './manager-figures';

/** The quarter that was chosen when the user pressed Search. */
export interface AskedQuarter {
  id: string;
  name: string;
  /** Calls `use` with the ids of the quarter's first and last month as soon as the calendar of months is loaded. */
  withMonths(use: (months: { from: number; to: number }) => void): void;
}

/** All periods of a year in chronological order. */
const periodsOf = (year: string | number) =>
  mapRead(getPeriods(year), (rows) =>
    removeExtraWhiteSpaces(rows).sort((one, other) => one.C_Period_ID - other.C_Period_ID),
  );

/**
 * The filters for a year, at first the current one, and one of its quarters. Months and quarters belong to two different
 * calendars of the backend, so the months come from the same fiscal year of the other calendar.
 */
export function quarterFilterPanel(screen: Screen, search: Searchable<AskedQuarter>): FilterPanel<YearAndPeriod> {
  const injector = inject(Injector);
  const newList = () => new OptionList(screen, periodsOf, { id: 'C_Period_ID', text: 'Name' });
  const quarters = newList();
  /**
   * The months of every year chosen so far. A running search still gets the months of its year after the user has chosen
   * another.
   */
  const months = new Map<number, OptionList<Period, [number]>>();

  const monthlyYears = yearOptions(screen, MONTHS, 0, () => monthsOf(panel.form.values().year));
  const years = yearOptions(screen, QUARTERS, 0, (rows) => {
    const current = rows.findLast(({ FiscalYear }) => Number(FiscalYear) === new Date().getFullYear());
    if (current) panel.form.enter('year', String(current.C_Year_ID));
  });
  const monthlyYear = (year: string | null) =>
    monthlyYears.rows().find(({ FiscalYear }) => FiscalYear === years.find(year)?.FiscalYear)?.C_Year_ID;
  function monthsOf(year: string | null): OptionList<Period, [number]> | undefined {
    const id = monthlyYear(year);
    if (id && !months.has(id)) months.set(id, runInInjectionContext(injector, newList).load(id));
    return months.get(id ?? 0);
  }

  function run({ year, period }: YearAndPeriod): void {
    if (!period) return;
    const ofYear = quarters.rows();
    search.run({
      id: period,
      name: quarters.textOf(period) ?? '',
      withMonths: (use) =>
        monthlyYears.whenEnded(() => {
          const found = monthsOf(year);
          found?.whenEnded(() => {
            if (!found.failed()) use(monthsOfQuarter(period, ofYear, found.rows()));
          });
        }),
    });
  }

  const panel: FilterPanel<YearAndPeriod> = new FilterPanel<YearAndPeriod>(
    screen,
    { run, clear: () => search.clear(), loading: () => search.loading() },
    {
      panel: 'open',
      start: { year: null, period: null },
      fields: yearAndPeriodFields(years, quarters, { texts: 'DASHBOARD', yearChanged: monthsOf }),
      ready: ({ period }) => !!period,
      searchWhileLoading: true,
    },
  );
  return panel;
}
