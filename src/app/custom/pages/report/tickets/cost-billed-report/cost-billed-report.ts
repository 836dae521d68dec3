import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Define } from '@lists/list';
import { deliveryManagers } from '@lookups/people';
import { noRange, periodRange } from '@lookups/period-range';

/** Costs and billing of a project in one month. */
interface ProjectCost {
  nameDM: string;
  cPeriodName: string;
  /** The project's type. */
  timeMaterial: string;
  zvxProjectName: string;
  reference: string;
  expense: number | null;
  billedAmount: number | null;
}

const start = { ...noRange, manager: null as string | null };
type Filter = typeof start;

const getCostBilled = ({ periodFrom, periodTo, manager }: Filter): Read<ProjectCost[]> => ({
  entity: 'CostBilled',
  query: filter(
    'sum eq false',
    bare('cPeriodIDFrom', periodFrom),
    bare('cPeriodIDTo', periodTo),
    bare('zvxDeliveryManagerID', manager),
  ),
});

const COST = 'REPORT.OUTSOURCING.COST_BILLED';

export const costBilled: Define<Filter, ProjectCost> = ({ screen }) => {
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
    runs: 'on search',
    request: getCostBilled,
    columns: [
      { caption: `${COST}.PERIOD`, field: 'cPeriodName', width: 85 },
      { caption: `${COST}.DELIVERY_MANAGER`, field: 'nameDM', width: 170 },
      { caption: `${COST}.REFERENCE`, field: 'reference' },
      { caption: `${COST}.PROJECT_NAME`, field: 'zvxProjectName' },
      { caption: `${COST}.TIME_MATERIAL`, field: 'timeMaterial', width: 120 },
      { caption: `${COST}.EXPENSE`, field: 'expense', type: 'money', sheetType: 'N' },
      { caption: `${COST}.BILLED_AMOUNT`, field: 'billedAmount', type: 'money', sheetType: 'N' },
    ],
    facets: ['cPeriodName', 'zvxProjectName'],
    file: { name: 'cost_billed_dm_report' },
  };
};
