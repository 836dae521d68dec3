/*
 * Builds the column settings of the managers' dashboard tables from the callbacks of a
 * ManagersView. One inner helper lays out a line per person, and two thin wrappers feed it goal
 * and result as counts or as percentages. Billing and margin call the helper directly, with
 * amounts and a callback that opens the line. The breakdown of billed amounts needs neither
 * picture nor bar, so its columns are written out separately.
 */
import { Translate } from '@core/texts/texts.service';
import { CellPart } from '@shared/table/cell';
import { Column } from '@shared/table/table-column';
import { FigureSettings } from '@shared/table/table-settings';
import { amountsIn, BAR_WIDTH, percentText, verdictBar } from '../parts/columns';
import { Figure, Limits } from '../parts/figures';
import { BillingLine, DM, MarginLine, Person, Result } from './manager-figures';

const REACH_LIMITS: Limits = [90, 100];
const RATING_LIMITS: Limits = [80, 90];
/** Limits for the costs as a percentage of the billed amount; lower is better. */
const MARGIN_LIMITS: Limits = [60, 55];

const amount = amountsIn(() => 'R$');

/**
 * The tables keep these callbacks and call them per line. The picture callback must accept null,
 * because it gets the line's user id unchecked.
 */
export interface ManagersView {
  picture: (userId: number | null) => string;
  openBilling: (line: Result) => void;
  openMargin: (line: MarginLine) => void;
  t: Translate;
}

export function managerTables({ picture, openBilling, openMargin, t }: ManagersView) {
  /** Picture, name, two figures and a bar. With `open`, picture and name are links. */
  function table<R extends Person & { bar: Figure }>(
    figures: Column<R>[],
    limits = REACH_LIMITS,
    open?: (line: R) => void,
  ): FigureSettings<R> {
    // Without an open callback the action is undefined, so only billing and margin lines can be
    // opened.
    const link = (line: R, part: CellPart): CellPart => ({ ...part, action: open && (() => open(line)) });
    const cards: Column<R>[] = [
      { caption: `${DM}.DELIVERY_MANAGER`, text: (line) => link(line, { text: line.name }) },
      ...figures,
      { width: BAR_WIDTH, text: ({ bar }) => (bar === null ? null : verdictBar(bar, limits)) },
    ];
    // Stands outside the cards array, so the picture is part of columns only.
    const photo: Column<R> = {
      width: 48,
      text: (line) => link(line, { picture: picture(line.userId), title: line.name }),
    };
    return { columns: [photo, ...cards], cards, rowClass: ({ head }) => head && 'bold-cell' };
  }

  const counts = (caption: 'OPP' | 'CONVERTED' | 'REALIZED') =>
    table<Result>([
      { caption: `${DM}.GOAL`, field: 'goal', type: 'number' },
      { caption: `${DM}.${caption}`, field: 'reached', type: 'number' },
    ]);
  // Omitted limits arrive in table as undefined, which selects REACH_LIMITS there; only the
  // ratings bring their own. The goal's caption is a function, so its text is looked up when the
  // caption is read.
  const percentages = (caption: 'RETENTION' | 'BILLABILITY' | 'REALIZED', limits?: Limits) =>
    table<Result>(
      [
        { caption: () => `${t(`${DM}.GOAL`)} %`, type: 'number', text: ({ goal }) => percentText(goal) },
        { caption: `${DM}.${caption}`, type: 'number', text: ({ reached }) => percentText(reached) },
      ],
      limits,
    );

  const types: FigureSettings<BillingLine> = {
    columns: [
      { caption: `${DM}.NAME`, field: 'name' },
      amount(`${DM}.BILLED`, 'billed'),
      { caption: `${DM}.TOTAL`, type: 'number', text: ({ share }) => percentText(share) },
    ],
    rowClass: ({ total }) => total && 'bold-cell',
  };

  return {
    types,
    billing: table<Result>(
      [amount(`${DM}.GOAL`, 'goal'), amount(`${DM}.BILLED`, 'reached')],
      REACH_LIMITS,
      openBilling,
    ),
    retention: percentages('RETENTION'),
    billability: percentages('BILLABILITY'),
    generated: counts('OPP'),
    converted: counts('CONVERTED'),
    meetings: counts('REALIZED'),
    margin: table<MarginLine>(
      [amount(`${DM}.EXPENSE`, 'expense'), amount(`${DM}.BILLED_AMOUNT`, 'billed')],
      MARGIN_LIMITS,
      openMargin,
    ),
    ratings: percentages('REALIZED', RATING_LIMITS),
  };
}
