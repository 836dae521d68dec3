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
  /** Below the fields that sales and costs share. */
  more?: Field<SalesFilter>[];
}

/** The filters of the sales and the cost dashboard, which begin their first search by themselves. */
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
    cleared: () => ({ ...start, ...calendar.cleared() }),
  });
  // Without a result there would be nothing on the page but a folded panel.
  effect(() => {
    const begun = calendar.firstSearch() === 'begun';
    if (begun ? !search.loading() && !search.answer() : calendar.firstSearch() === 'waiting')
      panel.collapsed.set(false);
  });
  // An open panel shows in its fields what is loading.
  return { panel, preparing: () => calendar.firstSearch() === 'preparing' && panel.collapsed() };
}
