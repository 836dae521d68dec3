/*
 * Turns one answer of the cost service into key figures, charts and two tables. A search keeps the
 * first record of the answer, and the totals, lines, charts and currency are all computed from it,
 * so they change together. Pictures come separately, loaded by the ids found in the unit and
 * representative lines.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ServiceMessage } from '@core/backend/answer';
import { Viewport } from '@core/platform/viewport.service';
import { injectScreen } from '@core/screen/screen';
import { injectTranslate } from '@core/texts/texts.service';
import { revenueUnits } from '@lookups/business-units';
import { ChartComponent } from '@shared/chart/chart.component';
import { COST_COLOURS, SALES_COLOURS } from '@shared/chart/palettes';
import { injectPictures } from '@shared/person/pictures';
import { Column } from '@shared/table/table-column';
import { FigureSettings } from '@shared/table/table-settings';
import { amountsIn, BAR_WIDTH, PICTURE_HEIGHT } from '../parts/columns';
import { DASHBOARD_PARTS, injectMoney } from '../parts/dashboard-parts';
import { DashboardSearch } from '../parts/dashboard-search';
import { KeyFigure } from '../parts/key-figures.component';
import { salesFilterPanel } from '../sales/sales-filter';
import { SalesFilter, segmentsOf } from '../sales/sales-reads';
import { SALES } from '../sales/sales-tables';
import { internalCosts, sellerCosts } from './cost-charts';
import { CostLine, getCostDashboard } from './cost-reads';

/** The cost dashboard: what selling costs in a year. */
@Component({
  selector: '[cost]',
  imports: [DASHBOARD_PARTS, ChartComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './cost.component.html',
  styleUrl: './cost.component.scss',
})
export class CostComponent {
  private readonly viewport = inject(Viewport);
  private readonly pictures = injectPictures(PICTURE_HEIGHT);
  private readonly t = injectTranslate();

  protected readonly screen = injectScreen();
  /**
   * An empty or missing list gives null, which counts as no report. The last callback reads the
   * two computed lists and not an argument, so it relies on the answer being stored before it is
   * called.
   */
  protected readonly search = new DashboardSearch(
    this.screen,
    async (asked: SalesFilter, ask) => (await ask(getCostDashboard(asked))).value?.[0] ?? null,
    () => this.pictures.load([...this.units(), ...this.representatives()].map(({ ad_image_id }) => ad_image_id)),
  );
  protected readonly filters = salesFilterPanel(this.screen, this.search, {
    firstYear: 'default',
    begins: 'with year',
    units: revenueUnits(this.screen),
  });
  /**
   * Being computed from the loading state, the notice disappears by itself when the search ends.
   */
  protected readonly notice = computed((): ServiceMessage[] =>
    this.search.loading() ? [{ style: 'M', type: 'I', text: this.t(`${SALES}.TIMEOUT_MSG`) }] : [],
  );

  protected readonly colours = COST_COLOURS;
  /**
   * An empty currency falls back to USD too, which ?? would let through.
   */
  protected readonly currency = computed(() => this.search.answer()?.currency || 'USD');
  /**
   * Gets the signal and not its value, because no answer has arrived yet when this field is
   * initialised.
   */
  private readonly money = injectMoney(this.currency);
  protected readonly totals = computed((): KeyFigure[] => {
    const totals = this.search.answer()?.coststotal;
    // Without this block there are no key figures at all, rather than a row of empty ones.
    if (!totals) return [];
    return [
      { label: `${SALES}.TOTAL`, text: this.money(totals.total), large: true, wide: true },
      { label: `${SALES}.SALES`, text: this.money(totals.sales) },
      { label: `${SALES}.PERFORMANCE`, text: totals.performance },
    ];
  });
  protected readonly units = computed(
    (): CostLine[] => this.search.answer()?.costsbybusinessunits?.costsbybusinessunit ?? [],
  );
  protected readonly representatives = computed(
    (): CostLine[] => this.search.answer()?.costsbysalesrepresentatives?.costsbysalesrepresentative ?? [],
  );
  /**
   * Missing lists count as empty, so this also works before the first answer. The sellers then
   * still have their three labelled series, each without data. A missing performance is charted as
   * 0, while the table keeps it apart from a real zero.
   */
  protected readonly charts = computed(() => {
    const costs = this.search.answer();
    return {
      types: segmentsOf(costs?.costsbytype?.type),
      performance: this.representatives().map(({ name, performance }) => ({
        label: name ?? '',
        data: performance ?? 0,
      })),
      internal: internalCosts(costs?.historyinternalcosts?.typeofcost ?? [], this.t),
      sellers: sellerCosts(costs?.historysellercosts?.typeofcost ?? [], this.t),
    };
  });

  // A unit isn't a person: without a picture of its own its cell stays empty.
  protected readonly unitTable = this.table(({ ad_image_id: id }) => (id ? this.pictures.of(id) : null));
  /**
   * Unlike a unit, a representative without a picture id is still looked up, so the cell shows
   * whatever the lookup gives for a missing id. The colour is for the performance bar.
   */
  protected readonly representativeTable = this.table(
    ({ ad_image_id: id }) => this.pictures.of(id),
    SALES_COLOURS.representative,
  );

  /**
   * Builds the settings for both tables, which differ only in picture and bar colour. It is called
   * from field initialisers and reads the currency signal at once, so that field must stay
   * declared above the tables.
   */
  private table(picture: (line: CostLine) => string | null, color?: string): FigureSettings<CostLine> {
    // Only fixes the row type; the result is still a function that makes one column from a caption
    // and a field.
    const amount = amountsIn(this.currency)<CostLine>;
    // On a phone just name, sales and total remain. The check is a function, so it can be repeated
    // after the table is built.
    const wide = (column: Column<CostLine>) => ({ ...column, shown: () => !this.viewport.isPhone() });
    return {
      asCards: () => false,
      columns: [
        wide({ width: 48, text: (line) => ({ picture: picture(line) }) }),
        { caption: `${SALES}.NAME`, field: 'name' },
        amount(`${SALES}.SALES`, 'sales'),
        wide(amount(`${SALES}.PAYROLL`, 'payroll')),
        wide(amount(`${SALES}.BONUS`, 'bonus')),
        wide(amount(`${SALES}.TRAVEL`, 'travell')),
        amount(`${SALES}.TOTAL`, 'total'),
        wide({
          caption: `${SALES}.PERFORMANCE`,
          width: BAR_WIDTH,
          // The default replaces undefined, and null stays null. Both give an empty hint, whereas
          // a performance of 0 gives '0'.
          text: ({ performance = null }) => ({ thinBar: performance, color, hint: String(performance ?? '') }),
        }),
      ],
    };
  }
}
