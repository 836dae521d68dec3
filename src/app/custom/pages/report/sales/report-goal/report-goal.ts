/*
 * Defines the list of sales goals: its filters, the query built from them, and the columns, facets
 * and file made of the rows. The fiscal calendar supplies the time fields and search hooks, and
 * `salesFields` adds the fields below them. Rows that sum up others stay in the result and are
 * told apart by `isTotal`.
 */
import { bare, each, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { entityList } from '@forms/option-list';
import { Define } from '@lists/list';
import { FiscalCalendar } from '@lookups/fiscal-calendar';
import { noSalesFilter, salesFields, SalesFilter } from '../sales-filter';

interface Goal {
  SalesRep_ID: number | null;
  SALESREP_NAME: string;
  ZV_BusinessUnit_ID: number | null;
  BUSINESSUNIT_NAME: string | null;
  ZV_GoalType_ID: number | null;
  TYPE_NAME: string | null;
  /** The quarter, or "Totals" or "Totais" in a row that sums up others. */
  QUARTER: string;
  GOAL: number | null;
  CURRENCY: string | null;
}

/**
 * Ids go out unquoted: year 20 with periods 101 and 102 gives `C_Year_ID eq 20 and C_Period_ID eq
 * 101 and C_Period_ID eq 102`.
 */
export const getGoalSalesRep = (form: SalesFilter): Read<Goal[]> => ({
  entity: 'GoalsSalesRep',
  query: filter(
    bare('C_Year_ID', form.year),
    each(bare, 'C_Period_ID', form.periods),
    each(bare, 'ZV_BusinessUnit_ID', form.units),
    each(bare, 'SalesRep_ID', form.sellers),
    each(bare, 'ZV_GoalType_ID', form.types),
  ),
});

/**
 * The text must match exactly; a total in another spelling would be counted as a goal and lose its
 * bold style.
 */
const isTotal = ({ QUARTER }: Goal): boolean => QUARTER === 'Totals' || QUARTER === 'Totais';

export const goals: Define<SalesFilter, Goal> = (list) => {
  const { screen } = list;
  const time = new FiscalCalendar(screen, () => list.panel, {
    firstYear: 'clock',
    begins: 'with year',
    noPeriods: 'none',
  });
  const types = entityList('ZV_GoalType', 'ZV_GoalType_ID', 'Name')(screen);
  return {
    panel: 'open',
    start: noSalesFilter,
    // The calendar's values come last, so they override those of `noSalesFilter`.
    cleared: () => ({ ...noSalesFilter, ...time.cleared() }),
    fields: [...time.fields, ...salesFields(screen, types)],
    ready: time.ready,
    beforeSearch: time.beforeSearch,
    // The calendar starts the first search itself, as soon as it knows this year.
    runs: 'on search',
    request: getGoalSalesRep,
    // Rows for Q1, Totals, Q2 and Totais count as 2, though all four are listed.
    total: (rows) => rows.filter((row) => !isTotal(row)).length,
    isTotal,
    columns: [
      { caption: 'REPORT.SALE.SALES_REPRESENTATIVE', field: 'SALESREP_NAME' },
      { caption: 'APP.BUSINESS_UNIT', field: 'BUSINESSUNIT_NAME' },
      { caption: 'REPORT.SALE.QUARTER', field: 'QUARTER' },
      { caption: 'REPORT.SALE.GOAL.GOAL', field: 'GOAL', type: 'money', currency: (goal) => goal.CURRENCY },
    ],
    rowClass: (row) => isTotal(row) && 'bold-cell',
    facets: [
      { caption: 'REPORT.SALE.SALES_REPRESENTATIVE', id: 'SalesRep_ID', name: 'SALESREP_NAME' },
      { caption: 'APP.BUSINESS_UNIT', id: 'ZV_BusinessUnit_ID', name: 'BUSINESSUNIT_NAME' },
      { caption: 'REPORT.SALE.TYPE', id: 'ZV_GoalType_ID', name: 'TYPE_NAME' },
      'QUARTER',
    ],
    sort: { field: 'SALESREP_NAME', order: 'asc' },
    file: {
      name: 'goal_report',
      columns: [
        'SALESREP_NAME',
        'BUSINESSUNIT_NAME',
        { caption: 'REPORT.SALE.TYPE', field: 'TYPE_NAME' },
        'QUARTER',
        'GOAL',
      ],
    },
  };
};
