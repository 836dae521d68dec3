/*
 * Creates the sales of each representative by month and unit, and sums them up for the dashboard
 * and its download. `dealRows` makes the single deals, the filters in `params` choose among them,
 * and `dashboard` groups what is left by type, unit and representative with `linesOf` and
 * `totals`. The service passes this through `answerOf`, which renames some amounts, while the
 * download writes the figures as `dashboard` gives them.
 */
import {
  ADDRESS,
  type Area,
  businessUnits,
  cents,
  directors,
  type Entity,
  ignored,
  isIn,
  type Make,
  managers,
  MONTHS,
  type Parameter,
  periodById,
  periodsSoFar,
  representatives,
  type Row,
  sumOf,
  t,
  type Texts,
} from '../../area';
import { xlsxFile } from '../../files';
import { percent } from './figures';

/**
 * `line` decides in which of the three sections of the dashboard a type is counted.
 */
const projectTypes = [
  { code: 'TM', line: 'services', name: t('Time & material', 'Horas trabalhadas', 'Tiempo y materiales') },
  { code: 'TK', line: 'services', name: t('Turn-key', 'Escopo fechado', 'Llave en mano') },
  { code: 'LI', line: 'software', name: t('Licences', 'Licenças', 'Licencias') },
  { code: 'SU', line: 'software', name: t('Subscriptions', 'Assinaturas', 'Suscripciones') },
  {
    code: 'AM',
    line: 'outsourcing',
    name: t('Application support', 'Suporte a aplicações', 'Soporte de aplicaciones'),
  },
];

/** The business units that sell. Each shows the picture of its manager. */
export const sellingUnits = [
  ...businessUnits.map((unit) => ({ ...unit, image: managers.find((each) => each.unit === unit)?.image ?? 0 })),
  { id: 0, code: 'UN09.999', name: 'Intercompany', image: 0 },
];

/** How much of his goal each representative sells. */
const reaches = [0.92, 1.3, 0.74, 0.55, 0.88, 0.67, 0.31, 0.12];

/** What each representative sold for each unit in each month, in dollars. */
function dealRows({ money, pick, today }: Make): Row[] {
  return periodsSoFar(MONTHS, today).flatMap((month) =>
    representatives.flatMap((seller, index) =>
      sellingUnits.map((unit, place) => {
        // The upper limit falls by 4000 with each unit, from 30,000 for the first to 14,000 for
        // the fifth. From the eighth unit on it would be below the lower limit.
        const goal = money(4000, 30_000 - place * 4000);
        // The shares add up to 1, so all five parts together come to about the goal times the
        // reach. A goal of 10,000 and a reach of 0.92 give 3680, 2300, 1840, 460 and 920 before
        // the random factor.
        const parts = [0.4, 0.25, 0.2, 0.05, 0.1].map((part) => cents(goal * reaches[index] * part * money(0.8, 1.2)));
        const type = pick(projectTypes);
        // Surplus and consumption exist only in outsourcing. Other types lose these two parts, so
        // they reach about 85% of the same sum.
        const [first, renovation, recurrent, surplus, consumption] =
          type.line === 'outsourcing' ? parts : [...parts.slice(0, 3), 0, 0];
        const total = cents(first + renovation + recurrent + surplus + consumption);
        const backorder = cents(total * money(0, 0.3));
        return {
          year: month.year,
          month: month.number - 1,
          firstDay: month.from,
          seller: seller.id,
          unit: unit.code,
          unitId: unit.id,
          type: type.code,
          line: type.line,
          new: first,
          renovation,
          recurrent,
          surplus,
          consumption,
          total,
          backorder,
          totalOrders: cents(total + backorder),
          bonusTotal: cents(total * 0.8),
          pipeline: money(0, goal),
          goal,
        };
      }),
    ),
  );
}

/**
 * `totals` adds up these fields, and `sheet` uses them as columns in this order. A new amount in
 * `dealRows` shows in neither until it is listed here.
 */
const amounts = [
  'total',
  'goal',
  'pipeline',
  'totalOrders',
  'bonusTotal',
  'backorder',
  'new',
  'renovation',
  'recurrent',
  'surplus',
  'consumption',
];

/**
 * The reach comes from the sums, not from the reaches of single deals. Sales of 50 and 300 against
 * goals of 100 and 300 give 87.5%, not the mean of 75%. Without a goal it is 0.
 */
function totals(deals: Row[], name?: string | Texts): Row {
  const sums = Object.fromEntries(amounts.map((field) => [field, sumOf(deals, field)]));
  return {
    name,
    ...sums,
    bookedSales: sums['total'],
    totalBooked: sums['total'],
    reach: percent(sums['total'], sums['goal']),
  };
}

/** Groups rows by the things that they belong to, such as business units, and returns a line for each thing that has any. */
export const linesOf = <T>(
  things: readonly T[],
  rows: Row[],
  has: (thing: T, row: Row) => boolean,
  line: (thing: T, own: Row[]) => Row,
): Row[] =>
  things.flatMap((thing) => {
    // Lines keep the order of `things`. A row that belongs to none of them is missing from the
    // lines, though it still counts in totals made from all rows.
    const own = rows.filter((row) => has(thing, row));
    return own.length ? [line(thing, own)] : [];
  });

