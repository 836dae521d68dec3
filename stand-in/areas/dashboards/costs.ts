/*
 * Derives costs from the rows of `SalesService` and adds them up to the cost dashboard. `costRows`
 * makes one row for each sale, the parameters select among these rows, and `dashboard` turns the
 * selection into a single nested record. The costs of the sellers enter the total and the
 * performance, whereas the internal costs appear only in their own history.
 */
import {
  ADDRESS,
  type Area,
  cents,
  directors,
  type Make,
  representatives,
  type Row,
  sumOf,
  t,
  type Texts,
} from '../../area';
import { percent } from './figures';
import { linesOf, sellingUnits, timeAndSellers } from './sales';

/**
 * The keys are also the names of the fields in the rows of `costRows`, and `sumOf` reads the
 * amounts by them. A key renamed here must be renamed there as well, which holds for
 * `internalCosts` too.
 */
const sellerCosts = {
  payroll: t('Payroll', 'Folha de pagamento', 'Nómina'),
  travell: t('Travel', 'Viagens', 'Viajes'),
  bonus: t('Bonus', 'Bônus', 'Bono'),
};
const internalCosts = {
  presales: t('Pre-sales', 'Pré-vendas', 'Preventa'),
  marketing: 'Marketing',
  office: t('Back office', 'Apoio administrativo', 'Apoyo administrativo'),
};

/** What each deal of the sales dashboard cost. */
const costRows = ({ money, rows }: Make): Row[] =>
  rows('SalesService').map(({ year, month, firstDay, seller, unitId, total: sales, goal }) => {
    // Payroll and travel depend on the goal, the bonus on what was sold: a goal of 10,000 and
    // sales of 8000 give a payroll of 600 and a bonus of 240. The sale's own `total` is renamed to
    // `sales`, because `total` means the costs in these rows.
    const [payroll, travell, bonus] = [cents(goal * 0.06), cents(goal * money(0.005, 0.03)), cents(sales * 0.03)];
    // These amounts are left out of `total`, so they don't lower the performance.
    const internal = { presales: money(100, 500), marketing: money(50, 300), office: money(80, 120) };
    const total = cents(payroll + travell + bonus);
    return { year, month, firstDay, seller, unitId, sales, payroll, travell, bonus, total, ...internal };
  });

/**
 * Sales of 1000 with costs of 250 give a performance of 75. Costs of 1200 would give a negative
 * one, which is raised to 0.
 */
function totals(rows: Row[]): Row {
  const sums = Object.fromEntries(
    ['sales', 'payroll', 'travell', 'bonus', 'total'].map((field) => [field, sumOf(rows, field)]),
  );
  // Performance is the percentage of the sales that is left after the costs.
  return { ...sums, performance: Math.max(0, percent(sums['sales'] - sums['total'], sums['sales'])) };
}

/**
 * Returns one entry for each pair of month and kind, grouped by month in the order in which the
 * months first occur in the rows. Two months and three kinds give six entries.
 */
const history = (rows: Row[], kinds: Record<string, string | Texts>) =>
  [...new Set(rows.map(({ month }) => month))].flatMap((month) =>
    Object.entries(kinds).map(([field, name]) => ({
      name,
      month,
      total: sumOf(
        rows.filter((row) => row['month'] === month),
        field,
      ),
    })),
  );

const comment = t(
  'Of the chosen time, in dollars.',
  'Do período escolhido, em dólares.',
  'Del período elegido, en dólares.',
);

/**
 * All parts are calculated from the same selected rows, so a filter affects the totals, the
 * breakdowns and both histories together.
 */
const dashboard = (rows: Row[]): Row => ({
  currency: 'USD',
  coststotal: { comment, ...totals(rows) },
  costsbytype: {
    comment,
    type: Object.entries(sellerCosts).map(([field, name]) => ({ name, total: sumOf(rows, field) })),
  },
  costsbybusinessunits: {
    comment,
    costsbybusinessunit: linesOf(
      sellingUnits,
      rows,
      ({ id }, row) => row['unitId'] === id,
      ({ name, image }, own) => ({ name, ad_image_id: image, ...totals(own) }),
    ),
  },
  costsbysalesrepresentatives: {
    comment,
    costsbysalesrepresentative: linesOf(
      representatives,
      rows,
      ({ id }, row) => row['seller'] === id,
      ({ name, image }, own) => ({ name, ad_image_id: image ?? 0, ...totals(own) }),
    ),
  },
  historyinternalcosts: { comment, typeofcost: history(rows, internalCosts) },
  historysellercosts: { comment, typeofcost: history(rows, sellerCosts) },
});

export const area: Area = {
  zv: {
    CostDashboardService: {
      read: directors,
      rows: costRows,
      params: {
        ...timeAndSellers,
        // Searches the whole list of requested units instead of comparing with a single value, so
        // a row passes if its unit is any of them.
        businessunits: (row, _value, _operator, { named }) => named['businessunits'].includes(row['unitId']),
      },
      // Without rows the answer is an empty list, not a dashboard full of zeros.
      value: ({ all }) => (all.length ? [dashboard(all)] : []),
    },
  },
  menu: [
    {
      folder: 'Dashboards',
      place: -5,
      title: t('Costs', 'Custos', 'Costos'),
      route: ADDRESS.costDashboard,
      icon: 'fas fa-money-bill-wave',
      roles: directors,
    },
  ],
};
