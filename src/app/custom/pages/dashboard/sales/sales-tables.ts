import { SALES_COLOURS } from '@shared/chart/palettes';
import { Pictures } from '@shared/person/pictures';
import { Column } from '@shared/table/table-column';
import { FigureSettings } from '@shared/table/table-settings';
import { amountsIn, BAR_WIDTH } from '../parts/columns';
import { Translate } from '../parts/figures';
import { BookedLine, ContractLine, RepresentativeSales, ServiceLine, Totals, UnitSales } from './sales-reads';

const SALES = 'DASHBOARD.SALES';
export const NO_GOAL = ' - ';

export interface SalesView {
  currency: () => string;
  /** The backend has no goals for single project types. */
  showGoal: () => boolean;
  /** A goal as it reads. */
  goal: (of: Totals) => string;
  pictures: Pictures;
  t: Translate;
}

const percent = ({ reach }: Totals) => `${reach ?? ''}%`;

/** A table of units or people: a picture, their columns, the goal, and a bar where a phone has the percentage. */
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

  const ofServices: Column<ServiceLine>[] = [
    amount(`${SALES}.BOOKED_SALES`, 'total'),
    amount(`${SALES}.TOTAL_ORDERS`, 'totalOrders'),
    amount(`${SALES}.BALANCE_INVOICE_BACKORDER`, 'backorder'),
    { caption: `${SALES}.PROPORTION`, type: 'number', text: percent },
  ];
  const services: FigureSettings<ServiceLine> = {
    columns: [projectType, ...ofServices],
    cards: [{ caption: `${SALES}.SERVICE`, field: 'name' }, ...ofServices],
  };

  const contracts = (...more: Column<ContractLine>[]): FigureSettings<ContractLine> => ({
    columns: [
      projectType,
      amount(`${SALES}.NEW`, 'new'),
      amount(`${SALES}.RENOVATION_READJUST`, 'renovation'),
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
