import { effect } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { Field } from '@forms/field';
import { Options } from '@forms/option-list';
import { FilterPanel, Searchable } from '@lists/filter-panel';
import { FiscalCalendar, FiscalSettings } from '@lookups/fiscal-calendar';
import { salesRepresentatives } from '@lookups/sales';
import { SalesFilter } from './sales-reads';

const start: SalesFilter = {
  calendar: null,
  year: null,
  periods: [],
  units: [],
  representatives: [],
  projectTypes: [],
};

interface Settings extends Pick<FiscalSettings, 'firstYear' | 'begins'> {
  units: Options;
  /** Additional fields, shown below those that sales and costs share. */
  more?: Field<SalesFilter>[];
}

/** The filter panel of the sales and the cost dashboard. It starts the first search by itself. */
export function salesFilterPanel(
  screen: Screen,
  search: Searchable<SalesFilter> & { answer(): unknown },
  { units, more = [], ...first }: Settings,
) {
  const calendar = new FiscalCalendar(screen, () => panel, {
    ...first,
    noPeriods: 'none',
    periodOrder: 'PeriodNo asc',
    labels: ['DASHBOARD.CALENDAR', 'DASHBOARD.YEAR', 'DASHBOARD.PERIOD'],
  });
  const panel: FilterPanel<SalesFilter> = new FilterPanel<SalesFilter>(screen, search, {
    panel: 'collapsed',
    start,
    fields: [
      ...calendar.fields,
      { kind: 'multiple', of: 'units', id: 'select-bu', label: 'APP.BUSINESS_UNIT', options: units },
      {
        kind: 'multiple',
        of: 'representatives',
        id: 'select-sale',
        label: 'DASHBOARD.SALES.REPRESENTATIVE',
        options: salesRepresentatives(screen),
      },
      ...more,
    ],
    ready: calendar.ready,
    beforeSearch: calendar.beforeSearch,
    cleared: () => ({ ...start, ...calendar.cleared() }),
  });
  // Opens the panel if there is no result: otherwise the page would show nothing but a folded panel.
  effect(() => {
    const begun = calendar.firstSearch() === 'begun';
    if (begun ? !search.loading() && !search.answer() : calendar.firstSearch() === 'waiting')
      panel.collapsed.set(false);
  });
  // An open panel already shows in its fields that they are loading.
  return { panel, preparing: () => calendar.firstSearch() === 'preparing' && panel.collapsed() };
}
