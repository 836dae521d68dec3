import type { TextKey } from '@core/texts/dictionaries';
import { Translate } from '@core/texts/texts.service';
import { SALES_COLOURS } from '@shared/chart/palettes';
import { Pictures } from '@shared/person/pictures';
import { Column } from '@shared/table/table-column';
import { FigureSettings } from '@shared/table/table-settings';
import { amountsIn, BAR_WIDTH } from '../parts/columns';
import { BookedLine, ContractLine, RepresentativeSales, Sales, ServiceLine, Totals, UnitSales } from './sales-reads';

export const SALES = 'DASHBOARD.SALES';
export const NO_GOAL = ' - ';

export interface SalesView {
  currency: () => string;
  /** False while project types are chosen, because the backend has no goals for single ones. */
  showGoal: () => boolean;
  /** Formats a goal, or gives `NO_GOAL` while goals are hidden. */
  goal: (of: Totals) => string;
  pictures: Pictures;
  t: Translate;
}

/** A row with the sales of one project type. Each line of business fills only some of these amounts. */
type TypeLine = ServiceLine & ContractLine;

const percent = ({ reach }: Totals) => `${reach ?? ''}%`;

/**
 * A table of units or people: picture, columns, goal, and how much of it was reached, as a bar or on a phone as a percentage.
 */
function ranking<R extends UnitSales>(view: SalesView, columns: Column<R>[], colour?: string) {
  const { showGoal, pictures, t } = view;
  const goal: Column<R> = { caption: `${SALES}.TARGET`, type: 'number', text: view.goal };
  const reach: Column<R> = {
    caption: () => `% ${t(`${SALES}.GOAL_SALE`)}`,
    width: BAR_WIDTH,
    text: (row, place) => {
      if (place === 'card') return percent(row);
      return showGoal() ? { thinBar: row.reach ?? null, color: colour, hint: String(row.reach ?? '') } : NO_GOAL;
    },
  };
  const picture: Column<R> = { width: 48, text: ({ ad_image_id }) => ({ picture: pictures.of(ad_image_id) }) };
  return { columns: [picture, ...columns, goal, reach], cards: [...columns, goal, reach] };
}

export function salesTables(view: SalesView) {
  const amount = amountsIn(view.currency);
  const projectType = { caption: `${SALES}.PROJECT_TYPE`, field: 'name' } as const;

  const booked: FigureSettings<BookedLine> = {
    columns: [
      projectType,
      amount(`${SALES}.BOOKED_SALES`, 'bookedSales'),
      amount(`${SALES}.SUBS_SALE`, 'backorder'),
      amount(`${SALES}.TOTAL_ORDERS`, 'totalOrders'),
    ],
  };

  const ofServices: Column<TypeLine>[] = [
    amount(`${SALES}.BOOKED_SALES`, 'total'),
    amount(`${SALES}.TOTAL_ORDERS`, 'totalOrders'),
    amount(`${SALES}.BALANCE_INVOICE_BACKORDER`, 'backorder'),
    { caption: `${SALES}.PROPORTION`, type: 'number', text: percent },
  ];
  const services: FigureSettings<TypeLine> = {
    columns: [projectType, ...ofServices],
    cards: [{ caption: `${SALES}.SERVICE`, field: 'name' }, ...ofServices],
  };

  const contracts = (...more: Column<TypeLine>[]): FigureSettings<TypeLine> => ({
    columns: [
      projectType,
      amount(`${SALES}.NEW`, 'new'),
      // The blank without a width lets the long caption break after its slash.
      amount(() => view.t(`${SALES}.RENOVATION_READJUST`).replace('/', '/\u200b'), 'renovation'),
      amount(`${SALES}.RECURRENT`, 'recurrent'),
      ...more,
      amount(`${SALES}.BOOKED_SALES`, 'total'),
    ],
  });

  // In these two tables the backend's `total` holds the orders, unlike in the others.
  const units = ranking<UnitSales>(view, [
    { caption: `${SALES}.UNITY`, field: 'name' },
    amount(`${SALES}.PIPELINE`, 'pipeline'),
    amount(`${SALES}.TOTAL_ORDERS`, 'total'),
    amount(`${SALES}.BOOKED_SALES`, 'totalOrders'),
  ]);
  const pipeline = amount<RepresentativeSales>(`${SALES}.PIPELINE`, 'pipeline');
  const people = ranking<RepresentativeSales>(
    view,
    [
      { caption: `${SALES}.NAME`, field: 'name' },
      pipeline,
      amount(`${SALES}.TOTAL_ORDERS`, 'total'),
      amount(`${SALES}.BOOKED_SALES`, 'totalBooked'),
      amount(`${SALES}.TOTAL_BONUS`, 'totalOrders'),
    ],
    SALES_COLOURS.representative,
  );

  return {
    booked,
    services,
    software: contracts(),
    outsourcing: contracts(amount(`${SALES}.SURPLUS`, 'surplus'), amount(`${SALES}.CONSUMPTION`, 'consumption')),
    units,
    representatives: {
      ...people,
      cards: people.cards.map((line) => (line === pipeline ? { ...line, shown: view.showGoal } : line)),
    },
  };
}

/** A line of business, such as software. One panel shows its totals, a second one its project types. */
interface BusinessLine {
  title: TextKey;
  help: TextKey;
  /** Help text of the second panel, if it differs from that of the first. */
  tableHelp?: TextKey;
  colour: string;
  totals: Totals | undefined;
  types: TypeLine[] | undefined;
  table: FigureSettings<TypeLine>;
}

export const businessLines = (sales: Sales, tables: ReturnType<typeof salesTables>): BusinessLine[] => [
  {
    title: `${SALES}.CONSULTING_SERVICES`,
    help: `${SALES}.HELP_CONSULTING`,
    colour: SALES_COLOURS.services,
    totals: sales.salesservice,
    types: sales.salesbyservices?.type,
    table: tables.services,
  },
  {
    title: `${SALES}.SOFTWARE`,
    help: `${SALES}.HELP_SOFTWARE`,
    colour: SALES_COLOURS.software,
    totals: sales.salessoftware,
    types: sales.salesbysoftwares?.type,
    table: tables.software,
  },
  {
    title: `${SALES}.OUTSOURCING`,
    help: `${SALES}.HELP_MANAGED`,
    tableHelp: `${SALES}.HELP_MANAGED_TYPE`,
    colour: SALES_COLOURS.outsourcing,
    totals: sales.salesoutsourcing,
    types: sales.salesbyoutsourcing?.type,
    table: tables.outsourcing,
  },
];
