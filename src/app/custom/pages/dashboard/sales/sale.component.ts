/*
 * Shows the sales of a chosen selection as key figures, charts and tables, computed from the one
 * answer that the search holds. The filter panel drives that search; once an answer arrives, the
 * pictures of its units and people are requested, and the figures follow through signals. Whether
 * goals are visible depends on the form and not on the answer, so it can change between two
 * searches. The report file is fetched separately, with a filter that the panel derives from the
 * last search.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Downloads } from '@core/backend/downloads.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { injectScreen } from '@core/screen/screen';
import { injectTranslate } from '@core/texts/texts.service';
import { entityList, someOf } from '@forms/option-list';
import { revenueUnitsByValue } from '@lookups/business-units';
import { ChartComponent } from '@shared/chart/chart.component';
import { SALES_COLOURS } from '@shared/chart/palettes';
import { injectPictures } from '@shared/person/pictures';
import { SwitchComponent } from '@shared/switch/switch.component';
import { PICTURE_HEIGHT } from '../parts/columns';
import { DASHBOARD_PARTS, injectMoney } from '../parts/dashboard-parts';
import { DashboardSearch } from '../parts/dashboard-search';
import { KeyFigure } from '../parts/key-figures.component';
import { salesFilterPanel } from './sales-filter';
import { getSalesDashboard, getSalesDashboardDownload, SalesFilter, segmentsOf, Totals } from './sales-reads';
import { SalesStripComponent } from './sales-strip.component';
import { businessLines, NO_GOAL, SALES, salesTables } from './sales-tables';

/** The backend knows this unit, but doesn't list it. */
const INTERCOMPANY = { Value: 'UN09.999', Name: 'Intercompany' };

const projectTypes = entityList('ProjectTypeService', 'Value', 'Description');

/** The sales dashboard: what was sold in a year, compared with the goals. */
@Component({
  selector: '[sale]',
  imports: [DASHBOARD_PARTS, ChartComponent, SalesStripComponent, SwitchComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './sale.component.html',
  styles: `
    key-figures {
      --least-width: max(12rem, 40%);
    }

    /* Room for two figures side by side. Where half a row is narrower, the panel takes a whole one. */
    .highlight {
      min-width: min(100%, 27rem);
    }
  `,
})
export class SaleComponent {
  private readonly http = inject(HttpClientService);
  private readonly downloads = inject(Downloads);
  private readonly pictures = injectPictures(PICTURE_HEIGHT);

  protected readonly screen = injectScreen();
  /**
   * The service answers with a list of which only the first entry is used. A missing or empty list
   * becomes null, which the computed values below treat as no answer.
   */
  protected readonly search = new DashboardSearch(
    this.screen,
    async (asked: SalesFilter, ask) => (await ask(getSalesDashboard(asked))).value?.[0] ?? null,
    ({ salesbybusinessunits: units, salesbysalesrepresentatives: people }) => {
      // Units and people both carry picture ids, so they are requested together. Either list may
      // be absent.
      const lines = [...(units?.salesbybusinessunit ?? []), ...(people?.salesbysalesrepresentative ?? [])];
      this.pictures.load(lines.map(({ ad_image_id }) => ad_image_id));
    },
  );
  protected readonly filters = salesFilterPanel(this.screen, this.search, {
    firstYear: 'clock',
    begins: 'with periods',
    units: someOf(revenueUnitsByValue(this.screen), (units) => [...units, INTERCOMPANY]),
    more: [
      {
        kind: 'multiple',
        of: 'projectTypes',
        id: 'select-projectType',
        label: 'DASHBOARD.SALES.PROJECT_TYPE',
        options: projectTypes(this.screen),
      },
    ],
  });

  protected readonly colours = SALES_COLOURS;
  /**
   * An empty currency falls back to USD as well, not just a missing one.
   */
  protected readonly currency = computed(() => this.search.answer()?.currency || 'USD');
  /** Whether goals are shown. This changes with the form at once, without a new search. */
  protected readonly showGoal = computed(() => !this.filters.panel.form.values().projectTypes.length);
  protected readonly money = injectMoney(this.currency);
  protected readonly goal = (of: Totals) => (this.showGoal() ? this.money(of.goal) : NO_GOAL);
  /**
   * The tables get functions instead of values, so they are built once and still follow the
   * currency and the form. Class fields are initialised in order, so this one has to stay below
   * those it reads.
   */
  protected readonly tables = salesTables({
    currency: this.currency,
    showGoal: this.showGoal,
    goal: this.goal,
    pictures: this.pictures,
    t: injectTranslate(),
  });

  /**
   * Without totals there are no key figures at all. While goals are hidden, the percentage reached
   * is dropped, but the target stays and reads `NO_GOAL`: six figures with goals, five without.
   */
  protected readonly totals = computed((): KeyFigure[] => {
    const totals = this.search.answer()?.salestotal;
    if (!totals) return [];
    const reach: KeyFigure = { label: `${SALES}.ACHIEVED_GOALS`, text: `${totals.reach ?? ''}%` };
    return [
      { label: `${SALES}.BOOKED_SALES`, text: this.money(totals.total), large: true },
      { label: `${SALES}.TARGET`, text: this.goal(totals), large: true },
      { label: `${SALES}.TOTAL_BONUS`, text: this.money(totals.bonusTotal) },
      { label: `${SALES}.PIPELINE`, text: this.money(totals.pipeline) },
      { label: `${SALES}.TOTAL_ORDERS`, text: this.money(totals.totalOrders) },
      ...(this.showGoal() ? [reach] : []),
    ];
  });
  /**
   * An empty object replaces a missing answer, so the lines of business still exist, with
   * undefined totals and types.
   */
  protected readonly businessLines = computed(() => businessLines(this.search.answer() ?? {}, this.tables));
  protected readonly byUnit = computed(() => segmentsOf(this.search.answer()?.salesbusinessunits?.salesbusinessunit));
  protected readonly showInactive = signal(false);
  /**
   * A representative without an `active` flag counts as inactive and stays out until
   * `showInactive` is set.
   */
  protected readonly representatives = computed(() =>
    (this.search.answer()?.salesbysalesrepresentatives?.salesbysalesrepresentative ?? []).filter(
      ({ active }) => active || this.showInactive(),
    ),
  );

  /**
   * `result()` is read only when there is an answer, which is why it can't be null there. The
   * query needs both calendar and year, so without either of them the method ends before it starts
   * a download.
   */
  protected downloadReport(): void {
    const form = this.filters.panel.forFile(this.search.answer() && this.search.result()!.asked);
    if (!form?.calendar || !form.year) return;
    this.screen.clear();
    this.screen.run(
      'download',
      this.downloads.fetch(send(this.http, getSalesDashboardDownload(form))),
      () => undefined,
      { quiet: true },
    );
  }
}
