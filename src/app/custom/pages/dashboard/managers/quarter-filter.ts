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

/** The periods of a year in chronological order. */
const newPeriodList = (screen: Screen) => {
  const read = (year: string | number) =>
    mapRead(getPeriods(year), (rows) =>
      removeExtraWhiteSpaces(rows).sort((one, other) => one.C_Period_ID - other.C_Period_ID),
    );
  return new OptionList(screen, read, { id: 'C_Period_ID', text: 'Name' });
};

/**
 * Returns a function that loads the months of a fiscal year once and passes them on as soon as they are there. Each year has a
 * list of its own, so that a running search still gets its months after the user has chosen another year.
 */
function monthsByYear(screen: Screen) {
  const injector = inject(Injector);
  const years = yearOptions(screen, MONTHS);
  const lists = new Map<number, ReturnType<typeof newPeriodList>>();
  return (fiscalYear: string | undefined, use?: (months: readonly Period[]) => void): void =>
    years.whenEnded(() => {
      const id = years.rows().find(({ FiscalYear }) => FiscalYear === fiscalYear)?.C_Year_ID;
      if (!id) return;
      const list = lists.get(id) ?? runInInjectionContext(injector, () => newPeriodList(screen)).load(id);
      lists.set(id, list);
      list.whenEnded(() => list.failed() || use?.(list.rows()));
    });
}

/**
 * The filters for a year and one of its quarters. Months and quarters belong to two different calendars of the backend, so the
 * months come from the same fiscal year of the other calendar. The steps:
 * 1. The years of both calendars load, and the current one is proposed.
 * 2. The quarters and the months of that year load, and the user chooses a quarter.
 * 3. The search begins with the quarter. It gets the months as soon as they are there.
 */
export function quarterFilterPanel(screen: Screen, search: Searchable<AskedQuarter>): FilterPanel<YearAndPeriod> {
  const withMonths = monthsByYear(screen);
  const years = yearOptions(screen, QUARTERS, 0, (rows) => {
    const current = rows.findLast(({ FiscalYear }) => Number(FiscalYear) === new Date().getFullYear());
    if (current) panel.form.choose('year', String(current.C_Year_ID));
  });
  const fiscalYear = (year: string | null) => years.find(year)?.FiscalYear;

  const quarters = newPeriodList(screen);
  const fields = yearAndPeriodFields(years, quarters, {
    texts: 'DASHBOARD',
    yearChanged: (year) => withMonths(fiscalYear(year)),
  });

  function run({ year, period }: YearAndPeriod): void {
    if (!period) return;
    const ofYear = quarters.rows();
    search.run({
      id: period,
      name: quarters.textOf(period) ?? '',
      withMonths: (use) => withMonths(fiscalYear(year), (months) => use(monthsOfQuarter(period, ofYear, months))),
    });
  }

  const panel: FilterPanel<YearAndPeriod> = new FilterPanel<YearAndPeriod>(
    screen,
    { run, clear: () => search.clear(), loading: () => search.loading() },
    {
      panel: 'open',
      start: { year: null, period: null },
      fields,
      ready: ({ period }) => !!period,
      searchWhileLoading: true,
    },
  );
  return panel;
}