function dashboard(deals: Row[]): Row {
  const of = (line: string) => deals.filter((deal) => deal['line'] === line);
  const byType = (some: Row[]) =>
    linesOf(
      projectTypes,
      some,
      ({ code }, deal) => deal['type'] === code,
      ({ name }, own) => totals(own, name),
    );
  const units = linesOf(
    sellingUnits,
    deals,
    ({ code }, deal) => deal['unit'] === code,
    ({ name, image }, own) => ({ ...totals(own, name), ad_image_id: image }),
  );
  const sellers = linesOf(
    representatives,
    deals,
    ({ id }, deal) => deal['seller'] === id,
    ({ name, image, active }, own) => ({ ...totals(own, name), ad_image_id: image ?? 0, active }),
  );
  // These totals are also the whole for the lines of `salesbyservices`, where `reach` is replaced
  // by the share of all services: 30 of 120 gives 25. The types of software and outsourcing keep
  // the reach of their goals.
  const services = totals(of('services'));
  return {
    currency: 'USD',
    salestotal: {
      ...totals(deals),
      comment: t(
        'All billable orders of the chosen time.',
        'Todos os pedidos faturáveis do período.',
        'Todos los pedidos facturables del período.',
      ),
    },
    salesbusinessunits: { salesbusinessunit: units },
    salesbooked: { type: byType(deals) },
    salesservice: services,
    salesbyservices: {
      type: byType(of('services')).map((type) => ({ ...type, reach: percent(type['total'], services['total']) })),
    },
    salessoftware: totals(of('software')),
    salesbysoftwares: { type: byType(of('software')) },
    salesoutsourcing: totals(of('outsourcing')),
    salesbyoutsourcing: { type: byType(of('outsourcing')) },
    salesbybusinessunits: { salesbybusinessunit: units },
    salesbysalesrepresentatives: { salesbysalesrepresentative: sellers },
  };
}

/**
 * The dashboard as the backend answers it. In the lines of units and representatives, `total` holds the orders, and `totalOrders`
 * another amount.
 */
function answerOf(deals: Row[]): Row {
  const { salesbybusinessunits: units, salesbysalesrepresentatives: sellers, ...figures } = dashboard(deals);
  // Both amounts are read from the unchanged line, so they can swap places. With a total of 100,
  // orders of 120 and a bonus total of 80, a unit gets `total` 120 and `totalOrders` 100, and a
  // representative gets 120 and 80.
  const ranked = (lines: Row[], other: string) =>
    lines.map((line) => ({ ...line, total: line['totalOrders'], totalOrders: line[other] }));
  return {
    ...figures,
    salesbybusinessunits: { salesbybusinessunit: ranked(units.salesbybusinessunit, 'total') },
    salesbysalesrepresentatives: {
      salesbysalesrepresentative: ranked(sellers.salesbysalesrepresentative, 'bonusTotal'),
    },
  };
}

/**
 * Expects the figures of `dashboard`, not those of `answerOf`, in which `total` would hold the
 * orders in some lines and the sales in others. The first row holds the field names.
 */
function sheet(figures: Row): unknown[][] {
  const lines: Row[] = [
    { ...figures['salestotal'], name: 'Total' },
    ...figures['salesbooked'].type,
    ...figures['salesbybusinessunits'].salesbybusinessunit,
    ...figures['salesbysalesrepresentatives'].salesbysalesrepresentative,
  ];
  const fields = ['name', ...amounts, 'reach'];
  return [fields, ...lines.map((line) => fields.map((field) => line[field]))];
}

/** Creates a parameter that accepts several ids, either as one text with commas or each in a condition of its own. */
const anyId =
  (name: string, test: (row: Row, id: string) => boolean): Parameter =>
  (row, _value, _operator, { named }) =>
    named[name].flatMap((ids) => String(ids).split(',')).some((id) => test(row, id));

/** Filter names that sales and costs share. */
export const timeAndSellers: Entity['params'] = {
  calendarid: ignored,
  // Only the last four digits of the id count as the year, so 1002024 matches 2024.
  yearid: (row, id) => row['year'] === Number(id) % 10_000,
  periods: anyId('periods', (row, id) => isIn(periodById(id), row['firstDay'])),
  salesrepresentatives: anyId('salesrepresentatives', (row, id) => String(row['seller']) === id),
};

const params: Entity['params'] = {
  ...timeAndSellers,
  // Several values of this filter are alternatives. Unlike with `anyId`, each has to be a whole
  // code, as texts with commas aren't split.
  projecttype: (row, _value, _operator, { named }) => named['projecttype'].includes(row['type']),
  businessunits: (row, _value, _operator, { named }) => named['businessunits'].includes(row['unit']),
  calculatebyfield: ignored,
};

export const area: Area = {
  zv: {
    ProjectTypeService: {
      read: directors,
      rows: projectTypes.map(({ code, name }) => ({ Value: code, Description: name })),
    },
    SalesService: { read: directors, rows: dealRows, params, value: ({ all }) => (all.length ? [answerOf(all)] : []) },
    SalesDownload: {
      read: directors,
      rowsOf: 'SalesService',
      params: { ...params, fileType: ignored },
      // Uses the rows and filters of `SalesService`, so the sheet covers the same deals as the
      // page. Without any deals, the service answers with an empty list, but the download is still
      // a sheet, with just the line for the total.
      value: ({ all }, { language }) => [xlsxFile('sales', sheet(dashboard(all)), language)],
    },
  },
  menu: [
    {
      folder: 'Dashboards',
      place: -6,
      title: t('Sales', 'Vendas', 'Ventas'),
      route: ADDRESS.salesDashboard,
      icon: 'fas fa-chart-line',
      roles: directors,
    },
  ],
};
