/*
 * Defines a list of billed costs for a range of periods and one delivery manager. A search turns
 * the form's values into a query on `CostBilled`. The answer passes through `withMonths` before it
 * becomes rows, so that the month column has a number to sort by and still shows the period's
 * name.
 */
import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Define } from '@lists/list';
import { deliveryManagers } from '@lookups/people';
import { noRange, periodRange } from '@lookups/period-range';
import { CostDetail } from '../../../dashboard/managers/manager-reads';

/** Numbers the months in the order in which the backend sends them. Their names alone would be sorted by letters. */
export function withMonths(costs: readonly CostDetail[]) {
  // A Set keeps the order of first appearance, so periods that arrive as Mar, Mar, Apr get the
  // numbers 1, 1, 2. The numbers hold within one answer only: the same month can get another
  // number after the next search.
  const months = [...new Set(costs.map(({ cPeriodName }) => cPeriodName))];
  return costs.map((cost) => ({ ...cost, month: months.indexOf(cost.cPeriodName) + 1 }));
}

const start = { ...noRange, manager: null as string | null };
type Filter = typeof start;

const getCostBilled = ({ periodFrom, periodTo, manager }: Filter): Read<CostDetail[]> => ({
  entity: 'CostBilled',
  query: filter(
    'sum eq false',
    bare('cPeriodIDFrom', periodFrom),
    bare('cPeriodIDTo', periodTo),
    bare('zvxDeliveryManagerID', manager),
  ),
});

const COST = 'REPORT.OUTSOURCING.COST_BILLED';

/**
 * The row type is taken from `withMonths`, so that columns and facets can name the added `month`
 * beside the backend's own fields.
 */
export const costBilled: Define<Filter, ReturnType<typeof withMonths>[number], CostDetail[]> = ({ screen }) => {
  const range = periodRange(screen);
  return {
    panel: 'open',
    start,
    fields: [
      ...range.fields,
      {
        kind: 'native',
        of: 'manager',
        id: 'manager',
        label: 'DASHBOARD.OUTSOURCING.DASHBOARD.DELIVERY_MANAGER',
        options: deliveryManagers(screen),
        required: true,
      },
    ],
    rules: range.rules,
    searchWhileLoading: true,
    runs: 'on search',
    request: getCostBilled,
    rows: withMonths,
    columns: [
      { caption: `${COST}.PERIOD`, field: 'month', type: 'date', text: ({ cPeriodName }) => cPeriodName, width: 85 },
      { caption: `${COST}.DELIVERY_MANAGER`, field: 'nameDM', width: 170 },
      { caption: `${COST}.REFERENCE`, field: 'reference' },
      { caption: `${COST}.PROJECT_NAME`, field: 'zvxProjectName' },
      { caption: `${COST}.TIME_MATERIAL`, field: 'timeMaterial', width: 120 },
      { caption: `${COST}.EXPENSE`, field: 'expense', type: 'money', sheetType: 'N' },
      { caption: `${COST}.BILLED_AMOUNT`, field: 'billedAmount', type: 'money', sheetType: 'N' },
    ],
    facets: ['month', 'zvxProjectName'],
    file: { name: 'cost_billed_dm_report' },
  };
};
