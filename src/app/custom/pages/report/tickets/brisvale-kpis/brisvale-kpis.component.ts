/*
 * One filter panel drives four searches: it hands the same filter to each tile, clears them
 * together and counts as loading while any of them still loads. The answers are shaped on the way
 * in, by `byStatus` and `topTen`, and the computed value and table settings below prepare them for
 * charts and tables. The order of the fields matters, because `tiles`, `panel` and `rankings` read
 * fields that are initialised above them.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { injectScreen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { FilterPanel } from '@lists/filter-panel';
import { Search } from '@lists/search';
import { deskFields, hitsField, priorityField } from '@lookups/desk-fields';
import { ChartComponent } from '@shared/chart/chart.component';
import { KPI_COLOURS } from '@shared/chart/palettes';
import { PAGE_SIZES } from '@shared/table/table-settings';
import { TableComponent } from '@shared/table/table.component';
import { DASHBOARD_PARTS } from '../../../dashboard/parts/dashboard-parts';
import { legendTable } from '../legend-table';
import { DeskFilter, fillDates, getListReportRating, noDeskFilter, processorField } from '../ratings/desk-ratings';
import { RatingSummaryComponent } from '../ratings/rating-summary.component';
import {
  byStatus,
  getChamadosCli,
  getCountChamados,
  getDashTeamDev,
  getObrigacoes,
  KPIS,
  Ranked,
  tickSize,
  topTen,
} from './kpis';

/** The figures of the Brisvale desk. Each tile is a search of its own, so that none waits for another or fails with it. */
@Component({
  selector: 'brisvale.kpis',
  imports: [DASHBOARD_PARTS, ChartComponent, RatingSummaryComponent, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './brisvale-kpis.component.html',
  styleUrl: './brisvale-kpis.component.scss',
})
export class BrisvaleKpisComponent {
  private readonly texts = inject(TextsService);
  protected readonly screen = injectScreen();
  protected readonly colours = KPI_COLOURS;

  protected readonly ratings = new Search(this.screen, async (asked: DeskFilter, ask) => {
    const { value } = await ask(getListReportRating(asked));
    // A null answer, an empty list and a first row with a total of 0 or "0" all lead to this
    // message. It doesn't end the search: the rows, or an empty list, are still returned.
    if (!Number(value?.[0]?.Total_Records)) this.screen.tell('info', 'APP.MESSAGES.ERROR_NO_DATA');
    return value ?? [];
  });
  protected readonly types = new Search(this.screen, async (asked: DeskFilter, ask) => {
    // Both reads start together, and a failure of either one rejects the pair, so the two series
    // appear together or not at all. An answer without a row is no failure; `byStatus` turns it
    // into zeros.
    const [developments, incidents] = await Promise.all([ask(getDashTeamDev(asked)), ask(getCountChamados(asked))]);
    return byStatus(developments.value?.[0], incidents.value?.[0]);
  });
  protected readonly obligations = new Search(this.screen, async (asked: DeskFilter, ask) =>
    topTen((await ask(getObrigacoes(asked))).value, 'CAT', KPI_COLOURS.obligations),
  );
  private readonly clients = new Search(this.screen, async (asked: DeskFilter, ask) =>
    topTen((await ask(getChamadosCli(asked))).value, 'SOLD_TO_PART_LIS', KPI_COLOURS.clients),
  );
  /**
   * A search that is missing from this list would neither run nor be cleared with the others.
   */
  private readonly tiles = [this.ratings, this.types, this.obligations, this.clients];

  /**
   * The functions postpone the access to `panel`, which is initialised only below. The panel's
   * fields in turn need `desk` at once, so this side of the circle has to be the lazy one.
   */
  private readonly desk = deskFields(
    this.screen,
    () => this.panel.form.values(),
    () => this.screen.alerts.set([]),
  );
  /**
   * The type is written out so that it needn't be inferred from an initialiser that leads through
   * `desk` back to `panel`.
   */
  protected readonly panel: FilterPanel<DeskFilter> = new FilterPanel<DeskFilter>(
    this.screen,
    {
      // These three members let the four tiles act as one search. The panel gets no result from
      // them, since each tile keeps its own.
      run: (asked) => this.tiles.forEach((tile) => tile.run(asked)),
      clear: () => this.tiles.forEach((tile) => tile.clear()),
      loading: () => this.tiles.some((tile) => tile.loading()),
    },
    {
      panel: 'collapsed',
      start: { ...noDeskFilter, hits: '25' },
      // Clearing doesn't lead back to `start`: `hits` becomes "100" instead of "25". The
      // categories belong to `desk`, so they are emptied separately from the values returned here.
      cleared: () => {
        this.desk.categories.empty();
        return { ...noDeskFilter, hits: '100' };
      },
      fields: [
        this.desk.typeField,
        priorityField(),
        processorField(this.screen),
        { kind: 'dates', from: 'from', to: 'to', labels: ['SUPPORT.CREATED_AT_FROM', 'SUPPORT.CREATED_AT_TO'] },
        ...this.desk.categoryFields,
        hitsField([25, 50, ...PAGE_SIZES]),
      ],
      searchWhileLoading: true,
      beforeSearch: fillDates(() => this.panel.form),
    },
  );

  /**
   * Null as long as the search has no result. Labels, series and table rows come from the same
   * list in the same order, so the number at an index belongs to the label at that index.
   */
  protected readonly byType = computed(() => {
    const rows = this.types.result()?.answer.map((row) => ({ ...row, label: this.texts.translateLabel(row.key) }));
    if (!rows) return null;
    // Only the incidents decide the step: with 12, 70 and 3 of them the largest is 70, for which
    // `tickSize` gives 25.
    const incidents = rows.map((row) => row.incidents);
    return {
      rows,
      labels: rows.map(({ label }) => label),
      series: [
        { label: this.texts.translateLabel(`${KPIS}.DEVELOPMENTS`), data: rows.map((row) => row.developments) },
        { label: this.texts.translateLabel(`${KPIS}.INCIDENTS`), data: incidents },
      ],
      step: tickSize(Math.max(...incidents)),
    };
  });
  /**
   * The fields are members of the rows of `byType`, so the table shows the same numbers as the
   * chart.
   */
  protected readonly typeTable = legendTable<{ label: string; developments: number; incidents: number }>(
    `${KPIS}.STATUS`,
    { caption: `${KPIS}.DEVELOPMENTS`, field: 'developments' },
    { caption: `${KPIS}.INCIDENTS`, field: 'incidents' },
  );

  /**
   * Each entry has to name the palette that its search passes to `topTen`; otherwise the colours
   * given here would differ from those in the rows.
   */
  protected readonly rankings = [
    {
      title: `${KPIS}.TICKET_NUMBERS_BY_OBLIGATIONS`,
      search: this.obligations,
      colours: KPI_COLOURS.obligations,
      table: legendTable<Ranked>(`${KPIS}.CATEGORY`, { caption: `${KPIS}.QUANTITY`, field: 'data' }),
    },
    {
      title: `${KPIS}.TICKET_NUMBERS_BY_CLIENT`,
      search: this.clients,
      colours: KPI_COLOURS.clients,
      table: legendTable<Ranked>(`${KPIS}.CLIENT`, { caption: `${KPIS}.QUANTITY`, field: 'data' }),
    },
  ] as const;

  /**
   * The body of a constructor runs after the field initialisers, so whatever `begin` sets off
   * finds `desk` and `tiles` ready.
   */
  constructor() {
    this.panel.begin();
  }
}
